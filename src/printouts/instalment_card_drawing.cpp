// The detailed cards of a debt in instalments as they are printed, on A4 in portrait.
#include "core/document_formats.h"
#include "core/money.h"
#include "printouts/amount_texts.h"
#include "printouts/framed_header.h"
#include "printouts/instalment_card.h"
#include "printouts/row_blocks.h"
#include "printouts/text_line.h"

using namespace Qt::StringLiterals;

namespace
{

const PaperFont &cardFont()
{
    static const PaperFont font(u"Tahoma"_s, 8);
    return font;
}

constexpr TextPlace number = {0, 5.8, atRight};
constexpr TextPlace heading = {6.3, 60};
constexpr TextPlace ident = {6.3, 9};
constexpr TextPlace description = {15.5, 50.5};
constexpr TextPlace date = {66.5, 16.5, centred};
constexpr TextPlace days = {162.8, 8, atRight};
constexpr TextPlace amounts[instalmentCardColumnCount] = {{83.5, 19, atRight},
                                                          {103.3, 19, atRight},
                                                          {123.1, 19, atRight},
                                                          {142.9, 19, atRight},
                                                          {171, 18.6, atRight}};
constexpr TextPlace headingDate = {84, 45};
constexpr TextPlace headingText = {130, 60};

void putAmounts(TextRow &row, const InstalmentAmounts &values)
{
    for (size_t n = 0; n < values.size(); ++n) {
        if (values[n])
            row.put(amounts[n], FormatKwota12(*values[n]));
    }
}

TextRow sumsOf(const InstalmentAmounts &values)
{
    TextRow row(cardFont());
    putAmounts(row, values);
    return row;
}

BlockRow headingOf(const InstalmentCardGroup &group, CardSide side)
{
    const bool ofInstalments = side == CardSide::Receivables;
    QString text =
        (ofInstalments ? u"Rata:  "_s : u"Wpłata:  "_s) + FormatKwotaZl(group.amount, 12).trimmed();
    if (group.capitalInterest > 0)
        text += u"  + ods.kapitałowe:  "_s + FormatKwotaZl(group.capitalInterest, 12).trimmed();
    TextRow row(cardFont());
    row.put(number, u"%1."_s.arg(group.number));
    row.put({heading.x, headingDate.x - heading.x - 1}, text);
    row.put(headingDate, (ofInstalments ? u"Termin zapłaty: "_s : u"Data wpłaty: "_s) + group.date);
    row.put(headingText, group.description);
    return {.fields = row,
            .below = {group.entries.empty() ? RuleKind::None : RuleKind::Hair},
            .staysWithNext = true,
            .beginsGroup = true};
}

TextRow textsOf(const InstalmentCardEntry &entry)
{
    TextRow row(cardFont());
    row.put(ident, entry.ident);
    row.put(description, (entry.drawn + entry.description).trimmed());
    row.put(date, entry.date);
    if (entry.days > 0)
        row.put(days, QString::number(entry.days));
    putAmounts(row, entry.amounts);
    return row;
}

std::vector<BlockRow> rowsOf(const _DokSN_Out &card)
{
    std::vector<BlockRow> rows;
    for (const InstalmentCardGroup &group : card.groups) {
        rows.push_back(headingOf(group, card.side));
        for (const InstalmentCardEntry &entry : group.entries)
            rows.push_back({.fields = textsOf(entry)});
        if (group.hasPayments) {
            rows.back().staysWithNext = true;
            rows.push_back({.fields = sumsOf(group.sums), .above = {RuleKind::Dotted, 5, 185}});
        }
        rows.back().staysWithNext = false;
        rows.back().gapBelow = 2;
    }
    return rows;
}

// --- Above the table

void drawTitle(_OZE_Graphics &job, const _DokSN_Out &card)
{
    constexpr double titleX = 70;
    constexpr double labelWidth = 22;
    const PaperFont font = cardFont().resized(9);
    const PaperFont small = cardFont().resized(7);
    const bool ofInstalments = card.side == CardSide::Receivables;
    const double valueWidth = job.TableWidth - titleX - labelWidth - 2;

    const double top = job.GetYMM();
    drawStamp(job, card.stamp, 0, titleX - 5);
    const double stampEnd = job.GetYMM();
    drawLine(
        job, top,
        TextLine(titleX)
            .addCell(ofInstalments ? u"Karta rozliczeń należności"_s : u"Karta rozliczeń wpłat"_s,
                     font.resized(10).bold(), 80)
            .add(ofInstalments ? u"stan na:"_s : u"na dzień:"_s, font)
            .add(card.date, font.bold(), 2));
    if (!card.warning.isEmpty())
        drawLine(job, job.GetYMM(), TextLine(titleX).add(card.warning, font.resized(6)));
    drawLine(job, job.GetYMM() + 1.5,
             TextLine(titleX)
                 .addCell(u"dokument :"_s, font, labelWidth)
                 .add(debtKindCode(card.kind), font.bold(), 2)
                 .addCell(card.name, font.bold(), valueWidth - 8, 2));
    if (!card.debtor.isEmpty())
        drawLine(job, job.GetYMM(),
                 TextLine(titleX)
                     .addCell(u"zobowiązany :"_s, font, labelWidth)
                     .addCell(card.debtor, font.bold(), valueWidth, 2));
    drawLine(job, job.GetYMM() + 1,
             TextLine(titleX)
                 .add(u"kolejność zaliczania wpłat:"_s, small)
                 .add(card.allocation, small, 2));
    drawLine(job, job.GetYMM(),
             TextLine(titleX).add(u"odsetki kapitałowe wg:"_s, small).add(card.rates, small, 2));

    const struct {
        QString label;
        double amount;
    } arrears[] = {{u"Zaległości do zapłaty:"_s, card.overdue.totalDue},
                   {u"w tym: należność  główna:"_s, card.overdue.principalDue},
                   {u"odsetki kapitałowe:"_s, card.overdue.capitalInterestDue},
                   {u"ods.za opóźnienie:"_s, card.overdue.lateInterestDue}};
    job.SkipY(2);
    for (const auto &[label, amount] : arrears) {
        const bool isTotal = &label == &arrears[0].label;
        if (!isTotal && card.overdue.totalDue <= leastAmount)
            break;
        const PaperFont &own = isTotal ? font : small;
        drawLine(job, job.GetYMM(),
                 TextLine(titleX)
                     .addCell(label, own, 36, 0, u"Suma<"_s)
                     .addCell(FormatKwotaZl(amount, 12), own.bold(), 26, 2, u"Kwota<"_s));
    }
    job.SetYMM(std::max(job.GetYMM(), stampEnd) + 5);
}

void drawColumnHeader(_OZE_Graphics &job, CardSide side)
{
    const bool ofInstalments = side == CardSide::Receivables;
    const HeaderCell cells[] = {
        {0, 66, 0, 8, u"O p i s"},
        {66, 83.2, 0, 8, ofInstalments ? u"Data wpłaty"_s : u"Termin zapł."_s},
        {83.2, 103, 0, 8, u"Wpłata KAPITAŁ"},
        {103, 122.8, 0, 8, u"Wpłata odsetki kapitałowe"},
        {122.8, 142.6, 0, 8, u"Wpłata ods.za opóźnienie"},
        {142.6, 162.4, 0, 8, ofInstalments ? u"Zaległość KAPITAŁ"_s : u"NADPŁATA"_s},
        {162.4, 171, 0, 8, u"L.dni"},
        {171, 190, 0, 8, u"Odsetki  należne"},
    };
    drawFramedHeader(job, cells, cardFont());
}

// --- Below it

void drawSummary(_OZE_Graphics &job, const _DokSN_Out &card)
{
    const QString words[4][3] = {
        {u"K A P I T A Ł :"_s, u"Wpłaty KAPITAŁ :"_s, u"Kapitał do spłaty :"_s},
        {u"Odsetki kapitałowe :"_s, u"Wpłaty odsetek kapitałowych:"_s,
         u"Odsetki kapitałowe do zapłaty:"_s},
        {u"Ods.za opóźnienie:"_s, u"Wpłaty ods.za opóźnienie :"_s, u"Odsetki za opóźnienie :"_s},
        {u"Ogółem należności :"_s, u"Rozliczone wpłaty :"_s, u"Ogółem należności do zapłaty:"_s}};
    constexpr double cells[3][2] = {{0, 28.5}, {58, 37.5}, {125, 39}};
    constexpr double amountWidth = 25;
    const PaperFont &font = cardFont();
    job.SkipY(2);
    for (size_t n = 0; n < std::size(words); ++n) {
        if (n + 1 == std::size(words))
            job.DrawRule(RuleKind::Double);
        const InstalmentCardSummary &sum = card.summary[n];
        const double values[] = {sum.owed, sum.paid, sum.due()};
        _TSetP row = _TSetP::CreateForPrint();
        for (size_t i = 0; i < 3; ++i) {
            const auto [x, width] = cells[i];
            addText(row, words[n][i], font, u"Suma"_s, {.X = x, .MaxW = width});
            addText(row, FormatKwotaZl(values[i], 12), font.bold(), u"Kwota<"_s,
                    {.X = x + width + 0.5, .MaxW = amountWidth});
        }
        job.DrawRow(row);
    }
}

void drawTableSums(_OZE_Graphics &job, const _DokSN_Out &card)
{
    TextRow row = sumsOf(card.sums);
    row.put({heading.x, heading.width, atRight}, u"R a z e m: "_s);
    drawSums(job, row);
    if (card.side == CardSide::Receivables)
        drawSummary(job, card);
}

} // namespace

void _DokSN_Out::Print(_OZE_Graphics &job) const
{
    if (!hasEntries)
        return;
    if (groups.empty()) {
        job.PrintLineAt(u"Brak wpłat do rozliczenia !"_s, 0, job.DefaultFont);
        return;
    }
    const BlockTable table = {[&] { drawColumnHeader(job, side); }, rowsOf(*this),
                              [&] { drawTableSums(job, *this); }};
    const auto drawEnd = [&] {
        job.SkipY(2);
        drawNotes(job, notes);
    };
    job.TableTitle = pageTitle;
    printTables(
        job, [&] { drawTitle(job, *this); }, {table}, drawEnd);
}
