#include "attachments/title_claims.h"

#include "core/money.h"
#include "rn/calc_code.h"
#include "rn/overdue.h"
#include "rn/receivable_kind.h"

#include <algorithm>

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

InterestStart interestStartOf(const TitleClaim &claim, const RnDocument &settled,
                              const InterestTerms &terms)
{
    return claim.bearsInterest ? interestStartOf(claim.receivable, settled, terms)
                               : InterestStart();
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
