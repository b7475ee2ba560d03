#include "rn/schedule_settlement.h"

#include "core/money.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"
#include "rn/schedule_document.h"
#include "rn/schedule_generation.h"
#include "rn/settlement.h"

#include <algorithm>
#include <cmath>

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

/// What the payments of the instalments do to the document, when the last one pays all that is then
/// due. What is charged or paid after the period has begun is left out.
static std::vector<PaymentResult> paidInTime(const _HR &schedule, const RnDocument &document,
                                             const InterestRates &rates)
{
    RnDocument paid = owedAt(document, schedule.terms.DtPSZ);
    const auto before = std::ptrdiff_t(paid.payments.size());
    std::ranges::move(instalmentPayments(schedule), std::back_inserter(paid.payments));
    constexpr double enough = 1e12; // to pay whatever is due
    paid.payments.back().kwtWpl = enough;

    const PackedDate date =
        codeOf(document).schedule ? document.header.DtBr : schedule.rows.back().TerZR;
    const RnDocument settled = settle(paid, date, rates).document;
    double interestLeft = CalcTotals(settled).interestDue;
    std::vector<PaymentResult> results;
    for (auto row = settled.payments.begin() + before; row != settled.payments.end(); ++row) {
        PaymentResult &result = results.emplace_back(row->result);
        // Where payments are for principal alone, its interest comes after it.
        const double later = std::min(result.overpayment, interestLeft);
        result.interest = RoundKwota(result.interest + later);
        interestLeft = RoundKwota(interestLeft - later);
    }
    return results;
}

