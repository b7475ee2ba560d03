// The repayment schedule as the attachment of the decision that grants it.
#include "attachments/schedule.h"
#include "core/document_formats.h"
#include "core/text_tools.h"
#include "platform/program_params.h"
#include "print/text_job.h"
#include "printouts/amount_texts.h"
#include "printouts/instalment_papers.h"
#include "printouts/text_table.h"

using namespace Qt::StringLiterals;

// clang-format off
static const QStringList header = {
    u"|   |     Data    |--------------| Kwota spłaty | Kwota spłaty | Odsetki  od   |                          |"_s,
    u"|Lp.| wpłaty raty | Kwota  raty  | należności   |   odsetek    | spłaty należn.|       U w a g i          |"_s,
    u"|   |             |----- zł -----|   głównej    | początkowych |  głównej      |                          |"_s};
static const QStringList headerWithCosts = {
    u"|   |     Data    |--------------| Kwota spłaty | Kwota spłaty | Odsetki  od   |Kwota spłaty|             |"_s,
    u"|Lp.| wpłaty raty | Kwota  raty  |  należności  |   odsetek    | spłaty należn.|   kosztów  | U w a g i   |"_s,
    u"|   |             |----- zł -----|   głównej    | początkowych |  głównej      | upomnienia |             |"_s};
static const QString sumLine =
    u"    |  R a z e m: |              |              |              |               |  "_s;
static const QString sumLineWithCosts =
    u"    |  R a z e m: |              |              |              |               |             |  "_s;
// clang-format on

static void putAmounts(QString &line, const _HR::Instalment &row, bool hasCosts)
{
    PutAtColumn(FormatKwota(row.kwtR, 12), line, 21);
    PutAtColumn(FormatKwota(row.RNG, 12), line, 35);
    PutAtColumn(FormatKwota(row.ROdsP, 12), line, 50);
    PutAtColumn(FormatKwota(row.ROds, 12), line, 65);
    if (hasCosts)
        PutAtColumn(FormatKwota(row.RKU, 11), line, 81);
}

/// The obligor and his application on the left, what he repays on the right. Instalments that were
/// settled with their document don't tell the interest that was due before from what accrues later,
/// but the terms do.
QStringList _TDokumentHR::summary() const
{
    constexpr int leftWidth = 47;
    constexpr int rightWidth = 56;
    const _HR::Instalment sums = schedule_.CalcSummary();
    const ScheduleTerms &terms = schedule_.terms;
    const double owed = terms.KwtNG + terms.OdsP + terms.KwtKU;
    const InstalmentDecision &decision = schedule_.decision;
    const bool hasApplication = decision.DtWnHR != 0;
    // The codes KL and RW mean each other's rates.
    const InterestKind interest =
        ratesOfDocumentKind(code_.interestKind).value_or(code_.interestKind);

    QStringList left;
    for (const QString &line : obligor_)
        left += wrapDescription(line, leftWidth - 3);
    left += {{},
             hasApplication ? u"Wniosek o rozłożenie spłaty zadłuzenia"_s
                            : u"Decyzja o rozłożeniu spłaty zadłuzenia"_s,
             u"na raty z dnia: "_s + DateToText(hasApplication ? decision.DtWnHR : terms.DtPSZ)};

    QStringList right = {u"Okres spłaty  zadłużenia:   "_s + schedule_.GetPeriodText()};
    const auto addAmount = [&](const QString &label, double amount) {
        right += label.leftJustified(39) + FormatKwotaZl(amount, 12);
    };
    addAmount(u"Kwota zadłużenia na pocz.okresu spłaty:"_s, owed);
    addAmount(u"  - w tym należność główna  :"_s, terms.KwtNG);
    addAmount(u"  - w tym odsetki początkowe:"_s, terms.OdsP);
    if (terms.KwtKU != 0)
        addAmount(areOtherCosts_ ? u"  - w tym koszty            :"_s
                                 : u"  - w tym koszty upomnienia :"_s,
                  terms.KwtKU);
    right += u"Liczba  rat   :    %1"_s.arg(schedule_.rows.size(), 6);
    if (interest != InterestKind::NO) {
        right += wrapDescription(u"Oprocentowanie: "_s + interestOnPaper(interest, agreedRate_),
                                 rightWidth - 1);
        addAmount(u"Planowane odsetki za okres spłaty:"_s, sums.kwtR - owed);
    }
    addAmount(u"Planowana łączna kwota do zapłaty:"_s, sums.kwtR);

    const QString rule = u' ' + QString(leftWidth, u'-') + Blanks(3) + QString(rightWidth, u'-');
    QStringList lines = {rule};
    for (qsizetype n = 0; n < std::max(left.size(), right.size()); ++n)
        lines += u"|  %1| | %2|"_s.arg(left.value(n).leftJustified(leftWidth - 2),
                                       right.value(n).leftJustified(rightWidth - 1));
    return lines + QStringList{rule};
}

