// The settlement statement of a debt in instalments as it is printed, on A4 in portrait.
#include "core/document_formats.h"
#include "printouts/framed_header.h"
#include "printouts/instalment_statement.h"
#include "printouts/row_blocks.h"
#include "printouts/text_line.h"

using namespace Qt::StringLiterals;

namespace
{

const QString family = u"Tahoma"_s;

const PaperFont &tableFont()
{
    static const PaperFont font(family, 7);
    return font;
}

constexpr double right = 190;
constexpr HeaderCell instalmentsHeader[] = {
    {0, 6, 0, 10, u"Lp."},
    {6, 20, 0, 10, u"Opis"},
    {20, 88, 0, 5, u"N a l e ż n o ś ć   g ł ó w n a   (zł)"},
    {20, 37, 5, 10, u"Kwota"},
    {37, 54, 5, 10, u"Termin zapł."},
    {54, 71, 5, 10, u"Wpłaty"},
    {71, 88, 5, 10, u"Do zapłaty"},
    {88, 139, 0, 5, u"Odsetki kapitałowe   (zł)"},
    {88, 105, 5, 10, u"Kwota"},
    {105, 122, 5, 10, u"Wpłaty"},
    {122, 139, 5, 10, u"Do zapłaty"},
    {139, right, 0, 5, u"Odsetki z tytułu opóźnienia   (zł)"},
    {139, 156, 5, 10, u"Kwota"},
    {156, 173, 5, 10, u"Wpłaty"},
    {173, right, 5, 10, u"Do zapłaty"},
};
constexpr HeaderCell paymentsHeader[] = {
    {0, right, 0, 4.5, u"R o z l i c z e n i e   w p ł a t"},
    {0, 6, 4.5, 13.5, u"Lp."},
    {6, 62, 4.5, 13.5, u"Opis wpłaty"},
    {62, 101, 4.5, 9, u"W p ł a t a   (zł)"},
    {62, 83, 9, 13.5, u"Kwota"},
    {83, 101, 9, 13.5, u"Data wpłaty"},
    {101, right, 4.5, 9, u"Podział kwoty wpłaty   (zł)"},
    {101, 119, 9, 13.5, u"Należn.główna"},
    {119, 137, 9, 13.5, u"Ods.kapitał."},
    {137, 154, 9, 13.5, u"Odsetki"},
    {154, 172, 9, 13.5, u"R a z e m"},
    {172, right, 9, 13.5, u"Nadpłata"},
};

template <size_t count>
struct LinePlaces {
    TextPlace description;
    TextPlace date;
    std::array<double, count> amountEnds; ///< those of their columns
    /// Where the column of descriptions is narrow, longer ones have a row above the amounts.
    double longDescriptionWidth = 0;
};
constexpr LinePlaces<InstalmentLine::amountCount> instalmentPlaces = {
    {6.6, 13}, {37, 17, centred}, {37, 71, 88, 105, 122, 139, 156, 173, right}, 180};
constexpr LinePlaces<InstalmentPaymentLine::amountCount> paymentPlaces = {
    {7, 54}, {83, 18, centred}, {83, 119, 137, 154, 172, right}};

constexpr TextPlace numberPlace = {0, 5.5, atRight};

QString numberText(int number)
{
    return number > 0 ? u"%1."_s.arg(number) : QString();
}

template <size_t count>
TextRow textsOf(const DebtLine<count> &line, const LinePlaces<count> &places)
{
    constexpr double amountWidth = 16.3;
    TextRow row(tableFont());
    row.put(numberPlace, numberText(line.number));
    row.put(places.description, line.description);
    row.put(places.date, line.date);
    for (size_t n = 0; n < count; ++n)
        row.put({places.amountEnds[n] - amountWidth - 0.4, amountWidth, atRight},
                FormatKwota12(line.amounts[n]));
    return row;
}

template <size_t count>
std::vector<BlockRow> rowsOf(const std::vector<DebtLine<count>> &lines,
                             const LinePlaces<count> &places)
{
    std::vector<BlockRow> rows;
    for (DebtLine<count> line : lines) {
        const bool fits =
            tableFont().widthOf(line.description) <= MMToDots(places.description.width);
        if (!fits && places.longDescriptionWidth > 0) {
            TextRow heading(tableFont());
            heading.put(numberPlace, numberText(line.number));
            heading.put({places.description.x, places.longDescriptionWidth}, line.description);
            rows.push_back({.fields = heading, .staysWithNext = true});
            line.number = 0;
            line.description.clear();
        }
        rows.push_back({.fields = textsOf(line, places)});
    }
    return rows;
}

void drawHeader(_OZE_Graphics &job, const _TDokumentSN &card)
{
    constexpr double left = 65;
    constexpr double labelWidth = 22;
    const PaperFont font(family, 9);
    const PaperFont large = font.resized(10).bold();
    const bool isPrice = card.kind == DebtKind::ZO;
    const QString subject = card.kind == DebtKind::SN ? u"bezprzetargowej sprzedaży nieruchomości"_s
                            : card.kind == DebtKind::ZO ? u"zwrotu odszkodowania"_s
                            : card.kind == DebtKind::OA ? u"opłaty adiacenckiej"_s
                                                        : QString();

    const double top = job.GetYMM();
    drawStamp(job, card.stamp, 0, left - 5);
    const double stampEnd = job.GetYMM();
    drawLine(job, top,
             TextLine(left)
                 .addCell(card.kind == DebtKind::KK ? u"Karta rozliczeń spłaty kredytu"_s
                          : isPrice ? u"Karta rozliczeń spłaty rozłożonego na raty"_s
                                    : u"Karta rozliczeń spłaty rozłożonej na raty"_s,
                          large, 82)
                 .add(u"Stan na dzień: "_s, font)
                 .add(card.date, font.bold(), 2));
    if (!subject.isEmpty())
        drawLine(job, job.GetYMM(), TextLine(left).add(subject, large));
    if (!card.warning.isEmpty())
        drawLine(job, job.GetYMM(), TextLine(left).add(card.warning, font.resized(6)));
    const double valueWidth = job.TableWidth - left - labelWidth - 2;
    drawLine(job, job.GetYMM() + 2,
             TextLine(left)
                 .addCell(u"dokument :"_s, font, labelWidth)
                 .addCell(card.name, font.bold(), valueWidth, 2));
    if (!card.debtor.isEmpty())
        drawLine(job, job.GetYMM(),
                 TextLine(left)
                     .addCell(u"zobowiązany :"_s, font, labelWidth)
                     .addCell(card.debtor, large, valueWidth, 2));
    job.SetYMM(std::max(job.GetYMM(), stampEnd) + 5);
}

BlockTable instalmentsTable(_OZE_Graphics &job, const _TDokumentSN &card)
{
    const auto drawTableSums = [&] {
        drawSums(job, textsOf({.description = u"Razem:"_s, .amounts = card.instalmentSums},
                              instalmentPlaces));
        drawSummary(job, card.summary, 20);
    };
    return {[&job] { drawFramedHeader(job, instalmentsHeader, tableFont()); },
            rowsOf(card.instalments, instalmentPlaces), drawTableSums};
}

BlockTable paymentsTable(_OZE_Graphics &job, const _TDokumentSN &card)
{
    const auto drawTableSums = [&] {
        TextRow sums = textsOf({.amounts = card.paymentSums}, paymentPlaces);
        sums.put({7, 54, atRight}, u"R a z e m :"_s);
        drawSums(job, sums);
    };
    return {[&job] { drawSecondHeader(job, paymentsHeader, tableFont()); },
            rowsOf(card.payments, paymentPlaces), drawTableSums};
}

} // namespace

void _TDokumentSN::PrintGraphic(_OZE_Graphics &job) const
{
    if (instalments.empty())
        return;
    std::vector<BlockTable> tables{instalmentsTable(job, *this)};
    if (!payments.empty())
        tables.push_back(paymentsTable(job, *this));
    const auto drawEnd = [&] {
        job.SkipY(2);
        drawNotes(job, notes);
    };
    job.TableTitle = pageTitle;
    printTables(
        job, [&] { drawHeader(job, *this); }, tables, drawEnd);
}
