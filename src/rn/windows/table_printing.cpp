// The tables of receivables and of payments on the screen and on paper, and the menus of all that
// can be printed of them.
#include "calculator/table_listings.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"
#include "rn/windows/rn_form.h"

#include <QAction>
#include <QCursor>
#include <QMenu>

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

namespace
{

struct PrintMenu {
    QStringView button;
    QStringView table;
    QStringView cards;
    QStringView cardsCommand;
};

constexpr PrintMenu owedMenu = {u"SBtnPrintTN", u"Drukuj :  Tabelę należności",
                                u"Drukuj  :    Kartę szczegółowych rozliczeń należności  dokumentu",
                                u"TMIPrintKRN"};
constexpr PrintMenu paidMenu = {u"SBtnPrintTW", u"Drukuj :  Tabelę wpłat",
                                u"Drukuj  :    Kartę szczegółowych rozliczeń WPŁAT  dokumentu",
                                u"TMIPrintRozlW"};

} // namespace

static void addPrintMenu(ReceivablesWindow &window, EntryTable &table, const PrintMenu &entries)
{
    window.commands().setRoutine(entries.button.toString(), [&window, &table, entries] {
        QMenu menu(&window);
        menu.addAction(entries.table.toString(), [&] {
            listTable(table, headingOf(window, table), GridOutput::Printer, window);
        });
        const auto add = [&](const QString &text, const QString &command) {
            QAction *action = window.commands()[command];
            menu.addAction(text, action, &QAction::trigger)->setEnabled(action->isEnabled());
        };
        add(u"Drukuj :   Rozliczenie dokumentu NALEŻNOŚCI-WPŁATY"_s, u"TMIPrintRN"_s);
        add(entries.cards.toString(), entries.cardsCommand.toString());
        menu.exec(QCursor::pos());
    });
}

void addTablePrinting(ReceivablesWindow &window)
{
    addTableListings(window, window.form(),
                     [&window](const EntryTable &table) { return headingOf(window, table); });
    addPrintMenu(window, window.form().owed(), owedMenu);
    addPrintMenu(window, window.form().paid(), paidMenu);
}
