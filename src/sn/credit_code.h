// The six characters that say how a credit is to be settled: "UM2K61" bears interest at one agreed
// rate, is repaid in equal instalments, and what is paid too much waits for no later one.
#pragma once

#include "credit/credit_terms.h"

struct CreditCode {
    InterestKind interestKind = InterestKind::UM; ///< one of creditInterestKinds
    /// What is left of a payment pays instalments that are not due yet.
    bool paysAhead = true;
    InstalmentKind instalmentKind = InstalmentKind::Equal;

    /// What cannot be read is as above, but a table of rates goes with decreasing instalments.
    static CreditCode of(QStringView code);
    QString text() const;
    bool operator==(const CreditCode &) const = default;
};
