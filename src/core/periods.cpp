/*
 * Converts between packed dates and year-and-month numbers, shifts such numbers by months and
 * writes them as text. A date is reduced to its period by DateToPeriod; the way back takes year
 * and month apart with PeriodYear and PeriodMonth and packs a day onto them. Those two accept the
 * short YYMM form as well. Nothing here keeps state.
 */
#include "core/periods.h"

using namespace Qt::StringLiterals;

namespace
{

bool isShownYear(int year)
{
    return year >= 1989 && year <= 2051;
}

bool isMonth(int month)
{
    return month >= 1 && month <= 12;
}

QString digits(int number, int count)
{
    return QString::number(number).rightJustified(count, u'0');
}

int yearOf(PackedDate date)
{
    const Period period = DateToPeriod(date);
    return period == 0 ? 2000 : PeriodYear(period);
}

} // namespace

Period MakePeriod(int year, int month)
{
    if (month < 1 || month > 13)
        return 0;
    if (year == 0)
        year = 2000;
    return month == 13 ? (year + 1) * 100 + 1 : year * 100 + month;
}

Period PeriodAddMonths(Period period, int months)
{
    if (months == 0)
        return period;
    // Counting in months carries over the ends of years in both directions. December leaves
    // remainder 0 and a year one too high: 202411 plus 1 gives 24300, thus 2025 and 0, which
    // becomes 202412.
    const int total = PeriodYear(period) * 12 + PeriodMonth(period) + months;
    const int year = total / 12;
    const int month = total % 12;
    return month == 0 ? MakePeriod(year > 0 ? year - 1 : year, 12) : MakePeriod(year, month);
}

Period ExpandPeriod(Period shortPeriod)
{
    // Without this, no period would be widened to 200000.
    if (shortPeriod == 0)
        return 0;
    return shortPeriod + (shortPeriod >= 9000 ? 190000 : 200000);
}

int PeriodYear(Period period)
{
    // Up to 9999 a period is read as YYMM, so 2405 and 202405 both give 2024.
    return (period > 9999 ? period : ExpandPeriod(period)) / 100;
}

int PeriodMonth(Period period)
{
    return period % 100;
}

QString PeriodToText(Period period)
{
    const int year = PeriodYear(period);
    const int month = PeriodMonth(period);
    return (isShownYear(year) ? digits(year, 4) : u"????"_s) + u'.' +
           (isMonth(month) ? digits(month, 2) : u"??"_s);
}

Period DateToPeriod(PackedDate date)
{
    const auto [year, month, day] = UnpackDate(date);
    return isMonth(month) ? year * 100 + month : 0;
}

QString DateToPeriodText(PackedDate date)
{
    const Period period = DateToPeriod(date);
    return period == 0 ? QString() : QString::number(period);
}

PackedDate PeriodStartDate(Period period)
{
    const int year = PeriodYear(period);
    const int month = PeriodMonth(period);
    return isShownYear(year) && isMonth(month) ? PackDate(year, month, 1) : 0;
}

PackedDate PeriodEndDate(Period period)
{
    const int year = PeriodYear(period);
    const int month = PeriodMonth(period);
    return isMonth(month) ? PackDate(year, month, DaysInMonth(year, month)) : 0;
}

PackedDate YearStartDate(PackedDate date)
{
    // The check of the year is left to PeriodStartDate.
    return PeriodStartDate(yearOf(date) * 100 + 1);
}

PackedDate YearEndDate(PackedDate date)
{
    const int year = yearOf(date);
    return isShownYear(year) ? PackDate(year, 12, 31) : 0;
}
