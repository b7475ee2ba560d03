#include "rn/schedule_settlement.h"

#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"
#include "rn/schedule_generation.h"
#include "rn/settlement.h"

#include <algorithm>

using namespace Qt::StringLiterals;
using Instalment = _HR::Instalment;

static CalcCode codeOf(const RnDocument &document)
{
    return CalcCode::of(document.header.KWF);
}

InterestTerms interestTermsOf(const RnDocument &document, const InterestRates &rates)
{
    return {rates, breaksOf(document), codeOf(document).taxInterest()};
}

// --- What is owed

static ScheduleTerms termsFor(const RnDocument &document)
{
    ScheduleTerms terms;
    terms.NazDok = document.header.NazDok;
    terms.DtPSZ = document.header.DtBr;
    for (const Receivable &row : document.receivables) {
        if (IsKindMarked(row.kpr))
            terms.KwtKU = RoundKwota(terms.KwtKU + row.result.principalDue);
    }
    return terms;
}

ScheduleTerms SchedulePresets(const RnDocument &settled)
{
    ScheduleTerms terms = termsFor(settled);
    for (const Receivable &row : settled.receivables) {
        if (!IsKindMarked(row.kpr))
            terms.KwtNG = RoundKwota(terms.KwtNG + row.result.principalDue);
        terms.OdsP = RoundKwota(terms.OdsP + row.result.interestDue);
    }
    return terms;
}

static bool isInstalment(const Receivable &row)
{
    return !row.ZAZ && !IsKindMarked(row.kpr) && row.TerZ != 0;
}

ScheduleTerms KorSchedulePresets(const RnDocument &instalments)
{
    ScheduleTerms terms = termsFor(instalments);
    for (const Receivable &row : instalments.receivables) {
        if (!isInstalment(row))
            continue;
        terms.KwtNG = RoundKwota(terms.KwtNG + row.kwtN);
        terms.OdsP = RoundKwota(terms.OdsP + row.OdsP);
        if (terms.dtPR == 0)
            terms.dtPR = row.TerZ;
    }
    return terms;
}

std::vector<PackedDate> instalmentDates(const RnDocument &instalments)
{
    std::vector<PackedDate> dates;
    for (const Receivable &row : instalments.receivables) {
        if (isInstalment(row))
            dates.push_back(row.TerZ);
    }
    return dates;
}

// --- Equal instalments

/// The document without what comes after the period has begun. One that is a schedule itself begins
/// by its own date, and its instalments are all due later.
static RnDocument owedAt(RnDocument document, PackedDate start)
{
    if (codeOf(document).schedule)
        return document;
    const auto isLater = [start](const QString &description, PackedDate date) {
        return GetDateMarker(description, date).date > start;
    };
    for (Receivable &row : document.receivables) {
        // What bears interest is owed as soon as it is booked, all else when it is due.
        const bool waits = !IsKindInterestBearing(GetKindCode(row.OpisN)) && row.TerZ > start;
        if (waits || isLater(row.OpisN, row.TerZ)) // it stays: payments may know it by its number
            row.kwtN = row.OdsP = 0;
        if (row.dtODP > start || isLater(row.OpisODP, row.dtODP))
            row.kwtODP = 0;
    }
    for (Payment &row : document.payments) {
        row.ZAZ = row.ZAZ || isLater(row.OpisWpl, row.dtWpl);
        if (isLater(row.OpisZwrt, row.dtZwrt))
            row.kwtZwrt = 0;
    }
    return document;
}

/// They pay what the document's way of spreading payments says, and the last one all that is then
/// due. What is charged or paid after the period has begun is left out.
static void SettleSchedule(_HR &schedule, const RnDocument &document, const InterestRates &rates)
{
    std::vector<Instalment> &rows = schedule.rows;
    if (rows.empty())
        return;
    RnDocument paid = owedAt(document, schedule.terms.DtPSZ);
    const size_t paidBefore = paid.payments.size();
    std::ranges::move(instalmentPayments(schedule), std::back_inserter(paid.payments));
    constexpr double enough = 1e12; // to pay whatever is due
    paid.payments.back().kwtWpl = enough;

    const PackedDate date =
        codeOf(document).schedule ? document.header.DtBr : schedule.rows.back().TerZR;
    const RnDocument settled = settle(paid, date, Profile::Window, rates).document;
    double interestLeft = CalcTotals(settled).interestDue;
    for (size_t i = 0; i < rows.size(); ++i) {
        const PaymentResult &result = settled.payments[paidBefore + i].result;
        rows[i].RNG = result.principal;
        rows[i].ROds = result.interest;
        if (result.overpayment > 0) {
            // Where payments are for principal alone, its interest comes after it.
            const double later = std::min(result.overpayment, interestLeft);
            rows[i].ROds = RoundKwota(rows[i].ROds + later);
            interestLeft = RoundKwota(interestLeft - later);
        }
        rows[i].ROdsP = 0;
        rows[i].RKU = result.costs;
        rows[i].addUp();
    }
    std::erase_if(rows, [](const Instalment &row) { return row.kwtR == 0; });
}

