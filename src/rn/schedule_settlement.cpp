#include "rn/schedule_settlement.h"

#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"
#include "rn/schedule_document.h"
#include "rn/schedule_generation.h"
#include "rn/settlement.h"

#include <algorithm>

using Instalment = _HR::Instalment;

static CalcCode codeOf(const RnDocument &document)
{
    return CalcCode::of(document.header.KWF);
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
    const RnDocument settled = settle(paid, date, rates).document;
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
    for (const Receivable &row : settle(document, start, rates).document.receivables) {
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
    return CalcTotals(settle(owedAt(document, start), start, rates).document).interestDue;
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
