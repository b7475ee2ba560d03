// What tables of text documents have in common: the lines above them on every page, and rows
// between vertical rules.
#pragma once

#include <QStringList>

/// The page number at the end of its line, from the second page on with the document's name in
/// front, and the header between rules.
QStringList columnHeader(const QString &pageNoLine, const QString &name, const QStringList &header);

/// A description that begins beside amounts. Below them the columns are empty, and it has more
/// room: a word too long for the first line goes there whole. One line at least.
QStringList wrapBesideAmounts(const QString &text, int width, int widthBelow);

/// A row with nothing but the vertical rules of the header's first line.
QString emptyRow(const QStringList &header);
