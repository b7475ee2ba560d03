#include "sn/instalment_settlement.h"

#include "core/day_counts.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "rn/receivable_kind.h"
#include "rn/splits.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

/// Instalments have no kinds: all are principal that bears interest.
const int principalKind = GetKindCode({});

struct Paid {
    double lateInterest = 0;
    double capitalInterest = 0;
    double principal = 0;
    double total() const { return RoundKwota(lateInterest + capitalInterest + principal); }
};

class Engine
{
public:
    Engine(const _DokSN &document, const InstalmentRules &rules, const InstalmentRates &rates)
        : rules_(rules)
        , rates_(rates)
        , result_{document, _TREE_ZAP()}
        , date_(document.header.DtBr)
    {
    }
    InstalmentSettlement run();

private:
    std::vector<Instalment> &rows() { return result_.document.instalments; }
    void prepareInstalments();
    void bringUpTo(PackedDate date);
    void closeInstalments();
    void pay(InstalmentPayment &payment, int number);

    void addEntry(ZapKind kind, const Instalment &row, double amount, InterestSum interest = {});
    double payLateInterest(Instalment &row, double pot);
    double payCapitalInterest(Instalment &row, double pot);
    double payPrincipal(Instalment &row, double pot);
    template <typename Pay>
    double payDue(double pot, Pay payOf);
    Paid payDueInProportion(double pot);
    Paid payAhead(double pot);

    const InstalmentRules &rules_;
    const InstalmentRates &rates_;
    InstalmentSettlement result_;
    const PackedDate date_;
    const InstalmentPayment *payment_ = nullptr; ///< that is being spread
    int paymentNumber_ = 0;
};

/// Takes what is open off a pot; less than half a grosz is nothing.
double take(double open, double pot)
{
    return std::max(0.0, std::min(RoundKwota(open), RoundKwota(pot)));
}

InstalmentSettlement Engine::run()
{
    prepareInstalments();
    int number = 0;
    for (InstalmentPayment &payment : result_.document.payments) {
        ++number;
        payment.result = {};
        const double amount = payment.kwtWpl + payment.kwtWplOK;
        const bool isLater = payment.dtWpl > date_;
        if (amount <= leastAmount || payment.dtWpl == 0)
            continue;
        if (payment.ZAZ)
            result_.excludedPayments += !isLater;
        else if (isLater)
            result_.later.payments.add(amount);
        else
            pay(payment, number);
    }
    closeInstalments();
    return std::move(result_);
}

void Engine::prepareInstalments()
{
    if (rules_.computesCapitalInterest) {
        const std::vector<Interest> charged = CalcCapitalInterest(result_.document, rates_, date_);
        for (std::size_t i = 0; i < rows().size(); ++i) {
            const Interest &interest = charged[i];
            rows()[i].KAP = interest.amount == 0 ? QString() : FormatKwota12(interest.amount);
            rows()[i].odsKAP = interest.total;
            if (interest.amount > leastAmount) // after its day the rate of that day counts
                result_.withoutRate.note(rates_.capital, interest.first,
                                         std::min(interest.last, date_));
        }
    }
    for (Instalment &row : rows()) {
        row.result = {};
        row.kpr = principalKind;
        row.kwtR = RoundKwota(row.kwtN + row.odsKAP);
    }
}

/// Computes what is overdue on a day, with the late interest up to it.
void Engine::bringUpTo(PackedDate date)
{
    for (Instalment &row : rows()) {
        if (row.ZAZ || row.TerZ == 0 || std::max(row.kwtN, row.odsKAP) <= leastAmount)
            continue;
        InstalmentResult &is = row.result;
        is.toPay = std::max(0.0, RoundKwota(row.kwtR - is.principalPaid - is.capitalInterestPaid));
        if (row.TerZ >= date)
            continue;
        is.principalDue = std::max(0.0, RoundKwota(row.kwtN - is.principalPaid));
        is.lateOnUnpaid = rates_.late.CalcInterest(row.TerZ, date, is.principalDue).total;
        if (is.principalDue > 0)
            result_.withoutRate.note(rates_.late, NextDay(row.TerZ), date);
        is.lateInterest = RoundKwota(is.lateOnUnpaid + is.lateOnPaid);
        // Interest on two parts may round to less than that on the whole, which was paid.
        if (is.lateInterest < is.lateInterestPaid) {
            is.lateOnUnpaid = RoundKwota(is.lateOnUnpaid + is.lateInterestPaid - is.lateInterest);
            is.lateInterest = is.lateInterestPaid;
        }
        is.lateInterestDue = RoundKwota(is.lateInterest - is.lateInterestPaid);
        is.capitalInterestDue = std::max(0.0, RoundKwota(row.odsKAP - is.capitalInterestPaid));
        is.toPay = RoundKwota(is.toPay + is.lateInterestDue);
        is.totalDue = RoundKwota(is.principalDue + is.lateInterestDue + is.capitalInterestDue);
    }
}

