#include "attachments/rn_document_file.h"
#include "attachments/sample_document.h"
#include "core/windows1250.h"
#include "harness/harness.h"
#include "platform/files.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class RnDocumentFileTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void wholeFile_data();
    void wholeFile();
    void rowsComeBack();
    void otherColumns();
    void nothingTyped();
    void unfinishedRows();
    void refundsOutlastTheSecondSaving();
    void noSuchDocument_data();
    void noSuchDocument();
    void damaged_data();
    void damaged();
    void editedFilesAreRead();
    void othersGetNoSources();
    void failuresAreTold();
    void titlesOfAllVersionsAreMarked();
};

void RnDocumentFileTest::wholeFile_data()
{
    QTest::addColumn<_DokRN1>("document");

    _DokRN1 schedule = sampleDocument();
    schedule.showsInstalments = true;
    QTest::newRow("document.vyc") << sampleDocument();
    QTest::newRow("without_personal_data.vyc") << Anonymized(sampleDocument());
    QTest::newRow("schedule_shown.vyc") << schedule;
}

/// Read and written again, nothing is lost and everything stays in its place.
void RnDocumentFileTest::wholeFile()
{
    QFETCH(_DokRN1, document);
    const QByteArray written = writeDocument(document).value();
    QCOMPARE(written.split('\n'), testData(QTest::currentDataTag()).split('\n'));
    const DocumentText read = readDocument(written);
    QCOMPARE(read.warning, QString());
    QCOMPARE(writeDocument(*read.document).value(), written);
}

void RnDocumentFileTest::rowsComeBack()
{
    _DokRN1 document = sampleDocument();
    const _DokRN1 read = readDocument(testData("document.vyc")).document.value();
    document.main.receivables[0].OpisN.replace(u'|', u'¦');
    QCOMPARE(read.main, document.main); // with marks and results
    QCOMPARE(read.breaks, document.breaks);
    QCOMPARE(read.instalments, document.instalments);
    QCOMPARE(read.schedule, document.schedule);
    QCOMPARE(read.title.rows, document.title.rows);
    QCOMPARE(read.GetStatusText(), u"NH PDRUT"_s);
    QCOMPARE(read.GetTypeText(), u"PP NPSR"_s);
}

/// Files of other versions: columns in another order, unknown and missing ones, rows without their
/// last values, section names in any case, empty lines, values without a place.
void RnDocumentFileTest::otherColumns()
{
    const DocumentText read = readDocument("{OPIS_TABELI}\r\n"
                                           "{OpisN|Opis| 24 S }\r\n"
                                           "{Nowe|Nowe| 5 S }\r\n"
                                           "{TerZ|Termin| 10 DT }\r\n"
                                           "{kwtN|Kwota| 12 ZD 2}\r\n"
                                           "VELT-YRT-N|2|Nowak|2024.05.17|US1K0|\r\n"
                                           "Czynsz|x|2023.01.31|1 000,00|\r\n"
                                           "Woda|x|2023.02.28|20.50|\r\n"
                                           "{OPIS_TABELI}\r\n"
                                           "{kwtWpl|Wpłata| 12 ZD 2}\r\n"
                                           "\r\n"
                                           "<dluznik>\r\n"
                                           "Naz|Nowak|Kontkt|601|\r\n"
                                           "\r\n"
                                           "<MAINDOK>\r\n"
                                           "MainDok.TbZapN|2||\r\n"
                                           "US1K0|Nowak|2024.05.17||100,00|801|A|999,00|\r\n"
                                           "US1K0|Nowak|2024.05.17||100,00|801|B|20,50|\r\n"
                                           "MainDok.TbZapWpl|0||\r\n");
    QCOMPARE(read.warning, QString());
    const RnDocument &document = read.document->main;
    QCOMPARE(document.header, (RnHeader{u"US1K0"_s, u"Nowak"_s, PackDate(2024, 5, 17), 0, 100}));
    QCOMPARE(document.receivables.size(), 2);
    QCOMPARE(document.receivables[0].kwtN, 1000.0); // the table tells, not the section
    QCOMPARE(document.receivables[0].ROP, u"A"_s);
    QCOMPARE(document.receivables[1].OpisN, u"Woda"_s);
    QCOMPARE(document.payments.size(), 0);
    QCOMPARE(read.document->debtor.GetName(), u"Nowak"_s);
}

