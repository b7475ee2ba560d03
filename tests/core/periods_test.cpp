#include "core/periods.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

class PeriodsTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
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

ADD_TESTS(PeriodsTest)
#include "periods_test.moc"
