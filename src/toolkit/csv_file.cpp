#include "toolkit/csv_file.h"

#include "core/text_encoding.h"
#include "core/text_tools.h"
#include "core/windows1250.h"
#include "toolkit/grid_exchange.h"
#include "toolkit/value_reader.h"

#include <QStringDecoder>

#include <algorithm>

using namespace Qt::StringLiterals;

// --- Writing

static bool isDate(ValueType type)
{
    return isPackedDate(type) || isDateRec(type);
}

/// Without the blanks between thousands, and dates as "2024-05-17": a spreadsheet takes anything
/// else for a text, depending on its language.
static QString asWritten(const GridModel &rows, int col, int row)
{
    const ValueType type = rows.field(col).ValueType;
    QString text = rows.cell(col, row).toString();
    if (isNumber(type) && rows.shown(col, text))
        RemoveAllBlanks(text);
    else if (isDate(type) && rows.shown(col, text))
        text.replace(u'.', u'-');
    return type == ValueType::S ? text : text.trimmed();
}

static void appendValue(QString &out, const QString &value)
{
    const bool needsQuotes = std::any_of(value.begin(), value.end(), [](QChar c) {
        return c == u';' || c == u'"' || c == u'\n' || c == u'\r';
    });
    if (needsQuotes)
        out += u'"' + QString(value).replace(u'"', u"\"\""_s) + u'"';
    else
        out += value;
    out += u';';
}

/// Nothing when a line cannot be encoded.
template <typename Encode>
static std::optional<QByteArray> lines(const GridModel &rows, bool titles, int lastCol,
                                       Encode encode)
{
    QByteArray out;
    QString line;
    for (int row = titles ? 0 : 1; row <= rows.DataRows(); ++row) {
        if (row > 0 && rows.texts(row).isBlank()) // where the next one would be typed
            continue;
        line.resize(0);
        for (int col = rows.columnInUse(1); col <= lastCol; col = rows.columnInUse(col + 1))
            appendValue(line, row == 0 ? titleOf(rows, col) : asWritten(rows, col, row));
        const auto bytes = encode(line);
        if (!bytes)
            return {};
        out.append(*bytes).append("\r\n");
    }
    return out;
}

QByteArray csvText(const GridModel &rows, bool titles, int lastCol)
{
    if (lastCol == 0)
        lastCol = rows.FieldCount();
    if (const auto text = lines(rows, titles, lastCol, Windows1250::fromText))
        return *text;
    // Only a refused text can have a character without a place there.
    const auto utf8 = [](QStringView line) { return std::optional(line.toUtf8()); };
    return "\xEF\xBB\xBF" + *lines(rows, titles, lastCol, utf8);
}

// --- Reading

/// Six Polish letters have other places in Latin-2 than in Windows-1250, where signs stand that no
/// list of debts has.
static QByteArray fromLatin2(QByteArray text)
{
    constexpr std::pair<char, char> places[] = {{'\xA1', '\xA5'}, {'\xA6', '\x8C'},
                                                {'\xAC', '\x8F'}, {'\xB1', '\xB9'},
                                                {'\xB6', '\x9C'}, {'\xBC', '\x9F'}};
    const bool isWindows =
        std::ranges::any_of(places, [&](const auto &place) { return text.contains(place.second); });
    for (const auto &[latin2, windows] : places)
        if (!isWindows)
            text.replace(latin2, windows);
    return text;
}

/// What a mark at its beginning says, or else what fits.
static QString decoded(const QByteArray &text)
{
    if (const auto encoding = QStringConverter::encodingForData(text))
        return QStringDecoder(*encoding).decode(text);
    return isUtf8(text) ? QString::fromUtf8(text) : Windows1250::toText(fromLatin2(text));
}

/// As the first line shows. A comma may also be the one in an amount.
static QChar separatorOf(const GridModel &rows, QStringView text)
{
    const QStringView start = text.trimmed();
    const QStringView line = start.first(std::max<qsizetype>(0, start.indexOf(u'\n')));
    const QStringView first = line.isEmpty() ? start : line;
    for (const QChar separator : {u';', u'\t'})
        if (first.contains(separator))
            return separator;
    const bool isOneValue = takeValue(rows, rows.columnInUse(1), first.trimmed()).isWhole();
    return first.contains(u',') && !isOneValue ? u',' : u';';
}

