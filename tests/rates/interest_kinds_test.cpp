#include "harness/harness.h"
#include "rates/built_in_tables.h"
#include "rates/interest_kinds.h"

#include <algorithm>

namespace
{

double rateOn(InterestKind kind, PackedDate day)
{
    return InterestRates(builtInRates(kind)).RateForDate(day)->annual;
}

} // namespace

class InterestKindsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void codesAreFound_data()
    {
        QTest::addColumn<QString>("code");
        QTest::addColumn<InterestKind>("kind");
        QTest::newRow("any case") << QStringLiteral("us") << InterestKind::US;
        QTest::newRow("blanks around it") << QStringLiteral(" PD ") << InterestKind::PD;
        QTest::newRow("the last") << QStringLiteral("UZ") << InterestKind::UZ;
        QTest::newRow("half a code") << QStringLiteral("U") << InterestKind::NO;
        QTest::newRow("none") << QString() << InterestKind::NO;
        QTest::newRow("unknown") << QStringLiteral("XX") << InterestKind::NO;
    }
    void codesAreFound()
    {
        QFETCH(const QString, code);
        QTEST(InterestKindByCode(code), "kind");
    }

    /// The codes KL and RW of documents mean each other's rates.
    void documentsChargeTheRatesTheyAlwaysDid()
    {
        QCOMPARE(ratesOfDocumentKind(InterestKindByCode(u"KL")), InterestKind::RW);
        QCOMPARE(ratesOfDocumentKind(InterestKindByCode(u"RW")), InterestKind::KL);
        QCOMPARE(ratesOfDocumentKind(InterestKind::PZ), InterestKind::PD);
        QCOMPARE(ratesOfDocumentKind(InterestKind::US), InterestKind::US);
        QVERIFY(!ratesOfDocumentKind(InterestKind::UZ));
    }

    void builtInRatesAreWholeAndInOrder_data()
    {
        QTest::addColumn<InterestKind>("kind");
        QTest::addColumn<int>("atLeast"); ///< rows are appended, and none is ever taken away
        QTest::newRow("US") << InterestKind::US << 44;
        QTest::newRow("PD") << InterestKind::PD << 84;
        QTest::newRow("KL") << InterestKind::KL << 73;
        QTest::newRow("RW") << InterestKind::RW << 82;
        QTest::newRow("UK") << InterestKind::UK << 44;
        QTest::newRow("MX") << InterestKind::MX << 55;
        QTest::newRow("TH") << InterestKind::TH << 9;
        QTest::newRow("TL") << InterestKind::TL << 8;
        QTest::newRow("agreed rates have none") << InterestKind::UZ << 0;
    }
    void builtInRatesAreWholeAndInOrder()
    {
        QFETCH(const InterestKind, kind);
        const std::vector<RateRow> rates = builtInRates(kind);
        QFETCH(const int, atLeast);
        QVERIFY(int(rates.size()) >= atLeast);
        QVERIFY(std::is_sorted(rates.begin(), rates.end(), [](const RateRow &a, const RateRow &b) {
            return a.from <= b.from; // not even two for one day
        }));
    }

    /// The law derives one rate from another, so a wrong figure in one table shows against the
    /// next.
    void ratesTiedByLawAgree()
    {
        for (const auto &[day, statutory] : builtInRates(InterestKind::US)) {
            const bool isNewLaw = day >= PackDate(2016, 1, 1);
            QCOMPARE(rateOn(InterestKind::UK, day), isNewLaw ? statutory - 2 : statutory);
            if (isNewLaw)
                QCOMPARE(rateOn(InterestKind::MX, day), 2 * statutory);
        }
        for (const auto &[day, lombard] : builtInRates(InterestKind::KL)) {
            const bool isNewLaw = day >= PackDate(2010, 11, 9);
            const double expected = isNewLaw ? std::max(8.0, 2 * lombard + 2) : 2 * lombard;
            QCOMPARE(rateOn(InterestKind::PD, day), expected);
        }
    }
};

ADD_TESTS(InterestKindsTest)

#include "interest_kinds_test.moc"
