// How a payment is split between the interest and the principal of one receivable, and the interest
// that it takes to know. The settlement, schedules and the other calculators split here.
#pragma once

#include "rates/interest.h"

/// How a document charges interest.
struct InterestTerms {
    InterestRates rates;
    Breaks breaks;
    bool tax = false; ///< rounded as interest on taxes is

    /// From the day after `from` through `to`.
    InterestSum CalcTableInterest(PackedDate from, PackedDate to, double amount) const;
    /// The same on a part of a debt: that of a tax is never too small to bear any.
    InterestSum interestOnPart(PackedDate from, PackedDate to, double part) const;
};

/// The part of `a` that belongs to the part `b` of `c`.
double CalcProportionalAmount(double a, double b, double c);

struct PaymentSplit {
    double interest = 0;
    double principal = 0;
    bool operator==(const PaymentSplit &) const = default;
};

/// The interest first. What is left of the payment is the principal.
PaymentSplit SplitInterestFirst(double interestDue, double payment);

/// In the ratio of what is due, and all interest once the payment covers both.
PaymentSplit SplitProportional(double interestDue, double principalDue, double payment);
/// The same, but a payment that falls a little short and would still pay all interest pays what
/// accrued on the principal that it pays, and interest on taxes is paid in whole złote.
PaymentSplit SplitProportional(const InterestTerms &terms, PackedDate dueDate,
                               PackedDate paymentDate, double interestDue, double principalDue,
                               double payment);
