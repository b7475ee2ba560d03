#include "calculator/table_listings.h"

#include "calculator/calculator_form.h"
#include "calculator/calculator_window.h"

using namespace Qt::StringLiterals;

void listTable(EntryTable &table, GridListing listing, GridOutput output, CalculatorWindow &window)
{
    const _TTabela &grid = table.grid();
    QStringList fields = listing.fields.split(u' ', Qt::SkipEmptyParts);
    fields.removeIf([&](const QString &name) {
        return grid.FieldSet().FindField(name) > table.lastColumnToPassOn();
    });
    listing.fields = u'#' + fields.join(u' ');
    listing.sums = true;
    PrintFields(grid, listing, output, window.services(), &window);
}

void addTableListings(CalculatorWindow &window, CalculatorForm &form, const ListingOf &listingOf)
{
    const auto add = [&, listingOf](const QString &command, GridOutput output, auto tableOf) {
        window.commands().setRoutine(command, [&window, &form, listingOf, output, tableOf] {
            EntryTable &table = tableOf(form);
            listTable(table, listingOf(table), output, window);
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
