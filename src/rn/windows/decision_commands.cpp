// The decision that establishes a liability gets the settled document as its attachment, and loses
// it again. It is shown and printed with the settlement statement.
#include "rn/windows/attachment_dialogs.h"
#include "rn/windows/attachment_gate.h"
#include "rn/windows/letter_parties.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QAction>

using namespace Qt::StringLiterals;

/// As it was settled, without the rows that were left out. Its interest is charged by then, so that
/// breaks have no meaning.
static RnDocument settledPart(const Settlement &settlement)
{
    RnDocument document = settlement.document;
    std::erase_if(document.receivables, [](const Receivable &row) { return row.ZAZ; });
    std::erase_if(document.payments, [](const Payment &row) { return row.ZAZ; });
    document.breaks.clear();
    return document;
}

static void make(ReceivablesWindow &window)
{
    const QString caption = u"Decyzja ustalająca zobowiązanie - załącznik do decyzji."_s;
    if (!CanMakeAttachment(window))
        return;
    const Settlement settlement = *window.result(); // rates may change meanwhile
    if (!hasLetterParties(window, caption))
        return;
    _DecUZ decision;
    if (!EditParams(decision, settlement.date, window.services(), &window))
        return;
    decision.document = settledPart(settlement);
    window.attachments().decision = std::move(decision);
    window.attachmentsChanged();
    window.commands()[u"AcDispDecUZ"_s]->trigger();
    window.services().prompter.MsgBoxWarning(
        u"Załącznik do decyzji zostanie na stałe dołączony do dokumentu"_s,
        u"po ponownym zarejestrowniu dokumentu."_s, caption);
}

static void remove(ReceivablesWindow &window)
{
    if (!window.services().prompter.mayLose(
            u"Dokument: "_s + window.session().name(),
            u"Czy usunąć dane decyzji i załącznik do decyzji"_s,
            u"Usuwanie załącznika do decyzji ustalającej zobowiązanie."_s))
        return;
    window.attachments().decision.Clear();
    window.attachmentsChanged();
    window.KomLine().ShowInfo(u"Dane decyzji i załącznik do decyzji - zostały usunięte!"_s);
}

void addLiabilityDecision(ReceivablesWindow &window)
{
    window.commands().setRoutine(u"AcMkDUZ"_s, [&window] { make(window); });
    window.commands().setRoutine(u"AcDelDecUZ"_s, [&window] { remove(window); });
}
