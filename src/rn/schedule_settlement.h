// Ties a repayment schedule to the receivables document whose debt it spreads. The document decides
// what each instalment pays; afterwards the instalments stand in it as receivables or payments.
#pragma once

#include "rn/rn_document.h"
#include "rn/schedule.h"
#include "rn/splits.h"

class Calendar;

/// How the document charges interest.
InterestTerms interestTermsOf(const RnDocument &document, const InterestRates &rates);

/// What a schedule for the debt of a settled document begins with.
ScheduleTerms SchedulePresets(const RnDocument &settled);
/// The same where the document holds the instalments of a schedule that is to be corrected.
ScheduleTerms KorSchedulePresets(const RnDocument &instalments);
std::vector<PackedDate> instalmentDates(const RnDocument &instalments);

/// Gives a schedule the instalments that its terms ask for. Without receivables in the document the
/// terms alone say what is owed. False when dates end, in 2054, before all is repaid.
bool makeInstalments(_HR &schedule, const RnDocument &document, const InterestRates &rates,
                     const Calendar &calendar);

/// The schedule as a document of its own: a receivable for each instalment, and one for its costs.
/// All else it has of the main document.
RnDocument scheduleDocument(const _HR &schedule, const RnDocument &main,
                            const InterestRates &rates);

/// What comes in when every instalment is paid in time.
std::vector<Payment> instalmentPayments(const _HR &schedule);
