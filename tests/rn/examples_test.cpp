#include "harness/modal_windows.h"
#include "rn/receivables_trial.h"

#include <QPlainTextEdit>
#include <QTimer>

using namespace Qt::StringLiterals;

/// A newcomer tries the documents of the menu "Pomoc".
class ExamplesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void fillTheWindowAndAreSettled_data()
    {
        QTest::addColumn<QString>("code");
        QTest::addColumn<QString>("result");
        QTest::newRow("TMIPrzykCP1") << u"US4K20"_s << u"Do zapłaty: 0,00 zł"_s;
        QTest::newRow("TMIPrzyklad")
            << u"US1K00"_s
            << u"Do zapłaty: 1 822,36 zł (w tym: nal.główne: 1 357,59 zł , odsetki: 464,77 zł)"_s;
        QTest::newRow("TMIPrzyklad2")
            << u"US1K00"_s
            << u"Do zapłaty: 60,91 zł (w tym: nal.główne: 53,31 zł , odsetki: 7,60 zł)"_s;
        QTest::newRow("TMIPrzyklad3")
            << u"US1H00"_s
            << u"Do zapłaty: 568,67 zł (w tym: nal.główne: 512,00 zł , odsetki: 56,67 zł)"_s;
        QTest::newRow("TMIPrzyklad4")
            << u"US1K10"_s
            << u"Do zapłaty: 60,91 zł (w tym: nal.główne: 60,88 zł , odsetki: 0,03 zł)"_s;
        QTest::newRow("TMIPrzyklad5")
            << u"PZ1K00"_s
            << u"Do zapłaty: 1 408,00 zł (w tym: nal.główne: 1 358,00 zł , odsetki: 50,00 zł)"_s;
    }
    void fillTheWindowAndAreSettled()
    {
        ReceivablesTrial user;
        user.open();
        user.give(QTest::currentDataTag());
        QTEST(user.part<QLabel>("LabKWF")->text(), "code");
        QCOMPARE(user.program.prompter.questions.size(), 1); // it says what to do
        user.calculate();
        QTEST(user.window->resultLines().whole.simplified(), "result");
    }

    void helpIsThere_data()
    {
        QTest::addColumn<QString>("line");
        QTest::newRow("TMIHelp1") << u"Pierwszy dokument"_s;
        QTest::newRow("TMIHelp3") << u"Edycja tabel dokumentu kalkulatora:"_s;
        QTest::newRow("TMIHelp4") << u"Rozliczenia należności funduszu alimentacyjnego."_s;
        QTest::newRow("TmiHELP5")
            << u"Automatyczne tworzenie harmonogramu spłat zadłużenia w ratach."_s;
        QTest::newRow("TBtnHelpZW") << u"Dostępne sposoby zaliczania wpłat na należności."_s;
        QTest::newRow("TmiEdyHelp") << u"Kopiowanie i wklejanie tabel przy pomocy schowka."_s;
        QTest::newRow("TMIImportHelp") << u"Import danych z arkusza programu Excel."_s;
        QTest::newRow("TMIEksportPomoc") << u"Eksport danych z arkusza programu Excell."_s;
        QTest::newRow("TMIZalHelp") << u"Załączniki dokumentu rozliczeń należności."_s;
        QTest::newRow("TMIUpoHelp") << u"Utwórz załącznik \"UPOMNIENIE\""_s;
    }
    void helpIsThere()
    {
        QFETCH(QString, line);
        ReceivablesTrial user;
        user.open();
        const QString shown = textShownBy([&] { user.give(QTest::currentDataTag()); }).text;
        QVERIFY2(shown.contains(line + u'\n'), qPrintable(shown.left(200)));
    }

    void askBeforeAChangedDocumentGoes()
    {
        ReceivablesTrial user;
        user.open();
        user.typeRows("TabN", {u"100|2024.01.10|Styczeń"_s});
        user.give("TMIPrzyklad");
        QCOMPARE(user.rows("TabN", {u"kwtN"_s}), QStringList{u"100,00"_s});
    }
};

ADD_TESTS(ExamplesTest)
#include "examples_test.moc"
