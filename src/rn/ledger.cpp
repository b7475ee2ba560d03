#include "rn/ledger.h"

#include "rn/receivable_kind.h"

#include <tuple>

namespace
{
/// Write-offs of interest and refunds count only above it.
constexpr double leastPosted = 0.0099;

/// The column of a totals row in which a posting stands.
double &columnOf(ZapTotals &row, Posting type)
{
    switch (type) {
    case Posting::Charge: return row.charges;
    case Posting::WriteOff: return row.writeOffs;
    case Posting::Payment: return row.payments;
    case Posting::Refund: break;
    }
    return row.refunds;
}

void add(ZapTotals &row, Posting type, double amount)
{
    columnOf(row, type) += amount;
}

/// Charges and refunds are debits, write-offs and payments credits.
void post(YearAccount &account, Posting type, PackedDate date, double amount)
{
    const bool isDebit = type == Posting::Charge || type == Posting::Refund;
    PostYearAccount(account, type, date, isDebit ? amount : 0, isDebit ? 0 : amount);
}
} // namespace

bool IsZapTotalsZero(const ZapTotals &row)
{
    return IsZeroAmount(row.charges) && IsZeroAmount(row.writeOffs) && IsZeroAmount(row.payments) &&
           IsZeroAmount(row.refunds) && IsZeroAmount(row.due) && IsZeroAmount(row.overpayments);
}

void AddZapTotals(ZapTotals &row, const ZapTotals &other)
{
    row.charges += other.charges;
    row.writeOffs += other.writeOffs;
    row.payments += other.payments;
    row.refunds += other.refunds;
    row.due += other.due;
    row.overpayments += other.overpayments;
}

DebCredAcc GetZapTotalsBalance(const ZapTotals &row)
{
    return DebCredBalance(
        {1, row.charges - row.writeOffs, row.payments + row.overpayments - row.refunds});
}

double GetZapTotalsDue(const ZapTotals &row)
{
    return GetZapTotalsBalance(row).debit;
}

double GetZapTotalsOverpaid(const ZapTotals &row)
{
    return GetZapTotalsBalance(row).credit;
}

bool _TREE_ZAP::Before::operator()(const ZapRec &left, const ZapRec &right) const
{
    if (order == Order::ReceivableFirst)
        return std::tie(left.IdN, left.IdW, left.NrZap) <
               std::tie(right.IdN, right.IdW, right.NrZap);
    return std::tie(left.IdW, left.NrZap, left.IdN) < std::tie(right.IdW, right.NrZap, right.IdN);
}

_TREE_ZAP::_TREE_ZAP(Order order, PackedDate settlementDate)
    : entries_(Before{order})
    , posts_(settlementDate != 0)
{
    const YearAccount account = InitYearAccount(settlementDate);
    accounts = {account, account, account, account, account, account, account, account};
}

void _TREE_ZAP::AddEntry(ZapRec entry)
{
    if (IsZeroAmount(entry.amount) && IsZeroAmount(entry.interest) &&
        IsZeroAmount(entry.receivableAmount) && IsZeroAmount(entry.amountPaid))
        return;
    if (entries_.key_comp().order == Order::ReceivableFirst)
        entry.NrZap = ++lastNumber_;
    if (posts_)
        post(entry);
    entries_.insert(std::move(entry));
}

void _TREE_ZAP::CalcTotals()
{
    const DebCredAcc interest = GetZapTotalsBalance(totals.interest);
    totals.interest.due = interest.debit;
    totals.interest.overpayments = interest.credit;
    totals.overall = {};
    for (const ZapTotals *row : {&totals.principal, &totals.interest, &totals.KU})
        AddZapTotals(totals.overall, *row);
}

