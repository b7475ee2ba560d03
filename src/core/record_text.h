// What the text forms of record lists and tables have in common: the header "name|count|item|", the
// definitions of the fields, and the rows. Writers give false when a text has a character without a
// place in Windows-1250.
#pragma once

#include "core/field_set.h"
#include "core/line_reader.h"

#include <QByteArray>
#include <QString>
#include <QStringList>

#include <deque>
#include <optional>

class _TbZapDOK;

struct HeaderLine {
    QString name;
    int count = 0;
    QStringList items;
};
/// Nothing when the line is none: it has no number of rows in its second place.
std::optional<HeaderLine> readHeader(QByteArrayView line);

[[nodiscard]] bool appendLine(QByteArray &out, const QString &line);
[[nodiscard]] bool appendHeader(QByteArray &out, const HeaderLine &header);
[[nodiscard]] bool appendDefinitions(QByteArray &out, const _TSetP &fields);
void appendRows(QByteArray &out, const _TbZapDOK &list, _TSetP::RowForm form);

/// No field has the name, but damage may have made it of that of one, whose values are then lost.
bool isSlipOfField(QStringView name, const _TSetP &fields);

/// False for a value that a field can read, but doesn't write: a date without a digit would be
/// another date, an amount without its comma a hundred times as much, a long text is cut.
bool isAsWritten(QByteArrayView value, const PoleDesc &field);
/// Doubts the first record that has not in all the named fields what the others have.
void expectRepeated(LineReader &lines, const _TbZapDOK &list, QStringView names);

/// A line "{...}" declares a field; one that begins with "{" and ends in "|" is a row.
bool isDefinition(QByteArrayView line);
/// Adds the field that it declares. False for a definition that cannot be read.
[[nodiscard]] bool readDefinition(QByteArrayView line, _TSetP &fields);

void skipEmptyLines(LineReader &lines);

/// The layout in which a list takes rows: its own, or that of the text when it has none yet.
_TSetP layoutFor(const _TSetP &own, const _TSetP &columns);

struct Rows {
    std::deque<QByteArray> records;
    int badLine = 0; ///< the first line that is damaged or missing; 0: none
};
/// Reads that many lines, or with -1 all that are left and at least one row, into records of a
/// layout. The columns of the text are matched by name; without any the rows have that layout
/// themselves. A row more, or one that has not a value for each column, is damage; what may be is
/// told to the reader of the lines.
Rows readRows(LineReader &lines, int count, const _TSetP &columns, const _TSetP &layout);