void Engine::closeInstalments()
{
    bringUpTo(date_);
    payment_ = nullptr;
    for (const Instalment &row : rows()) {
        if (std::max(row.kwtN, row.odsKAP) <= leastAmount || row.TerZ == 0)
            continue;
        if (row.ZAZ) {
            ++result_.excludedInstalments;
            continue;
        }
        paymentNumber_ = 0;
        addEntry(ZapKind::Opening, row, row.kwtN, {row.odsKAP, 0});
        if (row.TerZ >= date_)
            continue;
        paymentNumber_ = ZapId::SettlementDate;
        addEntry(ZapKind::Due, row, row.result.principalDue,
                 {row.result.lateOnUnpaid, CountDays(row.TerZ, date_)});
    }
}

void Engine::addEntry(ZapKind kind, const Instalment &row, double amount, InterestSum interest)
{
    ZapRec entry;
    entry.kind = kind;
    entry.kindCode = row.kpr;
    entry.IdN = int(&row - rows().data()) + 1;
    entry.IdW = paymentNumber_;
    entry.receivableText = row.OpisN;
    entry.amount = amount;
    entry.interest = interest.interest;
    entry.days = interest.days;
    entry.from = row.TerZ;
    if (payment_) {
        entry.paymentText = payment_->OpisWpl;
        entry.paid = payment_->dtWpl;
    } else {
        entry.receivableAmount = row.kwtN;
    }
    result_.ledger.AddEntry(entry);
}

// --- Payments: each gives what was paid of the one kind of debt

double Engine::payLateInterest(Instalment &row, double pot)
{
    InstalmentResult &is = row.result;
    const double paid = take(is.lateInterest - is.lateInterestPaid, pot);
    is.lateInterestPaid = RoundKwota(is.lateInterestPaid + paid);
    is.lateInterestDue = RoundKwota(is.lateInterest - is.lateInterestPaid);
    addEntry(ZapKind::InterestPaid, row, paid);
    return paid;
}

double Engine::payCapitalInterest(Instalment &row, double pot)
{
    const double paid = take(row.odsKAP - row.result.capitalInterestPaid, pot);
    row.result.capitalInterestPaid = RoundKwota(row.result.capitalInterestPaid + paid);
    addEntry(ZapKind::CapitalInterestPaid, row, paid);
    return paid;
}

double Engine::payPrincipal(Instalment &row, double pot)
{
    const double paid = take(row.kwtN - row.result.principalPaid, pot);
    if (paid == 0)
        return 0;
    row.result.principalPaid = RoundKwota(row.result.principalPaid + paid);
    const Interest late = rates_.late.CalcInterest(row.TerZ, payment_->dtWpl, paid);
    row.result.lateOnPaid = RoundKwota(row.result.lateOnPaid + late.total);
    addEntry(ZapKind::PrincipalPaid, row, paid, {late.total, late.days});
    return paid;
}

/// Spends a pot on one kind of debt, over all instalments that are due.
template <typename Pay>
double Engine::payDue(double pot, Pay payOf)
{
    double paid = 0;
    for (Instalment &row : rows()) {
        const double left = RoundKwota(pot - paid);
        if (left <= leastAmount)
            break;
        if (!row.ZAZ && row.TerZ != 0 && row.TerZ <= payment_->dtWpl)
            paid = RoundKwota(paid + (this->*payOf)(row, left));
    }
    return paid;
}

Paid Engine::payDueInProportion(double pot)
{
    const InterestTerms terms{.rates = rates_.late, .breaks = {}};
    Paid paid;
    for (Instalment &row : rows()) {
        if (pot <= leastAmount)
            break;
        if (row.ZAZ || row.TerZ == 0 || row.TerZ > payment_->dtWpl)
            continue;
        const PaymentSplit split =
            SplitProportional(terms, row.TerZ, payment_->dtWpl, row.result.lateInterestDue,
                              row.result.principalDue, pot);
        const double principal = payPrincipal(row, split.principal);
        paid.principal = RoundKwota(paid.principal + principal);
        paid.lateInterest = RoundKwota(paid.lateInterest + payLateInterest(row, split.interest));
        pot = RoundKwota(split.principal - principal);
    }
    return paid;
}

