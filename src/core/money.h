// The rules of money: when an amount is nothing, and how it is rounded to the grosz. Amounts are
// doubles; nothing else in the program decides a grosz.
#pragma once

#include <QtGlobal>

bool IsZeroAmount(double x);        ///< -0.00001 < x < 0.00001
bool IsZeroGrosz(double x);         ///< -0.004 < x < 0.004
bool IsNegativeAmount(double x);    ///< x < -0.0001
bool IsNotPositiveAmount(double x); ///< x < 0.00001
bool IsZeroValue(double x);         ///< -0.000001 < x < 0.000001

/// The whole number of grosze nearest to an amount. Halves go away from zero, and so does what lies
/// a hair below a half only because a double cannot hold it.
double Grosze(double x);
/// The double nearest to that number of grosze.
double RoundKwota(double x);
double RoundToUnit(double value, double unit);

/// Debits, credits and their count.
struct DebCredAcc {
    qint32 count = 0;
    double debit = 0;
    double credit = 0;
    bool operator==(const DebCredAcc &) const = default;
};

DebCredAcc DebCredClear();
void DebCredAdd(DebCredAcc &sums, double debit, double credit);
void DebCredSub(DebCredAcc &sums, double debit, double credit);
void DebCredAddAcc(DebCredAcc &sums, const DebCredAcc &other);
void DebCredSubAcc(DebCredAcc &sums, const DebCredAcc &other);
/// The balance on the side where it belongs, the other side 0; both 0 when it is nothing.
struct DebCredSides {
    double debit = 0;
    double credit = 0;
};
DebCredSides DebCredSplit(double debit, double credit);
double DebCredDebitBalance(const DebCredAcc &sums);
DebCredAcc DebCredBalance(const DebCredAcc &sums);
/// The balance debit - credit with its sign in `debit`, and its negation in `credit`.
DebCredAcc DebCredSignedBalance(const DebCredAcc &sums);
bool DebCredIsZero(const DebCredAcc &sums);