// --- Equal principal

namespace
{
/// A receivable when the period begins.
struct Debt {
    PackedDate since;   ///< its principal bears interest
    double principal;   ///<
    double interest;    ///< due besides the interest on this principal
    bool bearsInterest; ///<
};
} // namespace

/// Interest on principal that was repaid before the period is left to the next receivable.
static std::vector<Debt> debtsAt(const RnDocument &document, PackedDate start,
                                 const InterestRates &rates)
{
    const bool isSchedule = codeOf(document).schedule;
    if (isSchedule)
        start = document.header.DtBr;
    std::vector<Debt> debts;
    double interest = 0;
    for (const Receivable &row :
         settle(document, start, Profile::Window, rates).document.receivables) {
        if (!IsKindNG(row.kpr))
            continue;
        interest += row.result.interestDue - row.result.interestOnUnpaid;
        if (row.result.principalDue > 0)
            debts.push_back({isSchedule ? start : row.TerZ, row.result.principalDue,
                             RoundKwota(std::exchange(interest, 0)),
                             IsKindInterestBearing(row.kpr)});
    }
    if (!debts.empty())
        debts.back().interest = RoundKwota(debts.back().interest + interest);
    return debts;
}

/// The interest that is paid with a part of the principal.
static double takeInterest(Debt &debt, double repaid, PackedDate date, const InterestTerms &terms)
{
    const auto accruedOn = [&](double principal) {
        return debt.bearsInterest ? terms.CalcTableInterest(debt.since, date, principal).interest
                                  : 0;
    };
    // Interest on taxes is rounded to whole złote, and there is none on small debts: it is that of
    // the whole debt which is shared.
    const double part = repaid / debt.principal;
    const double accrued =
        terms.tax ? RoundToUnit(accruedOn(debt.principal) * part, 1) : accruedOn(repaid);
    const double share = RoundToUnit(debt.interest * part, terms.tax && part < 1 ? 1 : 0.01);
    const double taken = std::max(0.0, RoundKwota(accrued + share));
    debt.interest = RoundKwota(debt.interest - (taken - accrued));
    return taken;
}

/// The document's receivables are repaid in their order, each with its interest.
static void SettleSchedulePrincipal(_HR &schedule, const RnDocument &document,
                                    const InterestRates &rates)
{
    const InterestTerms terms = interestTermsOf(document, rates);
    std::vector<Debt> debts = debtsAt(document, schedule.terms.DtPSZ, rates);
    auto debt = debts.begin();
    for (Instalment &row : schedule.rows) {
        row.ROdsP = 0;
        row.ROds = 0;
        double left = row.RNG;
        while (left > 0 && debt != debts.end()) {
            const double repaid = std::min(left, debt->principal);
            row.ROds = RoundKwota(row.ROds + takeInterest(*debt, repaid, row.TerZR, terms));
            left = RoundKwota(left - repaid);
            debt->principal = RoundKwota(debt->principal - repaid);
            if (debt->principal == 0)
                ++debt;
        }
        row.addUp();
    }
}

// --- Both

static double interestDueAtStart(const _HR &schedule, const RnDocument &document,
                                 const InterestRates &rates)
{
    if (codeOf(document).schedule) // which charges it until each of its instalments is due
        return schedule.terms.OdsP;
    const PackedDate start = schedule.terms.DtPSZ;
    return CalcTotals(settle(owedAt(document, start), start, Profile::Window, rates).document)
        .interestDue;
}

