// Values that travel between field sets: along links, by name, by number, between types.
#include "core/field_set.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

namespace
{

_TSetP setOf(const QStringList &definitions)
{
    _TSetP set;
    for (const QString &definition : definitions)
        set.AddFieldDef(u'{' + definition + u'}');
    return set;
}

} // namespace

class SubSetsTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void makesSubSets();
    void carriesValuesAlongLinks();
    void convertsBetweenTypes_data();
    void convertsBetweenTypes();
    void copiesNamedFields();
    void copiesByFieldNumber();
    void comparesByName();
    void numbersNames();
};

void SubSetsTest::makesSubSets()
{
    const SlownikHandle *dictionary = reinterpret_cast<const SlownikHandle *>(this);
    _TSetP source = setOf({u"NrDok||10 S|NP"_s, u"Kwota|Kwota|14 ZD 2"_s});
    source.SetNr = 4;
    source.SetDictHandle(1, dictionary);
    source.SetText(1, u"FV 1");

    _TSetP sub = source.MakeSubSet(u"nrdok Brak Kwota  NrDok ");
    QCOMPARE(sub.GetNameList(), u"NrDok Kwota NrDok "_s);
    QCOMPARE(sub.GetDesc(3).LinkIndex, 1);
    QCOMPARE(sub.GetDesc(3).SourceSetNr, 4);
    QCOMPARE(sub.GetDesc(3).DictHandle, dictionary);
    QCOMPARE(sub.GetDesc(3).Options, TextOption::NP);
    QCOMPARE(sub.GetCaption(3), u"NrDok"_s);
    QCOMPARE(sub.GetText(1), QString());

    _TSetP merged;
    source.MakeSubSetEx(u"Kwota NrDok Kwota", merged, false);
    setOf({u"Kwota||5 W"_s, u"Data||10 DT"_s}).MakeSubSetEx(u"Kwota Data", merged, false);
    QCOMPARE(merged.GetNameList(), u"Kwota NrDok Data "_s);
    QCOMPARE(source.MakeSubSet(u"Brak").Count(), 0);
}

void SubSetsTest::carriesValuesAlongLinks()
{
    _TSetP source = setOf({u"A||5 W"_s, u"B||5 W"_s, u"C||5 W"_s});
    source.LineToTexts("1|2|3|");
    _TSetP sub = source.MakeSubSet(u"C B");
    sub.AddFieldDef(u"{D||5 W}");
    sub.SetLong(3, 9);

    source.LoadSubSet(sub);
    QCOMPARE(sub.TextsToLine(), "3|2|9|");
    sub.SetLong(1, 30);
    sub.StoreToLinked(source);
    QCOMPARE(source.TextsToLine(), "1|2|30|");

    _TSetP stranger = source;
    stranger.SetNr = 1;
    stranger.LineToTexts("7|7|7|");
    sub.LoadLinkedValues(stranger);
    QCOMPARE(sub.TextsToLine(), "30|2|9|");
    source.SetLong(2, 20);
    sub.LoadLinkedValues(source);
    QCOMPARE(sub.TextsToLine(), "30|20|9|");

    sub.ClearLinkedValues(source);
    QCOMPARE(source.TextsToLine(), "1|0|0|");

    sub.LinkByName(setOf({u"D||5 W"_s, u"b||5 W"_s}));
    QCOMPARE(sub.GetDesc(1).LinkIndex, 0);
    QCOMPARE(sub.GetDesc(2).LinkIndex, 2);
    QCOMPARE(sub.GetDesc(3).LinkIndex, 1);
}

void SubSetsTest::convertsBetweenTypes_data()
{
    QTest::addColumn<QString>("from");
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("to");
    QTest::addColumn<QString>("result");

    const auto add = [](const QString &from, const QString &text, const QString &to,
                        const QString &result) {
        QTest::addRow("%s %s to %s", qPrintable(from), qPrintable(text), qPrintable(to))
            << from << text << to << result;
    };
    add(u"14 D 2"_s, u"1250.55"_s, u"14 ZF 2"_s, u"1 250,55"_s);
    add(u"14 ZF 2"_s, u"1250,55"_s, u"10 S"_s, u"1 250,55"_s);
    add(u"14 ZD 2"_s, u"70000"_s, u"5 I"_s, u"0"_s);
    add(u"14 ZD 2"_s, u"250,50"_s, u"5 I"_s, u"251"_s);
    add(u"20 S"_s, u" Ogórki kiszone"_s, u"8 S"_s, u"Ogórki"_s);
    add(u"10 S"_s, u"1 250,5"_s, u"14 ZD 2"_s, u"1 250,50"_s);
    add(u"10 DT"_s, u"2021.03.02"_s, u"10 DTLW"_s, u"02.03.2021"_s);
    add(u"10 DTW"_s, u"02.03.2021"_s, u"8 DT"_s, u"21.03.02"_s);
    add(u"10 DTL"_s, u"2021.03.02"_s, u"10 DTW"_s, u"02.03.2021"_s);
    add(u"10 DTL"_s, u"2150.03.02"_s, u"10 DT"_s, u""_s);
    add(u"10 DT"_s, u"2021.03.02"_s, u"5 W"_s, u"0"_s);
    add(u"15 KK"_s, u"123-456-1234567"_s, u"13 XB"_s, u"123-456-12345"_s);
}

