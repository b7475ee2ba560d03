#include "toolkit/grid_exchange.h"

#include "core/text_tools.h"
#include "core/windows1250.h"
#include "toolkit/field_messages.h"
#include "toolkit/value_reader.h"

#include <QStringBuilder>

#include <algorithm>
#include <optional>

using namespace Qt::StringLiterals;

namespace
{

/// Amounts stand right-aligned in their cells; other programs want them without the blanks.
QStringView plain(const GridModel &rows, int col, int row)
{
    const QStringView text = rows.cell(col, row);
    return rows.field(col).ValueType == ValueType::S ? text : text.trimmed();
}

const QString rowsFormat = u"application/x-velt-yrt-rows"_s;
constexpr QStringView marked = u"1";
constexpr QStringView unmarked = u"0";

/// A quotation mark at its beginning would make a spreadsheet read on to the next one, unless the
/// value is quoted as spreadsheets do it.
void appendClipboardValue(QString &out, QStringView value)
{
    if (value.startsWith(u'"'))
        out += u'"' + value.toString().replace(u'"', u"\"\""_s) + u'"';
    else
        out += value;
    out += u'\t';
}

void endClipboardRow(QString &out)
{
    out.chop(1);
    out += u"\r\n"_s;
}

/// The column from which the rows were copied and the names of all columns, then the mark of each
/// row and its texts.
QString namedRows(const GridModel &rows, const CellBlock &block, Copied what)
{
    QString out;
    appendClipboardValue(out, rows.field(rows.columnInUse(block.left)).Name);
    std::vector<int> columns;
    for (int col = 1; col <= rows.FieldCount(); ++col)
        if (what == Copied::Rows || (col >= block.left && col <= block.right && rows.isInUse(col)))
            columns.push_back(col);
    for (const int col : columns)
        appendClipboardValue(out, rows.field(col).Name);
    endClipboardRow(out);
    for (int row = block.top; row <= block.bottom; ++row) {
        appendClipboardValue(out, what == Copied::Cells ? QStringView()
                                  : rows.isMarked(row)  ? marked
                                                        : unmarked);
        for (const int col : columns)
            appendClipboardValue(out, plain(rows, col, row));
        endClipboardRow(out);
    }
    return out;
}

int columnOf(const GridModel &rows, QStringView name)
{
    int col = 1;
    while (col <= rows.FieldCount() && (name.isEmpty() || rows.field(col).Name != name))
        ++col;
    return col;
}

constexpr int markOfRow = 0;

/// Where the values of named rows belong; nothing when they are another table's, or are pasted in
/// another place.
std::optional<std::vector<int>> namedColumns(const GridModel &rows, int col, ValueReader &reader)
{
    std::vector<int> columns;
    reader.nextRow([&](QStringView name) { columns.push_back(columnOf(rows, name)); });
    if (columns.front() != col || std::ranges::max(columns) > rows.FieldCount())
        return {};
    columns.front() = markOfRow;
    return columns;
}

/// As the user sees them.
std::vector<int> columnsFrom(const GridModel &rows, int col)
{
    std::vector<int> columns;
    for (; col <= rows.FieldCount(); col = rows.columnInUse(col + 1))
        columns.push_back(col);
    return columns;
}

Pasted pasteRows(GridModel &rows, const std::vector<int> &columns, int row, ValueReader &reader)
{
    Pasted pasted;
    std::vector<RowTexts> added;
    while (!reader.atEnd()) {
        const bool isThere = row <= rows.DataRows();
        RowTexts texts = isThere ? rows.texts(row) : RowTexts(rows.FieldCount());
        const bool waits = row >= rows.DataRows() && texts.isBlank(); // for the next record
        QString mark;
        auto column = columns.begin();
        reader.nextRow([&](QStringView value) {
            const int target = column == columns.end() ? rows.FieldCount() + 1 : *column++;
            if (target == markOfRow) {
                mark = value.toString();
            } else if (mayHold(rows, target)) {
                const TakenValue taken = takeValue(rows, target, value.trimmed());
                if (!taken.isWhole())
                    pasted.refused.push_back(
                        {row, target, value.trimmed().toString(), taken.isCut});
                if (taken.isRefused && !rows.isInUse(target))
                    return; // nobody could mend it there
                pasted.isPartlyUnseen |= !rows.isInUse(target) && IsNotBlank(taken.text);
                texts.setCell(target, taken.text);
            }
        });
        if (waits && texts.isBlank())
            continue;
        if (isThere)
            rows.setTexts(row, std::move(texts));
        else
            added.push_back(std::move(texts));
        if (!mark.isEmpty())
            pasted.marks.push_back(mark == marked);
        ++row;
    }
    rows.appendTexts(std::move(added));
    return pasted;
}

/// Which column has refused which value, and why if there is more to say.
QString refusalText(const GridModel &rows, int col, const QString &value)
{
    const auto bytes = Windows1250::fromText(value);
    const int doubt = bytes ? doubtOf(rows.field(col).format(), *bytes, rows.calendar()) : 0;
    return u"pole \"%1\" nie przyjęło wartości: \"%2\""_s.arg(titleOf(rows, col).trimmed(),
                                                              value.trimmed().left(40)) +
           (doubt ? u". "_s + fieldMessage(FieldWording::Grid, doubt, {}, {}) : QString());
}

/// Which column has taken only the beginning of a value.
QString cutText(const GridModel &rows, int col)
{
    return u"pole \"%1\": tekst nie zmieścił się cały. Znaków w tym polu: %2"_s.arg(
        titleOf(rows, col).trimmed(), QString::number(rows.field(col).Width));
}

} // namespace

