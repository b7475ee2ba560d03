#include "attachments/schedule_generation.h"

#include "attachments/schedule_document.h"
#include "core/calendar.h"
#include "core/money.h"
#include "rn/calc_code.h"
#include "rn/receivable_kind.h"
#include "rn/settlement_run.h"

#include <algorithm>
#include <cmath>
#include <ranges>

using Instalment = _HR::Instalment;

// --- Due dates

PackedDate InstalmentDueDate(PackedDate first, int number)
{
    return DateAddMonths(first, number);
}

PackedDate MoveToWorkDay(PackedDate date, const Calendar &calendar)
{
    for (int i = 0; i < 6 && !calendar.isWorkDay(date); ++i)
        date = NextDay(date);
    return date;
}

/// All that the program has dates for.
static std::vector<PackedDate> monthlyDates(PackedDate first, const Calendar &calendar)
{
    std::vector<PackedDate> dates;
    PackedDate last = 0;
    for (PackedDate date = first; date > last; date = InstalmentDueDate(first, int(dates.size()))) {
        dates.push_back(MoveToWorkDay(date, calendar));
        last = date;
    }
    return dates;
}

// --- The debt

/// Typed debts are repaid like any other.
static RnDocument documentOf(const ScheduleTerms &terms, const RnDocument &like)
{
    RnDocument document;
    document.breaks = like.breaks;
    if (CalcCode code = CalcCode::of(like.header.KWF); code.taxInterest()) {
        code.schedule = false;
        document.header.KWF = code.text();
    }
    Receivable &debt = document.receivables.emplace_back();
    debt.kwtN = terms.KwtNG;
    debt.OdsP = terms.OdsP;
    debt.TerZ = terms.DtPSZ;
    Receivable &costs = document.receivables.emplace_back();
    costs.kwtN = terms.KwtKU;
    costs.OpisN = QStringLiteral("<KU>");
    costs.TerZ = terms.DtPSZ;
    return document;
}

namespace
{
/// What is left of a debt while instalments repay it.
class Repayment
{
public:
    Repayment(const ScheduledDebt &debt, const ScheduleTerms &terms)
        : run_(HasData(debt.document) ? withoutInstalmentPayments(debt.document, terms)
                                      : documentOf(terms, debt.document),
               std::max(debt.document.header.DtBr, terms.DtPSZ), debt.rates)
        , start_(terms.DtPSZ)
    {
        run_.openReceivables();
        run_.spreadPayments();
        run_.leaveOutLaterThan(start_); // what was paid of it has paid no other debt
    }

    /// What was due of this when the period began. No instalment may follow.
    SettlementRun::Due dueAtStart()
    {
        dueOn(settled().date); // interest may have been written off since
        return dueOn(start_);
    }
    const Settlement &settled() const { return run_.result(); }

    SettlementRun::Due dueOn(PackedDate day)
    {
        SettlementRun::Due due = run_.dueOn(day);
        due.interest = RoundKwota(due.interest - paidAhead_);
        return due;
    }

    Instalment pay(double amount, PackedDate date)
    {
        const PaymentResult paid = run_.pay(amount, date);
        // Where payments are for principal alone, its interest comes after it.
        paidAhead_ = RoundKwota(paidAhead_ + paid.overpayment);
        Instalment row{.TerZR = date, .kwtR = amount, .RNG = paid.principal, .RKU = paid.costs};
        row.ROds = RoundKwota(amount - row.RNG - row.RKU);
        return row;
    }

private:
    SettlementRun run_;
    const PackedDate start_;
    double paidAhead_ = 0;
};
} // namespace

void takeDebt(ScheduleTerms &terms, const ScheduledDebt &debt)
{
    if (!HasData(debt.document))
        return;
    const SettlementRun::Due due = Repayment(debt, terms).dueAtStart();
    terms.KwtNG = due.principal;
    terms.OdsP = due.interest;
    terms.KwtKU = due.costs;
}

// --- Instalments. Each function is true when the last of them repays all.

/// They repay what the document's way of spreading payments says.
static bool GenConstTotal(_HR &schedule, const ScheduledDebt &debt,
                          const std::vector<PackedDate> &dates, size_t count)
{
    schedule.rows.clear();
    const double amount = schedule.terms.kwtRF;
    Repayment repayment(debt, schedule.terms);
    for (const PackedDate date : dates) {
        const double due = repayment.dueOn(date).total();
        // A grosz that would be left is not worth another instalment.
        const bool isLast =
            schedule.rows.size() + 1 == count || due <= RoundKwota(amount + oneGrosz);
        if (due > 0)
            schedule.rows.push_back(repayment.pay(isLast ? due : amount, date));
        if (isLast)
            return true;
    }
    return false;
}

