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
        return readTitle(lines, title);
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
        QCOMPARE(readTitle(lines, title), 0);
        QCOMPARE(lines.peek(), "<Inne>"); // isn't the title's
        QCOMPARE(lines.refusedLine(), 4);
        QCOMPARE(title.value(u"H101"), u"Organ"_s);
        QVERIFY(title.IsManualNal());
        QCOMPARE(title.Positions.at(0).amount, 800.0);

        const QByteArray again = written(title);
        QVERIFY(again.endsWith("nowe|7|DP5|jutro|\r\nTW_ZO|2||\r\nJan|1|\r\nAnna|2|\r\nuwaga\r\n"));
        _TW1 copy(5);
        QCOMPARE(read(again, copy), 0);
        QCOMPARE(written(copy), again);
        copy.setValue(u"DP5", u"17.05.2024"_s); // mended
        QVERIFY(!written(copy).contains("jutro"));
    }

    /// Lists are read by position, so a row with more values than fields is one of another layout.
    void otherLayoutsAreTold()
    {
        LineReader lines("idTW|100|\r\nTW_NAL|2||\r\n|8.00||||||7|\r\n|9.00||||||7|\r\n");
        _TW1 title(7);
        QCOMPARE(readTitle(lines, title), 0);
        QCOMPARE(title.Positions.size(), 2);
        QCOMPARE(lines.refusedLine(), 4);
    }

    /// Each would empty fields without a word: files of older programs have no sum.
    void damagedNamesAreDoubted()
    {
        const QByteArray text = written(sampleTitle(7));
        const auto warningOf = [](const QByteArray &damaged) {
            LineReader lines(damaged);
            lines.next();
            _TW1 title(7);
            return readTitle(lines, title) == 0 ? lines.warning() : u"refused"_s;
        };
        QCOMPARE(warningOf(text), QString());
        for (const auto &[from, to] : std::initializer_list<std::pair<QByteArray, QByteArray>>{
                 {"|Naz|Naz|", "|NazNaz|"},  // a lost "|" shifts all that follows
                 {"|Naz|Naz|", "|Nbz|Naz|"}, // unknown
                 {"|Naz|Naz|", "|"},         // missing
                 {"|Naz|Naz|", "|Naz|" + QByteArray(99, 'z') + "|"}, // too long
                 {"|Naz2|Naz2|", "|Naz|Naz2|"},                      // of another field
                 {"idTW|201|", "idTX|201|"},                         // in the status
                 {"TW_C|2|", "TW_D|2|"}}) {                          // a list that nobody knows
            QByteArray damaged = text;
            QVERIFY(damaged.contains(from));
            damaged.replace(damaged.indexOf(from), from.size(), to);
            QVERIFY2(!warningOf(damaged).isEmpty(), to);
        }
        // The beginning of the next title was lost.
        QVERIFY(!warningOf(text + text.sliced(text.indexOf('\n') + 1)).isEmpty());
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
