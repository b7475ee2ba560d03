// What must be right in a document in instalments before it is settled. The calculators lead the
// keyboard to the field at fault; the index of documents says why there is no card. Each check
// gives the words for what is wrong, or none.
#pragma once

#include "sn/sn_document_fields.h"

/// The dates of the header. Without the first day no interest would be computed on the capital;
/// that of a credit is typed.
QString checkDates(const SnHeader &header, DebtFields fields);
/// No instalment falls due before the first day of the debt.
QString checkDueDate(PackedDate dueDate, PackedDate firstDay);
/// The instalments come to the amount that is spread over them.
QString checkSum(const _DokSN &document, DebtFields fields);
