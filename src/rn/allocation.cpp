// How payments are spread: each is received, pays what it may by the rules of the document's mode,
// then principal that is not yet due, and what is left is an overpayment.
#include "rn/receivable_kind.h"
#include "rn/settlement_run.h"

#include <algorithm>

using namespace Qt::StringLiterals;

/// None when a payment is meant for both principal and interest.
static std::optional<PaymentSplit> splitByTarget(PaymentTarget target, double amount)
{
    switch (target) {
    case PaymentTarget::Principal:
    case PaymentTarget::Costs: return PaymentSplit{0, amount};
    case PaymentTarget::Interest: return PaymentSplit{amount, 0};
    default: return {};
    }
}

void SettlementRun::spreadPayments()
{
    for (int number = 1; number <= int(result_.document.payments.size()); ++number)
        spreadPayment(number);
}

const PaymentResult &SettlementRun::pay(double amount, PackedDate date)
{
    std::vector<Payment> &payments = result_.document.payments;
    Payment &payment = payments.emplace_back();
    payment.kwtWpl = amount;
    payment.dtWpl = date;
    result_.date = std::max(result_.date, date);
    spreadPayment(int(payments.size()));
    return payments.back().result;
}

void SettlementRun::spreadPayment(int number)
{
    std::optional<Money> money = receive(number);
    if (!money)
        return;
    chargeAll(money->date());
    money->paysOnlyDue = code_.schedule;
    spread(*money);
    // An instalment that is paid in time leaves nothing due, so the later ones come after it.
    if (std::exchange(money->paysOnlyDue, false) && money->left() > leastAmount)
        spread(*money);
    spreadRest(*money);
    close(*money);
}

void SettlementRun::spread(Money &money)
{
    switch (code_.mode) {
    case AllocationMode::ProportionalOverall: spreadProportionally(money); break;
    case AllocationMode::ProportionalSingle:
    case AllocationMode::InterestFirstSingle: spreadOneByOne(money); break;
    case AllocationMode::InterestFirstOverall: spreadInterestFirst(money); break;
    case AllocationMode::PrincipalFirst: spreadOnPrincipal(money); break;
    }
}

// --- Money comes in

/// None when nothing of the payment is to be spread.
std::optional<SettlementRun::Money> SettlementRun::receive(int number)
{
    Payment &row = result_.document.payments[number - 1];
    Money money;
    money.row = &row;
    money.result = &row.result;
    money.number = number;
    money.booked = bookedOn(row);
    money.posted = money.booked;
    money.amount = RoundKwota(row.kwtWpl + row.kwtWplOK);
    const bool isInTime = code_.schedule || result_.date >= money.booked;
    if (IsZeroAmount(money.amount) || row.dtWpl == 0)
        return {};
    if (row.ZAZ) {
        result_.excludedPayments += isInTime && !code_.schedule;
        return {};
    }
    if (!isInTime) {
        result_.later.payments.add(money.amount);
        return {};
    }
    ZapRec entry = entryOf(ZapKind::Payment, money);
    entry.amount = money.amount;
    entry.amountPaid = row.kwtWpl;
    entry.deduction = row.kwtWplOK;
    result_.ledger.AddEntry(std::move(entry));

    if (!code_.schedule)
        money.amount = RoundKwota(money.amount - refund(money));
    if (money.amount <= leastAmount)
        return {};

    money.target = MarkerFlagsToTarget(GetMarkerFlags(row.OpisWpl));
    money.debtNo = GetMarkerNo(row.OpisWpl);
    if (money.debtNo && !markerNos_.contains(*money.debtNo)) {
        result_.missingNumbers.insert(*money.debtNo);
        money.debtNo.reset();
    }
    return money;
}

double SettlementRun::refund(const Money &money)
{
    const Payment &row = *money.row;
    const PackedDate booked = GetDateMarker(row.OpisZwrt, row.dtZwrt).date;
    if (IsZeroAmount(row.kwtZwrt))
        return 0;
    if (result_.date < booked) {
        result_.later.refunds.add(row.kwtZwrt);
        return 0;
    }
    ZapRec entry;
    entry.kind = ZapKind::Refund;
    entry.IdN = ZapId::Refund;
    entry.IdW = money.number;
    entry.receivableText = row.OpisZwrt;
    entry.amount = std::min(row.kwtZwrt, money.amount);
    entry.posted = booked;
    entry.receivableBooked = booked;
    result_.ledger.AddEntry(entry);
    return entry.amount;
}

