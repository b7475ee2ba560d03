// What ties the positions of an enforcement title to the receivables of its document: the day from
// which a position bears interest, and the receivable that it was made from. Titles of all forms,
// the questions before they are issued, notices of their change and titles of another day ask here.
#pragma once

#include "rn/settlement.h"

#include <QStringList>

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

/// For each position its receivable, by its row from 1; 0 where there is none any more. A
/// receivable belongs to one position at most.
std::vector<int> receivablesOf(const _TW1 &title, const Settlement &settlement);

/// Periods can be typed: a title that was made anew gets those of the one before. Both lists tell
/// them with their amounts.
struct KeptPeriods {
    QStringList lost;     ///< typed ones of receivables that the title doesn't have
    QStringList doubtful; ///< that may have followed from a due date which isn't there any more
};
KeptPeriods keepPeriods(_TW1 &title, const _TW1 &before, const Settlement &settlement);
