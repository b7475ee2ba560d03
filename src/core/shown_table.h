// The tables with which document files begin: as the calculator showed them, with captions and
// results. A section of the document repeats their rows with all fields.
#pragma once

#include "core/row_columns.h"
#include "core/table_text.h"

/// Appends a table; one without rows has an empty row. False when a text has a character that
/// Windows-1250 lacks.
template <typename Row>
[[nodiscard]] bool writeShownTable(QByteArray &out, const QString &name, const QStringList &extra,
                                   RowColumns<Row> columns, const std::vector<Row> &rows)
{
    bool ok = true;
    _TbZapDOK shown(columns.fields);
    for (const Row &row : rows) {
        ok &= columns.write(row);
        shown.Append();
    }
    if (rows.empty()) {
        columns.fields.ClearValues();
        shown.Append();
    }
    return ok && writeTable(out, shown, name, extra);
}

/// What the header line of a table says besides: the texts of the named fields.
QStringList headerTexts(QStringView names, const _TSetP &fields);

/// A table that was read.
struct ShownTable {
    struct Row {
        int line = 0; ///< its number
        QByteArray record;
    };

    _TSetP record;              ///< all fields that a row has, whatever was shown
    _TSetP columns = {};        ///< those that were, linked to the record
    QStringList extra = {};     ///< what the header line says besides
    std::vector<Row> rows = {}; ///< without empty ones
    int headerLine = 0;         ///< the number of the line with the extra items

    /// Gives the first line that is damaged or missing, or 0.
    [[nodiscard]] int read(LineReader &lines);

    /// What had no column, the marks for one, is as in the rows that the section of the same
    /// document has. A line is doubted when that section says something else in one of the named
    /// fields, which are those that are typed: a changed digit makes two values of one.
    template <typename Row>
    std::vector<Row> rowsWith(const std::vector<Row> &saved, QStringView typed,
                              LineReader &lines) const
    {
        const bool isSame = saved.size() == rows.size();
        if (!isSame && !saved.empty())
            lines.doubt(headerLine);
        RowColumns<Row> shown(record, columns);
        _TSetP fields = record;
        _TSetP savedFields = record;
        const std::vector<int> compared = shownFields(typed);
        std::vector<Row> found;
        for (const auto &[line, values] : rows) {
            fields.UnpackRecord(values);
            const Row before = isSame ? saved[found.size()] : Row();
            if (isSame) {
                (void)toRecord(before, savedFields);
                if (areOther(compared, fields, savedFields))
                    lines.doubt(line);
            }
            fields.LoadSubSet(shown.fields);
            found.push_back(shown.read(before));
        }
        return found;
    }

    /// The named fields take what `headerTexts` gave. They keep what cannot be read there.
    void takeHeader(QStringView names, _TSetP &fields, LineReader &lines) const;

private:
    /// The numbers of those that had a column.
    std::vector<int> shownFields(QStringView names) const;
    static bool areOther(const std::vector<int> &numbers, const _TSetP &fields,
                         const _TSetP &others);
};
