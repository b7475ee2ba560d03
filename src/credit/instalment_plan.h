// Finds the instalments that repay a credit: equal ones, or such that fall or grow. Pure figures:
// terms and rates in, instalments out. Schedules of credits are made here.
#pragma once

#include "credit/credit_terms.h"
#include "rates/interest.h"

#include <span>
#include <vector>

/// Of the rate at the beginning of POPRC.
inline constexpr int rateWidth = 7;

struct CreditInstalment {
    PackedDate TerS = 0; ///< due date
    double kwtRNG = 0;   ///< principal that it repays
    double kwtRODS = 0;  ///< interest
    double kwtNGODS = 0; ///< both
    QString POPRC;       ///< rate, period and basis of the interest: "   8,00% (1mc)    1 000,00"
    double kwtNCK = 0;   ///< debt after it, among equal instalments; else before it
    bool operator==(const CreditInstalment &) const = default;
};

struct CreditPlan {
    std::vector<CreditInstalment> rows;
    double estimate = 0;   ///< of equal instalments, by the annuity formula; 0: not known any more
    double instalment = 0; ///< the equal instalment that was chosen; the last one balances
};

/// The rates are those in force for the terms, without the margin. Where a table changes its rate,
/// an equal instalment is found anew for what is left. Fewer instalments than the terms ask for
/// when there are no rates yet or no dates any more. If some were agreed, equal ones are as large.
CreditPlan planInstalments(const CreditTerms &terms, const InterestRates &rates,
                           std::span<const CreditInstalment> agreed = {});

/// 0 without an amount.
double AnnuityInstalment(int count, int monthsPerPeriod, double amount, double annualRate);
