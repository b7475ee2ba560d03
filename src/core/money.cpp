#include "core/money.h"

#include <algorithm>
#include <cmath>

double RoundToUnit(double value, double unit)
{
    const double units = std::trunc(value / unit + (value < 0 ? -roundingBias : roundingBias));
    // 0.1 and 0.01 are no exact doubles, 10 and 100 are: dividing gives the nearest double.
    const double unitsInOne = std::round(1 / unit);
    const bool isFraction = unitsInOne > 1 && unitsInOne * unit == 1;
    return (isFraction ? units / unitsInOne : units * unit) + 0.0; // never -0
}

void DebCredAdd(DebCredAcc &sums, double debit, double credit)
{
    DebCredAddAcc(sums, {1, debit, credit});
}

void DebCredSub(DebCredAcc &sums, double debit, double credit)
{
    DebCredAddAcc(sums, {-1, -debit, -credit});
}

void DebCredAddAcc(DebCredAcc &sums, const DebCredAcc &other)
{
    sums.count += other.count;
    sums.debit += other.debit;
    sums.credit += other.credit;
}

void DebCredSubAcc(DebCredAcc &sums, const DebCredAcc &other)
{
    sums.count = std::max(0, sums.count - other.count);
    sums.debit -= other.debit;
    sums.credit -= other.credit;
}

DebCredSides DebCredSplit(double debit, double credit)
{
    const double balance = debit - credit;
    if (IsZeroGrosz(balance))
        return {};
    return balance > 0 ? DebCredSides{balance, 0} : DebCredSides{0, -balance};
}

double DebCredDebitBalance(const DebCredAcc &sums)
{
    return DebCredSplit(sums.debit, sums.credit).debit;
}

DebCredAcc DebCredBalance(const DebCredAcc &sums)
{
    const auto [debit, credit] = DebCredSplit(sums.debit, sums.credit);
    return {1, debit, credit};
}

DebCredAcc DebCredSignedBalance(const DebCredAcc &sums)
{
    const auto [debit, credit] = DebCredSplit(sums.debit, sums.credit);
    return {1, debit - credit, credit - debit};
}

bool DebCredIsZero(const DebCredAcc &sums)
{
    return IsZeroGrosz(sums.debit) && IsZeroGrosz(sums.credit);
}
