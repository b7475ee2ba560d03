#include "rn/splits.h"

#include "core/money.h"

#include <algorithm>

namespace
{
PaymentSplit withInterest(double interest, double payment)
{
    return {interest, std::max(0.0, RoundKwota(payment - interest))};
}

/// A payment that is a grosz short still covers what is due.
bool covers(double payment, double interestDue, double principalDue)
{
    constexpr double mostMissing = 0.01;
    return RoundKwota(payment + mostMissing) >= RoundKwota(interestDue + principalDue);
}

double proportionalInterest(double interestDue, double principalDue, double payment)
{
    if (covers(payment, interestDue, principalDue))
        return std::min(interestDue, payment);
    if (IsZeroAmount(principalDue))
        return payment;
    const double ratio = interestDue / principalDue;
    return RoundKwota(payment * ratio / (ratio + 1));
}

/// So much more interest than accrued may come from rounding.
constexpr double mostFromRounding = 0.02;

/// The share of interest is all that is due, and a little more than accrued on the principal that
/// the payment then pays: those grosze come from rounding, and the principal takes them.
double refined(const InterestTerms &terms, PackedDate dueDate, PackedDate paymentDate,
               double interestDue, double interest, double payment)
{
    const auto accruedOnRest = [&](double share) {
        return terms.CalcTableInterest(dueDate, paymentDate, RoundKwota(payment - share)).interest;
    };
    if (interest != interestDue || RoundKwota(payment - interest) <= leastAmount)
        return interest;
    const double accrued = accruedOnRest(interest);
    const double excess = RoundKwota(interest - accrued);
    if (excess <= 0 || excess > mostFromRounding)
        return interest;
    return excess == mostFromRounding ? accruedOnRest(accrued) : accrued;
}
} // namespace

InterestSum InterestTerms::CalcTableInterest(PackedDate from, PackedDate to, double amount) const
{
    InterestSum sum = rates.sumOfInterest(from, to, amount, breaks);
    if (tax)
        sum.interest = RoundTaxInterest(to, sum.interest);
    return sum;
}

InterestSum InterestTerms::interestOnPart(PackedDate from, PackedDate to, double part) const
{
    InterestSum sum = rates.sumOfInterest(from, to, part, breaks);
    if (tax)
        sum.interest = RoundToUnit(sum.interest, 1);
    return sum;
}

double CalcProportionalAmount(double a, double b, double c)
{
    if (std::min({a, b, c}) <= leastAmount)
        return 0;
    return IsZeroAmount(c - b) ? a : RoundKwota(a * (b / c));
}

PaymentSplit SplitInterestFirst(double interestDue, double payment)
{
    return withInterest(std::min(interestDue, payment), payment);
}

PaymentSplit SplitProportional(double interestDue, double principalDue, double payment)
{
    return withInterest(proportionalInterest(interestDue, principalDue, payment), payment);
}

PaymentSplit SplitProportional(const InterestTerms &terms, PackedDate dueDate,
                               PackedDate paymentDate, double interestDue, double principalDue,
                               double payment)
{
    double interest = proportionalInterest(interestDue, principalDue, payment);
    if (covers(payment, interestDue, principalDue))
        return withInterest(interest, payment);
    interest = refined(terms, dueDate, paymentDate, interestDue, interest, payment);
    if (terms.tax)
        interest = std::min({RoundToUnit(interest, 1), interestDue, payment});
    return withInterest(interest, payment);
}
