// The detailed cards of a debt in instalments as text, in columns.
#include "core/document_formats.h"
#include "core/text_tools.h"
#include "printouts/boxed_text.h"
#include "printouts/instalment_card.h"

using namespace Qt::StringLiterals;

namespace
{

constexpr int lineWidth = 142;
constexpr int margin = 2; ///< before the box
constexpr int textColumn = BoxedText::textColumn;
constexpr int labelColumn = margin + 5;
constexpr int descriptionColumn = margin + 36;
constexpr int dateColumn = margin + 57;
constexpr int daysColumn = margin + 120;
constexpr int detailColumn = margin + 80; ///< what a group is about
constexpr int amountColumns[instalmentCardColumnCount] = {margin + 68, margin + 81, margin + 94,
                                                          margin + 107, margin + 126};

/// How descriptions of payments stand beside the amounts, and go on below them.
struct DescriptionPlace {
    int firstWidth;
    int width;
    int column;
};
constexpr DescriptionPlace estateDescriptions = {20, 20, descriptionColumn};
constexpr DescriptionPlace creditDescriptions = {14, 44, margin + 10};

struct SummaryWords {
    QString owed;
    QString paid;
    QString due;
};
std::array<SummaryWords, 4> summaryWords(DebtKind kind)
{
    if (kind == DebtKind::KK) {
        return {{{u"*** K A P I T A Ł         :"_s, u"Wpłaty kapitału         :"_s,
                  u"Kapitał do spłaty           :"_s},
                 {u"*** Odsetki kapitałowe    :"_s, u"Wpłaty odsetek kapitał  :"_s,
                  u"Odsetki kapitał.do zapłaty  :"_s},
                 {u"*** Odsetki za opóźnienie :"_s, u"Wpłaty ods.za opóźnienie:"_s,
                  u"Ods.za opóźnienie do zapł.  :"_s},
                 {u"*** Ogółem należności     :"_s, u"Rozliczone wpłaty:       "_s,
                  u"Ogółem należności do zapłaty:"_s}}};
    }
    return {{{u"*** NALEŻNOŚĆ GŁÓWNA   :"_s, u"Wpłaty należn.główn:"_s,
              u"Należność  główna do spłaty: "_s},
             {u"*** Odsetki kapitałowe :"_s, u"Wpłaty odsetek kap.:"_s,
              u"Odsetki kapitał.do zapłaty : "_s},
             {u"*** Odsetki ustawowe   :"_s, u"Wpłaty odsetek ust.:"_s,
              u"Odsetki ustawowe do zapłaty: "_s},
             {u"*** Ogółem należności  :"_s, u"Rozliczone wpłaty:  "_s,
              u"Ogółem należności do zapłaty:"_s}}};
}

void addAmounts(BoxedText &lines, const InstalmentAmounts &amounts,
                std::initializer_list<PlacedText> texts)
{
    lines.addBoxed(texts);
    for (size_t n = 0; n < amounts.size(); ++n) {
        if (amounts[n])
            PutAtColumn(FormatKwota12(*amounts[n]), lines.lines.last(), amountColumns[n]);
    }
}

/// What is overdue, in a line.
QString arrearsLine(const _DokSN_Out &card)
{
    const auto text = [](double amount) { return FormatKwota12(amount).trimmed() + u" zł"_s; };
    QString line = u"Zaległości: "_s + text(card.overdue[0]);
    if (card.overdue[3] > 0.009999)
        line += u"    (w tym: Kapitał: %1 , ods.kapitałowe: %2, odsetki: %3)"_s.arg(
            text(card.overdue[1]), text(card.overdue[2]), text(card.overdue[3]));
    if (card.overpaid > 0.009999)
        line += u"   Nadpłata: "_s + text(card.overpaid);
    return line;
}

void addHeader(BoxedText &lines, const _DokSN_Out &card)
{
    const bool ofInstalments = card.side == CardSide::Receivables;
    const bool isCredit = card.kind == DebtKind::KK;
    QString first = u"VELT-YRT  %1  Dokument: %2"_s.arg(
        ofInstalments ? u"Rozliczanie należności."_s : u"Rozliczanie wpłat."_s, card.name);
    PadWithBlanks(first, lineWidth);
    PutAtColumn(card.today, first, int(first.size()) - 11);
    for (const QString &line : card.stamp) {
        if (IsNotBlank(line))
            lines.add({{BoxedText::boxColumn, line}});
    }
    lines.add({});
    lines.add({{BoxedText::boxColumn, first}});
    lines.addRule();
    lines.addBoxed({{textColumn, (ofInstalments ? u"   Rozliczenie należności na: "_s
                                                : u"   Rozliczenie wpłat na: "_s) +
                                     card.date + u"  *   "_s + card.rates.trimmed() +
                                     (isCredit ? u"  *    Kolejność zaliczania wpłat: "_s
                                               : u"  *    Sposób rozdzielania wpłat: "_s) +
                                     card.allocation}});
    lines.addBoxed({{margin + 6, arrearsLine(card)}});
    lines.addBoxRule();
    const QString paid = isCredit ? u"|Wpłaty KAP  |Wpł.ods.Kap.|Wpł.ods.Ust.|"_s
                                  : u"|Wpłaty  NG  |Wpł.Ods.Kap.|Wpł.Ods.Ust.|"_s;
    const QString balance = !ofInstalments ? u"  Nadpłaty  "_s
                            : isCredit     ? u"Zaległ. KAP "_s
                                           : u"Zaległ. NG  "_s;
    lines.addBoxed(
        {{margin + 2, Blanks(53) + u'|' + (ofInstalments ? u"Data wpłaty"_s : u"Termin zapł"_s) +
                          paid + balance + u"|L.dni| Ods.należne "_s}});
    lines.addBoxRule();
}

void addHeading(BoxedText &lines, const InstalmentCardGroup &group, const _DokSN_Out &card)
{
    const bool ofInstalments = card.side == CardSide::Receivables;
    const QString amount = FormatKwota12(group.amount).trimmed();
    const QString heading =
        ofInstalments
            ? u"%1.Rata: %2 zł + %3 zł    Termin zapł.: "_s.arg(
                  QString::number(group.number), amount,
                  FormatKwota12(group.capitalInterest).trimmed())
            : u"%1.Wpłata: %2 zł    Data wpłaty: "_s.arg(QString::number(group.number), amount);
    const int width = card.kind == DebtKind::KK ? 58 : 43;
    const QStringList details = wrapDescription(group.description, width);
    lines.addBoxed({});
    lines.addBoxed({{textColumn, heading + group.date}, {detailColumn, details.first()}});
    lines.addContinuation(details.mid(1), detailColumn);
    lines.addGroupRule(u'-');
}

void addEntry(BoxedText &lines, const InstalmentCardEntry &entry, const _DokSN_Out &card)
{
    const DescriptionPlace &place =
        card.kind == DebtKind::KK ? creditDescriptions : estateDescriptions;
    QString rest = entry.description;
    const QString first = TakeWrapLine(rest, place.firstWidth, u" -./");
    const QString days = entry.days > 0 ? QString::number(entry.days).rightJustified(4) : QString();
    addAmounts(
        lines, entry.amounts,
        {{labelColumn, entry.ident + (entry.isArrears ? u"     "_s : QString()) + entry.text},
         {descriptionColumn, first},
         {dateColumn, entry.date},
         {daysColumn, days}});
    if (IsNotBlank(rest))
        lines.addContinuation(wrapDescription(rest, place.width), place.column);
}

void addSummary(BoxedText &lines, const _DokSN_Out &card)
{
    const std::array<SummaryWords, 4> words = summaryWords(card.kind);
    constexpr int columns[] = {margin + 4, margin + 45, margin + 85};
    for (size_t n = 0; n < words.size(); ++n) {
        if (n + 1 == words.size()) {
            lines.addBoxed({{columns[0], QString(39, u'-')},
                            {columns[1], QString(37, u'-')},
                            {columns[2], QString(43, u'-')}});
        }
        const InstalmentCardSummary &sum = card.summary[n];
        lines.addBoxed({{columns[0], words[n].owed + FormatKwota12(sum.owed)},
                        {columns[1], words[n].paid + FormatKwota12(sum.paid)},
                        {columns[2], words[n].due + FormatKwota12(sum.due())}});
    }
    lines.addRule();
}

} // namespace

QStringList _DokSN_Out::PrintText() const
{
    if (side == CardSide::Payments && groups.empty())
        return {u"Brak wpłat do rozliczenia !!!"_s};

    BoxedText lines(lineWidth);
    addHeader(lines, *this);
    for (const InstalmentCardGroup &group : groups) {
        addHeading(lines, group, *this);
        for (const InstalmentCardEntry &entry : group.entries)
            addEntry(lines, entry, *this);
        if (group.hasPayments) {
            lines.addGroupRule(u'-');
            addAmounts(lines, group.sums, {});
        }
    }
    lines.addRule();
    addAmounts(lines, sums, {{margin + 50, u"R a z e m: "_s}});
    lines.addRule();
    if (side == CardSide::Receivables)
        addSummary(lines, *this);
    lines.add({});
    lines.lines += notes;
    return lines.lines;
}
