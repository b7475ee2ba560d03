#include "rn/year_account.h"

namespace
{
DebCredAcc sum(DebCredAcc left, const DebCredAcc &right)
{
    DebCredAddAcc(left, right);
    return left;
}

DebCredAcc difference(DebCredAcc left, const DebCredAcc &right)
{
    DebCredSubAcc(left, right);
    return left;
}
} // namespace

YearAccount InitYearAccount(PackedDate date)
{
    YearAccount account;
    account.period = DateToPeriod(date);
    account.yearStart = PackDate(UnpackDate(date).year, 1, 1);
    return account;
}

void PostYearAccount(YearAccount &account, Posting type, PackedDate date, double debit,
                     double credit)
{
    if (IsZeroAmount(debit) && IsZeroAmount(credit))
        return;
    if (date < account.yearStart) {
        DebCredAdd(account.beforeYear, debit, credit);
        account.opening = DebCredBalance(account.beforeYear);
    } else {
        DebCredAdd(account.inYear, debit, credit);
        if (DateToPeriod(date) == account.period)
            DebCredAdd(account.inMonth, debit, credit);
    }
    switch (type) {
    case Posting::Charge: account.charges += debit; break;
    case Posting::WriteOff: account.writeOffs += credit; break;
    case Posting::Payment: account.payments += credit; break;
    case Posting::Refund: account.refunds += debit; break;
    }
}

DebCredAcc GetYearAccountMovements(const YearAccount &account)
{
    return sum(account.beforeYear, account.inYear);
}

DebCredAcc GetYearAccountOpening(const YearAccount &account)
{
    return DebCredBalance(account.beforeYear);
}

DebCredAcc GetYearAccountRunning(const YearAccount &account)
{
    return sum(GetYearAccountOpening(account), account.inYear);
}

DebCredAcc GetYearAccountClosing(const YearAccount &account)
{
    return DebCredBalance(GetYearAccountRunning(account));
}

void RebaseYearAccount(YearAccount &account, const YearAccount &earlier)
{
    const DebCredAcc before = GetYearAccountMovements(earlier);
    account.inYear = difference(GetYearAccountMovements(account), before);
    account.beforeYear = before;
    account.opening = DebCredBalance(before);
    account.charges -= earlier.charges;
    account.writeOffs -= earlier.writeOffs;
    account.payments -= earlier.payments;
    account.refunds -= earlier.refunds;
}

void AddYearAccount(YearAccount &summary, const YearAccount &account)
{
    DebCredAddAcc(summary.opening, GetYearAccountOpening(account));
    DebCredAddAcc(summary.beforeYear, account.beforeYear);
    DebCredAddAcc(summary.inYear, account.inYear);
    DebCredAddAcc(summary.inMonth, account.inMonth);
    DebCredAddAcc(summary.closing, GetYearAccountClosing(account));
    summary.charges += account.charges;
    summary.writeOffs += account.writeOffs;
    summary.payments += account.payments;
    summary.refunds += account.refunds;
}

void SubtractYearAccount(YearAccount &summary, const YearAccount &account)
{
    DebCredSubAcc(summary.opening, GetYearAccountOpening(account));
    DebCredSubAcc(summary.beforeYear, account.beforeYear);
    DebCredSubAcc(summary.inYear, account.inYear);
    DebCredSubAcc(summary.inMonth, account.inMonth);
    DebCredSubAcc(summary.closing, GetYearAccountClosing(account));
    summary.charges -= account.charges;
    summary.writeOffs -= account.writeOffs;
    summary.payments -= account.payments;
    summary.refunds -= account.refunds;
}
