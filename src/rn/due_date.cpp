#include "rn/due_date.h"

#include "rates/work_calendar.h"

using namespace Qt::StringLiterals;

/// Civil law lets a term that ends on a Sunday wait for Monday, and since 2017 one that ends on a
/// Saturday, too.
static bool isWeekendOff(PackedDate date, DueDateRule rule)
{
    constexpr int sunday = 7;
    return rule == DueDateRule::NoHolidayOrWeekend || date >= PackDate(2017, 1, 1) ||
           weekday(unpacked(date)) == sunday;
}

std::optional<DueDateOnDayOff> dueDateOnDayOff(PackedDate date, DueDateRule rule,
                                               const WorkCalendar &calendar)
{
    if (date == 0 || rule == DueDateRule::AnyDay)
        return {};
    const auto why = calendar.IsDayOff(date, isWeekendOff(date, rule));
    if (!why)
        return {};
    return DueDateOnDayOff{date, ShiftDateWorkDay(calendar, date, 1, true), *why,
                           calendar.IsWorkDayText(date).comment};
}

QString DueDateOnDayOff::question() const
{
    return u"Podany termin zapłaty: %1 jest dniem wolnym od pracy (%2)\n\n"
           "Najbliższy dzień roboczy to: %3\n\n"
           "Czy zmienić termin zapłaty na ten dzień ? "_s.arg(DateToText(date), dayOff,
                                                              DateToText(workDay));
}

QString DueDateOnDayOff::movedText() const
{
    return u"Termin zapłaty został zmieniony na: %1 (pierwszy dzień roboczy po: %2)"_s.arg(
        DateToText(workDay), DateToText(date));
}
