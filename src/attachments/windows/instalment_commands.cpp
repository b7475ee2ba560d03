// Repayment in instalments: the schedule of a document is made, corrected, shown, printed and
// deleted, and so is the decision that grants it.
#include "attachments/reminder_costs.h"
#include "attachments/schedule_document.h"
#include "attachments/windows/attachment_commands.h"
#include "attachments/windows/attachment_gate.h"
#include "attachments/windows/changed_papers.h"
#include "attachments/windows/letter_parties.h"
#include "attachments/windows/schedule_dialogs.h"
#include "calculator/command_menu.h"
#include "core/calendar.h"
#include "printouts/instalment_papers.h"
#include "printouts/windows/printout_display.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_command_state.h"
#include "rn/windows/rn_form.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QMenu>

#include <memory>

using namespace Qt::StringLiterals;

namespace
{

constexpr int leftMargin = 6;

ScheduleOwner ownerOf(ReceivablesWindow &window)
{
    return {window.services(), &window};
}

_tabela_odsetek ratesOf(ReceivablesWindow &window, const RnDocument &document)
{
    return window.tables().ratesOfDocument(CalcCode::of(document.header.KWF).interestKind,
                                           document.header.StPrc);
}

// --- The schedule

/// A schedule repays what the table of receivables says. Documents of earlier versions don't have
/// the costs of a delivered reminder there: they are entered, which is told with the schedule.
Settlement enterReminderCosts(_DokRN1 &document, const Settlement &settled, QStringList &notes)
{
    const Settlement owed = withReminderCosts(settled, document.reminder); // they are entered once
    if (enterCosts(document.main, document.reminder))
        notes += u"Koszty upomnienia są teraz w tabeli należności"_s;
    return owed;
}

/// Its instalments become a document of their own, which is shown from then on.
void make(ReceivablesWindow &window)
{
    if (!CanMakeAttachment(window))
        return;
    auto document = window.typedDocument();
    if (!document)
        return;
    QStringList notes;
    const Settlement settled = enterReminderCosts(*document, *window.result(), notes);
    const ScheduledDebt debt{settled.document, settled.terms.rates};
    const auto schedule = offerSchedule(debt, window.session().name(), ownerOf(window));
    if (!schedule)
        return;
    document->schedule = *schedule;
    keepSource(document->sources, *schedule, debt.document);
    document->instalments = scheduleDocument(*schedule, debt.document, debt.rates);
    document->showsInstalments = true;
    notes += doubtfulPayments(window, settled);
    window.showChanged(*document);
    window.KomLine().ShowWarnings(notes);
}

/// What the main document owes after all that has come in, but for the payments that were entered
/// with the instalments, too. None when it can't be settled, which is told.
std::optional<ScheduledDebt> debtToCorrect(ReceivablesWindow &window, _DokRN1 &document,
                                           QStringList &notes)
{
    RnDocument main = document.main;
    if (!HasData(main)) { // the instalments were typed, and say it themselves
        main.header = document.instalments.header;
        main.breaks = document.instalments.breaks;
        return ScheduledDebt{main, ratesOf(window, main)};
    }
    if (!window.form().TabW().takesPart())
        main.payments.clear();
    main.header.DtBr = std::max(main.header.DtBr, window.services().calendar.today());
    const SettledDocument present =
        settleDocument(withoutPaymentsOf(main, document.instalments), window.tables());
    if (!present.settlement) {
        window.KomLine().ShowError(0, present.fault.whole());
        return {};
    }
    const Settlement settled = enterReminderCosts(document, *present.settlement, notes);
    return ScheduledDebt{settled.document, settled.terms.rates};
}

/// Also where the main document is shown. Instalments that may have been typed since are checked
/// and sorted by "OBLICZ" first.
void correct(ReceivablesWindow &window)
{
    window.tables().readChanged();
    auto document = window.typedDocument();
    if (!document)
        return;
    if (document->showsInstalments && !window.result()) {
        window.KomLine().ShowWarning(
            u"Utworzenie harmonogramu jest możliwe po wykonaniu operacji \"Oblicz\""_s);
        return;
    }
    if (!HasData(document->instalments))
        document->instalments =
            scheduleDocument(document->schedule, document->main, ratesOf(window, document->main));
    document->showsInstalments = true;
    QStringList notes;
    const auto debt = debtToCorrect(window, *document, notes);
    if (!debt)
        return;
    sortByDates(document->instalments);
    const auto schedule = offerCorrectedSchedule(document->schedule, document->instalments, *debt,
                                                 window.session().name(), ownerOf(window));
    if (!schedule)
        return;
    document->schedule = *schedule;
    keepSource(document->sources, *schedule, debt->document);
    std::vector<Payment> paid = std::move(document->instalments.payments);
    document->instalments = scheduleDocument(*schedule, debt->document, debt->rates);
    std::ranges::move(document->instalments.payments, std::back_inserter(paid)); // entered since
    document->instalments.payments = std::move(paid);
    window.showChanged(*document);
    window.KomLine().ShowWarnings(notes);
}

/// Money that was received on instalments stays in the document.
void remove(ReceivablesWindow &window)
{
    auto document = window.typedDocument();
    if (!document)
        return;
    const _DokRN1 before = *document;
    if (document->schedule.HasDecHR()) {
        window.KomLine().ShowError(
            0, u"Usunięcie harmonogramu wymaga wcześniejszego usunięcia decyzji."_s);
        return;
    }
    if (!window.services().prompter.mayLose(u"Dokument: "_s + window.session().name(),
                                            u"Czy usunąć harmonogram?"_s,
                                            u"Usuwanie harmonogramu spłat zadłużenia"_s))
        return;
    const std::vector<Payment> received =
        receivedOnInstalments(document->instalments, document->main);
    std::ranges::copy(received, std::back_inserter(document->main.payments));
    document->schedule.Clear();
    document->instalments = {};
    document->showsInstalments = false;
    if (before.showsInstalments || document->main != before.main) {
        window.showChanged(*document);
    } else {
        window.attachments().schedule.Clear();
        window.attachments().instalments = {};
        window.attachmentsChanged();
    }
    window.KomLine().ShowInfo(
        received.empty() ? u"Harmonogram został usunięty"_s
                         : u"Harmonogram został usunięty, a wpłaty rat są w tabeli wpłat"_s);
}

/// Of instalments that were typed the settlement says what is due on their days.
std::vector<Payment> plannedPayments(ReceivablesWindow &window, const _DokRN1 &document)
{
    if (document.schedule.HasRows())
        return instalmentPayments(document.schedule);
    RnDocument unpaid = document.instalments;
    unpaid.payments.clear();
    const SettledDocument settled = settleDocument(std::move(unpaid), window.tables());
    if (settled.settlement)
        return instalmentPayments(settled.settlement->document);
    window.KomLine().ShowError(0, settled.fault.whole());
    return {};
}

void enterPayments(ReceivablesWindow &window)
{
    window.tables().readChanged();
    auto document = window.typedDocument();
    if (!document)
        return;
    std::vector<Payment> planned = plannedPayments(window, *document);
    std::vector<Payment> &payments = document->shown().payments;
    if (planned.empty() ||
        (!payments.empty() && !window.services().prompter.MsgBoxYesNo(
                                  u"Tabela wpłat zawiera dane."_s, u"Czy dopisać wpłaty rat ?"_s,
                                  u"Wpłaty RAT --> TABELA WPŁAT"_s)))
        return;
    std::ranges::move(planned, std::back_inserter(payments));
    window.showChanged(*document);
}

/// Without a document the user types the debt. What he has typed is proposed the next time.
void makeForNoDocument(ReceivablesWindow &window, TypedTerms &typed)
{
    window.tables().readChanged();
    _HR schedule;
    const _tabela_odsetek &rates = window.TbOds();
    RnDocument none;
    none.header.KWF = window.situation().code.text(); // interest on taxes has its own rule
    MakeSchedule(schedule, typed, {none, rates},
                 rates.kind() == InterestKind::NO ? QString() : rates.name(), ownerOf(window));
}

// --- On paper

/// For every command that shows or prints a paper. Returns what it has told.
QString tellRemarks(ReceivablesWindow &window, const LetterNeeds &needs = {})
{
    window.tables().readChanged(); // with the account and the stamp
    const _DokRN1 &document = window.attachments();
    return window.KomLine().ShowWarnings(
        {missingParties(window.services(), document.debtor.GetName(), needs),
         changesSince(document.schedule, window)});
}

/// They tell the interest that the instalments bear, whatever the window charges by now.
_TDokumentHR papersOf(ReceivablesWindow &window)
{
    const _DokRN1 &document = window.attachments();
    const RnDocument &granted =
        HasData(document.instalments) ? document.instalments : document.main;
    return {document.schedule,           document.debtor,       granted.header, window.tables(),
            window.services().printouts, hasOtherCosts(granted)};
}

/// What the user has changed or selected is printed as he sees it: on paper each page has a header.
void show(ReceivablesWindow &window)
{
    const QString remark = tellRemarks(window);
    const _TDokumentHR papers = papersOf(window);
    const auto print = [&papers](const DocPrintRequest &request) {
        if (request.edited || request.isSelection)
            return PrintShownText(request);
        papers.PrintHarmonogram(request.job);
        return false;
    };
    const PackedDate day = window.attachments().schedule.DtHR;
    ShowPrintableDoc(window.services(), &window,
                     {.lines = papers.PrintHarmonogramText(),
                      .caption = u"Harmonogram spłaty w ratach"_s,
                      .print = print,
                      .leftMargin = leftMargin,
                      .fileName = u"Harmonogram %1 %2"_s.arg(papers.obligorName(), DateToText(day)),
                      .remark = remark});
}

void print(ReceivablesWindow &window)
{
    WindowPrintUi ui(window.services(), &window);
    _OZE job(ui, {}, 0);
    job.SetLeftMargin(leftMargin);
    tellRemarks(window);
    papersOf(window).PrintHarmonogram(job);
}

void showDecision(ReceivablesWindow &window)
{
    const QString remark = tellRemarks(window, {.bankAccount = true});
    const _TDokumentHR papers = papersOf(window);
    const PackedDate day = window.attachments().schedule.decision.DtDecHR;
    ShowPrintableDoc(
        window.services(), &window,
        {.lines = papers.PrintDecyzjaText(),
         .caption = u"Decyzja_raty"_s,
         .leftMargin = leftMargin,
         .fileName = u"Decyzja_raty %1 %2"_s.arg(papers.obligorName(), DateToText(day)),
         .remark = remark});
}

// --- The decision

void makeDecision(ReceivablesWindow &window)
{
    window.KomLine().Clear();
    const QString caption = u"Tworzenie decyzji - Rozłożenia spłaty na raty"_s;
    _DokRN1 &document = window.attachments();
    if (!MakeDecision(document.schedule, document.decision, ownerOf(window)))
        return;
    window.attachmentsChanged();
    window.services().prompter.MsgBoxWarning(u"Decyzja zostanie na stałe dołączona do dokumentu"_s,
                                             u"po ponownym zarejestrowniu dokumentu."_s, caption);
}

void removeDecision(ReceivablesWindow &window)
{
    _HR &schedule = window.attachments().schedule;
    if (!window.services().prompter.mayLose(
            u"Czy usunąć decyzję: %1 ?"_s.arg(schedule.decision.NrDecHR), {},
            u"Usuwanie decyzji - Rozłożenia spłaty na raty."_s))
        return;
    schedule.DeleteDecision();
    window.attachmentsChanged();
    window.KomLine().ShowInfo(u" Usunięto decyzję rozłożenia spłaty na raty."_s);
}

/// It stays when it has closed: Qt goes on with it when the chosen command has ended.
QMenu *menuOfShown(ReceivablesWindow &window)
{
    const QString name = u"PopMenuKorHR"_s;
    auto *menu = window.findChild<QMenu *>(name);
    if (!menu) {
        menu = new QMenu(&window);
        menu->setObjectName(name);
        window.commands().addTo(*menu, u"AcKorHR AcDispHR AcPrintHR - TMIInsWplHR - AcDelHR - "
                                       u"TMiDecHR");
    }
    return menu;
}

void showOrOfferMenu(ReceivablesWindow &window)
{
    if (window.attachments().showsInstalments)
        popUp(*menuOfShown(window), *window.commands()[u"TBtnHR"_s]);
    else
        show(window);
}

} // namespace

