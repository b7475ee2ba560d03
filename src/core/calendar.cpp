#include "core/calendar.h"

#include "core/value_types.h"

namespace
{

constexpr int sunday = 7;
constexpr int daysToSearch = 366;

/// `move(date, days)` gives the date moved, or 0 when it cannot be; `isWorkDay(date)` judges one.
template <typename Date, typename Move, typename IsWorkDay>
Date shift(Date date, int n, bool toWorkDay, Move move, IsWorkDay isWorkDay)
{
    const Date moved = move(date, n > 0 ? n - 1 : n);
    if (!toWorkDay)
        return moved;
    Date day = moved;
    for (int i = 0; i < daysToSearch && day != 0; ++i) {
        if (isWorkDay(day))
            return day;
        day = move(day, n < 0 ? -1 : 1);
    }
    return moved;
}

} // namespace

PackedDate Calendar::today() const
{
    return DateTimeToPacked(now()).date;
}

DateRec Calendar::todayRec() const
{
    return DateTimeToRec(now());
}

qint32 Calendar::timeOfDay() const
{
    return DateTimeToPacked(now()).seconds;
}

QDateTime SystemCalendar::now() const
{
    return QDateTime::currentDateTime();
}

bool SystemCalendar::isWorkDay(DateRec day) const
{
    return weekday(day) != sunday;
}

PackedDate ShiftDateWorkDay(const Calendar &calendar, PackedDate date, int n, bool toWorkDay)
{
    return shift(date, n, toWorkDay, DateAddDays,
                 [&](PackedDate day) { return calendar.isWorkDay(unpacked(day)); });
}

DateRec ShiftDateRecWorkDay(const Calendar &calendar, DateRec date, int n, bool toWorkDay)
{
    return shift(date, n, toWorkDay, DateRecAddDays,
                 [&](DateRec day) { return calendar.isWorkDay(day); });
}

QDate DateToDateTime(PackedDate date)
{
    return DateRecToDateTime(unpacked(date));
}

QDate DateRecToDateTime(DateRec date)
{
    return date == 0 ? QDate() : QDate(DateRecYear(date), DateRecMonth(date), DateRecDay(date));
}

DateAndTime DateTimeToPacked(const QDateTime &time)
{
    return {packed(DateTimeToRec(time)), time.time().msecsSinceStartOfDay() / 1000};
}

DateRec DateTimeToRec(const QDateTime &time)
{
    const QDate date = time.date();
    return date.isValid() ? SetDateRec(date.year(), date.month(), date.day()) : 0;
}

QString DateTimeToIsoText(const QDateTime &time)
{
    const bool isMidnight = time.time().msecsSinceStartOfDay() < 1000;
    return time.toString(isMidnight ? u"yyyy-MM-dd" : u"yyyy-MM-dd HH:mm:ss");
}

QString DateTimeToText(const QDateTime &time)
{
    return time.toString(u"yyyy.MM.dd HH:mm");
}

QString TodayText(const Calendar &calendar)
{
    return DateToText(calendar.today());
}

QString TodayTextDashed(const Calendar &calendar)
{
    return calendar.now().toString(u"dd-MM-yyyy");
}

QString NowTime(const Calendar &calendar)
{
    return calendar.now().toString(u"HH:mm:ss");
}

QString TimeToText(qint32 seconds)
{
    const ValueFormat format{ValueType::TM, 10, 0};
    return QString::fromLatin1(
        ValueToText(format, reinterpret_cast<const char *>(&seconds)).view());
}

QString NowText(const Calendar &calendar)
{
    return TimeToText(calendar.timeOfDay());
}
