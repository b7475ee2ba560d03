// The repayment schedule of a credit: its terms, the costs that are paid separately, the rates by
// which it was made, and its instalments. Windows edit it, reports show it, files keep it.
#pragma once

#include "core/line_reader.h"
#include "credit/annual_cost.h"
#include "credit/instalment_plan.h"

class TPLOAG;

struct _Harmonogram {
    CreditTerms terms;
    std::vector<CreditCost> costs;
    std::vector<RateRow> rates; ///< those of agreed interest that changes
    CreditPlan plan;

    bool HasData() const
    {
        return terms.DtUM != 0 || terms.DtPR != 0 || terms.lbR != 0 || terms.amounts.UKRED != 0 ||
               !costs.empty();
    }

    /// Makes the instalments; true when they are sound. Rates of tables are the program's.
    bool Generate(const TPLOAG &program);
    InterestRates ratesInForce(const TPLOAG &program) const;
    /// Its rates are in tables, which change without it.
    bool hasRatesOfProgram() const
    {
        return terms.interestKind != InterestKind::UM && terms.interestKind != InterestKind::UZ;
    }

    /// There are as many instalments as there should be, they repay the credit and bear interest.
    bool IsConsistent() const;
    /// What is paid beside them; none while a cost is half typed.
    std::optional<double> separateCosts() const;
    /// All of it belongs together: the instalments are those of the terms, whichever way it was
    /// found how large equal ones are, and whatever the tables of the program said then.
    bool followsTerms(const TPLOAG &program) const;
    /// With the interest of the instalments, when these are sound.
    CreditAmounts amounts() const;
    /// How long a złoty is owed on average, in percent of the whole time.
    double meanTermPercent() const;
    /// What the instalments and the costs come to a year; not yet computed.
    _RRSO annualCost() const;

    /// The section of a file. Writing is false when a text has a character that Windows-1250 lacks.
    [[nodiscard]] bool SaveToFile(QByteArray &out) const;
    void LoadFromFile(LineReader &lines);
};
