#include "credit/credit_schedule.h"

#include "core/document_sections.h"
#include "core/money.h"
#include "credit/credit_fields.h"
#include "rates/program_tables.h"

#include <algorithm>

using namespace Qt::StringLiterals;

InterestRates _Harmonogram::ratesInForce(const TPLOAG &program) const
{
    if (hasRatesOfProgram())
        return program.rates(terms.interestKind);
    return terms.interestKind == InterestKind::UM ? InterestRates::fixed(terms.StPrc)
                                                  : InterestRates(rates);
}

bool _Harmonogram::Generate(const TPLOAG &program)
{
    plan = planInstalments(terms, ratesInForce(program));
    return IsConsistent();
}

bool _Harmonogram::IsConsistent() const
{
    double principal = 0;
    for (const CreditInstalment &row : plan.rows) {
        // A long first period may take a whole instalment for its interest.
        if (row.kwtRNG < 0 || row.kwtRODS <= 0)
            return false;
        principal += row.kwtRNG;
    }
    return !plan.rows.empty() && int(plan.rows.size()) == terms.lbR &&
           IsZeroGrosz(principal - terms.amounts.credited());
}

std::optional<double> _Harmonogram::separateCosts() const
{
    double sum = 0;
    for (const CreditCost &cost : costs) {
        if (cost.Typ.isEmpty() || cost.TerZ == 0)
            return {};
        sum += cost.kwtPOKD;
    }
    return sum;
}

bool _Harmonogram::followsTerms(const TPLOAG &program) const
{
    const auto separate = separateCosts();
    if (!IsConsistent() || !separate || !IsZeroAmount(*separate - terms.amounts.kwtPOKD))
        return false;
    if (hasRatesOfProgram())
        return std::ranges::equal(instalmentDueDates(terms.DtPR, terms.lbR, terms.frequency()),
                                  plan.rows, {}, {}, &CreditInstalment::TerS);
    const auto repaid = [](const CreditInstalment &row) {
        return std::tuple(row.TerS, row.kwtRNG, row.kwtRODS);
    };
    return std::ranges::equal(planInstalments(terms, ratesInForce(program), plan.rows).rows,
                              plan.rows, {}, repaid, repaid);
}

CreditAmounts _Harmonogram::amounts() const
{
    CreditAmounts amounts = terms.amounts;
    amounts.interest = 0;
    if (IsConsistent()) {
        for (const CreditInstalment &row : plan.rows)
            amounts.interest = RoundKwota(amounts.interest + row.kwtRODS);
    }
    return amounts;
}

double _Harmonogram::meanTermPercent() const
{
    const int wholeTerm = plan.rows.empty() ? 0 : CountDays(terms.DtUM, plan.rows.back().TerS);
    const double credited = terms.amounts.credited();
    if (wholeTerm == 0 || IsZeroAmount(credited))
        return 0;
    double weighted = 0;
    for (const CreditInstalment &row : plan.rows)
        weighted += CountDays(terms.DtUM, row.TerS) * row.kwtRNG;
    return weighted / wholeTerm / credited * 100;
}

_RRSO _Harmonogram::annualCost() const
{
    _RRSO cost(terms.NazKred, terms.DtUM, terms.lbR, amounts());
    for (const CreditInstalment &row : plan.rows)
        cost.AddRepayment(row.TerS, row.kwtNGODS);
    for (const CreditCost &charge : costs)
        cost.addCost(charge, terms.frequency());
    cost.SortByDate();
    return cost;
}

// --- The section of a file

static constexpr QByteArrayView sectionLine = "<HARMONOGRAM>\r\n";

template <RowOf<RateRow> Row, typename Visitor>
static void visitFields(Row &row, Visitor field)
{
    field(Field{u"prcR", u"Oprocentowanie", ValueType::F, 6, 2}, row.annual);
    field(Field{u"dtOd", u"od dnia", ValueType::DT, 10}, row.from);
}

bool _Harmonogram::SaveToFile(QByteArray &out) const
{
    _TSetP fields = creditTermsFields();
    if (!toRecord(terms, fields))
        return false;
    out.append(sectionLine);
    const bool keepsRates = terms.interestKind == InterestKind::UZ;
    return writeValues(out, fields) && writeRows(out, u"POKD"_s, costs, u"HARMONOGRAM.HRPOKD"_s) &&
           writeRows(out, u"TbStPrc"_s, keepsRates ? rates : std::vector<RateRow>(),
                     u"HARMONOGRAM.TbStPrc"_s) &&
           writeRows(out, u"HR"_s, plan.rows, u"HARMONOGRAM.HR"_s);
}

void _Harmonogram::LoadFromFile(LineReader &lines)
{
    *this = {};
    _TSetP fields = creditTermsFields();
    readValues(lines, fields);
    terms = creditTermsFromRecord(fields);
    readRows(lines, costs);
    readRows(lines, rates);
    for (RateRow &row : rates) // the short real of the record holds no more than its decimals
        row.annual = RoundKwota(row.annual);
    std::erase_if(rates, [](const RateRow &row) { return row.from == 0 || row.annual == 0; });
    readRows(lines, plan.rows);
    for (CreditInstalment &row : plan.rows) // files keep no blanks before a text
        row.POPRC.prepend(Blanks(rateWidth - int(row.POPRC.indexOf(u'%'))));
    if (plan.rows.size() > 1)
        plan.instalment = (plan.rows.end() - 2)->kwtNGODS; // the last one balances
    if (terms.interestKind == InterestKind::UM)
        plan.estimate = AnnuityInstalment(terms.lbR, terms.frequency().months,
                                          terms.amounts.credited(), terms.StPrc);
}
