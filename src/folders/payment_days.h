// The days that decide for what a payment counts: its own in the accounts, and the one on which a
// document's instalments take the place of its receivables.
#pragma once

#include "rn/whole_document.h"

/// When a payment came in for the accounts.
PackedDate bookedOn(const Payment &row);
/// Until then the debt was owed as a whole. What came in before the first instalment was due has
/// still made it smaller, also when their period had begun. Where no instalment counts, nothing is
/// owed from then on, as in the calculator.
PackedDate startOfInstalments(const _DokRN1 &document);
