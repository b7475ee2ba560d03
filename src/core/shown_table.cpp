#include "core/shown_table.h"

int ShownTable::read(LineReader &lines)
{
    _TSetP fields = record;
    _TbZapDOK list(fields);
    const int firstLine = lines.lineNumber() + 1;
    const TableText text = readTable(lines, list);
    if (text.fileFields.Count() == 0)
        return firstLine;
    if (!text.ok())
        return text.badLine;
    columns = record.MakeSubSet(text.fileFields.GetNameList());
    extra = text.extra;
    headerLine = lines.lineNumber() - qMax(0, text.expected);
    while (list.Next()) {
        if (!fields.IsAllEmpty())
            rows.push_back(fields.PackRecord());
    }
    return 0;
}
