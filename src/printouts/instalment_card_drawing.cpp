// The detailed cards of a debt in instalments as they are printed, on A4 in portrait.
#include "core/document_formats.h"
#include "core/text_tools.h"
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

struct Place {
    double x;
    double width;
    const char16_t *caption; ///< how the text stands there
};
constexpr auto left = u"";
constexpr auto right = u"<";
constexpr auto centred = u"><";

constexpr Place number = {0, 5.8, right};
constexpr Place heading = {6.3, 60, left};
constexpr Place ident = {6.3, 9, left};
constexpr Place description = {15.5, 50.5, left};
constexpr Place date = {66.5, 16.5, centred};
constexpr Place days = {162.8, 8, right};
constexpr Place amounts[instalmentCardColumnCount] = {{83.5, 19, right},
                                                      {103.3, 19, right},
                                                      {123.1, 19, right},
                                                      {142.9, 19, right},
                                                      {171, 18.6, right}};
constexpr Place headingDate = {84, 45, left};
constexpr Place headingText = {130, 60, left};

void put(_TSetP &row, const Place &place, const QString &text)
{
    if (IsNotBlank(text))
        addText(row, text, cardFont(), QString::fromUtf16(place.caption),
                {.X = place.x, .MaxW = place.width});
}

void putAmounts(_TSetP &row, const InstalmentAmounts &values)
{
    for (size_t n = 0; n < values.size(); ++n) {
        if (values[n])
            put(row, amounts[n], FormatKwota12(*values[n]));
    }
}

BlockRow headingOf(const InstalmentCardGroup &group, CardSide side)
{
    const bool ofInstalments = side == CardSide::Receivables;
    QString text =
        (ofInstalments ? u"Rata:  "_s : u"Wpłata:  "_s) + FormatKwotaZl(group.amount, 12).trimmed();
    if (group.capitalInterest > 0)
        text += u"  + ods.kapitałowe:  "_s + FormatKwotaZl(group.capitalInterest, 12).trimmed();
    BlockRow row{.fields = _TSetP::CreateForPrint(), .staysWithNext = true};
    if (!group.entries.empty())
        row.below = {RuleKind::Hair};
    put(row.fields, number, u"%1."_s.arg(group.number));
    put(row.fields, {heading.x, headingDate.x - heading.x - 1, left}, text);
    put(row.fields, headingDate,
        (ofInstalments ? u"Termin zapłaty: "_s : u"Data wpłaty: "_s) + group.date);
    put(row.fields, headingText, group.description);
    return row;
}

BlockRow rowOf(const InstalmentCardEntry &entry)
{
    BlockRow row{.fields = _TSetP::CreateForPrint()};
    put(row.fields, ident, entry.ident);
    put(row.fields, description, (entry.drawn + entry.description).trimmed());
    put(row.fields, date, entry.date);
    if (entry.days > 0)
        put(row.fields, days, QString::number(entry.days));
    putAmounts(row.fields, entry.amounts);
    return row;
}

std::vector<BlockRow> rowsOf(const _DokSN_Out &card)
{
    std::vector<BlockRow> rows;
    for (const InstalmentCardGroup &group : card.groups) {
        rows.push_back(headingOf(group, card.side));
        for (const InstalmentCardEntry &entry : group.entries)
            rows.push_back(rowOf(entry));
        if (group.hasPayments) {
            rows.back().staysWithNext = true;
            BlockRow sums{.fields = _TSetP::CreateForPrint(), .above = {RuleKind::Dotted, 5, 185}};
            putAmounts(sums.fields, group.sums);
            rows.push_back(std::move(sums));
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
    drawLine(job, job.GetYMM(),
             TextLine(titleX)
                 .addCell(u"zobowiązany :"_s, font, labelWidth)
                 .addCell(card.debtor, font.bold(), valueWidth, 2));
    drawLine(job, job.GetYMM() + 1,
             TextLine(titleX)
                 .add(u"kolejność zaliczania wpłat:"_s, small)
                 .add(card.allocation, small, 2));

    const struct {
        QString label;
        double amount;
    } arrears[] = {{u"Zaległości do zapłaty:"_s, card.overdue[0]},
                   {u"w tym: należność  główna:"_s, card.overdue[1]},
                   {u"odsetki kapitałowe:"_s, card.overdue[2]},
                   {u"ods.za opóźnienie:"_s, card.overdue[3]}};
    job.SkipY(2);
    for (const auto &[label, amount] : arrears) {
        const bool isTotal = &label == &arrears[0].label;
        if (!isTotal && card.overdue[0] < 0.00999)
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
        {83.2, 103, 0, 8, u"Wpłata~KAPITAŁ"},
        {103, 122.8, 0, 8, u"Wpłata odsetki kapitałowe"},
        {122.8, 142.6, 0, 8, u"Wpłata ods.za opóźnienie"},
        {142.6, 162.4, 0, 8, ofInstalments ? u"Zaległość~KAPITAŁ"_s : u"NADPŁATA"_s},
        {162.4, 171, 0, 8, u"L.dni"},
        {171, 190, 0, 8, u"Odsetki~należne"},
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

} // namespace

void _DokSN_Out::Print(_OZE_Graphics &job) const
{
    if (!hasEntries)
        return;
    if (groups.empty()) {
        job.PrintLineAt(u"Brak wpłat do rozliczenia !"_s, 0, job.DefaultFont);
        return;
    }
    job.OnDocHeader = [&] { drawTitle(job, *this); };
    job.OnColumnHeader = [&] { drawColumnHeader(job, side); };
    job.TableTitle = u"Zobowiązany: "_s + debtor;
    printBlocks(job, rowsOf(*this), [&] {
        _TSetP row = _TSetP::CreateForPrint();
        put(row, {heading.x, heading.width, right}, u"R a z e m: "_s);
        putAmounts(row, sums);
        job.DrawRule(RuleKind::Heavy);
        job.DrawRow(row);
        job.DrawRule(RuleKind::Heavy);
        if (side == CardSide::Receivables)
            drawSummary(job, *this);
        job.SkipY(2);
        for (const QString &note : notes) {
            job.PrintSmallNote(note);
            job.SkipY(2);
        }
    });
    job.OnDocHeader = {};
    job.OnColumnHeader = {};
}
