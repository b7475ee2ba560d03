#include "core/record_text.h"

#include "core/polish_letters.h"
#include "core/record_list.h"
#include "core/text_tools.h"
#include "core/windows1250.h"

namespace
{

bool sameColumns(const _TSetP &a, const _TSetP &b)
{
    if (a.Count() != b.Count())
        return false;
    for (int i = 1; i <= a.Count(); ++i) {
        const PoleDesc &one = a.GetDesc(i);
        const PoleDesc &other = b.GetDesc(i);
        if (one.ValueType != other.ValueType || one.Width != other.Width ||
            one.Decimals != other.Decimals || !EqualNoCase(one.Name, other.Name))
            return false;
    }
    return true;
}

/// Makes records of a layout out of lines whose columns are matched with its fields by name.
/// Without columns the lines have that layout themselves.
class RowReader
{
public:
    RowReader(const _TSetP &columns, const _TSetP &layout)
        : row_(columns.Count() > 0 ? columns : layout)
        , record_(layout)
        , byName_(!sameColumns(row_, layout))
    {
        if (byName_)
            row_.LinkByName(layout);
    }

    const _TSetP &columns() const { return row_; }
    /// False when a field cannot hold its value, and is left empty.
    bool read(QByteArrayView line)
    {
        const bool isRead = row_.LineToTexts(line);
        if (!byName_)
            return isRead;
        record_.ClearValues();
        return row_.StoreToLinked(record_) && isRead;
    }
    const QByteArray &record() const { return (byName_ ? record_ : row_).PackRecord(); }

private:
    _TSetP row_;
    _TSetP record_;
    bool byName_;
};

} // namespace

std::optional<HeaderLine> readHeader(QByteArrayView line)
{
    QStringList items = Windows1250::toText(line).split(u'|');
    if (items.last().isEmpty())
        items.removeLast();
    if (line.startsWith('{') || items.size() < 2)
        return {};
    bool isNumber = false;
    const int count = items.at(1).toInt(&isNumber);
    // "1,000" would be one, too, but is an amount in a row.
    if (!isNumber || count < 0 || items.at(1).contains(u','))
        return {};
    return HeaderLine{items.at(0), count, items.mid(2)};
}

HeaderLine takeHeader(LineReader &lines)
{
    const auto header = readHeader(lines.peek());
    if (!header)
        lines.refuseNext();
    if (header || !lines.peek().startsWith('<'))
        lines.next();
    return header.value_or(HeaderLine());
}

bool appendLine(QByteArray &out, const QString &line)
{
    const auto bytes = Windows1250::fromText(line);
    if (bytes)
        out.append(*bytes).append("\r\n");
    return bytes.has_value();
}

bool appendHeader(QByteArray &out, const HeaderLine &header)
{
    QString line = asLineItem(header.name) + u'|' + QString::number(header.count) + u'|';
    for (const QString &item : header.items)
        line += asLineItem(item) + u'|';
    return appendLine(out, line);
}

bool appendDefinitions(QByteArray &out, const _TSetP &fields)
{
    bool ok = true;
    for (int i = 1; ok && i <= fields.Count(); ++i)
        ok = appendLine(out, fields.GetDefLine(i));
    return ok;
}

void appendRows(QByteArray &out, const _TbZapDOK &list, _TSetP::RowForm form)
{
    _TSetP row = list.fields();
    for (int i = 1; i <= list.Count(); ++i) {
        row.UnpackRecord(list.record(i));
        if (form == _TSetP::RowForm::Table && row.IsAllEmpty())
            out.append(row.Count(), '|'); // no zeros: readers take it for the empty row of a grid
        else
            row.appendRow(out, form);
        out.append("\r\n");
    }
}

bool isDefinition(QByteArrayView line)
{
    return line.startsWith('{') && !line.endsWith('|');
}

bool readDefinition(QByteArrayView line, _TSetP &fields)
{
    // One that cannot be read would shift all columns behind it.
    if (line.contains('|') && !line.startsWith("{$"))
        return line.trimmed().endsWith('}') && fields.AddFieldDef(Windows1250::toText(line)) > 0;
    return true;
}

void skipEmptyLines(LineReader &lines)
{
    while (!lines.atEnd() && lines.peek().isEmpty())
        lines.next();
}

_TSetP layoutFor(const _TSetP &own, const _TSetP &columns)
{
    _TSetP layout = own;
    for (int i = 1; own.Count() == 0 && i <= columns.Count(); ++i)
        layout.AddFieldFromDesc(columns.GetDesc(i));
    return layout;
}

/// A section, a table or the header of another list, which has a name, a number and an extra text.
static bool beginsNextPart(QByteArrayView line, int columns)
{
    constexpr int headerItems = 3;
    if (!line.endsWith('|'))
        return line.startsWith('<') || line.startsWith('{');
    return columns > headerItems && line.count('|') == headerItems && readHeader(line);
}

std::deque<QByteArray> readRows(LineReader &lines, int count, const _TSetP &columns,
                                const _TSetP &layout)
{
    RowReader reader(columns, layout);
    const int width = reader.columns().Count();
    std::deque<QByteArray> records;
    int found = 0; // with empty lines, which are no rows, but which some files count
    for (; !lines.atEnd() && !beginsNextPart(lines.peek(), width); ++found) {
        const QByteArrayView line = lines.peek();
        const bool hasAllValues = line.endsWith('|') && line.count('|') == width;
        const bool isExpected = count < 0 || found < count;
        if (!isExpected && (!hasAllValues || readHeader(line)))
            break;
        lines.next();
        if (line.isEmpty())
            continue;
        // Rows without named columns may have more or fewer in other versions.
        const bool isWhole =
            hasAllValues || (columns.Count() == 0 && line.endsWith('|') && !lines.isCut());
        if (!reader.read(line) || !isWhole)
            lines.refuse();
        records.push_back(reader.record());
    }
    if (found < count)
        lines.refuseNext();
    return records;
}
