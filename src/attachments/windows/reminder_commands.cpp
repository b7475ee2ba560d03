// The reminder of a document, in civil law the payment demand: made, shown, printed, delivered and
// deleted.
#include "attachments/document_texts.h"
#include "attachments/reminder_costs.h"
#include "attachments/windows/attachment_commands.h"
#include "attachments/windows/attachment_dialogs.h"
#include "attachments/windows/attachment_gate.h"
#include "attachments/windows/changed_papers.h"
#include "attachments/windows/letter_parties.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "parties/title_creditor.h"
#include "printouts/payment_letter.h"
#include "printouts/windows/printout_display.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/overdue.h"
#include "rn/windows/receivables_window.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <algorithm>
#include <utility>

using namespace Qt::StringLiterals;

namespace
{

CalcCode codeOf(ReceivablesWindow &window)
{
    return CalcCode::of(window.document().shown().header.KWF);
}

ReminderKind kindOf(const CalcCode &code)
{
    return code.funds == FundMode::CP ? ReminderKind::PaymentDemand : ReminderKind::Reminder;
}

/// For every command that shows or prints it. None when the creditor, who stands on it, cannot be
/// read, which is told.
std::optional<Printout> letterOf(ReceivablesWindow &window)
{
    const TitleCreditor creditor = titleCreditor(window.services().dataPath);
    if (!window.services().prompter.ReportIOError(creditor.problem))
        return {};
    tellChangesOfReminder(window);
    return _TDokumentUPO(window.attachments().reminder, window.document().shown().header,
                         creditor.data, window.tables(), window.services().printouts)
        .printout();
}

void show(ReceivablesWindow &window)
{
    if (const auto letter = letterOf(window))
        ShowPrintout(*letter, window.services(), &window);
}

void print(ReceivablesWindow &window)
{
    if (const auto letter = letterOf(window))
        PrintPrintout(*letter, window.services(), &window);
}

void make(ReceivablesWindow &window)
{
    window.KomLine().Clear();
    if (!CanMakeAttachment(window))
        return;
    const Settlement settlement = *window.result(); // rates may change meanwhile
    const DocumentTotals totals = CalcTotals(settlement.document);
    if (totals.principalDue + totals.interestDue + totals.costsDue <= leastAmount) {
        window.KomLine().ShowWarning(u"Nie można utworzyć załącznika - Brak zadłużenia"_s);
        return;
    }
    if (std::ranges::none_of(settlement.document.receivables, [&](const Receivable &row) {
            return isOverdue(row, settlement.date);
        })) {
        window.KomLine().ShowWarning(
            u"Nie ma zaległej należności głównej - pismo nie zostało utworzone"_s);
        return;
    }
    const CalcCode code = codeOf(window);
    const ReminderKind kind = kindOf(code);
    const bool isReminder = kind == ReminderKind::Reminder;
    const QString caption =
        isReminder ? u"Tworzenie upomnienia."_s : u"Tworzenie wezwania do zapłaty."_s;
    if (!hasLetterParties(window, caption, {.creditor = isReminder, .bankAccount = true}))
        return;
    _DokRN1 &document = window.attachments();
    constexpr int longestKind = 40;
    const auto letter =
        EditParams(kind,
                   {settlement.date,
                    legalTextsOf(code.benefitKind, window.tables()).kindInLetters.left(longestKind),
                    notDemanded(settlement, kind), document.schedule.demandWarning()},
                   document.debtor, document.decision, window.services(), &window);
    if (!letter)
        return;
    _UPO reminder = makeReminder(settlement, kind, *letter);
    if (!reminder.hasRoom()) {
        window.KomLine().ShowError(0, u"Pismo nie pomieści kwoty od miliarda złotych - nie "
                                      "zostało utworzone"_s);
        return;
    }
    document.reminder = std::move(reminder);
    keepSource(document.sources, document.reminder, settlement.document);
    window.attachmentsChanged();
    show(window);
}

/// Settled again when it was.
void showReceivables(ReceivablesWindow &window, const ReceivablesWindow::Typed &document)
{
    const bool wasSettled = window.result();
    window.showChanged(document);
    if (wasSettled)
        window.SBtnObliczClick();
}

/// They are due from the delivery on. Whoever pays all that the reminder asks has overpaid, unless
/// they are one of the receivables.
void offerToEnterCosts(ReceivablesWindow &window, ReceivablesWindow::Typed document)
{
    const std::optional<Receivable> costs = missingCosts(document.main, document.reminder);
    if (!costs ||
        !window.services().prompter.MsgBoxYesNo(
            u"Od dnia doręczenia należne są koszty upomnienia: %1 zł."_s.arg(
                amountInText(costs->kwtN)),
            u"Czy wpisać je do tabeli należności ?"_s, u"Potwierdzenie doręczenia upomnienia."_s))
        return;
    document.main.receivables.push_back(*costs);
    showReceivables(window, document);
}

/// They are due from the delivery on: another day brings them back with its own date.
void offerToTakeCostsOut(ReceivablesWindow &window, ReceivablesWindow::Typed document,
                         const _UPO &reminder, const QString &caption)
{
    std::vector<Receivable> &rows = document.main.receivables;
    const auto costs = findCosts(document.main, reminder);
    if (reminder.costs() == 0 || costs == rows.end() ||
        !window.services().prompter.mayLose(
            u"W tabeli należności są koszty upomnienia: %1 zł, z terminem zapłaty %2."_s.arg(
                amountInText(costs->kwtN), DateToText(costs->TerZ)),
            u"Czy je stamtąd usunąć ?"_s, caption))
        return;
    rows.erase(costs);
    showReceivables(window, document);
}

void confirmDelivery(ReceivablesWindow &window)
{
    auto document = window.typedDocument();
    if (!document || !ConfirmDelivery(document->reminder, window.services(), &window))
        return;
    window.attachments().reminder = document->reminder;
    window.attachmentsChanged();
    offerToEnterCosts(window, *std::move(document));
}

bool isWanted(ReceivablesWindow &window, const QString &question)
{
    return window.services().prompter.mayLose(window.attachments().reminder.GetTitle(), question,
                                              u"Dokument: "_s + window.session().name());
}

void withdrawDelivery(ReceivablesWindow &window)
{
    auto document = window.typedDocument();
    if (!document)
        return;
    const QString date = DateToText(document->reminder.CalcSummary().deliveryDate);
    if (!isWanted(window, u"Czy wycofać datę doręczenia: %1 ?"_s.arg(date)))
        return;
    document->reminder.ClearDeliveryDate();
    window.attachments().reminder = document->reminder;
    window.attachmentsChanged();
    const _UPO &reminder = window.attachments().reminder;
    offerToTakeCostsOut(window, *std::move(document), reminder,
                        u"Wycofanie potwierdzenia doręczenia"_s);
}

void remove(ReceivablesWindow &window)
{
    auto document = window.typedDocument();
    if (!document || !isWanted(window, u"Czy usunąć upomnienie  ?"_s))
        return;
    const _UPO removed = std::exchange(document->reminder, {});
    window.attachments().reminder.Clear();
    window.attachmentsChanged();
    if (removed.IsDelivered())
        offerToTakeCostsOut(window, *std::move(document), removed, u"Usuwanie upomnienia"_s);
    window.KomLine().ShowInfo(u"Upomnienie zostało usunięte"_s);
}

} // namespace

