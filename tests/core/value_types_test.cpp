// What a user types or a file holds becomes a value, and the value a text again.
#include "core/calendar.h"
#include "core/money.h"
#include "core/value_types.h"
#include "core/windows1250.h"
#include "harness/harness.h"

#include <bit>
#include <random>

using namespace Qt::StringLiterals;

namespace
{

/// Wednesday 29 May 2024, 08:05:09; Thursday and Friday are free.
class TestCalendar : public Calendar
{
public:
    QDateTime now() const override { return QDateTime(QDate(2024, 5, 29), QTime(8, 5, 9)); }
    bool isWorkDay(DateRec day) const override
    {
        return day != SetDateRec(2024, 5, 30) && day != SetDateRec(2024, 5, 31) && weekday(day) < 6;
    }
};

/// As definitions write it: "14 ZD 2".
ValueFormat formatOf(const QString &definition)
{
    const QStringList parts = definition.split(u' ');
    return {valueTypeOfCode(parts.at(1).toLatin1()), quint8(parts.at(0).toInt()),
            quint8(parts.value(2).toInt())};
}

struct Case {
    const char *definition;
    const char *text;
    const char *shown;
};

void addRows(std::initializer_list<Case> cases)
{
    QTest::addColumn<QString>("definition");
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("shown");
    for (const auto &[definition, text, shown] : cases)
        QTest::addRow("%s: %s", definition, text)
            << QString::fromUtf8(definition) << QString::fromUtf8(text) << QString::fromUtf8(shown);
}

QString shown(ValueFormat format, const QByteArray &value)
{
    return Windows1250::toText(ValueToText(format, value.constData()));
}

/// What a field shows after a text was put into it, or "!" and the number of the error. A refused
/// text must leave nothing behind.
QString converted(ValueFormat format, const QString &text, const Calendar *calendar)
{
    QByteArray value(ValueSize(format.type, format.width), '\0');
    const int error = TextToValue(format, *Windows1250::fromText(text), value.data(), calendar);
    if (error != 0 && value.count('\0') != value.size())
        return u"something is left in the value"_s;
    return error != 0 ? u"!%1"_s.arg(error) : shown(format, value);
}

QByteArray bytesOf(double number)
{
    return QByteArray(reinterpret_cast<const char *>(&number), sizeof number);
}

} // namespace

class ValueTypesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void readsTexts_data();
    void readsTexts();
    void refusesWhatMayMeanTwoThings_data();
    void refusesWhatMayMeanTwoThings();
    void readsDatesOfToday_data();
    void readsDatesOfToday();
    void emptyTextKeepsNumbersAndClearsDates();
    void showsNumbers_data();
    void showsNumbers();
    void showsGroszeAsMoneyIsRounded();
    void readsTheNearestDouble();
    void storesNumbers();
    void tellsWhichCharactersMayBeTyped();
    void checksTextOptions();
    void checksSignOptions();
};

