#include "rn/overdue.h"

#include "core/money.h"
#include "rn/receivable_kind.h"

bool isUnpaidPrincipal(const Receivable &row)
{
    return !row.ZAZ && IsKindNG(GetKindCode(row.OpisN)) && row.result.principalDue > leastAmount;
}

bool isOverdue(const Receivable &row, PackedDate day)
{
    return isUnpaidPrincipal(row) && row.TerZ < day;
}
