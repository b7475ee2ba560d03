// A small list of receivables that the tests of record lists, tables and indexes share.
#pragma once

#include "core/record_list.h"
#include "core/windows1250.h"

#include <QStringList>

inline _TSetP receivableFields()
{
    using namespace Qt::StringLiterals;
    _TSetP fields;
    fields.AddField(u"Opis"_s, u"Opis należności"_s, ValueType::S, 20);
    fields.AddField(u"Kwota"_s, u"Kwota"_s, ValueType::ZD, 12, 2, 0, TextOption::NP);
    fields.AddField(u"Termin"_s, u"Termin zapł."_s, ValueType::DT, 10);
    fields.AddField(u"Nr"_s, u"Nr"_s, ValueType::I, 5);
    return fields;
}

/// Each row as "value|value|".
inline void addRows(_TbZapDOK &list, const QStringList &rows)
{
    for (const QString &row : rows) {
        list.fields().LineToTexts(Windows1250::fromText(row).value());
        list.Append();
    }
}

inline QStringList rowsOf(const _TbZapDOK &list)
{
    QStringList rows;
    _TSetP fields = list.fields();
    for (int n = 1; n <= list.Count(); ++n) {
        fields.UnpackRecord(list.record(n));
        rows.append(Windows1250::toText(fields.TextsToLine()));
    }
    return rows;
}
