#include "harness/harness.h"
#include "rn/windows/rn_view.h"

using namespace Qt::StringLiterals;

class RnViewTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void eachViewBeginsWithItsUsualCode()
    {
        const QStringList codes = {u"US4K60"_s, u"US1K40"_s, u"US1K42"_s, u"US1K43"_s, u"US1K44"_s,
                                   u"NO1K45"_s, u"US1K46"_s, u"US1K47"_s, u"US1K50"_s};
        const CalcCode before = CalcCode::parse(u"PD0K40").value(); // with write-offs, which stay
        QStringList after;
        for (const RnView &view : rnViews()) {
            after += inView(before, view).text();
            QVERIFY(view.isOf(CalcCode::parse(after.last()).value()));
        }
        QCOMPARE(after, codes);
    }

    void opensAnyCode_data()
    {
        QTest::addColumn<QString>("opened");
        QTest::newRow("US1K00") << u"US1K00"_s;
        QTest::newRow("US1K0") << u"US1K00"_s;
        QTest::newRow("US1") << u"US1K00"_s;
        QTest::newRow("KL3KC7") << u"KL3KC7"_s;
        QTest::newRow("US1K08") << u"US1K00"_s;
        QTest::newRow("UZ1K00") << u"US1K00"_s; // whatever was open before
        QTest::newRow("XX2K00") << u"US2K00"_s;
    }
    void opensAnyCode()
    {
        QTEST(openedCode(QString::fromLatin1(QTest::currentDataTag())).text(), "opened");
    }

    void interestIsNamedByItsRates()
    {
        QCOMPARE(offeredInterestName(InterestKind::KL), u"Stopa redyskonta weksli"_s);
        QCOMPARE(offeredInterestName(InterestKind::RW), u"Stopa kredytu lombardowego"_s);
        QCOMPARE(offeredInterestName(InterestKind::PZ), u"Ods.podatkowe-PODATKI"_s);
    }
};

ADD_TESTS(RnViewTest)
#include "rn_view_test.moc"
