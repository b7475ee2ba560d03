// How the interest on one receivable came about, rate by rate, as a text.
#pragma once

#include "rates/interest.h"

#include <QStringList>

struct InterestQuestion {
    double amount = 0;
    PackedDate from = 0; ///< due date; interest begins on the day after it
    PackedDate to = 0;
    bool isTax = false; ///< rounded as interest on taxes is
};

/// The first line is the title. With breaks every amount has the one beside it that it would be
/// without them.
QStringList interestHistory(const InterestQuestion &asked, const InterestRates &rates,
                            const QString &ratesName, const Breaks &breaks);
