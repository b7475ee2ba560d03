// "TmiDispNODS" and "TmiPrintNODS": the interest note for what was paid too late. Its number, its
// date and the days for its payment are asked first; they are offered again for the same document.
#include "attachments/windows/attachment_commands.h"
#include "attachments/windows/attachment_gate.h"
#include "attachments/windows/letter_parties.h"
#include "core/calendar.h"
#include "printouts/interest_note.h"
#include "printouts/windows/printout_display.h"
#include "rates/program_tables.h"
#include "rn/settlement.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_command_state.h"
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
    fields.AddField(u"dtNODS"_s, u"Data wystawienia NOTY"_s, ValueType::DT, 10, 0, 0, 0);
    fields.AddField(u"NrNODS"_s, u"Numer/symbol     NOTY"_s, ValueType::S, 20, 0, 0, 0);
    fields.AddField(u"ldni"_s, u"Liczba dni na zapłatę"_s, ValueType::B, 2, 0, 0, 0);
    fields.SetText(PayDays, u"7"_s);
    beginAnew(fields);
    return fields;
}

/// Only where payments were for principal alone, with interest to follow. None when there can't be
/// a note, which is told.
static const Settlement *settledForNote(ReceivablesWindow &window)
{
    if (window.situation().code.mode != AllocationMode::PrincipalFirst) {
        window.services().prompter.MsgBoxError(
            u"Wystawienie noty dla kwot zapłaconych możliwe jest"_s,
            u"tylko dla sposobu rozdzielania wpłat: \"1.Należność główna\""_s, title);
        return nullptr;
    }
    window.tables().readChanged();
    if (!window.result())
        window.KomLine().ShowWarning(title + u" jest możliwe po wykonaniu operacji \"Oblicz\""_s);
    return window.result();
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
    const Settlement *result = settledForNote(window);
    if (!result)
        return;
    const Settlement settlement = *result; // rates may change meanwhile
    const std::optional<NoteTerms> terms = NoteParams(said, window);
    if (!terms)
        return;
    const _Plt &debtor = window.attachments().debtor;
    const QString remark = window.KomLine().ShowWarnings(
        QStringList{missingParties(window.services(), debtor.GetName(), {.bankAccount = true})} +
        doubtfulPayments(window, settlement));
    Printout note =
        InterestNote(settlement, debtor, *terms, window.tables(), window.services().printouts)
            .printout();
    note.remark = remark;
    output(note, window.services(), &window);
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
