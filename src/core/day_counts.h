// Days between two dates, the first counted and the last not: the ground of all interest.
#pragma once

#include "core/dates.h"

struct DayCount {
    int total = 0;
    int firstMonthDays = 0;
    int wholeMonths = 0;
    int lastMonthDays = 0;
    int commonYearDays = 0; ///< days in years of 365 days
    int leapYearDays = 0;   ///< days in years of 366 days
    bool operator==(const DayCount &) const = default;
};

/// All 0 without a start, and when the end is not after it. Within one month all days are
/// first-month days.
DayCount CountDaysLeapSplit(PackedDate start, PackedDate end);

/// The total alone.
int CountDays(PackedDate start, PackedDate end);
