// Tables on their way to spreadsheets and back.
#include "harness/harness.h"
#include "receivables.h"

using namespace Qt::StringLiterals;

namespace
{

struct Table : GridRows {
    using GridRows::GridRows;
};

} // namespace

class GridExchangeTest : public QObject
{
    Q_OBJECT

    _TSetP fields_ = receivableFields();

private Q_SLOTS:
    void csvComesBackAsItWas()
    {
        Table table(fields_);
        appendRows(table, {u"1234,5|2024.03.01|Czynsz; \"luty\""_s, u"|2024.04.01|  wcięty"_s,
                           u"-0,01||Łódź"_s});
        const QByteArray csv = csvText(table.rows(), false);
        QCOMPARE(csv, testData("receivables.csv"));
        QVERIFY(csvText(table.rows(), true).startsWith("Kwota;Termin;Opis;\r\n1 234,50;"));

        Table other(fields_);
        QVERIFY(appendCsv(other.rows(), csv).empty());
        QCOMPARE(rowsOf(other), rowsOf(table));
        QCOMPARE(other.cellText(3, 2), u"  wcięty"_s);
    }

    void readsCsvOfOtherPrograms_data()
    {
        QTest::addColumn<QByteArray>("text");
        QTest::addColumn<QStringList>("rows");
        const QString polish = u"1,5;;Żółć\n"_s;
        const QStringList read{u"1,50||Żółć"_s};
        QTest::newRow("Windows-1250") << QByteArray("1,5;;\xAF\xF3\xB3\xE6\n") << read;
        QTest::newRow("UTF-8") << polish.toUtf8() << read;
        QTest::newRow("UTF-8 with its mark") << "\xEF\xBB\xBF" + polish.toUtf8() << read;
        const QByteArray utf16(reinterpret_cast<const char *>(polish.utf16()), polish.size() * 2);
        QTest::newRow("UTF-16") << "\xFF\xFE" + utf16 << read;
        QTest::newRow("dates that begin with the day")
            << QByteArray("1;12.05.2024\n2;1-2-2024\n3;2024-05-12")
            << QStringList{u"1,00|2024.05.12|"_s, u"2,00|2024.02.01|"_s, u"3,00|2024.05.12|"_s};
        QTest::newRow("empty lines and values too many")
            << QByteArray("\r\n1;;a;b;c\r\n;;;\r\n2\r\n") << QStringList{u"1,00||a"_s, u"2,00||"_s};
        QTest::newRow("a value over two lines")
            << QByteArray("1;;\"a\r\nb\";\n2;\n") << QStringList{u"1,00||a  b"_s, u"2,00||"_s};
        QTest::newRow("a quotation mark alone")
            << QByteArray("1;;\"Alfa\" sp.;\n2;;\"a;\n")
            << QStringList{u"1,00||\"Alfa\" sp."_s, u"2,00||\"a"_s};
    }
    void readsCsvOfOtherPrograms()
    {
        QFETCH(QByteArray, text);
        Table table(fields_);
        QVERIFY(appendCsv(table.rows(), text).empty());
        QTEST(rowsOf(table), "rows");
    }

    void namesWhatFieldsRefuse()
    {
        Table table(fields_);
        appendRows(table, {u"1"_s});
        const RefusedValues refused =
            appendCsv(table.rows(), "2;2024.13.01;\n12a;;opis, ale za długi na to pole\n");
        QCOMPARE(rowsOf(table),
                 (QStringList{u"1,00||"_s, u"2,00|2024.13.01|"_s, u"12a||opis, ale za długi n"_s}));
        QCOMPARE(refused.size(), size_t(3));
        QCOMPARE(refusedText(table.rows(), refused),
                 u"Wiersz 2, pole \"Termin\" nie przyjęło wartości: \"2024.13.01\" "
                 "(i dalsze, razem 3)"_s);
        QCOMPARE(refused.back().row, 3);
    }

    /// A character without a place in Windows-1250 stands in its cell, and so in the file.
    void losesNoCharacter()
    {
        Table table(fields_);
        QCOMPARE(appendCsv(table.rows(), u"1;;Muñoz\n"_s.toUtf8()).size(), size_t(1));
        QCOMPARE(csvText(table.rows(), false), "\xEF\xBB\xBF" + u"1,00;;Muñoz;\r\n"_s.toUtf8());
    }

    void pastesABlockOfASpreadsheet()
    {
        Table table(fields_);
        appendRows(table, {u"1|2024.01.01|a"_s, u"2|2024.01.02|b"_s});
        const RefusedValues refused = pasteText(
            table.rows(), 2, 2,
            u"2024-02-01\t\"dwa\nwiersze\"\t\tpoza tabelą\r\n\r\n3 lutego\tc\r\n\td\r\n"_s);
        QCOMPARE(rowsOf(table),
                 (QStringList{u"1,00|2024.01.01|a"_s, u"2,00|2024.02.01|dwa wiersze"_s,
                              u"|3 lutego|c"_s, u"||d"_s}));
        QCOMPARE(refused.size(), size_t(1));
        QCOMPARE(refused.front().row, 3);

        Table amounts(fields_);
        QVERIFY(pasteText(amounts.rows(), 1, 1, u"1\u00a0234,50 zł\n2\u202f000"_s).empty());
        QCOMPARE(rowsOf(amounts), (QStringList{u"1 234,50||"_s, u"2 000,00||"_s}));
    }

    /// Views lock and unlock columns while the table stands.
    void lockedColumnsKeepTheirValues()
    {
        _TSetP fields = receivableFields();
        fields.SetStateBits(1, FieldState::Locked);
        Table table(fields);
        appendCsv(table.rows(), "1;2024.01.01;a\n");
        QCOMPARE(rowsOf(table), QStringList{u"|2024.01.01|a"_s});

        fields.ClearStateBits(1, FieldState::Locked);
        fields.SetStateBits(3, FieldState::Locked);
        appendCsv(table.rows(), "2;2024.01.02;b\n");
        pasteText(table.rows(), 1, 1, u"1\t2024.01.03\tc"_s);
        QCOMPARE(rowsOf(table), (QStringList{u"1,00|2024.01.03|a"_s, u"2,00|2024.01.02|"_s}));
    }

    void copiesForSpreadsheets()
    {
        _TSetP fields = receivableFields();
        fields.AddField(u"znak"_s, u"±"_s, ValueType::S, 1);
        Table table(fields);
        appendRows(table, {u"1234,5|2024.01.01|\"a\"|x"_s, u"2||b|y"_s});
        QCOMPARE(clipboardText(table.rows(), {1, 1, 4, 2}, true),
                 u"Kwota\tTermin\tOpis\r\n1 234,50\t2024.01.01\t'a\"\r\n2,00\t\tb\r\n"_s);
        QCOMPARE(clipboardText(table.rows(), {2, 1, 3, 1}, false), u"2024.01.01\t'a\"\r\n"_s);
    }
};

ADD_TESTS(GridExchangeTest)
#include "grid_exchange_test.moc"