ZapRec SettlementRun::entryOf(ZapKind kind, const Money &money) const
{
    ZapRec entry;
    entry.kind = kind;
    entry.IdW = money.number;
    entry.paymentText = money.row->OpisWpl;
    entry.posted = money.date();
    entry.paid = money.date();
    entry.paymentBooked = money.booked;
    return entry;
}

/// Of a payment on a receivable, which stands in the accounts on the day that the mode says.
ZapRec SettlementRun::entryOf(ZapKind kind, const Debt &debt, const Money &money,
                              PackedDate since) const
{
    ZapRec entry = entryOf(kind, debt);
    entry.IdW = money.number;
    entry.paymentText = money.row->OpisWpl;
    entry.posted = money.date();
    entry.from = since;
    entry.paid = money.date();
    entry.paymentBooked = money.posted;
    return entry;
}

double SettlementRun::Money::left() const
{
    return RoundKwota(amount - result->principal - result->interest - result->costs);
}

// --- The modes

/// In the ratio of all interest to all principal.
PaymentSplit SettlementRun::splitForAll(const Money &money) const
{
    if (const auto split = splitByTarget(money.target, money.left()))
        return *split;
    double principalDue = 0;
    double interestDue = 0;
    for (const Debt &debt : debts_) {
        if (!isInTurn(debt, money) || !isDueOn(debt, result_.date))
            continue;
        interestDue += debt.result->interestDue;
        principalDue += debt.result->principalDue;
    }
    return SplitProportional(interestDue, principalDue, money.left());
}

void SettlementRun::spreadProportionally(Money &money)
{
    if (isLateFundPayment(money)) {
        spreadOnFunds(money);
        return;
    }
    const PaymentSplit split = splitForAll(money);
    money.posted = money.date();
    if (money.debtNo)
        result_.ignoredMarks.insert(u"<#%1>"_s.arg(*money.debtNo));
    money.debtNo.reset();
    payInOrder(money, {.principal = split.principal, .interest = split.interest});
}

/// Interest on taxes is charged as it is paid, but what was due from the start is charged already.
static double taxInterestIn(double paid, const ReceivableResult &debt)
{
    const double accrued = debt.interestOnUnpaid;
    return debt.interestDue > accrued ? RoundToUnit(paid * accrued / debt.interestDue, 1) : paid;
}

void SettlementRun::spreadOneByOne(Money &money)
{
    payCostsFirst(money);
    if (isLateFundPayment(money)) {
        spreadOnFunds(money);
        return;
    }
    for (Debt &debt : debts_) {
        const double left = money.left();
        if (left <= leastAmount)
            break;
        const PackedDate since = interestStart(debt);
        if (!isMeant(debt, money) || !IsKindDueBy(since, money.date()))
            continue;
        if (debt.isPrincipal() && money.target == PaymentTarget::Costs)
            continue;
        const PaymentSplit split = splitFor(debt, money, left);
        // Interest on taxes that is not paid with its principal, but before or later, is not
        // forgiven.
        const bool isPaidTogether = money.target != PaymentTarget::Principal &&
                                    debt.result->interestDue >= debt.result->interestOnUnpaid;
        Pass pass{.keepsInterest = terms_.tax, .closing = Closing::Exact};
        if (terms_.tax && isPaidTogether)
            pass.taxInterest = taxInterestIn(split.interest, *debt.result);
        if (debt.isPrincipal())
            payPrincipal(debt, money, split.principal, since, pass);
        else if (code_.schedule && paysCosts(money)) // of an instalment that is paid early
            payPrincipal(debt, money, split.principal, debt.row->TerZ, {});
        payInterest(debt, money, split.interest, since);
    }
}

void SettlementRun::spreadInterestFirst(Money &money)
{
    payCostsFirst(money);
    money.posted = money.date();
    payInOrder(money, {.interest = money.left()});
    payInOrder(money, {.principal = money.left(),
                       .paysAllCosts = true,
                       .keepsInterest = true,
                       .closing = Closing::Late});
}

void SettlementRun::spreadOnPrincipal(Money &money)
{
    money.posted = money.date();
    payInOrder(money, {.principal = money.left(), .closing = Closing::Exact});
}

/// The maintenance fund's payments since 2015: all interest first, then principal.
void SettlementRun::spreadOnFunds(Money &money)
{
    const PaymentTarget target = money.target;
    const bool paysInterest = target != PaymentTarget::Principal && target != PaymentTarget::Costs;
    money.posted = money.date();
    if (paysInterest)
        payInOrder(money, {.interest = money.left()});
    if (target != PaymentTarget::Interest)
        payInOrder(money, {.principal = money.left(),
                           .paysAllCosts = true,
                           .paysOnlyCosts = target == PaymentTarget::Costs,
                           .keepsInterest = true,
                           .closing = Closing::Late});
}

