#include "credit/credit_examples.h"
#include "harness/harness.h"
#include "rates/program_tables.h"

#include <QRegularExpression>

#include <set>

using namespace Qt::StringLiterals;

class CreditScheduleTest : public QObject
{
    Q_OBJECT

    const SystemCalendar clock_;
    TPLOAG program_{clock_};

    static _Harmonogram example(int number)
    {
        return creditExamples(PackDate(2024, 5, 6))[number - 1].schedule;
    }
    static int load(QByteArrayView text, _Harmonogram &schedule)
    {
        LineReader lines(text);
        lines.next();
        schedule.LoadFromFile(lines);
        return lines.badLine();
    }

private Q_SLOTS:
    void examples_data()
    {
        QTest::addColumn<int>("number");
        QTest::addColumn<double>("totalCost");
        QTest::addColumn<double>("payable");
        QTest::addColumn<double>("annualCost");
        // The first as its bank advertises it.
        QTest::newRow("cash credit") << 1 << 733.39 << 8246.39 << 9.782;
        QTest::newRow("mortgage by days") << 2 << 44992.96 << 73847.96 << 8.130;
        QTest::newRow("mortgage with changing rates") << 3 << 431515.29 << 731515.29 << 6.511;
    }
    void examples()
    {
        QFETCH(const int, number);
        _Harmonogram schedule = example(number);
        QVERIFY(schedule.Generate(program_));
        QTEST(schedule.amounts().totalCost(), "totalCost");
        QTEST(schedule.amounts().payable(), "payable");
        const auto annualCost = schedule.annualCost().Compute(false);
        QVERIFY(annualCost);
        QTEST(std::round(*annualCost * 1000) / 1000, "annualCost");
    }

    /// What is said of them is what comes out.
    void briefings()
    {
        for (const CreditExample &told : creditExamples(PackDate(2024, 5, 6))) {
            _Harmonogram schedule = told.schedule;
            QVERIFY(schedule.Generate(program_));
            const CreditAmounts amounts = schedule.amounts();
            std::set<double> known{amounts.UKRED,
                                   amounts.interest,
                                   amounts.totalCost(),
                                   amounts.payable(),
                                   schedule.plan.rows.front().kwtNGODS,
                                   schedule.plan.rows.back().kwtNGODS};
            for (const CreditCost &cost : schedule.costs)
                known.insert(cost.kwtPOKD);
            static const QRegularExpression amount(u"([0-9][0-9. ]*(,[0-9]{2})?) zł"_s);
            auto stated = amount.globalMatch(told.briefing.join(u' '));
            while (stated.hasNext()) {
                const QString text = stated.next().captured(1);
                QString number = text;
                number.remove(u'.').remove(u' ').replace(u',', u'.');
                QVERIFY2(known.contains(number.toDouble()), qPrintable(text));
            }
        }
    }

    void unsound_data()
    {
        QTest::addColumn<double>("wanted");
        QTest::addColumn<int>("count");
        QTest::addColumn<double>("rate");
        QTest::newRow("repaid before the last instalment") << 600.0 << 24 << 5.9;
        QTest::newRow("no interest") << 0.0 << 24 << 0.0;
        QTest::newRow("no instalments") << 0.0 << 0 << 5.9;
        QTest::newRow("more than there are dates") << 0.0 << 600 << 5.9;
    }
    void unsound()
    {
        _Harmonogram schedule = example(1);
        QFETCH(const double, wanted);
        QFETCH(const int, count);
        QFETCH(const double, rate);
        schedule.terms.kwtRR = wanted;
        schedule.terms.lbR = count;
        schedule.terms.StPrc = rate;
        QVERIFY(!schedule.Generate(program_));
    }

    /// 300 000 zł by real days: the first interest takes a whole instalment.
    void aLongFirstPeriodIsSound()
    {
        _Harmonogram schedule;
        schedule.terms = {.byMonths = false,
                          .amounts = {.UKRED = 300000},
                          .DtUM = PackDate(2024, 5, 10),
                          .DtPR = PackDate(2024, 6, 15),
                          .lbR = 360,
                          .StPrc = 7.5};
        QVERIFY(schedule.Generate(program_));
        QCOMPARE(schedule.plan.rows[0].kwtRNG, 0.0);
    }

    void meanTerm()
    {
        _Harmonogram schedule;
        schedule.terms = {.instalmentKind = InstalmentKind::Decreasing,
                          .amounts = {.UKRED = 1000},
                          .DtUM = PackDate(2023, 1, 1),
                          .DtPR = PackDate(2024, 1, 1),
                          .lbR = 2,
                          .StPrc = 5};
        schedule.terms.CzRat = 5;
        schedule.Generate(program_); // half after 365 of 731 days, half at the end
        QCOMPARE(QString::number(schedule.meanTermPercent(), 'f', 2), u"74.97"_s);
    }

    void file()
    {
        _Harmonogram schedule = example(3);
        schedule.terms.lbR = 8;
        schedule.terms.MrPrc = 0.5;
        QVERIFY(schedule.Generate(program_));
        QByteArray text;
        QVERIFY(schedule.SaveToFile(text));
        QCOMPARE(text, testData("schedule.hkk"));

        _Harmonogram read;
        QCOMPARE(load(text, read), 0);
        QByteArray again;
        QVERIFY(read.SaveToFile(again));
        QCOMPARE(again, text);
        QVERIFY(read.IsConsistent());
        QCOMPARE(read.rates, schedule.rates);
        QCOMPARE(read.plan.rows, schedule.plan.rows);
    }

    void damagedFile()
    {
        const QByteArray text = testData("schedule.hkk");
        _Harmonogram schedule;
        QCOMPARE(load(text.left(text.size() - 20), schedule), int(text.count('\n')));
        QCOMPARE(load("<HARMONOGRAM>\r\nDear Sir or Madam,\r\n", schedule), 2);
    }
};

ADD_TESTS(CreditScheduleTest)
#include "credit_schedule_test.moc"
