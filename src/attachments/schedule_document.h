// What a repayment schedule and receivables documents take from each other: the debt that a
// schedule begins with, and its instalments as receivables or payments of a document.
#pragma once

#include "attachments/schedule.h"
#include "rn/rn_document.h"
#include "rn/splits.h"

/// How the document charges interest.
InterestTerms interestTermsOf(const RnDocument &document, const InterestRates &rates);

/// The name of the document, and its day as the beginning of the instalment period.
ScheduleTerms termsFor(const RnDocument &document);
/// What bears interest is owed as soon as it is booked, all else when it is due.
bool isOwedOn(const Receivable &row, PackedDate day);
/// The document without what was paid from the first due date on: that pays instalments.
RnDocument withoutInstalmentPayments(RnDocument document, const ScheduleTerms &terms);

/// Without the payments that the other has, too. A main document and its instalments may both have
/// one that was received once; among the instalments it stands without what was refunded.
RnDocument withoutPaymentsOf(RnDocument document, const RnDocument &other);
/// The program has entered it for an instalment, and nobody has received it.
bool isPlanned(const Payment &row);
/// What was received on instalments alone. Planned payments weren't.
std::vector<Payment> receivedOnInstalments(RnDocument instalments, const RnDocument &main);

/// What instalments that were typed owe, for the schedule that takes their place.
ScheduleTerms KorSchedulePresets(const RnDocument &instalments);
std::vector<PackedDate> instalmentDates(const RnDocument &instalments);

/// The schedule as a document of its own: a receivable for each instalment, and one for its costs.
/// All else it has of the main document, also what was paid there since the first instalment was
/// due.
RnDocument scheduleDocument(const _HR &schedule, const RnDocument &main,
                            const InterestRates &rates);

/// What comes in when every instalment is paid in time.
std::vector<Payment> instalmentPayments(const _HR &schedule);
/// The same for instalments that were typed, and settled without payments.
std::vector<Payment> instalmentPayments(const RnDocument &settled);
