// How the late interest on one receivable came about, rate by rate: on each part that was paid
// late, and on what is still unpaid. It is made from the ledger of the settlement, so it explains
// what the calculator's table says.
#pragma once

#include "rn/ledger.h"
#include "rn/splits.h"

#include <QStringList>

/// A part of the receivable, and the days for which it bore interest: from the day after `from`
/// through `to`.
struct LatePart {
    QString name; ///< "Zapłacone 2024.02.15"
    double amount = 0;
    PackedDate from = 0;
    PackedDate to = 0;
};

/// Of the receivable in that row, from 1.
std::vector<LatePart> latePartsOf(const _TREE_ZAP &ledger, int row, PackedDate settledOn);

struct LateInterest {
    double amount = 0; ///< of the receivable
    PackedDate from = 0;
    PackedDate to = 0;
    std::vector<LatePart> parts;
    double initial = 0;  ///< that was already due on the due date
    double charged = 0;  ///< all of it, as the table has it
    InterestTerms terms; ///< by which it was settled
    QString rates;       ///< what they are called
};

/// The first line is the title. With breaks every amount has the one beside it that it would be
/// without them.
QStringList lateInterestHistory(const LateInterest &interest);