void RnDocumentFileTest::nothingTyped()
{
    _DokRN1 document;
    document.main.header.KWF = u"PD0K00"_s;
    document.main.receivables.resize(2);
    const QByteArray written = writeDocument(document).value();
    QVERIFY(written.contains("\r\nVELT-YRT-N|1|||PD0K00|"));
    QVERIFY(!written.contains("<MainDok>"));
    const _DokRN1 read = readDocument(written).document.value();
    QCOMPARE(read.main.header, document.main.header);
    QCOMPARE(read.main.receivables.size(), 0);
    QCOMPARE(read.GetStatusText(), u"?       "_s);
}

/// Behind the instalments that are shown, rows without a due date stay too.
void RnDocumentFileTest::unfinishedRows()
{
    _DokRN1 document;
    document.main.header.KWF = u"US1K00"_s;
    document.main.receivables.resize(1);
    document.main.receivables[0].kwtN = 100;
    document.main.receivables[0].kpr = 801;
    document.breaks = {{PackDate(2024, 1, 1), PackDate(2024, 1, 31)}};
    document.applyBreaks(true);
    document.instalments = sampleDocument().instalments;
    document.showsInstalments = true;
    const _DokRN1 read = readDocument(writeDocument(document).value()).document.value();
    QCOMPARE(read.main, document.main);
}

/// Also where the instalments are shown, and nothing is owed yet.
void RnDocumentFileTest::refundsOutlastTheSecondSaving()
{
    _DokRN1 document;
    document.showsInstalments = true;
    document.main.header = {u"US1K80"_s, u"Kowalski"_s, PackDate(2024, 5, 17), 0, 0};
    Payment &paid = document.main.payments.emplace_back();
    paid.kwtWpl = 300;
    paid.dtWpl = PackDate(2024, 5, 10);
    paid.kwtZwrt = 20;
    paid.dtZwrt = PackDate(2024, 5, 12);
    document.instalments = document.main;
    for (const QString &instalments : {u"US1H80"_s, u"US1H00"_s}) {
        document.instalments.header.KWF = instalments;
        _DokRN1 read = document;
        for (int saving = 1; saving <= 3; ++saving) {
            read = *readDocument(*writeDocument(read)).document;
            QCOMPARE(read.main, document.main);
        }
    }
}

void RnDocumentFileTest::noSuchDocument_data()
{
    QTest::addColumn<QByteArray>("at"); // in the line that is told
    QTest::addColumn<QByteArray>("instead");
    QTest::newRow("no text at all") << QByteArray("{OPIS_TABELI}") << QByteArray();
    QTest::newRow("two kinds of law") << QByteArray("US1KC3|  8,50") << QByteArray("US1K30|  8,50");
}

void RnDocumentFileTest::noSuchDocument()
{
    QFETCH(QByteArray, at);
    QFETCH(QByteArray, instead);
    const QByteArray text = testData("document.vyc");
    const qsizetype place = text.indexOf(at);
    const QByteArray rest = instead.isEmpty() ? QByteArray() : text.mid(place + at.size());
    const DocumentText read = readDocument(text.first(place) + instead + rest);
    QVERIFY(!read.document);
    QCOMPARE(read.warning,
             u"Uszkodzony wiersz pliku: %1."_s.arg(text.first(place).count('\n') + 1));
}

void RnDocumentFileTest::damaged_data()
{
    QTest::addColumn<QByteArray>("at"); // in the line that is told
    QTest::addColumn<QByteArray>("instead");

    const QByteArray cut;
    const auto changed = [](const char *what, const QByteArray &at) {
        QTest::newRow(what) << at << 'x' + at.sliced(1);
    };
    changed("a value of the header", "2024.05.17|US1KC3|  8");
    changed("a calculation code", "US1KC3|  8,50");
    changed("a value of a row", "2023.06.01|zwrot");
    changed("a value of a reminder", "2024.03.05|0,00|11,60");
    changed("a named value", "2024.02.01|DtWDec");
    QTest::newRow("no number of rows") << QByteArray("WPL|2|Tab") << QByteArray("WPL||Tab");
    QTest::newRow("a line of nobody")
        << QByteArray("<Dluznik>") << QByteArray("uwaga\r\n<Dluznik>");
    QTest::newRow("debtor cut off") << QByteArray("owalski|Ul|") << cut;
    QTest::newRow("section cut off") << QByteArray("MainDok.TbZapWpl") << cut;
    QTest::newRow("row cut off") << QByteArray("345,67|2023.02.28||<MainDok>") << cut;
    QTest::newRow("title cut off") << QByteArray("DtZatw") << cut;
}