QMenu *menuOfSchedule(ReceivablesWindow &window)
{
    return window.attachments().showsInstalments ? menuOfShown(window)
                                                 : window.commands()[u"TMIRaty"_s]->menu();
}

void addInstalments(ReceivablesWindow &window, QMenu &attachments)
{
    CommandSet &commands = window.commands();
    addCommand(window, {u"TBtnHR"_s, u"Harmonogram"_s, u"Pokaż harmonogram spłat zadłużenia"_s},
               showOrOfferMenu);
    commands.add({u"TMIHRNonComplet"_s, u"Harmonogram niekompletny"_s});
    addCommand(window, {u"AcMkHR"_s, u"Utwórz harmonogram spłaty zadłużenia na raty"_s}, make);
    addCommand(
        window,
        {.name = u"AcKorHR"_s, .text = u"Korekta harmonogramu"_s, .keys = Qt::CTRL | Qt::Key_H},
        correct);
    addCommand(window, {u"AcEditHR"_s, u"Przełącz na \"Dokument HARMONOGRAM\""_s},
               [](ReceivablesWindow &shown) { shown.showInstalments(true); });
    addCommand(window, {u"AcDispHR"_s, u"Pokaż harmonogram spłat zadłużenia"_s}, show);
    addCommand(window, {u"AcPrintHR"_s, u"Drukuj harmonogram"_s}, print);
    addCommand(window, {u"TMIInsWplHR"_s, u"Wprowadź do TABELI WPŁAT  wplaty wg harmonogramu"_s},
               enterPayments);
    addCommand(window, {u"AcDelHR"_s, u"Usuń harmonogram"_s}, remove);
    QMenu *schedule = commands.addSubMenu(
        attachments, u"TMIRaty"_s, u"HARMONOGRAM spłaty zadłużenia"_s,
        u"TMIHRNonComplet AcMkHR AcKorHR AcEditHR AcDispHR AcPrintHR - TMIInsWplHR - AcDelHR");

    addCommand(window, {u"AcMkDecHR"_s, u"Utwórz decyzję  rozłożenia spłaty na raty"_s},
               makeDecision);
    addCommand(window, {u"AcEditDecHR"_s, u"Edycja tekstu decyzji"_s}, showDecision);
    addCommand(window, {u"AcDelDecHR"_s, u"Usuń decyzję "_s}, removeDecision);
    commands.addSubMenu(*schedule, u"TMiDecHR"_s, u"Decyzja rozłożenia spłaty zadłużenia na raty"_s,
                        u"AcMkDecHR AcEditDecHR - AcDelDecHR");

    const auto typed = std::make_shared<TypedTerms>();
    commands.add({u"TmiAHR"_s, u"Automatyczne tworzenie harmonogramu spłat zadłużenia "_s},
                 [&window, typed] { makeForNoDocument(window, *typed); });
    commands.addTo(window.tools(), u"TmiAHR");
}
