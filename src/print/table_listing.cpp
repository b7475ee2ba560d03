#include "print/table_listing.h"

#include "core/calendar.h"
#include "core/polish_letters.h"
#include "core/text_tools.h"

using namespace Qt::StringLiterals;

namespace
{

/// Where the bar before the first column stands.
int firstBar(const ListedTable &table)
{
    constexpr int numberWidth = 5;
    return table.showsNumbers ? 2 + numberWidth : 1;
}

QString emptyLine(const ListedTable &table)
{
    QString line(table.lineWidth(), u' ');
    line.front() = u'|';
    line.back() = u'|';
    return line;
}

/// Calls `put` with each column and the place of its text.
template <typename Put>
void forColumns(const ListedTable &table, Put put)
{
    int bar = firstBar(table);
    for (int col = 1; col <= table.columns.Count(); ++col) {
        put(col, bar + 2);
        bar += table.columns.GetDesc(col).Width + 2;
    }
}

QString captionLine(const ListedTable &table)
{
    QString line = emptyLine(table);
    forColumns(table, [&](int col, int place) {
        const PoleDesc &field = table.columns.GetDesc(col);
        PutAtColumn(u"|", line, place - 2);
        PutAtColumn(UpperCaseLong(table.columns.GetPlainCaption(col)).left(field.Width), line,
                    place);
    });
    return line;
}

/// A text that is too long goes on over an empty cell beside it.
QString rowLine(const ListedTable &table, const ListedTable::Row &row)
{
    QString line = emptyLine(table);
    if (table.showsNumbers)
        PutAtColumn(row.number, line, 2);
    const int room = table.lineWidth() - 1;
    forColumns(table, [&](int col, int place) {
        const PoleDesc &field = table.columns.GetDesc(col);
        QString text = row.texts.value(col - 1);
        if (isNumber(field.ValueType))
            text = text.trimmed().rightJustified(field.Width);
        if (IsNotBlank(text))
            PutAtColumn(QStringView(text).left(room - place + 1), line, place);
    });
    return line;
}

/// The title and the page number, below each other where they don't fit in one line.
QStringList titleLines(const ListedTable &table)
{
    const QString page = u" Strona $123 "_s;
    const int width = table.lineWidth();
    if (table.title.size() + page.size() <= width)
        return {table.title.leftJustified(width - page.size()) + page};
    return {page.rightJustified(width), table.title};
}

} // namespace

int ListedTable::lineWidth() const
{
    int width = firstBar(*this);
    for (int col = 1; col <= columns.Count(); ++col)
        width += columns.GetDesc(col).Width + 2;
    return width;
}

void listTable(const ListedTable &table, const QDateTime &now, _OZE &job)
{
    const int width = table.lineWidth();
    const QString rule(width, u'-');
    job.SetLeftMargin(listingMargin);
    job.RuleAtPageEnd = true;
    job.PageHeader = {Blanks(3), table.header, DateTimeToText(now).rightJustified(width)};
    job.ColumnHeader = titleLines(table) + QStringList{rule, captionLine(table), rule};
    bool goesOn = true;
    for (size_t i = 0; i < table.rows.size() && goesOn; ++i)
        goesOn = job.PrintText(rowLine(table, table.rows[i]), 2);
    if (goesOn && table.sums) {
        job.PrintRule();
        goesOn = job.PrintText(rowLine(table, *table.sums), 2);
    }
    if (goesOn)
        job.PrintRule();
}
