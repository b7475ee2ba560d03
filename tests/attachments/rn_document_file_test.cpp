#include "attachments/rn_document_file.h"
#include "attachments/sample_document.h"
#include "core/text_sum.h"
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
    void damaged_data();
    void damaged();
    void lostValuesAreTold();
    void doubtsAreTold_data();
    void doubtsAreTold();
    void othersGetNoSources();
    void damagedSourcesAreLeftOut();
    void whatWasOpenedCanBeOpenedAgain();
    void olderInstalmentsAreNotDoubted();
    void anUnknownModeIsTheUsualOne();
    void failuresAreTold();
    void civilLaw();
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
    QCOMPARE(read.badLine, 0);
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
    QCOMPARE(read.badLine, 0);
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

void RnDocumentFileTest::damaged_data()
{
    QTest::addColumn<QByteArray>("at"); // in the line that is told
    QTest::addColumn<QByteArray>("instead");

    const QByteArray cut;
    QTest::newRow("no text at all") << QByteArray("{OPIS_TABELI}") << cut;
    QTest::newRow("no such document") << QByteArray("{OPIS_TABELI}") << QByteArray("Notatki|1|");
    QTest::newRow("two kinds of law") << QByteArray("US1KC3|  8,50") << QByteArray("US1K30|  8,50");
    QTest::newRow("no calculation code")
        << QByteArray("US1KC3|  8,50") << QByteArray("US1xC3|  8,50");
    QTest::newRow("a value too many") << QByteArray("7,00|2023.07") << QByteArray("7,00||2023.07");
    QTest::newRow("a row too many")
        << QByteArray("<TabOds_OP>") << QByteArray("1|||||||||||x|\r\n<TabOds_OP>");
    QTest::newRow("no number of rows") << QByteArray("WPL|2|Tab") << QByteArray("WPL||Tab");
    QTest::newRow("no row") << QByteArray("7,00|2023.07.10||0,00|0,00|||0,00|0,00|0,00|0,00|0,00|")
                            << QByteArray("7,00");
    QTest::newRow("debtor cut off") << QByteArray("owalski|Ul|") << cut;
    QTest::newRow("debtor cut off between values") << QByteArray("Ul|D") << cut;
    QTest::newRow("section cut off") << QByteArray("MainDok.TbZapWpl") << cut;
    QTest::newRow("row cut off") << QByteArray("345,67|2023.02.28||<MainDok>") << cut;
    QTest::newRow("title cut off") << QByteArray("DtZatw") << cut;
    QTest::newRow("kept lines cut off") << QByteArray("_NAL|1") << cut;
}

void RnDocumentFileTest::damaged()
{
    QFETCH(QByteArray, at);
    QFETCH(QByteArray, instead);
    const QByteArray text = testData("document.vyc");
    const qsizetype place = text.indexOf(at);
    QVERIFY(place >= 0);
    const QByteArray rest = instead.isEmpty() ? QByteArray() : text.mid(place + at.size());
    const DocumentText read = readDocument(text.first(place) + instead + rest);
    QVERIFY(!read.document);
    QCOMPARE(read.badLine, text.first(place).count('\n') + 1);
}

/// In a table and its header, in a record list and among named values.
void RnDocumentFileTest::lostValuesAreTold()
{
    for (const QByteArray at : {"2024.05.17|US1KC3|  8", "2023.06.01|zwrot",
                                "2024.03.05|0,00|11,60", "2024.02.01|DtWDec"}) {
        QByteArray text = testData("document.vyc");
        const qsizetype place = text.indexOf(at);
        QVERIFY(place >= 0);
        text[place] = 'x';
        const DocumentText read = readDocument(text);
        QVERIFY(read.document);
        QCOMPARE(read.warning, u"Nie można odczytać wartości w wierszu %1 pliku."_s.arg(
                                   text.first(place).count('\n') + 1));
    }
    QCOMPARE(readDocument(testData("document.vyc")).warning, QString());
}

/// What stands there twice differs, or only once.
void RnDocumentFileTest::doubtsAreTold_data()
{
    QTest::addColumn<QByteArray>("at");
    QTest::addColumn<QByteArray>("instead");
    QTest::newRow("an amount") << QByteArray("11,60|2023.03.01|<KU>") << QByteArray("91,60");
    QTest::newRow("a date of payment")
        << QByteArray("300,00|2023.05.10|<NG>") << QByteArray("300,00|2023.05.30");
    QTest::newRow("the settlement date")
        << QByteArray("2024.05.17|US1KC3|  8") << QByteArray("2024.05.11");
    QTest::newRow("a break") << QByteArray("2023.03.01|2023.03.31|\r\n2023.06.01||\r\n<D")
                             << QByteArray("2023.03.01|2023.03.30");
    QTest::newRow("the marks of rows")
        << QByteArray("<MainDok>\r\nMain") << QByteArray("<MajnDok>");
    QTest::newRow("a section without its beginning")
        << QByteArray("<Harmonogram>\r\n") << QByteArray("\r\n");
    QTest::newRow("a date that would be another")
        << QByteArray("2024.07.01||0.0000") << QByteArray("20)4.07.01");
    QTest::newRow("an amount without its comma")
        << QByteArray("|800,00||0,00||||") << QByteArray("| 80000");
    QTest::newRow("an instalment that isn't the sum of its parts")
        << QByteArray("400,00|0,00|3,12|403,12") << QByteArray("500,00");
    QTest::newRow("what all rows of a reminder repeat")
        << QByteArray("UPO/3|2024.03.05|0,00|11,60") << QByteArray("UPO/8");
    QTest::newRow("a tag that could be of others")
        << QByteArray("<MainDok>") << QByteArray("<Majster>");
}

