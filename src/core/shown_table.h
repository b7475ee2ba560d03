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
    _TSetP record;                     ///< all fields that a row has, whatever was shown
    _TSetP columns = {};               ///< those that were, linked to the record
    QStringList extra = {};            ///< what the header line says besides
    std::vector<QByteArray> rows = {}; ///< without empty ones
    int headerLine = 0;

    void read(LineReader &lines);
    bool isThere() const { return columns.Count() > 0; }

    /// What had no column, the marks for one, is as in the rows that the section of the same
    /// document has. So are all rows when the table isn't there.
    template <typename Row>
    std::vector<Row> rowsWith(const std::vector<Row> &saved) const
    {
        if (!isThere())
            return saved;
        RowColumns<Row> shown(record, columns);
        _TSetP fields = record;
        std::vector<Row> found;
        for (const QByteArray &values : rows) {
            fields.UnpackRecord(values);
            fields.LoadSubSet(shown.fields);
            found.push_back(shown.read(saved.size() == rows.size() ? saved[found.size()] : Row()));
        }
        return found;
    }

    /// The named fields take what `headerTexts` gave. They keep what cannot be read there.
    void takeHeader(QStringView names, _TSetP &fields, LineReader &lines) const;
};
