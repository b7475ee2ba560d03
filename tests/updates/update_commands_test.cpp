/*
 * Runs the update commands from the user's side, against a server on this machine, with answers
 * and dialog choices laid down beforehand. Before each test a new server offers version 7.6 to a
 * running 7.5.455, and commands_ is built from the places, services and window prepared for it. A
 * test scripts the prompter and the next dialog first, then calls a command, and then looks at the
 * questions asked, the files in the temporary folder, the programs in started_ and the signals.
 * Tests that change places_ build a new UpdateCommands afterwards.
 */
#include "harness/harness.h"
#include "harness/modal_windows.h"
#include "harness/scripted_prompter.h"
#include "harness/test_services.h"
#include "platform/files.h"
#include "toolkit/status_line.h"
#include "updates/program_copies.h"
#include "updates/test_server.h"
#include "updates/windows/needed_files.h"
#include "updates/windows/update_commands.h"
#include "updates/windows/update_dialog.h"

#include <QCheckBox>
#include <QLineEdit>
#include <QRadioButton>
#include <QSignalSpy>
#include <QWidget>

using namespace Qt::StringLiterals;

class UpdateCommandsTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<TestServer> server_;
    // The services hold the scripted prompter and the temporary folder. commands_ is built on
    // them, so they have to outlive window_; members are destroyed from the last to the first,
    // which keeps that order.
    std::unique_ptr<TestServices> around_;
    std::unique_ptr<QWidget> window_;
    // Built on window_ and never deleted here, so it must not be used once window_ is reset.
    UpdateCommands *commands_ = nullptr;
    // Stands for the saved options: the commands read it through their wishes callback and change
    // it through wishesChanged.
    StartWishes wishes_;
    UpdatePlaces places_;
    // Names without their folders, in the order in which the commands asked for a start.
    QStringList started_;

    ModalWindows windows_;

    QStringList asked() const { return around_->prompter.asked(); }

    /// In the dialog that opens next.
    void willChoose(const QString &step)
    {
        // The handler runs only when the dialog is open, after this method has returned, so it
        // holds its own copy of step. It has to be laid down before the command that opens the
        // dialog.
        windows_.expect({[step](QDialog &dialog) {
            partOf<QRadioButton>(dialog, step)->click();
            dialog.accept();
        }});
    }

