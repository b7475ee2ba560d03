// Dates as records keep them, and their arithmetic. 0 is "no date" everywhere. Packed dates and
// date records are plain numbers that compare chronologically.
#pragma once

#include <QString>

#include <array>

class Calendar;

/// Day in bits 0-4, month in bits 5-8, years since 1927 in bits 9-15: 1927 to 2054.
using PackedDate = quint16;
/// Year in the high half, then month, then day: value types DTL and DTLW.
using DateRec = quint32;

constexpr int DateBaseYear = 1927;
constexpr int LastPackedYear = DateBaseYear + 127;

struct YearMonthDay {
    int year = 0;
    int month = 0;
    int day = 0;
    bool operator==(const YearMonthDay &) const = default;
};

/// 0 for a year that has no place in a packed date.
PackedDate PackDate(int year, int month, int day);
YearMonthDay UnpackDate(PackedDate date);
/// 2054.12.31
PackedDate MaxPackedDate();

DateRec SetDateRec(int year, int month, int day);
int DateRecDay(DateRec date);
int DateRecMonth(DateRec date);
int DateRecYear(DateRec date);
/// 0 when the year has no place in a packed date.
PackedDate packed(DateRec date);
DateRec unpacked(PackedDate date);

int DaysInFebruary(int year);
int DaysInMonth(int year, int month);
/// Lengths of the months 1 to 12; entry 0 is 0.
std::array<quint8, 13> MonthLengths(int year);
/// 1 Monday to 7 Sunday; 0 for no date.
int weekday(DateRec date);

/// The last day of a span of days that begins at a date, and how the span divides into months. A
/// span that ends on a month's last day counts that month in `lastMonthDays`.
struct DateSpan {
    PackedDate end = 0;
    int firstMonthDays = 0;
    int wholeMonths = 0;
    int lastMonthDays = 0;
    bool operator==(const DateSpan &) const = default;
};
DateSpan SpanEndDate(PackedDate start, int days);
DateRec DateRecSpanEnd(DateRec start, int days);
PackedDate NextDay(PackedDate date);
PackedDate DateMinusDays(PackedDate date, int days);
DateRec DateRecMinusDays(DateRec date, int days);

/// Moved by whole months, the day kept within the new month; 0 when that leaves 1927-2054.
PackedDate DateAddMonths(PackedDate date, int months);
PackedDate DateStepMonth(PackedDate date, int direction, bool toMonthEnd);
/// The day kept within its month; 0 for a date before 1977 or without a month.
PackedDate NormalizeDate(PackedDate date);
PackedDate MonthEndDate(PackedDate date);
PackedDate PrevYearMonthEnd(PackedDate date);
PackedDate YearStartDate(PackedDate date);
PackedDate YearEndDate(PackedDate date);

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