void ValueTypesTest::readsTexts_data()
{
    addRows({
        {"3 B", "7", "  7"},
        {"3 B", "255", "255"},
        {"3 B", "256", "!1"},
        {"2 B", "100", "!1"},
        {"4 B", "-1", "!1"},
        {"3 B", "1x", "!2"},
        {"5 I", "-9999", "-9999"},
        {"4 I", "-1000", "!1"},
        {"5 I", "70000", "!1"},
        {"6 I", "+5", "     5"},
        {"6 I", "+-5", "!1"},
        {"6 I", "   12  ", "    12"},
        {"5 W", "65535", "65535"},
        {"5 W", "70000", "!1"},
        {"11 LI", "-2147483648", "-2147483648"},
        {"11 LI", "2147483648", "!1"},
        {"10 WL", "4294967295", "4294967295"},
        {"30 WL", "99999999999999999999", "!1"},
        {"1 L", "t", "T"},
        {"1 L", "N", "N"},
        {"1 L", "x", "!1"},

        {"5 F 2", "99.99", "99.99"},
        {"5 F 2", "100", "!1"},
        {"5 F 2", "99.996", "!1"},
        {"5 F 2", "-9,99", "-9.99"},
        {"5 F 2", "-10", "!1"},
        {"5 F", "99999", "99999"},
        {"4 F 2", "-0.5", "!1"}, // no room for the 0
        {"10 ZF 2", "12,-", "     12,00"},
        {"10 ZF 2", "12-", "!3"},
        {"10 ZF 2", "1 234,56", "  1 234,56"},
        {"10 ZF 2", "1.234,56", "  1 234,56"},
        {"10 ZF 2", "1.234.56", "!6"},
        {"14 ZF 2", "1.1.20242500,50", "!4"},
        {"10 ZF 2", "1 2x4", "!4"},
        {"14 D 2", "  -1 000", "      -1000.00"},
        {"14 D 2", "-", "!2"},
        {"14 D 2", ",", "!1"},
        {"14 D 2", "inf", "!1"},
        {"14 D 2", "-nan", "!2"},
        {"14 D 2", "0x10", "!2"},
        {"14 D 2", "1.5e3", "       1500.00"},
        {"14 D 2", "1e999", "!1"},
        {"14 D 2", "1e-999", "          0.00"},
        {"10 ZD 2", "1 234 567,80", "1234567,80"},
        {"14 EX 2", " 1234.5", "       1234.50"},
        {"14 EX 2", "1234,5", "!5"},
        {"6 P 2", "320", "320.00"},
        {"6 P 2", "320.01", "!1"},
        {"6 P 2", "-1,015", " -1.02"},
        {"6 P 2", "1,025", "  1.02"},

        {"10 DT", "2024.12.31", "2024.12.31"},
        {"10 DT", "24-12-31", "2024.12.31"},
        {"10 DT", "49.1.1", "2049.01.01"},
        {"10 DT", "31.12.2024", "2024.12.31"},
        {"10 DT", "10.11.12", "2010.11.12"},
        {"10 DT", "2024. 2. 29", "2024.02.29"},
        {"10 DT", "2023.2.29", "!7"},
        {"10 DT", "2055.1.1", "!7"},
        {"10 DT", "67560.1.1", "!8"},
        {"10 DT", "2024.13.1", "!8"},
        {"10 DT", "12 maja 2024", "!3"},
        {"10 DT", "maj", "!1"},
        {"10 DTW", "1.2.2024", "01.02.2024"},
        {"10 DTW", "2024.2.1", "01.02.2024"},
        {"8 DTW", "1.2.2024", "01.02.24"},
        {"10 DTL", "2199/12/31", "2199.12.31"},
        {"10 DTL", "24.12.31", "!6"},
        {"10 DTLW", "31.12.1901", "31.12.1901"},

        {"8 TM", "1:30:00", "01:30:00"},
        {"8 TM", "25.00.07", "25:00:07"},
        {"8 TM", "100:00:00", "??:00:00"},
        {"10 TM", "100:00:00", " 100:00:00"},
        {"8 TM", "1:30", "!1"},
        {"8 TM", "1.30:00", "!1"},
        {"8 TM", "1:60:00", "!1"},

        {"5 S", "Łódź i okolice", "Łódź"}, // read from a file it is the same
        {"5 U", "a\aż", "a\004ż"},
        {"5 XC", "A+B", "A+B  "},
        {"5 XC", "A+B--", "A+B  "},
        {"5 XC", "AB+C-D", "AB+C "}, // what is cut ends like this too
        {"3 XS", "długie", "dłu"},
        {"13 NIP", "123-456-32-18", "123-456-32-18"},
        {"13 NIP", "123-456-32-19", "!11"},
        {"34 IBAN", "PL61 1090 1014 0000 0712 1981 2875", "!21"},
    });
}

