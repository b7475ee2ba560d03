// Months as numbers: year x 100 + month, 0 for none.
#pragma once

#include "core/dates.h"

using Period = qint32;

/// Month 13 is January of the next year, year 0 stands for 2000; 0 for any other month.
Period MakePeriod(int year, int month);
Period PeriodAddMonths(Period period, int months);
/// Widens YYMM: 9000 and above are the 1900s.
Period ExpandPeriod(Period shortPeriod);
int PeriodYear(Period period);
int PeriodMonth(Period period);
/// "2024.05"; "????" for a year outside 1989-2051, "??" for no month.
QString PeriodToText(Period period);

/// 0 for no date.
Period DateToPeriod(PackedDate date);
/// Six characters, "202405"; empty for no date.
QString DateToPeriodText(PackedDate date);
/// 0 for a year outside 1989-2051.
PackedDate PeriodStartDate(Period period);
PackedDate PeriodEndDate(Period period);

/// The first and the last day of a date's year, 0 for a year outside 1989-2051. No date counts as
/// one of the year 2000.
PackedDate YearStartDate(PackedDate date);
PackedDate YearEndDate(PackedDate date);
