// Layouts and their values: what is put into a field in one form is read in every other.
#include "core/calendar.h"
#include "core/field_set.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

namespace
{

class TestCalendar : public Calendar
{
public:
    QDateTime now() const override { return QDateTime(QDate(2024, 5, 29), QTime(8, 5, 9)); }
    bool isWorkDay(DateRec day) const override { return weekday(day) < 6; }
};

_TSetP oneField(const QString &format, const QString &options = {})
{
    _TSetP set;
    set.AddFieldDef(u"{F|F|%1|%2}"_s.arg(format, options));
    return set;
}

} // namespace

class FieldSetTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void findsFieldsByName();
    void toleratesIndexesThatNoFieldHas();
    void readsTexts_data();
    void readsTexts();
    void readsNumbersByTheirTypes();
    void storesNumbersRounded();
    void checksTypedTexts_data();
    void checksTypedTexts();
    void keepsTheValueThatOptionsProtect();
    void keepsChoicesOutOfTheRecord();
    void loadsRecordsOfAnyLength();
    void tellsWhenNothingWasEntered();
    void copiesAreIndependent();
};

void FieldSetTest::findsFieldsByName()
{
    _TSetP set;
    QCOMPARE(set.FindField(u"Kwota"), -1);
    QCOMPARE(set.AddField(u"Kwota"_s, u"Kwota długu"_s, ValueType::ZD, 14, 2), 1);
    QCOMPARE(set.AddField(u"NumerDokumentu"_s, u" Źródło "_s, ValueType::S, 10), 2);
    QCOMPARE(set.AddField(u"kwota"_s, {}, ValueType::ZD, 14, 2), 3);

    QCOMPARE(set.FindField(u"KWOTA"), 1);
    QCOMPARE(set.FindFieldAfter(u"Kwota", 1), 3);
    QCOMPARE(set.FindFieldAfter(u"Kwota", 3), -1);
    QCOMPARE(set.FindFieldAfter(u"Kwota", -1), -1);
    QCOMPARE(set.FindField(u"NumerDokumentu2"), 2); // 12 characters count
    QCOMPARE(set.FindField(u"Numer"), -1);
    QCOMPARE(set.FindByCaption(u"źródło"), 2);
    QVERIFY(set.IsFieldName(u"numerdokumen", 2));
    QCOMPARE(set.GetNameList(), u"Kwota NumerDokumen kwota "_s);

    set.SetName(1, u"Żółty"_s);
    QCOMPARE(set.FindField(u"ŻÓŁTY"), 1);
    QCOMPARE(set.FindField(u"Kwota"), 3);
}

void FieldSetTest::toleratesIndexesThatNoFieldHas()
{
    const TestCalendar calendar;
    _TSetP set = oneField(u"14 ZD 2"_s);
    set.SetReal(1, 12.5);
    const QByteArray record = set.PackRecord();
    for (const int n : {-1, 0, 2}) {
        set.SetCaption(n, u"x");
        set.SetRowGap(n, 1);
        set.SetBin(n, "12345678");
        set.SetDate(n, 77);
        set.SetOption(n, 2);
        set.AddOption(n, u"x"_s);
        set.ClearValue(n);
        QVERIFY(!set.SetText(n, u"1"));
        QVERIFY(!set.SetReal(n, 1));
        QVERIFY(!set.SetInputText(n, u"1", calendar));
        QCOMPARE(set.GetText(n), QString());
        QCOMPARE(set.GetReal(n), 0.0);
        QCOMPARE(set.GetLong(n), 0);
        QCOMPARE(set.GetOption(n), 0);
        QCOMPARE(set.GetDesc(n).ValueType, ValueType::Text);
        QCOMPARE(set.GetBin(n).size(), 0);
        QVERIFY(!set.IsEmptyOrZero(n));
    }
    QCOMPARE(set.PackRecord(), record);
    QCOMPARE(set.GetDefLine(1), u"{F|F| 14 ZD   2}"_s);
}

