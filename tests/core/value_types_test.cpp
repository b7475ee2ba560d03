// What a user types or a file holds becomes a value, and the value a text again: for every type.
#include "core/value_types.h"

#include "core/calendar.h"
#include "core/windows1250.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

namespace
{

/// Wednesday 29 May; the following Thursday and Friday are free.
class TestCalendar : public Calendar
{
public:
    QDateTime now() const override { return QDateTime(QDate(2024, 5, 29), QTime(8, 5, 9)); }
    bool isWorkDay(DateRec day) const override
    {
        return day != SetDateRec(2024, 5, 30) && day != SetDateRec(2024, 5, 31) && weekday(day) < 6;
    }
};

/// "14 ZD 2"
ValueFormat formatOf(const QString &definition)
{
    const QStringList parts = definition.split(u' ');
    return {valueTypeOfCode(parts.at(1).toLatin1()), quint8(parts.at(0).toInt()),
            quint8(parts.value(2).toInt())};
}

} // namespace

class ValueTypesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void convertsTypedTexts_data();
    void convertsTypedTexts();
};

/// An expected text "!3" is the error 3.
void ValueTypesTest::convertsTypedTexts_data()
{
    QTest::addColumn<QString>("definition");
    QTest::addColumn<QString>("typed");
    QTest::addColumn<QString>("shown");

    const auto add = [](const char *definition, const char *typed, const char *shown) {
        QTest::addRow("%s: %s", definition, typed) << QString::fromUtf8(definition)
            << QString::fromUtf8(typed) << QString::fromUtf8(shown);
    };

    add("3 B", "7", "  7");
    add("3 B", "255", "255");
    add("3 B", "256", "!1");
    add("2 B", "100", "!1");
    add("4 B", "-1", "!1");
    add("3 B", "1x", "!2");
    add("5 I", "-9999", "-9999");
    add("4 I", "-1000", "!1");
    add("5 I", "70000", "!1");
    add("6 I", "32768", "!1");
    add("6 I", "+5", "     5");
    add("6 I", "+-5", "!1");
    add("6 I", "   12", "    12");
    add("5 W", "65535", "65535");
    add("5 W", "70000", "!1");
    add("11 LI", "-2147483648", "-2147483648");
    add("11 LI", "2147483648", "!1");
    add("10 WL", "4294967295", "4294967295");
    add("11 WL", "99999999999999999999", "!1");
    add("1 L", "t", "T");
    add("1 L", "N", "N");
    add("1 L", "x", "!1");

    add("10 ZF 2", "12,-", "     12,00");
    add("10 ZF 2", "12-", "!3");
    add("10 ZF 2", "1 234,56", "  1 234,56");
    add("10 ZF 2", "1.234,56", "  1 234,56");
    add("10 ZF 2", "1.234.56", "!6");
    add("10 ZD 2", "1 234 567,80", "1234567,80");
    add("10 DT", "2024.12.31", "2024.12.31");
    add("10 DTLW", "31.12.2024", "31.12.2024");
    add("8 DTW", "31.12.2024", "31.12.24");
    add("10 DT", "2024.02.30", "!8");
    add("8 TM", "1:30:00", "01:30:00");
    add("8 TM", "1:30", "!1");
    add("5 S", "Łódź i", "Łódź ");
    add("13 NIP", "123-456-32-18", "123-456-32-18");
    add("12 ZD 2", "-1 234 567,80", " -1234567,80");
}

void ValueTypesTest::convertsTypedTexts()
{
    QFETCH(QString, definition);
    QFETCH(QString, typed);
    QFETCH(QString, shown);
    const ValueFormat format = formatOf(definition);
    QByteArray value(ValueSize(format.type, format.width), '\0');
    const int error = TextToValue(format, *Windows1250::fromText(typed), value.data(), nullptr);
    const QString text = Windows1250::toText(ValueToText(format, value));
    QCOMPARE(error ? u"!%1"_s.arg(error) : text, shown);
    if (error)
        QCOMPARE(value, QByteArray(value.size(), '\0'));
}

ADD_TESTS(ValueTypesTest)
#include "value_types_test.moc"
