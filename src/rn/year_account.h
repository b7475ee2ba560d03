// What was charged, written off, paid and refunded on one account, told apart by year and month.
// The ledger of a settlement keeps eight of them; summaries add them up.
#pragma once

#include "core/money.h"
#include "core/periods.h"

enum class Posting { Charge, WriteOff, Payment, Refund };

struct YearAccount {
    Period period = 0; ///< the month of the settlement
    PackedDate yearStart = 0;
    DebCredAcc opening;
    DebCredAcc beforeYear;
    DebCredAcc inYear;
    DebCredAcc inMonth;
    DebCredAcc closing; ///< only in summaries
    double charges = 0;
    double writeOffs = 0;
    double payments = 0;
    double refunds = 0;
    bool operator==(const YearAccount &) const = default;
};

YearAccount InitYearAccount(PackedDate date);
void PostYearAccount(YearAccount &account, Posting type, PackedDate date, double debit,
                     double credit);

/// All movements, before and in the year.
DebCredAcc GetYearAccountMovements(const YearAccount &account);
// These are balances: an amount on one side.
DebCredAcc GetYearAccountOpening(const YearAccount &account);
DebCredAcc
GetYearAccountRunning(const YearAccount &account); ///< opening, then the year's movements
DebCredAcc GetYearAccountClosing(const YearAccount &account);

/// What an earlier account holds becomes the time before the year; the rest is the year.
void RebaseYearAccount(YearAccount &account, const YearAccount &earlier);
void AddYearAccount(YearAccount &summary, const YearAccount &account);
void SubtractYearAccount(YearAccount &summary, const YearAccount &account);
