#include "harness/harness.h"
#include "harness/modal_windows.h"
#include "harness/scripted_prompter.h"
#include "platform/files.h"
#include "toolkit/window_prompter.h"

#include <QDir>
#include <QLineEdit>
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
        QTest::newRow("a company") << u"Alfa sp. z o.o"_s << u"Alfa sp. z o.o.csv"_s;
        QTest::newRow("another") << u"odsetki.txt"_s << u"odsetki.txt.csv"_s;
        QTest::newRow("cancelled") << QString() << QString();
    }
    void newFilesHaveTheirEnding()
    {
        QFETCH(QString, typed);
        ScriptedPrompter prompter;
        prompter.files = {typed};
        const QString file = prompter.fileToSave(nullptr, {.extension = u"csv"_s});
        QTEST(QFileInfo(file).fileName(), "name");
    }

    /// The question names the file that would go, and "Nie" leads back to the choice.
    void noFileIsReplacedUnasked()
    {
        const QTemporaryDir folder;
        const QString there = folder.filePath(u"Raport 12.05.csv"_s);
        QVERIFY(!writeFile(there, "x"));
        ScriptedPrompter prompter;
        prompter.files = {folder.filePath(u"raport 12.05"_s), folder.filePath(u"nowy"_s),
                          folder.filePath(u"raport 12.05"_s)};
        prompter.answers = {{2}, {1}};
        QCOMPARE(prompter.fileToSave(nullptr, {.extension = u"csv"_s}),
                 folder.filePath(u"nowy.csv"_s));
        QVERIFY(prompter.questions.at(0).text.contains(QDir::toNativeSeparators(there)));
        QCOMPARE(prompter.fileChoices.at(1).name, u"Raport 12.05.csv"_s);
        QCOMPARE(prompter.fileToSave(nullptr, {.extension = u"csv"_s}), there);
        QCOMPARE(prompter.questions.size(), 2);
    }

    /// Unless the caller knows the folder; files of another kind lie elsewhere.
    void dialogsOpenWhereAFileWasChosenLast()
    {
        const QTemporaryDir folder;
        const QString there = folder.filePath(u"wplaty.csv"_s);
        QVERIFY(!writeFile(there, "x"));
        WindowPrompter prompter;
        ModalWindows windows;
        QStringList opened;
        const auto choose = [&](QDialog &window) {
            auto &dialog = dynamic_cast<QFileDialog &>(window);
            opened += dialog.directory().path();
            partOf<QLineEdit>(dialog, u"fileNameEdit"_s)->setText(there);
            window.accept();
        };
        windows.expect({choose, choose, choose});
        for (const auto &extension : {u"csv"_s, u"csv"_s, u"txt"_s})
            QCOMPARE(prompter.fileToOpen(nullptr, {.extension = extension}), there);
        QCOMPARE(opened, (QStringList{QDir::homePath(), folder.path(), QDir::homePath()}));
    }
};

ADD_TESTS(PrompterTest)
#include "prompter_test.moc"
