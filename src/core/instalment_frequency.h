// How often instalments fall due. Credits and real-estate instalments offer the same seven ways.
#pragma once

#include "core/dates.h"

#include <array>
#include <vector>

struct InstalmentFrequency {
    QStringView name;
    int months = 1;          ///< from one instalment to the next
    bool toMonthEnd = false; ///< due dates move to the last day of their month
    int perYear() const { return 12 / months; }
};

/// In the order in which they are offered, and in which files count them from 1.
inline constexpr std::array<InstalmentFrequency, 7> instalmentFrequencies = {{
    {u"Raty miesięczne", 1},
    {u"Raty miesięczne-do końca miesiąca", 1, true},
    {u"Raty kwartalne", 3},
    {u"Raty kwartalne-do końca kwartału", 3, true},
    {u"Raty roczne", 12},
    {u"Raty półroczne", 6},
    {u"Raty półroczne-do końca półrocza", 6, true},
}};

/// By its place in the list, counted from 1; the first one for any other number.
const InstalmentFrequency &instalmentFrequency(int choice);

/// The date on which an instalment that falls on this one is due.
PackedDate PeriodEndDate(PackedDate date, const InstalmentFrequency &frequency);
/// So many periods after the first: 0 gives the first itself.
PackedDate InstalmentDueDate(PackedDate first, int number, const InstalmentFrequency &frequency);

/// All counted from the first, so that a short month shortens no later one. Fewer than asked for
/// when the years of dates end before.
std::vector<PackedDate> instalmentDueDates(PackedDate first, int count,
                                           const InstalmentFrequency &frequency);
