#include "rn/report_sums.h"

#include "rn/calc_code.h"
#include "rn/receivable_kind.h"

namespace
{
void addAll(ReportSums &sums, const Receivable &row)
{
    const ReceivableResult &result = row.result;
    DebCredAdd(sums.all, result.principalPaid + result.interestPaid,
               row.kwtN + result.interestCharged);
}

void addPrincipal(ReportSums &sums, const Receivable &row, bool isOverdue)
{
    const ReceivableResult &result = row.result;
    DebCredAdd(sums.principal, result.principalPaid, row.kwtN);
    DebCredAdd(sums.interest, result.interestPaid, result.interestCharged);
    addAll(sums, row);
    if (isOverdue)
        DebCredAdd(sums.overdue, result.interestDue, result.principalDue);
}

void addCosts(ReportSums &sums, const Receivable &row, bool isOverdue)
{
    const ReceivableResult &result = row.result;
    DebCredAdd(sums.costs, result.principalPaid, row.kwtN);
    addAll(sums, row);
    if (isOverdue)
        DebCredAdd(sums.overdueCosts, 0, result.principalDue);
    if (result.interestCharged == 0)
        return;
    DebCredAdd(sums.interest, result.interestPaid, result.interestCharged);
    if (isOverdue)
        DebCredAdd(sums.overdue, result.interestDue, 0);
}

void addShares(ReportSums &sums, const Receivable &row, PackedDate booked, bool isOverdue)
{
    const FundShares &charged = row.result.shares;
    DebCredAdd(sums.BP, 0, charged.BP);
    DebCredAdd(sums.GW, 0, charged.GW);
    DebCredAdd(sums.GD, 0, charged.GD);
    if (!isOverdue)
        return;
    const double due = row.result.principalDue;
    const FundShares overdue =
        IsZeroAmount(row.kwtN - due) ? charged : SplitFundShares(row.OpisN, booked, booked, due);
    DebCredAdd(sums.overdueBP, 0, overdue.BP);
    DebCredAdd(sums.overdueGW, 0, overdue.GW);
    DebCredAdd(sums.overdueGD, 0, overdue.GD);
}

void addPayment(ReportSums &sums, const Payment &row)
{
    const PaymentResult &result = row.result;
    DebCredAdd(sums.payments, result.settled, row.kwtWpl);
    DebCredAdd(sums.overpayments, result.overpayment, 0);
    DebCredAdd(sums.all, result.overpayment, 0);
    DebCredAdd(sums.BP, result.shares.BP, 0);
    DebCredAdd(sums.GW, result.shares.GW, 0);
    DebCredAdd(sums.GD, result.shares.GD, 0);
}
} // namespace

ReportSums CalcReportSums(const RnDocument &settled, PackedDate date)
{
    const CalcCode code = CalcCode::of(settled.header.KWF);
    ReportSums sums;
    for (const Receivable &row : settled.receivables) {
        const PackedDate booked = bookedOn(row);
        // Instalments are owed from the day on which they were granted.
        if (row.ZAZ || (!code.schedule && booked > date))
            continue;
        const bool isOverdue = row.TerZ < date;
        if (IsKindMarked(row.kpr)) {
            addCosts(sums, row, isOverdue);
            continue;
        }
        addPrincipal(sums, row, isOverdue);
        if (code.funds == FundMode::FA)
            addShares(sums, row, booked, isOverdue);
    }
    for (const Payment &row : settled.payments) {
        if (!row.ZAZ && bookedOn(row) <= date)
            addPayment(sums, row);
    }
    return sums;
}
