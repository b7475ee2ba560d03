// Values of one type stand in one order, whether they are compared or sorted by their keys.
#include "core/value_order.h"
#include "harness/harness.h"

#include <memory>

namespace
{

/// A value as a field of that width holds it.
QByteArray valueOf(ValueFormat format, const QByteArray &text)
{
    QByteArray value(ValueSize(format.type, format.width), '\0');
    if (TextToValue(format, text, value.data()) != 0)
        qFatal("not a value: %s", text.constData());
    return value;
}

int sign(int number)
{
    return (number > 0) - (number < 0);
}

} // namespace

class ValueOrderTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void ordersValues_data();
    void ordersValues();
    void matchesCodesWithStars();
};

/// Texts from the smallest value to the largest; "=" stands between those that count as equal.
void ValueOrderTest::ordersValues_data()
{
    QTest::addColumn<ValueType>("type");
    QTest::addColumn<QByteArray>("texts");

    const auto add = [](ValueType type, const char *texts) {
        QTest::addRow("%s", valueTypeCode(type).data()) << type << QByteArray(texts);
    };
    add(ValueType::B, "0 < 9 < 200");
    add(ValueType::L, "N < T");
    add(ValueType::I, "-300 < -2 < 0 < 255 < 256");
    add(ValueType::LI, "-70000 < -1 < 0 < 70000");
    add(ValueType::W, "0 < 255 < 256 < 65535");
    add(ValueType::WL, "0 < 65536 < 4294967295");
    add(ValueType::F, "-2 < -1.5 < -0.01 < 0 = -0 < 0.01 < 1 < 300.5");
    add(ValueType::ZF, "-1000,00 < 0,00 < 1000,00");
    add(ValueType::D, "-2 < -1.5 < -0.01 < 0 = -0 < 0.01 < 1 < 300.5");
    add(ValueType::ZD, "0,28 < 0,29 < 19,98 < 19,99");
    add(ValueType::DT, "1927.1.1 < 2020.12.31 < 2021.1.30 < 2021.3.1 < 2054.12.31");
    add(ValueType::DTW, "31.12.2020 < 1.3.2021");
    add(ValueType::DTL, "1901.12.31 < 1902.1.1 < 2199.1.1");
    add(ValueType::DTLW, "31.12.1901 < 1.1.1902");
    add(ValueType::TM, "0:00:59 < 0:01:00 < 100:00:00");
    // In Windows-1250: Ł is 163, ł 179, ś 156.
    add(ValueType::S, "! < 1 < abc = ABC < abcd < lz < \xB3 = \xA3 < m < s\x9C = S\x8C < t");
    add(ValueType::A, "a < ab < b");
    add(ValueType::XS, "a < ab = AB < b");
    add(ValueType::XB, "1 < 12 < 2");
    add(ValueType::XW, "* < 1 < A < a");
    add(ValueType::KK, "123-456-1 < 123-456-12 < 123-457-1");
    add(ValueType::KW, "123-456-* < 123-456-1 < 123-456-X");
    add(ValueType::NIP, "1234563218 = 123-456-32-18 < 5260250274");
    add(ValueType::NIPUE, "DE123456789 = de123456789 < PL1234563218");
    // These have no order.
    add(ValueType::EX, "1 = 2 = -3");
    add(ValueType::P, "1 = 2");
    add(ValueType::AS, "a = b");
    add(ValueType::U, "a = b");
}

void ValueOrderTest::ordersValues()
{
    QFETCH(ValueType, type);
    QFETCH(QByteArray, texts);

    struct Value {
        QByteArray bytes;
        QByteArray key;
        int rank;
    };
    std::vector<Value> values;
    int rank = 0;
    for (const QByteArray &text : texts.split(' ')) {
        if (text == "<")
            ++rank;
        if (text == "<" || text == "=")
            continue;
        Value value{valueOf({type, 16, 2}, text), {}, rank};
        appendOrderKey(value.key, value.bytes, type, int(value.bytes.size()));
        values.push_back(value);
    }

    for (const Value &a : values) {
        for (const Value &b : values) {
            const int expected = sign(a.rank - b.rank);
            QCOMPARE(CompareValues(a.bytes, b.bytes, type, int(a.bytes.size())), expected);
            QCOMPARE(a.key.size(), b.key.size());
            QCOMPARE(sign(std::memcmp(a.key, b.key, a.key.size())), expected);
        }
    }
}

void ValueOrderTest::matchesCodesWithStars()
{
    const auto match = [](ValueType type, const char *a, const char *b) {
        const ValueFormat format{type, 16, 0};
        return ValuesMatch(valueOf(format, a), valueOf(format, b), type, ValueSize(type, 16));
    };
    QVERIFY(match(ValueType::KK, "123-***-12", "123-456-12"));
    QVERIFY(!match(ValueType::KK, "123-***-12", "123-456-13"));
    QVERIFY(match(ValueType::XW, "AB12", "A*12"));
    QVERIFY(!match(ValueType::XW, "ab12", "A*12"));
    QVERIFY(match(ValueType::XC, "ab12", "A*12"));
    QVERIFY(match(ValueType::S, "a*", "A*"));
    QVERIFY(!match(ValueType::S, "A*", "AB"));
    QVERIFY(match(ValueType::NIP, "123-456-32-18", "1234563218"));
}

ADD_TESTS(ValueOrderTest)
#include "value_order_test.moc"
