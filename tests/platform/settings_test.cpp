#include "harness/harness.h"
#include "platform/settings.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class SettingsTest : public QObject
{
    Q_OBJECT

    QTemporaryDir folder_;
    QString file_;

private Q_SLOTS:
    void init() { file_ = folder_.filePath(QString::fromLatin1(QTest::currentTestFunction())); }

    void keepsEachKindOfValue()
    {
        TRegistryVELT registry(file_);
        const QString key = u"VELTYRT\\Opcje startowe"_s;
        QVERIFY(registry.WriteBoolValue(key, u"SystemMessage"_s, true));
        QVERIFY(registry.WriteBoolValue(key, u"Check4TBS"_s, false));
        QVERIFY(registry.WriteShortValue(key + u"\\Position"_s, u"Left"_s, -120));
        QVERIFY(
            registry.WriteStrValue(u"VELTYRT\\eTW"_s, u"ExportPath_XML"_s, u"C:\\Łódź, \"eTW\""_s));

        // The same file under another name is read afresh, as the next run of the program does.
        const QString copy = file_ + u"-copy"_s;
        QVERIFY(QFile::copy(file_, copy));
        const TRegistryVELT nextRun(copy);
        QCOMPARE(nextRun.ReadBoolValue(key, u"SystemMessage"_s), std::optional(true));
        QCOMPARE(nextRun.ReadBoolValue(key, u"Check4TBS"_s), std::optional(false));
        QCOMPARE(nextRun.ReadShortValue(u"VeltYRT\\OPCJE startowe\\position"_s, u"LEFT"_s),
                 std::optional<qint16>(-120));
        QCOMPARE(nextRun.ReadStrValue(u"VeltYRT\\eTW"_s, u"ExportPath_XML"_s),
                 std::optional(u"C:\\Łódź, \"eTW\""_s));
        QVERIFY(testFileHolds("SystemMessage=1"));
    }

    void missingAndOtherValuesAreNotThere()
    {
        TRegistryVELT registry(file_);
        const QString key = u"Formularz"_s;
        QCOMPARE(registry.ReadBoolValue(key, u"StartDir"_s), std::nullopt);
        QVERIFY(!QFile::exists(file_));

        registry.WriteStrValue(key, u"StartDir"_s, u"/home"_s);
        QVERIFY(registry.HasValue(key, u"StartDir"_s));
        QCOMPARE(registry.ReadBoolValue(key, u"StartDir"_s), std::nullopt);
        QCOMPARE(registry.ReadIntValue(key, u"StartDir"_s), std::nullopt);

        QVERIFY(registry.RemoveValue(key, u"startdir"_s));
        QVERIFY(!registry.HasValue(key, u"StartDir"_s));
        QVERIFY(!registry.RemoveValue(key, u"StartDir"_s));
    }

    void createsSubKeysOnlyWhenAllowed()
    {
        TRegistryVELT registry(file_);
        QVERIFY(!registry.WriteStrValue(u"Formularz"_s, u"StartDir"_s, u"/home"_s, false));
        QVERIFY(!registry.HasValue(u"Formularz"_s, u"StartDir"_s));
        QVERIFY(registry.WriteStrValue(u"Formularz"_s, u"StartDir"_s, u"/home"_s, true));
        QVERIFY(registry.WriteStrValue(u"FORMULARZ"_s, u"ImageSaveDir"_s, u"/tmp"_s, false));
    }

    void tellsWhenNothingCanBeKept()
    {
        QVERIFY(QDir().mkdir(file_));
        QVERIFY(!TRegistryVELT(file_).WriteBoolValue(u"VELTYRT"_s, u"Check4TBS"_s, true));
    }

    void keepsWhatAnotherRunHasWritten()
    {
        TRegistryVELT registry(file_);
        registry.WriteShortValue(u"VELTYRT"_s, u"Left"_s, 10);
        {
            QFile otherRun(file_);
            QVERIFY(otherRun.open(QIODevice::Append));
            otherRun.write("top=20\n");
        }
        registry.WriteShortValue(u"VELTYRT"_s, u"Left"_s, 11);
        QCOMPARE(registry.ReadIntValue(u"VELTYRT"_s, u"Top"_s), std::optional(20));
        QCOMPARE(registry.ReadIntValue(u"VELTYRT"_s, u"Left"_s), std::optional(11));
        QVERIFY(testFileHolds("top=20"));
    }

    void switches_data()
    {
        QTest::addColumn<QString>("text");
        QTest::addColumn<bool>("usuallyOff");
        QTest::addColumn<bool>("usuallyOn");
        QTest::newRow("missing") << QString() << false << true;
        QTest::newRow("yes") << u"tak "_s << true << true;
        QTest::newRow("no") << u" Nie"_s << false << false;
        QTest::newRow("another text") << u"może"_s << false << true;
    }
    void switches()
    {
        QFETCH(QString, text);
        TRegistryVELT registry(file_);
        const QString key = u"VELTYRT\\RN_Opcje"_s;
        registry.RemoveValue(key, u"WarnLOP"_s);
        if (!text.isNull())
            RegWriteStr(registry, key, u"WarnLOP"_s, text);
        QTEST(registry.readSwitch(key, u"WarnLOP"_s, false), "usuallyOff");
        QTEST(registry.readSwitch(key, u"WarnLOP"_s, true), "usuallyOn");
    }

    void readsTheAlternativeName()
    {
        TRegistryVELT registry(file_);
        registry.writeSwitch(u"RN"_s, u"Old"_s, false);
        QCOMPARE(RegReadStrAlt(registry, u"RN"_s, u"New"_s, u"Old"_s), u"Nie"_s);
        QCOMPARE(RegReadStrAlt(registry, u"RN"_s, u"New"_s, u" "_s), QString());
        registry.writeSwitch(u"RN"_s, u"New"_s, true);
        QCOMPARE(RegReadStrAlt(registry, u"RN"_s, u"New"_s, u"Old"_s), u"Tak"_s);
    }

private:
    bool testFileHolds(const char *text) const
    {
        QFile file(file_);
        return file.open(QIODevice::ReadOnly) &&
               file.readAll().toLower().contains(QByteArray(text).toLower());
    }
};

ADD_TESTS(SettingsTest)
#include "settings_test.moc"
