// A table as report lines: columns between bars, the row numbers with their marks, sums below. What
// stands in a record grid is shown and printed in this form.
#pragma once

#include "core/field_set.h"
#include "print/text_job.h"

#include <QDateTime>

/// What is listed; the widths and captions of the columns are those of their fields.
struct ListedTable {
    struct Row {
        QString number; ///< with the mark: "  12#"
        QStringList texts;
    };

    QString header; ///< above the table on the first page
    QString title;  ///< heads every page
    _TSetP columns = {};
    std::vector<Row> rows = {};
    std::optional<Row> sums = {};
    bool showsNumbers = false;

    int lineWidth() const;
};

constexpr int listingMargin = 2; ///< blanks before each line on paper

/// The job has the table's line width and prints, or collects the lines for the viewer.
void listTable(const ListedTable &table, const QDateTime &now, _OZE &job);
