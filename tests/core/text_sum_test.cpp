// The last line of a file, by which changes are noticed.
#include "core/line_reader.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

class TextSumTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void tellsWhatWasChanged_data()
    {
        QTest::addColumn<QByteArray>("text");
        QTest::newRow("a table") << "UPO|1||\r\n{$KOMENT:a}\r\n8,50|2024.05.10|\r\n"_ba;
        QTest::newRow("a document") << "{OPIS_TABELI}\r\nVELT|1||\r\n8,50|\r\n"_ba;
    }
    void tellsWhatWasChanged()
    {
        QFETCH(const QByteArray, text);
        const QByteArray whole = withSum(text);
        QCOMPARE(withoutSum(whole).isFirst, text.startsWith('{'));
        QCOMPARE(withoutSum(whole).lines, text);
        QCOMPARE(withoutSum(whole).sum, TextSum::Right);
        QCOMPARE(withoutSum(text).sum, TextSum::None);
        QCOMPARE(withoutSum({}).sum, TextSum::None);

        // Mail and editors change the ends of lines.
        QByteArray otherEnds = whole + "\r\n";
        otherEnds.replace("\r\n", "\n");
        QCOMPARE(withoutSum(otherEnds).sum, TextSum::Right);

        const qsizetype place = whole.indexOf(text);
        for (qsizetype i = 0; i < text.size() - 2; ++i) {
            QByteArray changed = whole;
            changed[place + i] = changed[place + i] == '1' ? '7' : '1';
            QCOMPARE(withoutSum(changed).sum, TextSum::Wrong);
        }
    }

    /// The end of a document may be cut off between two of its parts.
    void aCutTextIsNotWhole()
    {
        const QByteArray document = withSum("{OPIS_TABELI}\r\nA|0|\r\n<HRDok>\r\n");
        QCOMPARE(withoutSum(document.chopped(9)).sum, TextSum::Wrong);
        const QByteArray table = withSum("A|0|\r\n");
        for (qsizetype size = 7; size < table.size() - 2; ++size)
            QCOMPARE(withoutSum(table.first(size)).sum, TextSum::Wrong);
    }

    /// Other versions and people at their editors write differently. What the program has written
    /// itself is no reason to worry anybody.
    void aRightSumLeavesNoDoubt()
    {
        const QByteArray text = "a\r\nb\r\n";
        const auto warningOf = [](const QByteArray &bytes) {
            LineReader lines(bytes);
            lines.next();
            lines.next();
            lines.doubt();
            return lines.warning();
        };
        QCOMPARE(warningOf(withSum(text)), QString());
        QVERIFY(warningOf(text).endsWith(u"z wiersza 2."));

        const QByteArray whole = withSum(text);
        LineReader lines(whole);
        lines.next();
        lines.refuseValue();
        QVERIFY(lines.warning().endsWith(u"w wierszu 1 pliku."));
        const QByteArray changed = 'a' + whole;
        QVERIFY(!LineReader(changed).warning().isEmpty());
    }
};

ADD_TESTS(TextSumTest)
#include "text_sum_test.moc"
