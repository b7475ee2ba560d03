// Makes a repayment schedule for the debt of a receivables document, which decides what each
// instalment pays.
#pragma once

#include "rates/interest.h"
#include "rn/schedule.h"

class Calendar;
struct RnDocument;

/// Gives a schedule the instalments that its terms ask for. Without receivables in the document the
/// terms alone say what is owed. False when dates end, in 2054, before all is repaid.
bool makeInstalments(_HR &schedule, const RnDocument &document, const InterestRates &rates,
                     const Calendar &calendar);
