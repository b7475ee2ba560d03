// How the late interest on one receivable came about, rate by rate: on the principal that is still
// unpaid, or else on each part of it that was paid late.
#pragma once

#include "rn/splits.h"

#include <QStringList>

#include <optional>

/// A part of the receivable, and the days for which it bore interest: from the day after `from`
/// through `to`.
struct LatePart {
    QString name = {}; ///< "Zapłacone 2024.02.15"; none of what is unpaid
    double amount = 0;
    PackedDate from = 0;
    PackedDate to = 0;
};

struct LateInterest {
    double amount = 0; ///< that bore it
    PackedDate from = 0;
    PackedDate to = 0;
    std::vector<LatePart> parts = {};
    double initial = 0;                 ///< that was already due on the due date
    std::optional<double> charged = {}; ///< all of it, as a settlement has rounded it
    InterestTerms terms;                ///< by which it is charged
    QString rates;                      ///< what they are called
};

/// The first line is the title. With breaks every amount has the one beside it that it would be
/// without them.
QStringList lateInterestHistory(const LateInterest &interest);
