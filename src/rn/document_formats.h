// How printouts, cards and titles write the numbers and periods of a receivables document.
#pragma once

#include "core/dates.h"

#include <QString>

/// "2024.05"; empty for no date.
QString FormatPeriodYM(PackedDate date);

/// The time for which a benefit was due, as titles state it.
struct BenefitPeriod {
    PackedDate from = 0;
    PackedDate to = 0;
    QString text;
    bool operator==(const BenefitPeriod &) const = default;
};
BenefitPeriod GetBenefitPeriod(PackedDate date, int benefitKind);

QString FormatWplNr(int number);      ///< "W005."
QString FormatNalNr(int number);      ///< "N005."
QString FormatKwota12(double amount); ///< 12 characters: "    1 234,50"
