#include "harness/harness.h"
#include "rates/work_calendar.h"

using namespace Qt::StringLiterals;

namespace
{

const std::vector<DayOffRow> usualRows = {
    {u"****.05.03"_s, u"W"_s, u"Konstytucja 3 Maja"_s},
    {u"****.12.25"_s, u"W"_s, u"Święta Bożego Narodzenia-1"_s},
    {u"2025.12.25"_s, u"R"_s, u"Dyżur"_s},
    {u"2025.11.10"_s, u"W"_s, u"Za święto w sobotę"_s},
    {u"2025.11.15"_s, u"R"_s, u"Sobota odpracowana"_s},
    {u"2030.04.22"_s, u"R"_s, u"Inwentura"_s},
    {u"2025.13.01"_s, u"W"_s, u"Nie ma takiego dnia"_s},
    {u"*SOBOTA   "_s, u"W"_s, u"Sobota"_s},
    {u"*niedziela"_s, u"W"_s, u"Niedziela"_s},
};

WorkCalendar calendarWith(const std::vector<DayOffRow> &rows)
{
    static const SystemCalendar clock;
    WorkCalendar calendar(clock);
    calendar.setDaysOff(rows);
    return calendar;
}

} // namespace

class WorkCalendarTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void days_data()
    {
        QTest::addColumn<bool>("isWorkDay");
        QTest::addColumn<QString>("comment");
        QTest::addColumn<QString>("whyOff");
        QTest::newRow("2025.11.12") << true << u""_s << u""_s;
        QTest::newRow("2025.11.10")
            << false << u"Za święto w sobotę"_s
            << u"2025.11.10 - dzień ustawowo wolny od pracy: Za święto w sobotę"_s;
        QTest::newRow("2025.05.03")
            << false << u"Konstytucja 3 Maja"_s
            << u"2025.05.03 - dzień ustawowo wolny od pracy: Konstytucja 3 Maja"_s;
        QTest::newRow("2025.11.08")
            << false << u"Sobota"_s << u"2025.11.08 - dzień wolny od pracy: SOBOTA"_s;
        QTest::newRow("2025.11.09")
            << false << u"Niedziela"_s << u"2025.11.09 - dzień wolny od pracy: NIEDZIELA"_s;
        QTest::newRow("no date") << true << u""_s << u""_s;
        // Its own date goes before every year's and before the day of the week.
        QTest::newRow("2025.12.25") << true << u"Dyżur"_s << u""_s;
        QTest::newRow("2025.11.15") << true << u"Sobota odpracowana"_s << u""_s;
        // Feasts that no table lists
        QTest::newRow("2040.05.31") << false << u"Boże Ciało"_s
                                    << u"2040.05.31 - dzień ustawowo wolny od pracy: Boże Ciało"_s;
        QTest::newRow("2038.04.26")
            << false << u"Wielkanoc - 2"_s
            << u"2038.04.26 - dzień ustawowo wolny od pracy: Wielkanoc - 2"_s;
        QTest::newRow("2030.04.22") << true << u"Inwentura"_s << u""_s;
        // Free by law since 2025
        QTest::newRow("2024.12.24") << true << u""_s << u""_s;
        QTest::newRow("2025.12.24")
            << false << u"Wigilia Bożego Narodzenia"_s
            << u"2025.12.24 - dzień ustawowo wolny od pracy: Wigilia Bożego Narodzenia"_s;
    }
    void days()
    {
        const WorkCalendar calendar = calendarWith(usualRows);
        const PackedDate date = TextToDate(QString::fromLatin1(QTest::currentDataTag()));
        const WorkCalendar::WorkDay day = calendar.IsWorkDayText(date);
        QTEST(day.isWorkDay, "isWorkDay");
        QTEST(day.comment, "comment");
        QCOMPARE(calendar.isWorkDay(date), day.isWorkDay);
        QTEST(calendar.IsDayOff(date, true).value_or(QString()), "whyOff");
    }

    void weekendsAreNoStatutoryHolidays()
    {
        const WorkCalendar calendar = calendarWith(usualRows);
        QVERIFY(!calendar.IsDayOff(PackDate(2025, 11, 8), false));
        QVERIFY(calendar.IsDayOff(PackDate(2025, 5, 3), false));
    }

    void datesMoveToWorkingDays_data()
    {
        QTest::addColumn<int>("days");
        QTest::addColumn<PackedDate>("expected");
        QTest::newRow("the next day, over a weekend and a feast") << 2 << PackDate(2025, 11, 12);
        QTest::newRow("back over a weekend") << -5 << PackDate(2025, 10, 31);
    }
    void datesMoveToWorkingDays()
    {
        std::vector<DayOffRow> rows = usualRows;
        rows.push_back({u"****.11.11"_s, u"W"_s, u"Święto Niepodległości"_s});
        QFETCH(const int, days);
        QTEST(ShiftDateWorkDay(calendarWith(rows), PackDate(2025, 11, 7), days, true), "expected");
    }

    void withoutRowsOnlySundaysAreFree()
    {
        const WorkCalendar calendar = calendarWith({});
        QVERIFY(calendar.IsWorkDayText(PackDate(2025, 11, 8)).isWorkDay);
        QVERIFY(calendar.IsWorkDayText(PackDate(2025, 12, 25)).isWorkDay);
        QCOMPARE(calendar.IsStatutoryHoliday(PackDate(2025, 11, 9)),
                 u"2025.11.09 - dzień ustawowo wolny od pracy: NIEDZIELA"_s);
    }

    void aCalendarWithoutWorkingDaysLeavesDatesAlone()
    {
        std::vector<DayOffRow> rows;
        for (const QString &day : {u"*PONIEDZIAŁEK"_s, u"*WTOREK"_s, u"*ŚRODA"_s, u"*CZWARTEK"_s,
                                   u"*PIĄTEK"_s, u"*SOBOTA"_s, u"*NIEDZIELA"_s})
            rows.push_back({day, u"W"_s, u""_s});
        const PackedDate date = PackDate(2025, 11, 7);
        QCOMPARE(ShiftDateWorkDay(calendarWith(rows), date, 1, true), date);
    }
};

ADD_TESTS(WorkCalendarTest)

#include "work_calendar_test.moc"
