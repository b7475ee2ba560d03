// The time for which a benefit was due, as titles state it.
#pragma once

#include "core/dates.h"
#include "rn/benefit_kinds.h"

#include <QString>

struct BenefitPeriod {
    PackedDate from = 0;
    PackedDate to = 0;
    QString text;
    bool operator==(const BenefitPeriod &) const = default;
};
BenefitPeriod GetBenefitPeriod(PackedDate date, BenefitKind kind);
