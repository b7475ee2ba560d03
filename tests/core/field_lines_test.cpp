// Layouts and values as lines of text, there and back.
#include "core/document_sections.h"
#include "core/field_set.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

class FieldLinesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void readsDefinitions_data();
    void readsDefinitions();
    void readsPrintParts_data();
    void readsPrintParts();
    void writesWhatItReads();
    void describesFieldsForEditors();
    void writesAndReadsNamedValues();
    void writesAndReadsRows();
    void keepsSeparatorsOutOfLines();
    void readsNamedValuesFromTexts();
};

/// "name/caption/width/type/decimals/options/sign options" of the field that a line declares.
void FieldLinesTest::readsDefinitions_data()
{
    QTest::addColumn<QString>("line");
    QTest::addColumn<QString>("field");

    const auto add = [](const char *line, const char *field) {
        QTest::newRow(line) << QString::fromUtf8(line) << QString::fromUtf8(field);
    };
    add("{Kwota|Kwota główna|14 ZF 2|NP}", "Kwota/Kwota główna/14/ZF/2/1/0");
    add("{ Kwota |  Kwota|3b}", "Kwota /Kwota/3/B/0/0/0");
    add("{DtWpl|Data}wpłaty|10 dt |NP,WLD, nl,N+,N0,N0|}", "DtWpl/Data}wpłaty/10/DT/0/137/5");
    add("{K|K|10 S|P WLD}", "K/K/10/S/0/10/0");
    add("{K|K|10 S|P WLD,NP}", "K/K/10/S/0/1/0"); // with a comma only commas part the words
    add("{K|K|10 S|NPT,,NAKT}", "K/K/10/S/0/16/0");
    add("{K|K|S 10}", "K/K/0/S/10/0/0");
    add("{K|K|999 S}", "K/K/255/S/0/0/0");
    add("{ABCDEFGHIJKLMN|123456789012345678901234567890123456789012345|1 L}",
        "ABCDEFGHIJKL/1234567890123456789012345678901234567890/1/L/0/0/0");
    add("{K|K|10 QQ|NP}", "");
    add("{K|K}", "");
    add("{|K|10 S}", "");
    add("K|K|10 S}", "");
    add("{", "");
    add("", "");
}

void FieldLinesTest::readsDefinitions()
{
    QFETCH(QString, line);
    QFETCH(QString, field);
    _TSetP set;
    QCOMPARE(set.AddFieldDef(line), field.isEmpty() ? 0 : 1);
    QCOMPARE(set.Count(), field.isEmpty() ? 0 : 1);
    if (field.isEmpty())
        return;
    const PoleDesc &desc = set.GetDesc(1);
    const QString type = QString::fromLatin1(valueTypeCode(desc.ValueType));
    QCOMPARE(u"%1/%2/%3/%4/%5/%6/%7"_s.arg(desc.Name, desc.Caption)
                 .arg(desc.Width)
                 .arg(type)
                 .arg(desc.Decimals)
                 .arg(desc.Options)
                 .arg(desc.SignOptions),
             field);
    QVERIFY(!set.HasPrint(1));
}

void FieldLinesTest::readsPrintParts_data()
{
    QTest::addColumn<QString>("part");
    QTest::addColumn<int>("fieldNr");
    QTest::addColumn<PrintAttr>("print");

    QTest::newRow("all") << u"0:20.5:40:3:10:Arial:BoldItalic:$FF00:60:12.5:7"_s << 3
                         << PrintAttr{3, u"Arial"_s, 10, 0xFF00, 0, 20.5, 40, 60, 12.5, 7};
    QTest::newRow("few") << u"1:10:20:5"_s << 5 << PrintAttr{0, {}, 25, 0, 1, 10, 20, 0, 0, 0};
    QTest::newRow("unreadable") << u"-2:1,5:nan: 4:12 :Courier New: underline :x"_s << 4
                                << PrintAttr{4, u"Courier New"_s, 25, 0, -2, 0, 0, 0, 0, 0};
}

void FieldLinesTest::readsPrintParts()
{
    QFETCH(QString, part);
    QFETCH(int, fieldNr);
    QFETCH(PrintAttr, print);
    const QString line = u"{K|K|10 S||%1}"_s.arg(part);

    _TSetP form = _TSetP::CreateForPrint();
    form.AddFieldDef(line);
    QCOMPARE(form.GetDesc(1).FieldNr, fieldNr);
    QVERIFY(form.GetPrint(1) == print);

    _TSetP plain;
    plain.AddFieldDef(line);
    QCOMPARE(plain.GetDesc(1).FieldNr, fieldNr);
    QVERIFY(!plain.HasPrint(1));
}

