#include "harness/harness.h"
#include "platform/data_location.h"
#include "platform/files.h"

#include <QDir>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class DataLocationTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<QTemporaryDir> folder_;

    QString path(const QString &name) const { return folder_->filePath(name); }
    DataPlaces places() const { return {{}, {path(u"programs"_s)}, path(u"user/data"_s)}; }

private Q_SLOTS:
    void init() { folder_ = std::make_unique<QTemporaryDir>(); }

    void firstStartMakesAllFolders()
    {
        const DataLocation location(places());
        QCOMPARE(location.System_Path(), path(u"user/data/VELT"_s));
        for (int start = 1; start <= 2; ++start) {
            QVERIFY(!location.CreateDataSetFolders());
            const QDir dataSet(path(u"user/data/VELT/YRT_CALC.SBD"_s));
            QCOMPARE(dataSet.entryList(QDir::Dirs | QDir::NoDotAndDotDot, QDir::Name).join(u' '),
                     u"DANE.BTR DSK.BTR GLOB.BTR TW-1(2).BTR TW-1(3).BTR TW-1(4).BTR TW-1(5).BTR "
                     "TW-1(6).BTR TW-1(7).BTR TW-1.BTR TW-1_Wz.BTR TW.BTR TW_Wz.BTR"_s);
        }
        for (const QString &folder :
             {location.homeFolder(), location.DeskFolderPath(), location.tablesFolder()})
            QVERIFY(QDir(folder).exists());
    }

    void whatKilledProgramsLeaveIsRemoved()
    {
        const DataLocation location(places());
        QVERIFY(!location.CreateDataSetFolders());
        const auto left = [&](const QString &name, int secondsAgo) {
            QFile file(location.homeFolder() + u'/' + name);
            return file.open(QIODevice::WriteOnly) && file.write("x") == 1 && file.flush() &&
                   file.setFileTime(QDateTime::currentDateTime().addSecs(-secondsAgo),
                                    QFileDevice::FileModificationTime);
        };
        constexpr int yesterday = 24 * 3600;
        // People name copies in much the same way.
        for (const QString &name : {u"a.vyc.~12iu097"_s, u"a.vyc"_s, u"a.vyc.kopia1"_s})
            QVERIFY(left(name, yesterday));
        QVERIFY(left(u"b.vyc.~0000001"_s, 1)); // being written
        QVERIFY(!location.CreateDataSetFolders());
        QCOMPARE(QDir(location.homeFolder()).entryList(QDir::Files, QDir::Name).join(u' '),
                 u"a.vyc a.vyc.kopia1 b.vyc.~0000001"_s);
    }

#ifdef Q_OS_UNIX
    void onlyItsUserReadsWhatTheProgramKeeps()
    {
        const QString own = places().user;
        QVERIFY(QDir().mkpath(own));
        QVERIFY(QFile::setPermissions(own, QFile::permissions(own) | QFile::WriteGroup));
        const DataLocation location(places());
        QVERIFY(!location.CreateDataSetFolders());
        const QString desk = location.DeskFolderPath();
        const QString copy = desk + u"/DeskDok.txt"_s;
        const auto others = QFile::ReadGroup | QFile::ReadOther | QFile::ExeGroup | QFile::ExeOther;
        QCOMPARE(QFile::permissions(desk) & others, QFile::Permissions());
        // Older versions have let others in.
        QVERIFY(!writeFile(copy, "Nowak\n"));
        QVERIFY(QFile::setPermissions(copy, QFile::permissions(copy) | others));
        QVERIFY(QFile::setPermissions(desk, QFile::permissions(desk) | others));
        QVERIFY(!location.CreateDataSetFolders());
        QCOMPARE(QFile::permissions(desk) & others, QFile::Permissions());
        QCOMPARE(QFile::permissions(copy) & others, QFile::Permissions());

        // The second one of an office could keep nothing.
        DataPlaces office = places();
        office.chosen = path(u"office"_s);
        QVERIFY(QDir().mkdir(office.chosen));
        QVERIFY(QFile::setPermissions(office.chosen,
                                      QFile::permissions(office.chosen) | QFile::WriteGroup));
        const DataLocation shared(office);
        QVERIFY(!shared.CreateDataSetFolders());
        QVERIFY(QFile::permissions(shared.DeskFolderPath()) & QFile::ReadGroup);
    }
#endif

    void dataOfAnOlderVersionStayInUse()
    {
        QVERIFY(QDir().mkpath(path(u"programs/VELT"_s)));
        QCOMPARE(DataLocation(places()).System_Path(), path(u"user/data/VELT"_s));
        QVERIFY(QDir().mkpath(path(u"programs/VELT/YRT_CALC.SBD"_s)));
        QCOMPARE(DataLocation(places()).homeFolder(),
                 path(u"programs/VELT/YRT_CALC.SBD/DANE.BTR"_s));

        DataPlaces chosen = places();
        chosen.chosen = path(u"elsewhere"_s);
        QCOMPARE(DataLocation(chosen).dataSetFolder(), path(u"elsewhere/YRT_CALC.SBD"_s));
    }

#ifdef Q_OS_LINUX
    void dataThatTheUserMayNotChangeAreLeftAlone()
    {
        QVERIFY(QDir().mkpath(path(u"programs/VELT"_s)));
        // Not even an administrator can make a file there.
        QVERIFY(QFile::link(u"/proc/self"_s, path(u"programs/VELT/YRT_CALC.SBD"_s)));
        QCOMPARE(DataLocation(places()).System_Path(), path(u"user/data/VELT"_s));
    }
#endif

    void foldersThatCannotBeMadeAreNamed()
    {
        QVERIFY(QDir().mkpath(path(u"user/data"_s)));
        QFile inTheWay(path(u"user/data/VELT"_s));
        QVERIFY(inTheWay.open(QIODevice::WriteOnly));
        QCOMPARE(DataLocation(places()).CreateDataSetFolders().name, path(u"user/data/VELT"_s));
    }
};

ADD_TESTS(DataLocationTest)
#include "data_location_test.moc"
