#include "rn/fund_shares.h"

#include "rn/markers.h"

using namespace Qt::StringLiterals;

FundShares &FundShares::operator+=(const FundShares &other)
{
    BP = RoundKwota(BP + other.BP);
    GW = RoundKwota(GW + other.GW);
    GD = RoundKwota(GD + other.GD);
    return *this;
}

FundShares &FundShares::operator-=(const FundShares &other)
{
    return *this += {-other.BP, -other.GW, -other.GD};
}

FundShares SplitFundShares(QStringView description, PackedDate date1, PackedDate date2,
                           double amount)
{
    if (amount <= leastAmount)
        return {};
    constexpr double leastDivided = 0.03; // a grosz for each
    if (amount < leastDivided)
        return {amount, 0, 0};
    const double fifth = RoundKwota(amount * 0.2);
    const double rest = RoundKwota(amount - fifth - fifth);
    const bool isLate = IsAfterFundCutoff(date1) || IsAfterFundCutoff(date2);
    if (!isLate && hasMarker(description, "<BP"_L1))
        return {RoundKwota(fifth + rest), fifth, 0};
    if (isLate || hasMarker(description, "<GW"_L1))
        return {rest, RoundKwota(fifth + fifth), 0};
    return {rest, fifth, fifth};
}

FundShares closeFundShares(const FundShares &payment, const FundShares &receivable,
                           const FundShares &paidBefore)
{
    FundShares left = receivable;
    left -= paidBefore;
    return payment.total() == left.total() ? left : payment;
}

FundShares closeLateFundShares(const FundShares &payment, const FundShares &receivable,
                               const FundShares &paidBefore)
{
    const double fifth = RoundKwota(receivable.total() * 0.2);
    if (receivable.BP > RoundKwota(receivable.total() - 2 * fifth))
        return payment;
    const FundShares closed = closeFundShares(payment, receivable, paidBefore);
    return {closed.BP, RoundKwota(closed.GW + closed.GD), 0};
}