QString refusedText(const GridModel &rows, const RefusedValues &refused)
{
    if (refused.empty())
        return {};
    const RefusedValue &first = refused.front();
    QString text =
        u"Wiersz %1, "_s.arg(first.row) +
        (first.isCut ? cutText(rows, first.col) : refusalText(rows, first.col, first.text));
    if (refused.size() > 1)
        text += u" (i dalsze, razem %1)"_s.arg(refused.size());
    return text;
}

QString clipboardText(const GridModel &rows, const CellBlock &block, bool titles)
{
    std::vector<int> columns;
    for (int col = block.left; col <= block.right; ++col) {
        const QString title = titleOf(rows, col);
        if (rows.isInUse(col) && !title.isEmpty() && !title.startsWith(u'±'))
            columns.push_back(col);
    }
    QString out;
    if (columns.empty())
        return out;
    for (const int col : columns)
        if (titles)
            appendClipboardValue(out, titleOf(rows, col));
    if (titles)
        endClipboardRow(out);
    for (int row = block.top; row <= block.bottom; ++row) {
        for (const int col : columns)
            appendClipboardValue(out, plain(rows, col, row));
        endClipboardRow(out);
    }
    return out;
}

std::unique_ptr<QMimeData> clipboardData(const GridModel &rows, const CellBlock &block, bool titles,
                                         Copied what)
{
    auto data = std::make_unique<QMimeData>();
    // A single text goes into a box or a letter, as it is.
    data->setText(block.isOneCell() && !titles ? plain(rows, block.left, block.top) % u"\r\n"_s
                                               : clipboardText(rows, block, titles));
    data->setData(rowsFormat, namedRows(rows, block, what).toUtf8());
    return data;
}

bool isTable(QStringView copied)
{
    return copied.contains(u'\t') || copied.trimmed().contains(u'\n');
}

Pasted paste(GridModel &rows, int col, int row, const QMimeData &copied)
{
    const QString named = QString::fromUtf8(copied.data(rowsFormat));
    if (!named.isEmpty()) {
        ValueReader reader(named, u'\t');
        if (const auto columns = namedColumns(rows, col, reader))
            return pasteRows(rows, *columns, row, reader);
    }
    const QString text = copied.text();
    ValueReader reader(text, u'\t');
    return pasteRows(rows, columnsFrom(rows, col), row, reader);
}
