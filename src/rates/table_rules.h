// What makes the rows of a rate table unusable. The editor asks while a value is typed, and for all
// rows together before anything that is in use changes. Other tables have no rules.
#pragma once

#include "core/record_list.h"

#include <QString>

/// The first row with a fault, counted from 1, and what is wrong with it.
struct TableFault {
    int row = 0;
    QString why = {};

    explicit operator bool() const { return row > 0; }
    /// "Wiersz: 2\nPowtórzona stopa oprocentowania :   5.00"; empty when there is no fault.
    QString message() const
    {
        return row > 0 ? QStringLiteral("Wiersz: %1\n").arg(row) + why : QString();
    }
};

struct TableRules {
    /// False for a value, or the lack of one, that the column cannot have. The set holds the row.
    bool (*accepts)(const _TSetP &row, int column) = nullptr;
    /// Before edited rows are saved.
    TableFault (*check)(const _TbZapDOK &rows) = nullptr;
    /// Only what a damaged file would have; files from elsewhere need not pass the other check.
    TableFault (*checkFile)(const _TbZapDOK &rows) = nullptr;
};
