#include "conversion.h"
#include "core/identification_numbers.h"
#include "harness/harness.h"

class IdentificationNumbersTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void nip_data()
    {
        columns();
        add("");
        add("1234563218");
        add("123-456-32-18");
        add("123-45-63-218");
        add("n-123-456-32-18", "123-456-32-18");
        add("PL1234563218", "1234563218");
        add("5260000070"); // remainder 10
        add("1234563219", "error 11");
        add("2134563218", "error 11");
        add("123456321", "error 11");
        add("12345632181", "error 11");
        add("123456321A", "error 11");
        add("0000000000", "error 11");
        add("12-345-63-218", "error 1");
        add("123-456-3218", "error 1");
        add("123-456-32-18-", "error 1");
    }
    void nip() { check(parseNip, formatNip); }

    void vatNumber_data()
    {
        columns();
        add("");
        add("1234563218", "PL1234563218");
        add("123-456-32-18", "PL1234563218");
        add("pl1234563218", "PL1234563218");
        for (const char *number :
             {"ATU12345678",  "BE123456789",    "BE0123456789",   "CY12345678L",    "CZ12345678",
              "CZ1234567890", "DE123456789",    "EL123456789",    "DK12345678",     "ESA1234567B",
              "ESA12345678",  "ES12345678Z",    "FRAB123456789",  "FR12123456789",  "GB123",
              "GD123456789",  "HA123456789012", "IE1+12345L",     "IE1234567L",     "IT12345678901",
              "LT123456789",  "LT123456789012", "NL123456789B01", "SE123456789012", "SK1234567890",
              "RO12",         "RO1234567890",   "BG123456789"})
            add(number);
        for (const char *number : {"PL",          "PL1234563219",
                                   "1234563219",  "123-4563218",
                                   "5",           "DE",
                                   "DE12345678",  "DE12345678A",
                                   "GR123456789", "XX123456789",
                                   "AT123456789", "BE1123456789",
                                   "ES123456789", "FROB123456789",
                                   "GB1234",      "NL123456789C01",
                                   "RO1",         "RO12345678901",
                                   "CH123456",    "NO123456789"})
            add(number, "error 11");
    }
    void vatNumber() { check(parseVatNumber, formatVatNumber); }

    void pesel_data()
    {
        columns();
        add("", "           ");
        add("44051401458");
        add("4405140145X", "44051401458");
        add("4405140145x", "44051401458");
        add("4405140145", "error 11");
        add("44051401459", "error 11");
        add("440514014581", "error 11");

        // 29 February in each century
        add("96822900017");
        add("00822900014", "error 5");
        add("04022900018");
        add("00022900010", "error 5");
        add("00222900016");
        add("04422900010");
        add("00422900012", "error 5");
        add("04622900016");
        add("00622900018", "error 5");

        // as far as it is known
        add("9902", "9902       ");
        add("99022", "99022      ");
        add("99023", "error 5");
        add("990228123", "990228123  ");
        add("9", "error 1");
        add("A902", "error 1");
        add("99", "error 2");
        add("990", "error 2");
        add("9913", "error 3");
        add("9900", "error 3");
        add("99X2", "error 3");
        add("990431", "error 5");
        add("990400", "error 5");
        add("9904A1", "error 5");
        add("99043000001", "error 7");
        add("990430X", "error 7");
    }
    void pesel() { check(parsePesel, formatPesel); }

    void peselKeepsItsCentury_data()
    {
        QTest::addColumn<QByteArray>("typed");
        QTest::addColumn<char>("century");
        QTest::newRow("1896") << QByteArray("96822900017") << '0';
        QTest::newRow("1904") << QByteArray("04022900018") << '1';
        QTest::newRow("2000") << QByteArray("00222900016") << '2';
        QTest::newRow("2104") << QByteArray("04422900010") << '3';
        QTest::newRow("2204") << QByteArray("04622900016") << '4';
    }
    void peselKeepsItsCentury()
    {
        QFETCH(QByteArray, typed);
        std::array<char, 12> value;
        QCOMPARE(parsePesel({}, typed, value.data()), 0);
        QTEST(value[0], "century");
        const int year = QByteArray(QTest::currentDataTag()).toInt();
        QCOMPARE(BirthDateOfPesel(QString::fromLatin1(typed)), SetDateRec(year, 2, 29));
    }

private:
    static void columns()
    {
        QTest::addColumn<QByteArray>("typed");
        QTest::addColumn<QByteArray>("shown");
    }
    static void add(const char *typed, const char *shown = nullptr)
    {
        QTest::addRow("%s", typed) << QByteArray(typed) << QByteArray(shown ? shown : typed);
    }
    template <class Parse, class Format>
    static void check(Parse parse, Format format)
    {
        QFETCH(QByteArray, typed);
        QTEST(typedAndShown(parse, format, {}, typed), "shown");
    }
};

ADD_TESTS(IdentificationNumbersTest)
#include "identification_numbers_test.moc"
