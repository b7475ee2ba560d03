// The detailed cards of a debt in instalments as text, in columns.
#include "core/document_formats.h"
#include "core/text_tools.h"
#include "printouts/boxed_text.h"
#include "printouts/instalment_card.h"
#include "printouts/text_table.h"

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

/// How descriptions stand beside the amounts of an entry, and go on below them.
struct DescriptionPlace {
    int firstWidth;
    int width;
    int column;
};

struct SummaryWords {
    QString owed;
    QString paid;
    QString due;
};

/// What tells the cards of credits from those of real estate.
struct Form {
    QString receivablesHeader;
    QString paymentsHeader;
    QString allocation;
    std::array<SummaryWords, 4> summary;
    DescriptionPlace descriptions;
    int detailWidth;
    bool hasNotes;
};

// clang-format off
const Form estateForm = {
    u"|Data wpłaty|Wpłaty  NG  |Wpł.Ods.Kap.|Wpł.Ods.Ust.|Zaległ. NG  |L.dni| Ods.należne "_s,
    u"|Termin zapł|Wpłaty  NG  |Wpł.Ods.Kap.|Wpł.Ods.Ust.|  Nadpłaty  |L.dni| Ods.należne "_s,
    u"Sposób rozdzielania wpłat: "_s,
    {{{u"*** NALEŻNOŚĆ GŁÓWNA   :"_s, u"Wpłaty należn.główn:"_s, u"Należność  główna do spłaty: "_s},
      {u"*** Odsetki kapitałowe :"_s, u"Wpłaty odsetek kap.:"_s, u"Odsetki kapitał.do zapłaty : "_s},
      {u"*** Odsetki ustawowe   :"_s, u"Wpłaty odsetek ust.:"_s, u"Odsetki ustawowe do zapłaty: "_s},
      {u"*** Ogółem należności  :"_s, u"Rozliczone wpłaty:  "_s, u"Ogółem należnosci do zapłaty:"_s}}},
    {20, lineWidth - descriptionColumn - 1, descriptionColumn}, 43, true};
const Form creditForm = {
    u"|Data wpłaty|Wpłaty KAP  |Wpł.ods.Kap.|Wpł.ods.Ust.|Zaległ. KAP |L.dni| Ods.należne "_s,
    u"|Termin zapł|Wpłaty KAP  |Wpł.ods.Kap.|Wpł.ods.Ust.|  Nadpłaty  |L.dni| Ods.nalezne "_s,
    u"Kolejność zaliczania wpłat: "_s,
    {{{u"*** K A P I T A Ł         :"_s, u"Wpłaty kapitału         :"_s, u"Kapitał do spłaty           :"_s},
      {u"*** Odsetki kapitałowe    :"_s, u"Wpłaty odsetek kapitał  :"_s, u"Odsetki kapitał.do zapłaty  :"_s},
      {u"*** Odsetki za opóźnienie :"_s, u"Wpłaty ods.za opóźnienie:"_s, u"Ods.za opóźnienie do zapł.  :"_s},
      {u"*** Ogółem należności     :"_s, u"Rozliczone wpłaty:       "_s, u"Ogółem należnosci do zapłaty:"_s}}},
    {14, 44, margin + 10}, 58, false};
// clang-format on

const Form &formOf(DebtKind kind)
{
    return kind == DebtKind::KK ? creditForm : estateForm;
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

void addHeader(BoxedText &lines, const _DokSN_Out &card)
{
    const Form &form = formOf(card.kind);
    const bool ofInstalments = card.side == CardSide::Receivables;
    for (const QString &line : card.stamp) {
        if (IsNotBlank(line))
            lines.add({{BoxedText::boxColumn, line}});
    }
    lines.add({});
    lines.add({{BoxedText::boxColumn, lines.titleLine(card.title, card.today)}});
    lines.addRule();
    const QString subject =
        ofInstalments ? u"   Rozliczenie należności na: "_s : u"   Rozliczenie wpłat na: "_s;
    lines.addParts(textColumn, {subject + card.date, u"  *   "_s + card.rates,
                                u"  *    "_s + form.allocation + card.allocation});
    lines.addParts(margin + 6, overdueTexts(card.overdue, card.overpaid));
    lines.addBoxRule();
    lines.addBoxed({{margin + 55, ofInstalments ? form.receivablesHeader : form.paymentsHeader}});
    lines.addBoxRule();
}

void addHeading(BoxedText &lines, const InstalmentCardGroup &group, const _DokSN_Out &card)
{
    const bool ofInstalments = card.side == CardSide::Receivables;
    const QString number = QString::number(group.number);
    const QString amount = FormatKwota12(group.amount);
    const QString heading =
        ofInstalments
            ? u"%1.Rata: %2 zł + %3 zł    Termin zapł.: "_s.arg(
                  number, amount.trimmed(), FormatKwota12(group.capitalInterest).trimmed())
            : u"%1.Wpłata: %2 zł    Data wpłaty: "_s.arg(number, amount);
    const QStringList details = wrapDescription(group.description, formOf(card.kind).detailWidth);
    lines.addBoxed({});
    lines.addBoxed({{textColumn, heading + group.date}, {detailColumn, details.first()}});
    lines.addContinuation(details.mid(1), detailColumn);
    lines.addGroupRule(u'-');
}

void addEntry(BoxedText &lines, const InstalmentCardEntry &entry, const _DokSN_Out &card)
{
    const DescriptionPlace &place = formOf(card.kind).descriptions;
    const QStringList description =
        wrapBesideAmounts(entry.description, place.firstWidth, place.width);
    const QString days = entry.days > 0 ? QString::number(entry.days).rightJustified(4) : QString();
    addAmounts(lines, entry.amounts,
               {{labelColumn, entry.ident + entry.text},
                {descriptionColumn, description.first()},
                {dateColumn, entry.date},
                {daysColumn + (entry.isArrears ? 1 : 0), days}});
    lines.addContinuation(description.mid(1), place.column);
}

void addSummary(BoxedText &lines, const _DokSN_Out &card)
{
    const std::array<SummaryWords, 4> &words = formOf(card.kind).summary;
    constexpr int columns[] = {margin + 4, margin + 45, margin + 85};
    for (size_t n = 0; n < words.size(); ++n) {
        if (n + 1 == words.size()) {
            constexpr int amountWidth = 12;
            const auto rule = [](const QString &text) {
                return QString(text.size() + amountWidth, u'-');
            };
            lines.addBoxed({{columns[0], rule(words[n].owed)},
                            {columns[1], rule(words[n].paid)},
                            {columns[2], rule(words[n].due)}});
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
    if (formOf(kind).hasNotes) {
        lines.add({});
        lines.lines += notes;
    }
    return lines.lines;
}
