// Settles a debt that is repaid in instalments on a day: the interest on the capital, how each
// payment is spread, what is overdue, and the late interest on it. Real-estate instalments and
// credits are settled here; cards are printed from the entries of the ledger.
#pragma once

#include "rates/days_without_rate.h"
#include "rn/later_rows.h"
#include "rn/ledger.h"
#include "sn/sn_document.h"

/// Where the calculators differ.
struct InstalmentRules {
    /// Interest on the capital is computed; otherwise it was typed.
    bool computesCapitalInterest;
    /// A payment pays it first, then principal and late interest in the ratio in which they are
    /// due. Otherwise it pays late interest, interest on the capital, and principal.
    bool paysCapitalInterestFirst;
    /// What is left of a payment pays all later instalments. Otherwise only those that fall due by
    /// the settlement date. What then remains is posted as an overpayment.
    bool paysAllAhead;

    static const InstalmentRules Sale;
    static const InstalmentRules Levy; ///< also a compensation that is returned
    static const InstalmentRules Credit;
    static const InstalmentRules CreditWithoutPrepayment;
};

inline constexpr InstalmentRules InstalmentRules::Sale = {true, false, true};
inline constexpr InstalmentRules InstalmentRules::Levy = {true, true, true};
inline constexpr InstalmentRules InstalmentRules::Credit = {false, false, true};
inline constexpr InstalmentRules InstalmentRules::CreditWithoutPrepayment = {false, false, false};

struct InstalmentRates {
    InterestRates late;
    InterestRates capital;
    /// Each instalment bears interest on itself from the start; otherwise all that is unpaid bears
    /// it, from one due date to the next.
    bool onInstalments = false;
};

/// The interest on the capital of each instalment, with its breakdown; its amount is what bore it.
/// None is due by the first day. After the cut-off date no rate changes.
std::vector<Interest> CalcCapitalInterest(const _DokSN &document, const InstalmentRates &rates,
                                          PackedDate cutoff);

struct InstalmentSettlement {
    _DokSN document; ///< with the results of its rows
    _TREE_ZAP ledger;
    int excludedInstalments = 0; ///< rows that were left out because they are marked
    int excludedPayments = 0;
    LaterRows later = {}; ///< payments alone: instalments are there to fall due
    DaysWithoutRate withoutRate = {};
    bool hasUsersRates = false; ///< the interest on the capital is of a table that the user changed
};

/// On the settlement date of the header. Rows are taken in their order; the windows sort them
/// first.
InstalmentSettlement settle(const _DokSN &document, const InstalmentRules &rules,
                            const InstalmentRates &rates);

/// Says for each instalment of a credit which rate its typed interest stands for, and on what.
void DescribeCapitalBasis(_DokSN &document, bool onInstalments, bool byMonths);
