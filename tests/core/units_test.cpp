#include "core/units.h"
#include "harness/harness.h"

class UnitsTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void dotsAndMillimetresAgree()
    {
        QCOMPARE(MmToDots(300, 10), 119);
        QCOMPARE(MmToDots(300, 25.4), 300);
        QCOMPARE(MmToDots(0, 10), 0);
        QCOMPARE(DotsToMm(0, 300), 0.0);
        QCOMPARE(DotsToMm(100, 0), 0.0);
        for (const int dpi : {72, 96, 203, 300, 600, 1200}) {
            for (int dots = 0; dots < 10'000; ++dots)
                QCOMPARE(MmToDots(dpi, DotsToMm(dots, dpi)), dots);
            for (int hundredths = 0; hundredths < 30'000; hundredths += 7)
                QVERIFY(SnapMmToDots(dpi, hundredths / 100.0) >= hundredths / 100.0);
        }
        QVERIFY(MmToDots(1200, 1e30) > 0);
    }
};

ADD_TESTS(UnitsTest)
#include "units_test.moc"
