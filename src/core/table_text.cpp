#include "core/table_text.h"

#include "core/record_text.h"
#include "core/windows1250.h"

using namespace Qt::StringLiterals;

namespace
{

constexpr QByteArrayView tableMark = "{OPIS_TABELI";

/// The title of "{OPIS_TABELI:title}"; empty without one.
QString titleOf(const QString &line)
{
    QString title = line.section(u':', 1);
    title.chop(1);
    return title.left(80);
}

} // namespace

bool writeTable(QByteArray &out, const _TbZapDOK &rows, const QString &name,
                const QStringList &extra)
{
    out.append(tableMark).append("}\r\n");
    if (!appendDefinitions(out, rows.fields()) || !appendHeader(out, {name, rows.Count(), extra}))
        return false;
    appendRows(out, rows, _TSetP::RowForm::Table);
    return true;
}

TableText readTable(LineReader &lines, _TbZapDOK &rows)
{
    TableText text;
    const auto nextTableBegins = [&] {
        return text.fileFields.Count() > 0 && lines.peek().startsWith(tableMark);
    };
    skipEmptyLines(lines);
    while (isDefinition(lines.peek()) && !nextTableBegins()) {
        const QByteArrayView line = lines.next();
        if (line.startsWith(tableMark))
            text.title = titleOf(Windows1250::toText(line));
        else if (!readDefinition(line, text.fileFields))
            lines.refuse();
        skipEmptyLines(lines);
    }
    int count = 0;
    // Some documents leave out the header of a table without rows: the next table or section of the
    // document follows.
    if (!nextTableBegins() && !lines.peek().startsWith('<')) {
        const HeaderLine header = takeHeader(lines);
        text.name = header.name;
        text.extra = header.items;
        count = header.count;
        text.headerLine = lines.lineNumber();
    }
    rows.fields() = layoutFor(rows.fields(), text.fileFields);
    for (const QByteArray &record : readRows(lines, count, text.fileFields, rows.fields()))
        rows.appendRecord(record);
    return text;
}
