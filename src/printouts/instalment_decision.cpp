// The decision that grants instalments.
#include "attachments/schedule.h"
#include "core/document_formats.h"
#include "core/text_tools.h"
#include "parties/debtor.h"
#include "platform/program_params.h"
#include "print/text_job.h"
#include "printouts/amount_texts.h"
#include "printouts/instalment_papers.h"
#include "printouts/template_text.h"
#include "rn/rn_document.h"

using namespace Qt::StringLiterals;

_TDokumentHR::_TDokumentHR(const _HR &schedule, const _Plt &obligor, const RnHeader &header,
                           const TPLOAG &program, const TParametryAP &printouts, bool areOtherCosts)
    : schedule_(schedule)
    , code_(CalcCode::of(header.KWF))
    , agreedRate_(header.StPrc)
    , program_(program)
    , printouts_(printouts)
    , areOtherCosts_(areOtherCosts)
    , obligor_({obligor.GetName(), obligor.GetCityLine(), obligor.GetStreetLine()})
{
}

/// "3 raty płatne"
static QString countOfInstalments(int count)
{
    const int unit = count % 10;
    const bool areFew = unit >= 2 && unit <= 4 && (count < 5 || (count >= 22 && count <= 54));
    return QString::number(count) + (count == 1 ? u" ratę płatną"_s
                                     : areFew   ? u" raty płatne"_s
                                                : u" rat płatnych"_s);
}

/// What isn't known is left out.
static QString numberAndDate(const QString &number, PackedDate date)
{
    return (number.isEmpty() ? QString() : u"Nr: "_s + number) +
           (date == 0 ? QString() : u" z dnia "_s + DateToText(date));
}

/// The act on help for persons entitled to alimony is for its debtors alone. Others have provisions
/// of their own, which the user fills in.
static QStringList textBefore(const TPLOAG &program, const CalcCode &code)
{
    const QStringList text = templateLines(program, u"txt_HR1"_s);
    constexpr int provision = 3; // lines
    return code.benefitKind == BenefitKind::DAFA
               ? text
               : templateLines(program, u"txt_HR1_PP"_s) + text.mid(provision);
}

QStringList _TDokumentHR::PrintDecyzjaText() const
{
    if (!schedule_.HasRows())
        return {};
    constexpr int lineWidth = 97;
    const InstalmentDecision &decision = schedule_.decision;
    const ScheduleTerms &terms = schedule_.terms;
    const double owed = terms.KwtNG + terms.OdsP + terms.KwtKU;
    const QString costs = (areOtherCosts_ ? u"w tym koszty: "_s : u"w tym koszty upomnienia: "_s) +
                          FormatKwotaZl(terms.KwtKU, 12).trimmed();
    const QString ruling = numberAndDate(decision.NrDecUZ, decision.DtDecUZ).trimmed();
    const auto filled = [&](QStringList text) {
        if (ruling.isEmpty()) // declared debts have none
            text.replaceInStrings(u" ustalonego decyzją  $decUZ"_s, QString());
        const Variables variables = {{u"$dtWniosku"_s, DateToText(decision.DtWnHR)},
                                     {u"$dtPSZ"_s, DateToText(terms.DtPSZ)},
                                     {u"$decUZ"_s, ruling},
                                     {u"$kwota"_s, FormatKwotaZl(owed, 12).trimmed()},
                                     {u"$wTymKoszty"_s, terms.KwtKU == 0 ? QString() : costs},
                                     {u"$lRat"_s, countOfInstalments(int(schedule_.rows.size()))},
                                     {u"$bank1"_s, printouts_.UserAccount.GetHolder()},
                                     {u"$bank2"_s, printouts_.UserAccount.GetIBAN()}};
        return fillTemplate(text, variables, lineWidth);
    };

    QStringList lines;
    _OZE job(lines, {}, lineWidth);
    constexpr int stampLines = 5;
    for (int n = 0; n < stampLines; ++n)
        job.PageHeader += printouts_.UserStampLines.value(n);
    const QString enlarged = u"&|"_s + Blanks(11);
    job.PageHeader += {enlarged,
                       enlarged + u"D E C Y Z J A    Nr: "_s + decision.NrDecHR,
                       enlarged + u"z dnia: "_s + DateToText(decision.DtDecHR),
                       {},
                       {}};

    constexpr int boxWidth = 50;
    const QString margin = Blanks(36);
    const auto boxLine = [&](const QString &content) {
        for (const QString &line : wrapDescription(content, boxWidth - 2))
            job.PageHeader += margin + u"| "_s + line.leftJustified(boxWidth - 1) + u'|';
    };
    job.PageHeader += margin + u' ' + u"----- Wnioskodawca "_s.leftJustified(boxWidth, u'-');
    boxLine({});
    for (const QString &line : obligor_)
        boxLine(line);
    boxLine({});
    boxLine(u"Wniosek "_s + numberAndDate(decision.NrWnHR, decision.DtWnHR));
    boxLine(u"o rozłożenie spłaty zadłużenia na raty."_s);
    job.PageHeader += margin + u' ' + QString(boxWidth, u'-');
    job.PageHeader += templateText(filled(textBefore(program_, code_)), {});

    job.AddHeaderLine({});
    PrintTemplate(job, filled(templateLines(program_, u"txt_HR2"_s)));
    return lines;
}
