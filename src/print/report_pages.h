// Reports with a table that may take several pages: each begins with its column header.
#pragma once

#include <QStringList>

/// `header` counts the lines of the column header, which begins at the line `first`. The later
/// pages have the title and their number above it.
QStringList withColumnHeader(const QStringList &report, qsizetype first, qsizetype header,
                             const QString &title);