private Q_SLOTS:
    void init()
    {
        server_ = std::make_unique<TestServer>();
        // Newer than the running 7.5.455 of 2025.05.08 both by number and by date, so a test that
        // changes nothing is offered an update.
        server_->publish(
            "7.6", "2026.01.12",
            {{u"VELTYRT.7.6.inf"_s, "1. Nowe stopy"}, {u"velt-setup.exe"_s, "program"}});
        server_->files[u"/news"_s] = "2026.01.12\r\nZmiana stawek\r\n";
        around_ = std::make_unique<TestServices>();
        window_ = std::make_unique<QWidget>();
        started_.clear();
        // Needs the server to be listening already, as its address contains the port it was given.
        places_ = {.server = server_->address(),
                   .news = server_->address().file(u"news"_s),
                   .newsPlainAllowed = true,
                   .running = {*readVersionNumber(u"7.5.455"), TextToDate(u"2025.05.08")},
                   .programFile = around_->folder.filePath(u"velt.exe"_s),
                   .downloads = around_->folder.path(),
                   .canInstall = true,
                   .startProgram = [this](const QString &file) {
                       started_ += QFileInfo(file).fileName();
                       return true;
                   }};
        // writeFile() gives back something that counts as true when it fails, hence the negation
        // here and in the tests below.
        QVERIFY(!writeFile(places_.programFile, "running"));
        commands_ = new UpdateCommands(around_->services, places_, window_.get());
        wishes_ = {};
        // Read at the moment of each call, so a test can change wishes_ after the commands were
        // made and they will see it.
        commands_->wishes = [this] { return wishes_; };
        connect(commands_, &UpdateCommands::wishesChanged, this,
                [this](const StartWishes &changed) { wishes_ = changed; });
    }
    // The window goes first, while the server and the services are still there. Otherwise the next
    // init() would replace both under commands that may still have a transfer running.
    void cleanup() { window_.reset(); }

    void theStartTellsNewsAndNotesAndKeepsTheAnswers()
    {
        QSignalSpy warned(commands_, &UpdateCommands::newerVersionFound);
        // Each answer is a button and the state of the boxes in the question, one digit for each
        // box. "0" turns the news off; "10" keeps the new versions and turns their notes off, as
        // the last comparison expects.
        around_->prompter.answers = {{1, u"0"_s}, {2, u"10"_s}};
        commands_->start();
        // start() returns before the transfers end, so the test waits for the questions to come.
        QTRY_COMPARE(asked().size(), 2);
        QCOMPARE(around_->prompter.questions[0].lines[0], u"Zmiana stawek"_s);
        QCOMPARE(around_->prompter.questions[1].lines[0], u"1. Nowe stopy"_s);
        QVERIFY(warned.value(0).value(0).toString().startsWith(u"1. Nowe stopy\n"));
        QCOMPARE(wishes_, StartWishes({.news = false, .newVersions = true, .notes = false}));
    }

    /// A box would take the keyboard from him, and his options may have changed by then.
    void whoWorksInAnotherWindowIsToldWhenHeIsBack()
    {
        window_->show();
        QWidget calculator;
        calculator.show();
        calculator.activateWindow();
        QVERIFY(QTest::qWaitForWindowActive(&calculator));
        QSignalSpy seen(commands_, &UpdateCommands::internetSeen);
        commands_->start();
        // This signal shows that the server has been reached. Without waiting for it, the empty
        // list of questions below would prove nothing.
        QTRY_COMPARE(seen.size(), 1);
        QCOMPARE(asked(), QStringList());
        // Changed while the questions are held back. Only the one about the new version may
        // follow, so the wishes have to be read again when the window is active, not taken from
        // the time of start().
        wishes_.news = false;
        window_->activateWindow();
        QTRY_COMPARE(asked().size(), 1);
        QVERIFY(asked()[0].contains(u"Dostępna jest nowa wersja programu"));
        // Fails if the answer to the question writes back the wishes as they were before the
        // change.
        QVERIFY(!wishes_.news);
    }

    void aWindowThatClosesDoesNotWaitForTheServer()
    {
        server_->fault = TestServer::Silent;
        commands_->start();
        // Gives the request time to leave, so that the window closes in the middle of a transfer.
        QTest::qWait(50);
        QElapsedTimer clock;
        clock.start();
        // Takes the commands along while the server still owes them an answer. The later reset in
        // cleanup() then finds an empty pointer, which does nothing.
        window_.reset();
        QVERIFY2(clock.elapsed() < 3000, qPrintable(QString::number(clock.elapsed())));
    }

    void neededFilesComeWholeAndLeaveAChangedTable()
    {
        // Each call puts both files on the server again and signs a new list, so it also brings
        // back a file that was removed in between.
        const auto publish = [&](const QByteArray &offices, const QByteArray &date = "2024.05.17") {
            server_->publishFolder(u"/BTW"_s, {{u"EWDUS.TBS"_s, offices}, {u"a.bmp"_s, "BM"}},
                                   date);
        };
        const NeededFiles files{.serverFolder = u"BTW"_s,
                                .localFolder = around_->folder.filePath(u"TW.BTR"_s),
                                .names = {u"EWDUS.TBS"_s, u"a.bmp"_s},
                                .caption = {},
                                .question = u"Czy pobrać ?"_s,
                                .present = u" są już pliki."_s};
        const QString table = files.localFolder + u"/EWDUS.TBS"_s;
        // The result has three values: true when the files were fetched, false when they are
        // missing or the transfer failed, and empty when the user declines but files from before
        // can be used.
        const auto fetch = [&](int answer) {
            around_->prompter.answers = {{answer, {}}};
            return fetchNeeded(files, around_->services, window_.get(), server_->address());
        };
        publish("pierwszy");
        QCOMPARE(fetch(2), false); // refused
        QCOMPARE(fetch(1), true);
        QCOMPARE(readFile(table).bytes, "pierwszy"_ba);
        QCOMPARE(fetch(2), std::optional<bool>()); // those that are there do

        // From here the table counts as changed by the user, as its content no longer is what was
        // fetched.
        QVERIFY(!writeFile(table, "zmieniony"));
        publish("drugi");
        // The signed list still names a.bmp. One missing file makes the whole transfer fail, and
        // the table stays as it was although its own new content was there to fetch.
        server_->files.remove(u"/BTW/a.bmp"_s);
        QCOMPARE(fetch(1), false);
        QCOMPARE(readFile(table).bytes, "zmieniony"_ba);
        publish("drugi");
        QCOMPARE(fetch(1), true);
        QCOMPARE(readFile(table).bytes, "drugi"_ba);
        // Exactly one copy: the successful transfer set the changed table aside before replacing
        // it, and the failed one left none behind.
        const QStringList copies = QDir(files.localFolder).entryList({u"EWDUS_*"_s}, QDir::Files);
        QCOMPARE(copies.size(), 1);
        QCOMPARE(readFile(files.localFolder + u'/' + copies.front()).bytes, "zmieniony"_ba);

        // The signature is good, but the list is dated 2019.05.17 after one of 2024.05.17, and it
        // is refused without touching the table.
        publish("urzędy z 2019 roku", "2019.05.17");
        QCOMPARE(fetch(1), false);
        QCOMPARE(readFile(table).bytes, "drugi"_ba);
    }

    void aNewVersionIsFetchedCheckedAndOffered()
    {
        // The first answer agrees to the download, the second declines the installation that is
        // offered after it.
        around_->prompter.answers = {{1, {}}, {2, {}}};
        willChoose(u"RBInstall"_s);
        commands_->TMICheckVersionNowClick();
        QCOMPARE(readFile(around_->folder.filePath(u"velt-setup.exe"_s)).bytes, "program"_ba);
        QVERIFY(asked().last().contains(u"Czy zainstalować pobraną wersję programu ?"));
        // The running program is copied only when an installation goes ahead. Here it was
        // declined, so there is no copy.
        QVERIFY(!commands_->hasSavedVersions());
    }

    void aNewVersionWithoutItsNotesIsOfferedToo()
    {
        // The signed list still names the notes, so only their transfer fails and the version
        // itself stays valid.
        server_->files.remove(u"/VELTYRT.7.6.inf"_s);
        const auto isOffered = [&](int question) {
            // value() gives an empty Question when none has been asked yet, so QTRY_VERIFY can ask
            // again and again while start() is still working.
            const Question asked = around_->prompter.questions.value(question);
            return asked.caption.startsWith(u"Dostępna jest nowa wersja programu") &&
                   asked.lines.value(1).endsWith(u"/VELTYRT.7.6.inf");
        };
        commands_->TMICheckVersionNowClick();
        QVERIFY(isOffered(0));
        // With the news off, the question about the version is the only one start() adds, and so
        // it has the index 1.
        wishes_.news = false;
        commands_->start();
        QTRY_VERIFY(isOffered(1));
    }

    void nothingGoesFurtherThanWasChosen_data()
    {
        QTest::addColumn<QString>("step");
        QTest::addColumn<QString>("told");
        QTest::addColumn<bool>("isFetched");
        // The check only tells the number. The next row also saves the file, and in both cases
        // nothing may be started.
        QTest::newRow("check") << u"RBCheck"_s << u"Do pobrania wersja programu: 7.6"_s << false;
        QTest::newRow("fetch") << u"RBDownload"_s << u"została pobrana i zapisana w folderze"_s
                               << true;
    }
    void nothingGoesFurtherThanWasChosen()
    {
        QFETCH(QString, step);
        QFETCH(QString, told);
        willChoose(step);
        commands_->TMIDownloadAktVerClick();
        QVERIFY2(asked().last().contains(told), qPrintable(asked().last()));
        QTEST(CheckFileExists(around_->folder.filePath(u"velt-setup.exe"_s)), "isFetched");
        QCOMPARE(started_, QStringList());
    }

    void copiesAndDownloadsGoWhereTheUserWants()
    {
        UpdateChoices choices{.downloads = around_->folder.filePath(u"brak"_s),
                              .removesDownload = true,
                              .copies = around_->folder.filePath(u"kopie"_s)};
        _RParUpd dialog(choices, around_->services, window_.get());
        // Shown without exec(), so that accept() returns here and isVisible() tells whether the
        // dialog agreed to close.
        dialog.show();
        const QList<QCheckBox *> mayCreate = dialog.findChildren<QCheckBox *>(u"mayCreate"_s);
        // The folder "brak" doesn't exist and may not be created now, so accept() has to leave the
        // dialog open and name the folder in its status line.
        mayCreate[0]->setChecked(false);
        dialog.accept();
        QVERIFY(dialog.isVisible());
        QVERIFY(dialog.findChild<_TKomLineGOX *>()->text().contains(u"Nie znaleziono foldera: "));
        mayCreate[0]->setChecked(true);
        dialog.accept();
        QVERIFY(!dialog.isVisible());
        // Both folders are made on acceptance, the one for the copies too, whose box the test
        // never touched.
        QVERIFY(QDir(choices.downloads).exists() && QDir(choices.copies).exists());
    }

    void anInstalledDownloadIsRemovedAtTheNextStart()
    {
        windows_.expect({[this](QDialog &dialog) {
            // Chooses that the download be removed once it is installed.
            partOf<QCheckBox>(dialog, u"CBDownload2"_s)->click();
            partOf<QLineEdit>(dialog, u"copies"_s)->setText(around_->folder.filePath(u"kopie"_s));
            dialog.accept();
        }});
        around_->prompter.answers = {{1, {}}};
        commands_->TMIDownloadAktVerClick();
        QCOMPARE(started_.size(), 1);
        const QString setup = around_->folder.filePath(u"velt-setup.exe"_s);
        const auto isThereAfterStart = [&] {
            // Making the object is what counts as a start: the removal of an old download happens
            // in its constructor. The choices made in the dialog must have been kept for this new
            // object.
            const UpdateCommands next(around_->services, places_, window_.get());
            return next.hasSavedVersions() && CheckFileExists(setup);
        };
        QVERIFY(isThereAfterStart()); // the installation was cancelled
        // The date of the published version: to the next object the program now looks as if the
        // installation had succeeded.
        places_.running.date = TextToDate(u"2026.01.12");
        // While it runs, it can be removed as little as a folder that isn't empty.
        QVERIFY(QFile::rename(setup, setup + u".x"_s) && QDir().mkpath(setup + u"/a"_s));
        // The removal fails here, as a folder with content stands in the place of the file. The
        // wish to remove it must survive that, so that the following start can do it.
        const UpdateCommands startedBySetup(around_->services, places_, window_.get());
        QVERIFY(QDir(setup).removeRecursively() && QFile::rename(setup + u".x"_s, setup));
        QVERIFY(!isThereAfterStart());
    }

    void anotherProgramStartsOnlyWhenThisOneMayEnd()
    {
        QSignalSpy ended(commands_, &UpdateCommands::endRequested);
        bool mayEnd = false;
        // Asked before another program is started. While it says no, neither the start nor
        // endRequested may happen.
        commands_->mayEnd = [&] { return mayEnd; };
        const auto download = [&] {
            around_->prompter.answers = {{1, {}}};
            // Answers and dialog choices are used up by each run, so both are laid down again.
            willChoose(u"RBInstall"_s);
            commands_->TMIDownloadAktVerClick();
        };
        download();
        QCOMPARE(started_, QStringList());
        QCOMPARE(ended.size(), 0);
        mayEnd = true;
        download();
        QCOMPARE(started_, QStringList{u"velt-setup.exe"_s});
        QCOMPARE(ended.size(), 1);
    }

    /// No command may end in silence.
    void withoutAProgramForThisComputerThatIsTold()
    {
        places_.canInstall = false;
        // A new object, as places_ was changed after init() had made commands_.
        UpdateCommands commands(around_->services, places_, window_.get());
        commands.TMIDownloadAktVerClick();
        QVERIFY2(asked().value(0).contains(u"nie ma programu instalacyjnego dla tego komputera"),
                 qPrintable(asked().value(0)));
        around_->prompter.answers = {{2, {}}}; // "Zamknij", as there is no page to open
        commands.TMICheckVersionNowClick();
        // The buttons are one text divided by "|", and answers count them from 1, so the 2 above
        // is "Zamknij".
        QCOMPARE(around_->prompter.questions.last().buttons,
                 u"Pobierz aktualną wersję programu|Zamknij"_s);
    }

    void withoutInternetThatIsTold()
    {
        // Names under ".invalid" are reserved and never resolve, so the transfer fails on every
        // network.
        places_.server.folder = QUrl(u"http://velt.invalid/"_s);
        UpdateCommands commands(around_->services, places_, window_.get());
        QSignalSpy seen(&commands, &UpdateCommands::internetSeen);
        commands.TMICheckVersionNowClick();
        QVERIFY2(asked().last().contains(u"Brak dostępu do sieci internet !!!"),
                 qPrintable(asked().last()));
        QCOMPARE(seen.value(0).value(0), QVariant(false));
    }

    void whatCannotRunIsToldAndTheProgramStays()
    {
        places_.startProgram = [](const QString &) { return false; };
        UpdateCommands commands(around_->services, places_, window_.get());
        QSignalSpy ended(&commands, &UpdateCommands::endRequested);
        around_->prompter.answers = {{1, {}}};
        willChoose(u"RBInstall"_s);
        commands.TMIDownloadAktVerClick();
        QVERIFY2(asked().last().contains(u"nie została zainstalowana !"),
                 qPrintable(asked().last()));
        QCOMPARE(ended.size(), 0);
        // The copy of the running program is made before the start is tried, and it stays when the
        // start fails.
        QVERIFY(commands.hasSavedVersions());
    }

    /// A question waits between the check of the download and its start.
    void whatWasReplacedInTheMeantimeIsNotStarted()
    {
        // Used as the moment between check and start: the file is overwritten, and as writeFile()
        // gives nothing on success, the answer is yes. "another" is as long as "program", so only
        // the hash can tell them apart.
        commands_->mayEnd = [&] {
            return !writeFile(around_->folder.filePath(u"velt-setup.exe"_s), "another");
        };
        around_->prompter.answers = {{1, {}}};
        willChoose(u"RBInstall"_s);
        commands_->TMIDownloadAktVerClick();
        QCOMPARE(started_, QStringList());
        QVERIFY2(asked().last().contains(u"jest niekompletny lub zmieniony"),
                 qPrintable(asked().last()));
    }

    void aVersionThatDoesNotStartLeavesTheOneThatRuns()
    {
        // Saves the content "running" as version 7.4. The file then gets other content, so the
        // test can see which of the two is in place.
        QVERIFY(!keepProgram(places_.programFile, savedVersionsFolder(places_.programFile),
                             u"7.4"_s, around_->calendar)
                     .problem);
        QVERIFY(!writeFile(places_.programFile, "this one"));
        bool starts = false;
        // Takes starts by reference, so the same object first fails and later succeeds.
        places_.startProgram = [&](const QString &) { return starts; };
        UpdateCommands commands(around_->services, places_, window_.get());
        QSignalSpy ended(&commands, &UpdateCommands::endRequested);
        const auto restore = [&] {
            ModalWindows windows;
            // Accepts the list of versions as it opens, with what is selected there by itself.
            windows.expect({[](QDialog &list) { list.accept(); }});
            around_->prompter.answers = {{1, {}}};
            commands.RestorePreviousVersion();
        };
        restore();
        // The program was exchanged for the attempt, or never touched; either way the one that
        // runs must be there afterwards.
        QCOMPARE(readFile(places_.programFile).bytes, "this one"_ba);
        QCOMPARE(ended.size(), 0);
        QVERIFY2(asked().last().contains(u"nie można go uruchomić"), qPrintable(asked().last()));
        starts = true;
        restore();
        QCOMPARE(readFile(places_.programFile).bytes, "running"_ba);
        QCOMPARE(ended.size(), 1);
    }

    void failuresAreTold()
    {
        // One space more than was signed, so the signature no longer fits the list.
        server_->files[u"/VELTYRT.ver"_s] += ' ';
        commands_->TMICheckVersionNowClick();
        QVERIFY(asked().last().contains(u"Wykaz plików nie ma poprawnego podpisu"));
        // 7.5 is lower than the running 7.5.455, so both commands must say that the program is up
        // to date, even with the installation chosen.
        server_->publish("7.5", "2024.01.12", {});
        for (const auto command :
             {&UpdateCommands::TMIDownloadAktVerClick, &UpdateCommands::TMICheckVersionNowClick}) {
            willChoose(u"RBInstall"_s);
            (commands_->*command)();
            QVERIFY(asked().last().contains(u"jest aktualna !"));
        }
    }
};

ADD_TESTS(UpdateCommandsTest)
#include "update_commands_test.moc"