/// What a field shows of a text that it was given; "!" before it when the text was refused.
void FieldSetTest::readsTexts_data()
{
    QTest::addColumn<QString>("format");
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("shown");

    const auto add = [](const QString &format, const QString &text, const QString &shown) {
        QTest::addRow("%s: %s", qPrintable(format), qPrintable(text)) << format << text << shown;
    };
    add(u"14 ZD 2"_s, u"1234,5"_s, u"      1 234,50"_s);
    add(u"10 ZD 2"_s, u"  1 234 567,80"_s, u"1234567,80"_s); // longer than the field only by blanks
    add(u"10 ZD 2"_s, u"12 345 678,90"_s, u"!      0,00"_s);
    add(u"4 I"_s, u"        1 234"_s, u"1234"_s);
    add(u"4 I"_s, u"abc"_s, u"!   0"_s);
    add(u"10 DT"_s, u"2.3.2021"_s, u"2021.03.02"_s);
    add(u"10 DT"_s, u"2021.13.2"_s, u"!"_s);
    add(u"10 DT"_s, u"2021.3.2"_s, u"2021.03.02"_s);
    add(u"8 DT"_s, u"2021.03.02"_s, u"21.03.02"_s);
    add(u"10 DT"_s, u"x"_s, u"!"_s); // nothing that depends on today without a calendar
    add(u"5 S"_s, u"Zażółć gęślą"_s, u"Zażół"_s);
    add(u"5 S"_s, u"   "_s, u""_s);
    add(u"5 S"_s, u"Ωmega"_s, u"!"_s); // no such letter in a record
    add(u"5 WN"_s, u"as it is"_s, u"as it"_s);
    add(u"34 IBAN"_s, u"PL61109010140000071219812875"_s, u"!"_s);
    add(u"34 IBAN"_s, u"pl61109010140000071219812874"_s, u"PL61 1090 1014 0000 0712 1981 2874"_s);
    add(u"8 TM"_s, u"1:30"_s, u"!00:00:00"_s);
}

void FieldSetTest::readsTexts()
{
    QFETCH(QString, format);
    QFETCH(QString, text);
    QFETCH(QString, shown);
    _TSetP set = oneField(format);
    const QString refusal = set.SetText(1, text) ? u""_s : u"!"_s;
    QCOMPARE(refusal + set.GetText(1), shown);
}

void FieldSetTest::readsNumbersByTheirTypes()
{
    _TSetP set;
    for (const QString &definition :
         {u"{B|B|3 B}"_s, u"{W|W|5 W}"_s, u"{TM|TM|8 TM}"_s, u"{ZF|ZF|14 ZF 2}"_s,
          u"{D|D|14 D 2}"_s, u"{DTW|DTW|10 DTW}"_s, u"{DTL|DTL|10 DTL}"_s, u"{L|L|1 L}"_s,
          u"{S|S|5 S}"_s})
        set.AddFieldDef(definition);
    set.LineToTexts("255|40000|1:30:00|1 234,50|-7.25|02.03.2021|2021.03.02|T|12345|");

    QCOMPARE(set.GetLong(1), 255);
    QCOMPARE(set.GetLong(2), 40000);
    QCOMPARE(set.GetInt(2), qint16(40000 - 65536));
    QCOMPARE(set.GetLong(3), 5400);
    QCOMPARE(set.GetReal(4), 1234.5);
    QCOMPARE(set.GetReal(5), -7.25);
    QCOMPARE(set.GetDate(6), PackDate(2021, 3, 2));
    QCOMPARE(set.GetDateRec(7), SetDateRec(2021, 3, 2));
    QVERIFY(set.GetLogical(8));
    // Each getter knows its own types alone.
    QCOMPARE(set.GetReal(2), 0.0);
    QCOMPARE(set.GetLong(4), 0);
    QCOMPARE(set.GetDate(7), PackedDate(0));
    QCOMPARE(set.GetLong(9), 0);

    _TSetP other = set;
    other.ClearValues();
    for (int n = 1; n <= set.Count(); ++n)
        other.SetBin(n, set.GetBin(n));
    QCOMPARE(other.PackRecord(), set.PackRecord());
}

void FieldSetTest::storesNumbersRounded()
{
    _TSetP set = oneField(u"14 ZD 2"_s);
    QVERIFY(set.SetReal(1, 1.005));
    QCOMPARE(set.GetReal(1), 1.01);
    QVERIFY(set.SetLong(1, 12));
    QCOMPARE(set.GetTrimText(1), u"12,00"_s);

    set = oneField(u"5 I"_s);
    QVERIFY(set.SetReal(1, 2.5));
    QCOMPARE(set.GetLong(1), 3);
    QVERIFY(!set.SetLong(1, 70000));
    QCOMPARE(set.GetLong(1), 0);

    set = oneField(u"10 DTL"_s);
    set.SetDate(1, PackDate(2021, 3, 2));
    QCOMPARE(set.GetText(1), u"2021.03.02"_s);
}

