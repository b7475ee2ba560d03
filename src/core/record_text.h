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
/// Passes over a damaged one: its rows may still be read.
HeaderLine takeHeader(LineReader &lines);

[[nodiscard]] bool appendLine(QByteArray &out, const QString &line);
[[nodiscard]] bool appendHeader(QByteArray &out, const HeaderLine &header);
[[nodiscard]] bool appendDefinitions(QByteArray &out, const _TSetP &fields);
void appendRows(QByteArray &out, const _TbZapDOK &list, _TSetP::RowForm form);

/// A line "{...}" declares a field; one that begins with "{" and ends in "|" is a row.
bool isDefinition(QByteArrayView line);
/// Adds the field that it declares. False for a definition that cannot be read.
[[nodiscard]] bool readDefinition(QByteArrayView line, _TSetP &fields);

void skipEmptyLines(LineReader &lines);

/// The layout in which a list takes rows: its own, or that of the text when it has none yet.
_TSetP layoutFor(const _TSetP &own, const _TSetP &columns);

/// Reads the rows of a list: as many as its header says, or with -1 all that are left, and those
/// that somebody has added. They become records of a layout. The columns of the text are matched by
/// name; without any the rows have that layout themselves.
std::deque<QByteArray> readRows(LineReader &lines, int count, const _TSetP &columns,
                                const _TSetP &layout);
