// The columns of the calculator's two tables: all that any view shows, in their order, with their
// hints and colours. Which of them are in use, and under which captions, says rn/table_columns.h.
#pragma once

#include "core/field_set.h"
#include "rn/calc_code.h"

#include <QColor>

/// Results are locked. Fields that no view shows stand behind them, so that a document loses
/// nothing on its way through the table. The fields are linked to those of the records.
_TSetP allReceivableColumns();
_TSetP allPaymentColumns();

/// Empty for a column without one.
QString columnHint(QStringView column, const CalcCode &code);
/// The ground of a column; an invalid colour for what is typed.
QColor columnColour(QStringView column);
