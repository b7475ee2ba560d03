/*
 * Decides whether a day is worked, and words the reason when it is off. setDaysOff() sorts the
 * rows into dates_ and weekdays_, and byDate() looks a day up among the dates and the feasts
 * counted from Easter. IsWorkDayRecText() falls back to the day of the week when the date says
 * nothing, whereas the methods that return a message ask byDate() and don't read weekdays_. Until
 * setDaysOff() has been given rows, Sundays alone are off.
 */
#include "rates/work_calendar.h"

#include "core/polish_letters.h"

using namespace Qt::StringLiterals;

namespace
{

constexpr int saturday = 6;
constexpr int sunday = 7;
constexpr QStringView weekdayNames[] = {u"",         u"PONIEDZIAŁEK", u"WTOREK", u"ŚRODA",
                                        u"CZWARTEK", u"PIĄTEK",       u"SOBOTA", u"NIEDZIELA"};

/// Easter Sunday of the Gregorian calendar.
int easterDayNumber(int year)
{
    // For 2025 epact and fullMoon are both 23 and toSunday is 0, so 28 March plus 23 days gives 20
    // April.
    const int century = year / 100;
    const int epact =
        (19 * (year % 19) + century - century / 4 - (8 * century + 13) / 25 + 15) % 30;
    const int fullMoon = epact - (epact / 28) * (1 - (29 / (epact + 1)) * ((21 - year % 19) / 11));
    const int toSunday = (year + year / 4 + fullMoon + 2 - century + century / 4) % 7;
    return dayNumber({year, 3, 28}) + fullMoon - toSunday;
}

/// 1 Monday to 7 Sunday; 0 when the text is no "*PONIEDZIAŁEK".
int weekdayOfMark(QStringView text)
{
    for (int day = 1; day <= sunday; ++day) {
        if (text.startsWith(u'*') && EqualNoCase(text.mid(1).trimmed(), weekdayNames[day]))
            return day;
    }
    return 0;
}

/// "2025.11.10", or "****.12.25" with year 0; 0 when the text is neither.
DateRec dateOfMark(const QString &text)
{
    if (!text.startsWith(u"****"))
        return unpacked(TextToDate(text));
    // The year 2000 stands in for the stars because it has a 29 February, so "****.02.29" can be
    // read as well.
    const DateRec inLeapYear = unpacked(TextToDate(u"2000"_s + text.mid(4)));
    return SetDateRec(0, DateRecMonth(inLeapYear), DateRecDay(inLeapYear));
}

QString message(PackedDate date, QStringView why, QStringView comment)
{
    return u"%1%2%3"_s.arg(DateToText(date), why, comment).left(80);
}

} // namespace

PackedDate dateOfFeast(const MovableFeast &feast, int year)
{
    const YearMonthDay date = dateOfDayNumber(easterDayNumber(year) + feast.daysAfterEaster);
    return PackDate(date.year, date.month, date.day);
}

void WorkCalendar::setDaysOff(const std::vector<DayOffRow> &rows)
{
    hasRows_ = !rows.empty();
    dates_.clear();
    weekdays_ = {};
    for (const DayOffRow &row : rows) {
        const WorkDay day = {!row.status.startsWith(u'W', Qt::CaseInsensitive), row.comment};
        // The first row for a day wins, as value_or() and try_emplace() both keep what is there
        // already. A row that is neither a weekday nor a date is skipped, though hasRows_ counts
        // it.
        if (const int mark = weekdayOfMark(row.day))
            weekdays_[mark] = weekdays_[mark].value_or(day);
        else if (const DateRec date = dateOfMark(row.day))
            dates_.try_emplace(date, day);
    }
}

/// What a date itself says of a day, whatever its day of the week.
std::optional<WorkCalendar::WorkDay> WorkCalendar::byDate(DateRec day) const
{
    // Without rows the feasts aren't looked at either, so Easter Monday is then a working day.
    if (!hasRows_)
        return weekday(day) == sunday ? std::optional(WorkDay{false, u"NIEDZIELA"_s})
                                      : std::nullopt;
    if (const auto found = dates_.find(day); found != dates_.end())
        return found->second;

    const YearMonthDay date = {DateRecYear(day), DateRecMonth(day), DateRecDay(day)};
    // 19 June 2025 is 60 days after 20 April and so matches corpusChristi.
    const int afterEaster = dayNumber(date) - easterDayNumber(date.year);
    for (const MovableFeast &feast : {easterMonday, pentecost, corpusChristi}) {
        if (feast.daysAfterEaster == afterEaster)
            return WorkDay{false, feast.name.toString()};
    }
    if (date.month == ChristmasEve::month && date.day == ChristmasEve::day &&
        date.year >= ChristmasEve::firstFreeYear)
        return WorkDay{false, ChristmasEve::name.toString()};
    if (const auto found = dates_.find(SetDateRec(0, date.month, date.day)); found != dates_.end())
        return found->second;
    return std::nullopt;
}

WorkCalendar::WorkDay WorkCalendar::IsWorkDayRecText(DateRec day) const
{
    if (const auto found = byDate(day))
        return *found;
    // A day that no row and no feast mentions is a working day with an empty comment.
    return weekdays_[weekday(day)].value_or(WorkDay());
}

std::optional<QString> WorkCalendar::IsStatutoryHoliday(PackedDate date) const
{
    const auto found = byDate(unpacked(date));
    if (!found || found->isWorkDay)
        return std::nullopt;
    return message(date, u" - dzień ustawowo wolny od pracy: ", found->comment);
}

std::optional<QString> WorkCalendar::IsDayOffOrWeekend(PackedDate date) const
{
    const int day = weekday(unpacked(date));
    // An entry for the date settles it, so a Saturday that its row makes a working day gives
    // nothing here. Otherwise Saturday and Sunday count by their number alone, whatever the
    // weekday rows say.
    if (byDate(unpacked(date)) || day < saturday)
        return IsStatutoryHoliday(date);
    return message(date, u" - dzień wolny od pracy: ", weekdayNames[day]);
}

std::optional<QString> WorkCalendar::IsDayOff(PackedDate date, bool withWeekends) const
{
    return withWeekends ? IsDayOffOrWeekend(date) : IsStatutoryHoliday(date);
}