void ValueTypesTest::readsTexts()
{
    QFETCH(QString, definition);
    QFETCH(QString, text);
    QFETCH(QString, shown);
    QCOMPARE(converted(formatOf(definition), text, nullptr), shown);
}

/// What is typed on 29 May 2024 and may mean two things is refused; from a file it is read.
void ValueTypesTest::refusesWhatMayMeanTwoThings_data()
{
    addRows({
        {"10 DT", "15.03.24", "!26"},
        {"10 DT", "24.06.18", "2024.06.18"}, // 2018 is longer ago
        {"10 DT", "31-12-24", "!26"},
        {"10 DT", "20.03.15", "2020.03.15"},
        {"10 DT", "15.05.25", "!26"},
        {"10 DT", "24.12.31", "2024.12.31"},
        {"10 DT", "15.06.25", "2015.06.25"}, // more than a year ahead
        {"10 DT", "24.03.24", "2024.03.24"},
        {"10 DT", "60.1.1", "1960.01.01"},
        {"10 DT", "15.03.2024", "2024.03.15"},
        {"8 DT", "15.03.24", "15.03.24"},     // no room for four digits
        {"10 DTW", "10.03.24", "10.03.2024"}, // 2010 is long ago
        {"10 DTW", "24.03.15", "!26"},
        {"10 DTLW", "15.03.24", "!26"},
        {"14 ZD 2", "2.500", "!27"},
        {"14 ZD 2", "-12,500", "!27"},
        {"14 ZD 2", "1.234,50", "      1 234,50"},
        {"14 ZD 2", "2500", "      2 500,00"},
        {"14 ZD 4", "2.500", "        2,5000"},
    });
}

void ValueTypesTest::refusesWhatMayMeanTwoThings()
{
    QFETCH(QString, definition);
    QFETCH(QString, text);
    QFETCH(QString, shown);
    const TestCalendar calendar;
    const ValueFormat format = formatOf(definition);
    const int doubt = doubtOf(format, text.toLatin1(), calendar);
    const QString typed = converted(format, text, &calendar);
    QCOMPARE(doubt ? u"!%1"_s.arg(doubt) : typed, shown);
    QCOMPARE(typed.startsWith(u'!'), doubt != 0);
}

void ValueTypesTest::readsDatesOfToday_data()
{
    addRows({
        {"10 DT", "x", "2024.05.29"},
        {"10 DT", "R", "2024.05.29"},
        {"10 DT", "x+0", "2024.05.29"},
        {"10 DT", "x-0", "2024.05.29"},
        {"10 DT", "X5", "2024.06.03"},
        {"10 DT", "x-40", "2024.04.19"},
        {"10 DT", "r+1", "2024.06.03"},
        {"10 DTW", "r-3", "24.05.2024"},
        {"10 DTLW", "x+10000", "15.10.2051"},
        {"10 DT", "x99999", "!1"},
        {"10 DT", "x-40000", "!1"},
        {"10 DTL", "x99999999999", "!1"},
        {"10 DT", "razem", "!1"},
        {"10 DT", "5", "2024.05.05"},
        {"10 DT", "31.", "2024.05.31"},
        {"10 DT", "3.15", "2024.03.15"},
        {"10 DT", "15.3", "2024.03.15"},
        {"10 DT", "2.3", "2024.02.03"},
        {"10 DT", "31.2", "!3"},
        {"10 DTW", "2.3", "02.03.2024"},
        {"10 DTW", "3.15", "15.03.2024"},
        {"10 DTW", "15.3", "15.03.2024"},
        {"10 DTW", "32.1", "!3"},
        {"8 TM", "x", "08:05:09"},
    });
}

void ValueTypesTest::readsDatesOfToday()
{
    QFETCH(QString, definition);
    QFETCH(QString, text);
    QFETCH(QString, shown);
    const TestCalendar calendar;
    QCOMPARE(converted(formatOf(definition), text, &calendar), shown);
    // In a file the same text must not mean another day tomorrow.
    QVERIFY(converted(formatOf(definition), text, nullptr).startsWith(u'!'));
}

