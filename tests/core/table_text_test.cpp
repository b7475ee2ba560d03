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
    void refusesDamagedTables_data();
    void refusesDamagedTables();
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
    QVERIFY(table.ok());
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
    const TableText first = readTable(lines, rows);
    QCOMPARE(first.title, u"Przerwy"_s);
    QCOMPARE(first.expected, 2);
    QCOMPARE(rowsOf(rows), (QStringList{u"1|"_s, u"2|"_s}));

    const TableText withoutHeader = readTable(lines, rows);
    QVERIFY(withoutHeader.ok());
    QCOMPARE(withoutHeader.expected, -1);
    const TableText empty = readTable(lines, rows);
    QVERIFY(empty.ok());
    QCOMPARE(empty.extra, QStringList{u"x"_s});
    QVERIFY(readTable(lines, rows).ok());
    QCOMPARE(lines.next(), "<Dluznik>");
    QCOMPARE(rows.Count(), 2);
}

void TableTextTest::refusesDamagedTables_data()
{
    QTest::addColumn<QByteArray>("text");
    QTest::addColumn<int>("badLine");
    QTest::newRow("nothing") << QByteArray() << 1;
    QTest::newRow("ends after the definitions") << QByteArray("{OPIS_TABELI}\n{Nr|Nr| 5 I}\n") << 3;
    QTest::newRow("no count") << QByteArray("{OPIS_TABELI}\n{Nr|Nr| 5 I}\nA|x|\n1|\n") << 3;
    QTest::newRow("too few rows") << QByteArray("{OPIS_TABELI}\n{Nr|Nr| 5 I}\nA|2|\n1|\n") << 5;
}

void TableTextTest::refusesDamagedTables()
{
    QFETCH(QByteArray, text);
    _TSetP fields = receivableFields();
    _TbZapDOK rows(fields);
    LineReader lines(text);
    QTEST(readTable(lines, rows).badLine, "badLine");
    QCOMPARE(rows.Count(), 0);
}

ADD_TESTS(TableTextTest)
#include "table_text_test.moc"
