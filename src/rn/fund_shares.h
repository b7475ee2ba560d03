// The shares of three funds in a receivable of the maintenance fund, and in what is paid on it.
#pragma once

#include "core/dates.h"
#include "core/money.h"

#include <QString>

struct FundShares {
    double BP = 0;
    double GW = 0;
    double GD = 0;
    bool operator==(const FundShares &) const = default;

    double total() const { return RoundKwota(BP + GW + GD); }
    FundShares &operator+=(const FundShares &other);
    FundShares &operator-=(const FundShares &other);
};

/// From 2015.09.18 on the shares are 60 % BP and 40 % GW, and payments go to all interest first.
constexpr bool IsAfterFundCutoff(PackedDate date)
{
    return date >= PackDate(2015, 9, 18);
}

/// Before that day it is 20 % GW, 20 % GD and the rest BP, unless the description has a mark:
/// "<BP>" 80 % BP and 20 % GW, "<GW>" the later shares. One of the two dates is enough to be late.
FundShares SplitFundShares(QStringView description, PackedDate date1, PackedDate date2,
                           double amount);

// A payment that pays a receivable off gets what is left of the receivable's shares, so that no
// grosz of rounding stays behind. Its own shares stay when the sums differ.

FundShares closeFundShares(const FundShares &payment, const FundShares &receivable,
                           const FundShares &paidBefore);
/// The same for payments that know no GD, which goes to GW. A receivable with more than the usual
/// share of BP is left alone.
FundShares closeLateFundShares(const FundShares &payment, const FundShares &receivable,
                               const FundShares &paidBefore);
