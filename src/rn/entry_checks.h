// What must be right in a receivables document before it is settled. The calculator leads the
// keyboard to the field at fault.
#pragma once

#include "rn/rn_document.h"

#include <optional>

struct CalcCode;

struct EntryFault {
    QStringView field;
    int code; ///< 1 the value is missing, 3 it is wrong, 99 the text says what is wrong
    QString text = {};
};

/// Refuses only what begins like a year. Others may be texts, and are told with the result.
std::optional<EntryFault> checkDateMarker(QStringView field, QStringView description);

// Values in columns that the document's code doesn't have are not looked at.
std::optional<EntryFault> checkReceivable(const Receivable &row, const CalcCode &code);
std::optional<EntryFault> checkPayment(const Payment &row, const CalcCode &code);

/// Whether there is a settlement date on which something is due; in a schedule, whether all
/// instalments fall due after it. The text says why not.
QString checkSettlementDate(const RnDocument &document);
