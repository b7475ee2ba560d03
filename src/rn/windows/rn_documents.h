// What becomes of a receivables document on its way into a file and out of a window.
#pragma once

#include "attachments/whole_document.h"
#include "calculator/calculator_document.h"

struct CalcCode;

/// There is no more than a code and a header.
bool isEmpty(const _DokRN1 &document);

/// The next one has the view of the one before, without instalments, write-offs and refunds.
_DokRN1 newDocument(CalcCode code);

/// The text of its file, by the purpose: a copy for others has no personal data and, in civil law,
/// no attachments of public law.
std::optional<QByteArray> documentText(_DokRN1 document, WriteFor purpose);
