// The settlement cards of receivables and of payments, shown as text or printed.
#include "calculator/document_session.h"
#include "printouts/settlement_card.h"
#include "printouts/windows/printout_display.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;

static Printout cardOf(ReceivablesWindow &window, CardSide side)
{
    const QString file = QFileInfo(window.session().currentFile()).fileName();
    return _DokRN_Out(*window.result(), side, file, window.tables(), window.services().printouts)
        .printout();
}

void addSettlementCards(ReceivablesWindow &window)
{
    const struct {
        QString show;
        QString print;
        CardSide side;
    } cards[] = {{u"TMIDispKRN"_s, u"TMIPrintKRN"_s, CardSide::Receivables},
                 {u"TmiDispRozlW"_s, u"TMIPrintRozlW"_s, CardSide::Payments}};
    for (const auto &[show, print, side] : cards) {
        window.commands().setRoutine(show, [&window, side = side] {
            ShowPrintout(cardOf(window, side), window.services(), &window);
        });
        window.commands().setRoutine(print, [&window, side = side] {
            PrintPrintout(cardOf(window, side), window.services(), &window);
        });
    }
}
