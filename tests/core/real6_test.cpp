#include "core/real6.h"
#include "harness/harness.h"

class Real6Test : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void sixByteReals_data()
    {
        QTest::addColumn<double>("value");
        QTest::addColumn<QByteArray>("bytes");
        QTest::addColumn<double>("read");
        QTest::newRow("0") << 0.0 << QByteArray("000000000000") << 0.0;
        QTest::newRow("1") << 1.0 << QByteArray("810000000000") << 1.0;
        QTest::newRow("-1.5") << -1.5 << QByteArray("8100000000c0") << -1.5;
        QTest::newRow("10") << 10.0 << QByteArray("840000000020") << 10.0;
        QTest::newRow("0.1") << 0.1 << QByteArray("7dcdcccccc4c") << 0x1.999999999Ap-4;
        QTest::newRow("carry") << 0x1.ffffffffffffp0 << QByteArray("820000000000") << 2.0;
        QTest::newRow("too small") << 1e-300 << QByteArray("000000000000") << 0.0;
        QTest::newRow("too large") << -1e300 << QByteArray("ffffffffffff") << -0x1.fffffffffep126;
        QTest::newRow("no number") << qQNaN() << QByteArray("000000000000") << 0.0;
    }

    void sixByteReals()
    {
        QFETCH(double, value);
        QFETCH(QByteArray, bytes);
        QFETCH(double, read);
        char written[6];
        writeReal6(value, written);
        QCOMPARE(QByteArray(written, 6).toHex(), bytes);
        QVERIFY(readReal6(written) == read);
    }
};

ADD_TESTS(Real6Test)
#include "real6_test.moc"
