// What a document owed as a whole, before its instalments took the place of its receivables.
#pragma once

#include "attachments/whole_document.h"

struct DebtBeforeInstalments {
    _DokRN1 document = {}; ///< shows its receivables
    PackedDate end = 0;    ///< from then on the instalments are owed
    /// What the instalments don't know: they owe as if it weren't there. Payments from before their
    /// period have paid the debt all the same, later ones count nowhere.
    std::vector<Receivable> unknownReceivables = {};
    std::vector<Payment> unknownPayments = {};
};
/// What the schedule knew, and came in before the first instalment was due, has made them smaller,
/// also when their period had begun. Where no instalment counts, nothing is owed from then on, as
/// in the calculator.
DebtBeforeInstalments debtBeforeInstalments(_DokRN1 document);