void addReminder(ReceivablesWindow &window, QMenu &attachments)
{
    addCommand(window, {u"TBtnUPO"_s, u"Upomnienie"_s, u"Pokaż upomnienie"_s}, show);
    addCommand(window, {u"ACMkUPO"_s, u"Utwórz upomnienie"_s}, make);
    addCommand(window, {u"ACDispUPO"_s, u"Pokaż upomnienie"_s}, show);
    addCommand(window, {u"AcPrintUPO"_s, u"Drukuj upomnienie"_s}, print);
    addCommand(window, {u"AcPotwUPO"_s, u"Potwierdź doręczenie upomnienia"_s}, confirmDelivery);
    addCommand(window, {u"AcDelPotwUPO"_s, u"Wycofaj potwierdzenie doręczenia upomnienia"_s},
               withdrawDelivery);
    addCommand(window, {u"AcDelUpo"_s, u"Usuń upomnienie"_s}, remove);
    window.addHelp({u"TMIUpoHelp"_s, u"Pomoc"_s, u"HelpUPO"_s});
    window.commands().addSubMenu(attachments, u"TMIUpo"_s, u"UPOMNIENIE"_s,
                                 u"ACMkUPO ACDispUPO AcPrintUPO - AcPotwUPO AcDelPotwUPO - "
                                 "AcDelUpo - TMIWierzycielTW TMIUpoHelp");
}
