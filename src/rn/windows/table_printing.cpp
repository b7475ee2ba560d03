// The tables of receivables and of payments on the screen and on paper.
#include "calculator/table_listings.h"
#include "rn/calc_code.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"
#include "rn/windows/rn_form.h"

using namespace Qt::StringLiterals;

static QString columnsOf(const EntryTable &table, bool isPaid, bool hasShares)
{
    const auto used = [&table](const QString &column) {
        return table.hasValues(column) ? column : QString();
    };
    if (isPaid)
        return hasShares
                   ? u"kwtWpl dtWpl OpisWpl kwtWplOK kwtZwrt dtZwrt OpisZwrt kwtWplNG "
                     "kwtWplOds kwtWplNPB kwtWplRozl kwtWplNad kwtWpl1 kwtWpl2 kwtWpl3"_s
                   : u"kwtWpl dtWpl %1 %2 %3 kwtWplNG kwtWplOds %4 kwtWplRozl kwtWplNad"_s.arg(
                         used(u"OpisWpl"_s), used(u"kwtWplOK"_s), used(u"kwtZwrt"_s),
                         used(u"kwtWplNPB"_s));
    return u"kwtN TerZ %1 OdsP kwt9 kwt10 kwt1 kwt2 kwt3 kwt4 kwt5 kwt6 kwt7 kwt8 kwt11 kwt12 "
           "kwt13"_s.arg(used(u"OpisN"_s));
}

static GridListing listingOf(ReceivablesWindow &window, const EntryTable &table)
{
    const _DokRN1 document = window.document();
    const RnHeader &header = document.shown().header;
    const bool isPaid = &table == &window.form().paid();
    const ResultLines results = window.result() ? window.resultLines() : ResultLines();
    const QString what = isPaid                      ? u"Rozliczenie wpłat"_s
                         : document.showsInstalments ? u"Rozliczenie harmonogramu spłat."_s
                                                     : u"Rozliczenie należności"_s;
    return {.header = u"VELT-YRT    %1 * %2 na dzień: %3"_s.arg(window.TbOds().name(), what,
                                                                DateToText(header.DtBr)),
            .title =
                u"Dokument: %1  %2"_s
                    .arg(header.NazDok.trimmed(), (isPaid ? results.paid : results.whole).trimmed())
                    .trimmed(),
            .fields = columnsOf(table, isPaid, CalcCode::of(header.KWF).funds == FundMode::FA)};
}

void addTablePrinting(ReceivablesWindow &window)
{
    const auto listing = [&window](const EntryTable &table) { return listingOf(window, table); };
    addTableListings(window, window.form(), listing);
    const auto add = [&](const QString &name, const QString &text, EntryTable &table) {
        window.commands().add({.name = name, .text = text}, [&window, &table, listing] {
            listTable(table, listing(table), GridOutput::Printer, window);
        });
    };
    add(u"MenuItem12"_s, u"Drukuj :  Tabelę należności"_s, window.form().owed());
    add(u"MenuItem6"_s, u"Drukuj :  Tabelę WPŁAT"_s, window.form().paid());
}
