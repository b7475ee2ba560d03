// "TMIDispRN", "TBtnDispRDok" and "TMIPrintRN": the settlement statement, shown as text or printed.
#include "printouts/statement.h"
#include "printouts/windows/printout_display.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"

using namespace Qt::StringLiterals;

static Printout statementOf(ReceivablesWindow &window)
{
    return _TDokumentRN(*window.result(), window.attachments().debtor, window.tables(),
                        window.services().printouts)
        .printout();
}

void addStatement(ReceivablesWindow &window)
{
    const auto show = [&window] { ShowPrintout(statementOf(window), window.services(), &window); };
    window.commands().setRoutine(u"TBtnDispRDok"_s, show);
    window.commands().setRoutine(u"TMIDispRN"_s, show);
    window.commands().setRoutine(u"TMIPrintRN"_s, [&window] {
        PrintPrintout(statementOf(window), window.services(), &window);
    });
}
