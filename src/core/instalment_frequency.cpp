#include "core/instalment_frequency.h"

const InstalmentFrequency &instalmentFrequency(int choice)
{
    const bool isOffered = choice >= 1 && choice <= int(instalmentFrequencies.size());
    return instalmentFrequencies[isOffered ? choice - 1 : 0];
}

PackedDate PeriodEndDate(PackedDate date, const InstalmentFrequency &frequency)
{
    return frequency.toMonthEnd ? MonthEndDate(date) : date;
}

PackedDate InstalmentDueDate(PackedDate first, int number, const InstalmentFrequency &frequency)
{
    return DateAddMonths(first, number * frequency.months);
}

std::vector<PackedDate> instalmentDueDates(PackedDate first, int count,
                                           const InstalmentFrequency &frequency)
{
    std::vector<PackedDate> dates;
    PackedDate last = 0;
    for (int i = 0; i < count; ++i) {
        const PackedDate date = PeriodEndDate(InstalmentDueDate(first, i, frequency), frequency);
        if (date <= last)
            break;
        dates.push_back(date);
        last = date;
    }
    return dates;
}