namespace
{
/// Which column of the table takes each value of a line.
class Columns
{
public:
    explicit Columns(const GridModel &rows)
        : rows_(rows)
    {
        for (int col = rows.columnInUse(1); col <= rows.FieldCount();
             col = rows.columnInUse(col + 1))
            columns_.push_back(col);
    }

    /// Whether the line has titles in place of values: it begins with a word where an amount
    /// or a date should be.
    bool areTitles(const QStringList &values) const
    {
        const QString first = values.value(0).trimmed();
        const ValueType type = rows_.field(columns_.front()).ValueType;
        return !first.isEmpty() && (isNumber(type) || isDate(type)) &&
               std::ranges::none_of(first, [](QChar c) { return c.isDigit(); });
    }

    /// Titles that the table doesn't know leave the columns in their order. Where it knows some,
    /// the others name columns that it lacks.
    void take(const QStringList &titles)
    {
        std::vector<int> named;
        for (const QString &title : titles)
            named.push_back(columnTitled(title));
        if (std::ranges::all_of(named, [](int col) { return col == 0; }))
            return;
        columns_ = named;
        titles_ = titles;
    }

    /// 0 for none.
    int at(int place) const
    {
        return size_t(place) < columns_.size() ? columns_[size_t(place)] : 0;
    }
    QString title(int place) const { return titles_.value(place).trimmed(); }
    /// Values that no column takes are passed over when the file says nothing of them.
    bool areNamed() const { return !titles_.isEmpty(); }

private:
    static QString plain(const QString &title) { return QString(title).remove(u' ').toLower(); }

    /// A view may have another word for a column than its usual one, which the file may have.
    int columnTitled(const QString &title) const
    {
        const auto find = [&](const auto &titleAt) {
            int found = 0;
            for (int col = 1; col <= rows_.FieldCount() && !title.trimmed().isEmpty(); ++col)
                if (plain(titleAt(col)) == plain(title) && (found == 0 || rows_.isInUse(col)))
                    found = col;
            return found;
        };
        const int shown = find([this](int col) { return titleOf(rows_, col); });
        return shown != 0 ? shown : find([this](int col) { return rows_.ownTitle(col); });
    }

    const GridModel &rows_;
    std::vector<int> columns_;
    QStringList titles_;
};
} // namespace

static bool isNothing(const QString &value)
{
    return std::ranges::all_of(value, [](QChar c) { return u" 0,."_s.contains(c); });
}

QString appendCsv(GridModel &rows, const QByteArray &text)
{
    const QString content = decoded(text);
    ValueReader reader(content, separatorOf(rows, content));
    Columns columns(rows);
    std::vector<RowTexts> added;
    RefusedValues refused;
    QStringList unknown; // columns
    const int before = rows.DataRows() - rows.texts(rows.DataRows()).isBlank();
    for (bool isFirst = true; !reader.atEnd();) {
        QStringList values;
        reader.nextRow([&](QStringView value) { values += value.toString(); });
        if (values.join(QString()).trimmed().isEmpty())
            continue;
        if (std::exchange(isFirst, false) && columns.areTitles(values)) {
            columns.take(values);
            continue;
        }
        RowTexts texts(rows.FieldCount());
        for (int place = 0; place < values.size(); ++place) {
            const QString &value = values[place];
            const int col = columns.at(place);
            const bool isKnown = col > 0 && (rows.isInUse(col) || !mayHold(rows, col));
            if (!isKnown && columns.areNamed() && !isNothing(value) &&
                !unknown.contains(columns.title(place)))
                unknown += columns.title(place);
            if (!isKnown || !mayHold(rows, col))
                continue;
            const TakenValue taken = takeValue(rows, col, value);
            if (!taken.isWhole())
                refused.push_back({before + int(added.size()) + 1, col, value, taken.isCut});
            texts.setCell(col, taken.text);
        }
        texts.squeeze();
        if (!texts.isBlank())
            added.push_back(std::move(texts));
    }
    if (added.empty())
        return u"Plik nie zawiera wierszy z danymi"_s;
    rows.appendTexts(std::move(added));
    QStringList told;
    if (!unknown.isEmpty())
        told += u"Tabela nie ma kolumny \"%1\""_s.arg(unknown.join(u"\", \""_s));
    if (!refused.empty())
        told += refusedText(rows, refused);
    return told.join(u". "_s);
}
