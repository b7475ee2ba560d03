#include "core/day_counts.h"
#include "core/periods.h"
#include "harness/harness.h"

#include <random>

using namespace Qt::StringLiterals;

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

    void monthsAreCounted()
    {
        QCOMPARE(MakePeriod(0, 5), 200005);
        QCOMPARE(MakePeriod(2023, 13), 202401);
        QCOMPARE(MakePeriod(2023, 14), 0);
        QCOMPARE(PeriodAddMonths(202401, -1), 202312);
        QCOMPARE(PeriodAddMonths(202312, 1), 202401);
        QCOMPARE(PeriodAddMonths(202406, 0), 202406);
        QCOMPARE(PeriodAddMonths(202406, 31), 202701);
        QCOMPARE(ExpandPeriod(9912), 199912);
        QCOMPARE(ExpandPeriod(412), 200412);
        QCOMPARE(PeriodMonth(412), 12);
        QCOMPARE(PeriodYear(412), 2004);
    }

    void periodsAreShown()
    {
        QCOMPARE(PeriodToText(202405), u"2024.05");
        QCOMPARE(PeriodToText(198812), u"????.12");
        QCOMPARE(PeriodToText(202413), u"2024.??");
        QCOMPARE(DateToPeriodText(PackDate(2024, 5, 31)), u"202405");
        QCOMPARE(DateToPeriodText(0), QString());
    }

    void periodsHaveTheirDates()
    {
        QCOMPARE(DateToPeriod(PackDate(2024, 5, 31)), 202405);
        QCOMPARE(DateToPeriod(0), 0);
        QCOMPARE(PeriodStartDate(202402), PackDate(2024, 2, 1));
        QCOMPARE(PeriodStartDate(198802), PackedDate(0));
        QCOMPARE(PeriodEndDate(198802), PackDate(1988, 2, 29));
        QCOMPARE(PeriodEndDate(0), PackedDate(0));
        QCOMPARE(YearStartDate(PackDate(2024, 5, 31)), PackDate(2024, 1, 1));
        QCOMPARE(YearEndDate(PackDate(2024, 5, 31)), PackDate(2024, 12, 31));
        QCOMPARE(YearStartDate(0), PackDate(2000, 1, 1));
        QCOMPARE(YearEndDate(PackDate(1988, 1, 1)), PackedDate(0));
    }
};

ADD_TESTS(DayCountsTest)
#include "day_counts_test.moc"
