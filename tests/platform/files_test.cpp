#include "harness/harness.h"
#include "platform/files.h"
#include "platform/folders.h"

#include <QDir>
#include <QTemporaryDir>
#include <QThread>

#include <thread>

#ifdef Q_OS_UNIX
#include <cerrno>
#include <csignal>
#include <sys/resource.h>
#endif

using namespace Qt::StringLiterals;

#ifdef Q_OS_LINUX
/// Stands in for the system's function in this program.
static bool refusesToKeep = false;
extern "C" int fsync(int)
{
    errno = EDQUOT;
    return refusesToKeep ? -1 : 0;
}
#endif

class FilesTest : public QObject
{
    Q_OBJECT

    QTemporaryDir folder_;
    QString path(const QString &name) const { return folder_.filePath(name); }

private Q_SLOTS:
    void tellsWhatWentWrong_data()
    {
        QTest::addColumn<int>("code");
        QTest::addColumn<QString>("message");
        QTest::newRow("none") << 0 << QString();
        QTest::newRow("with the name") << 3 << u"Nie znaleziono katalogu: stawki.tbs"_s;
        QTest::newRow("without it") << 4 << u"Za dużo otwartych plików !"_s;
        QTest::newRow("right after the mark") << 5 << u"Błędne atrybuty pliku/ów !stawki.tbs"_s;
        QTest::newRow("unknown") << 32 << u" Błąd nr: 32\nstawki.tbs"_s;
    }
    void tellsWhatWentWrong()
    {
        QFETCH(int, code);
        QTEST((FileProblem{code, u"stawki.tbs"_s}.message()), "message");
    }

    void writesWholeFilesAndReadsThemWhateverTheirCase()
    {
        QVERIFY(!writeFile(path(u"Stawki.tbs"_s), "stara"));
        QVERIFY(!writeFile(path(u"STAWKI.TBS"_s), "nowa\r\n"));
        QCOMPARE(QDir(folder_.path()).entryList(QDir::Files), QStringList(u"Stawki.tbs"_s));

        const FileContent content = readFile(path(u"stawki.TBS"_s));
        QVERIFY(!content.problem);
        QCOMPARE(content.bytes, "nowa\r\n");
        QCOMPARE(FileByteSize(path(u"stawki.tbs"_s)), 6);
    }

    void findsFoldersWhateverTheirCase()
    {
        QVERIFY(!MakeDir(folder_.path(), u"GLOB.BTR"_s));
        QVERIFY(!writeFile(path(u"glob.btr/prawo.tbs"_s), "x"));
        QVERIFY(CheckFileExists(path(u"GLOB.BTR/PRAWO.TBS"_s)));
        QVERIFY(!CheckFileExists(path(u"glob.btr"_s)));
        QVERIFY(CheckFolderExists(path(u"glob.btr"_s)));
        QVERIFY(!MakeDir(folder_.path(), u"glob.btr"_s));
        QCOMPARE(QDir(folder_.path()).entryList({u"*.btr"_s}, QDir::Dirs),
                 QStringList(u"GLOB.BTR"_s));
    }

    void namesMissingFilesAndFolders()
    {
        QCOMPARE(readFile(path(u"brak.txt"_s)).problem.code, 2);
        QCOMPARE(readFile(folder_.path()).problem.code, 2);
        QCOMPARE(readFile(path(u"brak/brak.txt"_s)).problem.code, 3);
        QCOMPARE(writeFile(path(u"brak/brak.txt"_s), "x").code, 3);
        QCOMPARE(MakeDir(path(u"brak"_s), u"nowy"_s).code, 3);
        QCOMPARE(FileByteSize(path(u"brak.txt"_s)), -1);
    }

    void aFailedWriteLeavesTheFolderAsItWas()
    {
        QVERIFY(!MakeDir(folder_.path(), u"zajęte"_s));
        const QStringList before = QDir(folder_.path()).entryList();
        const FileProblem problem = writeFile(path(u"zajęte"_s), "x");
        QCOMPARE(problem.code, 19);
        QVERIFY(problem.message().startsWith(u"Błąd zapisu do pliku: "_s));
        QCOMPARE(QDir(folder_.path()).entryList(), before);
    }

