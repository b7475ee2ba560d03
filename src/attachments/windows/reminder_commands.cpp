// The reminder of a document, in civil law the payment demand: made, shown, printed, delivered and
// deleted.
#include "attachments/document_texts.h"
#include "attachments/reminder_costs.h"
#include "attachments/windows/attachment_commands.h"
#include "attachments/windows/attachment_dialogs.h"
#include "attachments/windows/attachment_gate.h"
#include "attachments/windows/changed_papers.h"
#include "attachments/windows/letter_parties.h"
#include "core/money.h"
#include "parties/title_creditor.h"
#include "printouts/payment_letter.h"
#include "printouts/windows/printout_display.h"
#include "rn/calc_code.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_form.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QMenu>

using namespace Qt::StringLiterals;

namespace
{

/// For every command that shows or prints it. None when the creditor, who stands on it, cannot be
/// read, which is told.
std::optional<Printout> letterOf(ReceivablesWindow &window, const QStringList &notes = {})
{
    window.KomLine().Clear();
    window.tables().readChanged(); // with the account that the letter names
    const WindowServices &services = window.services();
    const TitleCreditor creditor = titleCreditor(services.dataPath);
    if (!services.prompter.ReportIOError(creditor.problem))
        return {};
    const _UPO &reminder = window.attachments().reminder;
    const _TDokumentUPO letter(reminder, window.document().shown().header, creditor.data,
                               window.tables(), services.printouts);
    const LetterNeeds needs{.creditor = !letter.isDemand, .bankAccount = true};
    const QString remark = window.KomLine().ShowWarnings(
        QStringList{missingParties(services, letter.obligor.value(0), needs),
                    changesSince(reminder, window)} +
        notes);
    Printout printout = letter.printout();
    printout.remark = remark;
    return printout;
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

/// As it is settled on the day that is typed for the letter.
void make(ReceivablesWindow &window)
{
    window.KomLine().Clear();
    if (!CanMakeAttachment(window))
        return;
    RnDocument debt = window.result()->document;
    const DocumentTotals totals = CalcTotals(debt);
    if (totals.principalDue + totals.interestDue + totals.costsDue <= leastAmount) {
        window.KomLine().ShowWarning(u"Nie można utworzyć załącznika - Brak zadłużenia"_s);
        return;
    }
    const CalcCode code = CalcCode::of(debt.header.KWF);
    const ReminderKind kind =
        code.funds == FundMode::CP ? ReminderKind::PaymentDemand : ReminderKind::Reminder;
    _DokRN1 &document = window.attachments();
    constexpr int longestKind = 40;
    const auto letter =
        EditParams(kind, debt.header.DtBr,
                   legalTextsOf(code.benefitKind, window.tables()).kindInLetters.left(longestKind),
                   document, window.services(), &window);
    if (!letter)
        return;
    debt.header.DtBr = letter->dtUPO;
    const auto [settlement, fault] = settleDocument(std::move(debt), window.tables());
    if (!settlement) {
        window.KomLine().ShowError(0, fault.whole());
        return;
    }
    _UPO reminder = makeReminder(*settlement, kind, *letter);
    if (!reminder.HasReminder()) {
        window.KomLine().ShowWarning(
            u"Nie ma zaległej należności głównej - pismo nie zostało utworzone"_s);
        return;
    }
    document.reminder = std::move(reminder);
    keepSource(document.sources, document.reminder, settlement->document);
    window.attachmentsChanged();
    if (const auto made = letterOf(window, doubtfulPayments(window, *settlement)))
        ShowPrintout(*made, window.services(), &window);
}

void confirmDelivery(ReceivablesWindow &window)
{
    if (!window.typedDocument() ||
        !ConfirmDelivery(window.attachments().reminder, window.services(), &window))
        return;
    window.attachmentsChanged();
    enterCosts(window);
}

bool isWanted(ReceivablesWindow &window, const QString &question)
{
    return window.services().prompter.mayLose(window.attachments().reminder.GetTitle(), question,
                                              u"Dokument: "_s + window.session().name());
}

void withdrawDelivery(ReceivablesWindow &window)
{
    _UPO &reminder = window.attachments().reminder;
    const QString date = DateToText(reminder.CalcSummary().deliveryDate);
    if (!window.typedDocument() ||
        !isWanted(window, u"Czy wycofać datę doręczenia: %1 ?"_s.arg(date)))
        return;
    window.changeRows([&reminder](RnForm &form) { form.removeReceivable(costsOf(reminder)); });
    reminder.ClearDeliveryDate();
    window.attachmentsChanged();
}

/// The costs of a delivered one are owed all the same. Documents of earlier versions lack them.
void remove(ReceivablesWindow &window)
{
    if (!window.typedDocument() || !isWanted(window, u"Czy usunąć upomnienie  ?"_s))
        return;
    const bool areEntered = enterCosts(window);
    window.attachments().reminder.Clear();
    window.attachmentsChanged();
    window.KomLine().ShowInfo(
        areEntered ? u"Upomnienie zostało usunięte, a jego koszty są w tabeli należności"_s
                   : u"Upomnienie zostało usunięte"_s);
}

} // namespace

QMenu *menuOfReminder(ReceivablesWindow &window)
{
    return window.attachments().showsInstalments ? nullptr : window.commands()[u"TMIUpo"_s]->menu();
}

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
