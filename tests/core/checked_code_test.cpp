#include "conversion.h"
#include "core/checked_code.h"
#include "core/fixed_text.h"
#include "harness/harness.h"

class CheckedCodeTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void typedAndShownAgain_data()
    {
        QTest::addColumn<int>("width");
        QTest::addColumn<QByteArray>("typed");
        QTest::addColumn<QByteArray>("shown");
        const auto add = [](int width, const char *typed, const char *shown) {
            QTest::addRow("%s in %d", typed, width)
                << width << QByteArray(typed) << QByteArray(shown);
        };

        add(8, "", "        ");
        add(8, "AB123450", "AB123450");
        add(8, "AB12345X", "AB123450");
        add(8, "zk990015", "zk990015");
        add(8, "zk99001x", "zk990015");
        add(10, "KR00000013", "KR00000013");
        add(8, "AB123451", "error 25");
        add(8, "AB213450", "error 25");
        add(8, "AB12345", "error 7");
        add(8, "AB1234", "error 25");
        add(8, "AB-23450", "error 25");

        add(8, "123", "12300000");
        add(8, "1234567X", "12345670");
        add(8, "12345678", "error 25");
        add(8, "*1234567", "error 1");
    }
    void typedAndShownAgain()
    {
        QFETCH(int, width);
        QFETCH(QByteArray, typed);
        const ValueFormat format{ValueType::XA, quint8(width)};
        QTEST(typedAndShown(parseCheckedCode, formatFixedText, format, typed), "shown");
    }
};

ADD_TESTS(CheckedCodeTest)
#include "checked_code_test.moc"
