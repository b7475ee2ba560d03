#include "calculator/table_listings.h"

#include "calculator/calculator_form.h"
#include "calculator/calculator_window.h"

using namespace Qt::StringLiterals;

static bool isBlank(const _TTabela &grid, int col)
{
    int row = 1;
    while (row <= grid.DataRows() && grid.CellIsEmpty(col, row))
        ++row;
    return row > grid.DataRows();
}

void listTable(EntryTable &table, const TableHeading &heading, GridOutput output,
               CalculatorWindow &window)
{
    const _TTabela &grid = table.grid();
    QString fields = u"#"_s;
    for (int col = 1; col <= grid.FieldCount(); ++col) {
        const PoleDesc &field = grid.FieldSet().GetDesc(col);
        if (grid.rows().isInUse(col) && (isNumber(field.ValueType) || !isBlank(grid, col)))
            fields += field.Name + u' ';
    }
    PrintFields(grid, {heading.header, heading.title, fields, true}, output, window.services(),
                &window);
}

void addTableListings(CalculatorWindow &window, CalculatorForm &form, const HeadingOf &headingOf)
{
    const auto add = [&, headingOf](const QString &command, GridOutput output, auto tableOf) {
        window.commands().setRoutine(command, [&window, &form, headingOf, output, tableOf] {
            EntryTable &table = tableOf(form);
            listTable(table, headingOf(table), output, window);
        });
    };
    const auto owed = [](CalculatorForm &tables) -> EntryTable & { return tables.owed(); };
    const auto paid = [](CalculatorForm &tables) -> EntryTable & { return tables.paid(); };
    const auto current = [](CalculatorForm &tables) -> EntryTable & {
        EntryTable *table = tables.tables().current();
        return table ? *table : tables.owed();
    };
    add(u"SBtnDispDok"_s, GridOutput::Viewer, current);
    add(u"SBtnPrintDok"_s, GridOutput::Printer, current);
    add(u"SBtnDispTN"_s, GridOutput::Viewer, owed);
    add(u"SBtnDispTW"_s, GridOutput::Viewer, paid);
}
