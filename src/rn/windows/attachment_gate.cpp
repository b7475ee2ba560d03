#include "rn/windows/attachment_gate.h"

#include "core/calendar.h"
#include "rates/program_tables.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_form.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

using namespace Qt::StringLiterals;

QStringList leftOut(ReceivablesWindow &window, const Settlement &settlement)
{
    QStringList texts;
    if (settlement.excludedReceivables != 0 || settlement.excludedPayments != 0)
        texts += u"Tabele zawierają wyłączone z obliczeń wiersze (znak #)."_s;
    if (!window.form().TabW().takesPart())
        texts += u"Tabela wpłat jest wyłączona z obliczeń."_s;
    if (const _DokRN1 document = window.document();
        !document.breaks.empty() && !document.appliesBreaks())
        texts += u"Przerwy w naliczaniu odsetek są wyłączone z obliczeń."_s;
    return texts;
}

bool CanMakeAttachment(ReceivablesWindow &window, const Settlement *other)
{
    window.tables().readChanged(); // a result of rates that others have replaced is out of date
    const Settlement *result = window.result();
    if (!result) {
        window.KomLine().ShowWarning(u"Utworzenie/aktualizacja załącznika będzie możliwe po "
                                     "uprzednim wykonaniu operacji \"Oblicz\""_s);
        return false;
    }
    QStringList texts = leftOut(window, *result);
    if (other)
        texts += leftOut(window, *other);
    texts.removeDuplicates();
    const PackedDate day = result->date;
    if (day > window.services().calendar.today() && day != window.agreedDay())
        texts += u"Dokument jest rozliczony na dzień %1, który jeszcze nie nadszedł."_s.arg(
            DateToText(day));
    if (texts.isEmpty())
        return true;
    const bool isWanted = window.services().prompter.MsgBoxYesNo(
        texts.join(u'\n'), u"Czy pomimo tego kontynuować tworzenie załącznika?"_s,
        u"Tworzenie/aktualizacja załącznika."_s);
    if (isWanted)
        window.agreedDay() = day;
    return isWanted;
}
