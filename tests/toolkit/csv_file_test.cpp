#include "harness/harness.h"
#include "receivables.h"
#include "toolkit/csv_file.h"

using namespace Qt::StringLiterals;

/// Tables on their way to spreadsheets and back.
class CsvFileTest : public QObject
{
    Q_OBJECT

    _TSetP fields_ = smallTableFields();

private Q_SLOTS:
    void comesBackAsItWas()
    {
        Table table(fields_);
        appendRows(table, {u"1234,5|2024.03.01|Czynsz; \"luty\""_s, u"|2024.04.01|  wcięty"_s,
                           u"-0,01||Łódź"_s});
        const QByteArray csv = csvText(table.rows(), true);
        QCOMPARE(csv, testData("receivables.csv"));
        QCOMPARE(csvText(table.rows(), false, 2).left(21), "1234,50;2024-03-01;\r\n"_ba);

        Table other(fields_);
        QCOMPARE(appendCsv(other.rows(), csv), QString());
        QCOMPARE(rowsOf(other), rowsOf(table));
        QCOMPARE(other.cellText(3, 2), u"  wcięty"_s);
    }

    void readsWhatOtherProgramsWrite_data()
    {
        QTest::addColumn<QByteArray>("text");
        QTest::addColumn<QStringList>("rows");
        const QString polish = u"1,5;;Żółć ąśź\n"_s;
        const QStringList read{u"1,50||Żółć ąśź"_s};
        QTest::newRow("Windows-1250") << "1,5;;\xAF\xF3\xB3\xE6 \xB9\x9C\x9F\n"_ba << read;
        QTest::newRow("Latin-2") << "1,5;;\xAF\xF3\xB3\xE6 \xB1\xB6\xBC\n"_ba << read;
        QTest::newRow("UTF-8") << polish.toUtf8() << read;
        QTest::newRow("UTF-8 with its mark") << "\xEF\xBB\xBF" + polish.toUtf8() << read;
        const QByteArray utf16(reinterpret_cast<const char *>(polish.utf16()), polish.size() * 2);
        QTest::newRow("UTF-16") << "\xFF\xFE" + utf16 << read;
        QTest::newRow("dates that begin with the day")
            << "1;12.05.2024\n2;1-2-2024\n3;2024-05-12"_ba
            << QStringList{u"1,00|2024.05.12|"_s, u"2,00|2024.02.01|"_s, u"3,00|2024.05.12|"_s};
        QTest::newRow("dates with more behind them")
            << "1;12.05.2024 r.\n2;2024-05-12 00:00:00\n"_ba
            << QStringList{u"1,00|2024.05.12|"_s, u"2,00|2024.05.12|"_s};
        QTest::newRow("empty lines and values too many")
            << "\r\n1;;a;b;c\r\n;;;\r\n2\r\n"_ba << QStringList{u"1,00||a"_s, u"2,00||"_s};
        QTest::newRow("a value over two lines")
            << "1;;\"a\r\nb\";\n2;\n"_ba << QStringList{u"1,00||a  b"_s, u"2,00||"_s};
        QTest::newRow("a quotation mark alone")
            << "1;;\"Alfa\" sp.;\n2;;\"a;\n"_ba
            << QStringList{u"1,00||\"Alfa\" sp."_s, u"2,00||\"a"_s};
        QTest::newRow("tabs") << "1200\t2024-05-12\ta, b\n"_ba
                              << QStringList{u"1 200,00|2024.05.12|a, b"_s};
        QTest::newRow("commas") << "1200.50,2024-05-12,a\n\"1,5\",,b\n"_ba
                                << QStringList{u"1 200,50|2024.05.12|a"_s, u"1,50||b"_s};
        QTest::newRow("one column of amounts")
            << "1200,50\n7\n"_ba << QStringList{u"1 200,50||"_s, u"7,00||"_s};
        QTest::newRow("titles of another program")
            << "Nale\xBFno\x9C\xE6;Data;Uwagi\n1;2024-05-12;a"_ba
            << QStringList{u"1,00|2024.05.12|a"_s};
        QTest::newRow("our columns in another order")
            << "Opis;Kwota;Termin\na;1;2024-05-12"_ba << QStringList{u"1,00|2024.05.12|a"_s};
        QTest::newRow("a column that says nothing")
            << "Kwota;Termin;Opis;Rabat\n1;;a;0,00"_ba << QStringList{u"1,00||a"_s};
    }
    void readsWhatOtherProgramsWrite()
    {
        QFETCH(QByteArray, text);
        Table table(fields_);
        QCOMPARE(appendCsv(table.rows(), text), QString());
        QTEST(rowsOf(table), "rows");
    }

