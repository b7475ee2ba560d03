#include "rn/windows/attachment_gate.h"

#include "rn/windows/receivables_window.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

using namespace Qt::StringLiterals;

bool CanMakeAttachment(ReceivablesWindow &window)
{
    const Settlement *result = window.result();
    if (!result) {
        window.KomLine().ShowWarning(u"Utworzenie/aktualizacja załącznika będzie możliwe po "
                                     "uprzednim wykonaniu operacji \"Oblicz\""_s);
        return false;
    }
    return (result->excludedReceivables == 0 && result->excludedPayments == 0) ||
           window.services().prompter.MsgBoxYesNo(
               u"Tabele zawierają wyłączone z obliczeń wiersze (znak #)."_s,
               u"Czy pomimo tego kontynuować tworzenie załącznika?"_s,
               u"Tworzenie/aktualizacja załącznika."_s);
}
