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

/// One of the layout's is not among the columns.
bool lacksField(const _TSetP &columns, const _TSetP &layout)
{
    for (int i = 1; i <= layout.Count(); ++i) {
        if (columns.FindField(layout.GetDesc(i).Name) < 0)
            return true;
    }
    return false;
}

/// Some numbers have other decimals than ours or are none, or a name is that of another field but
/// for one letter, or stands there twice. Other versions and views have fewer columns, or more, but
/// not one instead of another.
bool mayBeMisread(const _TSetP &columns, const _TSetP &layout)
{
    if (columns.Count() == layout.Count() && lacksField(columns, layout))
        return true;
    for (int i = 1; i <= columns.Count(); ++i) {
        const PoleDesc &column = columns.GetDesc(i);
        if (columns.FindField(column.Name) != i)
            return true;
        const int known = layout.FindField(column.Name);
        const PoleDesc &field = layout.GetDesc(known);
        const bool isOtherNumber = isNumber(column.ValueType) != isNumber(field.ValueType) ||
                                   column.Decimals != field.Decimals;
        if (known > 0 ? isOtherNumber : isSlipOfField(column.Name, layout))
            return true;
    }
    return false;
}

/// "value|value|", with a "|" behind the last value, too.
struct RowLine {
    RowLine(QByteArrayView line, const _TSetP &columns)
    {
        for (; !line.isEmpty(); ++values) {
            const qsizetype end = line.indexOf('|');
            isClosed = end >= 0;
            const qsizetype size = isClosed ? end : line.size();
            isOdd |= !isAsWritten(line.first(size), columns.GetDesc(values + 1));
            line = line.sliced(isClosed ? end + 1 : size);
        }
    }
    int values = 0;
    bool isClosed = false;
    bool isOdd = false; ///< a value is not as programs write it
};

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

bool isSlipOfField(QStringView name, const _TSetP &fields)
{
    for (int i = 1; fields.FindField(name) < 0 && i <= fields.Count(); ++i) {
        if (IsSlipOf(name, fields.GetDesc(i).Name))
            return true;
    }
    return false;
}

/// In either order, with any separator, and with all its digits.
static bool isWholeDate(QByteArrayView text)
{
    constexpr qsizetype separators = 2;
    const auto isDigit = [](char c) { return Polish::isDigit(c); };
    const qsizetype first = std::ranges::find_if_not(text, isDigit) - text.begin();
    const qsizetype second = first + 3;
    return (text.size() == 8 || text.size() == 10) && second + 2 < text.size() &&
           std::ranges::count_if(text, isDigit) == text.size() - separators &&
           text[first] == text[second];
}

bool isAsWritten(QByteArrayView value, const PoleDesc &field)
{
    if (field.ValueType == ValueType::S)
        return value.size() <= field.Width;
    const QByteArrayView text = value.trimmed();
    if (text.isEmpty())
        return true;
    if (isPackedDate(field.ValueType) || isDateRec(field.ValueType))
        return isWholeDate(text);
    if (!isNumber(field.ValueType) || field.Decimals == 0)
        return true;
    const qsizetype point = text.size() - 1 - field.Decimals;
    return point < 0 || text[point] == ',' || text[point] == '.';
}

void expectRepeated(LineReader &lines, const _TbZapDOK &list, QStringView names)
{
    for (const QString &name : tokens(names)) {
        const PoleDesc &field = list.fields().GetDesc(list.fields().FindField(name));
        const auto valueOf = [&](int n) { return list.record(n).mid(field.Offset, field.BinSize); };
        for (int n = 2; n <= list.Count(); ++n) {
            if (valueOf(n) != valueOf(1))
                return lines.doubt(lines.lineNumber() - list.Count() + n);
        }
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

namespace
{

/// Takes lines as long as they are rows of one list.
class RowsReader
{
public:
    RowsReader(LineReader &lines, const _TSetP &columns, const _TSetP &layout)
        : lines_(lines)
        , reader_(columns, layout)
        , hasDefinitions_(columns.Count() > 0)
        , width_(reader_.columns().Count())
    {
        if (hasDefinitions_ && mayBeMisread(columns, layout))
            lines.doubt();
    }
    Rows read(int count);

private:
    bool isExpected(int count) const
    {
        const int rowsRead = int(rows_.records.size());
        return count < 0 ? !lines_.atEnd() || rowsRead == 0 : rowsRead < count;
    }
    bool isWhole(const RowLine &row) const { return row.isClosed && row.values == width_; }
    int faultOf(QByteArrayView line, const RowLine &row);

    LineReader &lines_;
    RowReader reader_;
    const bool hasDefinitions_;
    int width_; ///< values of a row: files of other versions may have more or fewer than we
    int firstLine_ = 0;
    Rows rows_;
};

/// The damaged line: the one given last, or the first when that is unlike all others; 0 for none.
/// Where a line end was damaged, two lines are one.
int RowsReader::faultOf(QByteArrayView line, const RowLine &row)
{
    const int number = lines_.lineNumber();
    const int fields = reader_.columns().Count();
    if (fields > 0 && row.values == width_ && (row.isClosed || !lines_.isCut()))
        return 0;
    if (fields == 0 || hasDefinitions_ || !row.isClosed || lines_.isCut() || line.contains('\r'))
        return number;
    if (!rows_.records.empty())
        return row.values == fields ? firstLine_ : number;
    constexpr int headerItems = 3;
    if (row.values <= headerItems && readHeader(line)) // of the next list
        return number;
    width_ = row.values;
    lines_.doubt();
    return 0;
}

Rows RowsReader::read(int count)
{
    int emptyLines = 0; // no rows, but some files count them
    while (isExpected(count)) {
        LineReader ahead = lines_;
        const bool isMissing = lines_.atEnd();
        const QByteArrayView line = ahead.next();
        if (line.isEmpty() && !isMissing) {
            lines_ = ahead;
            ++emptyLines;
            continue;
        }
        const RowLine row(line, reader_.columns());
        if (!isWhole(row) && count >= 0 && int(rows_.records.size()) + emptyLines >= count)
            break;
        lines_ = ahead;
        if (const int badLine = faultOf(line, row))
            return {{}, badLine};
        if (rows_.records.empty())
            firstLine_ = lines_.lineNumber();
        if (row.isOdd || !row.isClosed)
            lines_.doubt();
        if (!reader_.read(line))
            lines_.refuseValue();
        rows_.records.push_back(reader_.record());
    }
    // More rows than the header promises.
    LineReader ahead = lines_;
    skipEmptyLines(ahead);
    const QByteArrayView line = ahead.next();
    if (isWhole(RowLine(line, reader_.columns())) && !readHeader(line))
        return {{}, ahead.lineNumber()};
    return std::move(rows_);
}

} // namespace

Rows readRows(LineReader &lines, int count, const _TSetP &columns, const _TSetP &layout)
{
    return RowsReader(lines, columns, layout).read(count);
}
