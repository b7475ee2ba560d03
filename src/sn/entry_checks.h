// What must be right in a document in instalments before it is settled. The calculators lead the
// keyboard to the field at fault; the index of documents says why there is no card.
#pragma once

#include "rn/entry_checks.h"
#include "sn/sn_document_fields.h"

/// The dates and amounts of the header. Without the first day no interest would be computed on the
/// capital; that of a credit is typed. A coefficient of 0 means 100 %, and is shown as that.
std::optional<EntryFault> checkHeader(const SnHeader &header, DebtFields fields);

// Rows in which nothing is typed are right.
/// No instalment falls due before the first day of the debt.
std::optional<EntryFault> checkInstalment(const Instalment &row, PackedDate firstDay,
                                          DebtFields fields);
std::optional<EntryFault> checkPayment(const InstalmentPayment &row, DebtFields fields);

/// The instalments come to the amount that is spread over them.
QString checkSum(const _DokSN &document, DebtFields fields);
