#include "harness/harness.h"
#include "parties/user_data.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class UserDataTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void stampIsCentredAndComplete_data()
    {
        QTest::addColumn<QString>("values");
        QTest::addColumn<QString>("header");
        QTest::addColumn<QString>("stamp");
        const auto add = [](const char *name, QStringView values, QStringView header,
                            QStringView stamp) {
            QTest::newRow(name) << values.toString() << header.toString() << stamp.toString();
        };
        add("nothing typed", u"", u"//? ? ? ? ? ?/", u"? ? ? ? ? ?");
        add("all", u"Naz1|Urząd|Naz2|Dział Dochodów.|KodP|00-950|Mst|Łódź|Ul|Długa|Dom|12|Lok|3|",
            u"     Urząd/Dział Dochodów./  00-950 Łódź/  ul.Długa 12\\3",
            u"     Urząd/Dział Dochodów./  ul.Długa 12\\3/  00-950 Łódź");
        add("no street", u"Naz1|A|Naz2|B|KodP|00-950|Mst|Łódź|", u"A/B/00-950 Łódź/",
            u"A/B/00-950 Łódź");
        add("ul. was typed", u"KodP|1|Mst|X|Ul|ul.Polna|Dom|5|", u"//1 X/ul.Polna 5",
            u"ul.Polna 5/1 X");
        add("village without streets", u"KodP|1|Mst|KOWALE|Ul|Kowale|Dom|5|",
            u"//1 KOWALE/Kowale 5", u"Kowale 5/1 KOWALE");
        add("ul. within the name", u"KodP|1|Mst|X|Ul|Gen.Paul.Maczka|Dom|5|",
            u"//1 X/ul.Gen.Paul.Maczka 5", u"ul.Gen.Paul.Maczka 5/1 X");
    }
    void stampIsCentredAndComplete()
    {
        QFETCH(QString, values);
        _UserData user;
        user.fields.ReadValuesLine(values);
        const auto shown = [](const QStringList &lines) {
            QStringList marked = lines;
            return marked.replaceInStrings(u"/"_s, u"\\"_s).join(u'/');
        };
        QTEST(shown(user.headerLines()), "header");
        QTEST(shown(user.stampLines()), "stamp");
    }

    void printoutsGetStampAndAccount()
    {
        _UserData user;
        user.fields.ReadValuesLine(
            u"Naz1|Urząd|nab|Bank|ktob|PL61 1090 1014 0000 0712 1981 2874|Kasa|pokój 5|");
        TParametryAP printouts;
        user.BuildStampLines(printouts);
        QCOMPARE(printouts.UserStampLines, user.headerLines());
        QCOMPARE(printouts.ReminderStampLines, user.stampLines());
        QCOMPARE(printouts.CashDesk, user.cashDesk());
        QCOMPARE(printouts.UserAccount.GetHolder(), u"Bank"_s);
        QCOMPARE(printouts.UserAccount.GetIBAN(), u"PL61 1090 1014 0000 0712 1981 2874"_s);
        QCOMPARE(user.cashDesk(), u"pokój 5"_s);
    }

    void filesKeepWhatIsKnown()
    {
        const QTemporaryDir folder;
        KeptFile kept(folder.filePath(u"UserData.txt"_s));
        _UserData user;
        user.fields.ReadValuesLine(u"Naz1|Gmina Żółć|Mst|Łódź|");
        QVERIFY(!user.Save(kept));
        QFile file(kept.name());
        QVERIFY(file.open(QIODevice::ReadWrite));
        QVERIFY(file.readAll().startsWith("Naz1|Gmina \xAF\xF3\xB3\xE6|Naz2||KodP||Mst|"));
        QVERIFY(file.resize(0) && file.seek(0));
        file.write("NAZ2|dwa|nowe|pole|mst|Wie\x9C|\r\n");
        file.close();

        QVERIFY(!user.Load(kept));
        QCOMPARE(user.headerLines().join(u'/'), u" /dwa/? ? ? Wieś/"_s);
        KeptFile missing(folder.filePath(u"brak.txt"_s));
        QVERIFY(!user.Load(missing));
        QVERIFY(user.fields.IsAllEmpty());
    }
};

ADD_TESTS(UserDataTest)
#include "user_data_test.moc"
