// Tables as windows and documents keep them.
#include "core/table_text.h"
#include "harness/harness.h"
#include "receivables.h"

using namespace Qt::StringLiterals;

class TableTextTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void writesAndReads();
    void readsTheTablesOfADocument();
    void readsWhatItCan_data();
    void readsWhatItCan();
};

void TableTextTest::writesAndReads()
{
    _TSetP fields = receivableFields();
    _TbZapDOK rows(fields);
    addRows(rows, {u"  wcięty|1 234,50|2024.05.10|7|"_s, u"||||"_s});

    QByteArray out;
    const QStringList extra{u"Dokument|pierwszy"_s, {}, u"100,00"_s};
    QVERIFY(writeTable(out, rows, u"VELT-YRT-N"_s, extra));
    QCOMPARE(out, testData("table.txt"));
    QVERIFY(!writeTable(out, rows, u"VELT-YRT-N"_s, {u"日"_s}));

    // The columns stand in another order here, and one is missing.
    _TSetP otherFields = receivableFields().MakeSubSet(u"Nr Termin Opis");
    _TbZapDOK other(otherFields);
    addRows(other, {u"1||old|"_s});
    const QByteArray text = testData("table.txt");
    LineReader lines(text);
    const TableText table = readTable(lines, other);
    QCOMPARE(table.name, u"VELT-YRT-N"_s);
    QCOMPARE(table.extra, (QStringList{u"Dokument¦pierwszy"_s, {}, u"100,00"_s}));
    QCOMPARE(table.fileFields.GetCaption(3), u"Termin zapł."_s);
    QCOMPARE(other.Count(), 3);
    QVERIFY(other.GoTo(2));
    QCOMPARE(otherFields.GetText(3), u"  wcięty"_s);
    QCOMPARE(otherFields.GetText(2), u"2024.05.10"_s);
    QCOMPARE(otherFields.GetLong(1), 7);
}

void TableTextTest::readsTheTablesOfADocument()
{
    LineReader lines("{OPIS_TABELI:Przerwy}\r\n{Nr|Nr| 5 I}\r\nA|2|\r\n1|\r\n2|\r\n"
                     "{OPIS_TABELI}\r\n{Nr|Nr| 5 I}\r\n"
                     "{OPIS_TABELI:\r\n{Nr|Nr| 5 I}\r\nB|0|x|\r\n"
                     "{OPIS_TABELI}\r\n{Nr|Nr| 5 I}\r\n<Dluznik>\r\n");
    _TSetP fields;
    _TbZapDOK rows(fields);
    QCOMPARE(readTable(lines, rows).title, u"Przerwy"_s);
    QCOMPARE(rowsOf(rows), (QStringList{u"1|"_s, u"2|"_s}));

    QCOMPARE(readTable(lines, rows).name, QString());
    QCOMPARE(readTable(lines, rows).extra, QStringList{u"x"_s});
    readTable(lines, rows);
    QCOMPARE(lines.badLine(), 0);
    QCOMPARE(lines.next(), "<Dluznik>");
    QCOMPARE(rows.Count(), 2);
}

void TableTextTest::readsWhatItCan_data()
{
    QTest::addColumn<QByteArray>("text");
    QTest::addColumn<QStringList>("rows");
    QTest::addColumn<int>("badLine");
    const QByteArray start = "{OPIS_TABELI}\n{Nr|Nr| 5 I}\n";
    QTest::newRow("nothing") << QByteArray() << QStringList() << 1;
    QTest::newRow("ends after the definitions") << start << QStringList() << 3;
    QTest::newRow("no count") << start + "A|x|\n1|\n" << QStringList{u"1|"_s} << 3;
    QTest::newRow("too few rows") << start + "A|2|\n1|\n<B>\n" << QStringList{u"1|"_s} << 5;
    QTest::newRow("a row that was added") << start + "A|1|\n1|\n2|\n<B>\n"
                                          << QStringList{u"1|"_s, u"2|"_s} << 0;
}

void TableTextTest::readsWhatItCan()
{
    QFETCH(QByteArray, text);
    _TSetP fields;
    _TbZapDOK rows(fields);
    LineReader lines(text);
    readTable(lines, rows);
    QTEST(rowsOf(rows), "rows");
    QTEST(lines.badLine(), "badLine");
}

ADD_TESTS(TableTextTest)
#include "table_text_test.moc"