/// The document says what interest an instalment pays. The schedule also tells how much of it was
/// due when the period began: that beyond the interest on what the instalment repays.
static void tellInitialInterest(_HR &schedule, const RnDocument &document,
                                const InterestRates &rates)
{
    const InterestTerms terms = interestTermsOf(document, rates);
    double left = std::max(0.0, interestDueAtStart(schedule, document, rates));
    const auto move = [&left](Instalment &row, double interest) {
        const double moved = std::clamp(interest, 0.0, std::min(left, row.ROds));
        row.ROdsP = RoundKwota(row.ROdsP + moved);
        row.ROds = RoundKwota(row.ROds - moved);
        left = RoundKwota(left - moved);
    };
    for (Instalment &row : schedule.rows) {
        const double accrued =
            terms.CalcTableInterest(schedule.terms.DtPSZ, row.TerZR, row.RNG).interest;
        move(row, RoundKwota(row.ROds - accrued));
    }
    for (Instalment &row : schedule.rows) // some principal bears none, and grosze are rounded
        move(row, left);
}

bool makeInstalments(_HR &schedule, const RnDocument &document, const InterestRates &rates,
                     const Calendar &calendar)
{
    auto made = generateInstalments(schedule.terms, interestTermsOf(document, rates), calendar);
    schedule.rows = std::move(made.rows);
    if (HasData(document)) {
        const bool areEqual = schedule.terms.typHR == EqualInstalments;
        (areEqual ? SettleSchedule : SettleSchedulePrincipal)(schedule, document, rates);
        tellInitialInterest(schedule, document, rates);
    }
    return !made.isCut;
}

// --- The schedule in a document

/// The most principal that, with its interest, comes to no more than an instalment pays for it. It
/// is less than the instalment repays where interest was paid before, or accrued on it for less
/// time than it will in the schedule.
template <typename AccruedOn>
static double principalWithin(const Instalment &row, const AccruedOn &accruedOn)
{
    const double paid = RoundKwota(row.RNG + row.ROdsP + row.ROds);
    const auto fits = [&](double principal) {
        return RoundKwota(principal + accruedOn(principal)) <= paid;
    };
    if (fits(row.RNG))
        return row.RNG;
    double fitting = 0;
    double tooMuch = row.RNG;
    while (RoundKwota(tooMuch - fitting) > 0.01) {
        const double middle = RoundKwota((fitting + tooMuch) / 2);
        (fits(middle) ? fitting : tooMuch) = middle;
    }
    return fitting;
}

RnDocument scheduleDocument(const _HR &schedule, const RnDocument &main, const InterestRates &rates)
{
    const InterestTerms terms = interestTermsOf(main, rates);
    RnDocument document;
    document.header = main.header;
    document.header.KWF.replace(3, 1, u'H');
    document.header.NazDok = schedule.terms.NazDok;
    document.header.DtBr = schedule.terms.DtPSZ;
    document.breaks = main.breaks;
    int number = 0;
    for (const Instalment &row : schedule.rows) {
        Receivable receivable;
        receivable.TerZ = row.TerZR;
        const QString text = u"Rata nr %1"_s.arg(++number);
        if (row.RKU != 0) {
            receivable.kwtN = row.RKU;
            receivable.OpisN = u"<KU>"_s + text;
            document.receivables.push_back(receivable);
        }
        const auto accruedOn = [&](double principal) {
            return terms.CalcTableInterest(schedule.terms.DtPSZ, row.TerZR, principal).interest;
        };
        if (row.ROds + row.ROdsP == 0 && accruedOn(row.RNG) > 0) {
            receivable.kwtN = row.RNG; // the debt bears none, or it is paid with later instalments
            receivable.OpisN = u"<NO>"_s + text;
            receivable.OdsP = 0;
        } else {
            receivable.kwtN = principalWithin(row, accruedOn);
            receivable.OpisN = text;
            receivable.OdsP =
                RoundKwota(row.kwtR - row.RKU - receivable.kwtN - accruedOn(receivable.kwtN));
        }
        document.receivables.push_back(receivable);
    }
    return document;
}

std::vector<Payment> instalmentPayments(const _HR &schedule)
{
    std::vector<Payment> payments;
    for (const Instalment &row : schedule.rows) {
        Payment payment;
        payment.OpisWpl = u"*HR Rata %1"_s.arg(payments.size() + 1);
        payment.kwtWpl = row.kwtR;
        payment.dtWpl = row.TerZR;
        payments.push_back(payment);
    }
    return payments;
}
