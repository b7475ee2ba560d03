// The tables of receivables and of payments on the screen and on paper.
#include "calculator/table_listings.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"
#include "rn/windows/rn_form.h"

using namespace Qt::StringLiterals;

static TableHeading headingOf(ReceivablesWindow &window, const EntryTable &table)
{
    const _DokRN1 document = window.document();
    const RnHeader &header = document.shown().header;
    const bool isPaid = &table == &window.form().paid();
    const ResultLines results = window.result() ? window.resultLines() : ResultLines();
    const QString what = isPaid                      ? u"Rozliczenie wpłat"_s
                         : document.showsInstalments ? u"Rozliczenie harmonogramu spłat."_s
                                                     : u"Rozliczenie należności"_s;
    return {u"VELT-YRT    %1 * %2 na dzień: %3"_s.arg(window.TbOds().name(), what,
                                                      DateToText(header.DtBr)),
            u"Dokument: %1  %2"_s
                .arg(header.NazDok.trimmed(), (isPaid ? results.paid : results.owed).trimmed())
                .trimmed()};
}

void addTablePrinting(ReceivablesWindow &window)
{
    const auto heading = [&window](const EntryTable &table) { return headingOf(window, table); };
    addTableListings(window, window.form(), heading);
    const auto add = [&](const QString &name, const QString &text, EntryTable &table) {
        window.commands().add({.name = name, .text = text}, [&window, &table, heading] {
            listTable(table, heading(table), GridOutput::Printer, window);
        });
    };
    add(u"MenuItem12"_s, u"Drukuj :  Tabelę należności"_s, window.form().owed());
    add(u"MenuItem6"_s, u"Drukuj :  Tabelę WPŁAT"_s, window.form().paid());
}
