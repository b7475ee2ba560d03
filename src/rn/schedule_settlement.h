// Makes a repayment schedule for the debt of a receivables document, which decides what each
// instalment pays.
#pragma once

#include "rates/interest.h"
#include "rn/schedule.h"

#include <optional>

class Calendar;
struct RnDocument;

/// Puts into the terms what the document owes when the period begins. They stay where it has no
/// receivables, or where these are instalments themselves.
void takeDebt(ScheduleTerms &terms, const RnDocument &document, const InterestRates &rates);

/// The least amount in whole złote that repays the document in the number of instalments of the
/// terms, so that the last one is no larger than the others. None when no amount does.
std::optional<double> instalmentFor(const ScheduleTerms &terms, const RnDocument &document,
                                    const InterestRates &rates, const Calendar &calendar);

/// Gives a schedule the instalments that its terms ask for. Without receivables in the document the
/// terms alone say what is owed. False when dates end, in 2054, before all is repaid.
bool makeInstalments(_HR &schedule, const RnDocument &document, const InterestRates &rates,
                     const Calendar &calendar);
/// The same on the dates of a schedule that is corrected. One that changes nothing owes the same.
void makeInstalments(_HR &schedule, const RnDocument &document, const InterestRates &rates,
                     const std::vector<PackedDate> &dates);
