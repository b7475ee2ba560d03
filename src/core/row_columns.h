// The columns of a table: what is known of each, and the way of a row, a plain struct, into them
// and back. Calculators show their rows in such columns, and their files repeat the tables as they
// were shown.
#pragma once

#include "core/field_set.h"

#include <span>

/// As one view of a document shows it. Each room lists its own in one table, from which it makes
/// those of a view.
struct TableColumn {
    QStringView field;        ///< of the record
    QStringView caption = {}; ///< empty: that of the field
    QStringView hint = {};    ///< said at the foot of the window
    unsigned ground = 0;      ///< 0xRRGGBB; 0: that of what is typed
    bool isResult = false;    ///< calculated, never typed

    /// In a view that has other words for it; where there are none, they stay.
    void rename(QStringView otherCaption, QStringView otherHint);
};
using TableColumns = std::vector<TableColumn>;

/// As fields that are linked to those of the record. Results are locked.
_TSetP columnsOf(const _TSetP &record, std::span<const TableColumn> columns);

/// Beside the row stand two functions, as Payment has them:
///
///     bool toRecord(const Payment &row, _TSetP &fields);
///     void fromRecord(const _TSetP &fields, Payment &row);
template <typename Row>
class RowColumns
{
public:
    /// All fields of the row, and those of them that the table has, made with MakeSubSet.
    RowColumns(const _TSetP &record, const _TSetP &columns)
        : fields(columns)
        , record_(record)
    {
    }
    RowColumns(const _TSetP &record, std::span<const TableColumn> columns)
        : RowColumns(record, columnsOf(record, columns))
    {
    }

    /// False when a text has a character that Windows-1250 lacks; that column is then empty.
    bool write(const Row &row)
    {
        const bool ok = toRecord(row, record_);
        record_.LoadSubSet(fields);
        return ok;
    }
    /// What has no column is as in the other row.
    Row read(const Row &other = {})
    {
        (void)toRecord(other, record_);
        fields.StoreToLinked(record_);
        Row row;
        fromRecord(record_, row);
        return row;
    }

    _TSetP fields; ///< of the columns, with the values of one row

private:
    _TSetP record_;
};
