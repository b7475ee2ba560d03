#include "sn/credit_document.h"

#include "attachments/schedule_generation.h"
#include "core/money.h"
#include "sn/credit_code.h"

using namespace Qt::StringLiterals;

void takeSchedule(_DokSN &document, const _Harmonogram &schedule, const Calendar &workDays)
{
    const CreditTerms &terms = schedule.terms;
    const CreditCode code{.interestKind = terms.interestKind,
                          .paysAhead = CreditCode::of(document.header.KWF).paysAhead,
                          .instalmentKind = terms.instalmentKind};
    const bool isFixed = terms.interestKind == InterestKind::UM;
    SnHeader header;
    header.KWF = code.text();
    header.NazDok = terms.NazKred.isEmpty() ? document.header.NazDok : terms.NazKred;
    header.DtBr = document.header.DtBr;
    header.StPrc = isFixed ? terms.StPrc : 0;
    header.MrPrc = isFixed ? 0 : terms.MrPrc;
    header.DtUM = terms.DtUM;
    header.UKRED = terms.amounts.UKRED;
    header.kwtSR = terms.amounts.credited();
    header.POKP = terms.amounts.kwtPOKP;
    header.POKK = terms.amounts.kwtPOKK;
    header.POKD = terms.amounts.kwtPOKD;
    header.TypHR = terms.byMonths ? u"WM"_s : u"WD"_s;
    header.NrHR = terms.NrHR;
    header.DtHR = terms.DtHR;
    document.header = header;

    document.instalments.clear();
    for (const CreditInstalment &planned : schedule.plan.rows) {
        Instalment &row = document.instalments.emplace_back();
        row.TerS = planned.TerS;
        row.TerZ = MoveToWorkDay(planned.TerS, workDays);
        row.kwtN = planned.kwtRNG;
        row.odsKAP = planned.kwtRODS;
        row.kwtR = planned.kwtNGODS;
    }
}

void complete(Instalment &row)
{
    if (row.TerZ == 0)
        row.TerZ = row.TerS;
    if (IsZeroAmount(row.kwtR))
        row.kwtR = RoundKwota(row.kwtN + row.odsKAP);
}

bool countsMonths(const SnHeader &header)
{
    return header.TypHR == u"WM" || header.TypHR == u"ZM";
}

bool isOfSameCredit(const SnHeader &header, const _Harmonogram &schedule)
{
    return header.DtUM != 0 && schedule.terms.DtUM == header.DtUM &&
           IsZeroAmount(schedule.terms.amounts.UKRED - header.UKRED);
}

bool isScheduleOf(const SnHeader &header, const _Harmonogram &schedule)
{
    const auto separate = schedule.separateCosts();
    return separate && IsZeroAmount(*separate - header.POKD) && isOfSameCredit(header, schedule);
}

/// So long are costs paid that come every month or year. The instalments tell it, whatever
/// frequency was chosen for others since; only one that stands alone doesn't.
static int monthsToRepay(const std::vector<Instalment> &instalments, const CreditTerms &terms)
{
    const int count = int(instalments.size());
    if (count < 2)
        return count * terms.frequency().months;
    const auto monthOf = [](const Instalment &row) {
        const auto [year, month, day] = UnpackDate(row.TerS != 0 ? row.TerS : row.TerZ);
        return year * 12 + month;
    };
    const int apart = monthOf(instalments.back()) - monthOf(instalments.front());
    return std::max(1, apart * count / (count - 1));
}

_RRSO annualCost(const _DokSN &document, const _Harmonogram &schedule)
{
    const SnHeader &header = document.header;
    CreditAmounts amounts{.UKRED = header.UKRED,
                          .kwtPOKP = header.POKP,
                          .kwtPOKK = header.POKK,
                          .kwtPOKD = header.POKD};
    for (const Instalment &row : document.instalments)
        amounts.interest = RoundKwota(amounts.interest + row.odsKAP);
    _RRSO cost(header.NazDok, header.DtUM, monthsToRepay(document.instalments, schedule.terms),
               amounts);
    for (const Instalment &row : document.instalments)
        cost.AddRepayment(row.TerZ, RoundKwota(row.kwtN + row.odsKAP));
    if (isScheduleOf(header, schedule)) {
        constexpr InstalmentFrequency monthly;
        for (const CreditCost &charge : schedule.costs)
            cost.addCost(charge, monthly);
    } else if (header.POKD > 0) {
        cost.AddCharge(header.DtUM, u"Koszty opłacane osobno"_s, header.POKD);
    }
    cost.SortByDate();
    return cost;
}
