// What becomes of a receivables document that is begun or given up.
#pragma once

#include "attachments/whole_document.h"

struct CalcCode;

/// There is no more than a code and a header.
bool isEmpty(const _DokRN1 &document);

/// The next one has the view of the one before, without instalments, write-offs and refunds.
_DokRN1 newDocument(CalcCode code);
