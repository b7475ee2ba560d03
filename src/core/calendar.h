// What "today" and "a working day" mean. Whoever needs either is handed a Calendar, so that a test
// can choose its day; the program's own reads the clock and the table of days off.
#pragma once

#include "core/dates.h"

#include <QDateTime>

class Calendar
{
public:
    virtual ~Calendar() = default;

    virtual QDateTime now() const = 0;
    virtual bool isWorkDay(DateRec day) const = 0;
    /// Both forms are numbers: without this one, a packed date would be taken for a date record.
    bool isWorkDay(PackedDate day) const { return isWorkDay(unpacked(day)); }

    PackedDate today() const;
    DateRec todayRec() const;
    /// Seconds since midnight.
    qint32 timeOfDay() const;
};

/// The machine's clock, and a week in which only Sunday is free: all that is known before the table
/// of days off has been read.
class SystemCalendar : public Calendar
{
public:
    QDateTime now() const override;
    using Calendar::isWorkDay;
    bool isWorkDay(DateRec day) const override;
};

/// Moves a date by a count of days: a span of n days that begins at the date gives its last day
/// (0 and 1 keep the date, 2 is the next day), n < 0 goes back |n| days. With `toWorkDay` the
/// result moves on in the same direction to a working day; where none is found within a year, it
/// stays. 0 when the count leaves the years which the form of the date has.
PackedDate ShiftDateWorkDay(const Calendar &calendar, PackedDate date, int n, bool toWorkDay);
DateRec ShiftDateRecWorkDay(const Calendar &calendar, DateRec date, int n, bool toWorkDay);

/// For month calendars and file times; an invalid date for none.
QDate DateToDateTime(PackedDate date);
QDate DateRecToDateTime(DateRec date);
struct DateAndTime {
    PackedDate date = 0; ///< 0 for a year that has no place in it
    qint32 seconds = 0;  ///< since midnight
};
DateAndTime DateTimeToPacked(const QDateTime &time);
DateRec DateTimeToRec(const QDateTime &time);
/// "yyyy-mm-dd hh:mm:ss", at midnight the date alone.
QString DateTimeToIsoText(const QDateTime &time);

/// "yyyy.mm.dd hh:mm", as it stands on paper.
QString DateTimeToText(const QDateTime &time);

/// "yyyy.mm.dd"
QString TodayText(const Calendar &calendar);
/// "dd-mm-yyyy"
QString TodayTextDashed(const Calendar &calendar);
/// The time of day, "hh:mm:ss".
QString NowTime(const Calendar &calendar);
/// Hours, minutes and seconds right-aligned in 10 characters, as columns of times want them.
QString TimeToText(qint32 seconds);
QString NowText(const Calendar &calendar);
