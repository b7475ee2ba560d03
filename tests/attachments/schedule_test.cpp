#include "attachments/schedule.h"
#include "core/line_reader.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

class ScheduleTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void sectionOfDocumentFile();
    void oldSectionWithoutNumber();
    void correctedScheduleKeepsTheDecision();
};

static _HR read(const QByteArray &text)
{
    _HR schedule;
    LineReader lines(text);
    readSchedule(lines, schedule);
    if (lines.badLine() != 0)
        qFatal("damaged schedule");
    return schedule;
}

void ScheduleTest::sectionOfDocumentFile()
{
    const QByteArray text =
        "HR|2||\r\n"
        "0|300,00|14,85|1,73|328,18|2009.11.02||0.0000|2009.10.10|975,00|59,40|2009.11.01|300,00|2"
        "|Kowalski|UZ/1|2009.09.01|WN/2|2009.10.10|DR/3|2009.10.12|11,60|11,60|2|3|2009.10.11|\r\n"
        "0|675,00|44,55|7,21|726,76|2009.12.01||0.0000|2009.10.10|975,00|59,40|2009.11.01|300,00|2"
        "|Kowalski|UZ/1|2009.09.01|WN/2|2009.10.10|DR/3|2009.10.12|11,60|0,00|2|3|2009.10.11|\r\n";
    const _HR schedule = read(text);
    QCOMPARE(schedule.rows.size(), size_t(2));
    QCOMPARE(schedule.rows[0].RKU, 11.6);
    QCOMPARE(schedule.terms.typHR, int(EqualPrincipal));
    QCOMPARE(schedule.terms.KwtNG, 975.0);
    QCOMPARE(schedule.decision.NrDecHR, u"DR/3"_s);
    QCOMPARE(schedule.CalcSummary(),
             (_HR::Instalment{PackDate(2009, 12, 1), 1054.94, 975, 59.4, 8.94, 11.6}));
    QCOMPARE(schedule.GetPeriodText(), u"2009.10.10 - 2009.12.01"_s);

    QByteArray written;
    QVERIFY(writeSchedule(written, schedule));
    QCOMPARE(written, text);
}

void ScheduleTest::oldSectionWithoutNumber()
{
    const _HR schedule = read("HR|1||\r\n0|1|||||||2009.10.10|||||||||||||||||\r\n");
    QCOMPARE(schedule.NrHR, 1);
    QCOMPARE(schedule.DtHR, PackDate(2009, 10, 10));
}

void ScheduleTest::correctedScheduleKeepsTheDecision()
{
    _HR schedule;
    schedule.NrHR = 2;
    schedule.decision = {u"UZ/1"_s, PackDate(2009, 9, 1), u"WN/2"_s, 0, u"DR/3"_s, 0};
    _HR corrected;
    corrected.CopyHeader(schedule);
    corrected.NextNumber(PackDate(2010, 1, 4));
    QCOMPARE(corrected.NrHR, 3);
    QCOMPARE(corrected.DtHR, PackDate(2010, 1, 4));
    QCOMPARE(corrected.decision, schedule.decision);
}

ADD_TESTS(ScheduleTest)
#include "schedule_test.moc"
