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

enum : int { NoteDate = 1, NoteNumber, PayDays };

/// What the next note of another document doesn't repeat.
static void beginAnew(_TSetP &fields)
{
    fields.SetDate(NoteDate, 0);
    fields.SetText(NoteNumber, u"NODS/"_s);
}

static _TSetP termsFields()
{
    _TSetP fields;
    fields.AddField(u"dtNODS"_s, u"Data wystawienia NOTY"_s, ValueType::DT, 10, 0, 0,
                    TextOption::NP);
    fields.AddField(u"NrNODS"_s, u"Numer/symbol     NOTY"_s, ValueType::S, 20, 0, 0, 0);
    fields.AddField(u"ldni"_s, u"Liczba dni na zapłatę"_s, ValueType::B, 2, 0, 0, TextOption::NP);
    fields.SetText(PayDays, u"7"_s);
    beginAnew(fields);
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
          u" oraz danych dłużnika (Menu: \"Załączniki\") "_s, u"  "_s})
        dialog.Help.AddText(line);
    dialog.FirstFocus = NoteNumber; // it has only its beginning
    if (dialog.exec() != QDialog::Accepted)
        return {};
    said = fields;
    return NoteTerms{fields.GetTrimText(NoteNumber), fields.GetDate(NoteDate),
                     fields.GetTrimText(PayDays)};
}

using Output = void (*)(const Printout &, const WindowServices &, QWidget *);

static void issueNote(ReceivablesWindow &window, _TSetP &said, Output output)
{
    window.KomLine().Clear();
    if (!CanMakeAttachment(window))
        return;
    const Settlement settlement = *window.result(); // rates may change meanwhile
    if (!NoteAllowed(settlement, window.services().prompter))
        return;
    const _Plt &debtor = window.attachments().debtor;
    const auto noteWith = [&](const NoteTerms &terms) {
        return InterestNote(settlement, debtor, terms, window.tables(),
                            window.services().printouts);
    };
    if (IsZeroAmount(noteWith({}).interest)) {
        window.KomLine().ShowWarning(
            u"Nie ma odsetek od kwot zapłaconych po terminie - nota nie została wystawiona"_s);
        return;
    }
    const std::optional<NoteTerms> terms = NoteParams(said, window);
    if (!terms)
        return;
    window.KomLine().ShowWarnings(doubtfulPayments(window, settlement) << missingParties(
                                      window.services(), debtor.GetName(), {.bankAccount = true}));
    output(noteWith(*terms).printout(), window.services(), &window);
}

void addInterestNote(ReceivablesWindow &window)
{
    const auto said = std::make_shared<_TSetP>(termsFields());
    QObject::connect(&window, &ReceivablesWindow::begunAnew, &window, [said] { beginAnew(*said); });
    CommandSet &commands = window.commands();
    commands.add({u"TmiDispNODS"_s, u"Wyswietl notę odsetkową"_s},
                 [&window, said] { issueNote(window, *said, ShowPrintout); });
    commands.add({u"TmiPrintNODS"_s, u"Drukuj notę odsetkową"_s},
                 [&window, said] { issueNote(window, *said, PrintPrintout); });
    commands.addTo(*window.findChild<QMenu *>(u"PopupMenuKRN"_s), u"- TmiDispNODS TmiPrintNODS");
}
