// Searching in a record grid: for a text in any cell, and for a row by one of its columns.
#include "core/polish_letters.h"
#include "toolkit/record_grid.h"

namespace
{

bool isSeparator(QChar c)
{
    return QStringView(u" !\"'()*+,-./:;<=>?[\\]^`{|}~").contains(c);
}

/// The ends of the text count as separators.
bool standsAlone(QStringView text, qsizetype start, qsizetype size)
{
    return (start == 0 || isSeparator(text[start - 1])) &&
           (start + size == text.size() || isSeparator(text[start + size]));
}

bool holds(QStringView text, QStringView sought, bool wholeWords)
{
    qsizetype place = text.indexOf(sought);
    while (wholeWords && place >= 0 && !standsAlone(text, place, sought.size()))
        place = text.indexOf(sought, place + 1);
    return place >= 0;
}

} // namespace

bool _TTabela::FindText(const QString &text, SearchFrom from, SearchOptions options)
{
    if (text.isEmpty())
        return false;
    const QString sought = options.matchCase ? text : UpperCaseLong(text);
    const int cells = FieldCount() * DataRows();
    const int step = options.backwards ? -1 : 1;
    const int current = (CurRow() - 1) * FieldCount() + CurCol() - 1;
    int cell = current + step;
    int left = options.backwards ? current : cells - 1 - current;
    if (from == SearchFrom::Start) {
        cell = options.backwards ? cells - 1 : 0;
        left = cells;
    } else if (from == SearchFrom::Around) {
        left = cells;
    }
    for (; left > 0; --left, cell += step) {
        cell = (cell + cells) % cells;
        const int col = cell % FieldCount() + 1;
        const int row = cell / FieldCount() + 1;
        const QStringView there = rows().cell(col, row);
        if (there.size() >= sought.size() && !isColumnHidden(col - 1) &&
            holds(options.matchCase ? there.toString() : UpperCaseLong(there), sought,
                  options.wholeWords))
            return GoToCell(col, row);
    }
    return false;
}

template <typename Matches>
bool _TTabela::findRow(int col, bool further, Matches matches)
{
    if (col < 1 || col > FieldCount())
        return false;
    const int start = further ? CurRow() : 0;
    for (int i = 0; i < DataRows(); ++i) {
        const int row = (start + i) % DataRows() + 1;
        if (matches(UpperCaseLong(rows().cell(col, row).trimmed())))
            return GoToCell(col, row) && SeekRow(row);
    }
    return false;
}

bool _TTabela::FindPrefixInCol(int col, const QString &text, bool further)
{
    return findRow(col, further, [sought = UpperCaseLong(text)](const QString &cell) {
        return cell.startsWith(sought);
    });
}

bool _TTabela::FindInCol(int col, const QString &text, bool further)
{
    return findRow(col, further, [sought = UpperCaseLong(text)](const QString &cell) {
        return cell.contains(sought);
    });
}
