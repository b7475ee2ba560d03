// The settlement of a receivables document on a day: the interest on every receivable, what was
// written off, how each payment is spread, and what is still due. The calculator's "&OBLICZ", the
// document index, summaries and schedules all ask here.
#pragma once

#include "rates/days_without_rate.h"
#include "rn/later_rows.h"
#include "rn/ledger.h"
#include "rn/rn_document.h"
#include "rn/splits.h"

#include <set>

struct Settlement {
    PackedDate date = 0;
    InterestTerms terms; ///< by which it was settled; the tables may have changed since
    RnDocument document; ///< with the results of its rows and their kind codes
    _TREE_ZAP ledger;
    int excludedReceivables = 0; ///< rows that were left out because they are marked
    int excludedPayments = 0;
    /// Payments name them, but no receivable has them: such a payment is spread over all.
    std::set<int> missingNumbers = {};
    /// Of payments that the document's mode has spread otherwise: "<OD>".
    std::set<QString> ignoredMarks = {};
    LaterRows later = {}; ///< none in a schedule, where all that comes after its start counts
    DaysWithoutRate withoutRate = {};
};

/// Rows are taken in their order; the window sorts them first. A document whose calculation code is
/// none counts as "US1K00". With a schedule the date is the start of the instalment period.
Settlement settle(const RnDocument &document, PackedDate date, const InterestRates &rates);

/// What write-offs of interest alone have taken off the interest of a settled receivable. What went
/// with its principal isn't in it.
double waivedInterest(const Receivable &row);
/// The same by the receivables whose write-offs have taken it off, on the day of the settlement.
std::vector<double> forgivenInterest(const RnDocument &settled, PackedDate date);

/// Receivables by due date, payments by their date; equal ones keep their order.
void sortByDates(RnDocument &document);
