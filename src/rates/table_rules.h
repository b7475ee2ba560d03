// What makes the rows of a reference table unusable. The editor asks while a value is typed, and
// for all rows together before anything that is in use changes.
#pragma once

#include "core/record_list.h"

#include <QString>

/// The first row with a fault, counted from 1, and what is wrong with it.
struct TableFault {
    int row = 0;
    QString why = {};

    explicit operator bool() const { return row > 0; }
    /// "Wiersz: 2\nPowtórzona wartość KLUCZA : UPEA"; empty when there is no fault.
    QString message() const;
};

struct TableRules {
    /// False for a value, or the lack of one, that the column cannot have. The set holds the row.
    bool (*accepts)(const _TSetP &row, int column) = nullptr;
    /// Before edited rows are saved.
    TableFault (*check)(const _TbZapDOK &rows) = nullptr;
    /// Only what a damaged file would have; files from elsewhere need not pass the other check.
    TableFault (*checkFile)(const _TbZapDOK &rows) = nullptr;
    QStringView caption = u"Błąd tabeli."; ///< of the box that tells a fault
    /// What is odd and may be right all the same: the user is asked before it is saved.
    TableFault (*doubt)(const _TbZapDOK &rows) = nullptr;
};

/// Tables are searched by their first column, and only the first row of a key is ever found.
TableFault firstRepeatedKey(const _TbZapDOK &rows);
