// What a document owed as a whole, before its instalments took the place of its receivables.
#pragma once

#include "attachments/whole_document.h"

/// By the rows of a table of the main document. Instalments that were typed don't tell.
std::vector<bool> isKnownToSchedule(const _DokRN1 &document, std::vector<int> PresentRows::*rows,
                                    size_t count);

/// What came in before the first instalment was due has still made them smaller, also when their
/// period had begun, if it was known when they were planned. Where no instalment counts, nothing is
/// owed from then on, as in the calculator.
struct DebtBeforeInstalments {
    _DokRN1 document; ///< shows its receivables
    PackedDate end;   ///< from then on the instalments are owed
    /// On receivables, when only instalments were owed: they count nowhere.
    std::vector<Payment> latePayments;
    /// On receivables before that, but entered after the schedule: they count, and the instalments
    /// still owe them.
    std::vector<Payment> unplannedPayments;
};
DebtBeforeInstalments debtBeforeInstalments(_DokRN1 document);
