#include "attachments/windows/attachment_gate.h"

#include "attachments/schedule_document.h"
#include "core/calendar.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "rates/program_tables.h"
#include "rn/markers.h"
#include "rn/result_texts.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/rn_form.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

using namespace Qt::StringLiterals;

QString paidOnlyOnInstalments(const _DokRN1 &document, PackedDate until)
{
    double sum = 0;
    for (const Payment &row : receivedOnInstalments(document.instalments, document.main))
        sum += row.dtWpl <= until ? row.kwtWpl + row.kwtWplOK : 0;
    return IsZeroAmount(sum)
               ? QString()
               : u"Na raty wpłynęło %1 zł, których nie ma w tabeli wpłat dokumentu."_s.arg(
                     amountInText(sum));
}

QString paidInPlanOnly(const Settlement &settlement)
{
    double sum = 0;
    for (const Payment &row : settlement.document.payments)
        sum += isPlanned(row) && !row.ZAZ && row.dtWpl <= settlement.date ? row.kwtWpl : 0;
    return IsZeroAmount(sum)
               ? QString()
               : u"Zaplanowane wpłaty rat (*HR) liczą się jak otrzymane: %1 zł."_s.arg(
                     amountInText(sum));
}

/// Money that its mark keeps from what is due, as when a month was paid before its day.
static double keptFromTheDebt(const Settlement &settlement)
{
    if (IsZeroAmount(sumsOf(settlement).totalDue))
        return 0;
    double sum = 0;
    for (const Payment &row : settlement.document.payments)
        sum += HasTargetMarker(row.OpisWpl) ? row.result.overpayment : 0;
    return sum;
}

QStringList leftOut(ReceivablesWindow &window, const Settlement &settlement)
{
    const _DokRN1 document = window.document();
    QStringList texts;
    if (settlement.excludedReceivables != 0 || settlement.excludedPayments != 0)
        texts += u"Tabele zawierają wyłączone z obliczeń wiersze (znak #)."_s;
    if (!window.form().TabW().takesPart())
        texts += u"Tabela wpłat jest wyłączona z obliczeń."_s;
    if (!document.breaks.empty() && !document.appliesBreaks())
        texts += u"Przerwy w naliczaniu odsetek są wyłączone z obliczeń."_s;
    if (const double sum = keptFromTheDebt(settlement); !IsZeroAmount(sum))
        texts += u"Nadpłata %1 zł z wpłat ze znacznikiem lub numerem nie zmniejsza kwoty do "
                 "zapłaty."_s.arg(amountInText(sum));
    return texts;
}

static const Settlement *currentResult(ReceivablesWindow &window)
{
    window.tables().readChanged(); // a result of rates that others have replaced is out of date
    if (!window.result())
        window.KomLine().ShowWarning(u"Utworzenie/aktualizacja załącznika będzie możliwe po "
                                     "uprzednim wykonaniu operacji \"Oblicz\""_s);
    return window.result();
}

static bool isWanted(ReceivablesWindow &window, const QStringList &texts)
{
    return texts.isEmpty() ||
           window.services().prompter.MsgBoxYesNo(
               texts.join(u'\n'), u"Czy pomimo tego kontynuować tworzenie załącznika?"_s,
               u"Tworzenie/aktualizacja załącznika."_s);
}

/// The same for a paper of that day.
static bool isWantedOn(PackedDate day, ReceivablesWindow &window, QStringList texts)
{
    const bool isAsked = day > window.services().calendar.today() && day != window.agreedDay();
    if (isAsked)
        texts += u"W polu \"Rozliczenie na\" jest dzień %1, który jeszcze nie nadszedł."_s.arg(
            DateToText(day));
    if (!isWanted(window, texts))
        return false;
    if (isAsked)
        window.agreedDay() = day;
    return true;
}

bool CanMakeAttachment(ReceivablesWindow &window)
{
    const Settlement *result = currentResult(window);
    if (!result)
        return false;
    QStringList texts = leftOut(window, *result);
    const _DokRN1 document = window.document();
    if (!document.showsInstalments)
        texts << paidOnlyOnInstalments(document, result->date) << paidInPlanOnly(*result);
    texts.removeAll(QString());
    return isWantedOn(result->date, window, texts);
}

bool CanMakeSchedule(ReceivablesWindow &window, const Settlement *other)
{
    const Settlement *result = currentResult(window);
    if (!result)
        return false;
    QStringList texts = leftOut(window, *result);
    if (other)
        texts += leftOut(window, *other);
    texts.removeDuplicates();
    return isWanted(window, texts);
}

bool isDayWanted(ReceivablesWindow &window)
{
    const auto document = window.typedDocument();
    return document && isWantedOn(document->shown().header.DtBr, window, {});
}