    /// Windows replaces no file that is open.
    void aFileThatIsReadForAMomentIsReplaced()
    {
        const QString name = path(u"kwota.vyc"_s);
        QVERIFY(!writeFile(name, "old"));
        QFile read(name);
        QVERIFY(read.open(QIODevice::ReadOnly));
        const std::jthread reader([&] {
            QThread::msleep(200);
            read.close();
        });
        QVERIFY(!writeFile(name, "new"));
        QCOMPARE(readFile(name).bytes, "new");
    }

#ifdef Q_OS_LINUX
    /// A network drive takes the data, and refuses them when they are to be kept.
    void aDiskThatRefusesLateLeavesTheOldFile()
    {
        QVERIFY(!writeFile(path(u"kwota.vyc"_s), "old"));
        const QStringList before = QDir(folder_.path()).entryList();
        refusesToKeep = true;
        const FileProblem problem = writeFile(path(u"kwota.vyc"_s), "new");
        refusesToKeep = false;
        QCOMPARE(problem.code, 19);
        QCOMPARE(readFile(path(u"kwota.vyc"_s)).bytes, "old");
        QCOMPARE(QDir(folder_.path()).entryList(), before);
    }
#endif

#ifdef Q_OS_UNIX
    /// Colleagues who share a folder can go on saving there.
    void whatIsSavedThroughALinkKeepsItsPlaceAndItsRights()
    {
        const QString file = path(u"wspólny.vyc"_s);
        QVERIFY(!writeFile(file, "old"));
        QVERIFY(QFile::setPermissions(file, QFile::permissions(file) | QFile::WriteGroup));
        const QFile::Permissions shared = QFile::permissions(file);
        QVERIFY(QFile::link(file, path(u"skrót.vyc"_s)));
        QVERIFY(!writeFile(path(u"skrót.vyc"_s), "new"));
        QCOMPARE(readFile(file).bytes, "new");
        QCOMPARE(QFile::permissions(file), shared);
    }

    void aFullDiskLeavesTheOldFile()
    {
        QVERIFY(!writeFile(path(u"dokument.vyc"_s), "old"));

        // No file may grow, as if the disk were full.
        rlimit before;
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit none{0, before.rlim_max};
        const auto signalBefore = std::signal(SIGXFSZ, SIG_IGN);
        setrlimit(RLIMIT_FSIZE, &none);
        const FileProblem problem = writeFile(path(u"dokument.vyc"_s), "new");
        setrlimit(RLIMIT_FSIZE, &before);
        std::signal(SIGXFSZ, signalBefore);

        QCOMPARE(problem.code, 19);
        QCOMPARE(readFile(path(u"dokument.vyc"_s)).bytes, "old");
    }
#endif

    void removesFoldersButNeverThroughLinks()
    {
        QVERIFY(!MakeDir(folder_.path(), u"obce"_s));
        QVERIFY(!writeFile(path(u"obce/plik"_s), "x"));
        QVERIFY(QDir(folder_.path()).mkpath(u"stare/.ukryty/niżej"_s));
        QVERIFY(!writeFile(path(u"stare/.ukryty/plik"_s), "x"));
        QVERIFY(QFile::link(path(u"obce"_s), path(u"stare/skrót"_s)));

        QVERIFY(DeleteFolderTree(path(u"STARE/"_s), {}));
        QVERIFY(!CheckFolderExists(path(u"stare"_s)));
        QVERIFY(CheckFileExists(path(u"obce/plik"_s)));

        QVERIFY(QFile::link(path(u"obce"_s), path(u"skrót"_s)));
        QVERIFY(!DeleteFolderTree(path(u"skrót/"_s), {}));
        QVERIFY(CheckFileExists(path(u"obce/plik"_s)));
    }

    void refusesToRemoveWhatHoldsTheUsersData()
    {
        QVERIFY(QDir(folder_.path()).mkpath(u"dom/VELT/YRT_CALC.SBD"_s));
        const QString data = path(u"dom/VELT/YRT_CALC.SBD"_s);
        QVERIFY(!DeleteFolderTree(data, data));
        QVERIFY(!DeleteFolderTree(path(u"dom"_s), data));
        QVERIFY(CheckFolderExists(data));
        QVERIFY(!DeleteFolderTree(u"  "_s, data));

#ifdef Q_OS_UNIX // elsewhere the environment doesn't say where the home is
        const QByteArray home = qgetenv("HOME");
        qputenv("HOME", path(u"dom/VELT"_s).toLocal8Bit());
        const bool removed = DeleteFolderTree(path(u"dom"_s), {});
        qputenv("HOME", home);
        QVERIFY(!removed);
#endif
        QVERIFY(DeleteFolderTree(path(u"dom"_s), {}));
    }

    void fitsLongPathsAndLargeSizes()
    {
        const QString longPath =
            QDir::toNativeSeparators(u"/home/anna/VELT/YRT_CALC.SBD/DANE.BTR"_s);
        QCOMPARE(ShortenPath(longPath, 20), QDir::toNativeSeparators(u"/h/...C.SBD/DANE.BTR"_s));
        QCOMPARE(ShortenPath(longPath, 20).size(), 20);
        QCOMPARE(ShortenPath(u"C:/x"_s, 20), u"C:/x"_s);

        QCOMPARE(FitIntDivisor(2147483647), 1);
        QCOMPARE(FitIntDivisor(2147483648), 10);
        QCOMPARE(FitIntDivisor(1000000000000), 1000);
        QCOMPARE(FitIntDivisor(std::numeric_limits<qint64>::max()), 10000000000);
    }
};

ADD_TESTS(FilesTest)
#include "files_test.moc"
