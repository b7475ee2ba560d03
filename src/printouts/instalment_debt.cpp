#include "printouts/instalment_debt.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "parties/debtor.h"
#include "platform/program_info.h"
#include "rates/program_tables.h"

using namespace Qt::StringLiterals;

QString InstalmentDebt::capitalRates() const
{
    return interestOnPaper(capitalInterest, settlement.document.header.StPrc);
}

QStringList InstalmentDebt::notes(const TPLOAG &program) const
{
    QString code = settlement.document.header.KWF;
    if (settlement.hasUsersRates)
        code += u"(TOU)"_s;
    if (settlement.excludedInstalments > 0)
        code += u"#R%1"_s.arg(settlement.excludedInstalments);
    if (settlement.excludedPayments > 0)
        code += u"#W%1"_s.arg(settlement.excludedPayments);
    QStringList notes{programLine() + TodayStamp(program.calendar())};
    if (!code.isEmpty())
        notes += code;
    return notes;
}

QString InstalmentDebt::debtorLine() const
{
    return debtor.GetNameAddressLine();
}

QStringList overdueTexts(const InstalmentResult &sums, double overpaid)
{
    const auto text = [](double amount) { return FormatKwota12(amount).trimmed() + u" zł"_s; };
    QStringList texts{u"Zaległości: "_s + text(sums.totalDue)};
    if (sums.lateInterestDue > leastAmount)
        texts += u"    (w tym: Kapitał: %1 , ods.kapitałowe: %2, odsetki: %3)"_s.arg(
            text(sums.principalDue), text(sums.capitalInterestDue), text(sums.lateInterestDue));
    if (overpaid > leastAmount)
        texts += u"   Nadpłata: "_s + text(overpaid);
    return texts;
}

QString InstalmentDebt::pageTitle() const
{
    const QString name = debtorLine();
    return name.isEmpty() ? u"Dokument: "_s + settlement.document.header.NazDok.trimmed()
                          : u"Zobowiązany: "_s + name;
}

QString allocationOf(const InstalmentRules &rules)
{
    if (rules.paysCapitalInterestFirst)
        return u"1. ods.KAP 2. ods.US - KAP prop."_s;
    return rules.paysAllAhead ? u"ods.US,ods.KAP,KAP"_s : u"ods.US,ods.KAP,KAP,Nadpłata"_s;
}

InstalmentDebt debtOf(const InstalmentSettlement &settlement, const _Plt &debtor, DebtFields fields)
{
    const DebtTerms terms = termsOf(settlement.document.header.KWF, fields);
    return {.settlement = settlement,
            .debtor = debtor,
            .kind = terms.kind,
            .interestOnInstalments = terms.onInstalments,
            .allocation = allocationOf(terms.rules),
            .capitalInterest = terms.capitalInterest};
}
