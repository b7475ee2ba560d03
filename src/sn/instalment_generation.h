// Splits an amount into instalments: how many, when they are due, and the interest on the capital.
#pragma once

#include "core/instalment_frequency.h"
#include "sn/instalment_settlement.h"

struct InstalmentTerms {
    int typHR = 1;       ///< the choice of instalmentFrequency
    PackedDate DtUM = 0; ///< interest on the capital runs from this day
    double kwtSR = 0;    ///< the amount
    double kwtR = 0;     ///< of the first instalment, due on that day; 1 zł or less: there is none
    PackedDate DtR = 0;  ///< the next one is due
    int lbR = 10;        ///< number of instalments
    double WspPrc = 100; ///< how much of the rates is charged, in percent
    /// Also without an amount of its own the first instalment is due on that day, as with levies.
    bool startsAtOnce = false;
};

/// The amounts in the prices of another time.
InstalmentTerms indexed(InstalmentTerms terms, double percent);

/// Rates are those of the first day, as the contract knows them. There are none when the program
/// has no dates for so many.
std::vector<Instalment> generateInstalments(const InstalmentTerms &terms,
                                            const InstalmentRates &rates);
