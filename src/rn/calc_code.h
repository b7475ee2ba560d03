// The six characters that say how a receivables document is to be calculated: "US1K00" is statutory
// interest, payments spread proportionally one receivable after another, no schedule.
#pragma once

#include "core/dates.h"
#include "rates/interest_kinds.h"
#include "rn/benefit_kinds.h"

#include <QString>

#include <optional>

/// How a payment is spread over the receivables. In the order of their digits in the code.
enum class AllocationMode : quint8 {
    ProportionalOverall, ///< between all principal and all interest
    ProportionalSingle,  ///< between principal and interest of one receivable after another
    InterestFirstOverall,
    PrincipalFirst,
    InterestFirstSingle
};

/// Whose claim it is: public law, maintenance fund (its shares are told apart), civil law.
enum class FundMode : quint8 { PP, FA, CP };

struct CalcCode {
    InterestKind interestKind = InterestKind::US;
    AllocationMode mode = AllocationMode::ProportionalSingle;
    bool schedule = false; ///< the receivables are instalments: dates run the other way
    FundMode funds = FundMode::PP;
    bool writeOffColumns = false;
    bool refundColumns = false;
    BenefitKind benefitKind = BenefitKind::Various;

    /// Every character that decides an amount has a meaning. Any sign has one in the place of the
    /// way in which payments are spread.
    static bool isCode(QStringView text);
    /// None for a text of fewer than five characters.
    static std::optional<CalcCode> parse(QStringView code);
    /// By which a document is calculated: "US1K00" when its code is none.
    static CalcCode of(QStringView code) { return parse(code).value_or(CalcCode()); }
    /// "US1K00"
    QString text() const;

    /// Interest on taxes is rounded by its own rule.
    bool taxInterest() const
    {
        return funds == FundMode::PP && interestKind == InterestKind::PZ &&
               mode == AllocationMode::ProportionalSingle;
    }
    bool operator==(const CalcCode &) const = default;
};

QString allocationModeName(AllocationMode mode);
/// How payments are spread until a day. Those of the maintenance fund follow a rule of their own
/// since 2015.09.18, whatever the mode.
QString allocationName(const CalcCode &code, PackedDate date);
/// "PP", "FA" or "CP"
QString fundModeCode(FundMode funds);