void FieldLinesTest::writesWhatItReads()
{
    for (const QString &line : {u"{Kwota|Kwota| 14 ZF   2|NP,P}"_s, u"{A||  3 B }"_s,
                                u"{B|!¦Kwota| 10 S |P,PLD,WLD,NPT,NAKT}"_s}) {
        _TSetP set;
        QCOMPARE(set.AddFieldDef(line), 1);
        QCOMPARE(set.GetDefLine(1), line);
    }
    // The marks of a caption are "|" again when its line is read.
    _TSetP set;
    set.AddField(u"K"_s, u"||Kwota\ngłówna|"_s, ValueType::S, 10, 0, 0, 32 | TextOption::NL | 1);
    QCOMPARE(set.GetDefLine(1), u"{K|¦¦Kwota główna¦| 10 S |NP,}"_s);
    set.AddFieldDef(set.GetDefLine(1));
    QCOMPARE(set.GetCaption(2), u"||Kwota główna|"_s);
    QCOMPARE(set.GetDefLine(0), u"{}"_s);
}

void FieldLinesTest::describesFieldsForEditors()
{
    _TSetP set;
    set.AddFieldDef(u"{Kwota|Kwota główna|14 ZF 2|NP,P}");
    set.AddFieldDef(u"{L|Licznik|3 B}");
    QCOMPARE(set.GetDescLine(1),
             u"Kwota        'Kwota główna'                           ( 14 ZF   2) [NP,P]"_s);
    QCOMPARE(set.GetDescLine(2),
             u"L            'Licznik'                                (  3 B    )"_s);
    QCOMPARE(set.GetDescLine(3), QString());
}

void FieldLinesTest::writesAndReadsNamedValues()
{
    _TSetP set;
    set.AddFieldDef(u"{DtWpl||10 DT}");
    set.AddFieldDef(u"{Kwota||14 ZD 2}");
    set.AddFieldDef(u"{Opis||10 S}");
    set.ReadValuesLine(u"kwota| 1 250,00|Nieznane|7|DtWpl|2021.3.2|Opis");
    QCOMPARE(set.WriteValuesLine(), u"DtWpl|2021.03.02|Kwota|1 250,00|Opis||"_s);

    _TSetP other = set;
    other.ReadValuesLine(set.WriteValuesLine());
    QCOMPARE(other.PackRecord(), set.PackRecord());
    QVERIFY(set.ReadValuesLine(u"Nieznane|x|"));
    QVERIFY(set.IsAllEmpty());
    QVERIFY(!set.ReadValuesLine(u"Opis|a|DtWpl|maj|Kwota|2|"));
    QCOMPARE(set.WriteValuesLine(), u"DtWpl||Kwota|2,00|Opis|a|"_s);
}

void FieldLinesTest::writesAndReadsRows()
{
    _TSetP set;
    set.AddFieldDef(u"{DtWpl||10 DT}");
    set.AddFieldDef(u"{Opis||10 S}");
    set.AddFieldDef(u"{Kwota||14 ZD 2}");
    const QByteArray row = "2021.03.02|w\xB3"
                           "a\x9C"
                           "ciwy|-1 250,00|";
    set.LineToTexts(row);
    QCOMPARE(set.GetText(2), u"właściwy"_s);
    QCOMPARE(set.TextsToLine(), row);

    set.LineToTexts("2021.03.03|  a");
    QCOMPARE(set.TextsToLine(), "2021.03.03|a|0,00|");
    QByteArray table;
    set.appendRow(table, _TSetP::RowForm::Table);
    QCOMPARE(table, "2021.03.03|  a|0,00|");
    set.LineToTexts("||5|6|7|");
    QCOMPARE(set.TextsToLine(), "||5,00|");
}

void FieldLinesTest::keepsSeparatorsOutOfLines()
{
    _TSetP set;
    set.AddFieldDef(u"{A||10 S}");
    set.AddFieldDef(u"{B||10 S}");
    set.SetText(1, u"a|b\r\nc");
    set.SetText(2, u"d");
    QCOMPARE(set.TextsToLine(), "a\xA6"
                                "b  c|d|");
    QCOMPARE(set.WriteValuesLine(), u"A|a¦b  c|B|d|"_s);
    QCOMPARE(set.GetText(1), u"a|b\r\nc"_s);
}

void FieldLinesTest::readsNamedValuesFromTexts()
{
    _TSetP fields;
    fields.AddFieldDef(u"{Naz||10 S}");
    fields.AddFieldDef(u"{Data||10 DT}");
    const auto badLineOf = [&fields](QByteArrayView text) {
        LineReader lines(text);
        readValues(lines, fields);
        return lines.badLine();
    };
    QCOMPARE(badLineOf("Nzw|x|Telefon|601|Naz|Nowak|\r\n"), 0); // of others
    QCOMPARE(fields.GetText(1), u"Nowak"_s);
    QCOMPARE(badLineOf("Naz|Nowak|Data|2024.13.01|\r\n"), 1);
    QCOMPARE(badLineOf("Data|2024.05.17|Naz|Now"), 1);
    QCOMPARE(fields.GetText(1), u"Now"_s);
    QCOMPARE(badLineOf("<MainDok>\r\n"), 1);
    QCOMPARE(badLineOf({}), 1);
}

ADD_TESTS(FieldLinesTest)
#include "field_lines_test.moc"
