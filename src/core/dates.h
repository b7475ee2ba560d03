// Dates as records keep them, and their arithmetic. 0 is "no date" everywhere. Packed dates and
// date records are plain numbers that compare chronologically.
#pragma once

#include <QString>

#include <chrono>

class Calendar;

/// Day in bits 0-4, month in bits 5-8, years since 1927 in bits 9-15: 1927 to 2054.
using PackedDate = quint16;
/// Year in the high half, then month, then day: value types DTL and DTLW.
using DateRec = quint32;

constexpr int DateBaseYear = 1927;
constexpr int LastPackedYear = DateBaseYear + 127;
/// The years that a date record can be moved to; typed ones lie in them too.
constexpr int FirstDateRecYear = 1901;
constexpr int LastDateRecYear = 2199;

struct YearMonthDay {
    int year = 0;
    int month = 0;
    int day = 0;
    bool operator==(const YearMonthDay &) const = default;
};

/// 0 for a year that has no place in a packed date. Month and day are taken as they are.
constexpr PackedDate PackDate(int year, int month, int day)
{
    if (year < DateBaseYear || year > LastPackedYear)
        return 0;
    return PackedDate((year - DateBaseYear) << 9 | month << 5 | day);
}
/// No date is month 0 and day 0 of 1927.
constexpr YearMonthDay UnpackDate(PackedDate date)
{
    const int month = date >> 5 & 15;
    if (month > 12)
        return {0, month, 0};
    return {DateBaseYear + (date >> 9), month, date & 31};
}
/// 2054.12.31
constexpr PackedDate MaxPackedDate()
{
    return PackDate(LastPackedYear, 12, 31);
}

constexpr DateRec SetDateRec(int year, int month, int day)
{
    return DateRec(year) << 16 | DateRec(month) << 8 | DateRec(day);
}
constexpr int DateRecDay(DateRec date)
{
    return date & 0xFF;
}
constexpr int DateRecMonth(DateRec date)
{
    return date >> 8 & 0xFF;
}
constexpr int DateRecYear(DateRec date)
{
    return date >> 16;
}
/// 0 when the year has no place in a packed date.
constexpr PackedDate packed(DateRec date)
{
    return PackDate(DateRecYear(date), DateRecMonth(date), DateRecDay(date));
}
constexpr DateRec unpacked(PackedDate date)
{
    const auto [year, month, day] = UnpackDate(date);
    return month == 0 || day == 0 ? 0 : SetDateRec(year, month, day);
}

constexpr bool isLeapYear(int year)
{
    return year % 4 == 0 && (year % 100 != 0 || year % 400 == 0);
}
constexpr int DaysInFebruary(int year)
{
    return isLeapYear(year) ? 29 : 28;
}
/// 0 for a month that no year has.
constexpr int DaysInMonth(int year, int month)
{
    if (month < 1 || month > 12)
        return 0;
    return month == 2 ? DaysInFebruary(year) : 30 + ((month + month / 8) & 1);
}

/// Days since 1970.01.01: the days between two dates are a subtraction.
constexpr int dayNumber(YearMonthDay date)
{
    using namespace std::chrono;
    return sys_days(year(date.year) / date.month / date.day).time_since_epoch().count();
}
constexpr YearMonthDay dateOfDayNumber(int number)
{
    const std::chrono::year_month_day date{std::chrono::sys_days(std::chrono::days(number))};
    return {int(date.year()), int(unsigned(date.month())), int(unsigned(date.day()))};
}

/// 1 Monday to 7 Sunday; 0 for no date.
int weekday(DateRec date);

/// Moved by a number of days, back when it is negative; 0 when that leaves the years which the form
/// of the date has. No date stays none.
PackedDate DateAddDays(PackedDate date, qint64 days);
DateRec DateRecAddDays(DateRec date, qint64 days);
inline PackedDate DateMinusDays(PackedDate date, int days)
{
    return DateAddDays(date, -qint64(days));
}
inline DateRec DateRecMinusDays(DateRec date, int days)
{
    return DateRecAddDays(date, -qint64(days));
}
inline PackedDate NextDay(PackedDate date)
{
    return DateAddDays(date, 1);
}

/// The last day of a span of days that begins at a date, and how the span divides into months. A
/// span that ends on a month's last day counts that month in `lastMonthDays`.
struct DateSpan {
    PackedDate end = 0;
    int firstMonthDays = 0;
    int wholeMonths = 0;
    int lastMonthDays = 0;
    bool operator==(const DateSpan &) const = default;
};
/// A span of no days ends where it begins. All 0 when it would end after 2054.
DateSpan SpanEndDate(PackedDate start, int days);
DateRec DateRecSpanEnd(DateRec start, int days);

/// Moved by whole months, the day kept within the new month; 0 when that leaves 1927-2054. A date
/// before 1937 or without a month stays.
PackedDate DateAddMonths(PackedDate date, int months);
/// To the next month, or to the one before when the direction is negative.
PackedDate DateStepMonth(PackedDate date, int direction, bool toMonthEnd);
/// The day kept within its month; 0 for a date before 1977 or without a month.
PackedDate NormalizeDate(PackedDate date);
PackedDate MonthEndDate(PackedDate date);
/// The end of the same month a year earlier; a date before 1977 stays.
PackedDate PrevYearMonthEnd(PackedDate date);

/// "yyyy.mm.dd"; empty for no date.
QString DateToText(PackedDate date);
/// "dd.mm.yyyy"
QString DateToTextDMY(PackedDate date);
/// "yyyy-mm-dd"
QString DateToIsoText(PackedDate date);
QString DateRecToIsoText(DateRec date);
QString DateRecToText(DateRec date, bool dayFirst);
/// Reads what value type DT reads; a text that depends on today ("x", "15") only with a calendar.
/// 0 when empty or no date.
PackedDate TextToDate(QStringView text, const Calendar *calendar = nullptr);
