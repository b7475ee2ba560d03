#include "toolkit/grid_exchange.h"

#include "toolkit/value_reader.h"

using namespace Qt::StringLiterals;

namespace
{

/// Puts values from outside into the cells of a row, in the form in which their fields show them.
class ValueTaker
{
public:
    explicit ValueTaker(const GridModel &rows)
        : rows_(rows)
    {
    }

    QString take(int col, int row, QStringView value)
    {
        const TakenValue taken = takeValue(rows_, col, value);
        if (!taken.isWhole)
            refused.push_back({row, col, value.toString()});
        return taken.text;
    }

    RefusedValues refused;

private:
    const GridModel &rows_;
};

/// Amounts stand right-aligned in their cells; other programs want them without the blanks.
QStringView plain(const GridModel &rows, int col, int row)
{
    const QStringView text = rows.cell(col, row);
    return rows.field(col).ValueType == ValueType::S ? text : text.trimmed();
}

/// A quotation mark at its beginning would make a spreadsheet read on to the next one.
void appendClipboardValue(QString &out, QStringView value)
{
    const qsizetype start = out.size();
    out += value;
    if (value.startsWith(u'"'))
        out[start] = u'\'';
    out += u'\t';
}

void endClipboardRow(QString &out)
{
    out.chop(1);
    out += u"\r\n"_s;
}

} // namespace

QString refusedText(const GridModel &rows, const RefusedValues &refused)
{
    if (refused.empty())
        return {};
    const RefusedValue &first = refused.front();
    QString text = u"Wiersz %1, pole \"%2\" nie przyjęło wartości: \"%3\""_s.arg(first.row).arg(
        titleOf(rows, first.col).trimmed(), first.text.trimmed().left(40));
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

RefusedValues pasteText(GridModel &rows, int col, int row, const QString &text)
{
    ValueReader reader(text, u'\t');
    ValueTaker taker(rows);
    std::vector<RowTexts> added;
    while (!reader.atEnd()) {
        const bool isNew = row > rows.DataRows();
        RowTexts texts = isNew ? RowTexts(rows.FieldCount()) : rows.texts(row);
        int target = col;
        reader.nextRow([&](QStringView value) {
            if (mayHold(rows, target))
                texts.setCell(target, taker.take(target, row, value.trimmed()));
            target = rows.columnInUse(target + 1);
        });
        if (isNew && texts.isBlank())
            continue;
        if (isNew)
            added.push_back(std::move(texts));
        else
            rows.setTexts(row, std::move(texts));
        ++row;
    }
    rows.appendTexts(std::move(added));
    return taker.refused;
}
