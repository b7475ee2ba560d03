// The settlement cards as text, in columns.
#include "core/document_formats.h"
#include "core/text_tools.h"
#include "printouts/boxed_text.h"
#include "printouts/settlement_card.h"
#include "printouts/text_table.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

constexpr int lineWidth = 128;
constexpr int boxColumn = BoxedText::boxColumn;
constexpr int textColumn = BoxedText::textColumn;
constexpr int labelColumn = 6;
constexpr int detailColumn = 82; ///< what a group is about
constexpr int dateColumn = 59;
constexpr int daysColumn = 109;
constexpr int amountColumns[cardColumnCount] = {70, 83, 96, 115};

// clang-format off
const QString receivablesHeader =
    u" N A L E Ż N O Ś C I                                 |Data wpłaty|  Wpłata NG | Wpłata ODS.| Do zapł. NG |lDni|Ods.należne  "_s;
const QString paymentsHeader =
    u"     W P Ł A T Y                                     |Termin zapł|  Wpłata NG | Wpłata ODS.|  Nadpłata   |lDni|Ods.od wpłat "_s;

const QString totalsHeader =
    u"                        |   Przypisy   |    Odpisy     |    Wpłaty    |    Zwroty    |   Do zapłaty |   Nadpłaty   |"_s;
const QString totalsRow =
    u"     |                  |              |               |              |              |              |              |"_s;
const QString overpaidRow =
    u"     |                  | -----------  | -----------   |              | ------------ | ------------ |              |"_s;
const QString totalsRule =
    u"     |------------------+--------------+---------------+--------------+--------------+--------------+--------------|"_s;
// clang-format on
constexpr int totalsColumns[CardTotals::amountCount] = {26, 41, 57, 72, 87, 102};

void addAmounts(BoxedText &lines, const CardEntry &entry, std::initializer_list<PlacedText> texts)
{
    lines.addBoxed(texts);
    QString &line = lines.lines.last();
    PutAtColumn(entry.daysText(), line, daysColumn);
    for (int n = 0; n < cardColumnCount; ++n)
        PutAtColumn(entry.amountText(CardColumn(n)), line, amountColumns[n]);
}

void addHeader(BoxedText &lines, const _DokRN_Out &card)
{
    const bool ofReceivables = card.side == CardSide::Receivables;
    const QStringList beside = {
        (ofReceivables ? u"KARTA ROZLICZEŃ NALEŻNOŚCI  stan na : "_s
                       : u"KARTA ROZLICZEŃ WPŁAT  na dzień: "_s) +
            card.date,
        u"Dokument : %1 >>> %2 <<<"_s.arg(card.view, card.name),
        u"Ewidencja: "_s + card.registerName,
        u"Sposób rozdzielania wpłat: "_s + card.allocation,
    };
    constexpr int besideColumn = 52;
    const auto isTooWide = [](const QString &line) {
        return boxColumn + line.size() >= besideColumn;
    };
    // Such a stamp stands above them.
    const qsizetype first = std::ranges::any_of(card.stamp, isTooWide) ? card.stamp.size() : 0;
    for (qsizetype i = 0; i < std::max(card.stamp.size(), first + beside.size()); ++i)
        lines.add({{boxColumn, card.stamp.value(i)}, {besideColumn, beside.value(i - first)}});
}

void addTotalsTable(BoxedText &lines, const _DokRN_Out &card)
{
    constexpr int nameColumn = 8;
    lines.add({});
    lines.lines += Blanks(24) + QString(91, u'-');
    lines.lines += totalsHeader;
    for (const CardTotals &row : card.totals) {
        lines.lines += row.isOverall ? QString(totalsRule).replace(u'-', u'=') : totalsRule;
        QString line = row.amounts.front() ? totalsRow : overpaidRow; // of what nobody has charged
        PutAtColumn(QString::fromUtf16(row.text), line, nameColumn);
        for (int n = 0; n < CardTotals::amountCount; ++n)
            if (row.amounts[n])
                PutAtColumn(FormatKwota12(*row.amounts[n]), line, totalsColumns[n]);
        lines.lines += line;
    }
    lines.lines += Blanks(5) + QString(110, u'-');
}

void addColumnHeader(BoxedText &lines, const _DokRN_Out &card)
{
    constexpr int ratesColumn = 22; // up to the next column
    constexpr int ratesWidth = 30;
    QString header = card.side == CardSide::Receivables ? receivablesHeader : paymentsHeader;
    PutAtColumn(u"(%1)"_s.arg(card.rates.trimmed().left(ratesWidth)), header, ratesColumn);
    lines.add({});
    lines.addRule();
    lines.addBoxed({{boxColumn + 1, header}});
    lines.addBoxRule();
}

