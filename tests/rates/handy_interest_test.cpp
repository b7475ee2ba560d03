#include "core/money.h"
#include "harness/harness.h"
#include "rates/built_in_tables.h"
#include "rates/handy_interest.h"

using namespace Qt::StringLiterals;

class HandyInterestTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void charges_data()
    {
        QTest::addColumn<SingleAmount>("debt");
        QTest::addColumn<QString>("days");
        QTest::addColumn<double>("computed");
        QTest::addColumn<double>("charged"); // -1: there is nothing to show

        const auto day = [](const char16_t *text) { return TextToDate(text); };
        const PackedDate due = day(u"2024.01.15");
        const PackedDate paid = day(u"2024.03.01");
        const Breaks breaks(
            {{day(u"2024.02.10"), day(u"2024.02.12")}, {day(u"2024.01.25"), day(u"2024.01.20")}});
        using enum InterestKind;
        constexpr DebtType arrears = DebtType::Arrears;
        constexpr DebtType credit = DebtType::Credit;

        QTest::newRow("arrears, in a leap year")
            << SingleAmount{arrears, US, 1250.50, due, paid} << u"46 dni"_s << 17.68 << 17.68;
        QTest::newRow("arrears with two breaks")
            << SingleAmount{arrears, US, 1250.50, due, paid, 100, breaks} << u"37/46 dni"_s << 14.22
            << 14.22;
        const auto since = [&](const char16_t *from, const char16_t *to) {
            return Breaks({{day(from), day(to)}});
        };
        QTest::newRow("a break before all") << SingleAmount{arrears,
                                                            US,
                                                            10000,
                                                            day(u"2024.01.01"),
                                                            day(u"2024.12.31"),
                                                            100,
                                                            since(u"2020.01.01", u"2020.02.01")}
                                            << u"365/365 dni"_s << 1121.93 << 1121.93;
        QTest::newRow("a break at the turn of a leap year")
            << SingleAmount{arrears,
                            US,
                            10000,
                            day(u"2023.11.30"),
                            day(u"2024.06.30"),
                            100,
                            since(u"2023.12.20", u"2024.01.10")}
            << u"191/213 dni"_s << 587.25 << 587.25;
        QTest::newRow("a credit has no breaks")
            << SingleAmount{credit, US, 1250.50, due, paid, 100, breaks} << u"46 dni"_s << 17.68
            << 17.68;
        QTest::newRow("a credit at half the rate")
            << SingleAmount{credit, US, 1250.50, due, paid, 50} << u"46 dni"_s << 8.84 << 8.84;
        QTest::newRow("paid when due")
            << SingleAmount{arrears, US, 1000, due, due} << u"0 dni"_s << 0.0 << -1.0;
        QTest::newRow("a credit of one day")
            << SingleAmount{credit, US, 10000, due, due} << u"1 dzień"_s << 3.07 << 3.07;
        QTest::newRow("taxes, rounded")
            << SingleAmount{arrears, PZ, 480, due, paid} << u"46 dni"_s << 8.75 << 9.0;
        QTest::newRow("taxes, too little")
            << SingleAmount{arrears, PZ, 475, due, paid} << u"46 dni"_s << 8.66 << 0.0;
        QTest::newRow("a tax that was lent")
            << SingleAmount{credit, PZ, 475, due, paid} << u"46 dni"_s << 8.66 << 8.66;
        QTest::newRow("no rate was agreed")
            << SingleAmount{arrears, UM, 1000, due, paid} << u"46 dni"_s << 0.0 << -1.0;
        QTest::newRow("no part of the rates")
            << SingleAmount{credit, US, 1000, due, paid, 0} << u"46 dni"_s << 0.0 << -1.0;
        QTest::newRow("no amount")
            << SingleAmount{arrears, US, 0, due, paid} << u"46 dni"_s << 0.0 << -1.0;
        QTest::newRow("paid before it was due")
            << SingleAmount{arrears, US, 1000, paid, due} << QString() << 0.0 << -1.0;
        QTest::newRow("no date") << SingleAmount{arrears, US, 1000, 0, paid} << QString() << 0.0
                                 << -1.0;
    }

    void charges()
    {
        QFETCH(SingleAmount, debt);
        QFETCH(double, charged);
        const InterestKind kind = debt.kind == InterestKind::PZ ? InterestKind::PD : debt.kind;
        const HandyInterest interest = handyInterest(InterestRates(builtInRates(kind)), debt);
        QTEST(interest.daysText, "days");
        QCOMPARE(interest.isCharged, charged >= 0);
        if (!interest.isCharged)
            return;
        QTEST(RoundKwota(interest.computed), "computed");
        QCOMPARE(RoundKwota(interest.charged), charged);
        QCOMPARE(interest.total, debt.amount + interest.charged);
    }
};

ADD_TESTS(HandyInterestTest)

#include "handy_interest_test.moc"
