#include "attachments/windows/title_export.h"
#include "harness/harness.h"
#include "harness/test_services.h"
#include "parties/creditor.h"
#include "parties/title_creditor.h"
#include "platform/files.h"
#include "titles/windows/export_options.h"

using namespace Qt::StringLiterals;

class TitleExportTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        services_ = std::make_unique<TestServices>();
        switchOff(showsFile);
    }
    void electronicFormsAreWritten();
    void electronicFormsNameTheCreditor();
    void nothingIsIssuedFromADamagedFile();
    void fileNamesFollowTheOptions();
    void registerFilesAreWritten();

private:
    void switchOff(const ExportOption &option)
    {
        services_->settings.WriteBoolValue(exportOptionsKey, option.name.toString(), false);
    }
    ExportReport give(const _TW1 &title)
    {
        return exportTitle(title, services_->services, nullptr);
    }
    static _TW1 title(int version)
    {
        _TW1 made(version);
        made.MainSet.ReadValuesLine(u"NrTW|TW/12|DtTW|31.05.2024|Ime|Jan|Naz|Kowalski|");
        return made;
    }
    QString path(const QString &name) const { return services_->folder.filePath(name); }

    std::unique_ptr<TestServices> services_;
};

/// Until somebody has compared the structure with the published one, every file says so.
void TitleExportTest::electronicFormsAreWritten()
{
    QVERIFY(give(title(7)).isWarning); // the dialog is closed
    services_->prompter.files = {path(u"tytul.xml"_s)};
    const ExportReport report = give(title(7));
    QVERIFY(report.text.startsWith(u"Zapisano plik XML z danymi dla eTW: "));
    QCOMPARE(report.isWarning, report.text.endsWith(u"(struktury nie porównano z wzorem eTW)"));
    QVERIFY(readFile(path(u"tytul.xml"_s)).bytes.contains("<Nazwisko>Kowalski</Nazwisko>"));
}

/// Whoever has told the program who he is needn't tell it again for electronic titles.
void TitleExportTest::electronicFormsNameTheCreditor()
{
    _Wierzyciel creditor;
    creditor.fields.ReadValuesLine(u"Naz1|Gmina Żyrardów|NIP|526-000-12-46|Ul|Polna|Dom|7|");
    KeptFile file(creditorFile(services_->dataPath));
    QVERIFY(!creditor.Save(file));
    services_->prompter.files = {path(u"tytul.xml"_s)};
    give(title(7));
    const QByteArray xml = readFile(path(u"tytul.xml"_s)).bytes;
    for (const char *element : {"<Nazwa>Gmina Żyrardów</Nazwa>", "<NIP>5260001246</NIP>",
                                "<Ulica>Polna</Ulica>", "<NumerDomu>7</NumerDomu>"})
        QVERIFY2(xml.contains(element), xml);
}

/// Its account may be what was lost, and that of the office would stand in its place.
void TitleExportTest::nothingIsIssuedFromADamagedFile()
{
    _WierzycielTW creditor;
    creditor.fields.ReadValuesLine(u"NazW1|Gmina|WKonto|61109010140000071219812874|");
    KeptFile file(titleCreditorFile(services_->dataPath));
    QVERIFY(!creditor.Save(file));
    QByteArray text = readFile(file.name()).bytes;
    text.truncate(text.indexOf("WKonto"));
    QVERIFY(!writeFile(file.name(), text));
    services_->prompter.files = {path(u"tytul.xml"_s)};
    QVERIFY(give(title(7)).isWarning);
    QVERIFY(!CheckFileExists(path(u"tytul.xml"_s)));
    QVERIFY(services_->prompter.questions.last().text.contains(u"WierzycielTW.txt"));
}

void TitleExportTest::fileNamesFollowTheOptions()
{
    give(title(7));
    QCOMPARE(services_->prompter.fileChoices.last().name, u"Jan Kowalski TW_12.xml"_s);
    switchOff(namesObligor);
    switchOff(asksForFile);
    services_->settings.WriteStrValue(exportOptionsKey, u"ExportPath_XML"_s,
                                      services_->folder.path());
    give(title(7));
    QVERIFY(CheckFileExists(path(u"TW_12.xml"_s)));
}

void TitleExportTest::registerFilesAreWritten()
{
    services_->prompter.files = {path(u"tytul.xml"_s)};
    QVERIFY(give(title(6)).text.startsWith(u"Zapisano plik: "));
    QCOMPARE(services_->prompter.fileChoices.last().title,
             u"Eksport TW ewidencji: TW/12  do systemu Taxi+"_s);
    QVERIFY(readFile(path(u"tytul.xml"_s)).bytes.contains("<NUMER>\"TW/12\"</NUMER>"));
}

ADD_TESTS(TitleExportTest)
#include "title_export_test.moc"
