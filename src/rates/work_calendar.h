// Working days: the table of days off, and the feasts that follow Easter in any year.
#pragma once

#include "core/calendar.h"

#include <QString>

#include <array>
#include <optional>
#include <unordered_map>
#include <vector>

/// A row of the table of days off.
struct DayOffRow {
    QString day;    ///< "2025.11.10", "****.12.25" for every year, or "*SOBOTA"
    QString status; ///< "W" makes it a day off, anything else a working day
    QString comment;
};

struct MovableFeast {
    int daysAfterEaster;
    QStringView name;
};
constexpr MovableFeast easterMonday = {1, u"Wielkanoc - 2"};
constexpr MovableFeast pentecost = {49, u"Zielone Świątki"};
constexpr MovableFeast corpusChristi = {60, u"Boże Ciało"};
PackedDate dateOfFeast(const MovableFeast &feast, int year);

/// Free since 2025. A row for every year would move older due dates.
struct ChristmasEve {
    static constexpr QStringView name = u"Wigilia Bożego Narodzenia";
    static constexpr int firstFreeYear = 2025;
    static constexpr int month = 12;
    static constexpr int day = 24;
};

class WorkCalendar : public Calendar
{
public:
    /// Today and the time of day are those of the clock, which must outlive the calendar.
    explicit WorkCalendar(const Calendar &clock)
        : clock_(clock)
    {
    }

    /// A row for one date goes before a movable feast, that before a row for every year, and that
    /// before one for a day of the week. Without rows only Sundays are free.
    void setDaysOff(const std::vector<DayOffRow> &rows);

    struct WorkDay {
        bool isWorkDay = true;
        QString comment = {}; ///< of the row that decides
    };
    WorkDay IsWorkDayRecText(DateRec day) const;
    WorkDay IsWorkDayText(PackedDate day) const { return IsWorkDayRecText(unpacked(day)); }

    // Why a day is off, in the words that the user is told; nothing for other days.

    /// By its date, not by its day of the week.
    std::optional<QString> IsStatutoryHoliday(PackedDate date) const;
    /// Saturdays and Sundays too, unless their date makes them working days.
    std::optional<QString> IsDayOffOrWeekend(PackedDate date) const;
    std::optional<QString> IsDayOff(PackedDate date, bool withWeekends) const;

    QDateTime now() const override { return clock_.now(); }
    using Calendar::isWorkDay;
    bool isWorkDay(DateRec day) const override { return IsWorkDayRecText(day).isWorkDay; }

private:
    std::optional<WorkDay> byDate(DateRec day) const;

    const Calendar &clock_;
    bool hasRows_ = false;
    std::unordered_map<DateRec, WorkDay> dates_; ///< year 0 stands for every year
    std::array<std::optional<WorkDay>, 8> weekdays_;
};