/// Instalment by instalment, the interest on the capital and then the principal.
Paid Engine::payAhead(double pot)
{
    Paid paid;
    const auto payOpen = [&](Instalment &row, double owed, double &paidOfRow, double &sum,
                             ZapKind kind) {
        const double part = take(owed - paidOfRow, pot);
        pot = RoundKwota(pot - part);
        sum = RoundKwota(sum + part);
        paidOfRow = RoundKwota(paidOfRow + part);
        addEntry(kind, row, part);
    };
    for (Instalment &row : rows()) {
        if (pot <= leastAmount)
            break;
        if (row.ZAZ || row.TerZ == 0 || (!rules_.paysAllAhead && row.TerZ > date_))
            continue;
        payOpen(row, row.odsKAP, row.result.capitalInterestPaid, paid.capitalInterest,
                ZapKind::CapitalInterestPrepaid);
        payOpen(row, row.kwtN, row.result.principalPaid, paid.principal, ZapKind::Prepayment);
    }
    return paid;
}

void Engine::pay(InstalmentPayment &payment, int number)
{
    payment_ = &payment;
    paymentNumber_ = number;
    const double amount = RoundKwota(payment.kwtWpl + payment.kwtWplOK);
    ZapRec entry;
    entry.kind = ZapKind::Payment;
    entry.IdW = number;
    entry.paymentText = payment.OpisWpl;
    entry.amount = amount;
    entry.amountPaid = payment.kwtWpl;
    entry.deduction = payment.kwtWplOK;
    entry.paid = payment.dtWpl;
    result_.ledger.AddEntry(entry);

    bringUpTo(payment.dtWpl);
    Paid paid;
    if (rules_.paysCapitalInterestFirst) {
        const double capitalInterest = payDue(amount, &Engine::payCapitalInterest);
        paid = payDueInProportion(RoundKwota(amount - capitalInterest));
        paid.capitalInterest = capitalInterest;
    } else {
        paid.lateInterest = payDue(amount, &Engine::payLateInterest);
        paid.capitalInterest = payDue(amount - paid.total(), &Engine::payCapitalInterest);
        paid.principal = payDue(amount - paid.total(), &Engine::payPrincipal);
    }
    const Paid ahead = payAhead(RoundKwota(amount - paid.total()));

    payment.result = {.principal = RoundKwota(paid.principal + ahead.principal),
                      .capitalInterest = RoundKwota(paid.capitalInterest + ahead.capitalInterest),
                      .lateInterest = paid.lateInterest,
                      .settled = RoundKwota(paid.total() + ahead.total())};
    payment.result.overpayment = RoundKwota(amount - payment.result.settled);
    entry.kind = ZapKind::Overpayment;
    entry.IdN = ZapId::Overpayment;
    entry.amount = payment.result.overpayment;
    entry.amountPaid = entry.deduction = 0;
    result_.ledger.AddEntry(entry);
}

} // namespace

InstalmentSettlement settle(const _DokSN &document, const InstalmentRules &rules,
                            const InstalmentRates &rates)
{
    return Engine(document, rules, rates).run();
}

std::vector<Interest> CalcCapitalInterest(const _DokSN &document, const InstalmentRates &rates,
                                          PackedDate cutoff)
{
    const PackedDate start = document.header.DtUM;
    const double percent =
        IsNotPositiveAmount(document.header.WspPrc) ? 100 : document.header.WspPrc;
    std::vector<Interest> interest;
    PackedDate from = start;
    double base = document.capitalBase();
    for (const Instalment &row : document.instalments) {
        if (rates.onInstalments) {
            from = start;
            base = row.kwtN;
        }
        Interest &charged = interest.emplace_back();
        if (row.TerZ > start) {
            if (row.TerZ > from) // of two instalments due on one day the second bears none
                charged = rates.capital.CalcInterestCutoff(from, row.TerZ, cutoff, base, percent);
            charged.amount = base;
        }
        from = row.TerZ;
        base = RoundKwota(base - row.kwtN);
    }
    return interest;
}

void DescribeCapitalBasis(_DokSN &document, bool onInstalments, bool byMonths)
{
    const PackedDate start = document.header.DtUM;
    PackedDate from = start;
    double base = document.header.kwtSR;
    for (Instalment &row : document.instalments) {
        if (row.TerZ <= start)
            continue;
        if (onInstalments) {
            from = start;
            base = row.kwtN;
        }
        const DayCount days = CountDaysLeapSplit(from, row.TerZ);
        if (days.total == 0 || IsNotPositiveAmount(base)) {
            row.KAP = u"? ? ?"_s;
        } else {
            const double rate = byMonths ? 1200 * row.odsKAP / base / (days.wholeMonths + 1)
                                         : EffectiveAnnualRate(days.commonYearDays,
                                                               days.leapYearDays, base, row.odsKAP);
            row.KAP = FormatKwota(rate, 7) + u'%' + FormatKwota12(base);
        }
        base = RoundKwota(base - row.kwtN);
        from = row.TerZ;
    }
}