QStringList _TDokumentHR::columns() const
{
    if (schedule_.CalcSummary().RKU == 0)
        return header;
    QStringList lines = headerWithCosts;
    if (areOtherCosts_)
        lines.last().replace(u"upomnienia"_s, Blanks(10));
    return lines;
}

QString _TDokumentHR::title() const
{
    return u"Harmonogram spłaty zadłużenia Nr %1"_s.arg(schedule_.NrHR);
}

/// Later pages are named after the schedule.
void _TDokumentHR::setColumnHeader(_OZE &job, const QString &name) const
{
    job.ColumnHeader = columnHeader(Blanks(45) + Blanks(50) + u"strona  $123"_s, name, columns());
}

void _TDokumentHR::setHeaders(_OZE &job) const
{
    constexpr int stampLines = 4;
    for (int n = 0; n < stampLines; ++n)
        job.PageHeader += printouts_.UserStampLines.value(n);
    const InstalmentDecision &decision = schedule_.decision;
    job.PageHeader += schedule_.HasDecHR()
                          ? Blanks(38) + u"Załącznik Nr 1 do decyzji %1 z dnia %2"_s.arg(
                                             decision.NrDecHR, DateToText(decision.DtDecHR))
                          : QString();
    job.PageHeader += {{}, u"&|"_s + Blanks(7) + title(), {}};
    job.PageHeader += summary() + QStringList{{}};
    job.LineWidth = int(columns().first().size());
    setColumnHeader(job, {});
}

void _TDokumentHR::printInstalments(_OZE &job, Pages pages) const
{
    const _HR::Instalment sums = schedule_.CalcSummary();
    const bool hasCosts = sums.RKU != 0;
    int number = 0;
    for (const _HR::Instalment &row : schedule_.rows) {
        const bool isLast = ++number == int(schedule_.rows.size());
        if (number > 1) {
            setColumnHeader(job, title());
            if (pages == Pages::One)
                job.LineNo = 2;
        }
        job.Line = emptyRow(columns());
        PutAtColumn(u"%1"_s.arg(number, 2), job.Line, 2);
        PutAtColumn(DateToText(row.TerZR), job.Line, 7);
        putAmounts(job.Line, row, hasCosts);
        constexpr int sumLines = 5;
        if (!job.PrintLine(isLast ? sumLines : 2))
            return;
        job.PrintRule();
    }
    job.Line = hasCosts ? sumLineWithCosts : sumLine;
    putAmounts(job.Line, sums, hasCosts);
    job.PrintLine(2);
    job.PrintRulePart(5, hasCosts ? 14 : 28);
}

QStringList _TDokumentHR::PrintHarmonogramText() const
{
    QStringList lines;
    if (schedule_.HasRows()) {
        _OZE job(lines, {}, 0);
        setHeaders(job);
        printInstalments(job, Pages::One);
    }
    return lines;
}

bool _TDokumentHR::PrintHarmonogram(_OZE &job) const
{
    setHeaders(job);
    job.SetFontStyle(TextStyle::Bold);
    if (!schedule_.HasRows() ||
        !job.BeginPrint(u"Harmonogram "_s + obligorName(), 2 * int(schedule_.rows.size())))
        return false;
    printInstalments(job, Pages::AsManyAsNeeded);
    return job.Done();
}
