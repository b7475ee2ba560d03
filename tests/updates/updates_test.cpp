/*
 * Tests the updates below the windows: version numbers, the signed list, transfers, saved copies
 * of the program and the news. Each test gets a new server and an empty folder. The usual path is
 * check(), which gives the list, and then notes() or saveSetup() with that list; failures come
 * back as a state and a message. For the test of a slow name server, the program's own
 * getaddrinfo() stands before the system's.
 */
#include "harness/harness.h"
#include "updates/news.h"
#include "updates/program_copies.h"
#include "updates/program_updates.h"
#include "updates/test_server.h"

#include <QDir>
#include <QElapsedTimer>
#include <QNetworkProxy>
#include <QTemporaryDir>

#ifdef Q_OS_UNIX
#include <dlfcn.h>
#include <netdb.h>
#endif

using namespace Qt::StringLiterals;

#ifdef Q_OS_UNIX
static constexpr char slowName[] = "slow.invalid";
// Long enough that a transfer which waits for the lookup clearly misses the limit of half this
// time.
static constexpr int slowSeconds = 5;

/// Stands before the system's, and lets one name take its time.
extern "C" int getaddrinfo(const char *name, const char *service, const addrinfo *hints,
                           addrinfo **found)
{
    // The name may be null when only a service is looked up.
    if (name && qstrcmp(name, slowName) == 0) {
        // Holds up only the thread that does the lookup. Afterwards the name fails as it would
        // with a name server that doesn't answer for now.
        QThread::sleep(slowSeconds);
        return EAI_AGAIN;
    }
    // RTLD_NEXT finds the next definition after this one, the system's; a plain call by name would
    // come back here without end. Being static, it is looked up once.
    static const auto system =
        reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return system(name, service, hints, found);
}
#endif

// What the server's versions are measured against: a higher number is newer, and with the same
// number a later date is.
static RunningVersion running()
{
    return {*readVersionNumber(u"7.5.455"), TextToDate(u"2025.05.08")};
}

class UpdatesTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<TestServer> server_;
    std::unique_ptr<QTemporaryDir> folder_;

    // Made anew for each call, so nothing is remembered between check() and what follows except
    // the list that is passed on.
    ProgramUpdates updates() const { return {server_->address(), running()}; }
    QByteArray written(const QString &name) const
    {
        return readFile(folder_->filePath(name)).bytes;
    }

