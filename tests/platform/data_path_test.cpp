#include "harness/harness.h"
#include "platform/data_path.h"

#include <QDir>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class DataPathTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void buildsPathsLevelByLevel()
    {
        TPathVELT path = TPathVELT::CreateSub(u"VELT"_s);
        QCOMPARE(path.GetPath(2), QString());
        path.PopLevel();
        path.PushLevel(u"/home/anna/"_s);
        QCOMPARE(path.GetPath(1), u"/home/anna/VELT"_s);
        QCOMPARE(path.GetPath(2), u"/home/anna/VELT/*.SBD"_s);

        path.PushLevel(u"Calc"_s);
        path.PushLevel(u"Glob"_s);
        QCOMPARE(path.GetFullPath(), u"/home/anna/VELT/Calc.SBD/Glob.BTR"_s);
        path.PushLevel(u"Opis"_s);
        path.PushLevel(u"piąty"_s);
        QVERIFY(path.AllLevelsSet());
        QCOMPARE(path.GetDescName(), u"Opis"_s);
        QCOMPARE(path.GetFullPath(), u"/home/anna/VELT/Calc.SBD/Glob.BTR/Opis.DES"_s);

        path.SetLevel3(u"TW-1(5)"_s);
        QCOMPARE(path.GetFullPath(), u"/home/anna/VELT/Calc.SBD/TW-1(5).BTR"_s);
        QCOMPARE(TPathVELT::CreateFrom(path, u"Nowy"_s).GetFullPath(),
                 u"/home/anna/VELT/Calc.SBD/TW-1(5).BTR/Nowy.DES"_s);
    }

    void takesPathsApart_data()
    {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QStringList>("levels");
        QTest::addColumn<QString>("path");
        const QStringList none;
        QTest::newRow("drive") << u"c:/dane/system.sbd/zbior.btr"_s
                               << QStringList{u"c:"_s, u"system.SBD"_s, u"zbior.BTR"_s}
                               << u"c:/dane/system.SBD/zbior.BTR"_s;
        QTest::newRow("root") << u" /home/Anna/VELT/YRT_CALC.SBD/Glob.BTR/ "_s
                              << QStringList{u"/"_s, u"YRT_CALC.SBD"_s, u"Glob.BTR"_s}
                              << u"/home/Anna/VELT/YRT_CALC.SBD/Glob.BTR"_s;
        QTest::newRow("no endings")
            << u"C:/dane/inne"_s << QStringList{u"C:"_s} << u"C:/dane/inne"_s;
        QTest::newRow("no root") << u"dane/A.SBD"_s << none << QString();
        QTest::newRow("data set not last") << u"C:/DANE/ZBIOR.BTR/X"_s << none << QString();
        QTest::newRow("drive not first") << u"X C:/DANE"_s << none << QString();
        QTest::newRow("blank") << u"  "_s << none << QString();
    }
    void takesPathsApart()
    {
        QFETCH(QString, text);
        const TPathVELT path = TPathVELT::CreateParse(text);
        QStringList levels;
        for (int level = 1; !path.GetLevelName(level).isEmpty(); ++level)
            levels += path.GetLevelName(level);
        QTEST(levels, "levels");
        QTEST(path.GetFullPath(), "path");
    }

    void aRefusedTextChangesNothing()
    {
        TPathVELT path = TPathVELT::CreateParse(u"C:/VELT/A.SBD/B.BTR"_s);
        QVERIFY(!path.ParsePath(u"D:/X.SBD/Y"_s));
        QCOMPARE(path.GetFullPath(), u"C:/VELT/A.SBD/B.BTR"_s);
        QVERIFY(path.ParsePath(u"NOWY/C.SBD"_s));
        QCOMPARE(path.GetFullPath(), u"C:/NOWY/C.SBD"_s);
    }

    void findsTheFilesOfADataSet()
    {
        QTemporaryDir folder;
        const QString dataSet = folder.filePath(u"A.SBD/B.BTR"_s);
        QVERIFY(QDir().mkpath(dataSet));
        for (const char *name : {"osoby.des", "osoby.dat", "same.des"}) {
            QFile file(QDir(dataSet).filePath(QString::fromLatin1(name)));
            QVERIFY(file.open(QIODevice::WriteOnly));
        }
        TPathVELT path = TPathVELT::CreateParse(dataSet);
        QVERIFY(path.DataFileExists(u"OSOBY.DAT"_s));
        QVERIFY(path.RecordFileExists(u"OSOBY"_s));
        QVERIFY(path.DesFileExists(u"SAME"_s));
        QVERIFY(!path.RecordFileExists(u"SAME"_s));
        QVERIFY(!path.DesFileExists(QString()));
        path.PopLevel();
        QVERIFY(!path.DataFileExists(u"OSOBY.DAT"_s));
    }
};

ADD_TESTS(DataPathTest)
#include "data_path_test.moc"
