#include "core/shown_table.h"

#include "core/text_tools.h"

QStringList headerTexts(QStringView names, const _TSetP &fields)
{
    QStringList texts;
    for (const QString &name : tokens(names))
        texts += fields.GetText(fields.FindField(name));
    return texts;
}

void ShownTable::read(LineReader &lines)
{
    _TSetP fields = record;
    _TbZapDOK list(fields);
    const TableText text = readTable(lines, list);
    columns = record.MakeSubSet(text.fileFields.GetNameList());
    extra = text.extra;
    headerLine = text.headerLine;
    while (list.Next()) {
        if (!fields.IsAllEmpty())
            rows.push_back(fields.PackRecord());
    }
}

void ShownTable::takeHeader(QStringView names, _TSetP &fields, LineReader &lines) const
{
    qsizetype item = 0;
    for (const QString &name : tokens(names)) {
        const int n = fields.FindField(name);
        const QString before = fields.GetText(n);
        if (!fields.SetText(n, extra.value(item++))) {
            fields.SetText(n, before);
            lines.refuse(headerLine);
        }
    }
}
