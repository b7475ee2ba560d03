#include "core/row_columns.h"

void TableColumn::rename(QStringView otherCaption, QStringView otherHint)
{
    if (!otherCaption.isEmpty())
        caption = otherCaption;
    if (!otherHint.isEmpty())
        hint = otherHint;
}

_TSetP columnsOf(const _TSetP &record, std::span<const TableColumn> columns)
{
    _TSetP fields;
    for (const TableColumn &column : columns) {
        record.MakeSubSetEx(column.field, fields, true);
        const int n = fields.Count();
        Q_ASSERT_X(fields.IsFieldName(column.field, n), "TableColumn", "no such field");
        if (!column.caption.isEmpty())
            fields.SetCaption(n, column.caption);
        if (column.isResult)
            fields.SetStateBits(n, FieldState::Locked);
    }
    return fields;
}