private Q_SLOTS:
    void init()
    {
        server_ = std::make_unique<TestServer>();
        folder_ = std::make_unique<QTemporaryDir>();
    }

    void versionsAreComparedAsNumbers()
    {
        // As text, "7.10" would come before "7.6". The parts are compared as numbers, and a
        // version with more parts follows the one it begins with.
        const QStringList inOrder{u"7.5"_s, u"7.5.455"_s, u"7.6"_s, u"7.10"_s, u"8.0.0.1"_s};
        for (qsizetype i = 1; i < inOrder.size(); ++i)
            QVERIFY2(readVersionNumber(inOrder[i - 1]) < readVersionNumber(inOrder[i]),
                     qPrintable(inOrder[i]));
        // Refused are a single number, a letter, text after the number, five parts, an empty part
        // and a minus sign.
        for (const QStringView text : {u"7", u"7.x", u"7.5 (2025)", u"1.2.3.4.5", u"7..5", u"-7.5"})
            QVERIFY2(!readVersionNumber(text), qPrintable(text.toString()));
    }

    void onlyNewerVersionsAreOffered_data()
    {
        QTest::addColumn<QByteArray>("version");
        QTest::addColumn<QByteArray>("date");
        QTest::addColumn<bool>("isNewer");
        QTest::newRow("newer") << "7.6"_ba
                               << "2026.01.12"_ba << true;
        // The number is equal, so the date decides: 2025.06.01 is later than 2025.05.08.
        QTest::newRow("the same version, built anew") << "7.5.455"_ba
                                                      << "2025.06.01"_ba << true;
        QTest::newRow("this one") << "7.5.455"_ba
                                  << "2025.05.08"_ba << false;
        // The number goes before the date, so a later date doesn't make 7.4 newer than 7.5.455.
        QTest::newRow("an older one with a later date") << "7.4"_ba
                                                        << "2026.01.12"_ba << false;
    }
    void onlyNewerVersionsAreOffered()
    {
        QFETCH(QByteArray, version);
        QFETCH(QByteArray, date);
        server_->publish(version, date, {});
        const ProgramUpdates::Check check = updates().check();
        // A check succeeds when the list was read and its signature fits, even if the version
        // isn't newer; isNewer is a separate answer.
        QVERIFY2(check, qPrintable(check.transfer.message));
        QTEST(check.isNewer, "isNewer");
    }

    void historyBeginsWithTheNewestVersion()
    {
        // Sorted as text, 7.9 would come before 7.10. The bytes BF F3 B3 are one letter each in
        // the Polish single-byte code, and both kinds of line ends must go.
        server_->publish("7.10", "2026.01.12",
                         {{u"VELTYRT.7.9.inf"_s, "nine\r\n"},
                          {u"VELTYRT.7.10.inf"_s, "ten: \xBF\xF3\xB3w\r\n"}, // "żółw"
                          {u"VELTYRT.7.5.inf"_s, "five\n"}});
        const ProgramUpdates::Check check = updates().check();
        // Only the notes of the version in the list, while history() puts together those of all
        // versions, the newest first.
        QCOMPARE(updates().notes(check.list).lines, QStringList{u"ten: żółw"_s});
        QCOMPARE(updates().history().lines, QStringList({u"ten: żółw"_s, u"nine"_s, u"five"_s}));
    }

    void whatWasAlteredIsRefused_data()
    {
        QTest::addColumn<QString>("file");
        QTest::newRow("the list") << u"/VELTYRT.ver"_s;
        QTest::newRow("its signature") << u"/VELTYRT.ver.sig"_s;
        QTest::newRow("the program") << u"/velt-setup.exe"_s;
    }
    void whatWasAlteredIsRefused()
    {
        QFETCH(QString, file);
        server_->publish("7.6", "2026.01.12", {{u"velt-setup.exe"_s, "program"}});
        const QString target = folder_->filePath(u"setup.exe"_s);
        QVERIFY(!writeFile(target, "what was there"));
        // An altered list or signature already fails in check(), an altered program only in
        // saveSetup(). The lambda gives the result of whichever step failed.
        const auto fetch = [&] {
            const ProgramUpdates::Check check = updates().check();
            return check ? updates().saveSetup(check.list, target) : check.transfer;
        };
        QByteArray &content = server_->files[file];
        // Always a real change, and of the same length. In the signature it leaves a valid Base64
        // character, so the text can still be decoded and only the check of the signature can
        // refuse it.
        content[0] = content[0] == 'A' ? 'B' : 'A';
        const TransferResult refused = fetch();
        QCOMPARE(refused.state, TransferState::Damaged);
        QVERIFY(!refused.message.isEmpty());
        // A refused file must not touch the target, and the count of files shows that no partial
        // one was left beside it.
        QCOMPARE(written(u"setup.exe"_s), "what was there"_ba);
        QCOMPARE(QDir(folder_->path()).entryList(QDir::Files).size(), 1);

        // Puts back all three, whichever was altered, to show that the alteration alone was the
        // reason.
        server_->publish("7.6", "2026.01.12", {{u"velt-setup.exe"_s, "program"}});
        QVERIFY(fetch());
        QCOMPARE(written(u"setup.exe"_s), "program"_ba);
    }

    void faultsOfServersEndInTheirState_data()
    {
        QTest::addColumn<int>("fault");
        QTest::addColumn<int>("state");
        QTest::newRow("cut short") << int(TestServer::CutShort) << int(TransferState::Damaged);
        QTest::newRow("without an end") << int(TestServer::NoEnd) << int(TransferState::Damaged);
        QTest::newRow("silent") << int(TestServer::Silent) << int(TransferState::NoConnection);
        QTest::newRow("sent to a file of this machine")
            << int(TestServer::SentElsewhere) << int(TransferState::NoConnection);
        // No fault is set and no file is put on the server, so it answers with 404.
        QTest::newRow("not there") << int(TestServer::None) << int(TransferState::NoFile);
    }
    void faultsOfServersEndInTheirState()
    {
        QFETCH(int, fault);
        server_->fault = TestServer::Fault(fault);
        if (server_->fault != TestServer::None)
            server_->files[u"/a"_s] = "some text";
        // The server speaks plain HTTP, which a Downloader refuses unless it is made with true.
        Downloader downloader(true);
        if (server_->fault == TestServer::Silent)
            downloader.patience = 1;
        // The limit is 1 MiB. The server without an end sends 8 MiB and goes over it, and nothing
        // of what came before may be handed out.
        const TransferResult result = downloader.read(server_->address().file(u"a"_s), 1 << 20);
        QTEST(int(result.state), "state");
        QVERIFY(result.bytes.isEmpty());
    }

    void plainConnectionsAreRefusedAndTransfersCanBeStopped()
    {
        server_->files[u"/a"_s] = "text";
        const QUrl url = server_->address().file(u"a"_s);
        // Refused for the plain connection alone: the last line reads the same address with true.
        QCOMPARE(Downloader().read(url, 100).state, TransferState::Refused);
        // The transfer goes on as long as this function returns true, so here it stops at the
        // first call.
        const auto stop = [](qint64, qint64) { return false; };
        QCOMPARE(Downloader(true).read(url, 100, stop).state, TransferState::Stopped);
        QCOMPARE(Downloader(true).read(url, 100).bytes, "text"_ba);
    }

