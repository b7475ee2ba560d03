// The text form in which windows and documents keep their tables: "{OPIS_TABELI}", the definitions
// of the fields, a header "name|rows|extra|", and a line for each row. It knows no grid.
#pragma once

#include "core/record_list.h"

#include <QByteArray>
#include <QString>
#include <QStringList>

struct TableText {
    QString name;
    QString title; ///< "{OPIS_TABELI:title}"
    QStringList extra;
    _TSetP fileFields;  ///< the layout of the text, with its captions
    int headerLine = 0; ///< its number
};

/// Appends to a text. False when the name or an extra item has a character that Windows-1250 lacks;
/// the text is then of no use.
[[nodiscard]] bool writeTable(QByteArray &out, const _TbZapDOK &rows, const QString &name,
                              const QStringList &extra = {});

/// Reads one table from where the reader stands and appends its rows, matched by field name. A list
/// whose field set has no fields yet takes the layout of the text.
TableText readTable(LineReader &lines, _TbZapDOK &rows);
