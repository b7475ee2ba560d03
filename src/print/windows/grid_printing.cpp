#include "print/windows/grid_printing.h"

#include "core/calendar.h"
#include "print/table_drawing.h"
#include "print/windows/drawing_display.h"
#include "toolkit/prompter.h"
#include "toolkit/record_grid.h"

using namespace Qt::StringLiterals;

namespace
{

/// The columns that are wanted, without those that the user has hidden or left out of a selection.
std::vector<int> listedColumns(const _TTabela &grid, QStringView names, const CellBlock &block)
{
    std::vector<int> columns;
    const auto add = [&](int col) {
        if (col >= block.left && col <= block.right && grid.rows().isInUse(col))
            columns.push_back(col);
    };
    for (const QStringView name : names.split(u' ', Qt::SkipEmptyParts)) {
        const int col = grid.FieldSet().FindField(name);
        if (col > 0 && !grid.isColumnHidden(col - 1))
            add(col);
    }
    if (names.trimmed().isEmpty()) {
        for (int col = 1; col <= grid.FieldCount(); ++col)
            add(col);
    }
    return columns;
}

/// As the listing describes a column. Text columns are no wider than their texts: many could hold
/// far more than they ever do.
PoleDesc columnOf(const _TTabela &grid, int col, const CellBlock &block, bool isNarrow)
{
    PoleDesc field = grid.FieldSet().GetDesc(col);
    field.Caption =
        grid.rows().headerData(col - 1, Qt::Horizontal, Qt::DisplayRole).toString().trimmed();
    if (isNarrow && field.EditWidth > 0 && field.EditWidth < field.Width) {
        field.Width = quint8(field.EditWidth);
    } else if (!isNumber(field.ValueType)) {
        qsizetype longest = std::max<qsizetype>(1, field.Caption.size()); // no field is narrower
        for (int row = block.top; row <= block.bottom; ++row)
            longest = std::max(longest, grid.rows().cell(col, row).size());
        field.Width = quint8(std::min<qsizetype>(field.Width, longest));
    }
    return field;
}

ListedTable listed(const _TTabela &grid, const GridListing &listing)
{
    QStringView names = listing.fields;
    const auto takeMark = [&names](QChar mark) {
        const bool isThere = names.startsWith(mark);
        names = names.sliced(isThere);
        return isThere;
    };
    ListedTable table{listing.header, listing.title};
    table.showsNumbers = takeMark(u'#');
    const bool isNarrow = takeMark(u'%');

    CellBlock block = grid.selectedBlock();
    if (block.left == block.right && block.top == block.bottom)
        block = {1, 1, grid.FieldCount(), grid.DataRows()};
    const std::vector<int> columns = listedColumns(grid, names, block);
    for (const int col : columns)
        table.columns.AddFieldFromDesc(columnOf(grid, col, block, isNarrow));

    // The user's own table is left as it is, so the sums are made in a copy.
    _TSetP fields = grid.FieldSet();
    GridModel copy(fields, grid.rows().calendar());
    std::vector<RowTexts> texts;
    for (int row = block.top; row <= block.bottom; ++row) {
        if (grid.rows().texts(row).isBlank()) // where the next one would be typed
            continue;
        ListedTable::Row &added = table.rows.emplace_back();
        added.number = grid.rows().headerData(row - 1, Qt::Vertical, Qt::DisplayRole).toString();
        for (const int col : columns)
            added.texts += grid.cellText(col, row);
        if (listing.sums)
            texts.push_back(grid.rows().texts(row));
    }
    if (listing.sums) {
        copy.appendTexts(std::move(texts));
        table.sums = {u"SUMA"_s, {}};
        for (const int col : columns) {
            const bool isAmount = fields.GetDesc(col).ValueType == ValueType::D ||
                                  fields.GetDesc(col).ValueType == ValueType::ZD;
            if (isAmount)
                fields.SetReal(col, copy.ColTotals(col));
            table.sums->texts += isAmount ? fields.GetText(col) : QString();
        }
    }
    return table;
}

} // namespace

static QStringList linesOf(const ListedTable &table, const QDateTime &now)
{
    QStringList lines;
    _OZE job(lines, u"Tabela - "_s + table.title, table.lineWidth());
    listTable(table, now, job);
    return lines;
}

QStringList gridLines(const _TTabela &grid, const GridListing &listing, const QDateTime &now)
{
    return linesOf(listed(grid, listing), now);
}

/// "Zmiana parametrów drukowania !": other paper, or several sheets side by side.
static bool askSplit(Prompter &prompter, QWidget *owner, const QString &formats, int sheets)
{
    const QString caption = u"Zmiana parametrów drukowania !"_s;
    const QString change = u"parametry \"Rozmiar papieru\" i/lub \"Orientacja\" wydruku "
                           "(Pionowa->Pozioma)."_s;
    if (sheets < 1) {
        prompter.MessQuestAskOwned(
            owner,
            u"Uwaga !!! - Nie można sporządzić wydruku przy aktualnie wybranych parametrach "
            "drukarki.\r\n\r\nNależy zmienić %1\r\n\r\nZalecany format dla tego wydruku: %2"_s.arg(
                change, formats),
            caption, u"Dalej"_s, 1, MessageIcon::Stop, true);
        return false;
    }
    constexpr int split = 2;
    return prompter.MessQuestAskOwned(
               owner,
               u"Uwaga !!! - Przy aktualnie wybranych parametrach drukarki każda strona wydruku "
               "zostanie podzielona na %1 części (strony)\r\n\r\nAby nie dzielić wydruku na części "
               "należy zmienić %2\r\n\r\nWydruk nie będzie dzielony dla papieru formatu: %3"_s.arg(
                   QString::number(sheets), change, formats),
               caption, u"Zmiana parametrów wydruku|Wydruk złożony z %1 części"_s.arg(sheets), 1,
               MessageIcon::Stop) == split;
}

void PrintFields(const _TTabela &grid, const GridListing &listing, GridOutput output,
                 const WindowServices &services, QWidget *owner)
{
    PrintTable(listed(grid, listing), output, services, owner);
}

void PrintTable(const ListedTable &table, GridOutput output, const WindowServices &services,
                QWidget *owner)
{
    const QDateTime now = services.calendar.now();
    const Drawing drawing = drawingOf(
        table, now, [&prompter = services.prompter, owner](const QString &formats, int sheets) {
            return askSplit(prompter, owner, formats, sheets);
        });
    if (output == GridOutput::Viewer) {
        ShowPrintableDoc(services, owner,
                         {.lines = linesOf(table, now),
                          .caption = u"Tabela: "_s + table.title,
                          .print = printsDrawing(services, drawing),
                          .leftMargin = listingMargin});
        return;
    }
    WindowPrintUi ui(services, owner);
    PrintTarget target;
    PrintDrawing(ui, drawing, target);
}