bool SettlementRun::isLateFundPayment(const Money &money) const
{
    return code_.funds == FundMode::FA && IsAfterFundCutoff(money.date());
}

// --- Steps that the modes share

bool SettlementRun::paysCosts(const Money &money)
{
    return money.target == PaymentTarget::Any || money.target == PaymentTarget::Costs ||
           money.target == PaymentTarget::Unrounded;
}

void SettlementRun::payCostsFirst(Money &money)
{
    if (!paysCosts(money))
        return;
    for (Debt &debt : debts_) {
        if (money.left() <= leastAmount)
            break;
        if (!debt.isPrincipal() && IsKindDueBy(debt.row->TerZ, money.date()))
            payPrincipal(debt, money, money.left(), debt.row->TerZ, {});
    }
}

/// Pays the receivables in their order, as far as the money goes.
void SettlementRun::payInOrder(Money &money, Pass pass)
{
    const bool paysCosts = pass.paysAllCosts || money.target == PaymentTarget::Any ||
                           money.target == PaymentTarget::Costs;
    for (Debt &debt : debts_) {
        if (pass.principal <= leastAmount && pass.interest <= leastAmount)
            break;
        const PackedDate since = interestStart(debt);
        if (!IsKindPayable(debt.kind, since, money.date()) || !isMeant(debt, money))
            continue;
        if (debt.isPrincipal() ? !pass.paysOnlyCosts : paysCosts)
            pass.principal -= payPrincipal(debt, money, pass.principal, since, pass);
        pass.interest -= payInterest(debt, money, pass.interest, since);
    }
}

/// Written off interest without a debt of its own takes no money. Payments on a schedule name no
/// instalments.
bool SettlementRun::isMeant(const Debt &debt, const Money &money) const
{
    return debt.counts && !debt.isPaidOff && isInTurn(debt, money) &&
           (code_.schedule || !money.debtNo || debt.markerNo == money.debtNo);
}

bool SettlementRun::isInTurn(const Debt &debt, const Money &money) const
{
    return !money.paysOnlyDue || IsKindDueBy(debt.row->TerZ, money.date());
}

PaymentSplit SettlementRun::splitFor(const Debt &debt, const Money &money, double amount) const
{
    if (const auto split = splitByTarget(money.target, amount))
        return *split;
    const double interestDue = debt.result->interestDue;
    const double principalDue = debt.result->principalDue;
    if (code_.mode == AllocationMode::InterestFirstSingle)
        return SplitInterestFirst(interestDue, amount);
    if (money.target == PaymentTarget::Unrounded || !debt.bearsInterest())
        return SplitProportional(interestDue, principalDue, amount);
    return SplitProportional(terms_, interestStart(debt), money.date(), interestDue, principalDue,
                             amount);
}

/// Pays principal or costs of one receivable, and gives how much.
double SettlementRun::payPrincipal(Debt &debt, Money &money, double available, PackedDate since,
                                   const Pass &pass)
{
    ReceivableResult &result = *debt.result;
    const double paid = std::min(available, result.principalDue);
    if (paid <= 0)
        return 0;
    result.principalDue = RoundKwota(result.principalDue - paid);
    result.principalPaid = RoundKwota(result.principalPaid + paid);
    (debt.isPrincipal() ? money.result->principal : money.result->costs) += paid;

    InterestSum interest;
    if (debt.bearsInterest()) {
        const auto accruedOn = [&](double amount) {
            return interestOn(amount, debt, money.date());
        };
        interest = accruedOn(paid);
        if (pass.taxInterest) {
            interest.interest = *pass.taxInterest;
        } else if (pass.keepsInterest && result.principalDue > 0) {
            const double whole = accruedOn(paid + result.principalDue).interest;
            debt.isDivided |= terms_.tax && whole > 0;
            interest.interest = RoundKwota(whole - accruedOn(result.principalDue).interest);
        }
        if (result.principalDue == 0) // the last part also bears what was paid for it before
            interest.interest = std::max(interest.interest, debt.interestPaidAhead());
        result.interestOnPaid = RoundKwota(result.interestOnPaid + interest.interest);
    }
    ZapRec entry = entryOf(ZapKind::PrincipalPaid, debt, money, since);
    entry.amount = paid;
    entry.interest = interest.interest;
    entry.days = interest.days;
    entry.shares = payShares(debt, money, since, paid, pass.closing);
    result_.ledger.AddEntry(std::move(entry));
    return paid;
}