void _TREE_ZAP::post(const ZapRec &entry)
{
    const bool isPrincipal = IsKindNG(entry.kindCode);
    const auto postAmount = [&](Posting type, PackedDate date, double amount) {
        if (isPrincipal)
            postPrincipal(entry, type, date, amount);
        else
            postCosts(entry, type, date, amount);
    };
    switch (entry.kind) {
    case ZapKind::Opening:
        postAmount(Posting::Charge, entry.receivableBooked, entry.receivableAmount);
        postInterest(Posting::Charge, entry.receivableBooked, entry.interest);
        break;
    case ZapKind::Due:
        if (ZapTotals *row = isPrincipal ? &totals.principal : costsRow(entry.kindCode))
            row->due += entry.amount;
        postInterest(Posting::Charge, entry.receivableBooked, entry.interest);
        break;
    case ZapKind::WriteOff:
        postAmount(Posting::WriteOff, entry.posted, entry.amount);
        if (entry.interest > leastPosted)
            postInterest(Posting::WriteOff, entry.posted, entry.interest);
        break;
    case ZapKind::WrittenOffAccrual:
        if (entry.interest > leastPosted)
            postInterest(Posting::Charge, entry.posted, entry.interest);
        break;
    case ZapKind::PrincipalPaid:
        postAmount(Posting::Payment, entry.paymentBooked, entry.amount);
        postInterest(Posting::Charge, entry.paymentBooked, entry.interest);
        break;
    case ZapKind::InterestPaid:
        postInterest(Posting::Payment, entry.paymentBooked, entry.amount);
        break;
    case ZapKind::Prepayment:
        postAmount(Posting::Payment, entry.posted, entry.amount);
        if (isPrincipal)
            PostYearAccount(accounts.prepayments, Posting::Payment, entry.posted, entry.amount, 0);
        break;
    case ZapKind::Refund:
        if (entry.amount <= leastPosted)
            break;
        add(totals.principal, Posting::Refund, entry.amount);
        add(totals.principal, Posting::Payment, entry.amount);
        ::post(accounts.principal, Posting::Refund, entry.posted, entry.amount);
        ::post(accounts.principalAndOverpayments, Posting::Refund, entry.posted, entry.amount);
        ::post(accounts.principalAndOverpayments, Posting::Payment, entry.posted, entry.amount);
        break;
    case ZapKind::Overpayment:
        totals.principal.overpayments += entry.amount;
        ::post(accounts.principalAndOverpayments, Posting::Payment, entry.paymentBooked,
               entry.amount);
        break;
    case ZapKind::CapitalInterestPaid:
    case ZapKind::CapitalInterestPrepaid:
    case ZapKind::Payment: break;
    }
}

void _TREE_ZAP::postPrincipal(const ZapRec &entry, Posting type, PackedDate date, double amount)
{
    add(totals.principal, type, amount);
    ::post(accounts.principal, type, date, amount);
    ::post(accounts.principalAndOverpayments, type, date, amount);
    add(totals.BP, type, entry.shares.BP);
    add(totals.GW, type, entry.shares.GW);
    add(totals.GD, type, entry.shares.GD);
    ::post(accounts.BP, type, date, entry.shares.BP);
    ::post(accounts.GW, type, date, entry.shares.GW);
    ::post(accounts.GD, type, date, entry.shares.GD);
}

void _TREE_ZAP::postCosts(const ZapRec &entry, Posting type, PackedDate date, double amount)
{
    if (ZapTotals *row = costsRow(entry.kindCode))
        add(*row, type, amount);
    ::post(accounts.costs, type, date, amount);
}

void _TREE_ZAP::postInterest(Posting type, PackedDate date, double amount)
{
    add(totals.interest, type, amount);
    ::post(accounts.interest, type, date, amount);
}

/// None for what is not yet due, and for interest that was entered as a receivable.
ZapTotals *_TREE_ZAP::costsRow(int kindCode)
{
    if (IsKindKU(kindCode))
        return &totals.KU;
    if (IsKindKS(kindCode))
        return &totals.KS;
    if (IsKindKP(kindCode))
        return &totals.KP;
    return IsKindNK(kindCode) ? &totals.NK : nullptr;
}
