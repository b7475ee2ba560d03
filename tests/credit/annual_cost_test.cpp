#include "credit/annual_cost.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

namespace
{

/// "1200.00 1995.07.01, 50.00 1995.08.01"
using Payments = QString;

template <typename Add>
void forEachPayment(const Payments &payments, Add add)
{
    for (const QString &payment : payments.split(u", "_s, Qt::SkipEmptyParts))
        add(TextToDate(payment.section(u' ', 1)), payment.section(u' ', 0, 0).toDouble());
}

} // namespace

class AnnualCostTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    /// The first three are the worked examples of the European directives on consumer credit.
    void rate_data()
    {
        QTest::addColumn<QString>("start");
        QTest::addColumn<double>("deducted");
        QTest::addColumn<Payments>("repayments");
        QTest::addColumn<Payments>("charges");
        QTest::addColumn<double>("expected");
        const auto row = [](const char *name, const QString &start, double deducted,
                            const Payments &repayments, double expected,
                            const Payments &charges = {}) {
            QTest::newRow(name) << start << deducted << repayments << charges << expected;
        };
        row("one repayment", u"1994.01.01"_s, 0, u"1200 1995.07.01"_s, 12.9620);
        row("with a deducted cost", u"1994.01.01"_s, 50, u"1200 1995.07.01"_s, 16.9026);
        row("two repayments", u"1994.01.01"_s, 0, u"600 1995.01.01, 600 1996.01.01"_s, 13.0662);
        row("unequal times", u"1994.01.01"_s, 0,
            u"272 1994.04.01, 272 1994.07.01, 544 1995.01.01"_s, 13.2262);
        row("a leap year", u"2024.01.01"_s, 0, u"1100 2025.01.01"_s, 10);
        row("half in a leap year", u"2023.07.01"_s, 0, u"1100 2024.07.01"_s, 9.9856);
        row("a charge on the first day", u"2023.01.01"_s, 0, u"1100 2024.01.01"_s, 22.2222,
            u"100 2022.12.24"_s);
        row("free of cost", u"2023.01.01"_s, 0, u"1000 2024.01.01"_s, 0);
        row("a loan of some weeks", u"2023.01.01"_s, 0, u"1270 2023.01.30"_s, 1925.3268);
        row("more than 1000 %", u"2023.01.01"_s, 0, u"20000 2024.01.01"_s, 1900);
    }
    void rate()
    {
        QFETCH(const QString, start);
        QFETCH(const double, deducted);
        QFETCH(const Payments, repayments);
        QFETCH(const Payments, charges);
        QFETCH(const double, expected);
        _RRSO cost({}, TextToDate(start), 1, {.UKRED = 1000, .kwtPOKP = deducted});
        forEachPayment(repayments, [&](PackedDate d, double a) { cost.AddRepayment(d, a); });
        forEachPayment(charges, [&](PackedDate d, double a) { cost.AddCharge(d, {}, a); });
        const std::optional<double> found = cost.Compute(false);
        QVERIFY(found);
        QVERIFY2(std::abs(*found - expected) < 0.001, qPrintable(QString::number(*found, 'f', 6)));
    }

    void noRate_data()
    {
        QTest::addColumn<double>("deducted");
        QTest::addColumn<double>("repaid");
        QTest::newRow("costs above the credit") << 1100.0 << 1200.0;
        QTest::newRow("all is deducted") << 1000.0 << 1200.0;
        QTest::newRow("less is repaid than paid out") << 0.0 << 900.0;
        QTest::newRow("more than a million %") << 0.0 << 20000000.0;
    }
    void noRate()
    {
        QFETCH(const double, deducted);
        QFETCH(const double, repaid);
        _RRSO cost({}, PackDate(2023, 1, 1), 1, {.UKRED = 1000, .kwtPOKP = deducted});
        cost.AddRepayment(PackDate(2024, 1, 1), repaid);
        QVERIFY(!cost.Compute(false));
    }

    void yearsOfMonths()
    {
        _RRSO cost({}, PackDate(2024, 1, 31), 1, {.UKRED = 1000});
        cost.AddRepayment(PackDate(2025, 1, 31), 1100);
        QVERIFY(std::abs(*cost.Compute(true) - 10) < 0.001);
        QCOMPARE(cost.flows()[0].LMCR, 12);
    }

    /// Of a credit in 14 quarterly instalments that was paid out on 2024.01.31.
    void charges_data()
    {
        QTest::addColumn<CreditCost>("cost");
        QTest::addColumn<QString>("expected");
        QTest::newRow("every year, a part of one counts")
            << CreditCost{u"OR"_s, PackDate(2024, 2, 29), 100, 0, u"house"_s}
            << u"25.00 2024.02.29, 25.00 2025.02.28, 25.00 2026.02.28, 25.00 2027.02.28"_s;
        QTest::newRow("fewer than there are years; the last closes the total")
            << CreditCost{u"or"_s, PackDate(2023, 5, 1), 100, 3, u"house"_s}
            << u"33.33 2024.01.31, 33.33 2025.01.31, 33.34 2026.01.31"_s;
        QTest::newRow("every month") << CreditCost{u"OM"_s, PackDate(2024, 3, 1), 50, 2, u"life"_s}
                                     << u"25.00 2024.03.01, 25.00 2024.04.01"_s;
        QTest::newRow("too small for so many months")
            << CreditCost{u"OM"_s, PackDate(2024, 3, 1), 2, 0, u"life"_s} << QString();
        QTest::newRow("once") << CreditCost{u"OP"_s, PackDate(2024, 3, 1), 50, 9, u"fee"_s}
                              << u"50.00 2024.03.01"_s;
        QTest::newRow("unknown") << CreditCost{u"XX"_s, PackDate(2024, 3, 1), 50, 0, u"fee"_s}
                                 << QString();
    }
    void charges()
    {
        QFETCH(const CreditCost, cost);
        _RRSO found({}, PackDate(2024, 1, 31), 14, {.UKRED = 1000});
        found.addCost(cost, instalmentFrequency(3));
        QStringList charges;
        for (const _RRSO::Flow &flow : found.flows())
            charges += QString::number(flow.kwtOP, 'f', 2) + u' ' + DateToText(flow.TerZ);
        QTEST(charges.join(u", "_s), "expected");
    }
};

ADD_TESTS(AnnualCostTest)
#include "annual_cost_test.moc"
