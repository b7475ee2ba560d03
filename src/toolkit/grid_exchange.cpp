#include "toolkit/grid_exchange.h"

#include "core/text_tools.h"
#include "toolkit/value_reader.h"

#include <algorithm>
#include <iterator>

using namespace Qt::StringLiterals;

namespace
{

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
    QString text = u"Wiersz %1, "_s.arg(first.row) + refusalText(rows, first.col, first.text);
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

PastedRows readPasted(const GridModel &rows, int col, int row, const QString &text)
{
    PastedRows pasted{.first = row, .rows = {}, .refused = {}};
    ValueReader reader(text, u'\t');
    while (!reader.atEnd()) {
        const bool isNew = row > rows.DataRows();
        RowTexts texts = isNew ? RowTexts(rows.FieldCount()) : rows.texts(row);
        int target = col;
        reader.nextRow([&](QStringView value) {
            if (mayHold(rows, target)) {
                const TakenValue taken = takeValue(rows, target, value.trimmed());
                if (!taken.isWhole)
                    pasted.refused.push_back({row, target, value.trimmed().toString()});
                pasted.replaced +=
                    IsNotBlank(texts.cell(target)) && texts.cell(target) != taken.text;
                texts.setCell(target, taken.text);
            }
            target = rows.columnInUse(target + 1);
        });
        if (isNew && texts.isBlank())
            continue;
        pasted.rows.push_back(std::move(texts));
        ++row;
    }
    return pasted;
}

void paste(GridModel &rows, PastedRows pasted)
{
    const auto firstNew =
        pasted.rows.begin() +
        std::min(qsizetype(pasted.rows.size()), qsizetype(rows.DataRows() + 1 - pasted.first));
    for (auto texts = pasted.rows.begin(); texts != firstNew; ++texts)
        rows.setTexts(pasted.first++, std::move(*texts));
    rows.appendTexts(
        {std::make_move_iterator(firstNew), std::make_move_iterator(pasted.rows.end())});
}