/// They pay what the document's way of spreading payments says.
static void SettleSchedule(_HR &schedule, const RnDocument &document, const InterestRates &rates)
{
    const std::vector<PaymentResult> results = paidInTime(schedule, document, rates);
    for (size_t i = 0; i < results.size(); ++i) {
        Instalment &row = schedule.rows[i];
        row.RNG = results[i].principal;
        row.ROds = results[i].interest;
        row.ROdsP = 0;
        row.RKU = results[i].costs;
        row.addUp();
    }
    std::erase_if(schedule.rows, [](const Instalment &row) { return row.kwtR == 0; });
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

/// Payments are spread by the document's rules, which may take the interest of another receivable
/// first. The last instalment makes up for it, so that nothing is left in the end.
static bool endAtZero(_HR &schedule, const RnDocument &document, const InterestRates &rates)
{
    const PaymentResult last = paidInTime(schedule, document, rates).back();
    double missing =
        RoundKwota(last.principal + last.interest + last.costs - schedule.rows.back().kwtR);
    const bool isZero = missing == 0;
    for (auto row = schedule.rows.rbegin(); row != schedule.rows.rend() && missing != 0; ++row) {
        const double change = std::max(missing, -row->ROds);
        row->ROds = RoundKwota(row->ROds + change);
        row->addUp();
        missing = RoundKwota(missing - change);
    }
    return isZero;
}

// --- Both

void takeDebt(ScheduleTerms &terms, const RnDocument &document, const InterestRates &rates)
{
    if (!HasData(document) || codeOf(document).schedule)
        return;
    const ScheduleTerms owed =
        SchedulePresets(settle(owedAt(document, terms.DtPSZ), terms.DtPSZ, rates).document);
    terms.KwtNG = owed.KwtNG;
    terms.OdsP = owed.OdsP;
    terms.KwtKU = owed.KwtKU;
}

/// The document says what interest an instalment pays. The schedule also tells how much of it was
/// due when the period began: that beyond the interest on what the instalment repays.
static void tellInitialInterest(_HR &schedule, const RnDocument &document,
                                const InterestRates &rates)
{
    const InterestTerms terms = interestTermsOf(document, rates);
    double left = std::max(0.0, schedule.terms.OdsP);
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

/// Gives the instalments that the terms ask for what the document says. The last repays all.
static void settleInstalments(_HR &schedule, const RnDocument &document, const InterestRates &rates,
                              bool isCut)
{
    if (!HasData(document) || !schedule.HasRows())
        return;
    if (schedule.terms.typHR == EqualInstalments) {
        SettleSchedule(schedule, document, rates);
    } else {
        Instalment &last = schedule.rows.back();
        if (!isCut)
            last.RNG = RoundKwota(last.RNG + schedule.terms.KwtNG - schedule.CalcSummary().RNG);
        SettleSchedulePrincipal(schedule, document, rates);
        constexpr int mostTries = 20;
        for (int i = 0; i < mostTries && !endAtZero(schedule, document, rates); ++i) {
        }
    }
    tellInitialInterest(schedule, document, rates);
    // What it is said to repay is what its instalments repay.
    const Instalment all = schedule.CalcSummary();
    schedule.terms.KwtNG = all.RNG;
    schedule.terms.OdsP = all.ROdsP;
    schedule.terms.KwtKU = all.RKU;
}

bool makeInstalments(_HR &schedule, const RnDocument &document, const InterestRates &rates,
                     const Calendar &calendar)
{
    takeDebt(schedule.terms, document, rates);
    auto made = generateInstalments(schedule.terms, interestTermsOf(document, rates), calendar);
    schedule.rows = std::move(made.rows);
    settleInstalments(schedule, document, rates, made.isCut);
    // What the document charges may take one more, rather than a last one above the others.
    const ScheduleTerms &terms = schedule.terms;
    const bool isOpen = terms.typHR == EqualInstalments && terms.lRat == 0 && HasData(document);
    while (isOpen && !made.isCut && schedule.HasRows() && schedule.rows.back().kwtR > terms.kwtRF) {
        Instalment &last = schedule.rows.back();
        const PackedDate next =
            MoveToWorkDay(InstalmentDueDate(terms.dtPR, int(schedule.rows.size())), calendar);
        made.isCut = next <= last.TerZR;
        last.kwtR = terms.kwtRF;
        if (!made.isCut)
            schedule.rows.push_back({.TerZR = next});
        settleInstalments(schedule, document, rates, made.isCut);
    }
    return !made.isCut;
}

void makeInstalments(_HR &schedule, const RnDocument &document, const InterestRates &rates,
                     const std::vector<PackedDate> &dates)
{
    takeDebt(schedule.terms, document, rates);
    schedule.rows = generateInstalments(schedule.terms, interestTermsOf(document, rates), dates);
    if (schedule.terms.typHR == EqualInstalments && HasData(document))
        for (Instalment &row : schedule.rows)
            row.kwtR = schedule.terms.kwtRF; // as long as something is due
    settleInstalments(schedule, document, rates, false);
}

std::optional<double> instalmentFor(const ScheduleTerms &terms, const RnDocument &document,
                                    const InterestRates &rates, const Calendar &calendar)
{
    if (!HasData(document) || terms.typHR != EqualInstalments)
        return InstalmentForCount(terms, interestTermsOf(document, rates));
    _HR schedule;
    const auto isEnough = [&](double amount) {
        schedule.terms = terms;
        schedule.terms.kwtRF = amount;
        makeInstalments(schedule, document, rates, calendar);
        return schedule.HasRows() &&
               (int(schedule.rows.size()) < terms.lRat || schedule.rows.back().kwtR <= amount);
    };
    double tooLittle = 0;
    double enough = RoundToUnit((terms.KwtNG + terms.OdsP + terms.KwtKU) / terms.lRat, 1) + 1;
    constexpr double most = 1e9;
    for (; !isEnough(enough); enough *= 2) {
        if (enough > most)
            return {};
        tooLittle = enough;
    }
    while (enough - tooLittle > 1) {
        const double middle = std::floor((tooLittle + enough) / 2);
        (isEnough(middle) ? enough : tooLittle) = middle;
    }
    return enough;
}
