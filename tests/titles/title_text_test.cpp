#include "core/windows1250.h"
#include "harness/harness.h"
#include "sample_title.h"
#include "titles/title_text.h"

using namespace Qt::StringLiterals;

class TitleTextTest : public QObject
{
    Q_OBJECT

    static QByteArray written(const _TW1 &title)
    {
        QByteArray text;
        return writeTitle(text, title) ? text : QByteArray("not written");
    }
    static int read(QByteArrayView text, _TW1 &title)
    {
        LineReader lines(text);
        lines.next(); // the section's own
        readTitle(lines, title);
        return lines.badLine();
    }

private Q_SLOTS:
    void everyVersionComesBack()
    {
        QByteArray all;
        for (int version = 1; version <= newestTitleVersion; ++version) {
            const QByteArray text = written(sampleTitle(version));
            all += text;
            _TW1 title(version);
            QCOMPARE(read(text, title), 0);
            QCOMPARE(written(title).split('\n'), text.split('\n'));
            QCOMPARE(title.Positions, sampleTitle(version).Positions);
            QCOMPARE(title.StatusSet, sampleTitle(version).StatusSet);
        }
        QCOMPARE(all.split('\n'), testData("titles.txt").split('\n'));
    }

    /// What other programs and other versions of this one have written.
    void whateverStandsThereStays()
    {
        const QByteArray text = "<TW_1(5)>\r\n"
                                "DP1|Ustawa|H101|Organ|nowe|7|\r\n"
                                "idTW|100|TTW|1024|\r\n"
                                "H101||DP5|jutro|\r\n"
                                "TW_C|0||\r\n"
                                "TW_NAL|1||\r\n"
                                "|800.00|01.02.2024|\r\n"
                                "TW_ZO|2||\r\n"
                                "Jan|1|\r\n"
                                "Anna|2|\r\n"
                                "uwaga\r\n"
                                "<Inne>\r\n";
        _TW1 title(5);
        LineReader lines(text);
        lines.next();
        readTitle(lines, title);
        QCOMPARE(lines.peek(), "<Inne>"); // isn't the title's
        QCOMPARE(lines.badLine(), 4);
        QCOMPARE(title.value(u"H101"), u"Organ"_s);
        QVERIFY(title.IsManualNal());
        QCOMPARE(title.Positions.at(0).amount, 800.0);

        const QByteArray again = written(title);
        QVERIFY(again.endsWith("nowe|7|DP5|jutro|\r\nTW_ZO|2||\r\nJan|1|\r\nAnna|2|\r\nuwaga\r\n"));
        _TW1 copy(5);
        QCOMPARE(read(again, copy), again.first(again.indexOf("DP5|jutro")).count('\n') + 1);
        QCOMPARE(written(copy), again);
        copy.setValue(u"DP5", u"17.05.2024"_s); // mended
        QVERIFY(!written(copy).contains("jutro"));
    }

    void cutTextsAreDamaged_data()
    {
        QTest::addColumn<QByteArray>("text");
        QTest::addColumn<int>("badLine");
        const QByteArray start = "<TW_1(7)>\r\nidTW|100|\r\n";
        QTest::newRow("within a value") << start + "DP1|Ust" << 3;
        QTest::newRow("without its positions") << start << 3;
        QTest::newRow("a position is missing") << start + "TW_NAL|2||\r\n|800.00|\r\n" << 5;
        QTest::newRow("another list") << start + "TW_ZO|2||\r\nJan|\r\n" << 5;
    }
    void cutTextsAreDamaged()
    {
        QFETCH(QByteArray, text);
        _TW1 title(7);
        QTEST(read(text, title), "badLine");
    }

    void noPersonIsNamedInACopy()
    {
        for (int version = 1; version <= newestTitleVersion; ++version) {
            _TW1 title = sampleTitle(version);
            title.unknownValues = u"Sąsiad|Nowak|"_s;
            title.unknownLines = "TW_ZO|1||\r\nNowak|\r\n";
            title.Anonymize();
            const QByteArray text = written(title);
            QVERIFY(!text.contains("Nowak") && !text.contains("5260001246"));
            for (const char *name : {"Ime", "Naz2", "ulB", "peselC", "RegD", "adnot", "H101"}) {
                const int n = title.MainSet.FindField(QString::fromUtf8(name));
                QVERIFY2(!title.MainSet.HasText(n), name);
            }
            QCOMPARE(title.Positions.size(), 2);
        }
    }
};

ADD_TESTS(TitleTextTest)
#include "title_text_test.moc"
