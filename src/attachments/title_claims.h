// What an enforcement title claims of a settled document, whatever its form: the receivables that
// are overdue on its day, each with its interest.
#pragma once

#include "attachments/title_positions.h"
#include "rates/interest_kinds.h"

struct TitleClaim {
    const Receivable &receivable;
    double interest = 0;        ///< due on the day of the title
    bool bearsInterest = false; ///< otherwise it may still be due from before
};

/// In the order of the document, which must outlive them. A title whose form has no number for the
/// kind of interest names none.
std::vector<TitleClaim> claimsOf(const RnDocument &settled, bool namesInterest);

/// No day when it bears none.
InterestStart interestStartOf(const TitleClaim &claim, const RnDocument &settled,
                              const InterestTerms &terms);

/// What is due of interest and stands in no claim: above all that on principal which is paid. What
/// isn't overdue yet will be claimed with its own.
double unclaimedInterest(const RnDocument &settled, bool namesInterest);

/// The document's, but none when nothing that is claimed bears any.
InterestKind claimedInterest(const RnDocument &settled);