/// A given number counts only when more would be needed. Otherwise a schedule that is corrected,
/// and has its number, would ask its last instalment for interest that is not due once that is
/// paid.
static bool GenTotalUpTo(_HR &schedule, const ScheduledDebt &debt,
                         const std::vector<PackedDate> &dates, size_t count)
{
    const bool repaysAll = GenConstTotal(schedule, debt, dates, 0);
    const bool isWithin = count == 0 || (repaysAll && schedule.rows.size() <= count);
    return isWithin ? repaysAll : GenConstTotal(schedule, debt, dates, count);
}

/// What anybody finds who computes the interest on this part of the principal, and the part's share
/// of what else is due.
static double interestOn(double part, const Receivable &row, const InterestTerms &terms,
                         PackedDate day)
{
    const ReceivableResult &due = row.result;
    const double share = part / due.principalDue;
    if (terms.tax) // each part alone may be too small to bear any
        return RoundToUnit(due.interestDue * share, 1);
    const double accrued =
        IsKindInterestBearing(row.kpr) ? terms.CalcTableInterest(row.TerZ, day, part).interest : 0;
    return std::max(0.0, accrued + (due.interestDue - due.interestOnUnpaid) * share);
}

/// The interest that comes with principal when so much of it was repaid before.
static double interestWith(double principal, double before, Repayment &unpaid, PackedDate day)
{
    unpaid.dueOn(day);
    const Settlement &due = unpaid.settled();
    double interest = 0;
    for (const Receivable &row : due.document.receivables) {
        if (principal == 0)
            break;
        const double owed = IsKindNG(row.kpr) ? row.result.principalDue : 0;
        if (before > 0 && before >= owed) {
            before = RoundKwota(before - owed);
            continue;
        }
        const double part = std::min(principal, RoundKwota(owed - before));
        before = 0;
        interest += part == owed ? row.result.interestDue : interestOn(part, row, due.terms, day);
        principal = RoundKwota(principal - part);
    }
    return RoundKwota(interest);
}

/// Each repays the same principal, with its interest. The document may spread payments otherwise,
/// so that the last one repays what this leaves, too.
static bool GenConstPrincipalDoc(_HR &schedule, const ScheduledDebt &debt,
                                 const std::vector<PackedDate> &dates, size_t count)
{
    schedule.rows.clear();
    Repayment repayment(debt, schedule.terms);
    Repayment unpaid(debt, schedule.terms);
    double principal = schedule.terms.KwtNG;
    double costs = schedule.terms.KwtKU;
    for (const PackedDate date : dates) {
        double interest = RoundKwota(repayment.dueOn(date).total() - principal - costs);
        if (interest < 0 && schedule.HasRows()) { // parts bore less than the whole
            Instalment &before = schedule.rows.back();
            before.RNG = RoundKwota(before.RNG - interest);
            before.ROds = RoundKwota(before.ROds + interest);
            principal = RoundKwota(principal + std::exchange(interest, 0));
        }
        const bool isLast = schedule.rows.size() + 1 == count || principal <= schedule.terms.kwtRF;
        Instalment row{.TerZR = date};
        row.RNG = isLast ? principal : schedule.terms.kwtRF;
        row.RKU = costs;
        const double before = RoundKwota(schedule.terms.KwtNG - principal);
        const double own = interestWith(row.RNG, before, unpaid, date);
        row.ROds = isLast ? interest : std::min(interest, own);
        row.addUp();
        if (row.kwtR == 0)
            return true;
        repayment.pay(row.kwtR, date);
        schedule.rows.push_back(row);
        if (isLast)
            return true;
        principal = RoundKwota(principal - row.RNG);
        costs = 0;
    }
    return false;
}

static int instalmentsIn(double total, double amount)
{
    constexpr double neverPaid = 1e6;
    const int count = int(std::min(total / amount, neverPaid));
    return RoundKwota(total - count * amount) > 0 ? count + 1 : count;
}

/// Accrues on a part of the principal since the period began. Each part of a tax alone may be too
/// small to bear any.
static double accruedOn(double part, const ScheduleTerms &debt, const InterestTerms &terms,
                        PackedDate day)
{
    const PackedDate start = debt.DtPSZ;
    if (!terms.tax || terms.CalcTableInterest(start, day, debt.KwtNG).interest == 0)
        return terms.CalcTableInterest(start, day, part).interest;
    return terms.interestOnPart(start, day, part).interest;
}