void FieldSetTest::checksTypedTexts_data()
{
    QTest::addColumn<QString>("format");
    QTest::addColumn<QString>("options");
    QTest::addColumn<QString>("typed");
    QTest::addColumn<int>("error");
    QTest::addColumn<QString>("shown");

    const auto add = [](const QString &format, const QString &options, const QString &typed,
                        int error, const QString &shown) {
        QTest::addRow("%s %s: %s", qPrintable(format), qPrintable(options), qPrintable(typed))
            << format << options << typed << error << shown;
    };
    add(u"5 S"_s, u""_s, u"  "_s, 0, u""_s);
    add(u"5 S"_s, u"NP"_s, u"  "_s, 1, u""_s);
    add(u"5 S"_s, u"P"_s, u"ab"_s, 2, u""_s);
    add(u"5 S"_s, u"P"_s, u""_s, 0, u""_s);
    add(u"5 S"_s, u"PLD"_s, u"łoś"_s, 0, u"Łoś"_s);
    add(u"5 S"_s, u"WLD"_s, u"łoś"_s, 0, u"ŁOŚ"_s);
    add(u"5 S"_s, u""_s, u"Ω"_s, 3, u""_s);
    add(u"8 ZD 2"_s, u"N0"_s, u"0,00"_s, 11, u"    0,00"_s);
    add(u"8 ZD 2"_s, u"N+"_s, u"1"_s, 12, u"    0,00"_s);
    add(u"8 ZD 2"_s, u"N-"_s, u"-1"_s, 13, u"    0,00"_s);
    add(u"8 LI"_s, u"N-"_s, u"-1 000"_s, 13, u"       0"_s);
    add(u"8 ZD 2"_s, u"N-"_s, u"1"_s, 0, u"    1,00"_s);
    add(u"8 ZD 2"_s, u""_s, u"1,2,3"_s, 3, u"    0,00"_s);
    add(u"8 ZD 2"_s, u""_s, u"100000"_s, 3, u"    0,00"_s);
    add(u"10 DT"_s, u""_s, u"x"_s, 0, u"2024.05.29"_s);
    add(u"10 DT"_s, u""_s, u"31.2"_s, 3, u""_s);
    add(u"34 IBAN"_s, u""_s, u"PL61109010140000071219812875"_s, 21, u""_s);
    add(u"34 IBAN"_s, u""_s, u"PL6110901014000007121981287"_s, 22, u""_s);
    add(u"34 IBAN"_s, u""_s, u"6110901014000007121981287"_s, 22, u""_s);
    add(u"6 XA"_s, u""_s, u"AB1230"_s, 25, u""_s);
    add(u"13 NIP"_s, u""_s, u"1234563219"_s, 3, u""_s);
    add(u"28 KN"_s, u""_s, u"61-10901014-000007121A"_s, 3, u""_s);

    // All of it makes sense, or nothing is taken.
    add(u"12 ZD 2"_s, u""_s, u"1 234 567,89"_s, 0, u"1 234 567,89"_s);
    add(u"12 ZD 2"_s, u""_s, u"Czynsz 05/2024"_s, 3, u"        0,00"_s);
    add(u"12 ZD 2"_s, u""_s, u"05 2024"_s, 3, u"        0,00"_s);
    add(u"12 ZD 2"_s, u""_s, u"1e5"_s, 3, u"        0,00"_s);
    add(u"12 ZD 2"_s, u""_s, u"12,3400"_s, 0, u"       12,34"_s);
    add(u"12 ZD 2"_s, u""_s, u"12,3456"_s, 27, u"        0,00"_s);
    add(u"5 F 1"_s, u""_s, u"10,03"_s, 3, u"  0.0"_s);
    add(u"6 P 2"_s, u"N-"_s, u"-1"_s, 13, u"  0.00"_s);
    add(u"3 I"_s, u""_s, u"12,0"_s, 0, u" 12"_s);
    add(u"3 I"_s, u""_s, u"12,5"_s, 3, u"  0"_s);
    add(u"10 DT"_s, u""_s, u"3,1"_s, 0, u"2024.03.01"_s);
    add(u"10 DT"_s, u""_s, u"3 maja 2024"_s, 3, u""_s);
    add(u"10 DT"_s, u""_s, u"2024.05.1o"_s, 3, u""_s);
    add(u"10 DT"_s, u""_s, u"2024x05x10"_s, 3, u""_s);
    add(u"10 DT"_s, u""_s, u"2024.05.015"_s, 3, u""_s);
    add(u"10 DT"_s, u""_s, u"02024.05.10"_s, 3, u""_s);
    add(u"13 NIP"_s, u""_s, u"123 456 32 18"_s, 0, u"1234563218"_s);
    add(u"4 XB"_s, u""_s, u"2O24"_s, 3, u""_s);
    add(u"4 XC"_s, u""_s, u"AB-12"_s, 3, u""_s);
    add(u"4 XS"_s, u""_s, u"AB-12"_s, 3, u""_s); // "AB-1" may be somebody else
}

