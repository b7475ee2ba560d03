#include "printouts/instalment_card.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "platform/program_params.h"
#include "rates/program_tables.h"
#include "rn/markers.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

struct Words {
    const char16_t *estate; ///< as the text form says it
    const char16_t *credit;
    const char16_t *drawn;
};

/// What was paid of an instalment.
Words instalmentWords(ZapKind kind)
{
    switch (kind) {
    case ZapKind::PrincipalPaid: return {u"Wpłata NG ", u"Wpłata KAP", u"Wpłata KAP "};
    case ZapKind::Prepayment:
        return {u"Wpłata NG(przed term.)", u"Wpł. KAP (przed term.)", u"Wpłata KAP(przed term.) "};
    case ZapKind::CapitalInterestPaid:
        return {u"Wpłata odsetki kap.", u"Wpłata odsetki kap.", u"Wpłata odsetki kapitałowe. "};
    case ZapKind::CapitalInterestPrepaid:
        return {u"Wpł.ods.kap.(przed term.)", u"Wpł.ods.kap.(przed term.)",
                u"Wpł.ods.kap.(przed term.) "};
    case ZapKind::InterestPaid:
        return {u"Wpłata odsetki ust.", u"Wpł.ods.za opóźnienie", u"Wpłata ods.za opóźnienie. "};
    default: return {u"     NG - zaległość ", u"    KAP - zaległość ", u"KAP - zaległość "};
    }
}

/// What a payment has paid.
Words paymentWords(ZapKind kind)
{
    switch (kind) {
    case ZapKind::InterestPaid:
        return {u"  Odsetki ustawowe  ", u"  Odsetki za opóź.  ", u"  Ods.za opóźnienie "};
    case ZapKind::CapitalInterestPaid:
    case ZapKind::CapitalInterestPrepaid:
        return {u"  Odsetki kapitałowe ", u"  Odsetki kapitałowe ", u"  Odsetki kapitałowe "};
    case ZapKind::Overpayment:
        return {u"!!!!   Nadpłata niezaliczona   ", u"!!!!   Nadpłata niezaliczona   ",
                u"!!!!   Nadpłata niezaliczona   "};
    default: return {u"  Należność główna   ", u"  Należność główna   ", u"  K A P I T A Ł   "};
    }
}

InstalmentCardColumn columnOf(ZapKind kind)
{
    switch (kind) {
    case ZapKind::InterestPaid: return InstalmentCardColumn::LateInterest;
    case ZapKind::CapitalInterestPaid:
    case ZapKind::CapitalInterestPrepaid: return InstalmentCardColumn::CapitalInterest;
    case ZapKind::Due:
    case ZapKind::Overpayment: return InstalmentCardColumn::Balance;
    default: return InstalmentCardColumn::Principal;
    }
}

void add(InstalmentAmounts &sums, const InstalmentAmounts &amounts)
{
    for (size_t n = 0; n < sums.size(); ++n) {
        if (amounts[n])
            sums[n] = RoundKwota(sums[n].value_or(0) + *amounts[n]);
    }
}

} // namespace

double InstalmentCardSummary::due() const
{
    return RoundKwota(owed - paid);
}

_DokSN_Out::_DokSN_Out(const InstalmentDebt &debt, CardSide cardSide, const TPLOAG &program,
                       const TParametryAP &printouts)
    : side(cardSide)
    , kind(debt.kind)
    , hasEntries(!debt.settlement.ledger.isEmpty())
    , name(debt.settlement.document.header.NazDok.trimmed())
    , date(DateToText(debt.settlement.document.header.DtBr))
    , today(TodayText(program.calendar()))
    , debtor(debt.debtorLine())
    , pageTitle(debt.pageTitle())
    , allocation(debt.allocation)
    , rates(debt.capitalRates())
    , stamp(printouts.UserStampLines)
    , notes(debt.notes(program))
{
    title = (side == CardSide::Receivables ? u"VELT-YRT  Rozliczanie należności.  Dokument: "_s
                                           : u"VELT-YRT  Rozliczanie wpłat.  Dokument: "_s) +
            name;
    if (program.calendar().today() < debt.settlement.document.header.DtBr)
        warning = u"Tabela stóp procentowych wg stanu na dzień: "_s + today;
    if (side == CardSide::Receivables) {
        addGroups(debt.settlement.ledger);
    } else {
        _TREE_ZAP byPayment(_TREE_ZAP::Order::PaymentFirst);
        for (const ZapRec &entry : debt.settlement.ledger) {
            if (entry.kind != ZapKind::Opening && entry.kind != ZapKind::Due)
                byPayment.AddEntry(entry);
        }
        addGroups(byPayment);
    }
    summarize(debt.settlement.document);
}

