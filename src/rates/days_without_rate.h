// Days that should bear interest, but lie before the first rate of their table. Every calculator
// tells them beside the result, or nobody would know that interest is missing.
#pragma once

#include "rates/interest.h"

struct DaysWithoutRate {
    PackedDate before = 0; ///< the first rate; of several tables the latest. 0: all days have one
    bool operator==(const DaysWithoutRate &) const = default;

    /// The first and the last day that an amount bears interest.
    void note(const InterestRates &rates, PackedDate first, PackedDate last);
    /// "   Brak stóp % dla dni przed 2016.01.01"; empty without any.
    QString text() const;
};
