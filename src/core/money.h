// The rules of money: when an amount is nothing, and how it is rounded to the grosz. Amounts are
// doubles; nothing else in the program decides a grosz.
#pragma once

#include <QtGlobal>

constexpr bool IsZeroAmount(double x)
{
    return x > -0.00001 && x < 0.00001;
}
constexpr bool IsZeroGrosz(double x)
{
    return x > -0.004 && x < 0.004;
}
constexpr bool IsNegativeAmount(double x)
{
    return x < -0.0001;
}
constexpr bool IsNotPositiveAmount(double x)
{
    return x < 0.00001;
}
constexpr bool IsZeroValue(double x)
{
    return x > -0.000001 && x < 0.000001;
}

constexpr double oneGrosz = 0.01;

/// What is above it is an amount. Amounts are whole grosze, so it means a grosz; a sum of doubles
/// may lie a hair below that.
constexpr double leastAmount = 0.00999;

/// A little over a half, so that an amount which lies a hair below a half, only because a double
/// cannot hold it, is rounded as the half that was meant.
constexpr double roundingBias = 0.5000005;

/// The whole number of grosze nearest to an amount, halves away from zero.
constexpr double Grosze(double x)
{
    if (!(x > -1e15 && x < 1e15)) // a double of that size cannot hold a grosz
        return x * 100;
    // The złote are set aside first: their part of the product would take the places in which the
    // rest of a grosz stands, and large amounts would be rounded by another rule than small ones.
    const auto whole = static_cast<qint64>(x);
    const double grosze = (x - static_cast<double>(whole)) * 100;
    const double bias = x < 0 ? -roundingBias : roundingBias;
    return static_cast<double>(whole * 100 + static_cast<qint64>(grosze + bias));
}

/// The double nearest to that number of grosze, so equal amounts are equal numbers.
constexpr double RoundKwota(double x)
{
    return Grosze(x) / 100;
}

/// To a whole multiple of a unit, by the same rule.
double RoundToUnit(double value, double unit);

/// Debits, credits and their count.
struct DebCredAcc {
    qint32 count = 0;
    double debit = 0;
    double credit = 0;
    bool operator==(const DebCredAcc &) const = default;
};

void DebCredAdd(DebCredAcc &sums, double debit, double credit);
void DebCredSub(DebCredAcc &sums, double debit, double credit);
void DebCredAddAcc(DebCredAcc &sums, const DebCredAcc &other);
/// The count stays at 0 or above.
void DebCredSubAcc(DebCredAcc &sums, const DebCredAcc &other);
/// The balance on the side where it belongs, the other side 0; both 0 when it is nothing.
struct DebCredSides {
    double debit = 0;
    double credit = 0;
    bool operator==(const DebCredSides &) const = default;
};
DebCredSides DebCredSplit(double debit, double credit);
double DebCredDebitBalance(const DebCredAcc &sums);
DebCredAcc DebCredBalance(const DebCredAcc &sums);
/// The balance debit - credit with its sign in `debit`, and its negation in `credit`.
DebCredAcc DebCredSignedBalance(const DebCredAcc &sums);
bool DebCredIsZero(const DebCredAcc &sums);
