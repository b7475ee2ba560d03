// The columns of a table, and the way of a row, a plain struct, into them and back. Calculators
// show their rows in such columns, and their files repeat the tables as they were shown.
#pragma once

#include "core/field_set.h"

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
