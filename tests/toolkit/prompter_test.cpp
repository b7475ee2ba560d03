#include "harness/harness.h"
#include "harness/scripted_prompter.h"
#include "platform/files.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class PrompterTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void tellsWhatWentWrongWithAFile()
    {
        ScriptedPrompter prompter;
        QVERIFY(prompter.ReportIOError({}));
        QVERIFY(!prompter.ReportIOError({2, u"a.tbs"_s}));
        QCOMPARE(prompter.asked(),
                 QStringList(u"  ! Błąd Wejścia/Wyjścia : Nie znaleziono pliku: a.tbs [OK]"_s));
    }

    void onlyTakMeansYes()
    {
        ScriptedPrompter prompter;
        prompter.answers = {{1}, {2}, {0}};
        QVERIFY(prompter.MsgBoxYesNo(u"Czy zapisać ?"_s, u"Na pewno ?"_s, u"Tabela"_s));
        QVERIFY(!prompter.MsgBoxYesNo(u"Czy zapisać ?"_s, {}, u"Tabela"_s));
        QVERIFY(!prompter.MsgBoxYesNo(u"Czy zapisać ?"_s, {}, u"Tabela"_s));
        QCOMPARE(prompter.questions.at(0).text, u"Czy zapisać ?\nNa pewno ?"_s);

        prompter.answers = {{1}, {0}};
        QVERIFY(prompter.mayLose(u"Czy usunąć ?"_s, {}, u"Tabela"_s));
        QVERIFY(!prompter.mayLose(u"Czy usunąć ?"_s, {}, u"Tabela"_s));
    }

    void newFilesHaveTheirEnding_data()
    {
        QTest::addColumn<QString>("typed");
        QTest::addColumn<QString>("name");
        QTest::newRow("its own") << u"odsetki.CSV"_s << u"odsetki.CSV"_s;
        QTest::newRow("a date") << u"odsetki 12.05"_s << u"odsetki 12.05.csv"_s;
        QTest::newRow("another") << u"odsetki.txt"_s << u"odsetki.txt"_s; // is up to the caller
        QTest::newRow("cancelled") << QString() << QString();
    }
    void newFilesHaveTheirEnding()
    {
        QFETCH(QString, typed);
        ScriptedPrompter prompter;
        prompter.files = {typed};
        QTEST(prompter.fileToSave(nullptr, {.extension = u"csv"_s}), "name");
    }

    void aFileThatTheDialogDidNotSeeIsNotReplacedUnasked()
    {
        const QTemporaryDir folder;
        QVERIFY(!writeFile(folder.filePath(u"odsetki 12.05.csv"_s), "x"));
        ScriptedPrompter prompter;
        prompter.files = {folder.filePath(u"odsetki 12.05"_s)};
        QCOMPARE(prompter.fileToSave(nullptr, {.extension = u"csv"_s}), QString());
        QCOMPARE(prompter.questions.size(), 1);
    }
};

ADD_TESTS(PrompterTest)
#include "prompter_test.moc"
