// The settlement cards as they are printed, on A4 in portrait.
#include "core/document_formats.h"
#include "core/money.h"
#include "printouts/framed_header.h"
#include "printouts/row_blocks.h"
#include "printouts/settlement_card.h"
#include "printouts/text_line.h"

using namespace Qt::StringLiterals;

namespace
{

const PaperFont &cardFont()
{
    static const PaperFont font(u"Tahoma"_s, 9);
    return font;
}

constexpr TextPlace number = {0, 5.5, atRight};
constexpr TextPlace label = {6, 75};
constexpr TextPlace description = {31, 50};
constexpr TextPlace date = {82, 18.8, centred};
constexpr TextPlace days = {162, 8, atRight};
constexpr TextPlace amounts[cardColumnCount] = {
    {101.2, 19.4, atRight}, {121.6, 19.4, atRight}, {142, 19.4, atRight}, {170.6, 18.8, atRight}};
constexpr TextPlace groupAmount = {25, 18, atRight};
constexpr TextPlace receivableText = {104, 86};
constexpr TextPlace paymentText = {125, 65};

TextRow textsOf(const CardEntry &entry)
{
    TextRow row(cardFont());
    row.put(label, entry.label.trimmed());
    row.put(description, entry.description);
    row.put(date, entry.date);
    row.put(days, entry.daysText());
    for (int n = 0; n < cardColumnCount; ++n)
        row.put(amounts[n], entry.amountText(CardColumn(n)));
    return row;
}

/// "Należność:      742,50 zł" and what follows it.
TextRow withAmount(const QString &text, double amount, const QString &rest = {})
{
    TextRow row(cardFont());
    row.put({label.x, groupAmount.x - label.x}, text);
    row.put(groupAmount, FormatKwota12(amount));
    const double x = groupAmount.x + groupAmount.width + 1;
    row.put({x, paymentText.x - x}, u"zł    "_s + rest);
    return row;
}

TextRow titleOf(const CardGroup &group, CardSide side)
{
    if (side == CardSide::Payments)
        return withAmount(u"Wpłata:"_s, group.amount,
                          u"z dnia: %1    zaksięgowana: %2"_s.arg(group.date, group.booked));
    if (!group.isInterestWriteOff)
        return withAmount(u"Należność:"_s, group.amount, u"Termin zapł.: "_s + group.date);
    TextRow row(cardFont());
    row.put(label, u"Odpis odsetek        Termin odp.: "_s + group.date);
    return row;
}

BlockRow headingOf(const CardGroup &group, CardSide side)
{
    TextRow row = titleOf(group, side);
    row.put(number, u"%1."_s.arg(group.number));
    row.put(side == CardSide::Payments ? paymentText : receivableText, group.description);
    return {.fields = row, .below = {RuleKind::Solid}, .staysWithNext = true, .beginsGroup = true};
}

std::vector<BlockRow> rowsOf(const _DokRN_Out &card)
{
    std::vector<BlockRow> rows;
    for (const CardGroup &group : card.groups) {
        rows.push_back(headingOf(group, card.side));
        if (!IsZeroAmount(group.deduction)) {
            rows.push_back(
                {.fields = withAmount(u"Potrącenia:"_s, group.deduction), .staysWithNext = true});
        }
        for (const CardEntry &entry : group.entries)
            rows.push_back({.fields = textsOf(entry)});
        if (group.hasMore && group.paysClaims) {
            rows.back().staysWithNext = true;
            rows.push_back({.fields = textsOf(group.sums), .above = {RuleKind::Dotted}});
        }
        rows.back().staysWithNext = false;
        rows.back().gapBelow = 2;
    }
    return rows;
}

// --- Above the table

void drawTitle(_OZE_Graphics &job, const _DokRN_Out &card)
{
    constexpr double stampWidth = 69;
    constexpr double titleX = 70;
    constexpr double labelWidth = 19;
    constexpr double step = 4;
    const PaperFont &font = cardFont();
    const bool ofReceivables = card.side == CardSide::Receivables;
    const double rest = job.TableWidth - titleX - labelWidth;

    const double top = job.GetYMM();
    drawStamp(job, card.stamp, 0, stampWidth);
    const double stampEnd = job.GetYMM();
    const QString title =
        ofReceivables ? u"KARTA ROZLICZEŃ NALEŻNOŚCI"_s : u"KARTA ROZLICZEŃ WPŁAT"_s;
    drawLine(job, top,
             TextLine(titleX)
                 .addCell(title, font.resized(10).bold(), 74)
                 .addCell(ofReceivables ? u"stan na:"_s : u"na dzień:"_s, font, 15, 0, u"<"_s)
                 .add(card.date, font.bold(), 2));
    drawLine(job, top + step + 2,
             TextLine(titleX)
                 .addCell(u"dokument :"_s, font, labelWidth)
                 .add(card.view, font.bold())
                 .addCell(card.name, font.bold(), rest - 8, 2));
    drawLine(job, job.GetYMM(),
             TextLine(titleX)
                 .addCell(u"ewidencja :"_s, font, labelWidth)
                 .addCell(card.registerName, font, rest));
    drawLine(
        job, job.GetYMM(),
        TextLine(titleX).add(u"sposób rozdzielania wpłat:"_s, font).add(card.allocation, font, 2));
    job.SetYMM(std::max(job.GetYMM(), stampEnd) + 5);
}

constexpr double totalsX = 11;
constexpr double totalsNameWidth = 30;
constexpr double totalsColumn = 23;
constexpr double totalsAmountX(int n)
{
    return totalsX + totalsNameWidth + n * totalsColumn;
}

void drawTotals(_OZE_Graphics &job, const std::vector<CardTotals> &rows)
{
    const QStringView names[CardTotals::amountCount] = {u"Przypisy", u"Odpisy",     u"Wpłaty",
                                                        u"Zwroty",   u"Do zapłaty", u"Nadpłaty"};
    std::vector<HeaderCell> cells;
    for (int n = 0; n < CardTotals::amountCount; ++n)
        cells.push_back({totalsAmountX(n), totalsAmountX(n + 1), 0, 6, names[n]});
    drawFramedCells(job, cells, cardFont());

    const double width = totalsAmountX(CardTotals::amountCount) - totalsX;
    for (const CardTotals &row : rows) {
        if (row.isOverall)
            job.DrawRule(RuleKind::Heavy, totalsX, width);
        else if (&row != &rows.front())
            job.DrawRule(RuleKind::Dotted, totalsX, width);
        TextRow texts(cardFont());
        texts.put({totalsX, totalsNameWidth}, QString::fromUtf16(row.drawn));
        for (int n = 0; n < CardTotals::amountCount; ++n)
            if (row.amounts[n])
                texts.put({totalsAmountX(n), totalsColumn - 1, atRight},
                          FormatKwota12(*row.amounts[n]));
        job.DrawRow(texts);
    }
    job.SkipY(5);
}

void drawColumnHeader(_OZE_Graphics &job, const _DokRN_Out &card)
{
    const bool ofReceivables = card.side == CardSide::Receivables;
    const QString title =
        (ofReceivables ? u"NALEŻNOŚCI     (%1)"_s : u"WPŁATY     (%1)"_s).arg(card.rates);
    const HeaderCell cells[] = {
        {0, 81.6, 0, 6, title},
        {81.6, 101, 0, 6, ofReceivables ? u"Data wpłaty"_s : u"Termin zapł"_s},
        {101, 121.4, 0, 6, u"Wpłata NG"},
        {121.4, 141.8, 0, 6, u"Wpłata ODS."},
        {141.8, 162.2, 0, 6, ofReceivables ? u"Do zapł.NG"_s : u"Nadpłata"_s},
        {162.2, 170.4, 0, 6, u"L.dni"},
        {170.4, 190, 0, 6, ofReceivables ? u"Ods.należne"_s : u"Ods.od wpł."_s},
    };
    drawFramedHeader(job, cells, cardFont());
}

// --- Below it

void drawTableSums(_OZE_Graphics &job, const _DokRN_Out &card)
{
    const bool ofReceivables = card.side == CardSide::Receivables;
    struct Sum {
        QString text;
        double amount;
    };
    std::vector<Sum> sums = {{ofReceivables ? u"Przypisy:"_s : u"Wpłaty:"_s, card.charged}};
    if (!IsZeroAmount(card.deductions))
        sums.push_back({u"Potrącenia:"_s, card.deductions});
    sums.push_back({ofReceivables ? u"Odpisy:"_s : u"Zwroty:"_s, card.takenBack});

    job.DrawRule(RuleKind::Heavy);
    for (const Sum &sum : sums) {
        const bool isFirst = &sum == &sums.front();
        TextRow row = isFirst ? textsOf(card.sums) : TextRow(cardFont());
        if (isFirst)
            row.put({label.x, label.width, atRight}, u"R a z e m: "_s);
        row.put({label.x, groupAmount.x - label.x}, sum.text);
        row.put(groupAmount, FormatKwota12(sum.amount));
        job.DrawRow(row);
    }
    job.DrawRule(RuleKind::Heavy);
}

} // namespace

void _DokRN_Out::Print(_OZE_Graphics &job) const
{
    if (side == CardSide::Payments && groups.empty()) {
        job.PrintLineAt(u"Brak wpłat do rozliczenia !"_s, 0, job.DefaultFont);
        return;
    }
    const auto drawBeginning = [&] {
        drawTitle(job, *this);
        drawTotals(job, totals);
    };
    const BlockTable table = {[&] { drawColumnHeader(job, *this); }, rowsOf(*this),
                              [&] { drawTableSums(job, *this); }};
    job.TableTitle = u"Dokument: %1 %2"_s.arg(view, name);
    printTables(job, drawBeginning, {table}, [&] { drawNotes(job, notes); });
}