/// Of a typed debt: the interest that was due is spread evenly. Of a given number none repays more
/// principal than the terms ask for, unless the dates are given, too.
static bool GenConstPrincipal(_HR &schedule, const InterestTerms &interest,
                              const std::vector<PackedDate> &dates, size_t count)
{
    ScheduleTerms left = schedule.terms;
    const size_t needed = instalmentsIn(left.KwtNG, left.kwtRF);
    const bool areDatesGiven = count == dates.size();
    count = areDatesGiven ? std::min(needed, count) : count == 0 ? needed : count;
    const double share = RoundKwota(left.OdsP / double(count));
    for (const PackedDate date : dates) {
        const bool isLast = schedule.rows.size() + 1 == count;
        Instalment row{.TerZR = date};
        row.RNG = isLast && areDatesGiven ? left.KwtNG : std::min(left.kwtRF, left.KwtNG);
        row.ROdsP = isLast ? left.OdsP : std::min(share, left.OdsP);
        row.ROds = accruedOn(row.RNG, schedule.terms, interest, date);
        row.RKU = std::exchange(left.KwtKU, 0);
        row.addUp();
        if (row.kwtR > 0)
            schedule.rows.push_back(row);
        if (isLast || row.kwtR == 0)
            return true;
        left.KwtNG = RoundKwota(left.KwtNG - row.RNG);
        left.OdsP = RoundKwota(left.OdsP - row.ROdsP);
    }
    return false;
}

/// How much of the interest was due when the period began: what goes beyond the interest that
/// accrues since then on what the instalment repays.
static void tellInitialInterest(_HR &schedule, const InterestTerms &terms)
{
    double left = schedule.terms.OdsP;
    const auto move = [&left](Instalment &row, double interest) {
        const double moved = std::clamp(interest, 0.0, std::min(left, row.ROds));
        row.ROdsP = RoundKwota(row.ROdsP + moved);
        row.ROds = RoundKwota(row.ROds - moved);
        left = RoundKwota(left - moved);
    };
    for (Instalment &row : schedule.rows)
        move(row, RoundKwota(row.ROds - accruedOn(row.RNG, schedule.terms, terms, row.TerZR)));
    // Some principal bears none, and grosze are rounded. The last instalment repays what is left.
    for (Instalment &row : std::views::reverse(schedule.rows))
        move(row, left);
}

/// With a count of 0 there are as many as it takes.
static bool makeInstalments(_HR &schedule, const ScheduledDebt &debt,
                            const std::vector<PackedDate> &dates, size_t count)
{
    ScheduleTerms &terms = schedule.terms;
    const InterestTerms interest = interestTermsOf(debt.document, debt.rates);
    takeDebt(terms, debt);
    schedule.rows.clear();
    if (terms.KwtNG == 0 || terms.kwtRF == 0)
        return true;
    const bool isTyped = !HasData(debt.document);
    if (isTyped && terms.typHR == EqualPrincipal)
        return GenConstPrincipal(schedule, interest, dates, count);

    const bool repaysAll = terms.typHR == EqualInstalments
                               ? GenTotalUpTo(schedule, debt, dates, count)
                               : GenConstPrincipalDoc(schedule, debt, dates, count);
    tellInitialInterest(schedule, interest);
    if (!isTyped) { // what it is said to repay is what its instalments repay
        const Instalment all = schedule.CalcSummary();
        terms.KwtNG = all.RNG;
        terms.OdsP = all.ROdsP;
        terms.KwtKU = all.RKU;
    }
    return repaysAll;
}

bool makeInstalments(_HR &schedule, const ScheduledDebt &debt, const Calendar &calendar)
{
    return makeInstalments(schedule, debt, monthlyDates(schedule.terms.dtPR, calendar),
                           schedule.terms.lRat);
}

void makeInstalments(_HR &schedule, const ScheduledDebt &debt, const std::vector<PackedDate> &dates)
{
    makeInstalments(schedule, debt, dates, dates.size());
}

// --- Amount and number

std::optional<int> CountForInstalment(const ScheduleTerms &terms, const ScheduledDebt &debt,
                                      const Calendar &calendar)
{
    _HR schedule;
    schedule.terms = terms;
    schedule.terms.lRat = 0;
    if (!makeInstalments(schedule, debt, calendar))
        return {};
    return int(schedule.rows.size());
}

std::optional<double> InstalmentForCount(const ScheduleTerms &terms, const ScheduledDebt &debt,
                                         const Calendar &calendar)
{
    const size_t count = terms.lRat;
    const auto share = [count](double total) { return std::ceil(total / double(count)); };
    if (terms.typHR == EqualPrincipal)
        return share(terms.KwtNG);
    // Any amount that takes so many instalments tells the interest. All of it is spread evenly.
    const std::vector<PackedDate> dates = monthlyDates(terms.dtPR, calendar);
    _HR schedule;
    schedule.terms = terms;
    double &amount = schedule.terms.kwtRF;
    amount = share(RoundKwota(terms.KwtNG + terms.OdsP + terms.KwtKU));
    for (double step = amount; std::abs(step) >= oneGrosz; amount += step) {
        const bool repaysAll = GenConstTotal(schedule, debt, dates, 0);
        if (repaysAll && schedule.rows.size() == count)
            return share(schedule.CalcSummary().kwtR);
        const bool isTooLittle = !repaysAll || schedule.rows.size() > count;
        if (isTooLittle != (step > 0))
            step /= -2;
    }
    return {};
}