    void titlesAboveDates()
    {
        _TSetP fields = fields_.MakeSubSet(u"termin opis");
        Table table(fields);
        QCOMPARE(appendCsv(table.rows(), "Termin;Opis\n2024-05-12;a"_ba), QString());
        QCOMPARE(rowsOf(table), QStringList{u"2024.05.12|a"_s});
    }

    void titlesOfAnotherView()
    {
        _TSetP fields = fields_;
        Table table(fields);
        _TSetP view = fields_;
        view.SetLongCaption(1, u"Przypis"_s);
        table.TakeColTitles(view);
        QCOMPARE(appendCsv(table.rows(), "Termin;Kwota\n2024-05-12;1"_ba), QString());
        QCOMPARE(appendCsv(table.rows(), "Termin;Przypis\n;2"_ba), QString());
        QCOMPARE(rowsOf(table), (QStringList{u"1,00|2024.05.12|"_s, u"2,00||"_s}));
    }

    /// It stands in its cell, where it is red, and the others are there, too.
    void tellsWhatItCannotRead_data()
    {
        QTest::addColumn<QByteArray>("text");
        QTest::addColumn<QString>("told");
        QTest::addColumn<QString>("last");
        const QString value = u"Wiersz 3, pole \"%1\" nie przyjęło wartości: \"%2\""_s;
        QTest::newRow("no date") << "2;2024-01-01;\n\n2;2024.13.01;\n"_ba
                                 << value.arg(u"Termin"_s, u"2024.13.01"_s)
                                 << u"2,00|2024.13.01|"_s;
        QTest::newRow("a day alone")
            << "2;;\n2;4;\n"_ba << value.arg(u"Termin"_s, u"4"_s) << u"2,00|4|"_s;
        QTest::newRow("thousands or thousandths")
            << "2;;\n1.234;;a\n"_ba
            << value.arg(u"Kwota"_s, u"1.234"_s) + u". Podaj dwie cyfry po przecinku albo żadnej"_s
            << u"1.234||a"_s;
        QTest::newRow("too long")
            << "2;;\n1;;opis, ale za d\xB3ugi na to pole\n"_ba
            << u"Wiersz 3, pole \"Opis\": tekst nie zmieścił się cały. Znaków w tym polu: 20"_s
            << u"1,00||opis, ale za długi n"_s;
        QTest::newRow("no such letter") << u"2;;\n1;;Muñoz\n"_s.toUtf8()
                                        << value.arg(u"Opis"_s, u"Muñoz"_s) << u"1,00||Muñoz"_s;
        QTest::newRow("titles alone") << "Kwota;Termin;Opis\n;;\n"_ba
                                      << u"Plik nie zawiera wierszy z danymi"_s << u"1,00||"_s;
        QTest::newRow("no such columns")
            << "Kwota;Rabat;Opis;Grupa\n2;5;a;b\nx;5;a;"_ba
            << u"Tabela nie ma kolumny \"Rabat\", \"Grupa\". "_s + value.arg(u"Kwota"_s, u"x"_s)
            << u"x||a"_s;
    }
    void tellsWhatItCannotRead()
    {
        QFETCH(QByteArray, text);
        Table table(fields_);
        appendRows(table, {u"1"_s});
        QTEST(appendCsv(table.rows(), text), "told");
        QTEST(rowsOf(table).constLast(), "last");
    }

    /// A refused text that is typed can have a character without a place in Windows-1250.
    void losesNoCharacter()
    {
        Table table(fields_);
        appendRows(table, {u"1||Muñoz"_s});
        QCOMPARE(csvText(table.rows(), false), "\xEF\xBB\xBF" + u"1,00;;Muñoz;\r\n"_s.toUtf8());
    }
};

ADD_TESTS(CsvFileTest)
#include "csv_file_test.moc"