void RnDocumentFileTest::doubtsAreTold()
{
    QFETCH(QByteArray, at);
    QFETCH(QByteArray, instead);
    QByteArray text = testData("document.vyc");
    const qsizetype place = text.indexOf(at);
    QVERIFY(place >= 0);
    text.replace(place, instead.size(), instead);
    const DocumentText read = readDocument(text);
    QVERIFY(read.document);
    QVERIFY2(read.warning.startsWith(u"Plik może być uszkodzony."), qPrintable(read.warning));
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

/// Its heading, a row, the number of its rows, and the end of the file.
void RnDocumentFileTest::damagedSourcesAreLeftOut()
{
    _DokRN1 document = sampleDocument();
    const QString damaged = paperName(document.schedule);
    document.sources = {{damaged, document.main},
                        {paperName(document.reminder), document.instalments}};
    const QByteArray text = writeDocument(document).value();
    const qsizetype section = text.indexOf("ZrodloPism|");
    const qsizetype next = text.indexOf("<ZrodloPism>", section);
    for (const qsizetype place :
         {section, text.indexOf("|Kowalski", section), text.indexOf("TbZapN|", section) + 7}) {
        QVERIFY(place > section - 1 && place < next);
        const DocumentText read = readDocument(QByteArray(text).replace(place, 1, "9"));
        QVERIFY2(read.document, text.sliced(place).first(20));
        QVERIFY(read.warning.startsWith(u"Plik może być uszkodzony."));
        _DokRN1 rest = document;
        rest.sources.erase(damaged);
        QCOMPARE(writeDocument(*read.document), writeDocument(rest));
    }
    const DocumentText cut = readDocument(text.first(next - 20));
    QVERIFY(cut.document && cut.document->sources.empty() && !cut.warning.isEmpty());
}

/// Of a row that was torn apart the rest is carried along, but not as one row too many.
void RnDocumentFileTest::whatWasOpenedCanBeOpenedAgain()
{
    _DokRN1 document = sampleDocument();
    document.main.payments.resize(1);
    QByteArray text = writeDocument(document).value();
    text.insert(text.indexOf("|300,00|2023.05.10"), "|\r\n");
    const DocumentText read = readDocument(text);
    QVERIFY(read.document && !read.warning.isEmpty());
    const QByteArray next = writeDocument(*read.document).value();
    QCOMPARE(readDocument(next).badLine, 0);
    QVERIFY(next.contains("<Obce>")); // another program's
}

/// A part that is a grosz off, and a whole instalment after the principal was repaid.
void RnDocumentFileTest::olderInstalmentsAreNotDoubted()
{
    for (const QByteArray instalment : {"400,00|0,00|3,12|403,13", "0,00|0,00|0,00|403,12"}) {
        QByteArray text = testData("document.vyc");
        text.replace("400,00|0,00|3,12|403,12", instalment);
        QVERIFY(text.contains(instalment));
        QCOMPARE(readDocument(text).warning, QString());
    }
}

void RnDocumentFileTest::anUnknownModeIsTheUsualOne()
{
    for (const QByteArray code : {"US?KC3", "US5KC3"}) {
        const QByteArray text = testData("document.vyc").replace("US1KC3", code);
        const DocumentText read = readDocument(withSum(text));
        QVERIFY(read.document);
        QCOMPARE(read.document->main.header.KWF, u"US1KC3"_s);
        QCOMPARE(read.warning, u"Plik nie podaje znanego sposobu zaliczania wpłat. "
                               "Przyjęto: proporcjonalnie-pojedynczo."_s);
    }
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
    QCOMPARE(readFile(path).bytes, withSum(testData("document.vyc")));

    const QString elsewhere = folder.filePath(u"brak/Nowak.vyc"_s);
    QVERIFY(SaveToFile(sampleDocument(), elsewhere).contains(u"Nie znaleziono katalogu"));
    QVERIFY(
        LoadFromFile(folder.filePath(u"brak.vyc"_s)).problem.startsWith(u"Nie znaleziono pliku"));
    QVERIFY(!writeFile(path, "{OPIS_TABELI}\r\n"));
    QCOMPARE(LoadFromFile(path).problem, u"Uszkodzony plik dokumentu: %1, wiersz 1."_s.arg(path));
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

void RnDocumentFileTest::civilLaw()
{
    _DokRN1 document = sampleDocument();
    document.instalments.payments = document.main.payments;
    document.instalments.payments.emplace_back().kwtWpl = 300;
    document.removePublicLawAttachments();
    QCOMPARE(document.GetStatusText(), u"N  P  UT"_s);
    QCOMPARE(document.main.payments.size(), sampleDocument().main.payments.size() + 1);
    QCOMPARE(document.main.payments.back().kwtWpl, 300.0);
    document = sampleDocument();
    document.showsInstalments = true;
    document.removePublicLawAttachments();
    QCOMPARE(document.instalments.receivables.size(), 2);
}

ADD_TESTS(RnDocumentFileTest)
#include "rn_document_file_test.moc"