/// What can be read is there, and the first line that cannot is told.
void RnDocumentFileTest::damaged()
{
    QFETCH(QByteArray, at);
    QFETCH(QByteArray, instead);
    const QByteArray text = testData("document.vyc");
    const qsizetype place = text.indexOf(at);
    QVERIFY(place >= 0);
    const QByteArray rest = instead.isEmpty() ? QByteArray() : text.mid(place + at.size());
    const DocumentText read = readDocument(text.first(place) + instead + rest);
    QCOMPARE(read.warning,
             u"Uszkodzony wiersz pliku: %1."_s.arg(text.first(place).count('\n') + 1));
    QCOMPARE(read.document.value().main.receivables.size(),
             sampleDocument().main.receivables.size());
}

/// By people who change an amount where they see it, or add a row, and by other programs.
void RnDocumentFileTest::editedFilesAreRead()
{
    QByteArray text = testData("document.vyc");
    const qsizetype next = text.indexOf("{OPIS_TABELI}", 1);
    const qsizetype row = text.lastIndexOf('\n', next - 3) + 1;
    text.insert(row, text.sliced(row, next - row));
    text.prepend("{$SUMA:0123456789abcdef}\r\n"); // of earlier versions
    const DocumentText read = readDocument(text);
    QCOMPARE(read.warning, QString());
    QCOMPARE(read.document->main.receivables.size(), sampleDocument().main.receivables.size() + 1);
}

/// A name was taken out of the descriptions before the copy was made.
void RnDocumentFileTest::othersGetNoSources()
{
    _DokRN1 document = sampleDocument();
    RnDocument source = document.main;
    source.receivables[0].OpisN = u"Nowak, ul. Krótka 5"_s;
    document.sources = {{paperName(document.reminder), source}};
    QVERIFY(writeDocument(document)->contains("Nowak"));
    QVERIFY(!writeDocument(Anonymized(document))->contains("Nowak"));
}

void RnDocumentFileTest::failuresAreTold()
{
    const QTemporaryDir folder;
    const QString path = folder.filePath(u"Nowak.vyc"_s);
    QCOMPARE(SaveToFile(sampleDocument(), path), QString());
    const LoadedDocument loaded = LoadFromFile(path);
    QCOMPARE(loaded.document.value().fileName, u"Nowak.vyc"_s);

    _DokRN1 document = sampleDocument();
    document.main.payments[0].OpisWpl = u"Ж"_s;
    QVERIFY(!SaveToFile(document, path).isEmpty());
    QCOMPARE(readFile(path).bytes, testData("document.vyc"));

    const QString elsewhere = folder.filePath(u"brak/Nowak.vyc"_s);
    QVERIFY(SaveToFile(sampleDocument(), elsewhere).contains(u"Nie znaleziono katalogu"));
    QVERIFY(
        LoadFromFile(folder.filePath(u"brak.vyc"_s)).problem.startsWith(u"Nie znaleziono pliku"));
    QVERIFY(!writeFile(path, "{OPIS_TABELI}\r\n"));
    QCOMPARE(LoadFromFile(path).problem, path + u": Uszkodzony wiersz pliku: 2."_s);
}

void RnDocumentFileTest::titlesOfAllVersionsAreMarked()
{
    for (int version = 1; version <= 7; ++version) {
        _DokRN1 document;
        document.main = sampleDocument().main;
        QCOMPARE(document.GetStatusText(), u"N       "_s);
        document.titles.Add(_TW1(version));
        QCOMPARE(document.GetStatusText(), u"N      T"_s);
    }
}

ADD_TESTS(RnDocumentFileTest)
#include "rn_document_file_test.moc"