#ifdef Q_OS_UNIX
    void stoppingDoesNotWaitForTheNameServer()
    {
        QElapsedTimer clock;
        clock.start();
        const TransferResult result =
            Downloader(true).read(QUrl(u"http://%1/a"_s.arg(QLatin1StringView(slowName))), 100,
                                  [&](qint64, qint64) { return clock.elapsed() < 200; });
        QCOMPARE(result.state, TransferState::Stopped);
        // The limit is 2.5 seconds; a transfer that waited for the lookup would need 5.
        QVERIFY2(clock.elapsed() < 1000 * slowSeconds / 2,
                 qPrintable(QString::number(clock.elapsed())));
    }
#endif

    void theWayLeadsThroughTheProxyOfTheSystem()
    {
        struct Factory : QNetworkProxyFactory {
            explicit Factory(const QUrl &url)
                : proxy(QNetworkProxy::HttpProxy, url.host(), quint16(url.port()))
            {
            }
            // Sends each request to the test server, whatever its address is.
            QList<QNetworkProxy> queryProxy(const QNetworkProxyQuery &) override { return {proxy}; }
            QNetworkProxy proxy;
        };
        const QUrl url(u"http://velt.invalid/news"_s);
        server_->files[url.toString()] = "z sieci";
        QNetworkProxyFactory::setApplicationProxyFactory(new Factory(server_->address().folder));
        const TransferResult result = Downloader(true).read(url, 100);
        // Put back before the comparison, because a failed QCOMPARE leaves the method at once and
        // the later tests would still go through this proxy. It also ends the use of the Factory,
        // which Qt owns since the call above.
        QNetworkProxyFactory::setUseSystemConfiguration(true);
        QCOMPARE(result.bytes, "z sieci"_ba);
    }

    void listsWithDangerousLinesAreRefused()
    {
        const QByteArray start = "7.6\n2026.01.12\n\n";
        const QByteArray hash(64, 'a');
        QVERIFY(readServerList(start + "a.inf|3|" + hash + "|\n"));
        // Each line breaks one rule: a path that leads upwards, a backslash, a leading dot, a
        // negative size, a hash that is too short, and no "|" at the end.
        for (const QByteArray &line : {"../a.exe|3|"_ba + hash + "|", "a\\b|3|"_ba + hash + "|",
                                       ".profile|3|"_ba + hash + "|", "a.inf|-3|"_ba + hash + "|",
                                       "a.inf|3|abc|"_ba, "a.inf|3|"_ba + hash})
            QVERIFY2(!readServerList(start + line), line.constData());
    }

    void anEarlierVersionComesBack()
    {
        const QString program = folder_->filePath(u"velt.exe"_s);
        QVERIFY(!writeFile(program, "version 7.5"));
        const QString copies = savedVersionsFolder(program);
        const KeptCopy copy = keepProgram(program, copies, u"7.5.455"_s, SystemCalendar());
        QVERIFY(!copy.problem);
        // Replaces the program with a copy of itself, which must work as well.
        QVERIFY(replaceProgram(copy.file, program));
        QVERIFY(!writeFile(program, "version 7.6"));

        const std::vector<SavedVersion> kept = savedVersions(program, copies);
        QCOMPARE(kept.size(), 1u);
        QCOMPARE(kept[0].versionText, u"7.5.455"_s);
        // The program in place is set aside as "velt.exe.old" and not deleted, so 7.6 could still
        // be brought back until removeReplacedProgram().
        QVERIFY(replaceProgram(kept[0].file, program));
        QCOMPARE(written(u"velt.exe"_s), "version 7.5"_ba);
        QCOMPARE(written(u"velt.exe.old"_s), "version 7.6"_ba);
        removeReplacedProgram(program);

        // Changed after savedVersions() had listed it, so replaceProgram() itself has to notice
        // that the copy is no longer what was saved.
        QVERIFY(!writeFile(kept[0].file, "version 7"));
        for (const QString &unusable : {kept[0].file, folder_->filePath(u"missing.exe"_s)})
            QVERIFY2(!replaceProgram(unusable, program), qPrintable(unusable));
        QCOMPARE(written(u"velt.exe"_s), "version 7.5"_ba);
        // Failed attempts leave nothing behind, not even a program that was set aside.
        QCOMPARE(QDir(folder_->path()).entryList(QDir::Files), QStringList{u"velt.exe"_s});
    }

    void newsAreForThoseWhoWantThem_data()
    {
        QTest::addColumn<QByteArray>("text");
        QTest::addColumn<bool>("wanted");
        QTest::addColumn<QString>("shown"); ///< caption and lines; empty when it stays unseen
        // A caption that is missing leaves an empty first part, hence the "/" at the beginning.
        QTest::newRow("dated") << "2026.01.12\r\nNowe stopy\r\n"_ba << true << u"/Nowe stopy"_s;
        // 2024.01.12 lies before the program's own date, 2025.05.08, so the news is not shown
        // although it is wanted.
        QTest::newRow("older than the program")
            << "2024.01.12\r\nStare\r\n"_ba << true << QString();
        QTest::newRow("unwanted") << "2026.01.12\r\nNowe stopy\r\n"_ba << false << QString();
        // Dollar signs in the place of the date show the news even to those who don't want any.
        QTest::newRow("for everyone")
            << "TITLE:Uwaga\r\n$$$$.$$.$$\r\nWa\xBFne\r\n"_ba << false << u"Uwaga/Ważne"_s;
        // The first line is no date, so it stays part of the text.
        QTest::newRow("without a date") << "Tekst\nDalej"_ba << true << u"/Tekst/Dalej"_s;
        QTest::newRow("empty") << ""_ba << true << QString();
    }
    void newsAreForThoseWhoWantThem()
    {
        QFETCH(QByteArray, text);
        QFETCH(bool, wanted);
        const News news = readNews(text);
        const QString shown = news.isShown(wanted, running().date)
                                  ? (QStringList{news.caption} + news.lines).join(u'/')
                                  : QString();
        QTEST(shown, "shown");
    }
};

ADD_TESTS(UpdatesTest)
#include "updates_test.moc"
