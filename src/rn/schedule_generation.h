// Makes the instalments of a repayment schedule from its terms, and finds the number of instalments
// for an amount or the amount for a number. A schedule for a receivables document then goes through
// schedule_settlement.h, which takes the interest from the document itself.
#pragma once

#include "rn/schedule.h"
#include "rn/splits.h"

#include <optional>

class Calendar;

struct GeneratedInstalments {
    std::vector<_HR::Instalment> rows = {};
    bool isCut = false; ///< dates end in 2054, and by then the debt is not repaid
};

/// Monthly instalments on working days. An amount of 0 is computed; there are none when that fails.
GeneratedInstalments generateInstalments(ScheduleTerms terms, const InterestTerms &interest,
                                         const Calendar &calendar);
/// An instalment on each of the days; the last one repays all that is left.
std::vector<_HR::Instalment> generateInstalments(const ScheduleTerms &terms,
                                                 const InterestTerms &interest,
                                                 const std::vector<PackedDate> &dates);

/// Counted from 0. All fall on the day of the first, or on the last one of a shorter month.
PackedDate InstalmentDueDate(PackedDate first, int number);
/// At most six days later.
PackedDate MoveToWorkDay(PackedDate date, const Calendar &calendar);

// Of the amount and the number of instalments one gives the other. Computed amounts are whole
// złote. Equal instalments include the interest that accrues until they are paid.

/// None when the amount is more than the principal of a schedule with equal principal, or so small
/// that equal instalments never end.
std::optional<int> CountForInstalment(const ScheduleTerms &terms, const InterestTerms &interest);
/// None when no amount gives that number.
std::optional<double> InstalmentForCount(const ScheduleTerms &terms, const InterestTerms &interest);

/// The same for a total that bears no interest. The amount is computed when it is 0, else the
/// number; none when the amount is more than the total, or both are 0.
struct InstalmentPlan {
    double amount = 0;
    int count = 0;
    bool operator==(const InstalmentPlan &) const = default;
};
std::optional<InstalmentPlan> SolveInstalmentCount(InstalmentPlan plan, double total);
