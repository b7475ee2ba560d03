// The settlement statement of a debt in instalments as text, in columns.
#include "core/document_formats.h"
#include "core/text_tools.h"
#include "print/text_job.h"
#include "printouts/instalment_statement.h"
#include "printouts/text_table.h"

using namespace Qt::StringLiterals;

namespace
{

// clang-format off
const QStringList instalmentsHeader = {
    u"|   |          |       N a l e ż n o ś ć   g ł ó w n a   (zł)      |   Odsetki kapitałowe     (zł)       |  Odsetki z tytułu opóźnienia (zł)   |"_s,
    u"|Lp.|  Opis    |-----------------------------------------------------------------------------------------|-------------------------------------|"_s,
    u"|   |          |  Kwota    |Termin zapł.|  Wpłaty    | Do zapłaty  | Kwota    |    Wpłaty   | Do zapłaty | Kwota    |    Wpłaty   | Do zapłaty |"_s,
};
const QStringList paymentsHeader = {
    u"|                                           R o z l i c z e n i e   w p ł a t                                                                  |"_s,
    u"|----------------------------------------------------------------------------------------------------------------------------------------------|"_s,
    u"|   |                                         |      W p ł a t a (zł)     |                     Podział  kwoty wpłaty (zł)                     |"_s,
    u"|Lp.|       Opis  wpłaty                      |---------------------------|--------------------------------------------------------------------|"_s,
    u"|   |                                         |   Kwota     | Data wpłaty |Należn.główna|Ods.kapitał.|  Odsetki    |  R a z e m  |  Nadpłata   |"_s,
};
// clang-format on

constexpr int lineWidth = 144;
constexpr int sumLines = 3; ///< with the rules around them

struct AmountColumn {
    int column;
    int width;
};
constexpr AmountColumn instalmentColumns[InstalmentLine::amountCount] = {
    {17, 12}, {42, 12}, {55, 12}, {69, 11}, {80, 11}, {94, 11}, {107, 11}, {118, 11}, {132, 11}};
constexpr AmountColumn paymentColumns[InstalmentPaymentLine::amountCount] = {
    {48, 12}, {76, 12}, {89, 12}, {103, 12}, {117, 12}, {131, 12}};

template <size_t count>
void putAmounts(QString &line, const std::array<double, count> &amounts,
                const AmountColumn (&columns)[count])
{
    for (size_t n = 0; n < count; ++n)
        PutAtColumn(FormatKwota(amounts[n], columns[n].width), line, columns[n].column);
}

QStringList headerWithPage(const QStringList &header, const QString &name)
{
    return columnHeader(Blanks(65) + Blanks(65) + u"strona  $123"_s, name, header);
}

QString viewTitle(DebtKind kind)
{
    switch (kind) {
    case DebtKind::SN: return u"BEZPRZETARGOWA SPRZEDAŻ NIERUCHOMOŚCI"_s;
    case DebtKind::ZO: return u"ZWROT ODSZKODOWANIA"_s;
    case DebtKind::OA: return u"OPŁATA   ADIACENCKA"_s;
    default: return u"KREDYT"_s;
    }
}

QStringList pageHeader(const _TDokumentSN &card)
{
    QStringList lines = card.stamp;
    const QString indent = Blanks(card.kind == DebtKind::SN ? 13 : 23);
    lines += u"&|"_s + indent + u"KARTA ROZLICZEŃ SPŁATY:  "_s + viewTitle(card.kind);
    lines += Blanks(80) + Blanks(38) + u"Stan na dzień "_s + card.date;
    lines += u"           Dokument   : "_s + card.name;
    if (!card.debtor.isEmpty())
        lines += u"           Zobowiązany: "_s + card.debtor;
    lines += Blanks(25);
    return lines;
}

/// Longer descriptions than their column holds have a line above the amounts.
void printInstalment(_OZE &job, const InstalmentLine &row, int keepWith)
{
    constexpr int descriptionWidth = 9;
    job.Line = emptyRow(instalmentsHeader);
    PutAtColumn(QString::number(row.number).rightJustified(3), job.Line, 2);
    PutAtColumn(row.description, job.Line, 7);
    if (row.description.size() > descriptionWidth) {
        job.PrintLine(keepWith + 1);
        job.Line = emptyRow(instalmentsHeader);
    }
    PutAtColumn(row.date, job.Line, 31);
    putAmounts(job.Line, row.amounts, instalmentColumns);
    job.PrintLine(keepWith);
}

QStringList descriptionOf(const InstalmentPaymentLine &row)
{
    constexpr int descriptionWidth = 39;
    return wrapDescription(row.description, descriptionWidth);
}

void printPayment(_OZE &job, const InstalmentPaymentLine &row)
{
    const QStringList lines = descriptionOf(row);
    const QString empty = emptyRow(paymentsHeader.mid(2));
    job.Line = empty;
    PutAtColumn(QString::number(row.number).rightJustified(3), job.Line, 2);
    PutAtColumn(lines.first(), job.Line, 7);
    PutAtColumn(row.date, job.Line, 63);
    putAmounts(job.Line, row.amounts, paymentColumns);
    job.PrintLine(int(lines.size()) + sumLines - 1);
    for (const QString &line : lines.mid(1)) {
        job.Line = empty;
        PutAtColumn(line, job.Line, 7);
        job.PrintLine(1);
    }
}

template <size_t count>
void printSums(_OZE &job, const QString &text, const QStringList &header,
               const std::array<double, count> &sums, const AmountColumn (&columns)[count])
{
    job.PrintRule();
    job.Line = emptyRow(header);
    PutAtColumn(text, job.Line, 1);
    putAmounts(job.Line, sums, columns);
    job.PrintLine(2);
    job.PrintRulePart(6, 1);
}

/// Below the instalments when the first payment has room there, too. That page has its number
/// already.
void beginPayments(_OZE &job, const _TDokumentSN &card)
{
    job.ColumnHeader = headerWithPage(paymentsHeader, card.jobTitle());
    const qsizetype firstRow = descriptionOf(card.payments.front()).size() + sumLines;
    if (job.FitsOnPage(int(job.ColumnHeader.size() + firstRow))) {
        job.PrintEmptyLine();
        for (const QString &line : job.ColumnHeader.mid(1))
            job.EmitLine(line);
    } else {
        job.NewPage();
        job.PrintColumnHeader(true);
    }
}

} // namespace

QStringList _TDokumentSN::PrintText() const
{
    if (instalments.empty())
        return {};
    QStringList lines;
    _OZE job(lines, {}, lineWidth);
    job.RuleAtPageEnd = true;
    job.PageHeader = pageHeader(*this);
    job.ColumnHeader = headerWithPage(instalmentsHeader, u"Program VELT-YRT"_s);
    constexpr int summaryLines = 8;
    for (const InstalmentLine &row : instalments) {
        const bool isLast = &row == &instalments.back();
        printInstalment(job, row, isLast ? sumLines + summaryLines : 2);
        job.ColumnHeader = headerWithPage(instalmentsHeader, jobTitle()); // of the next pages
    }
    printSums(job, u"    |R a z e m |"_s, instalmentsHeader, instalmentSums, instalmentColumns);
    printSummary(job, summary);

    if (!payments.empty()) {
        beginPayments(job, *this);
        for (const InstalmentPaymentLine &row : payments)
            printPayment(job, row);
        printSums(job, u"    |                   R a z e m :           |"_s, paymentsHeader.mid(2),
                  paymentSums, paymentColumns);
    }
    job.PrintText(u" "_s, 3);
    for (const QString &note : notes)
        job.PrintText(note, 1);
    return lines;
}
