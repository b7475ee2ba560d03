// What a settled document adds to a summary of many: what was charged and paid, what is overdue.
#pragma once

#include "rn/rn_document.h"

/// Paid amounts are debits, charged and overdue ones credits.
struct ReportSums {
    DebCredAcc principal;
    DebCredAcc interest;
    DebCredAcc costs;
    DebCredAcc overdue; ///< interest as debit, principal as credit
    DebCredAcc overdueCosts;
    DebCredAcc payments; ///< settled against received
    DebCredAcc overpayments;
    DebCredAcc all;
    // Shares of the maintenance fund's receivables.
    DebCredAcc BP;
    DebCredAcc GW;
    DebCredAcc GD;
    DebCredAcc overdueBP;
    DebCredAcc overdueGW;
    DebCredAcc overdueGD;
    bool operator==(const ReportSums &) const = default;
};

/// Of what was booked up to a date. Overdue is what fell due before it.
ReportSums CalcReportSums(const RnDocument &settled, PackedDate date);
