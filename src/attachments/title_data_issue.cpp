#include "attachments/title_data_issue.h"

#include "attachments/reminder_costs.h"
#include "attachments/title_claims.h"
#include "core/document_formats.h"
#include "core/identification_numbers.h"
#include "core/money.h"
#include "core/running_text.h"
#include "rn/calc_code.h"
#include "rn/markers.h"

using namespace Qt::StringLiterals;

static double roundedForTitle(double amount)
{
    return RoundToUnit(amount, 0.1);
}

/// The obligor, the law and the decision.
static void takePositions(_TYT &title, const TitleBasis &basis, const CalcCode &code)
{
    const auto put = [&](QStringView name, const QString &text) {
        title.positions.SetTextByName(name, text);
    };
    const auto date = [&](QStringView name, PackedDate value) {
        title.positions.SetDate(title.positions.FindField(name), value);
    };
    const _Plt &debtor = basis.document.debtor;
    date(u"P6", basis.date());
    put(u"P7", u"Naczelnik Urzędu Skarbowego, "_s);
    put(u"P10", debtor.GetSurnameFirst());
    constexpr std::pair<QStringView, QStringView> ofDebtor[] = {
        {u"P22", u"Gmina"}, {u"P23", u"Ul"},   {u"P24", u"Dom"}, {u"P25", u"Lok"},
        {u"P26", u"Mst"},   {u"P27", u"KodP"}, {u"P28", u"Pczt"}};
    for (const auto &[position, field] : ofDebtor)
        put(position, debtor.fields.GetTrimText(debtor.fields.FindField(field)));
    put(u"P14", debtor.peselDigits());
    date(u"P12", packed(BirthDateOfPesel(debtor.peselDigits())));
    setRunningText(title.positions, u"P29_1 P29_2", basis.legalTexts.act);
    setRunningText(title.positions, u"P72_1 P72_2", basis.legalTexts.otherBasis);
    setRunningText(title.positions, u"P77 P77_1", basis.legalTexts.priority);
    if (const _DecUZ &decision = basis.document.decision; decision.HasDecision()) {
        date(u"P30_1b", decision.DtDecUZ);
        put(u"P30_1c", decision.NrDecUZ);
    }
    if (describe(code.benefitKind).hasPersonOnOlderTitles)
        put(u"P9", u"F"_s); // benefits are owed by whoever received them
    put(u"P71", olderTitleInterest.of(describe(claimedInterest(basis.settled())).onTitles));
}

bool namesInterest(const _TYT &title)
{
    return title.positions.GetTrimText(title.positions.FindField(u"P71")) !=
           olderTitleInterest.none();
}

_TYT titleDataOf(const TitleBasis &basis)
{
    const CalcCode code = CalcCode::of(basis.settled().header.KWF);
    _TYT title;
    takePositions(title, basis, code);

    TitleReceivable common;
    common.Dluz = basis.document.debtor.GetName();
    if (common.Dluz.isEmpty())
        common.Dluz = basis.settled().header.NazDok;
    common.dtPUPO = basis.document.reminder.CalcSummary().deliveryDate;
    const CostsDue costs = costsDueOf(basis.settled(), basis.document.reminder);
    common.KU = costs.amount;
    if (common.dtPUPO == 0 && !costs.dates.empty())
        common.dtPUPO = costs.dates.front();
    if (code.funds == FundMode::FA)
        common.opis = u"Zwrot wypłaconych świadczeń z FA"_s;
    title.positions.SetReal(title.positions.FindField(u"P78"), common.KU);
    title.positions.SetDate(title.positions.FindField(u"P79"), common.dtPUPO);

    for (const TitleClaim &claim : claimsOf(basis.settled(), namesInterest(title))) {
        const Receivable &row = claim.receivable;
        TitleReceivable receivable = common;
        if (receivable.opis.isEmpty())
            receivable.opis = StripMarkers(row.OpisN).trimmed();
        receivable.Kwt = roundedForTitle(row.result.principalDue);
        receivable.terZ = row.TerZ;
        TitleRow line;
        line.P31 = basis.legalTexts.kind;
        line.P32 = FormatPeriodYM(row.TerZ);
        line.P33 = receivable.Kwt;
        receivable.dtOds1 = line.P36 = interestStartOf(claim, basis.settled(), basis.terms).day;
        receivable.KwtODS = line.P37 = roundedForTitle(claim.interest);
        title.receivables.push_back(receivable);
        line.NrTW = _TYT::PageNumberOfRow(int(title.rows.size()) + 1);
        title.rows.push_back(line);
    }
    return title;
}
