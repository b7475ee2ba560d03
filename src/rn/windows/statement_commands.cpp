// The settlement statement, shown as text or printed: of the document, "TMIDispRN",
// "TBtnDispRDok" and "TMIPrintRN", and of what a decision has as its attachment, "AcDispDecUZ" and
// "AcPrintDecUZ".
#include "printouts/statement.h"
#include "printouts/windows/printout_display.h"
#include "rn/windows/changed_papers.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"

using namespace Qt::StringLiterals;

static Printout statementOf(ReceivablesWindow &window)
{
    return _TDokumentRN(*window.result(), window.attachments().debtor, window.tables(),
                        window.services().printouts)
        .printout();
}

static Printout attachmentOfDecision(ReceivablesWindow &window)
{
    tellChangesOfDecision(window);
    const _DokRN1 &document = window.attachments();
    return _TDokumentRN(document.decision, document.debtor, window.tables(),
                        window.services().printouts)
        .printout();
}

void addStatement(ReceivablesWindow &window)
{
    const auto show = [&window](Printout (*make)(ReceivablesWindow &)) {
        return [&window, make] { ShowPrintout(make(window), window.services(), &window); };
    };
    const auto print = [&window](Printout (*make)(ReceivablesWindow &)) {
        return [&window, make] { PrintPrintout(make(window), window.services(), &window); };
    };
    window.commands().setRoutine(u"TBtnDispRDok"_s, show(statementOf));
    window.commands().setRoutine(u"TMIDispRN"_s, show(statementOf));
    window.commands().setRoutine(u"TMIPrintRN"_s, print(statementOf));
    window.commands().setRoutine(u"AcDispDecUZ"_s, show(attachmentOfDecision));
    window.commands().setRoutine(u"AcPrintDecUZ"_s, print(attachmentOfDecision));
}
