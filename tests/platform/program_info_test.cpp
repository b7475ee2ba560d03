#include "core/calendar.h"
#include "harness/harness.h"
#include "platform/host_data.h"
#include "platform/program_info.h"

using namespace Qt::StringLiterals;

class ProgramInfoTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void namesTheVersionEverywhereAlike()
    {
        const QString version = ProgramVersionText();
        const QString date = ProgramVersionText(true).mid(version.size());
        QVERIFY(QRegularExpression(u"^ \\(\\d{4}\\.\\d\\d\\.\\d\\d\\)$"_s).match(date).hasMatch());
        QCOMPARE(
            programVersionMark(),
            u" * wersja %1 * %2"_s.arg(version.left(version.lastIndexOf(u'.')), date.mid(2, 10)));
    }

    void stampsPrintoutsWithTheDay()
    {
        struct : SystemCalendar {
            QDateTime now() const override { return QDateTime(QDate(2025, 5, 8), QTime()); }
        } calendar;
        QCOMPARE(TodayStamp(calendar), u" /2025.05.08/"_s);
    }

    void knowsTheComputer()
    {
        const HostData host = GetHostData();
        QCOMPARE(host.name, QSysInfo::machineHostName());
        QVERIFY(host.address.isEmpty() || host.address.count(u'.') == 3);
    }

    void fileTimes()
    {
        const QDateTime time(QDate(2025, 5, 8), QTime(9, 3, 7));
        QCOMPARE(FileTimeText(time, false), u"2025.05.08"_s);
        QCOMPARE(FileTimeText(time.toUTC(), true), u"2025.05.08 - 09:03:07"_s);
        QCOMPARE(FileTimeText({}, true), u"????.??.??"_s);
    }

    void tracesOnlyWhenAsked()
    {
        QVERIFY(isTracing({u"velt"_s, u"plik"_s, u"-trace"_s}));
        QVERIFY(!isTracing({u"/opt/velt-TRACE/velt"_s}));
        QVERIFY(!isTracing({u"/opt/velt-TRACE/velt"_s, u"plik"_s}));
    }
};

ADD_TESTS(ProgramInfoTest)
#include "program_info_test.moc"
