#include "attachments/windows/attachment_gate.h"

#include "attachments/reminder_costs.h"
#include "attachments/schedule_document.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "rates/program_tables.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_form.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

using namespace Qt::StringLiterals;

bool CanMakeAttachment(ReceivablesWindow &window)
{
    window.tables().readChanged(); // a result of rates that others have replaced is out of date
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

bool enterCosts(ReceivablesWindow &window)
{
    _UPO &reminder = window.attachments().reminder;
    RnDocument main = window.document().main;
    if (!enterCosts(main, reminder))
        return false;
    window.changeRows([&reminder](RnForm &form) { form.addReceivable(costsOf(reminder)); });
    window.KomLine().ShowInfo(u"Koszty upomnienia są teraz w tabeli należności"_s);
    return true;
}

/// Money that has paid instalments and no debt.
static QString paidOnlyOnInstalments(const _DokRN1 &document, PackedDate until)
{
    double sum = 0;
    for (const Payment &row : receivedOnInstalments(document.instalments, document.main))
        sum += row.dtWpl <= until ? row.kwtWpl + row.kwtWplOK : 0;
    return IsZeroAmount(sum)
               ? QString()
               : u"Na raty wpłynęło %1 zł, których nie ma w tabeli wpłat dokumentu"_s.arg(
                     amountInText(sum));
}

static QString paidInPlanOnly(const Settlement &settlement)
{
    double sum = 0;
    for (const Payment &row : settlement.document.payments)
        sum += isPlanned(row) && !row.ZAZ && row.dtWpl <= settlement.date ? row.kwtWpl : 0;
    return IsZeroAmount(sum) ? QString()
                             : u"Zaplanowane wpłaty rat (*HR) liczą się jak otrzymane: %1 zł"_s.arg(
                                   amountInText(sum));
}

QStringList doubtfulPayments(ReceivablesWindow &window, const Settlement &settlement)
{
    QStringList texts;
    if (EntryTable &paid = window.form().TabW(); !paid.takesPart() && !paid.grid().IsEmpty())
        texts += u"Tabela wpłat jest wyłączona z obliczeń"_s;
    if (!CalcCode::of(settlement.document.header.KWF).schedule)
        texts << paidOnlyOnInstalments(window.document(), settlement.date)
              << paidInPlanOnly(settlement);
    texts.removeAll(QString());
    return texts;
}
