#include "rn/result_texts.h"

#include "core/document_formats.h"
#include "core/result_sums.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/overdue.h"
#include "rn/receivable_kind.h"

#include <algorithm>

using namespace Qt::StringLiterals;

/// What is told of marks that hold no date, or hardly one.
static std::set<QString> wrongDatesOf(const RnDocument &document)
{
    std::set<QString> errors;
    for (const Receivable &row : document.receivables) {
        if (!row.ZAZ)
            errors.insert({GetDateMarker(row.OpisN, 0).error, GetDateMarker(row.OpisODP, 0).error});
    }
    for (const Payment &row : document.payments) {
        if (!row.ZAZ)
            errors.insert(
                {GetDateMarker(row.OpisWpl, 0).error, GetDateMarker(row.OpisZwrt, 0).error});
    }
    errors.erase(QString());
    return errors;
}

ResultSums sumsOf(const Settlement &settlement)
{
    const auto &[header, receivables, payments, breaks] = settlement.document;
    return {.principalDue = sumOf(receivables, &ReceivableResult::principalDue),
            .interestDue = sumOf(receivables, &ReceivableResult::interestDue),
            .totalDue = sumOf(receivables, &ReceivableResult::totalDue),
            .settled = sumOf(payments, &PaymentResult::settled),
            .interestPaid = sumOf(payments, &PaymentResult::interest),
            .overpayment = sumOf(payments, &PaymentResult::overpayment),
            .hasBreaks = !breaks.empty(),
            .missingNumbers = settlement.missingNumbers,
            .ignoredMarks = settlement.ignoredMarks,
            .wrongDates = wrongDatesOf(settlement.document),
            .later = settlement.later,
            .withoutRate = settlement.withoutRate};
}

QString doubtsOf(const ResultSums &sums)
{
    QString text = sums.withoutRate.text();
    for (const int number : sums.missingNumbers)
        text += u"   Brak należności <#%1>"_s.arg(number);
    for (const QString &mark : sums.ignoredMarks)
        text += u"   Ten sposób zaliczania wpłat pomija "_s + mark;
    for (const QString &error : sums.wrongDates)
        text += u"   "_s + error;
    if (sums.ignoresBreaks)
        text += u"   Przerwy wyłączone"_s;
    return text;
}

QString lateInstalments(const Settlement &settlement, PackedDate day)
{
    const RnDocument &settled = settlement.document;
    const CalcCode code = CalcCode::of(settled.header.KWF);
    const auto isLate = [day](const Receivable &row) {
        return isOverdue(row, day) && IsKindInterestBearing(row.kpr);
    };
    return code.schedule && code.interestKind != InterestKind::NO &&
                   std::ranges::any_of(settled.receivables, isLate)
               ? u"   Dokument pokazuje raty, więc od zaległych rat nie liczą się odsetki po ich "
                 "terminie"_s
               : QString();
}

ResultTexts resultTexts(const ResultSums &sums)
{
    ResultTexts texts;
    texts.receivables = u"Do zapłaty: %1 zł   "_s.arg(amountInText(sums.totalDue));
    texts.whole = texts.receivables;
    if (!IsZeroAmount(sums.interestDue)) {
        const QString interest = amountInText(sums.interestDue);
        texts.whole += u" (w tym:  nal.główne: %1 zł ,  %2odsetki: %3 zł)"_s.arg(
            amountInText(sums.principalDue), sums.hasBreaks ? u"(-)"_s : QString(), interest);
        texts.receivables += u" (w tym odsetki: %1 zł)"_s.arg(interest);
    }
    texts.payments = u" Rozliczone wpłaty: %1 zł   "_s.arg(amountInText(sums.settled));
    if (!IsZeroAmount(sums.interestPaid))
        texts.payments += u" (w tym odsetki: %1 zł)"_s.arg(amountInText(sums.interestPaid));
    if (sums.overpayment > leastAmount)
        texts.whole += u"   Nadpłata:%1 zł"_s.arg(FormatKwota12(sums.overpayment));
    texts.told = texts.whole + sums.later.text() + doubtsOf(sums);
    return texts;
}
