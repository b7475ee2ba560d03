#include "core/calendar.h"
#include "harness/harness.h"
#include "rates/indexed_amount.h"
#include "rates/program_tables.h"

#include <cmath>

using namespace Qt::StringLiterals;

class IndexedAmountTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { QCOMPARE(tables_.LoadTables({}), QStringList()); }

    void countsWholeMonths_data()
    {
        QTest::addColumn<QString>("from");
        QTest::addColumn<QString>("to");
        QTest::addColumn<QString>("months");
        QTest::newRow("across a new year") << u"2013.10.16"_s << u"2014.01.12"_s << u"2 miesiące"_s;
        QTest::newRow("one month") << u"2024.03.01"_s << u"2024.03.31"_s << u"0 miesiące"_s;
        QTest::newRow("neighbouring months")
            << u"2024.03.01"_s << u"2024.04.30"_s << u"0 miesiące"_s;
        QTest::newRow("the first month never counts")
            << u"2024.01.01"_s << u"2024.03.31"_s << u"1 miesiąc"_s;
        QTest::newRow("four") << u"2024.01.01"_s << u"2024.06.01"_s << u"4 miesięcy"_s;
        QTest::newRow("backwards") << u"2024.06.01"_s << u"2024.01.01"_s << QString();
        QTest::newRow("no date") << QString() << u"2024.01.01"_s << QString();
    }

    void countsWholeMonths()
    {
        QFETCH(QString, from);
        QFETCH(QString, to);
        QTEST(indexed(1000, from, to).monthsText, "months");
    }

    void followsThePrices()
    {
        const IndexedAmount amount = indexed(1000, u"2013.10.16"_s, u"2014.01.12"_s);
        QCOMPARE(amount.factor, 99.8998);
        QCOMPARE(amount.amount, 999.00);
        QCOMPARE(amount.increase, -1.00);
        QCOMPARE(amount.steps.size(), size_t(2));
        QCOMPARE(amount.steps[0].after, 998.0);
        QCOMPARE(amount.steps[1].before, 998.0);
        QVERIFY(!amount.isPreliminary());
    }

    void passesOverMonthsWithoutAnIndex()
    {
        const IndexedAmount amount = indexed(1000, u"1988.10.16"_s, u"1989.02.12"_s);
        QVERIFY(amount.isPreliminary());
        QCOMPARE(amount.monthsText, u"3 miesiące"_s);
        QCOMPARE(amount.amount, 1110.00); // January alone
    }

    /// Of December on December before: the twelve months are published rounded, the year is not.
    void theMonthsOfAYearMakeItsOwnIndex()
    {
        constexpr double ofYears[] = {
            349.3, 160.4, 144.3, 137.6, 129.5, 121.6, 118.5, 113.2, 108.6, 109.8, 108.5, 103.6,
            100.8, 101.7, 104.4, 100.7, 101.4, 104.0, 103.3, 103.5, 103.1, 104.6, 102.4, 100.7,
            99.0,  99.5,  100.8, 102.1, 101.1, 103.4, 102.4, 108.6, 116.6, 106.2, 104.7, 102.4};
        int year = 1990;
        for (const double ofYear : ofYears) {
            const PackedDate december = PackDate(year - 1, 12, 1);
            const double factor =
                tables_.priceIndices().CumulativeIndex(december, PackDate(++year, 1, 1)).factor;
            QVERIFY2(std::abs(factor - ofYear) < 0.5, qPrintable(QString::number(year - 1)));
        }
    }

private:
    IndexedAmount indexed(double amount, const QString &from, const QString &to) const
    {
        return indexedAmount(tables_.priceIndices(), amount, TextToDate(from), TextToDate(to));
    }

    SystemCalendar clock_;
    TPLOAG tables_{clock_};
};

ADD_TESTS(IndexedAmountTest)

#include "indexed_amount_test.moc"