void _DokSN_Out::addGroups(const _TREE_ZAP &ledger)
{
    const bool ofInstalments = side == CardSide::Receivables;
    for (const ZapRec &entry : ledger) {
        if (ofInstalments && (entry.kind == ZapKind::Payment || entry.kind == ZapKind::Overpayment))
            continue;
        const int number = ofInstalments ? entry.IdN : entry.IdW;
        if (groups.empty() || groups.back().number != number)
            groups.push_back({.number = number});
        InstalmentCardGroup &group = groups.back();
        if (entry.kind == ZapKind::Opening || entry.kind == ZapKind::Payment) {
            group.amount = entry.amount;
            group.capitalInterest = ofInstalments ? entry.interest : 0;
            group.date = DateToText(ofInstalments ? entry.from : entry.paid);
            group.description =
                StripMarkers(ofInstalments ? entry.receivableText : entry.paymentText).trimmed();
            continue;
        }
        if (entry.kind == ZapKind::Due && std::max(entry.amount, entry.interest) <= leastAmount)
            continue; // it is paid
        InstalmentCardEntry line = entryOf(entry);
        add(group.sums, line.amounts);
        group.hasPayments |= entry.kind != ZapKind::Due && entry.kind != ZapKind::Overpayment;
        group.entries.push_back(std::move(line));
    }
    for (const InstalmentCardGroup &group : groups)
        add(sums, group.sums);
}

InstalmentCardEntry _DokSN_Out::entryOf(const ZapRec &entry) const
{
    const bool ofInstalments = side == CardSide::Receivables;
    const Words words = ofInstalments ? instalmentWords(entry.kind) : paymentWords(entry.kind);
    InstalmentCardEntry line;
    line.text = QString::fromUtf16(kind == DebtKind::KK ? words.credit : words.estate);
    line.drawn = QString::fromUtf16(words.drawn);
    line.isArrears = entry.kind == ZapKind::Due;
    if (ofInstalments && !line.isArrears) {
        line.ident = FormatWplNr(entry.IdW);
        line.description = StripMarkers(entry.paymentText).trimmed();
        line.date = DateToText(entry.paid);
    } else if (!ofInstalments) {
        if (entry.kind != ZapKind::Overpayment)
            line.ident = u"R%1."_s.arg(entry.IdN, 3, 10, QChar(u'0'));
        line.description = StripMarkers(entry.receivableText).trimmed();
        line.date = DateToText(entry.kind == ZapKind::Overpayment ? entry.paid : entry.from);
    }
    line[columnOf(entry.kind)] = entry.amount;
    if (entry.interest > leastAmount) {
        line[InstalmentCardColumn::InterestDue] = entry.interest;
        line.days = entry.days;
    }
    return line;
}

void _DokSN_Out::summarize(const _DokSN &document)
{
    InstalmentCardSummary &principal = summary[0];
    InstalmentCardSummary &capitalInterest = summary[1];
    InstalmentCardSummary &lateInterest = summary[2];
    for (const Instalment &row : document.instalments) {
        if (row.ZAZ)
            continue;
        const InstalmentResult &result = row.result;
        principal.owed += row.kwtN;
        principal.paid += result.principalPaid;
        capitalInterest.owed += row.odsKAP;
        capitalInterest.paid += result.capitalInterestPaid;
        lateInterest.owed += result.lateInterest;
        lateInterest.paid += result.lateInterestPaid;
        overdue.totalDue += result.totalDue;
        overdue.principalDue += result.principalDue;
        overdue.capitalInterestDue += result.capitalInterestDue;
        overdue.lateInterestDue += result.lateInterestDue;
    }
    for (const InstalmentPayment &row : document.payments) {
        if (!row.ZAZ)
            overpaid += row.result.overpayment;
    }
    for (size_t n = 0; n < 3; ++n) {
        summary[3].owed += summary[n].owed;
        summary[3].paid += summary[n].paid;
    }
}

Printout _DokSN_Out::printout() const
{
    return {.caption = title,
            .lines = hasEntries ? PrintText() : QStringList(),
            .drawing = {.name = (side == CardSide::Receivables
                                     ? u"Karta rozliczenia należności - %1 %2"_s
                                     : u"Karta rozliczenia wpłat - %1 %2"_s)
                                    .arg(name, date),
                        .rows = int(groups.size()),
                        .draw = [card = *this](_OZE_Graphics &job) { card.Print(job); }}};
}
