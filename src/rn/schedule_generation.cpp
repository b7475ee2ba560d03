#include "rn/schedule_generation.h"

#include "core/calendar.h"
#include "core/money.h"

#include <algorithm>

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
static std::vector<PackedDate> monthlyDates(PackedDate first)
{
    std::vector<PackedDate> dates;
    PackedDate last = 0;
    for (PackedDate date = first; date > last; date = InstalmentDueDate(first, int(dates.size()))) {
        dates.push_back(date);
        last = date;
    }
    return dates;
}

// --- Equal instalments

/// Takes an instalment from the terms, which hold what is left of the debt. Costs are paid first,
/// then principal and interest in the ratio in which they are due.
static Instalment takeInstalment(ScheduleTerms &left, PackedDate dueDate, bool isLast,
                                 const InterestTerms &interest)
{
    const auto accruedOn = [&](double principal) {
        return interest.CalcTableInterest(left.DtPSZ, dueDate, principal).interest;
    };
    Instalment row{.TerZR = dueDate};
    row.ROds = accruedOn(left.KwtNG);
    const double owed = RoundKwota(left.KwtNG + left.OdsP + row.ROds + left.KwtKU);
    // A grosz that would be left is not worth another instalment.
    if (isLast || owed <= RoundKwota(left.kwtRF + 0.01)) {
        row.RNG = left.KwtNG;
        row.ROdsP = left.OdsP;
        row.RKU = left.KwtKU;
    } else {
        row.RKU = std::min(left.kwtRF, left.KwtKU);
        const auto [interestPaid, principalPaid] = SplitProportional(
            RoundKwota(row.ROds + left.OdsP), left.KwtNG, RoundKwota(left.kwtRF - row.RKU));
        row.RNG = principalPaid;
        row.ROdsP = std::clamp(RoundKwota(interestPaid - accruedOn(principalPaid)), 0.0, left.OdsP);
        row.ROds = RoundKwota(interestPaid - row.ROdsP);
    }
    row.addUp();
    left.KwtNG = RoundKwota(left.KwtNG - row.RNG);
    left.OdsP = RoundKwota(left.OdsP - row.ROdsP);
    left.KwtKU = RoundKwota(left.KwtKU - row.RKU);
    return row;
}

/// The last of a given number repays all; a number of 0 goes on until the debt is repaid.
static GeneratedInstalments GenConstTotal(ScheduleTerms terms, const InterestTerms &interest,
                                          const std::vector<PackedDate> &dates)
{
    GeneratedInstalments made{.isCut = true};
    for (const PackedDate date : dates) {
        const bool isLast = int(made.rows.size()) + 1 == terms.lRat;
        made.rows.push_back(takeInstalment(terms, date, isLast, interest));
        if (terms.KwtNG + terms.OdsP + terms.KwtKU == 0) {
            made.isCut = false;
            break;
        }
    }
    return made;
}

/// For a change that was agreed, all dates stay, even when the debt is repaid before the last.
static std::vector<Instalment> GenConstTotalOnDates(ScheduleTerms terms,
                                                    const InterestTerms &interest,
                                                    const std::vector<PackedDate> &dates)
{
    std::vector<Instalment> rows;
    for (const PackedDate date : dates)
        rows.push_back(takeInstalment(terms, date, rows.size() + 1 == dates.size(), interest));
    return rows;
}

// --- Equal principal

/// Each instalment pays the interest on what it repays, and an equal part of the interest that was
/// due. All costs are paid with the first.
static std::vector<Instalment> GenConstPrincipal(ScheduleTerms terms, const InterestTerms &interest,
                                                 const std::vector<PackedDate> &dates,
                                                 bool lastRepaysAll)
{
    const double share = RoundKwota(terms.OdsP / double(dates.size()));
    std::vector<Instalment> rows;
    for (const PackedDate date : dates) {
        const bool isLast = rows.size() + 1 == dates.size();
        Instalment row{.TerZR = date};
        row.RNG = isLast && lastRepaysAll ? terms.KwtNG : std::min(terms.kwtRF, terms.KwtNG);
        row.ROdsP = isLast ? terms.OdsP : std::min(share, terms.OdsP);
        row.ROds = interest.CalcTableInterest(terms.DtPSZ, date, row.RNG).interest;
        row.RKU = std::exchange(terms.KwtKU, 0);
        row.addUp();
        terms.KwtNG = RoundKwota(terms.KwtNG - row.RNG);
        terms.OdsP = RoundKwota(terms.OdsP - row.ROdsP);
        rows.push_back(row);
    }
    return rows;
}

