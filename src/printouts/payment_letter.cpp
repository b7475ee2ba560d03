#include "printouts/payment_letter.h"

#include "attachments/document_texts.h"
#include "attachments/reminder.h"
#include "core/document_formats.h"
#include "parties/title_creditor.h"
#include "platform/program_info.h"
#include "platform/program_params.h"
#include "printouts/template_text.h"
#include "rates/program_tables.h"
#include "rn/rn_document.h"

#include <algorithm>

using namespace Qt::StringLiterals;

/// "ustalonych decyzją GK 5/2024 z dnia 2024.03.01, według stanu na dzień 2024.05.17 :"
static QString liability(const _UPO::Summary &summary)
{
    QString text;
    if (!summary.decisionNumber.isEmpty() || summary.decisionDate != 0)
        text = u"ustalonych decyzją"_s;
    if (!summary.decisionNumber.isEmpty())
        text += u' ' + summary.decisionNumber;
    if (summary.decisionDate != 0)
        text += u" z dnia "_s + DateToText(summary.decisionDate);
    if (!text.isEmpty())
        text += u", "_s;
    return text + u"według stanu na dzień "_s + DateToText(summary.date) + u" :"_s;
}

/// A name of one line stands on the second, next to the address.
static QStringList creditorLines(const _WierzycielTW &creditor)
{
    QStringList lines;
    for (const QStringView field : {u"NazW1", u"NazW2", u"AdrW1", u"AdrW2", u"AdrW3"})
        lines += creditor.value(field);
    if (lines[1].isEmpty())
        lines.swapItemsAt(0, 1);
    return lines;
}

/// "Stawka odsetek za zwłokę w dniu 2024.05.10: 14,50 % w stosunku rocznym."
static QString rateText(const QString &interest, const ReminderRow &letter,
                        const InterestRates &rates)
{
    double rate = letter.StPrc;
    if (const auto *ofDay = rates.RateForDate(letter.dtDok); rate == 0 && ofDay)
        rate = ofDay->annual; // an older letter has kept none
    return rate == 0 ? QString()
                     : u"Stawka odsetek %1 w dniu %2: %3 % w stosunku rocznym."_s.arg(
                           interest, DateToText(letter.dtDok), FormatKwota(rate, 6).trimmed());
}

static Variables variables(const _UPO &reminder, const QString &interestName,
                           const InterestRates &rates, const _WierzycielTW &creditor,
                           const TParametryAP &printouts)
{
    const ReminderRow &first = reminder.rows.front();
    const QString creditorsDesk = creditor.value(u"kasa");
    const QString desk = creditorsDesk.isEmpty() ? printouts.CashDesk : creditorsDesk;
    const QString interest = QString(interestName).replace(u"ustawowe"_s, u"ustawowych"_s);
    return {{u"$DecU"_s, liability(reminder.CalcSummary())},
            {u"$bank1"_s, printouts.UserAccount.GetHolder()},
            {u"$bank2"_s, printouts.UserAccount.GetIBAN()},
            {u"$odsetki1"_s, interest},
            {u"$stopa1"_s, rateText(interest, first, rates)},
            {u"$dtods1"_s, first.dtDok == 0 ? QString() : DateToText(NextDay(first.dtDok))},
            {u"$kasa1"_s, desk.isEmpty() ? QString() : u"lub w kasie jednostki: "_s + desk},
            {u"$infupo1"_s, creditor.value(u"infupo1")},
            {u"$infupo2"_s, creditor.value(u"infupo2")}};
}

_TDokumentUPO::_TDokumentUPO(const _UPO &reminder, const RnHeader &document,
                             const _WierzycielTW &titleCreditor, const TPLOAG &program,
                             const TParametryAP &printouts)
    : code(reminder.code(CalcCode::of(document.KWF)))
    , isDemand(code.funds == FundMode::CP)
    , creditor(creditorLines(titleCreditor))
    , stamp(isDemand ? printouts.UserStampLines : printouts.ReminderStampLines)
    , drawnStamp(printouts.UserStampLines)
    , namesInterest(code.mode == AllocationMode::InterestFirstOverall)
    , note(programLine() + TodayStamp(program.calendar()))
{
    if (reminder.rows.empty())
        return;
    const ReminderRow &first = reminder.rows.front();
    number = first.NrDok;
    date = DateToText(first.dtDok);
    obligor = {first.Dluz, first.Adr1, first.Adr2};
    pesel = first.Pesel;

    const QString benefit = isDemand ? QString() : BenefitKindName(code.benefitKind, program);
    for (const ReminderRow &row : reminder.rows) {
        const bool isBenefit = !benefit.isEmpty() && row.Idn != u"N000KU"_s;
        rows.push_back({isBenefit ? benefit + u' ' + FormatPeriodYM(row.terZ)
                                  : row.Idn.trimmed() + u' ' + row.description(),
                        row.Kwt, DateToText(row.terZ), DateToText(row.dtOds2), row.KwtODS,
                        row.dtOds1 != 0});
        amount += row.Kwt;
        interest += row.KwtODS;
    }

    const bool interestRuns =
        code.interestKind != InterestKind::NO && std::ranges::any_of(rows, &Row::bearsInterest);
    InterestRates rates;
    if (interestRuns)
        rates = program.ratesOfDocument(code.interestKind, document.StPrc);
    const auto text = [&](const QString &name) {
        constexpr int lineWidth = 113;
        return fillTemplate(templateLines(program, name),
                            variables(reminder, interestName(), rates, titleCreditor, printouts),
                            lineWidth);
    };
    opening = text(isDemand ? u"txt_WDZ1"_s : u"txt_UPO1"_s);
    if (isDemand)
        closing = text(interestRuns || interest > 0 ? u"txt_WDZ2"_s : u"txt_WDZ3"_s);
    else
        closing = text(interestRuns ? u"txt_UPO2"_s : u"txt_UPO3"_s) + text(u"txt_UPO4"_s);
}

QString _TDokumentUPO::interestName() const
{
    return describe(code.interestKind).inLetters.toString();
}

QString _TDokumentUPO::title() const
{
    return (isDemand ? u"Wezwanie do zapłaty:"_s : u"Upomnienie:"_s) + number;
}

Printout _TDokumentUPO::printout() const
{
    return {
        .caption = isDemand ? u"Upomnienie/Wezwanie do zapłaty"_s : u"UPOMNIENIE_"_s + number,
        .lines = PrintText(),
        .drawing = {.name = title() + u' ' + obligor.value(0),
                    .rows = int(rows.size()),
                    .draw = [letter = *this](_OZE_Graphics &job) { letter.PrintGraphic(job); }}};
}
