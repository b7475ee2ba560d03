// What a repayment schedule and receivables documents take from each other: the debt that a
// schedule begins with, and its instalments as receivables or payments of a document.
#pragma once

#include "rn/rn_document.h"
#include "rn/schedule.h"
#include "rn/splits.h"

/// How the document charges interest.
InterestTerms interestTermsOf(const RnDocument &document, const InterestRates &rates);

/// What a schedule for the debt of a settled document begins with.
ScheduleTerms SchedulePresets(const RnDocument &settled);
/// The same where the document holds the instalments of a schedule that is to be corrected.
ScheduleTerms KorSchedulePresets(const RnDocument &instalments);
std::vector<PackedDate> instalmentDates(const RnDocument &instalments);

/// The schedule as a document of its own: a receivable for each instalment, and one for its costs.
/// All else it has of the main document.
RnDocument scheduleDocument(const _HR &schedule, const RnDocument &main,
                            const InterestRates &rates);

/// What comes in when every instalment is paid in time.
std::vector<Payment> instalmentPayments(const _HR &schedule);
