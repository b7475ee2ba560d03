#include "attachments/title_claims.h"

#include "core/money.h"
#include "rn/calc_code.h"
#include "rn/overdue.h"
#include "rn/receivable_kind.h"

#include <algorithm>
#include <cmath>
#include <limits>

std::vector<TitleClaim> claimsOf(const RnDocument &settled, bool namesInterest)
{
    std::vector<TitleClaim> claims;
    for (const Receivable &row : settled.receivables) {
        if (!isOverdue(row, settled.header.DtBr))
            continue;
        TitleClaim &claim = claims.emplace_back(TitleClaim{row});
        if (!namesInterest)
            continue;
        claim.interest = row.result.interestDue;
        claim.bearsInterest = IsKindInterestBearing(GetKindCode(row.OpisN));
    }
    return claims;
}

/// The days behind which interest may begin: the due date, then those of payments.
static std::vector<PackedDate> daysBeforeInterest(const Receivable &row, const RnDocument &settled)
{
    std::vector<PackedDate> days{row.TerZ};
    for (const Payment &payment : settled.payments)
        if (!payment.ZAZ && payment.dtWpl > row.TerZ)
            days.push_back(payment.dtWpl);
    return days;
}

InterestStart interestStartOf(const TitleClaim &claim, const RnDocument &settled,
                              const InterestTerms &terms)
{
    if (!claim.bearsInterest)
        return {};
    const Receivable &row = claim.receivable;
    // Parts of an amount are rounded one by one, their interest on taxes to whole złote.
    const double rounding = terms.tax ? 1 : 2 * oneGrosz;
    // Each payment rounds the interest on what it pays. Nobody is warned of that.
    const double mostAfterPayments = std::max(rounding, 10 * oneGrosz);
    InterestStart nearest;
    double least = std::numeric_limits<double>::max();
    for (const PackedDate day : daysBeforeInterest(row, settled)) {
        if (day > std::max(row.TerZ, settled.header.DtBr))
            continue; // it isn't paid yet
        const double interest =
            terms.CalcTableInterest(day, settled.header.DtBr, row.result.principalDue).interest;
        const double difference = RoundKwota(std::abs(interest - row.result.interestDue));
        if (difference >= least)
            continue;
        least = difference;
        nearest = {NextDay(day), interest, difference <= mostAfterPayments};
        if (difference <= rounding)
            break;
    }
    return nearest;
}

double unclaimedInterest(const RnDocument &settled, bool namesInterest)
{
    double interest = CalcTotals(settled).interestDue;
    for (const TitleClaim &claim : claimsOf(settled, namesInterest))
        interest -= claim.interest;
    for (const Receivable &row : settled.receivables)
        if (isUnpaidPrincipal(row) && !isOverdue(row, settled.header.DtBr))
            interest -= row.result.interestDue;
    return RoundKwota(interest);
}

InterestKind claimedInterest(const RnDocument &settled)
{
    const std::vector<TitleClaim> claims = claimsOf(settled, true);
    const auto isWithout = [](const TitleClaim &claim) {
        return !claim.bearsInterest && IsZeroGrosz(claim.interest);
    };
    return !claims.empty() && std::ranges::all_of(claims, isWithout)
               ? InterestKind::NO
               : CalcCode::of(settled.header.KWF).interestKind;
}
