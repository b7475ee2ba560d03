// "TmiDispNODS" and "TmiPrintNODS": the interest note for what was paid too late. Its number, its
// date and the days for its payment are asked first; they are offered again for the same document.
#include "core/calendar.h"
#include "core/money.h"
#include "printouts/interest_note.h"
#include "printouts/windows/printout_display.h"
#include "rates/rate_table.h"
#include "rn/settlement.h"
#include "rn/windows/attachment_gate.h"
#include "rn/windows/letter_parties.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

using namespace Qt::StringLiterals;

static const QString title = u"Wystawianie noty odsetkowej"_s;

static _TSetP termsFields()
{
    _TSetP fields;
    fields.AddField(u"dtNODS"_s, u"Data wystawienia NOTY"_s, ValueType::DT, 10, 0, 0,
                    TextOption::NP);
    fields.AddField(u"NrNODS"_s, u"Numer/symbol     NOTY"_s, ValueType::S, 20, 0, 0, 0);
    fields.AddField(u"ldni"_s, u"Liczba dni na zapłatę"_s, ValueType::B, 2, 0, 0, TextOption::NP);
    fields.SetText(2, u"NODS/"_s);
    fields.SetText(3, u"7"_s);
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
    if (fields.GetDate(1) == 0)
        fields.SetDate(1, window.services().calendar.today());
    TFRPAR1 dialog(fields, 440, u"NOTA odsetkowa dla kwot zapłaconych."_s, window.services(),
                   &window);
    for (const QString &line :
         {u"VELT-YRT NOTA odsetkowa dla kwot zapłaconych."_s, u" "_s,
          u" Nota odsetkowa wystawiana jest po zapłaceniu należności głównych."_s,
          u" Do pełnego wystawienia noty wymagane jest wprowadzenie danych użytkownika"_s,
          u" programu jako wystawiającego notę  (Menu: Opcje/Dane użytkownika  )"_s,
          u" oraz danych dłużnika (Menu: \"Załączniki\") "_s, u" "_s, u"  "_s})
        dialog.Help.AddText(line);
    dialog.FirstFocus = 2; // the number has only its beginning
    if (dialog.exec() != QDialog::Accepted)
        return {};
    said = fields;
    return NoteTerms{fields.GetTrimText(2), fields.GetDate(1), fields.GetTrimText(3)};
}

void addInterestNote(ReceivablesWindow &window)
{
    using Issue = void (*)(const Printout &, const WindowServices &, QWidget *);
    const auto fields = std::make_shared<_TSetP>(termsFields());
    QObject::connect(&window, &ReceivablesWindow::begunAnew, &window,
                     [fields] { *fields = termsFields(); });
    const auto issuesBy = [&window, fields](Issue issue) {
        return [&window, fields, issue] {
            window.KomLine().Clear();
            if (!CanMakeAttachment(window))
                return;
            const Settlement settlement = *window.result(); // rates may change meanwhile
            const auto noteWith = [&](const NoteTerms &terms) {
                return InterestNote(settlement, window.attachments().debtor, terms, window.tables(),
                                    window.services().printouts);
            };
            if (!NoteAllowed(settlement, window.services().prompter))
                return;
            if (IsZeroAmount(noteWith({}).interest)) {
                window.KomLine().ShowWarning(
                    u"Nie ma odsetek od kwot zapłaconych po terminie - nota nie została wystawiona"_s);
                return;
            }
            if (!hasLetterParties(window, title, {.bankAccount = true}))
                return;
            if (const std::optional<NoteTerms> terms = NoteParams(*fields, window))
                issue(noteWith(*terms).printout(), window.services(), &window);
        };
    };
    window.commands().setRoutine(u"TmiDispNODS"_s, issuesBy(ShowPrintout));
    window.commands().setRoutine(u"TmiPrintNODS"_s, issuesBy(PrintPrintout));
}
