// Due dates that fall on days off: which days those are, and the working day to which such a date
// is moved. Calculators tell the user, ask, or move it at once.
#pragma once

#include "core/dates.h"

#include <QString>

#include <optional>

class WorkCalendar;

enum class DueDateRule { AnyDay, CivilLaw, NoHolidayOrWeekend };

struct DueDateOnDayOff {
    PackedDate date = 0;
    PackedDate workDay = 0; ///< the first one after it
    QString why;            ///< "2024.05.01 - dzień ustawowo wolny od pracy: Święto Pracy"
    QString dayOff;         ///< "Święto Pracy"

    QString question() const;
    QString movedText() const;
};
/// Nothing for a date that may stay.
std::optional<DueDateOnDayOff> dueDateOnDayOff(PackedDate date, DueDateRule rule,
                                               const WorkCalendar &calendar);
