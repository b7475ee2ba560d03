#include "harness/harness.h"
#include "platform/backup_copy.h"

#include <QDir>
#include <QFileInfo>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

namespace
{

class LastOfMay : public Calendar
{
public:
    QDateTime now() const override { return {QDate(2024, 5, 31), QTime(14, 5, 1)}; }
    bool isWorkDay(DateRec) const override { return true; }
};

} // namespace

class BackupCopyTest : public QObject
{
    Q_OBJECT

    QTemporaryDir folder_;
    const LastOfMay calendar_;

private Q_SLOTS:
    void namesTellVersionAndTime_data()
    {
        QTest::addColumn<QString>("file");
        QTest::addColumn<QString>("tag");
        QTest::addColumn<QString>("copy");
        QTest::newRow("plain") << u"velt.ini"_s << u" "_s << u"velt_20240531_140501.ini"_s;
        QTest::newRow("version") << u"velt.ini"_s << u" 7_01"_s
                                 << u"velt_Ver7_01_20240531_140501.ini"_s;
        QTest::newRow("no extension") << u"velt"_s << QString() << u"velt_20240531_140501"_s;
        QTest::newRow("points in the name")
            << u"velt.7.exe"_s << QString() << u"velt.7_20240531_140501.exe"_s;
    }
    void namesTellVersionAndTime()
    {
        QFETCH(QString, file);
        QFETCH(QString, tag);
        QFETCH(QString, copy);
        QVERIFY(!writeFile(folder_.filePath(file), "first"));
        QVERIFY(BackupCopy(folder_.filePath(file), folder_.path(), tag, calendar_));
        QVERIFY(!writeFile(folder_.filePath(file), "second"));
        const BackupResult result =
            BackupCopy(folder_.filePath(file), folder_.path() + u'/', tag, calendar_);
        QVERIFY(result);
        QCOMPARE(result.newName, folder_.filePath(copy));
        QCOMPARE(readFile(result.newName).bytes, "second");
    }

    void aProgramStaysAProgram()
    {
        const QString program = folder_.filePath(u"program.exe"_s);
        QVERIFY(!writeFile(program, "#!"));
        QVERIFY(
            QFile::setPermissions(program, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner));
        QVERIFY(
            QFileInfo(BackupCopy(program, folder_.path(), {}, calendar_).newName).isExecutable());
    }

    void failuresAreTold()
    {
        const BackupResult noFile =
            BackupCopy(folder_.filePath(u"none"_s), folder_.path(), {}, calendar_);
        QVERIFY(!noFile);
        QCOMPARE(noFile.newName, QString());
        const QString file = folder_.filePath(u"some"_s);
        QVERIFY(!writeFile(file, "x"));
        QVERIFY(!BackupCopy(file, folder_.filePath(u"no such folder"_s), {}, calendar_));
    }
};

ADD_TESTS(BackupCopyTest)
#include "backup_copy_test.moc"
