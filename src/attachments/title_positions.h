// What an enforcement title says of the receivables of its document beside their amounts: the day
// from which each bears interest, and the period for which it is owed. Titles of all forms and the
// questions before they are issued ask here.
#pragma once

#include "rn/settlement.h"

#include <QStringList>

#include <optional>

class _TW1;

/// An authority computes the interest anew from the day that stands on the title. The day after the
/// due date would give it what was paid before, too: then it is the day after a payment.
struct InterestStart {
    PackedDate day = 0;
    double interest = 0;        ///< from that day on the principal that is due, through the title's
    bool givesWhatIsDue = true; ///< otherwise it is the day that comes nearest to it
};
InterestStart interestStartOf(const Receivable &row, const RnDocument &settled,
                              const InterestTerms &terms);

/// Periods can be typed: a title that was made anew from the settled document gets those of the one
/// before, whose source is given if it is known. Gives those that it can't have, with their
/// amounts.
QStringList keepPeriods(_TW1 &title, const RnDocument &settled, const _TW1 &before,
                        const std::optional<RnDocument> &source);
