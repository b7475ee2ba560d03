#include "rn/title_claims.h"

#include "core/money.h"
#include "rn/receivable_kind.h"

std::vector<TitleClaim> claimsOf(const RnDocument &settled, bool namesInterest)
{
    std::vector<TitleClaim> claims;
    for (const Receivable &row : settled.receivables) {
        const int kind = GetKindCode(row.OpisN);
        if (row.ZAZ || row.result.principalDue <= leastAmount || !IsKindNG(kind))
            continue;
        TitleClaim &claim = claims.emplace_back(TitleClaim{row});
        if (!namesInterest)
            continue;
        claim.interest = row.result.interestDue;
        claim.bearsInterest = IsKindInterestBearing(kind);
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
    return RoundKwota(interest);
}
