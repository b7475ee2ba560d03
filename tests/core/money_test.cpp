#include "core/money.h"
#include "harness/harness.h"

#include <cmath>
#include <limits>
#include <random>

class MoneyTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void amountsRoundToTheGrosz_data()
    {
        QTest::addColumn<double>("amount");
        QTest::addColumn<double>("rounded");
        const auto row = [](double amount, double rounded) {
            QTest::addRow("%.17g", amount) << amount << rounded;
            QTest::addRow("%.17g", -amount) << -amount << -rounded;
        };
        row(0, 0);
        row(0.004, 0);
        row(0.00499, 0);
        row(0.005, 0.01);
        row(1.005, 1.01);
        row(2.675, 2.68);
        row(2.6749, 2.67);
        row(0.285, 0.29);
        row(8.700000000000001, 8.7);
        row(1234567890.125, 1234567890.13);
        row(1e300, 1e300);
    }
    void amountsRoundToTheGrosz()
    {
        QFETCH(double, amount);
        QFETCH(double, rounded);
        QCOMPARE(RoundKwota(amount) - rounded,
                 0.0); // exactly: QCOMPARE alone forgives small differences
    }

    /// Every thousandth up to 60 million zlote, by steps, against whole numbers.
    void halvesGoAwayFromZero()
    {
        for (qint64 thousandths = 0; thousandths < 60'000'000'000;
             thousandths += 1 + thousandths / 50'000) {
            const qint64 halves = thousandths - thousandths % 10 + 5; // x.xx5
            for (const qint64 tested : {thousandths, halves}) {
                const double amount = double(tested) / 1000;
                const double expected = double((tested + 5) / 10);
                if (Grosze(amount) != expected || Grosze(-amount) != -expected)
                    QFAIL(qPrintable(QString::number(amount, 'f', 3)));
            }
        }
    }

    /// The rule in the widest numbers that the machine has.
    void largeAmountsFollowTheSameRule()
    {
        if (std::numeric_limits<long double>::digits < 64)
            QSKIP("this compiler has no wider numbers");
        std::mt19937_64 random(1);
        for (int i = 0; i < 2'000'000; ++i) {
            const double limit = std::pow(10.0, int(random() % 11));
            const double amount =
                double(qint64(random() % 2'000'001) - 1'000'000) / 1'000'000 * limit;
            for (const double tested : {amount, std::nearbyint(amount * 1000) / 1000}) {
                const long double bias = tested < 0 ? -0.5000005L : 0.5000005L;
                if (Grosze(tested) != double(std::trunc(tested * 100.0L + bias)))
                    QFAIL(qPrintable(QString::number(tested, 'g', 17)));
            }
        }
    }

    void sumsOfWholeGroszeStay()
    {
        std::mt19937_64 random(2);
        double sum = 0;
        qint64 grosze = 0;
        for (int i = 0; i < 1'000'000; ++i) {
            const qint64 next = qint64(random() % 2'100'000) - 50'000; // up to some 10^10 zlote
            grosze += next;
            sum += double(next) / 100;
            if (Grosze(sum) != double(grosze))
                QFAIL(qPrintable(QString::number(sum, 'g', 17)));
            if (RoundKwota(RoundKwota(sum)) != RoundKwota(sum))
                QFAIL("a rounded amount moves");
        }
        QVERIFY(sum > 9e9);
    }

    void amountsRoundToAUnit()
    {
        QCOMPARE(RoundToUnit(100.04, 0.1), 100.0);
        QVERIFY(RoundToUnit(100.05, 0.1) == 100.1);
        QVERIFY(RoundToUnit(-100.05, 0.1) == -100.1);
        QVERIFY(RoundToUnit(0.3333333, 0.00001) == 0.33333);
        QCOMPARE(RoundToUnit(8.5, 1), 9.0);
        QCOMPARE(RoundToUnit(1249, 50), 1250.0);
        QCOMPARE(RoundToUnit(1.005, 0.01), 1.01);
    }

    void thresholdsAreStrict()
    {
        QVERIFY(!IsZeroAmount(0.00001) && IsZeroAmount(-0.000009));
        QVERIFY(!IsZeroGrosz(0.004) && IsZeroGrosz(-0.0039));
        QVERIFY(IsNegativeAmount(-0.00011) && !IsNegativeAmount(-0.0001));
        QVERIFY(IsNotPositiveAmount(0.000009) && !IsNotPositiveAmount(0.00001));
        QVERIFY(!IsZeroValue(0.000001) && IsZeroValue(0.0000009));
    }

    void debitsAndCreditsBalance()
    {
        DebCredAcc sums;
        DebCredAdd(sums, 10, 4);
        DebCredAdd(sums, 0, 8);
        QCOMPARE(sums, (DebCredAcc{2, 10, 12}));
        QCOMPARE(DebCredBalance(sums), (DebCredAcc{1, 0, 2}));
        QCOMPARE(DebCredSignedBalance(sums), (DebCredAcc{1, -2, 2}));
        QCOMPARE(DebCredDebitBalance(sums), 0.0);
        DebCredSubAcc(sums, {5, 0, 5});
        QCOMPARE(sums, (DebCredAcc{0, 10, 7}));
        QCOMPARE(DebCredDebitBalance(sums), 3.0);
        QCOMPARE(DebCredSplit(1.003, 1.0), DebCredSides());
        DebCredSub(sums, 10, 7);
        QVERIFY(DebCredIsZero(sums));
    }
};

ADD_TESTS(MoneyTest)
#include "money_test.moc"
