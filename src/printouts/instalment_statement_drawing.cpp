// The settlement card of a debt in instalments as it is printed, on A4 in portrait.
#include "core/document_formats.h"
#include "printouts/amount_texts.h"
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

/// Where a column ends, for amounts, which stand at the right of it.
constexpr double instalmentAmounts[InstalmentLine::amountCount] = {37,  71,  88,  105, 122,
                                                                   139, 156, 173, 190};
constexpr double paymentAmounts[InstalmentPaymentLine::amountCount] = {83, 119, 137, 154, 172, 190};
constexpr double amountWidth = 16.3;

void put(_TSetP &row, const QString &text, const char16_t *caption, double x, double width)
{
    addText(row, text, tableFont(), QString::fromUtf16(caption), {.X = x, .MaxW = width});
}

template <size_t count>
void putAmounts(_TSetP &row, const std::array<double, count> &amounts, const double (&ends)[count])
{
    for (size_t n = 0; n < count; ++n)
        put(row, FormatKwota12(amounts[n]), u"Kwota<", ends[n] - amountWidth - 0.4, amountWidth);
}

_TSetP fieldsOf(const InstalmentLine &line)
{
    _TSetP row = _TSetP::CreateForPrint();
    if (line.number > 0)
        put(row, u"%1."_s.arg(line.number), u"Lp.<", 0, 5.5);
    put(row, line.description, u"Opis", 6.6, 13);
    put(row, line.dueDate, u">Termin zapł.<", 37, 17);
    putAmounts(row, line.amounts, instalmentAmounts);
    return row;
}

_TSetP fieldsOf(const InstalmentPaymentLine &line)
{
    _TSetP row = _TSetP::CreateForPrint();
    if (line.number > 0)
        put(row, u"%1."_s.arg(line.number), u"Lp.<", 0, 5.5);
    put(row, line.description, line.number > 0 ? u"Opis" : u"Opis<", 7, 54);
    put(row, line.date, u">Data wpł.<", 83, 18);
    putAmounts(row, line.amounts, paymentAmounts);
    return row;
}

template <typename Line>
std::vector<BlockRow> rowsOf(const std::vector<Line> &lines)
{
    std::vector<BlockRow> rows;
    for (const Line &line : lines)
        rows.push_back({.fields = fieldsOf(line)});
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
    drawLine(job, job.GetYMM(),
             TextLine(left)
                 .addCell(u"zobowiązany :"_s, font, labelWidth)
                 .addCell(card.debtor, large, valueWidth, 2));
    job.SetYMM(std::max(job.GetYMM(), stampEnd) + 5);
}

void drawSummary(_OZE_Graphics &job, const _TDokumentSN &card)
{
    constexpr double left = 20;
    const QString basis = card.interestOnInstalments
                              ? u"(liczone od rat)"_s
                              : u"(liczone od niespłaconej części należności głównej)"_s;
    const struct {
        QString label;
        double amount;
        QString remark = {};
    } lines[] = {
        {u"Kwota łączna do zapłaty:"_s, card.totalDue()},
        {u"w tym: należność główna:"_s, card.principalDue()},
        {u"odsetki kapitałowe:"_s, card.capitalInterestDue(), basis},
        {u"odsetki ustawowe:"_s, card.lateInterestDue()},
    };
    job.SkipY(4);
    for (const auto &[label, amount, remark] : lines) {
        const bool isTotal = &label == &lines[0].label;
        const PaperFont font(family, isTotal ? 9 : 8);
        TextLine line(left);
        line.addCell(label, font, 40, 0, u"Suma<"_s)
            .addCell(FormatKwotaZl(amount, 13), font.bold(), 24, 2, u"Kwota<"_s);
        if (!remark.isEmpty())
            line.add(remark, font, 4);
        job.DrawRow(line.fields());
        if (isTotal) {
            job.DrawRule(RuleKind::Hair, left, 66);
            job.SkipY(0.6);
        }
    }
}

} // namespace

void _TDokumentSN::PrintGraphic(_OZE_Graphics &job) const
{
    if (instalments.empty())
        return;
    const auto drawNotes = [&] {
        job.SkipY(2);
        for (const QString &note : notes) {
            job.PrintSmallNote(note);
            job.SkipY(2);
        }
    };
    const auto drawSums = [&](const _TSetP &sums) {
        job.DrawRule(RuleKind::Heavy);
        job.DrawRow(sums);
        job.DrawRule(RuleKind::Heavy);
    };
    job.TableTitle = u"Zobowiązany: "_s + debtor;
    job.OnDocHeader = [&] { drawHeader(job, *this); };
    job.OnColumnHeader = [&] { drawFramedHeader(job, instalmentsHeader, tableFont()); };
    const bool isWhole = printBlocks(job, rowsOf(instalments), [&] {
        drawSums(fieldsOf({.description = u"Razem:"_s, .amounts = instalmentSums}));
        drawSummary(job, *this);
        if (payments.empty())
            drawNotes();
    });
    if (isWhole && !payments.empty()) {
        const std::vector<BlockRow> rows = rowsOf(payments);
        const auto close = [&] {
            drawSums(fieldsOf({.description = u"R a z e m :"_s, .amounts = paymentSums}));
            drawNotes();
        };
        job.OnColumnHeader = [&] { drawFramedHeader(job, paymentsHeader, tableFont()); };
        constexpr double gap = 6;
        job.beginTable(gap, [&] {
            job.DrawRow(rows.front().fields);
            if (rows.size() == 1)
                close();
        });
        printBlocks(job, rows, close);
    }
    job.OnDocHeader = {};
    job.OnColumnHeader = {};
}
