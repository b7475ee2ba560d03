#include "core/shown_table.h"

#include "core/text_tools.h"

QStringList headerTexts(QStringView names, const _TSetP &fields)
{
    QStringList texts;
    for (const QString &name : tokens(names))
        texts += fields.GetText(fields.FindField(name));
    return texts;
}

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
            rows.push_back({headerLine + list.cursor(), fields.PackRecord()});
    }
    return 0;
}

void ShownTable::takeHeader(QStringView names, _TSetP &fields, LineReader &lines) const
{
    qsizetype item = 0;
    for (const QString &name : tokens(names)) {
        const int n = fields.FindField(name);
        const QString before = fields.GetText(n);
        if (!fields.SetText(n, extra.value(item++))) {
            lines.refuseValue(headerLine);
            fields.SetText(n, before);
        }
    }
}

std::vector<int> ShownTable::shownFields(QStringView names) const
{
    std::vector<int> numbers;
    for (const QString &name : tokens(names)) {
        if (columns.FindField(name) > 0)
            numbers.push_back(record.FindField(name));
    }
    return numbers;
}

bool ShownTable::areOther(const std::vector<int> &numbers, const _TSetP &fields,
                          const _TSetP &others)
{
    return std::ranges::any_of(
        numbers, [&](int n) { return fields.GetTrimText(n) != others.GetTrimText(n); });
}
