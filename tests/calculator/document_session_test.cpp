#include "calculator/document_menu.h"
#include "core/text_sum.h"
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
        QCOMPARE(window.statusLine.text(), QString()); // nor is it in the emptied window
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

    void aDocumentThatMayBeDamagedIsReplacedOnlyByAYes()
    {
        write(u"Kowalski.vyc"_s, "doubtful");
        Window window(*program_);
        QVERIFY(window.session.open(path(u"Kowalski.vyc"_s)));
        QVERIFY(window.statusLine.text().contains(u"Sprawdź dane."));
        QVERIFY(!window.session.save());
        window.type(u"sound"_s);
        secondsPass(window);
        QTRY_COMPARE(read(u"../DSK.BTR/DeskDok.txt"_s), "sound"_ba);
        prompter().questions.clear();
        if (QFile::remove(path(u"../DSK.BTR/DeskDok.txt.lock"_s))) { // as if the program were gone
            Window next(*program_);
            QVERIFY(next.statusLine.text().contains(u"Sprawdź dane."));
            prompter().answers = {{1}}; // it is still the same document
            QVERIFY(!next.session.save());
            QCOMPARE(prompter().questions.size(), 2);
            prompter().questions.clear();
        }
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
    }

    void asksBeforeAChangedDocumentIsLeft_data()
    {
        QTest::addColumn<int>("command");
        QTest::addColumn<QString>("question");
        const QString editing =
            u" YRT-CALC : Edytowany DOKUMENT:  ...nowy  po aktualizacji nie został "
            "zarejestrowany !\n\n%1 [&Tak|&Nie]"_s;
        QTest::newRow("new") << 0 << editing.arg(u"Czy przejść do edycji nowego dokumentu ?"_s);
        QTest::newRow("open") << 1 << editing.arg(u"Czy pobrać nowy dokument ?"_s);
        QTest::newRow("close") << 2
                               << u"Zamykanie okna kalkulatora.: Dokument: ...nowy po aktualizacji "
                                  "nie został zapisany\nCzy zamknąć okno kalkulatora ? "
                                  "[&Tak|&Nie]"_s;
    }
    void asksBeforeAChangedDocumentIsLeft()
    {
        QFETCH(int, command);
        write(u"other.vyc"_s, "other");
        Window window(*program_);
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

    void whatWasClosedComesBackAtTheNextStart()
    {
        {
            Window window(*program_);
            window.type(u"never saved"_s);
            prompter().answers = {{1}};
            QVERIFY(window.session.close());
            QCOMPARE(window.text, QString());
            QVERIFY(window.session.close()); // with the program
        }
        {
            Window window(*program_);
            QCOMPARE(window.text, u"never saved"_s);
            QVERIFY(window.session.currentFile().isEmpty());
            QVERIFY(window.isChanged());
            saved(window, u"Kowalski.vyc"_s);
            QVERIFY(window.session.close());
        }
        {
            Window window(*program_);
            QCOMPARE(window.text, u"saved"_s);
            QVERIFY(!window.isChanged());
            QVERIFY(window.session.newDocument());
            QVERIFY(window.session.currentFile().isEmpty());
            QVERIFY(window.session.close());
        }
        QCOMPARE(Window(*program_).text, QString());
    }

    void whatHasAFileIsProposedItTheNextDay()
    {
        const QString longName = u"Kowalski Jan, zaległości czynszowe 2024 (日本)"_s;
        const QString file = path(longName + u".vyc"_s);
        {
            Window window(*program_);
            QCOMPARE(saved(window, longName + u".vyc"_s), file);
            window.session.recentFolders.remember(path(u".."_s)); // another was chosen later
            window.type(u"changed"_s);
            prompter().answers = {{1}};
            QVERIFY(window.session.close());
        }
        {
            Window window(*program_);
            QCOMPARE(window.session.currentFile(), file);
            QVERIFY(window.isChanged());
            QVERIFY(!window.session
                         .save()); // whoever begins another document on this one sees the name
            QCOMPARE(prompter().fileChoices.constLast().name, longName);
            QCOMPARE(prompter().fileChoices.constLast().folder, path({}).chopped(1));
            prompter().questions.clear();
            prompter().files = {file};
            prompter().answers = {{1}};
            QVERIFY(window.session.save());
            window.type(u"more"_s);
            QVERIFY(window.session.save()); // unasked from now on
            QCOMPARE(prompter().questions.size(), 1);
            QVERIFY(window.session.close());
        }
        Window next(*program_);
        write(longName + u".vyc"_s, "theirs");
        prompter().files = {file};
        prompter().answers = {{1}};
        QVERIFY(!next.session.save());
        QVERIFY(prompter().questions.constLast().text.contains(u"zapisano w międzyczasie"));
        QCOMPARE(read(longName + u".vyc"_s), "theirs"_ba);
    }

    void itsNextPaymentIsSavedUnaskedTheNextDay()
    {
        {
            Window window(*program_);
            saved(window, u"Kowalski.vyc"_s);
            QVERIFY(window.session.close());
        }
        for (const QString &name : {u"Kowalski"_s, u"Nowak"_s}) {
            Window window(*program_, {.extension = u"vyc"_s}, u"Kowalski"_s);
            window.type(u"paid"_s);
            window.called = name;
            QCOMPARE(window.session.save(), name == u"Kowalski");
            QCOMPARE(prompter().questions.size(), name == u"Kowalski" ? 0 : 1);
            window.session.close();
        }
    }

    /// Whoever types the next customer over the last would replace him. Whoever only corrects a
    /// name is asked once, and who gives none never.
    void aDocumentWithAnotherHeadingAsksForItsFile()
    {
        Window window(*program_);
        const QString file = saved(window, u"Kowalski.vyc"_s);
        QVERIFY(window.session.save());
        window.type(u"another's"_s);
        window.called = u"Nowak 5/2024"_s;
        QVERIFY(!window.session.save());
        const QString asked = prompter().asked().join(u' ');
        QVERIFY2(
            asked.contains(u"Plik KOWALSKI zawiera dokument: (bez opisu)\nTeraz jest to: Nowak"),
            qPrintable(asked));
        QCOMPARE(prompter().fileChoices.constLast().name, u"Nowak 5_2024.vyc"_s);
        QCOMPARE(read(u"Kowalski.vyc"_s), "saved"_ba);

        prompter().fileChoices.clear();
        prompter().answers = {{1}};
        QVERIFY(window.session.save() && window.session.save());
        window.called = u"nowak 5/2024"_s; // older files have a small first letter
        QVERIFY(window.session.save());
        QVERIFY(prompter().fileChoices.isEmpty());
        QCOMPARE(read(u"Kowalski.vyc"_s), "another's"_ba);
        QVERIFY(window.session.open(file));
        window.called = u"Nowak"_s;
        QVERIFY(!window.session.save());
    }

    void anEmptiedDocumentComesBackAsANewOne()
    {
        {
            Window window(*program_);
            saved(window, u"Kowalski.vyc"_s);
            window.type({});
            prompter().answers = {{1}};
            QVERIFY(window.session.close());
        }
        QVERIFY(Window(*program_).session.currentFile().isEmpty());
    }

    void aCrashLosesNothing()
    {
        Window window(*program_);
        const QString lock = path(u"../DSK.BTR/DeskDok.txt.lock"_s);
        secondsPass(window);
        QVERIFY(!QFile::exists(path(u"../DSK.BTR/DeskDok.txt"_s))); // of an empty window
        window.type(u"never saved"_s);
        secondsPass(window);
        QTRY_COMPARE(read(u"../DSK.BTR/DeskDok.txt"_s), "never saved"_ba);
        if (!QFile::remove(lock)) // as if the program were gone
            QSKIP("Windows lets nobody remove the lock of a program that runs");
        {
            Window next(*program_);
            QCOMPARE(next.text, u"never saved"_s);
            QVERIFY(next.isChanged());
        }
        // What is in its file now is no unsaved work.
        saved(window, u"Kowalski.vyc"_s);
        QVERIFY(!Window(*program_).isChanged());
        // Nor does it go back into another's file.
        secondsPass(window);
        prompter().files = {path(u"Nowak.vyc"_s)};
        QVERIFY(window.session.saveAs());
        secondsPass(window);
        QTRY_COMPARE(Window(*program_).session.currentFile(), path(u"Nowak.vyc"_s));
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

    /// The end of the program was given up, or its window is only opened again.
    void whatWasClosedUnsavedIsThereWhenTheWindowIsShownAgain()
    {
        {
            Window window(*program_);
            const QString file = saved(window, u"Kowalski.vyc"_s);
            window.type(u"unsaved"_s);
            prompter().answers = {{1}};
            QVERIFY(window.session.close());
            secondsPass(window);
            QVERIFY(!window.session.open(file)); // by an index, while the window is closed
            QCOMPARE(window.text, u"unsaved"_s);
            prompter().answers = {{1}};
            QVERIFY(window.session.close());
            const QString desk = path(u"../DSK.BTR"_s);
            QVERIFY(QDir().rename(desk, path(u"gone"_s))); // its disk is away for a moment
            window.session.returnUnsaved();
            QVERIFY(QDir().rename(path(u"gone"_s), desk));
            QCOMPARE(window.text, u"unsaved"_s);
            QCOMPARE(window.session.currentFile(), file);
            QVERIFY(window.isChanged());

            // What is in its file is not in the way of the next document.
            prompter().questions.clear();
            QVERIFY(window.session.save() && window.session.close());
            QVERIFY(prompter().questions.isEmpty() && prompter().fileChoices.size() == 1);
            window.session.returnUnsaved();
            QCOMPARE(window.text, QString());
            QVERIFY(window.session.close());
        }
        // Whoever has begun the next document on it doesn't replace it then, either.
        Window next(*program_);
        QCOMPARE(next.text, u"unsaved"_s);
        next.type(u"another's"_s);
        prompter().answers = {{1}};
        QVERIFY(next.session.close());
        next.session.returnUnsaved();
        QCOMPARE(next.text, u"another's"_s);
        QVERIFY(!next.session.save()); // it asks for a file
        QCOMPARE(read(u"Kowalski.vyc"_s), "unsaved"_ba);
    }

    /// Others have worked on the file since, or it has gone.
    void theNextStartShowsTheNewestWork_data()
    {
        QTest::addColumn<bool>("isSaved");
        QTest::addColumn<QByteArray>("theirs");
        QTest::addColumn<QString>("shown");
        QTest::addColumn<QString>("told");
        QTest::newRow("saved") << true << "theirs"_ba << u"theirs"_s << u"Pobrano plik"_s;
        QTest::newRow("saved, damaged by others")
            << true << "damaged"_ba << u"ours"_s << u"Porównaj niezapisany"_s;
        QTest::newRow("saved, gone") << true << ""_ba << u"ours"_s << u"nie ma już jego pliku"_s;
        QTest::newRow("unsaved") << false << "theirs"_ba << u"ours"_s << u"Porównaj niezapisany"_s;
        QTest::newRow("unsaved, gone") << false << ""_ba << u"ours"_s << u"nie ma już jego pliku"_s;
    }
    void theNextStartShowsTheNewestWork()
    {
        QFETCH(const bool, isSaved);
        QFETCH(const QByteArray, theirs);
        QFETCH(const QString, shown);
        QFETCH(const QString, told);
        {
            Window window(*program_);
            saved(window, u"Kowalski.vyc"_s);
            window.type(u"ours"_s);
            QVERIFY(!isSaved || window.session.save());
            prompter().answers = {{1}};
            QVERIFY(window.session.close());
        }
        prompter().answers.clear();
        prompter().questions.clear();
        if (theirs.isEmpty())
            QVERIFY(QFile::remove(path(u"Kowalski.vyc"_s)));
        else
            write(u"Kowalski.vyc"_s, theirs);
        Window window(*program_);
        QCOMPARE(window.text, shown);
        QVERIFY2(window.statusLine.text().contains(told), qPrintable(window.statusLine.text()));
        QCOMPARE(window.isChanged(), shown == u"ours");
        QCOMPARE(window.session.currentFile(), path(u"Kowalski.vyc"_s));
        if (shown == u"ours" && !theirs.isEmpty()) {
            prompter().files = {path(u"Kowalski.vyc"_s)};
            prompter().answers = {{1}};
            QVERIFY(!window.session.save());
            QVERIFY(prompter().questions.constLast().text.contains(u"zapisano w międzyczasie"));
        }
    }

    void anEmptyWindowLeavesWhatWasClosed()
    {
        {
            Window window(*program_);
            window.type(u"never saved"_s);
            prompter().answers = {{1}};
            QVERIFY(window.session.close());
            secondsPass(window);
            QVERIFY(window.session.close()); // with the program
        }
        Window window(*program_);
        QCOMPARE(window.text, u"never saved"_s);
        QVERIFY(window.isChanged());
        window.type({}); // given up, row by row
        prompter().answers = {{1}};
        QVERIFY(window.session.close());
        QCOMPARE(Window(*program_).text, QString());
    }

    void onlyWhatCanBeSavedIsAskedAbout()
    {
        Window window(*program_);
        const auto leave = [&] { return window.session.newDocument() && window.session.close(); };
        window.type({}); // a date, or rows that were deleted again
        QVERIFY(leave());
        QVERIFY(prompter().questions.isEmpty());

        window.called = u"Kowalski"_s;
        window.type({});
        QVERIFY(!window.session.newDocument());
        QVERIFY(!window.session.close());
        prompter().files = {path(u"Kowalski.vyc"_s)};
        QVERIFY(window.session.saveAs());
        QVERIFY(leave());
        QCOMPARE(prompter().questions.size(), 2);
    }

    void whatCannotBeReadIsNotClosedAwayUnasked()
    {
        Window window(*program_);
        window.type(u"half typed"_s);
        QVERIFY(!window.session.close());
        QCOMPARE(prompter().questions.constLast().text,
                 u"Dokument: ...nowy po aktualizacji nie został zapisany\n"
                 "Wskazana wartość jest błędna i nie zostanie zachowana.\n"
                 "Czy zamknąć okno kalkulatora ?"_s);
        prompter().answers = {{1}};
        QVERIFY(window.session.close());
        QCOMPARE(prompter().questions.size(), 2); // one for each try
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

        // Another program has stopped the end of the session, and the work goes on.
        window.session.keepAtSessionEnd();
        window.type(u"more"_s);
        QVERIFY(!window.session.close());
        QCOMPARE(prompter().questions.size(), 1);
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

    void whatCannotBeKeptIsNotClosed()
    {
        Window window(*program_);
        window.type(u"never saved"_s);
        QVERIFY(QDir().mkdir(path(u"../DSK.BTR/DeskDok.txt"_s))); // in the way
        prompter().answers = {{1}};
        QVERIFY(!window.session.close());
        QCOMPARE(window.text, u"never saved"_s);
        QVERIFY(window.isChanged());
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
        prompter().answers = {{1}};
        QVERIFY(window.session.close());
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
            prompter().answers = {{1}, {1}};
            QVERIFY(first.session.close() && second.session.close());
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
            prompter().answers = {{1}};
            QVERIFY(window.session.close());
        }
        qputenv("USERNAME", "beata");
        {
            Window window(*program_);
            QCOMPARE(window.text, QString());
            window.type(u"Beata's"_s);
            prompter().answers = {{1}};
            QVERIFY(window.session.close());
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
            prompter().answers = {{1}};
            QVERIFY(second.session.close() && first.session.close());
        }
        QCOMPARE(Window(*program_).text, u"of the second"_s);
    }

    void calculatorsKeepTheirFilesApart()
    {
        Window rn(*program_);
        Window rnp(*program_, {.extension = u"vyc"_s, .mark = u"NP"_s, .newName = u"...nowy NP"_s});
        saved(rnp, u"A.vyc"_s);
        QVERIFY(rnp.session.close());
        QVERIFY(rn.session.currentFile().isEmpty() && rn.session.recentDocuments.paths().isEmpty());
        QCOMPARE(read(u"../DSK.BTR/DeskDokNP.txt"_s), "saved"_ba);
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