// --- Groups

void addReceivable(BoxedText &lines, const CardGroup &group)
{
    constexpr int detailWidth = 45;
    const QString heading =
        group.isInterestWriteOff
            ? u"%1.Odpis odsetek "_s.arg(group.number) + Blanks(28) + u"Termin odp.: "_s
            : u"%1.Należność: "_s.arg(group.number) + FormatKwota12(group.amount) +
                  u" zł    Termin zapł.: "_s;
    const QStringList details = wrapDescription(group.description, detailWidth);
    lines.addBoxed({});
    lines.addBoxed({{textColumn, heading + group.date}, {detailColumn, details.first()}});
    lines.addContinuation(details.mid(1), detailColumn);
    lines.addGroupRule(u'-');
}

void addPayment(BoxedText &lines, const CardGroup &group)
{
    constexpr int detailWidth = 41;
    lines.addBoxed({});
    lines.addBoxed(
        {{textColumn, u"%1.Wpłata[zł]:"_s.arg(group.number, 3) + FormatKwota12(group.amount) +
                          u" z dnia: "_s + group.date + u" potrącenia:"_s +
                          FormatKwota12(group.deduction) + u" zaksięgowana:"_s +
                          FormatKwota12(group.amount + group.deduction) + u' ' + group.booked}});
    if (IsNotBlank(group.description))
        lines.addContinuation(wrapDescription(group.description, detailWidth), detailColumn);
    lines.addGroupRule(u'+');
}

/// Arrows hang on a line that goes down from the payment.
void addEntry(BoxedText &lines, const CardEntry &entry, CardSide side)
{
    constexpr int width = 36;
    const bool ofReceivables = side == CardSide::Receivables;
    const bool isArrow = entry.label.contains(u'>');
    const int descriptionColumn = ofReceivables ? 21 : 20;
    const int ownDateColumn = ofReceivables ? 51 : 43;
    const QStringList description =
        wrapBesideAmounts(entry.description, width, lineWidth - descriptionColumn - 1);
    addAmounts(lines, entry,
               {{isArrow ? textColumn : labelColumn, (isArrow ? u"|"_s : QString()) + entry.label},
                {descriptionColumn, description.first()},
                {entry.hasOwnDate ? ownDateColumn : dateColumn, entry.date}});
    lines.addContinuation(description.mid(1), descriptionColumn, isArrow ? u"|"_s : QString());
}

void addGroup(BoxedText &lines, const CardGroup &group, CardSide side, bool isLast)
{
    if (side == CardSide::Receivables)
        addReceivable(lines, group);
    else
        addPayment(lines, group);
    for (const CardEntry &entry : group.entries)
        addEntry(lines, entry, side);
    if (group.hasMore && (group.paysClaims || !isLast)) {
        lines.addGroupRule(u'+');
        addAmounts(lines, group.sums, {});
    }
}

void addSums(BoxedText &lines, const _DokRN_Out &card)
{
    constexpr int sumsColumn = 52;
    constexpr int paymentsColumn = 4;
    constexpr int receivablesColumn = 8;
    const QString sums = u"R a z e m: "_s;
    lines.addRule();
    if (card.side == CardSide::Receivables) {
        addAmounts(lines, card.sums,
                   {{receivablesColumn, u"Przypisy:"_s + FormatKwota12(card.charged)},
                    {sumsColumn, sums}});
        lines.addBoxed({{receivablesColumn, u"Odpisy:  "_s + FormatKwota12(card.takenBack)}});
    } else {
        addAmounts(lines, card.sums,
                   {{paymentsColumn, u"         Wpłaty: "_s + FormatKwota12(card.charged)},
                    {sumsColumn, sums}});
        lines.addBoxed({{paymentsColumn, u"     Potrącenia: "_s + FormatKwota12(card.deductions)}});
        lines.addBoxed({{paymentsColumn, u"Wpł. rozliczone: "_s +
                                             FormatKwota12(card.charged + card.deductions) +
                                             u"   Zwroty: "_s + FormatKwota12(card.takenBack)}});
    }
    lines.addRule();
}

} // namespace

QStringList _DokRN_Out::PrintText() const
{
    if (side == CardSide::Payments && groups.empty())
        return {u"Brak wpłat do rozliczenia !!!"_s};

    BoxedText lines(lineWidth);
    lines.lines += lines.titleLine(title, today);
    addHeader(lines, *this);
    addTotalsTable(lines, *this);
    addColumnHeader(lines, *this);
    for (const CardGroup &group : groups)
        addGroup(lines, group, side, &group == &groups.back());
    addSums(lines, *this);
    lines.add({});
    lines.lines += notes;
    return lines.lines;
}
