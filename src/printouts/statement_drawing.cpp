// The settlement statement as it is printed, on A4 in portrait.
#include "printouts/framed_header.h"
#include "printouts/row_blocks.h"
#include "printouts/statement.h"
#include "printouts/text_line.h"

using namespace Qt::StringLiterals;

namespace
{

const QString family = u"Tahoma"_s;

constexpr double lastColumn = 190;
constexpr HeaderCell receivablesHeader[] = {
    {0, 7, 0, 9, u"Lp."},
    {7, 57, 0, 9, u"Symbol / rodzaj należności"},
    {57, 134, 0, 4.5, u"N A L E Ż N O Ś C I   (zł)"},
    {57, 76, 4.5, 9, u"Kwota"},
    {76, 95, 4.5, 9, u"Termin zapł."},
    {95, 114, 4.5, 9, u"Wpłaty"},
    {114, 134, 4.5, 9, u"Do zapłaty"},
    {134, lastColumn, 0, 4.5, u"Odsetki z tytułu opóźnienia (zł)"},
    {134, 153, 4.5, 9, u"Kwota"},
    {153, 172, 4.5, 9, u"Wpłaty"},
    {172, lastColumn, 4.5, 9, u"Do zapłaty"},
};
constexpr HeaderCell paymentsHeader[] = {
    {0, lastColumn, 0, 4.5, u"R o z l i c z e n i e   w p ł a t"},
    {0, 7, 4.5, 13.5, u"Lp."},
    {7, 57, 4.5, 13.5, u"Opis wpłaty"},
    {57, 95, 4.5, 9, u"W p ł a t a   (zł)"},
    {57, 76, 9, 13.5, u"Kwota"},
    {76, 95, 9, 13.5, u"Data wpł."},
    {95, lastColumn, 4.5, 9, u"Podział kwoty wpłaty   (zł)"},
    {95, 114, 9, 13.5, u"Nal.główna"},
    {114, 134, 9, 13.5, u"Koszty"},
    {134, 153, 9, 13.5, u"Odsetki"},
    {153, 172, 9, 13.5, u"R a z e m"},
    {172, lastColumn, 9, 13.5, u"Nadpłata"},
};

constexpr TextPlace number = {0, 6, atRight};
constexpr TextPlace description = {7, 49};
constexpr TextPlace date = {76, 18, centred};
constexpr TextPlace amounts[StatementRow::amountCount] = {
    {57, 18, atRight},  {95, 18, atRight},  {114, 18, atRight},
    {133, 18, atRight}, {152, 18, atRight}, {171, 18, atRight},
};

const PaperFont &tableFont()
{
    static const PaperFont font(family, 8);
    return font;
}

void putAmounts(TextRow &texts, const StatementRow &row)
{
    for (int n = 0; n < StatementRow::amountCount; ++n)
        texts.put(amounts[n], row.amountText(n));
}

std::vector<BlockRow> rowsOf(const StatementTable &table)
{
    std::vector<BlockRow> rows;
    for (const StatementRow &row : table.rows) {
        TextRow texts(tableFont());
        texts.put(number, row.number == 0 ? u"- -"_s : u"%1."_s.arg(row.number));
        texts.put(description, row.description);
        texts.put(date, row.date);
        putAmounts(texts, row);
        rows.push_back({.fields = texts});
    }
    return rows;
}

/// The text above the tables, which most documents don't have.
void drawLegend(_OZE_Graphics &job, const QStringList &lines)
{
    if (lines.join(QString()).trimmed().isEmpty())
        return;
    job.SkipY(3.5);
    for (const QString &line : lines)
        job.PrintLineAt(line, 0, PaperFont(family, 9));
}

void drawHeader(_OZE_Graphics &job, const _TDokumentRN &statement)
{
    constexpr double stampStep = 4;
    constexpr double left = 65;
    const PaperFont small(family, 9);
    const PaperFont large(family, 10);

    const double stampWidth = drawStamp(job, statement.stamp);
    double top = stampStep * double(statement.stamp.size() + 1);
    if (!statement.decisionDate.isEmpty()) {
        drawLine(job, 10,
                 TextLine(std::max(left, stampWidth + 5))
                     .add(u"Załącznik do decyzji:"_s, small)
                     .add(statement.decisionNumber, small.bold(), 1)
                     .add(u"z dnia:"_s, small, 1)
                     .add(statement.decisionDate, small.bold(), 1));
        top = std::max(top, job.GetYMM() + 2); // the stamp may be short
    }
    drawLine(job, top,
             TextLine(left)
                 .add(u"ROZLICZENIE NALEŻNOŚCI"_s, large.bold())
                 .add(u"wg stanu na dzień: "_s, small, 25)
                 .add(statement.date, small.bold(), 2));

    // Both labels end with their colons below each other.
    constexpr double labelWidth = 17;
    constexpr double gap = 2;
    const double valueWidth = job.TableWidth - left - labelWidth - gap;
    drawLine(job, top + 6.3,
             TextLine(left)
                 .addCell(u"Dokument :"_s, small, labelWidth, 0, u"~~Dokument"_s)
                 .addCell(statement.title, small.bold(), valueWidth, gap));
    const QString obligor = statement.obligor();
    const bool fits = large.bold().widthOf(obligor) <= MMToDots(valueWidth);
    drawLine(job, job.GetYMM() + 0.2,
             TextLine(left)
                 .addCell(u"Dłużnik :"_s, small, labelWidth, 0, u"~~Zobowiązany"_s)
                 .addCell(fits ? obligor : statement.obligorName + u'~' + statement.obligorAddress,
                          large.bold(), valueWidth, gap));
    drawLegend(job, statement.header);
    job.SkipY(4);
}

BlockTable tableOf(_OZE_Graphics &job, const StatementTable &table,
                   std::span<const HeaderCell> header, const StatementSummary &summary)
{
    const auto drawTableSums = [&] {
        TextRow sums(tableFont());
        sums.put({description.x, description.width, atRight}, u"R a z e m :  "_s);
        putAmounts(sums, {.amounts = table.sums});
        drawSums(job, sums);
        drawSummary(job, summary, 40);
    };
    return {[&job, header] { drawFramedHeader(job, header, tableFont()); }, rowsOf(table),
            drawTableSums};
}

} // namespace

void _TDokumentRN::PrintGraphic(_OZE_Graphics &job) const
{
    if (isEmpty) {
        job.SkipY(5);
        job.PrintLineAt(u"Brak należności do rozliczenia !!!"_s, 0, job.DefaultFont);
        return;
    }
    std::vector<BlockTable> tables{
        tableOf(job, receivables, receivablesHeader, receivablesSummary)};
    if (!payments.rows.empty()) {
        tables.push_back(tableOf(job, payments, paymentsHeader, paymentsSummary));
        tables.back().drawHeader = [&job] { drawSecondHeader(job, paymentsHeader, tableFont()); };
    }
    const auto drawEnd = [&] {
        job.SkipY(3.5);
        drawNotes(job, notes);
    };
    constexpr int room = 100; // an address that has none is left out, not cut
    job.TableTitle = u"Dłużnik: "_s + (obligor().size() > room ? obligorName : obligor());
    printTables(
        job, [&] { drawHeader(job, *this); }, tables, drawEnd);
}