void ValueTypesTest::emptyTextKeepsNumbersAndClearsDates()
{
    char number[8] = "abcdefg";
    QCOMPARE(TextToValue({ValueType::ZD, 10, 2}, "   ", number), 0);
    QCOMPARE(number, "abcdefg");
    char date[2] = {'a', 'b'};
    QCOMPARE(TextToValue({ValueType::DT, 10}, "   ", date), 0);
    QCOMPARE(QByteArray(date, 2), QByteArray(2, '\0'));
}

void ValueTypesTest::showsNumbers_data()
{
    QTest::addColumn<QString>("definition");
    QTest::addColumn<double>("number");
    QTest::addColumn<QString>("text");

    const auto add = [](const char *definition, double number, const char *text) {
        QTest::addRow("%s: %.17g", definition, number)
            << QString::fromUtf8(definition) << number << QString::fromUtf8(text);
    };
    add("8 D 2", 2.675, "    2.68");
    add("8 D 2", -2.675, "   -2.68");
    add("8 D 2", 0.125, "    0.13");
    add("8 D 2", 9.999, "   10.00");
    add("8 D 2", -0.004, "    0.00");
    add("8 D", 0.5, "       1");
    add("6 D 2", 12345.678, "??????");
    add("24 D 1", 1e20, " 100000000000000000000.0");
    add("4 D 1", qInf(), "????");
    add("4 D 1", qQNaN(), "????");

    add("14 ZD 2", 1234567.8, "  1 234 567,80");
    add("14 ZD 2", -123456.78, "   -123 456,78");
    add("14 ZD", 1234567.8, "     1 234 568");
    add("14 ZD 3", 0.0, "          0,00");
    add("14 ZD 3", 1234.5, "     1 234,500");
    add("14 ZD 4", 0.0009, "          0,00");
    add("5 ZD 1", 3.0, " 3,00");
    add("5 ZD 1", 123.0, "123,0");
    // No room for the blanks: the digits and the sign come first.
    add("10 ZD 2", 1234567.8, "1234567,80");
    add("12 ZD 2", -1234567.8, " -1234567,80");
    add("9 ZD 2", 1234567.8, "?????????");
    // Cut short, they would be other numbers.
    add("4 LI", -1234, "????");
    add("3 P 2", 12.5, "???");
}

void ValueTypesTest::showsNumbers()
{
    QFETCH(QString, definition);
    QFETCH(double, number);
    QFETCH(QString, text);
    const ValueFormat format = formatOf(definition);
    QByteArray value = bytesOf(number);
    if (format.type != ValueType::D && format.type != ValueType::ZD)
        NumberToValue(format, number, value.data());
    QCOMPARE(shown(format, value), text);
}

void ValueTypesTest::showsGroszeAsMoneyIsRounded()
{
    std::mt19937 random(1);
    for (int i = 0; i < 20000; ++i) {
        const double amount = double(random()) / 1000 * (i % 3 == 0 ? -1000 : 1) + 0.005;
        const QString text = shown({ValueType::D, 20, 2}, bytesOf(amount)).remove(u'.');
        QCOMPARE(text.toDouble(), Grosze(amount));
    }
}

void ValueTypesTest::readsTheNearestDouble()
{
    std::mt19937_64 random(1);
    for (int i = 0; i < 20000; ++i) {
        QByteArray text = QByteArray::number(quint64(random()) >> (i % 60));
        text.insert(i % (text.size() + 1), '.');
        double number = 0;
        QCOMPARE(TextToValue({ValueType::D, 40, 2}, text, reinterpret_cast<char *>(&number)), 0);
        QCOMPARE(std::bit_cast<quint64>(number), std::bit_cast<quint64>(text.toDouble()));
    }
}

