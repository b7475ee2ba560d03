// The day on which a document's instalments take the place of its receivables.
#pragma once

#include "attachments/whole_document.h"

/// Until then the debt was owed as a whole. What came in before the first instalment was due has
/// still made it smaller, also when their period had begun. Where no instalment counts, nothing is
/// owed from then on, as in the calculator.
PackedDate startOfInstalments(const _DokRN1 &document);
