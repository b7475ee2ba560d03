#include "core/day_counts.h"
#include "harness/harness.h"

#include <random>

namespace
{

/// Counts by walking from day to day.
DayCount walked(PackedDate start, PackedDate end)
{
    DayCount days;
    const YearMonthDay from = UnpackDate(start);
    const YearMonthDay to = UnpackDate(end);
    for (PackedDate date = start; date < end; date = NextDay(date)) {
        const auto [year, month, day] = UnpackDate(date);
        ++days.total;
        ++(DaysInFebruary(year) == 29 ? days.leapYearDays : days.commonYearDays);
        if (year == from.year && month == from.month)
            ++days.firstMonthDays;
        else if (year == to.year && month == to.month)
            ++days.lastMonthDays;
        else if (day == 1)
            ++days.wholeMonths;
    }
    return days;
}

} // namespace

class DayCountsTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void daysDivideIntoMonthsAndKindsOfYears()
    {
        QCOMPARE(CountDaysLeapSplit(PackDate(2024, 1, 15), PackDate(2024, 3, 10)),
                 (DayCount{55, 17, 1, 9, 0, 55}));
        QCOMPARE(CountDaysLeapSplit(PackDate(2023, 12, 1), PackDate(2024, 2, 1)),
                 (DayCount{62, 31, 1, 0, 31, 31}));
        QCOMPARE(CountDaysLeapSplit(PackDate(2024, 3, 10), PackDate(2024, 1, 15)), DayCount());
        QCOMPARE(CountDays(PackDate(2024, 3, 10), PackDate(2024, 1, 15)), 0);
        QCOMPARE(CountDaysLeapSplit(0, PackDate(2024, 1, 15)), DayCount());
        QCOMPARE(CountDays(0, PackDate(2024, 1, 15)), 0);
    }

    void countsAgreeWithAWalkOverTheDays()
    {
        std::mt19937 random(1);
        const auto anyDate = [&] { return DateMinusDays(MaxPackedDate(), random() % 46'751); };
        for (int i = 0; i < 300; ++i) {
            const PackedDate start = anyDate();
            const PackedDate end = i % 2 ? anyDate() : DateAddDays(start, random() % 70);
            QCOMPARE(CountDaysLeapSplit(start, end), walked(start, end));
            QCOMPARE(CountDays(start, end), walked(start, end).total);
        }
    }
};

ADD_TESTS(DayCountsTest)
#include "day_counts_test.moc"