void ValueTypesTest::storesNumbers()
{
    const auto stored = [](const char *definition, double number) {
        const ValueFormat format = formatOf(QString::fromUtf8(definition));
        QByteArray value(ValueSize(format.type, format.width), 'x');
        const bool isStored = NumberToValue(format, number, value.data());
        const double back = numberOf(format.type, value);
        return isStored || back != 0 ? back : qQNaN();
    };
    QCOMPARE(stored("10 ZD 2", 0.1 + 0.2), 0.3);
    QCOMPARE(stored("10 EX 2", -1234.565), -1234.57);
    QCOMPARE(stored("10 ZF 3", 0.375), 0.375);
    QCOMPARE(stored("6 P 2", -12.346), -12.35);
    QCOMPARE(stored("6 I", -2.5), -3.0);
    QVERIFY(qIsNaN(stored("6 I", 40000)));
    QVERIFY(qIsNaN(stored("6 P 2", 400)));
    QVERIFY(qIsNaN(stored("10 S", 1)));
}

void ValueTypesTest::tellsWhichCharactersMayBeTyped()
{
    const auto typed = [](InputChars chars) {
        QString all;
        for (int c = 0; c < 256; ++c)
            if (const QChar letter = Windows1250::characterOf(c); chars.accepts(letter))
                all += letter;
        return all;
    };
    InputChars amount = InputCharsOfType(ValueType::ZD);
    QCOMPARE(typed(amount), u" ,-.0123456789"_s);
    DenyMinusInput(amount, SignOption::NotPositive);
    QVERIFY(amount.accepts(u'-'));
    DenyMinusInput(amount, SignOption::NotNegative);
    QVERIFY(!amount.accepts(u'-'));
    QVERIFY(!amount.accepts(QChar(0x0105))); // ą

    QCOMPARE(typed(InputCharsOfType(ValueType::DT)), u"-./0123456789RXrx"_s);
    QCOMPARE(
        typed(InputCharsOfType(ValueType::A)),
        u"0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_abcdefghijklmnopqrstuvwxyzŚŹśźŁĄŻłążĆĘŃÓćęńó"_s);
    QCOMPARE(typed(InputCharsOfType(ValueType::U)), QString());
}

void ValueTypesTest::checksTextOptions()
{
    const auto checked = [](const char *text, int options) {
        ShortText changed;
        changed.append(*Windows1250::fromText(QString::fromUtf8(text)));
        const int error = CheckTextOptions(changed, quint8(options), 5);
        return error ? QString::number(error) : Windows1250::toText(changed);
    };
    using namespace TextOption;
    QCOMPARE(checked("  ", NP | P), u"1"_s);
    QCOMPARE(checked("łódź  ", P), u"2"_s);
    QCOMPARE(checked("łódźż", P | PLD), u"Łódźż"_s);
    QCOMPARE(checked("łódź", PLD | WLD), u"ŁÓDŹ"_s);
}

void ValueTypesTest::checksSignOptions()
{
    using namespace SignOption;
    const ValueFormat amount{ValueType::ZD, 12, 2};
    QCOMPARE(CheckSignOptions("", amount, NotZero), 11);
    QCOMPARE(CheckSignOptions("0,00", amount, NotZero | NotPositive), 11);
    QCOMPARE(CheckSignOptions("1 000,50", amount, NotPositive), 12);
    QCOMPARE(CheckSignOptions("-1", amount, NotNegative), 13);
    QCOMPARE(CheckSignOptions("-1", amount, NotPositive | NotZero), 0);
    QCOMPARE(CheckSignOptions("1x", amount, NotZero), 0); // the conversion tells what is wrong
    QCOMPARE(CheckSignOptions("-1", {ValueType::P, 6, 2}, NotNegative), 0);
}

ADD_TESTS(ValueTypesTest)
#include "value_types_test.moc"
