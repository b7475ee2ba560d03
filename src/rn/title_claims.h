// What an enforcement title claims of a settled document, whatever its form: the receivables whose
// principal is still due, each with its interest.
#pragma once

#include "rn/rn_document.h"

struct TitleClaim {
    const Receivable &receivable;
    double interest = 0;         ///< due on the day of the title
    PackedDate interestFrom = 0; ///< 0 when it bears none, whatever is due from before
};

/// In the order of the document, which must outlive them. A title whose form has no number for the
/// kind of interest names none.
std::vector<TitleClaim> claimsOf(const RnDocument &settled, bool namesInterest);

/// What is due of interest and stands in no claim: above all that on principal which is paid.
double unclaimedInterest(const RnDocument &settled, bool namesInterest);
