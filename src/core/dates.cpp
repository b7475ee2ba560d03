#include "core/dates.h"

#include "core/value_types.h"
#include "core/windows1250.h"

#include <algorithm>

namespace
{

YearMonthDay parts(DateRec date)
{
    return {DateRecYear(date), DateRecMonth(date), DateRecDay(date)};
}

bool hasMonth(PackedDate date)
{
    const int month = UnpackDate(date).month;
    return month >= 1 && month <= 12;
}

/// The day so many days later; no date when it lies outside the years.
template <int firstYear, int lastYear>
YearMonthDay moved(YearMonthDay date, qint64 days)
{
    constexpr int first = dayNumber({firstYear, 1, 1});
    constexpr int last = dayNumber({lastYear, 12, 31});
    const qint64 number = dayNumber(date) + days;
    return number < first || number > last ? YearMonthDay() : dateOfDayNumber(int(number));
}

/// The day of a month, at most its last; 0 for a year that has no place in a packed date.
PackedDate dayOfMonth(int monthsSinceYear0, int day)
{
    const int year = monthsSinceYear0 / 12;
    const int month = monthsSinceYear0 % 12 + 1;
    return PackDate(year, month, std::min(day, DaysInMonth(year, month)));
}

int monthsSinceYear0(YearMonthDay date)
{
    return date.year * 12 + date.month - 1;
}

constexpr int anyLastDay = 31;
constexpr quint8 textWidth = 10;

template <typename Value>
QString textOf(ValueType type, Value value)
{
    const ShortText text =
        ValueToText({type, textWidth, 0}, reinterpret_cast<const char *>(&value));
    return QString::fromLatin1(text.view());
}

QString dashed(QString date)
{
    return date.replace(u'.', u'-');
}

} // namespace

int weekday(DateRec date)
{
    if (DateRecYear(date) == 0)
        return 0;
    constexpr int aMonday = dayNumber({1, 1, 1});
    return (dayNumber(parts(date)) - aMonday) % 7 + 1;
}

PackedDate DateAddDays(PackedDate date, qint64 days)
{
    if (date == 0 || days == 0)
        return date;
    const auto [year, month, day] = moved<DateBaseYear, LastPackedYear>(UnpackDate(date), days);
    return PackDate(year, month, day);
}

DateRec DateRecAddDays(DateRec date, qint64 days)
{
    if (DateRecYear(date) == 0 || days == 0)
        return date;
    const auto [year, month, day] = moved<FirstDateRecYear, LastDateRecYear>(parts(date), days);
    return SetDateRec(year, month, day);
}

DateSpan SpanEndDate(PackedDate start, int days)
{
    if (days <= 0)
        return {start};
    const PackedDate end = DateAddDays(start, days - 1);
    if (end == 0)
        return {};
    const YearMonthDay from = UnpackDate(start);
    const YearMonthDay to = UnpackDate(end);
    const int months = monthsSinceYear0(to) - monthsSinceYear0(from);
    if (months == 0)
        return {end, days, 0, 0};
    return {end, DaysInMonth(from.year, from.month) - from.day + 1, months - 1, to.day};
}

DateRec DateRecSpanEnd(DateRec start, int days)
{
    return days <= 0 ? start : DateRecAddDays(start, days - 1);
}

PackedDate DateAddMonths(PackedDate date, int months)
{
    const YearMonthDay from = UnpackDate(date);
    if (!hasMonth(date) || from.year < DateBaseYear + 10)
        return date;
    constexpr int morePossible = 128 * 12;
    return dayOfMonth(monthsSinceYear0(from) + std::clamp(months, -morePossible, morePossible),
                      from.day);
}

PackedDate DateStepMonth(PackedDate date, int direction, bool toMonthEnd)
{
    const YearMonthDay from = UnpackDate(date);
    if (!hasMonth(date) || from.year < DateBaseYear + 10)
        return date;
    return dayOfMonth(monthsSinceYear0(from) + (direction < 0 ? -1 : 1),
                      toMonthEnd ? anyLastDay : from.day);
}

PackedDate NormalizeDate(PackedDate date)
{
    const YearMonthDay from = UnpackDate(date);
    if (!hasMonth(date) || from.year < DateBaseYear + 50)
        return 0;
    return dayOfMonth(monthsSinceYear0(from), std::max(from.day, 1));
}

PackedDate MonthEndDate(PackedDate date)
{
    return hasMonth(date) ? dayOfMonth(monthsSinceYear0(UnpackDate(date)), anyLastDay) : 0;
}

PackedDate PrevYearMonthEnd(PackedDate date)
{
    const YearMonthDay from = UnpackDate(date);
    if (!hasMonth(date) || from.year < DateBaseYear + 50)
        return date;
    return dayOfMonth(monthsSinceYear0(from) - 12, anyLastDay);
}

QString DateToText(PackedDate date)
{
    return textOf(ValueType::DT, date);
}

QString DateToTextDMY(PackedDate date)
{
    return textOf(ValueType::DTW, date);
}

QString DateToIsoText(PackedDate date)
{
    return dashed(DateToText(date));
}

QString DateRecToIsoText(DateRec date)
{
    return dashed(DateRecToText(date, false));
}

QString DateRecToText(DateRec date, bool dayFirst)
{
    return textOf(dayFirst ? ValueType::DTLW : ValueType::DTL, date);
}

PackedDate TextToDate(QStringView text, const Calendar *calendar)
{
    constexpr int longestRead = 20;
    const auto bytes = Windows1250::fromText(text.left(longestRead));
    PackedDate date = 0;
    if (!bytes || TextToValue({ValueType::DT, textWidth, 0}, *bytes,
                              reinterpret_cast<char *>(&date), calendar) != 0)
        return 0;
    return date;
}
