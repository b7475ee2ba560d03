// What an enforcement title claims of a settled document, whatever its form: the receivables that
// are overdue on its day, each with its interest.
#pragma once

#include "rates/interest_kinds.h"
#include "rn/settlement.h"

struct TitleClaim {
    const Receivable &receivable;
    double interest = 0;        ///< due on the day of the title
    bool bearsInterest = false; ///< otherwise it may still be due from before
};

/// In the order of the document, which must outlive them. A title whose form has no number for the
/// kind of interest names none.
std::vector<TitleClaim> claimsOf(const RnDocument &settled, bool namesInterest);

/// An authority computes the interest anew from the day that stands on the title. The day after the
/// due date would give it what was paid before, too: then it is the day after a payment.
struct InterestStart {
    PackedDate day = 0;         ///< 0 when the claim bears none
    double interest = 0;        ///< from that day on the principal that is due, through the title's
    bool givesWhatIsDue = true; ///< otherwise it is the day that comes nearest to it
};
InterestStart interestStartOf(const TitleClaim &claim, const RnDocument &settled,
                              const InterestTerms &terms);

/// What is due of interest and stands in no claim: above all that on principal which is paid. What
/// isn't overdue yet will be claimed with its own.
double unclaimedInterest(const RnDocument &settled, bool namesInterest);

/// The document's, but none when nothing that is claimed bears any.
InterestKind claimedInterest(const RnDocument &settled);