void FieldSetTest::checksTypedTexts()
{
    QFETCH(QString, format);
    QFETCH(QString, options);
    QFETCH(QString, typed);
    _TSetP set = oneField(format, options);
    QTEST(set.SetInputTextErr(1, typed, TestCalendar()), "error");
    QTEST(set.GetText(1), "shown");
}

void FieldSetTest::keepsTheValueThatOptionsProtect()
{
    const TestCalendar calendar;
    _TSetP set = oneField(u"8 ZD 2"_s, u"N-"_s);
    QVERIFY(set.SetInputText(1, u"12,50", calendar));
    QVERIFY(!set.SetInputText(1, u"-3", calendar));
    QCOMPARE(set.GetReal(1), 12.5);
    QVERIFY(!set.SetInputText(1, u"abc", calendar));
    QCOMPARE(set.GetReal(1), 0.0);
    QCOMPARE(set.SetInputTextErr(1, u"", calendar, TextOption::NP), 1);
}

void FieldSetTest::keepsChoicesOutOfTheRecord()
{
    _TSetP set;
    const int n = set.AddField(u"Rodzaj"_s, {}, ValueType::OP, 10, 2);
    set.AddField(u"Ile"_s, {}, ValueType::B, 3);
    QCOMPARE(set.GetDesc(n).Width, quint8(3));
    QCOMPARE(set.GetDesc(n).Decimals, quint8(3));
    set.AddOption(n, u"odsetki"_s);
    set.AddOption(n, u"należność"_s);
    QCOMPARE(set.GetOption(n), 1);
    QCOMPARE(set.GetText(n), u"odsetki"_s);

    set.SetOption(n, 2);
    set.ClearValues();
    set.UnpackRecord(QByteArray(5, '\7'));
    QCOMPARE(set.GetText(n), u"należność"_s);
    QCOMPARE(set.TextsToLine(), QByteArray("2|7|"));

    set.SetOption(n, 3);
    QCOMPARE(set.GetOptionText(n), QString());
    set.SetText(n, u"odsetki");
    QCOMPARE(set.GetOption(n), 0);
    set.SetText(n, u"");
    QCOMPARE(set.GetOption(n), 1);
    QCOMPARE(set.GetOption(2), 0);
}

void FieldSetTest::loadsRecordsOfAnyLength()
{
    _TSetP set = oneField(u"5 W"_s);
    set.AddFieldDef(u"{G|G|5 W}");
    QCOMPARE(set.RecordSize(), 4);
    set.UnpackRecord("\1\0\2\0\3\0"_ba);
    QCOMPARE(set.PackRecord(), "\1\0\2\0"_ba);
    set.UnpackRecord("\5"_ba);
    QCOMPARE(set.PackRecord(), "\5\0\0\0"_ba);
    QCOMPARE(set.GetLong(2), 0);

    const QByteArray record("\1\0\2\0", 4);
    set.UnpackRecord(record);
    QCOMPARE(set.PackRecord().constData(), record.constData()); // shared, not copied
    set.SetLong(1, 9);
    QCOMPARE(record, "\1\0\2\0"_ba);
}

void FieldSetTest::tellsWhenNothingWasEntered()
{
    _TSetP set;
    QVERIFY(set.IsAllEmpty());
    for (const QString &format : {u"14 D 5"_s, u"3 B"_s, u"1 L"_s, u"8 TM"_s, u"10 DT"_s, u"5 S"_s})
        set.AddFieldDef(u"{F|F|%1}"_s.arg(format));
    QVERIFY(set.IsAllEmpty());

    set.SetReal(1, 0.00005);
    QVERIFY(set.IsAllEmpty());
    QVERIFY(!set.IsEmptyOrZero(1));
    set.SetText(6, u"a");
    QVERIFY(!set.IsAllEmpty());

    QVERIFY(set.HasText(2));
    QCOMPARE(set.GetText(2), u"  0"_s);
    QCOMPARE(set.GetNonZeroText(2), QString());
    QVERIFY(!set.HasText(5));
    set.ClearValuesByNames(u"nie F");
    QVERIFY(set.IsEmptyOrZero(1));
}

void FieldSetTest::copiesAreIndependent()
{
    _TSetP set = oneField(u"5 W"_s);
    _TSetP copy = set;
    copy.SetLong(1, 5);
    copy.SetCaption(1, u"inna");
    copy.AddFieldDef(u"{G|G|5 W}");
    QCOMPARE(set.GetLong(1), 0);
    QCOMPARE(set.GetCaption(1), u"F"_s);
    QCOMPARE(set.Count(), 1);
    QCOMPARE(copy.RecordSize(), 4);
}

ADD_TESTS(FieldSetTest)
#include "field_set_test.moc"
