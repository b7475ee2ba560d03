#include "toolkit/grid_exchange.h"

#include "core/text_tools.h"
#include "core/windows1250.h"
#include "toolkit/input_filter.h"

#include <QStringDecoder>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

/// Takes a text apart into rows of values. A value in quotation marks may hold separators and line
/// breaks; a mark without its partner is a character like any other.
class ValueReader
{
public:
    ValueReader(QStringView text, QChar separator)
        : text_(text)
        , separator_(separator)
    {
    }

    bool atEnd() const { return position_ >= text_.size(); }

    /// Calls `take` with each value of the next row.
    template <typename Take>
    void nextRow(Take take)
    {
        do {
            take(nextValue());
        } while (passSeparator());
        passLineBreak();
    }

private:
    bool endsValue(qsizetype place) const
    {
        return place >= text_.size() || text_[place] == separator_ || text_[place] == u'\n' ||
               text_[place] == u'\r';
    }

    QStringView nextValue()
    {
        if (!atEnd() && text_[position_] == u'"' && takeQuoted())
            return quoted_;
        const qsizetype start = position_;
        while (!endsValue(position_))
            ++position_;
        return text_.sliced(start, position_ - start);
    }

    bool takeQuoted()
    {
        quoted_.clear();
        for (qsizetype i = position_ + 1; i < text_.size() && !partnersAreMissing_; ++i) {
            if (text_[i] == u'"' && i + 1 < text_.size() && text_[i + 1] == u'"') {
                ++i;
            } else if (text_[i] == u'"') {
                if (!endsValue(i + 1))
                    return false;
                position_ = i + 1;
                return true;
            }
            quoted_ += text_[i];
        }
        partnersAreMissing_ = true;
        return false;
    }

    bool passSeparator()
    {
        const bool isThere = !atEnd() && text_[position_] == separator_;
        position_ += isThere;
        return isThere;
    }

    void passLineBreak()
    {
        if (!atEnd() && text_[position_] == u'\r')
            ++position_;
        if (!atEnd() && text_[position_] == u'\n')
            ++position_;
    }

    QStringView text_;
    QChar separator_;
    qsizetype position_ = 0;
    QString quoted_;
    bool partnersAreMissing_ = false; ///< no quotation mark further on can end a value
};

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
        const PoleDesc &field = rows_.field(col);
        const QString text = asTyped(value.toString(), field.ValueType);
        const auto shown = rows_.shown(col, text);
        const bool isCut = shown && !isNumber(field.ValueType) && text.size() > field.Width &&
                           shown->size() < StripTrailingBlanks(text).size();
        if (!shown || isCut)
            refused.push_back({row, col, text});
        return shown.value_or(text);
    }

    RefusedValues refused;

private:
    const GridModel &rows_;
};

/// What a mark at its beginning says, or else what fits: files of other programs are Unicode, our
/// own Windows-1250.
QString decoded(const QByteArray &text)
{
    if (const auto encoding = QStringConverter::encodingForData(text))
        return QStringDecoder(*encoding).decode(text);
    return text.isValidUtf8() ? QString::fromUtf8(text) : Windows1250::toText(text);
}

/// Whether there is a column that takes values from outside. Those that are calculated are locked.
bool mayHold(const GridModel &rows, int col)
{
    return col <= rows.FieldCount() && !(rows.field(col).State & FieldState::Locked);
}

/// Amounts stand right-aligned in their cells; other programs want them without the blanks.
QStringView plain(const GridModel &rows, int col, int row)
{
    const QStringView text = rows.cell(col, row);
    return rows.field(col).ValueType == ValueType::S ? text : text.trimmed();
}

void appendCsvValue(QString &out, QStringView value)
{
    const bool needsQuotes = std::any_of(value.begin(), value.end(), [](QChar c) {
        return c == u';' || c == u'"' || c == u'\n' || c == u'\r';
    });
    if (needsQuotes)
        out += u'"' + value.toString().replace(u'"', u"\"\""_s) + u'"';
    else
        out += value;
    out += u';';
}

QString titleOf(const GridModel &rows, int col)
{
    return rows.headerData(col - 1, Qt::Horizontal, Qt::DisplayRole).toString();
}

/// Nothing when a line cannot be encoded.
template <typename Encode>
std::optional<QByteArray> csvLines(const GridModel &rows, bool titles, Encode encode)
{
    QByteArray out;
    QString line;
    for (int row = titles ? 0 : 1; row <= rows.DataRows(); ++row) {
        line.resize(0);
        for (int col = rows.columnInUse(1); col <= rows.FieldCount();
             col = rows.columnInUse(col + 1)) {
            if (row == 0)
                appendCsvValue(line, titleOf(rows, col));
            else
                appendCsvValue(line, plain(rows, col, row));
        }
        const auto bytes = encode(line);
        if (!bytes)
            return {};
        out.append(*bytes).append("\r\n");
    }
    return out;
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

QByteArray csvText(const GridModel &rows, bool titles)
{
    if (const auto text = csvLines(rows, titles, Windows1250::fromText))
        return *text;
    // Only a refused text can have a character without a place there.
    const auto utf8 = [](QStringView line) { return std::optional(line.toUtf8()); };
    return "\xEF\xBB\xBF" + *csvLines(rows, titles, utf8);
}

RefusedValues appendCsv(GridModel &rows, const QByteArray &text)
{
    const QString content = decoded(text);
    ValueReader reader(content, u';');
    ValueTaker taker(rows);
    const int before = rows.DataRows() - rows.texts(rows.DataRows()).isBlank();
    std::vector<RowTexts> added;
    while (!reader.atEnd()) {
        const int row = before + int(added.size()) + 1;
        RowTexts texts(rows.FieldCount());
        int col = rows.columnInUse(1);
        reader.nextRow([&](QStringView value) {
            if (mayHold(rows, col))
                texts.setCell(col, taker.take(col, row, value));
            col = rows.columnInUse(col + 1);
        });
        texts.squeeze();
        if (!texts.isBlank())
            added.push_back(std::move(texts));
    }
    rows.appendTexts(std::move(added));
    return taker.refused;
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