double SettlementRun::payInterest(Debt &debt, Money &money, double available, PackedDate since)
{
    ReceivableResult &result = *debt.result;
    const double paid = std::min(available, result.interestDue);
    if (paid <= 0)
        return 0;
    result.interestDue = RoundKwota(result.interestDue - paid);
    result.interestPaid = RoundKwota(result.interestPaid + paid);
    money.result->interest += paid;
    ZapRec entry = entryOf(ZapKind::InterestPaid, debt, money, since);
    entry.amount = paid;
    result_.ledger.AddEntry(std::move(entry));
    return paid;
}

/// The shares of the funds in an amount that a payment has just paid.
FundShares SettlementRun::payShares(Debt &debt, Money &money, PackedDate since, double paid,
                                    Closing closing)
{
    if (code_.funds != FundMode::FA || !debt.isPrincipal())
        return {};
    FundShares shares = SplitFundShares(debt.row->OpisN, since, money.date(), paid);
    if (closing != Closing::None) {
        if (debt.result->principalDue > 0)
            debt.paidShares += shares;
        else if (closing == Closing::Exact)
            shares = closeFundShares(shares, debt.result->shares, debt.paidShares);
        else
            shares = closeLateFundShares(shares, debt.result->shares, debt.paidShares);
    }
    money.result->shares += shares;
    return shares;
}

// --- What is left

/// What nothing due has taken pays principal ahead of its due date. Who marked a payment for
/// something did not mean that.
void SettlementRun::spreadRest(Money &money)
{
    const AllocationMode mode = code_.mode;
    const bool isFree =
        mode == AllocationMode::ProportionalOverall || !HasTargetMarker(money.row->OpisWpl);
    if (!isFree || money.target == PaymentTarget::Costs)
        return;
    const bool paysInterest =
        mode != AllocationMode::PrincipalFirst && !HasTargetMarker(money.row->OpisWpl);
    for (Debt &debt : debts_) {
        if (money.left() <= leastAmount)
            return;
        if (!debt.counts || debt.row->ZAZ)
            continue;
        if (debt.isPrincipal())
            prepay(debt, money);
        if (paysInterest)
            payInterest(debt, money, money.left(), interestStart(debt));
    }
}

void SettlementRun::prepay(Debt &debt, Money &money)
{
    ReceivableResult &result = *debt.result;
    const PackedDate since = interestStart(debt);
    if (result.principalDue > 0 && IsKindDueBy(since, money.date())) {
        // A payment for interest alone leaves due principal, which bears interest as ever.
        payPrincipal(debt, money, money.left(), since, {.closing = Closing::Exact});
        return;
    }
    const double paid = std::min(money.left(), debt.unpaid());
    if (paid <= 0)
        return;
    result.principalDue = RoundKwota(debt.unpaid() - paid);
    result.principalPaid = RoundKwota(result.principalPaid + paid);
    money.result->principal += paid;

    ZapRec entry = entryOf(ZapKind::Prepayment, debt, money, since);
    entry.amount = paid;
    entry.posted = since;
    entry.paymentBooked = money.booked;
    entry.shares = payShares(debt, money, since, paid, Closing::Exact);
    result_.ledger.AddEntry(std::move(entry));
}

/// Only some modes know what a payment is meant for.
bool SettlementRun::followsMark(const Money &money) const
{
    const PaymentResult &paid = *money.result;
    const bool mayPayInterest = code_.mode != AllocationMode::PrincipalFirst;
    switch (money.target) {
    case PaymentTarget::Principal: return paid.interest + paid.costs <= leastAmount;
    case PaymentTarget::Interest:
        return mayPayInterest && paid.principal + paid.costs <= leastAmount;
    case PaymentTarget::PrincipalAndInterest: return mayPayInterest && paid.costs <= leastAmount;
    case PaymentTarget::Costs: return paid.principal + paid.interest <= leastAmount;
    case PaymentTarget::Any:
    case PaymentTarget::Unrounded: break;
    }
    return true;
}

void SettlementRun::close(Money &money)
{
    if (!followsMark(money))
        result_.ignoredMarks.insert(markerNames(GetMarkerFlags(money.row->OpisWpl)));
    PaymentResult &result = *money.result;
    result.overpayment = money.left();
    result.principal = RoundKwota(result.principal);
    result.interest = RoundKwota(result.interest);
    result.costs = RoundKwota(result.costs);
    result.settled = RoundKwota(result.principal + result.interest + result.costs);
    if (result.overpayment <= leastAmount)
        return;
    ZapRec entry = entryOf(ZapKind::Overpayment, money);
    entry.IdN = ZapId::Overpayment;
    entry.amount = result.overpayment;
    entry.posted = money.booked;
    result_.ledger.AddEntry(std::move(entry));
}
