#include "calculator/document_menu.h"
#include "core/windows1250.h"
#include "harness/harness.h"
#include "harness/keyboard.h"
#include "harness/test_services.h"
#include "session_window.h"

using namespace Qt::StringLiterals;

namespace
{

QString shown(const QString &path)
{
    return QDir::toNativeSeparators(path);
}

} // namespace

class DocumentSessionTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init() { program_ = std::make_unique<TestServices>(); }
    void cleanup() { program_.reset(); }

    void savesAndOpens()
    {
        Window window(*program_);
        QCOMPARE(window.session.title(), u"...nowy"_s);
        QVERIFY(!window.session.saveAs());
        QVERIFY(prompter().fileChoices.isEmpty());

        window.type(u"Żółw"_s);
        prompter().files = {path(u"Kowalski 12.05"_s)};
        QVERIFY(window.session.save());
        QCOMPARE(prompter().fileChoices.constLast().folder, window.session.homeFolder());
        QCOMPARE(read(u"Kowalski 12.05.vyc"_s), "\xAF\xF3\xB3w"_ba);
        QCOMPARE(window.session.title(), u"Zarejestrowany: KOWALSKI 12.05.vyc"_s);
        QVERIFY(!window.isChanged());

        window.type(u"second"_s);
        QVERIFY(window.session.save());
        QCOMPARE(read(u"Kowalski 12.05.vyc"_s), "second"_ba);
        QVERIFY(window.session.newDocument());
        QCOMPARE(window.text, QString());

        prompter().files = {path(u"Kowalski 12.05.vyc"_s)};
        QVERIFY(window.session.open());
        QCOMPARE(window.text, u"second"_s);
        QCOMPARE(window.statusLine.text(),
                 u" Pobrano plik txt: "_s + shown(path(u"Kowalski 12.05.vyc"_s)));
        QVERIFY(window.session.close());
        QCOMPARE(window.text, QString());
        QCOMPARE(window.statusLine.text(), QString());
        QVERIFY(prompter().questions.isEmpty());
    }

    void asksBeforeItReplacesAFileThatTheDialogDidNotSee()
    {
        write(u"Kowalski 12.05.vyc"_s, "old");
        Window window(*program_);
        window.type(u"new"_s);
        prompter().files = {path(u"Kowalski 12.05"_s)};
        QVERIFY(!window.session.saveAs());
        QCOMPARE(prompter().questions.size(), 1);
        QCOMPARE(read(u"Kowalski 12.05.vyc"_s), "old"_ba);
        QVERIFY(window.isChanged());
    }

    /// Two windows, or two people, have one document open.
    void whatOthersHaveSavedIsReplacedOnlyByAYes()
    {
        Window ours(*program_);
        const QString file = saved(ours, u"Kowalski.vyc"_s);
        Window theirs(*program_);
        QVERIFY(theirs.session.open(file));
        theirs.type(u"theirs"_s);
        QVERIFY(theirs.session.save());
        QVERIFY(prompter().questions.isEmpty());

        ours.type(u"ours"_s);
        QVERIFY(!ours.session.save());
        QCOMPARE(prompter().questions.size(), 1);
        QCOMPARE(prompter().questions.first().defaultButton, 2);
        QCOMPARE(read(u"Kowalski.vyc"_s), "theirs"_ba);
        QVERIFY(ours.isChanged());
        // The dialog's question is about the name, not about the work of others.
        prompter().files = {path(u"KOWALSKI.vyc"_s)};
        QVERIFY(!ours.session.saveAs());

        prompter().answers = {{1}};
        QVERIFY(ours.session.save());
        QCOMPARE(read(u"Kowalski.vyc"_s), "ours"_ba);
        QVERIFY(ours.session.save());
        QCOMPARE(prompter().questions.size(), 3);
    }

    void aDamagedDocumentIsReplacedOnlyByAYes()
    {
        write(u"Kowalski.vyc"_s, "doubtful");
        Window window(*program_);
        QVERIFY(window.session.open(path(u"Kowalski.vyc"_s)));
        QVERIFY(window.statusLine.text().contains(u"Sprawdź dane."));
        QVERIFY(!window.session.save());
        prompter().files = {path(u"Nowak.vyc"_s)};
        QVERIFY(window.session.saveAs());
        QVERIFY(window.session.save());
        QCOMPARE(prompter().questions.size(), 1);
        QCOMPARE(read(u"Kowalski.vyc"_s), "doubtful"_ba);
    }

    void aFailedOpenChangesNothing_data()
    {
        QTest::addColumn<QString>("name");
        QTest::addColumn<QString>("told");
        QTest::newRow("missing") << u"none.vyc"_s << u" Błąd:   Nie znaleziono pliku: %1"_s;
        QTest::newRow("damaged") << u"damaged.vyc"_s
                                 << u" Błąd:   Nie można pobrać pliku: Uszkodzony wiersz: 1.  %1"_s;
        QTest::newRow("another kind")
            << u"damaged.csv"_s << u" Błąd: 101  Wskazano niewłaściwy plik  \"damaged.csv\""_s;
    }
    void aFailedOpenChangesNothing()
    {
        QFETCH(QString, name);
        QFETCH(QString, told);
        write(u"damaged.vyc"_s, "damaged");
        write(u"damaged.csv"_s, "damaged");
        Window window(*program_);
        const QString file = saved(window, u"Kowalski.vyc"_s);
        window.type(u"changed"_s);

        prompter().files = {path(name)};
        prompter().answers = {{1}};
        QVERIFY(!window.session.open());
        QCOMPARE(window.statusLine.text(),
                 told.contains(u"%1") ? told.arg(shown(path(name))) : told);
        QCOMPARE(window.text, u"changed"_s);
        QCOMPARE(window.session.currentFile(), file);
        QVERIFY(window.isChanged());
    }

    void aFailedSaveIsToldAndTheDocumentStaysChanged()
    {
        Window window(*program_);
        const QString file = saved(window, u"Kowalski.vyc"_s);
        window.type(u"\u2020\u2603"_s);
        QVERIFY(!window.session.save());
        window.type(u"half typed"_s);
        QVERIFY(!window.session.save());
        QCOMPARE(read(u"Kowalski.vyc"_s), "saved"_ba);

        window.type(u"changed"_s);
        prompter().files = {path(u"no such folder/Nowak.vyc"_s)};
        QVERIFY(!window.session.saveAs());
        QCOMPARE(prompter().questions.size(), 2);
        QCOMPARE(window.statusLine.text(),
                 u"   UWAGA:  Dokument nie został zapisany w pliku dyskowym. !"_s);
        QCOMPARE(window.session.currentFile(), file);
        QVERIFY(window.isChanged());
    }

    /// A colleague moved it, or its disk has gone and an empty folder is left.
    void aFileThatHasGoneIsNotMadeAgainUnasked()
    {
        Window window(*program_);
        const QString file = saved(window, u"Kowalski.vyc"_s);
        QVERIFY(QFile::remove(file));
        window.type(u"changed"_s);
        prompter().files = {path(u"KOWALSKI.vyc"_s)};
        QVERIFY(!window.session.save());
        QVERIFY(!window.session.saveAs());
        QVERIFY(!QFile::exists(file));
        QVERIFY(window.isChanged());
        prompter().answers = {{1}};
        QVERIFY(window.session.save());
        QCOMPARE(read(u"Kowalski.vyc"_s), "changed"_ba);
    }

    void aCopyForOthersLeavesTheDocumentAsItIs()
    {
        Window window(*program_);
        const QString file = saved(window, u"Kowalski.vyc"_s);
        window.type(u"changed"_s);

        prompter().files = {path(u"kowalski.VYC"_s), path(u"copy.vyc"_s)};
        prompter().answers = {{1}};
        QVERIFY(!window.session.saveWithoutPersonalData());
        QCOMPARE(read(u"Kowalski.vyc"_s), "saved"_ba);

        QVERIFY(QFile::remove(file)); // by someone else
        QVERIFY(window.session.saveWithoutPersonalData());
        QCOMPARE(read(u"copy.vyc"_s), "someone\r\nelse"_ba);
        const QByteArray copy = readFile(path(u"copy.vyc"_s)).bytes;
        QCOMPARE(window.shownCopy.join(u"\r\n"_s), Windows1250::toText(copy.trimmed()));
        QCOMPARE(window.text, u"changed"_s);
        QCOMPARE(window.session.currentFile(), file);
        QVERIFY(window.isChanged());
    }

    void aDocumentCanBeDeclinedOrBecomeANewOne()
    {
        write(u"declined.vyc"_s, "declined");
        write(u"other.vyc"_s, "another code");
        Window window(*program_);
        const QString file = saved(window, u"Kowalski.vyc"_s);
        QVERIFY(!window.session.open(path(u"declined.vyc"_s)));
        QCOMPARE(window.session.currentFile(), file);
        QCOMPARE(window.statusLine.text(), QString());

        QVERIFY(window.session.open(path(u"other.vyc"_s)));
        QCOMPARE(window.text, u"another code"_s);
        QCOMPARE(window.session.currentFile(), QString());
        QVERIFY(window.isChanged());
        QCOMPARE(window.statusLine.text(), u" Utworzono nowy dokument na podstawie pliku txt: "_s +
                                               shown(path(u"other.vyc"_s)));
    }

    void asksBeforeAChangedDocumentIsLeft_data()
    {
        QTest::addColumn<int>("command");
        QTest::addColumn<QString>("question");
        const QString editing =
            u" YRT-CALC : Edytowany DOKUMENT:  KOWALSKI  po aktualizacji nie został "
            "zarejestrowany !\n\n%1 [&Tak|&Nie]"_s;
        QTest::newRow("new") << 0 << editing.arg(u"Czy przejść do edycji nowego dokumentu ?"_s);
        QTest::newRow("open") << 1 << editing.arg(u"Czy pobrać nowy dokument ?"_s);
        QTest::newRow("close")
            << 2
            << u"Zamykanie okna kalkulatora.: Dokument: KOWALSKI po aktualizacji "
               "nie został zapisany\nCzy zamknąć okno kalkulatora ? "
               "[&Tak|&Nie]"_s;
    }
    void asksBeforeAChangedDocumentIsLeft()
    {
        QFETCH(int, command);
        write(u"other.vyc"_s, "other");
        Window window(*program_);
        saved(window, u"Kowalski.vyc"_s);
        const auto leave = [&] {
            switch (command) {
            case 0: return window.session.newDocument();
            case 1: return window.session.open(path(u"other.vyc"_s));
            default: return window.session.close();
            }
        };
        window.type(u"typed"_s);
        QVERIFY(!leave()); // the box is closed without an answer
        QCOMPARE(window.text, u"typed"_s);
        QTEST(prompter().asked().value(0), "question");
        prompter().answers = {{1}};
        QVERIFY(leave());
        QCOMPARE(window.text, command == 1 ? u"other"_s : QString());
        QVERIFY(!window.isChanged());
    }

    /// Only a changed file is asked about. What has no file stays where it is.
    void closingLosesNothing()
    {
        Window window(*program_);
        window.type(u"never saved"_s);
        QVERIFY(window.session.close());
        QCOMPARE(window.text, u"never saved"_s);
        QVERIFY(prompter().questions.isEmpty());

        using enum DocumentKind::Leaves;
        for (const auto leaves : {WithWindow, WithProgram}) {
            Window other(*program_, {.extension = u"vyc"_s, .mark = u"X"_s, .leaves = leaves});
            const QString file = saved(other, u"Kowalski.vyc"_s);
            QVERIFY(other.session.close());
            QCOMPARE(other.session.currentFile(), leaves == WithWindow ? QString() : file);
            if (leaves != WithWindow) {
                other.type(u"changed"_s);
                prompter().answers = {{1}};
                QVERIFY(other.session.close());
                QCOMPARE(other.text, u"changed"_s);
            }
            QVERIFY(QFile::remove(file));
        }
    }

    /// Whoever types the next customer over the last must not replace him.
    void theNextStartShowsTheLastDocumentAsANewOne_data()
    {
        using enum DocumentKind::Leaves;
        QTest::addColumn<DocumentKind::Leaves>("leaves");
        QTest::addColumn<bool>("isChanged");
        QTest::addColumn<QString>("shown");
        QTest::newRow("saved") << WithWindow << false << u"saved"_s;
        QTest::newRow("changed") << WithWindow << true << u"changed"_s;
        QTest::newRow("saved, SN") << WithProgram << false << QString();
        QTest::newRow("changed, SN") << WithProgram << true << u"changed"_s;
    }
    void theNextStartShowsTheLastDocumentAsANewOne()
    {
        QFETCH(const DocumentKind::Leaves, leaves);
        QFETCH(const bool, isChanged);
        const DocumentKind kind{.extension = u"vyc"_s, .leaves = leaves};
        {
            Window window(*program_, kind);
            saved(window, u"Kowalski.vyc"_s);
            if (isChanged)
                window.type(u"changed"_s);
            QVERIFY(window.session.keep());
        }
        Window window(*program_, kind);
        QTEST(window.text, "shown");
        QCOMPARE(window.isChanged(), isChanged);
        QCOMPARE(window.session.title(), u"...nowy"_s);
        QCOMPARE(window.statusLine.text(), QString());
        QVERIFY(prompter().questions.isEmpty());
    }

    void theLastDocumentIsSavedWhereItBelongs()
    {
        QVERIFY(QDir(path({})).mkdir(u"2025"_s));
        const QString file = path(u"2025/Kow.vyc"_s);
        {
            Window window(*program_, {.extension = u"vyc"_s}, u"Kowalski Jan"_s);
            saved(window, u"2025/Kow.vyc"_s);
            window.session.recentFolders.remember(path({}));
            QVERIFY(window.session.keep());
        }
        write(u"2025/Kow.vyc"_s, "a colleague's");
        Window window(*program_, {.extension = u"vyc"_s}, u"Kowalski Jan"_s);
        QVERIFY(window.statusLine.text().contains(u"zapisano w międzyczasie"_s));
        prompter().files = {file};
        prompter().answers = {{1}}; // to the dialog
        QVERIFY(!window.session.save());
        QCOMPARE(prompter().questions.size(), 2);
        QCOMPARE(prompter().fileChoices.constLast().folder, path(u"2025"_s));
        QCOMPARE(prompter().fileChoices.constLast().name, u"Kow"_s);
        QCOMPARE(read(u"2025/Kow.vyc"_s), "a colleague's"_ba);

        QVERIFY(QDir(path(u"2025"_s)).removeRecursively());
        write(u"Kow.vyc"_s, "another's");
        QVERIFY(!window.session.save());
        QCOMPARE(prompter().fileChoices.constLast().name, u"Kow (2).vyc"_s);

        QVERIFY(QDir(path({})).mkdir(u"2025"_s)); // the drive is back
        QVERIFY(window.session.chooseFolder(path({})));
        QVERIFY(!window.session.save());
        QCOMPARE(prompter().fileChoices.constLast().name, u"Kow (2).vyc"_s);

        write(u"Nowak.vyc"_s, "last year's");
        window.called = u"Nowak"_s; // typed over the last
        QVERIFY(!window.session.save());
        QCOMPARE(prompter().fileChoices.constLast().name, u"Nowak (2).vyc"_s);
        QVERIFY(window.session.keep());
        QVERIFY(!readFile(path(u"../DSK.BTR/DeskDok.txt"_s)).bytes.contains("Kow.vyc"));
    }

    /// An unfinished date is no part of the document.
    void theNextStartTellsWhatDidNotComeBack()
    {
        const QString told = u"Nie przyjęto wartości: \"2024.13.4\""_s;
        {
            Window window(*program_);
            window.notInText = told;
            window.type(u"never saved"_s);
            QVERIFY(window.session.keep());
        }
        Window window(*program_);
        QCOMPARE(window.text, u"never saved"_s);
        QCOMPARE(window.statusLine.text(), u"   UWAGA:  %1 !"_s.arg(told));
    }

    /// Whoever types the next customer over the last would replace him.
    void anotherHeadingAsksForItsFile()
    {
        Window window(*program_);
        saved(window, u"Kowalski.vyc"_s);
        window.type(u"without a heading"_s);
        QVERIFY(window.session.save());
        for (const QString &heading : {u"Kowalski"_s, u"kowalski"_s, QString()}) {
            window.called = heading;
            QVERIFY(window.session.save());
        }
        window.called = u"Kowalski"_s;
        QVERIFY(window.session.save());
        QVERIFY(prompter().questions.isEmpty());

        window.type(u"another's"_s);
        window.called = u"Kowalskiewicz 5/2024"_s;
        QVERIFY(!window.session.save());
        const QString asked = prompter().asked().join(u' ');
        QVERIFY2(asked.contains(
                     u"Plik KOWALSKI zawiera dokument: Kowalski\nTeraz jest to: Kowalskiewicz"),
                 qPrintable(asked));
        QCOMPARE(prompter().fileChoices.constLast().name, u"Kowalskiewicz 5_2024.vyc"_s);
        QCOMPARE(read(u"Kowalski.vyc"_s), "without a heading"_ba);
        prompter().answers = {{1}};
        QVERIFY(window.session.save() && window.session.save());
        QCOMPARE(read(u"Kowalski.vyc"_s), "another's"_ba);
    }

    void aCrashLosesNothing()
    {
        Window window(*program_);
        saved(window, u"Kowalski.vyc"_s);
        partOf<QTimer>(window.session)->stop(); // there was no time
        QTRY_COMPARE(read(u"../DSK.BTR/DeskDok.txt"_s), "saved"_ba);
        window.type(u"never saved"_s);
        secondsPass(window);
        QTRY_COMPARE(read(u"../DSK.BTR/DeskDok.txt"_s), "never saved"_ba);
        if (!QFile::remove(path(u"../DSK.BTR/DeskDok.txt.lock"_s))) // as if the program were gone
            QSKIP("Windows lets nobody remove the lock of a program that runs");
        Window next(*program_);
        QCOMPARE(next.text, u"never saved"_s);
        QVERIFY(next.isChanged());
    }

    void aCopyThatFailsIsToldOnce()
    {
        Window window(*program_);
        const QString copy = path(u"../DSK.BTR/DeskDok.txt"_s);
        const auto told = [&] { return window.statusLine.text().startsWith(u"   UWAGA:  Zapisz"); };
        for (int fault = 1; fault <= 2; ++fault) {
            QVERIFY(QDir().mkdir(copy)); // in the way, as a full disk is
            window.type(u"typed"_s);
            secondsPass(window);
            QTRY_VERIFY(told());
            window.statusLine.Clear();
            window.type(u"more"_s);
            secondsPass(window);
            QTest::qWait(50);
            QVERIFY(!told());

            QVERIFY(QDir().rmdir(copy));
            window.type(u"all"_s);
            secondsPass(window);
            QTRY_COMPARE(read(u"../DSK.BTR/DeskDok.txt"_s), "all"_ba);
            QVERIFY(QFile::remove(copy));
        }
        QVERIFY(prompter().questions.isEmpty());
    }

    void onlyWhatCanBeSavedIsAskedAbout()
    {
        Window window(*program_);
        window.type({}); // a date, or rows that were deleted again
        QVERIFY(window.session.newDocument());
        QVERIFY(prompter().questions.isEmpty());
        window.called = u"Kowalski"_s;
        window.type({});
        QVERIFY(!window.session.newDocument());
        QCOMPARE(prompter().questions.size(), 1);
    }

    void theEndOfTheSystemsSessionLosesNothingAndAsksNothing()
    {
        {
            Window window(*program_);
            window.type(u"never saved"_s);
            window.session.keepAtSessionEnd(); // and no window is closed
            QVERIFY(prompter().questions.isEmpty());
        }
        Window window(*program_);
        QCOMPARE(window.text, u"never saved"_s);
        QVERIFY(window.isChanged());
    }

    void aLockThatWasLeftBehindHidesNoDocument_data()
    {
        QTest::addColumn<qint64>("process");
        QTest::addColumn<QString>("machine");
        QTest::newRow("our number")
            << QCoreApplication::applicationPid() << QSysInfo::machineHostName();
        QTest::newRow("a machine that was renamed") << qint64(1) << u"old-name"_s;
    }
    void aLockThatWasLeftBehindHidesNoDocument()
    {
        QFETCH(qint64, process);
        QFETCH(QString, machine);
        write(u"../DSK.BTR/DeskDok.txt"_s, "never saved");
        const QByteArray holder = QByteArray::number(process) + '\n' +
                                  QCoreApplication::applicationName().toUtf8() + '\n' +
                                  machine.toUtf8() + '\n';
        write(u"../DSK.BTR/DeskDok.txt.lock"_s, holder);
        const Window first(*program_);
        const Window second(*program_);
        QCOMPARE(first.text, u"never saved"_s);
        QCOMPARE(second.text, QString());
    }

    void theProgramDoesNotEndWithWhatCannotBeKept()
    {
        Window window(*program_);
        QVERIFY(QDir().mkdir(path(u"../DSK.BTR/DeskDok.txt"_s))); // in the way
        saved(window, u"Kowalski.vyc"_s);
        QVERIFY(window.session.keep());
        prompter().questions.clear();
        window.type(u"changed"_s);
        QVERIFY(!window.session.keep());
        QCOMPARE(prompter().questions.size(), 1);
    }

    void aDamagedWorkingCopyIsToldAndKept_data()
    {
        QTest::addColumn<QString>("next");
        QTest::newRow("aside") << u"DeskDok.txt"_s;
        QTest::newRow("where it cannot be moved") << u"DeskDok (2).txt"_s;
    }
    void aDamagedWorkingCopyIsToldAndKept()
    {
        QFETCH(const QString, next);
        write(u"../DSK.BTR/DeskDok.txt"_s, "damaged");
        if (next != u"DeskDok.txt")
            QVERIFY(QDir().mkdir(path(u"../DSK.BTR/DeskDok_20240517_123000.txt"_s)));
        Window window(*program_);
        const QString told = window.statusLine.text();
        QVERIFY(told.contains(u"Uszkodzony wiersz: 1."_s));
        window.type(u"next"_s);
        QVERIFY(window.session.keep());
        QCOMPARE(readFile(told.section(u"  "_s, -1)).bytes, "damaged"_ba);
        QCOMPARE(read(u"../DSK.BTR/"_s + next), "next"_ba);
    }

    void programsBesideEachOtherLoseNothing()
    {
        {
            Window first(*program_);
            Window second(*program_);
            saved(first, u"A.vyc"_s);
            saved(second, u"B.vyc"_s);
            first.type(u"of the first"_s);
            second.type(u"of the second"_s);
            QVERIFY(first.session.keep() && second.session.keep());
        }
        Window next(*program_);
        Window afterNext(*program_);
        QStringList texts = {next.text, afterNext.text};
        texts.sort();
        QCOMPARE(texts, (QStringList{u"of the first"_s, u"of the second"_s}));
        QCOMPARE(next.session.recentDocuments.paths(),
                 (QStringList{path(u"B.vyc"_s), path(u"A.vyc"_s)}));
    }

    /// An office may share its data.
    void nobodyIsShownTheDocumentOfAnother()
    {
        const QByteArray user = qgetenv("USERNAME");
        const auto restoreUser = qScopeGuard([&] {
            user.isNull() ? qunsetenv("USERNAME") : qputenv("USERNAME", user);
            qunsetenv("VELT_DATA");
        });
        qputenv("VELT_DATA", "of the office");
        qputenv("USERNAME", "anna");
        {
            Window window(*program_);
            window.type(u"Anna's"_s);
            QVERIFY(window.session.keep());
        }
        qputenv("USERNAME", "beata");
        {
            Window window(*program_);
            QCOMPARE(window.text, QString());
            window.type(u"Beata's"_s);
            QVERIFY(window.session.keep());
        }
        QCOMPARE(Window(*program_).text, u"Beata's"_s);
        qputenv("USERNAME", "anna");
        QCOMPARE(Window(*program_).text, u"Anna's"_s);
        // In his own folder everything is the user's, also under another name.
        qunsetenv("VELT_DATA");
        qputenv("USERNAME", "anna.nowak");
        QVERIFY(!Window(*program_).text.isEmpty());
    }

    void anUnsavedDocumentOfAnotherProgramComesFirst()
    {
        {
            Window first(*program_);
            Window second(*program_);
            saved(first, u"A.vyc"_s);
            second.type(u"of the second"_s);
            QVERIFY(second.session.keep() && first.session.keep());
        }
        QCOMPARE(Window(*program_).text, u"of the second"_s);
    }

    void calculatorsKeepTheirFilesApart()
    {
        Window rn(*program_);
        Window rnp(*program_, {.extension = u"vyc"_s, .mark = u"NP"_s, .newName = u"...nowy NP"_s});
        saved(rnp, u"A.vyc"_s);
        QVERIFY(rnp.session.keep());
        QVERIFY(rn.session.currentFile().isEmpty() && rn.session.recentDocuments.paths().isEmpty());
        QCOMPARE(read(u"../DSK.BTR/DeskDokNP.txt"_s), "saved"_ba);
        QVERIFY(rnp.session.newDocument());
        QCOMPARE(rnp.session.title(), u"...nowy NP"_s);
    }

    void recentPathsAreATextFile()
    {
        const QString file = path(u"list.txt"_s);
        write(u"list.txt"_s, "&/dane/Nowak.vyc\r\n/dane/B&B.vyc\r\n");
        RecentPaths list(file, 3);
        list.remember(u"/dane/Żak.vyc"_s);
        list.remember(u"/DANE/nowak.vyc"_s);
        QCOMPARE(read(u"list.txt"_s).replace('\\', '/'), "/DANE/nowak.vyc\r\n/dane/\xAF"
                                                         "ak.vyc\r\n/dane/B&B.vyc"_ba);
        list.remember(u"/dane/4.vyc"_s);
        QCOMPARE(list.paths(),
                 (QStringList{u"/dane/4.vyc"_s, u"/DANE/nowak.vyc"_s, u"/dane/Żak.vyc"_s}));
        list.clear();
        QCOMPARE(read(u"list.txt"_s), QByteArray());
    }

    void theMenuOffersRecentDocumentsAndFolders()
    {
        QDir(path({})).mkdir(u"B&B"_s);
        Window window(*program_);
        QWidget owner;
        DocumentMenu menu(window.session, &owner);
        const QKeySequence save = Qt::CTRL | Qt::Key_S;
        QVERIFY(!menu.TMISaveDokTxt->isEnabled());
        QCOMPARE(menu.TMISaveAsDokTxt->shortcut(), save);
        saved(window, u"Home.vyc"_s);
        saved(window, u"B&B/Kowalski.vyc"_s);
        QVERIFY(menu.TMISaveDokTxt->isEnabled());
        QCOMPARE(menu.TMISaveDokTxt->shortcut(), save);

        const auto item = [&](const QString &name) { return partOf<QAction>(menu, name); };
        Q_EMIT menu.aboutToShow();
        QCOMPARE(item(u"TmiHOD1"_s)->text(), u"1."_s + shown(path(u"B&&B/Kowalski.vyc"_s)));
        QVERIFY(item(u"TmiHOD2"_s)->isVisible() && !item(u"TmiHOD3"_s)->isVisible());

        auto *folders = partOf<QMenu>(menu, u"TMIFldBr"_s);
        QVERIFY(folders->title().startsWith(u"Folder  BIEŻĄCY:  "_s));
        QCOMPARE(folders->actions().size(), 3); // the home folder is not among the recent ones
        folders->actions().constFirst()->trigger();
        QCOMPARE(window.session.currentFolder(), window.session.homeFolder());
        folders->actions().at(1)->trigger();
        QCOMPARE(window.session.currentFolder(), path(u"B&B"_s));

        item(u"TmiHOD2"_s)->trigger();
        QCOMPARE(window.session.name(), u"HOME"_s);
        item(u"TMIClearHOD"_s)->trigger();
        Q_EMIT menu.aboutToShow();
        QVERIFY(!item(u"TmiHOD1"_s)->isVisible());
    }

private:
    ScriptedPrompter &prompter() { return program_->prompter; }
    QString path(const QString &name) const { return program_->dataPath.GetPath(3) + u'/' + name; }

    void write(const QString &name, const QByteArray &bytes)
    {
        QVERIFY(!writeFile(path(name), bytes));
    }
    QByteArray read(const QString &name) const { return textIn(path(name)); }

    /// As many as the copy waits for; none when nothing has changed.
    static void secondsPass(Window &window)
    {
        auto *copyIsDue = partOf<QTimer>(window.session);
        if (copyIsDue->isActive())
            copyIsDue->start(0);
        QTRY_VERIFY(!copyIsDue->isActive());
    }

    /// Saves the window's document under that name.
    QString saved(Window &window, const QString &name)
    {
        window.type(u"saved"_s);
        prompter().files = {path(name)};
        return window.session.saveAs() ? path(name) : QString();
    }

    std::unique_ptr<TestServices> program_;
};

ADD_TESTS(DocumentSessionTest)
#include "document_session_test.moc"
