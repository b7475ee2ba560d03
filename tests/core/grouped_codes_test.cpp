#include "conversion.h"
#include "core/grouped_codes.h"
#include "harness/harness.h"

class GroupedCodesTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void typedAndShownAgain_data()
    {
        QTest::addColumn<ValueType>("type");
        QTest::addColumn<QByteArray>("typed");
        QTest::addColumn<QByteArray>("shown");
        const auto add = [](ValueType type, const char *typed, const char *shown = nullptr) {
            QTest::addRow("%d: %s", int(type), typed)
                << type << QByteArray(typed) << QByteArray(shown ? shown : typed);
        };
        using enum ValueType;

        add(KB, "");
        add(KB, "d12345-123456");
        add(KB, "W1-2");
        add(KB, "D12 345-123456", "D12345-123456");
        add(KB, "A12345-123456", "error 1");
        add(KB, "112345-123456", "error 1");
        add(KB, "D123456", "error 7");
        add(KB, "D1X", "error 3");

        add(KK, "123-456-1234567");
        add(KK, "12-456-1234567");
        add(KK, "1-2-3");
        add(KK, "123-", "123");
        add(KK, "123-?*?-1");
        add(KK, "b23-456-1234567");
        add(KK, "1234561234567", "error 4");
        add(KK, "123-456-12345678", "error 16");
        add(KK, "-456", "error 1");
        add(KK, "123--456", "error 5");
        add(KK, "12X-456", "error 3");
        add(KK, "123-b56", "error 5");
        add(KK, "123/456", "error 4");

        add(KW, "12X-4x6-1234567");
        add(KW, "123X", "error 4");
        add(KW, "123-456-1234567X", "error 16");
        add(KW, "12A", "error 3");

        add(IX, "ABC1234567890X", "ABC-1234-567890-X");
        add(IX, "abc-12-5-x", "ABC-12-5-X");
        add(IX, "ABC1", "ABC-1");
        add(IX, "ABC 1234", "ABC-1234");
        add(IX, "ABC");
        add(IX, "ABC1234567890XY", "error 4");
        add(IX, "ABC1234-5", "error 4");
        add(IX, "AB\xA3", "error 3");

        add(IW, "12X12345678901", "12X-1234-567890-1");
        add(IW, "12A12345678901", "error 3");

        add(KN, "61-10901014-0000071219812874");
        add(KN, "");
        add(KN, "61-10901014-000007121981287", "error 27");
        add(KN, "6-10901014-0000071219812874", "error 27");
        add(KN, "61109010140000071219812874", "error 3");

        add(CPV, "12345678-9");
        add(CPV, "123456789", "error 9");
    }
    void typedAndShownAgain()
    {
        QFETCH(ValueType, type);
        QFETCH(QByteArray, typed);
        QTEST(typedAndShown(parseGroupedCode, formatGroupedCode, {type}, typed), "shown");
    }

    void shortGroupsKeepTheirPlace()
    {
        std::array<char, 13> value;
        QCOMPARE(parseGroupedCode({ValueType::KK}, "12-345-67", value.data()), 0);
        QCOMPARE(QByteArray(value.data(), 13), QByteArray("12\0"
                                                          "345"
                                                          "67\0\0\0\0\0",
                                                          13));
    }
};

ADD_TESTS(GroupedCodesTest)
#include "grouped_codes_test.moc"
