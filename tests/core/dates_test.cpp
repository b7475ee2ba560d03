#include "core/calendar.h"
#include "core/dates.h"
#include "harness/harness.h"

#include <QDate>

namespace
{

PackedDate packedOf(const QDate &date)
{
    return PackDate(date.year(), date.month(), date.day());
}

/// "2024.02.29" without the value types, which are tested elsewhere; "" is no date.
PackedDate date(const char *text)
{
    return packedOf(QDate::fromString(QLatin1String(text), u"yyyy.MM.dd"));
}

QByteArray shown(PackedDate date)
{
    const auto [year, month, day] = UnpackDate(date);
    return date == 0 ? QByteArray() : QDate(year, month, day).toString(u"yyyy.MM.dd").toLatin1();
}

/// A Thursday noon; free are Saturdays, Sundays and, where asked for, all days.
class TestCalendar : public Calendar
{
public:
    bool nobodyWorks = false;

    QDateTime now() const override { return {QDate(2025, 11, 6), QTime(9, 5, 7)}; }
    bool isWorkDay(DateRec day) const override { return !nobodyWorks && weekday(day) < 6; }
};

} // namespace

class DatesTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void everyDayOfTheRangeAgreesWithTheCalendar()
    {
        const QDate first(1927, 1, 1);
        const QDate last(2054, 12, 31);
        PackedDate before = 0;
        for (QDate day = first; day <= last; day = day.addDays(1)) {
            const PackedDate packedDay = packedOf(day);
            QVERIFY(packedDay > before);
            if (before != 0)
                QCOMPARE(NextDay(before), packedDay);
            before = packedDay;

            QCOMPARE(UnpackDate(packedDay), (YearMonthDay{day.year(), day.month(), day.day()}));
            QCOMPARE(packed(unpacked(packedDay)), packedDay);
            QCOMPARE(weekday(unpacked(packedDay)), day.dayOfWeek());
            QCOMPARE(DaysInMonth(day.year(), day.month()), day.daysInMonth());
            for (const int days : {1, 30, 366, 20000}) {
                const QDate earlier = day.addDays(-days);
                QCOMPARE(DateMinusDays(packedDay, days), earlier < first ? 0 : packedOf(earlier));
                const QDate later = day.addDays(days - 1);
                QCOMPARE(SpanEndDate(packedDay, days).end, later > last ? 0 : packedOf(later));
            }
        }
        QCOMPARE(before, MaxPackedDate());
    }

    void yearsOutsideHaveNoPackedDate()
    {
        QCOMPARE(PackDate(1927, 1, 1), PackedDate(33));
        QCOMPARE(PackDate(2055, 1, 1), PackedDate(0));
        QCOMPARE(PackDate(1926, 12, 31), PackedDate(0));
        QCOMPARE(packed(SetDateRec(2100, 2, 28)), PackedDate(0));
        QCOMPARE(DateMinusDays(0, 5), PackedDate(0));
        QCOMPARE(DaysInFebruary(1900), 28);
        QCOMPARE(DaysInFebruary(2000), 29);
        QCOMPARE(DaysInFebruary(2100), 28);
    }

    void spansDivideIntoMonths_data()
    {
        QTest::addColumn<QByteArray>("start");
        QTest::addColumn<int>("days");
        QTest::addColumn<QByteArray>("end");
        QTest::addColumn<QList<int>>("parts");
        const auto row = [](const char *start, int days, const char *end, QList<int> parts) {
            QTest::addRow("%s, %d days", start, days)
                << QByteArray(start) << days << QByteArray(end) << parts;
        };
        row("2024.03.15", 0, "2024.03.15", {0, 0, 0});
        row("2024.03.15", 1, "2024.03.15", {1, 0, 0});
        row("2024.01.30", 3, "2024.02.01", {2, 0, 1});
        row("2023.01.01", 59, "2023.02.28", {31, 0, 28});
        row("2023.01.01", 60, "2023.03.01", {31, 1, 1});
        row("2023.12.31", 62, "2024.03.01", {1, 2, 1}); // December, then two whole months
        row("2054.12.30", 3, "", {0, 0, 0});
    }
    void spansDivideIntoMonths()
    {
        QFETCH(QByteArray, start);
        QFETCH(int, days);
        QFETCH(QByteArray, end);
        QFETCH(QList<int>, parts);
        const DateSpan span = SpanEndDate(date(start), days);
        QCOMPARE(shown(span.end), end);
        QCOMPARE((QList{span.firstMonthDays, span.wholeMonths, span.lastMonthDays}), parts);
    }

    void monthsMove_data()
    {
        QTest::addColumn<QByteArray>("from");
        QTest::addColumn<int>("months");
        QTest::addColumn<QByteArray>("to");
        const auto row = [](const char *from, int months, const char *to) {
            QTest::addRow("%s %+d", from, months) << QByteArray(from) << months << QByteArray(to);
        };
        row("2023.01.31", 1, "2023.02.28");
        row("2024.03.31", -1, "2024.02.29");
        row("2024.03.15", -3, "2023.12.15");
        row("2024.03.15", -15, "2022.12.15");
        row("2024.12.31", 12, "2025.12.31");
        row("2054.12.01", 1, "");
        row("1937.01.01", -1000, "");
        row("1937.01.01", INT_MAX, "");
        row("1936.12.31", 5, "1936.12.31"); // before 1937 a date stays
    }
    void monthsMove()
    {
        QFETCH(QByteArray, from);
        QFETCH(int, months);
        QFETCH(QByteArray, to);
        QCOMPARE(shown(DateAddMonths(date(from), months)), to);
    }

    void datesGoToTheirMonthsEnd()
    {
        QCOMPARE(shown(MonthEndDate(date("1927.02.03"))), "1927.02.28");
        QCOMPARE(MonthEndDate(0), PackedDate(0));
        QCOMPARE(shown(PrevYearMonthEnd(date("2025.02.28"))), "2024.02.29");
        QCOMPARE(shown(PrevYearMonthEnd(date("1976.02.10"))), "1976.02.10");
        QCOMPARE(shown(DateStepMonth(date("2024.01.31"), 1, false)), "2024.02.29");
        QCOMPARE(shown(DateStepMonth(date("2024.01.05"), -1, true)), "2023.12.31");
        QCOMPARE(shown(NormalizeDate(PackDate(2023, 2, 31))), "2023.02.28");
        QCOMPARE(shown(NormalizeDate(PackDate(2023, 2, 0))), "2023.02.01");
        QCOMPARE(NormalizeDate(date("1976.12.31")), PackedDate(0));
        QCOMPARE(NormalizeDate(PackDate(2023, 13, 1)), PackedDate(0));
    }

    void dateRecordsMoveByDays()
    {
        QCOMPARE(DateRecMinusDays(SetDateRec(2100, 3, 1), 1), SetDateRec(2100, 2, 28));
        QCOMPARE(DateRecSpanEnd(SetDateRec(1999, 12, 31), 2), SetDateRec(2000, 1, 1));
        QCOMPARE(DateRecMinusDays(SetDateRec(1901, 1, 1), 1), DateRec(0));
        QCOMPARE(DateRecMinusDays(0, 1), DateRec(0));
    }

    void workingDaysAreFound_data()
    {
        QTest::addColumn<QByteArray>("from");
        QTest::addColumn<int>("n");
        QTest::addColumn<bool>("toWorkDay");
        QTest::addColumn<QByteArray>("to");
        const auto row = [](const char *from, int n, bool toWorkDay, const char *to) {
            QTest::addRow("%s %+d %d", from, n, toWorkDay)
                << QByteArray(from) << n << toWorkDay << QByteArray(to);
        };
        row("2025.11.07", 0, true, "2025.11.07"); // a Friday
        row("2025.11.07", 1, true, "2025.11.07");
        row("2025.11.07", 2, false, "2025.11.08");
        row("2025.11.07", 2, true, "2025.11.10");
        row("2025.11.10", -1, true, "2025.11.07");
        row("2025.11.10", -40, false, "2025.10.01");
        row("2025.11.10", 99999, true, "");
        row("2025.11.10", INT_MIN, true, "");
    }
    void workingDaysAreFound()
    {
        QFETCH(QByteArray, from);
        QFETCH(int, n);
        QFETCH(bool, toWorkDay);
        QFETCH(QByteArray, to);
        const TestCalendar calendar;
        QCOMPARE(shown(ShiftDateWorkDay(calendar, date(from), n, toWorkDay)), to);
        QCOMPARE(shown(packed(ShiftDateRecWorkDay(calendar, unpacked(date(from)), n, toWorkDay))),
                 to);
    }

    void aCalendarWithoutWorkingDaysEndsTheSearch()
    {
        TestCalendar calendar;
        calendar.nobodyWorks = true;
        QCOMPARE(shown(ShiftDateWorkDay(calendar, date("2025.11.08"), 2, true)), "2025.11.09");
        QCOMPARE(shown(ShiftDateWorkDay(calendar, date("2054.12.30"), 2, true)), "2054.12.31");
    }

    void datesAreWrittenAndRead()
    {
        const PackedDate day = date("2024.02.09");
        QCOMPARE(DateToText(day), u"2024.02.09");
        QCOMPARE(DateToTextDMY(day), u"09.02.2024");
        QCOMPARE(DateToIsoText(day), u"2024-02-09");
        QCOMPARE(DateRecToIsoText(unpacked(day)), u"2024-02-09");
        QCOMPARE(DateRecToText(unpacked(day), true), u"09.02.2024");
        QCOMPARE(DateToText(0) + DateToTextDMY(0) + DateToIsoText(0) + DateRecToIsoText(0),
                 QString());
        QCOMPARE(TextToDate(u"2024.02.09"), day);
        QCOMPARE(TextToDate(u"2024.02.30"), PackedDate(0));
        QCOMPARE(TextToDate(u""), PackedDate(0));
        QCOMPARE(TextToDate(u"x"), PackedDate(0));
        const TestCalendar calendar;
        QCOMPARE(TextToDate(u"x", &calendar), calendar.today());
    }

    void todayComesFromTheCalendar()
    {
        const TestCalendar calendar;
        QCOMPARE(shown(calendar.today()), "2025.11.06");
        QCOMPARE(calendar.todayRec(), SetDateRec(2025, 11, 6));
        QCOMPARE(calendar.timeOfDay(), 9 * 3600 + 5 * 60 + 7);
        QCOMPARE(TodayText(calendar), u"2025.11.06");
        QCOMPARE(TodayTextDashed(calendar), u"06-11-2025");
        QCOMPARE(NowTime(calendar), u"09:05:07");
        QCOMPARE(NowText(calendar), u"   9:05:07");
        QCOMPARE(DateTimeToIsoText(calendar.now()), u"2025-11-06 09:05:07");
        QCOMPARE(DateTimeToIsoText(QDate(2025, 1, 2).startOfDay()), u"2025-01-02");
        QCOMPARE(DateToDateTime(calendar.today()), QDate(2025, 11, 6));
        QVERIFY(!DateToDateTime(0).isValid());
    }
};

ADD_TESTS(DatesTest)
#include "dates_test.moc"
