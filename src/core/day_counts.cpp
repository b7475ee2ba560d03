#include "core/day_counts.h"

namespace
{

/// Days in leap years from the first packed date to the day before this one. Every fourth year of
/// the packed dates is a leap year: 2000 is one, 1900 and 2100 lie outside.
int leapYearDaysBefore(YearMonthDay date, int number)
{
    constexpr int firstLeapYear = 1928;
    static_assert(DateBaseYear > firstLeapYear - 4 && LastPackedYear < 2100);
    const int earlierLeapYears = (date.year - firstLeapYear + 3) / 4;
    const int inThisYear = isLeapYear(date.year) ? number - dayNumber({date.year, 1, 1}) : 0;
    return earlierLeapYears * 366 + inThisYear;
}

bool isSpan(PackedDate start, PackedDate end)
{
    return start != 0 && end > start;
}

} // namespace

int CountDays(PackedDate start, PackedDate end)
{
    return isSpan(start, end) ? dayNumber(UnpackDate(end)) - dayNumber(UnpackDate(start)) : 0;
}

DayCount CountDaysLeapSplit(PackedDate start, PackedDate end)
{
    if (!isSpan(start, end))
        return {};
    const YearMonthDay from = UnpackDate(start);
    const YearMonthDay to = UnpackDate(end);
    const int first = dayNumber(from);
    const int last = dayNumber(to);

    DayCount days;
    days.total = last - first;
    days.leapYearDays = leapYearDaysBefore(to, last) - leapYearDaysBefore(from, first);
    days.commonYearDays = days.total - days.leapYearDays;
    const int months = (to.year - from.year) * 12 + to.month - from.month;
    if (months == 0) {
        days.firstMonthDays = days.total;
    } else {
        days.firstMonthDays = DaysInMonth(from.year, from.month) - from.day + 1;
        days.wholeMonths = months - 1;
        days.lastMonthDays = to.day - 1;
    }
    return days;
}
