// The decision that establishes a liability gets the settled document as its attachment, which is
// shown and printed as a settlement statement, and loses it again.
#include "attachments/windows/attachment_commands.h"
#include "attachments/windows/attachment_dialogs.h"
#include "attachments/windows/attachment_gate.h"
#include "attachments/windows/changed_papers.h"
#include "attachments/windows/letter_parties.h"
#include "printouts/statement.h"
#include "printouts/windows/printout_display.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_command_state.h"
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

static Printout attachmentOf(ReceivablesWindow &window, const QStringList &notes = {})
{
    window.tables().readChanged(); // with the stamp
    const _DokRN1 &document = window.attachments();
    const QString remark = window.KomLine().ShowWarnings(
        QStringList{missingParties(window.services(), document.debtor.GetName()),
                    changesSince(document.decision, window)} +
        notes);
    Printout printout = _TDokumentRN(document.decision, document.debtor, window.tables(),
                                     window.services().printouts)
                            .printout();
    printout.remark = remark;
    return printout;
}

static void show(ReceivablesWindow &window)
{
    ShowPrintout(attachmentOf(window), window.services(), &window);
}

static void print(ReceivablesWindow &window)
{
    PrintPrintout(attachmentOf(window), window.services(), &window);
}

static void make(ReceivablesWindow &window)
{
    const QString caption = u"Decyzja ustalająca zobowiązanie - załącznik do decyzji."_s;
    if (!CanMakeAttachment(window))
        return;
    const Settlement settlement = *window.result(); // rates may change meanwhile
    _DecUZ decision;
    if (!EditParams(decision, settlement.date, window.services(), &window))
        return;
    decision.document = settledPart(settlement);
    window.attachments().decision = std::move(decision);
    window.attachmentsChanged();
    ShowPrintout(attachmentOf(window, doubtfulPayments(window, settlement)), window.services(),
                 &window);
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

/// Civil law knows no such decision; there the button shows the note.
static void showDecisionOrNote(ReceivablesWindow &window)
{
    const bool isCivil = window.situation().code.funds == FundMode::CP;
    window.commands()[isCivil ? u"TmiDispNODS"_s : u"AcDispDecUZ"_s]->trigger();
}

void addLiabilityDecision(ReceivablesWindow &window, QMenu &attachments)
{
    addCommand(window, {u"TBtnDec"_s, u"Decyzja"_s}, showDecisionOrNote);
    addCommand(window,
               {u"AcMkDUZ"_s, u"Utwórz załacznik do decyzji:  \"Udokumentowanie zobowiązania\""_s},
               make);
    addCommand(window, {u"AcDispDecUZ"_s, u"Pokaż załącznik do decyzji"_s}, show);
    addCommand(window, {u"AcPrintDecUZ"_s, u"Drukuj załącznik do decyzji"_s}, print);
    addCommand(window, {u"AcDelDecUZ"_s, u"Usuń załącznik do decyzji"_s}, remove);
    window.commands().addSubMenu(attachments, u"TMIDecUZ"_s, window.situation().decision,
                                 u"AcMkDUZ AcDispDecUZ AcPrintDecUZ - AcDelDecUZ");
}
