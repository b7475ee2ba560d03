// A small table of receivables that the tests of record grids share.
#pragma once

#include "harness/test_services.h"
#include "toolkit/grid_rows.h"

inline _TSetP smallTableFields()
{
    using namespace Qt::StringLiterals;
    _TSetP fields;
    fields.AddField(u"kwota"_s, u"Kwota"_s, ValueType::ZD, 12, 2);
    fields.AddField(u"termin"_s, u"Termin"_s, ValueType::DT, 10);
    fields.AddField(u"opis"_s, u"Opis"_s, ValueType::S, 20);
    return fields;
}

/// The rows of a grid without its window.
struct Table : GridRows {
    explicit Table(_TSetP &fields)
        : GridRows(fields, today())
    {
    }
    static const Calendar &today()
    {
        static const TestCalendar calendar;
        return calendar;
    }
};

/// Appends rows, each "value|value|value".
inline void appendRows(GridRows &table, const QStringList &rows)
{
    for (const QString &row : rows) {
        table.AppendRow();
        const int last = table.DataRows();
        const QStringList values = row.split(QLatin1Char('|'));
        for (int i = 0; i < values.size(); ++i)
            table.SetCellText(last, i + 1, values.at(i));
    }
}

/// The rows of a table in the same form, with "#" before those that are marked.
inline QStringList rowsOf(const GridRows &table)
{
    QStringList rows;
    for (int row = 1; row <= table.DataRows(); ++row) {
        QStringList values;
        for (int col = 1; col <= table.FieldCount(); ++col)
            values += table.cellText(col, row).trimmed();
        rows += (table.RowIsMarked(row) ? QStringLiteral("#") : QString()) +
                values.join(QLatin1Char('|'));
    }
    return rows;
}
