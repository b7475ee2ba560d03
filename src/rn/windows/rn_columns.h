// The columns of the calculator's two tables: all that any view shows, in their order, with their
// hints and colours. Which of them are in use, and under which captions, says rn/table_columns.h.
#pragma once

#include "core/field_set.h"
#include "rn/calc_code.h"

#include <QColor>

/// Fields that no view shows stand behind the others, so that a document loses nothing on its way
/// through the table. The fields are linked to those of the records.
_TSetP allReceivableColumns();
_TSetP allPaymentColumns();
inline constexpr QStringView receivableResults =
    u"kwt1 kwt2 kwt3 kwt4 kwt5 kwt6 kwt7 kwt8 kwt9 kwt10 kwt11 kwt12 kwt13 kpr";
inline constexpr QStringView paymentResults =
    u"kwtWplNG kwtWplOds kwtWplNPB kwtWplRozl kwtWplNad kwtWpl1 kwtWpl2 kwtWpl3";

/// Empty for a column without one.
QString columnHint(QStringView column, const CalcCode &code);
/// The ground of a column; an invalid colour for what is typed.
QColor columnColour(QStringView column);
