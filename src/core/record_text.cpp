#include "core/record_text.h"

#include "core/polish_letters.h"
#include "core/record_list.h"
#include "core/text_tools.h"
#include "core/windows1250.h"

#include <algorithm>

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

/// A definition that cannot be read would shift all columns behind it. Settings, "{$...}", and
/// remarks are none.
bool isDefinition(QByteArrayView line)
{
    return line.contains('|') && !line.startsWith("{$");
}

/// Every value of a row is followed by "|". A row may have fewer values than there are columns, but
/// not when the text ends within it: then it was cut off.
bool isWholeRow(QByteArrayView line, int columns, bool isCut)
{
    const auto values = std::count(line.begin(), line.end(), '|');
    return columns > 0 && values >= (isCut ? columns : 1);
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

    int columnCount() const { return row_.Count(); }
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
    if (!isNumber || count < 0)
        return {};
    return HeaderLine{items.at(0), count, items.mid(2)};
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

bool readDefinition(QByteArrayView line, _TSetP &fields)
{
    return fields.AddFieldDef(Windows1250::toText(line)) > 0 || !isDefinition(line);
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

Rows readRows(LineReader &lines, int count, const _TSetP &columns, const _TSetP &layout)
{
    RowReader reader(columns, layout);
    Rows rows;
    int emptyLines = 0; // no rows, but some files count them
    const auto isExpected = [&](int rowsRead) {
        return count < 0 ? !lines.atEnd() || rowsRead == 0 : rowsRead < count;
    };
    while (isExpected(int(rows.records.size()))) {
        LineReader ahead = lines;
        const bool isMissing = lines.atEnd();
        const QByteArrayView line = ahead.next();
        if (line.isEmpty() && !isMissing) {
            lines = ahead;
            ++emptyLines;
            continue;
        }
        if (!isWholeRow(line, reader.columnCount(), ahead.isCut())) {
            if (count >= 0 && int(rows.records.size()) + emptyLines >= count)
                break;
            lines = ahead;
            return {{}, lines.lineNumber()};
        }
        lines = ahead;
        if (!reader.read(line))
            lines.refuseValue();
        rows.records.push_back(reader.record());
    }
    return rows;
}
