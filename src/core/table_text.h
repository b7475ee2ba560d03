// The text form in which windows and documents keep their tables: "{OPIS_TABELI}", the definitions
// of the fields, a header "name|rows|extra|", and a line for each row. It knows no grid.
#pragma once

#include "core/record_list.h"

#include <QByteArray>
#include <QString>
#include <QStringList>

/// Takes a text apart into lines, CR LF or LF, and remembers where it is: documents hold several
/// tables one after another.
class LineReader
{
public:
    explicit LineReader(QByteArrayView text) : text_(text) {}
    bool atEnd() const { return position_ >= text_.size(); }
    QByteArrayView next();
    QByteArrayView peek() const;
    int lineNumber() const { return lineNumber_; } ///< of the line given last, counted from 1

private:
    QByteArrayView text_;
    qsizetype position_ = 0;
    int lineNumber_ = 0;
};

struct TableText {
    QString name;
    QString title; ///< "{OPIS_TABELI:title}"
    QStringList extra;
    _TSetP fileFields; ///< the layout of the text, with its captions
    int expected = -1;
    int badLine = 0; ///< the first line that is damaged or missing; 0: none
    bool ok() const { return badLine == 0; }
};

void writeTable(QByteArray &out, const _TbZapDOK &rows, const QString &name, const QStringList &extra = {});

/// Reads one table from where the reader stands and appends its rows, matched by field name. A list
/// whose field set has no fields yet takes the layout of the text.
TableText readTable(LineReader &lines, _TbZapDOK &rows);
