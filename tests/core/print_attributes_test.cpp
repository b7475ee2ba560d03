// Print attributes, captions with marks, and the samples that previews show.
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
    bool isWorkDay(DateRec) const override { return true; }
};

} // namespace

class PrintAttributesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void givesAttributesToFields();
    void changesOneFieldOrAll();
    void findsFieldsOfPages();
    void takesMarksOffCaptions_data();
    void takesMarksOffCaptions();
    void showsSamples_data();
    void showsSamples();
    void showsSamplesOfOtherTypes();
};

void PrintAttributesTest::givesAttributesToFields()
{
    _TSetP set;
    set.AddField(u"A"_s, {}, ValueType::S, 10);
    set.InitPrintAttr(1);
    QVERIFY(!set.HasPrint(1));
    QVERIFY(set.GetPrint(1) == (PrintAttr{0, {}, 0, 0, 0, 0, 0, 0, 0, 0}));

    set.EnablePrintAttrs();
    QVERIFY(set.GetPrint(1) == PrintAttr());
    QCOMPARE(set.GetPrint(1).FontName, u"Courier New"_s);

    const PrintAttr print{1, u"Arial"_s, 9, 255, 2, 10, 20, 30, 40, 6};
    QCOMPARE(set.AddPrintField(u"B"_s, {}, ValueType::S, 10, 0, 0, 0, print), 2);
    QVERIFY(set.GetPrint(2) == print);
    QCOMPARE(set.AddPrintFieldFromDesc(set.GetDesc(2)), 3);
    QVERIFY(set.GetPrint(3) == print);
}

void PrintAttributesTest::changesOneFieldOrAll()
{
    _TSetP set;
    set.AddField(u"A"_s, {}, ValueType::S, 10);
    set.EnablePrintAttrs();
    set.AddField(u"B"_s, {}, ValueType::S, 10);
    set.AddPrintField(u"C"_s, {}, ValueType::S, 10, 0, 0, 0, {});

    set.SetPrintFontSize(0, 8);
    set.SetPrintX(0, 5);
    set.SetPrintFont(3, 9, 1, u"Arial"_s, 255);
    set.SetPrintBox(3, -1, 1, 2, 3, 4, 5);
    QVERIFY(set.GetPrint(1) == PrintAttr{.FontSize = 8});
    QVERIFY(!set.HasPrint(2));
    QVERIFY(set.GetPrint(3) == (PrintAttr{1, u"Arial"_s, 9, 255, -1, 1, 2, 3, 4, 5}));
}

void PrintAttributesTest::findsFieldsOfPages()
{
    _TSetP set = _TSetP::CreateForPrint();
    for (const int page : {1, 2, 2, 3, 2})
        set.AddFieldDef(u"{F||5 S||%1:::5}"_s.arg(page));
    set.AddField(u"G"_s, {}, ValueType::S, 5);
    set.SetFieldNr(6, 6);

    const auto range = set.FindPrintPageRange(2);
    QCOMPARE(range.first, 2);
    QCOMPARE(range.last, 3);
    QCOMPARE(set.FindPrintPageRange(0).first, 6);
    QCOMPARE(set.FindPrintPageRange(4).last, -1);
    QCOMPARE(set.FindByNr(5), 1);
    QCOMPARE(set.FindByNrPage(5, 3), 4);
    QCOMPARE(set.FindByNrPage(6, -1), 6);
    QCOMPARE(set.FindByNrPage(6, 0), -1);
    QCOMPARE(set.FindByNr(0), -1);
}

void PrintAttributesTest::takesMarksOffCaptions_data()
{
    QTest::addColumn<QString>("plain");
    const auto add = [](const char *caption, const char *plain) {
        QTest::newRow(caption) << QString::fromUtf8(plain);
    };
    add("!|Kwota|", "Kwota");
    add(">Razem<", "Razem");
    add("||^^~~>Razem<||!", "Razem");
    add("a!b!", "a!b!"); // only a mark that stands at the end alone
    add("Kwot^a", "Kwot^a");
    add("Kw^ota", "Kwota");
    add("Kw~ota", "Kw~ota");
    add("|", "");
}

void PrintAttributesTest::takesMarksOffCaptions()
{
    _TSetP set;
    set.AddField(u"A"_s, QString::fromUtf8(QTest::currentDataTag()), ValueType::S, 10);
    QTEST(set.GetPlainCaption(1), "plain");
    set.CaptionsToValues();
    QTEST(set.GetText(1), "plain");
}

void PrintAttributesTest::showsSamples_data()
{
    QTest::addColumn<QString>("sample");
    const auto add = [](const char *format, const char *sample) {
        QTest::newRow(format) << QString::fromUtf8(sample);
    };
    add("14 ZF 2", "999 999 999,99");
    add("14 F 2", " 9999999999.98"); // a 6-byte real holds no more digits
    add("14 D 2", "99999999999.99");
    add("6 ZD", "99 999");
    add("3 B", "111");
    add("4 I", "9999");
    add("5 I", " 9999");
    add("5 W", "55555");
    add("4 S", "AAAA");
    add("4 XW", "XXXX");
    add("1 L", "N");
    add("6 XA", "999999");
    add("13 KB", "999999-999999");
    add("15 KK", "999-999-9999999");
    add("13 NIP", "999-99-99-999");
    add("10 NIP", "9999999999");
    add("34 IBAN", "PL99 9999 9999 9999 9999 9999 9999");
    add("11 PESEL", "00010199999");
    add("16 NIPUE", "PL9999999999");
    add("10 DT", "2024.05.29");
    add("10 DTLW", "29.05.2024");
    add("8 TM", "08:05:09");
}

void PrintAttributesTest::showsSamples()
{
    _TSetP set;
    set.AddFieldDef(u"{A||%1}"_s.arg(QString::fromUtf8(QTest::currentDataTag())));
    set.FillSamples(TestCalendar());
    QTEST(set.GetText(1), "sample");
}

void PrintAttributesTest::showsSamplesOfOtherTypes()
{
    const TestCalendar calendar;
    _TSetP table;
    table.AddFieldDef(u"{Kwota||14 ZD 2}");
    table.AddFieldDef(u"{Konto||15 KK}");
    _TSetP texts;
    for (const QString &name : {u"Konto"_s, u"Kwota"_s, u"Opis"_s})
        texts.AddField(name, {}, ValueType::S, 15, 2);
    texts.SetEditWidth(3, 4);
    texts.FillSamplesFrom(table, '8', 'W', calendar);
    QCOMPARE(texts.TextsToLine(), "888-888-8888888|888888888.88|WWWW|");
    table.FillSamplesWith('8', 'W', calendar);
    QCOMPARE(table.TextsToLine(), "888 888 888,88|888-888-8888888|");
}

ADD_TESTS(PrintAttributesTest)
#include "print_attributes_test.moc"
