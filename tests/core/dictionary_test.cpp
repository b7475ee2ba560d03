// Dictionaries say what a code means, and refuse what they don't hold.
#include "core/dictionary.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

class DictionaryTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void finds_data();
    void finds();
    void refusesKeysThatAreNone();
    void looksUpValuesOfWiderFields();
    void withoutDictionaryAllIsAccepted();
    void offersItsLines();
    void isFoundByName();
};

namespace
{

/// "3 I" or "10 S"
PoleDesc keyField(const QString &format)
{
    _TSetP fields;
    fields.AddFieldDef(u"{p1|| "_s + format + u'}');
    return fields.GetDesc(1);
}

} // namespace

/// An expected description of "-" is none.
void DictionaryTest::finds_data()
{
    QTest::addColumn<QString>("format");
    QTest::addColumn<QStringList>("entries"); // "key=description" or "key..key=description"
    QTest::addColumn<QStringList>("lookups"); // "key=description"

    QTest::newRow("single keys and ranges")
        << u"3 I"_s << QStringList{u"25=single"_s, u"10..19=range"_s}
        << QStringList{u"9=-"_s,  u"10=range"_s,  u"15=range"_s, u"19=range"_s,
                       u"20=-"_s, u"25=single"_s, u"x=-"_s,      u"=-"_s};
    QTest::newRow("letters without regard to case")
        << u"10 S"_s << QStringList{u"Żuraw=bird"_s}
        << QStringList{u"żuraw=bird"_s, u"ŻURAW=bird"_s, u"zuraw=-"_s, u"Żura=-"_s};
    QTest::newRow("dates") << u"10 DT"_s
                           << QStringList{u"2024.01.01..2024.12.31=new"_s,
                                          u"2023.01.01..2023.12.31=old"_s}
                           << QStringList{u"2023.12.31=old"_s, u"2024.01.01=new"_s,
                                          u"2025.01.01=-"_s};
    QTest::newRow("codes with *") << u"3 XC"_s << QStringList{u"A*C=any"_s, u"XYZ=one"_s}
                                  << QStringList{u"abc=any"_s, u"ABD=-"_s, u"X**=one"_s};
    QTest::newRow("the first of equal keys")
        << u"2 XC"_s << QStringList{u"OF=first"_s, u"MS=other"_s, u"of=second"_s}
        << QStringList{u"OF=first"_s};
    QTest::newRow("numbers at the key's precision")
        << u"6 ZD 2"_s << QStringList{u"1,5=half"_s} << QStringList{u"1.501=half"_s, u"1,51=-"_s};
}

void DictionaryTest::finds()
{
    QFETCH(QString, format);
    QFETCH(QStringList, entries);
    QFETCH(QStringList, lookups);

    SlownikHandle dictionary(keyField(format));
    for (const QString &entry : entries) {
        const QString keys = entry.section(u'=', 0, 0);
        QVERIFY(dictionary.AddPOWlEntry(keys.section(u".."_s, 0, 0), entry.section(u'=', 1),
                                        keys.section(u".."_s, 1)));
    }
    for (const QString &lookup : lookups) {
        const QString key = lookup.section(u'=', 0, 0);
        QCOMPARE(key + u'=' + LookupPOWlByText(&dictionary, key).value_or(u"-"_s), lookup);
    }
}

void DictionaryTest::refusesKeysThatAreNone()
{
    SlownikHandle dictionary(keyField(u"3 I"_s));
    QVERIFY(!dictionary.AddPOWlEntry({}, u"empty"_s));
    QVERIFY(!dictionary.AddPOWlEntry(u"x"_s, u"no number"_s));
    QVERIFY(!dictionary.AddPOWlEntry(u"1"_s, u"no end"_s, u"x"_s));
    QVERIFY(dictionary.entries().empty());
}

void DictionaryTest::looksUpValuesOfWiderFields()
{
    SlownikHandle dictionary(keyField(u"3 S"_s));
    dictionary.AddPOWlEntry(u"abc"_s, u"letters"_s);
    _TSetP fields;
    fields.AddField(u"Kod"_s, {}, ValueType::S, 20);
    fields.SetText(1, u"abc"_s);
    QCOMPARE(LookupPOWl(&dictionary, fields.GetBin(1)), u"letters"_s);
    fields.SetText(1, u"abcd"_s);
    QCOMPARE(LookupPOWl(&dictionary, fields.GetBin(1)), std::nullopt);
}

void DictionaryTest::withoutDictionaryAllIsAccepted()
{
    QCOMPARE(LookupPOWl(nullptr, "x"), QString());
    QCOMPARE(LookupPOWlByText(nullptr, u"x"_s), QString());
}

void DictionaryTest::offersItsLines()
{
    SlownikHandle dictionary(keyField(u"5 S"_s));
    dictionary.AddPOWlEntry(u"of"_s, u"Osoba fizyczna"_s);
    dictionary.AddPOWlEntry(u"INNY"_s, QString(100, u'x'));
    dictionary.AddPOWlEntry(u"a"_s, {}, u"c"_s);
    const QStringList expected{u" A..C - "_s, u" INNY - "_s + QString(72, u'x'),
                               u" OF   - Osoba fizyczna"_s};
    QCOMPARE(FillPOWlLines(dictionary), expected);
}

void DictionaryTest::isFoundByName()
{
    _TPOWl dictionaries;
    SlownikHandle *kinds = dictionaries.Register(u"RodzajZobowiązanego"_s, keyField(u"2 XC"_s));
    QVERIFY(kinds);
    QCOMPARE(kinds->name, u"RodzajZobowi"_s);
    QVERIFY(!dictionaries.Register(u"rodzajzobowi"_s, keyField(u"2 XC"_s)));
    QVERIFY(dictionaries.Register(u"RZob"_s, keyField(u"2 XC"_s)));
    QCOMPARE(dictionaries.FindByName(u"RODZAJZOBOWIĄZANEGO"), kinds);
    QCOMPARE(dictionaries.FindByName(u"Rodzaj"), nullptr);
}

ADD_TESTS(DictionaryTest)
#include "dictionary_test.moc"
