// Makes the instalments of a repayment schedule from its terms, and finds the number of instalments
// for an amount or the amount for a number. What each instalment repays is said by the settlement
// of the debt, as if it had been paid on its day.
#pragma once

#include "attachments/schedule.h"
#include "rn/rn_document.h"

#include <optional>

class Calendar;

/// What a schedule repays.
struct ScheduledDebt {
    RnDocument document; ///< without receivables, the terms of the schedule say what is owed
    InterestRates rates; ///<
};

/// Puts into the terms what the debt comes to when the period begins. What was paid since then, up
/// to the day on which the document was settled, is taken off. Typed debts stay.
void takeDebt(ScheduleTerms &terms, const ScheduledDebt &debt);

/// Monthly instalments on working days, as many as it takes or the terms say; the last one repays
/// all that is then due. False when dates end, in 2054, before it has.
bool makeInstalments(_HR &schedule, const ScheduledDebt &debt, const Calendar &calendar);
/// The same on the dates of a schedule that is corrected.
void makeInstalments(_HR &schedule, const ScheduledDebt &debt,
                     const std::vector<PackedDate> &dates);

/// None when they never end.
std::optional<int> CountForInstalment(const ScheduleTerms &terms, const ScheduledDebt &debt,
                                      const Calendar &calendar);
/// What is to be repaid in all, spread evenly and rounded up to whole złote. None when no amount
/// takes that number.
std::optional<double> InstalmentForCount(const ScheduleTerms &terms, const ScheduledDebt &debt,
                                         const Calendar &calendar);

/// Counted from 0. All fall on the day of the first, or on the last one of a shorter month.
PackedDate InstalmentDueDate(PackedDate first, int number);
/// At most six days later.
PackedDate MoveToWorkDay(PackedDate date, const Calendar &calendar);