void SubSetsTest::convertsBetweenTypes()
{
    QFETCH(QString, from);
    QFETCH(QString, text);
    QFETCH(QString, to);
    _TSetP source = setOf({u"F||"_s + from, u"Next||5 W"_s});
    QVERIFY(source.SetText(1, text));
    _TSetP target = setOf({u"Next||5 W"_s, u"F||"_s + to});
    target.SetText(2, u"1");
    target.CopyByName(source);
    QTEST(target.GetTrimText(2), "result");

    _TSetP byText = target;
    source.CopyTextByNameTo(byText);
    QCOMPARE(byText.PackRecord(), target.PackRecord());
}

void SubSetsTest::copiesNamedFields()
{
    _TSetP source = setOf({u"A||5 W"_s, u"B||5 W"_s, u"C||5 W"_s});
    source.LineToTexts("1|2|3|");
    _TSetP target = setOf({u"C||5 W"_s, u"A||5 W"_s, u"D||5 W"_s});
    target.SetLong(3, 9);
    target.CopyByNames(u"B C D", source);
    QCOMPARE(target.TextsToLine(), "3|0|9|");
    target.CopyByName(source);
    QCOMPARE(target.TextsToLine(), "3|1|9|");
    source.CopyTextByNameTo(target);
    QCOMPARE(target.TextsToLine(), "3|1|0|");

    source.AddField(u"R"_s, {}, ValueType::OP, 3);
    target.AddField(u"R"_s, {}, ValueType::OP, 3);
    source.SetOption(4, 2);
    target.CopyByName(source);
    QCOMPARE(target.GetOption(4), 2);
}

void SubSetsTest::copiesByFieldNumber()
{
    _TSetP form = setOf({u"X||5 W||:::7"_s, u"Y||5 W||:::8"_s, u"A||5 W||:::9"_s});
    form.LineToTexts("1|2|3|");
    _TSetP set = setOf({u"A||5 W||:::8"_s, u"B||5 W"_s, u"C||5 W||:::6"_s});
    set.LineToTexts("5|5|5|");
    set.CopyTextByNr(form);
    QCOMPARE(set.TextsToLine(), "2|5|5|");

    set.TakeNrFrom(form);
    QCOMPARE(set.GetDesc(1).FieldNr, 9);
    QCOMPARE(set.GetDesc(3).FieldNr, 0);
}

void SubSetsTest::comparesByName()
{
    _TSetP a = setOf({u"Data||10 DT"_s, u"Kwota||14 ZD 2"_s});
    _TSetP b = setOf({u"Kwota||14 ZF 2"_s, u"Inne||5 W"_s, u"Data||10 DT"_s});
    a.LineToTexts("2021.03.01|5|");
    b.LineToTexts("5|7|2020.12.31|");
    QCOMPARE(a.CompareByName(b), 1);
    QCOMPARE(b.CompareByName(a), -1);
    b.SetText(3, u"2021.03.01");
    QCOMPARE(a.CompareByName(b), 0);
    QCOMPARE(a.CompareByName(_TSetP()), 0);
    QCOMPARE(a.CompareBin(2, a.GetBin(2)), 0);
    QCOMPARE(a.CompareBin(3, a.GetBin(2)), 0);
}

void SubSetsTest::numbersNames()
{
    _TSetP set = setOf({u"A||5 W"_s, u"B||5 W"_s, u"C||5 W"_s});
    const QStringList names = set.NumberNames();
    QCOMPARE(set.GetNameList(), u"P_1 P_2 P_3 "_s);
    QCOMPARE(set.FindField(u"p_2"), 2);
    set.RestoreNames(names);
    QCOMPARE(set.GetNameList(), u"A B C "_s);
}

ADD_TESTS(SubSetsTest)
#include "sub_sets_test.moc"