// --- Both

GeneratedInstalments generateInstalments(ScheduleTerms terms, const InterestTerms &interest,
                                         const Calendar &calendar)
{
    if (terms.kwtRF == 0)
        terms.kwtRF = InstalmentForCount(terms, interest).value_or(0);
    if (terms.KwtNG == 0 || terms.kwtRF == 0)
        return {};
    std::vector<PackedDate> dates = monthlyDates(terms.dtPR);
    for (PackedDate &date : dates)
        date = MoveToWorkDay(date, calendar);
    if (terms.typHR == EqualInstalments)
        return GenConstTotal(terms, interest, dates);

    const size_t count =
        terms.lRat != 0 ? terms.lRat : CountForInstalment(terms, interest).value_or(0);
    if (count == 0)
        return {};
    const bool isCut = count > dates.size();
    dates.resize(std::min(count, dates.size()));
    return {GenConstPrincipal(terms, interest, dates, false), isCut};
}

std::vector<Instalment> generateInstalments(const ScheduleTerms &terms,
                                            const InterestTerms &interest,
                                            const std::vector<PackedDate> &dates)
{
    return terms.typHR == EqualInstalments ? GenConstTotalOnDates(terms, interest, dates)
                                           : GenConstPrincipal(terms, interest, dates, true);
}

// --- Amount and number

/// What the debt comes to when it is repaid with that amount; none when that takes too long.
static std::optional<InstalmentPlan> SimulateConstTotal(ScheduleTerms terms, double amount,
                                                        const InterestTerms &interest,
                                                        const std::vector<PackedDate> &dates)
{
    terms.kwtRF = amount;
    terms.lRat = 0;
    const auto [rows, isCut] = GenConstTotal(terms, interest, dates);
    if (isCut)
        return {};
    double total = 0;
    for (const Instalment &row : rows)
        total += row.kwtR;
    return InstalmentPlan{RoundKwota(total), int(rows.size())};
}

std::optional<int> CountForInstalment(const ScheduleTerms &terms, const InterestTerms &interest)
{
    const auto plan =
        terms.typHR == EqualInstalments
            ? SimulateConstTotal(terms, terms.kwtRF, interest, monthlyDates(terms.dtPR))
            : SolveInstalmentCount({terms.kwtRF, 0}, terms.KwtNG);
    return plan ? std::optional(plan->count) : std::nullopt;
}

/// The amount that repays the total without interest is raised until the number is right, in steps
/// that are halved whenever they lead too far.
std::optional<double> InstalmentForCount(const ScheduleTerms &terms, const InterestTerms &interest)
{
    if (terms.typHR == EqualPrincipal) {
        const auto plan = SolveInstalmentCount({0, terms.lRat}, terms.KwtNG);
        return plan ? std::optional(plan->amount) : std::nullopt;
    }
    const auto start =
        SolveInstalmentCount({0, terms.lRat}, terms.KwtNG + terms.OdsP + terms.KwtKU);
    const std::vector<PackedDate> dates = monthlyDates(terms.dtPR);
    double amount = start ? start->amount : 0;
    double step = amount;
    for (int i = 0; i < 100 && amount > 0; ++i) {
        const auto plan = SimulateConstTotal(terms, amount, interest, dates);
        if (plan && plan->count == terms.lRat)
            return SolveInstalmentCount({0, terms.lRat}, plan->amount)->amount;
        const bool isTooSmall = !plan || plan->count > terms.lRat;
        if (isTooSmall != (step > 0))
            step /= -2;
        amount += step;
    }
    return {};
}

std::optional<InstalmentPlan> SolveInstalmentCount(InstalmentPlan plan, double total)
{
    const auto fallsShort = [&] { return RoundKwota(total - plan.count * plan.amount) > 0; };
    if (plan.amount > total || (plan.amount == 0 && plan.count == 0))
        return {};
    if (plan.amount == 0) {
        plan.amount = RoundToUnit(total / plan.count, 1);
        if (fallsShort())
            plan.amount += 1;
    } else {
        constexpr double neverPaid = 1e6;
        plan.count = int(std::min(total / plan.amount, neverPaid));
        if (fallsShort())
            ++plan.count;
    }
    return plan;
}
