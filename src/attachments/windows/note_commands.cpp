// "TmiDispNODS" and "TmiPrintNODS": the interest note for what was paid too late. Its number, its
// date and the days for its payment are asked first; they are offered again for the same document.
#include "attachments/windows/attachment_commands.h"
#include "attachments/windows/attachment_gate.h"
#include "attachments/windows/letter_parties.h"
#include "core/calendar.h"
#include "core/money.h"
#include "printouts/interest_note.h"
#include "printouts/windows/printout_display.h"
#include "rates/rate_table.h"
#include "rn/settlement.h"
#include "rn/windows/receivables_window.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QMenu>

using namespace Qt::StringLiterals;

static const QString title = u"Wystawianie noty odsetkowej"_s;

enum : int { NoteDate = 1, NoteNumber, PayDays, NotedUntil };

static _TSetP termsFields()
{
    _TSetP fields;
    fields.AddField(u"dtNODS"_s, u"Data wystawienia NOTY"_s, ValueType::DT, 10, 0, 0,
                    TextOption::NP);
    fields.AddField(u"NrNODS"_s, u"Numer/symbol     NOTY"_s, ValueType::S, 20, 0, 0, 0);
    fields.AddField(u"ldni"_s, u"Liczba dni na zapłatę"_s, ValueType::B, 2, 0, 0, TextOption::NP);
    fields.AddField(u"dtPop"_s, u"Pomiń wpłaty do dnia"_s, ValueType::DT, 10, 0, 0, TextOption::NL);
    fields.SetText(NoteNumber, u"NODS/"_s);
    fields.SetText(PayDays, u"7"_s);
    return fields;
}

static bool NoteAllowed(const Settlement &settlement, Prompter &prompter)
{
    if (CalcCode::of(settlement.document.header.KWF).mode == AllocationMode::PrincipalFirst)
        return true;
    prompter.MsgBoxError(u"Wystawienie noty dla kwot zapłaconych możliwe jest"_s,
                         u"tylko dla sposobu rozdzielania wpłat: \"1.Należność główna\""_s, title);
    return false;
}

static bool isNumberWanted(const QString &number, Prompter &prompter)
{
    const bool isFinished = !number.isEmpty() && !number.endsWith(u'/');
    return isFinished || prompter.mayLose(u"Numer noty nie jest dokończony: \"%1\""_s.arg(number),
                                          u"Czy wystawić notę z takim numerem?"_s, title);
}

static std::optional<NoteTerms> NoteParams(_TSetP &said, ReceivablesWindow &window)
{
    _TSetP fields = said;
    if (fields.GetDate(NoteDate) == 0)
        fields.SetDate(NoteDate, window.services().calendar.today());
    TFRPAR1 dialog(fields, 440, u"NOTA odsetkowa dla kwot zapłaconych."_s, window.services(),
                   &window);
    for (const QString &line :
         {u"VELT-YRT NOTA odsetkowa dla kwot zapłaconych."_s, u" "_s,
          u" Nota odsetkowa wystawiana jest po zapłaceniu należności głównych."_s,
          u" Do pełnego wystawienia noty wymagane jest wprowadzenie danych użytkownika"_s,
          u" programu jako wystawiającego notę (główna plansza: Opcje/Dane użytkownika)"_s,
          u" oraz danych dłużnika (Menu: \"Załączniki\") "_s, u" "_s,
          u" Nota obejmuje odsetki od wszystkich wpłat po terminie, także te z poprzednich not."_s,
          u" Aby ich nie żądać ponownie, w polu \"Pomiń wpłaty do dnia\" wpisz datę ostatniej"_s,
          u" wpłaty z poprzedniej noty."_s, u"  "_s})
        dialog.Help.AddText(line);
    dialog.SetHeader(u"Nota obejmuje wszystkie wpłaty po terminie."_s);
    dialog.Panel->SetFieldHint(
        NotedUntil, u"Data ostatniej wpłaty z poprzedniej noty; puste: nie było innej noty"_s);
    dialog.FirstFocus = NoteNumber; // it has only its beginning
    dialog.Panel->OnRecordCheck = [&](_TRPar &panel) -> FieldVerdict {
        const QString number = panel.GetFieldText(NoteNumber).trimmed();
        if (isNumberWanted(number, window.services().prompter))
            return 0;
        return {FieldVerdict::AlreadyTold, NoteNumber};
    };
    if (dialog.exec() != QDialog::Accepted)
        return {};
    said = fields;
    return NoteTerms{fields.GetTrimText(NoteNumber), fields.GetDate(NoteDate),
                     fields.GetTrimText(PayDays), fields.GetDate(NotedUntil)};
}

using Output = void (*)(const Printout &, const WindowServices &, QWidget *);

static void issueNote(ReceivablesWindow &window, _TSetP &said, Output output)
{
    window.KomLine().Clear();
    if (!CanMakeAttachment(window))
        return;
    const Settlement settlement = *window.result(); // rates may change meanwhile
    const auto noteWith = [&](const NoteTerms &terms) {
        return InterestNote(settlement, window.attachments().debtor, terms, window.tables(),
                            window.services().printouts);
    };
    const auto hasInterest = [&](const InterestNote &note) {
        if (!IsZeroAmount(note.interest))
            return true;
        window.KomLine().ShowWarning(
            u"Nie ma odsetek od kwot zapłaconych po terminie - nota nie została wystawiona"_s);
        return false;
    };
    if (!NoteAllowed(settlement, window.services().prompter) || !hasInterest(noteWith({})) ||
        !hasLetterParties(window, title, {.bankAccount = true}))
        return;
    const std::optional<NoteTerms> terms = NoteParams(said, window);
    if (!terms)
        return;
    const InterestNote note = noteWith(*terms);
    if (hasInterest(note))
        output(note.printout(), window.services(), &window);
}

void addInterestNote(ReceivablesWindow &window)
{
    const auto said = std::make_shared<_TSetP>(termsFields());
    QObject::connect(&window, &ReceivablesWindow::begunAnew, &window,
                     [said] { *said = termsFields(); });
    CommandSet &commands = window.commands();
    commands.add({u"TmiDispNODS"_s, u"Wyswietl notę odsetkową"_s},
                 [&window, said] { issueNote(window, *said, ShowPrintout); });
    commands.add({u"TmiPrintNODS"_s, u"Drukuj notę odsetkową"_s},
                 [&window, said] { issueNote(window, *said, PrintPrintout); });
    commands.addTo(*window.findChild<QMenu *>(u"PopupMenuKRN"_s), u"- TmiDispNODS TmiPrintNODS");
}
