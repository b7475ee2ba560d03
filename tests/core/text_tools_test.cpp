#include "core/text_tools.h"
#include "harness/harness.h"

using namespace Qt::StringLiterals;

class TextToolsTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void linesKeepTheirLength_data()
    {
        QTest::addColumn<int>("column");
        QTest::addColumn<QString>("line");
        QTest::newRow("inside") << 2 << u".ABC."_s;
        QTest::newRow("over the end") << 4 << u"...AB"_s;
        QTest::newRow("behind the end") << 6 << u"....."_s;
        QTest::newRow("before the line") << 0 << u"....."_s;
    }
    void linesKeepTheirLength()
    {
        QFETCH(int, column);
        QString line = u"....."_s;
        PutAtColumn(u"ABC", line, column);
        QTEST(line, "line");
    }

    void textsAreWrapped_data()
    {
        QTest::addColumn<QString>("text");
        QTest::addColumn<int>("width");
        QTest::addColumn<QStringList>("lines");
        QTest::newRow("after the last break")
            << u"Ala ma kota"_s << 5 << QStringList{u"Ala "_s, u"ma "_s, u"kota"_s};
        QTest::newRow("blank behind the width")
            << u"Ala ma kota"_s << 6 << QStringList{u"Ala ma"_s, u"kota"_s};
        QTest::newRow("word as long as the width")
            << u"Ala ma kota"_s << 3 << QStringList{u"Ala"_s, u"ma "_s, u"kot"_s, u"a"_s};
        QTest::newRow("other breaks")
            << u"opis-długi/raty"_s << 12 << QStringList{u"opis-długi/"_s, u"raty"_s};
        QTest::newRow("dates stay whole")
            << u"Fundusz 03/2021"_s << 12 << QStringList{u"Fundusz "_s, u"03/2021"_s};
        QTest::newRow("a number as long as the width")
            << u"12/2021/345"_s << 9 << QStringList{u"12/2021/"_s, u"345"_s};
        QTest::newRow("fits") << u"  Ala ma "_s << 7 << QStringList{u"Ala ma "_s};
        QTest::newRow("only blanks") << u"   "_s << 2 << QStringList{QString()};
        QTest::newRow("no width") << u"ab"_s << 0 << QStringList{u"a"_s, u"b"_s};
    }
    void textsAreWrapped()
    {
        QFETCH(QString, text);
        QFETCH(int, width);
        QStringList lines;
        do {
            lines.append(TakeWrapLine(text, width, u" -/"));
        } while (!text.isEmpty());
        QTEST(lines, "lines");
    }

    void wordsAreCutOffTheEnd()
    {
        QString text = u"Jan Kowalski-Nowak "_s;
        QStringList words;
        while (words.size() < 5)
            words += CutLastWord(text, u" -");
        QCOMPARE(words, (QStringList{u" "_s, u"-Nowak"_s, u" Kowalski"_s, u"n"_s, u"a"_s}));
        QCOMPARE(text, u"J"_s);
        QCOMPARE(CutLastWord(text, u" "), u"J"_s);
        QCOMPARE(CutLastWord(text, u" "), QString());
    }

    void namesAreReadOneByOne()
    {
        QCOMPARE(tokens(u"  Data  Kwota 'Data wpłaty' \\a b\\ \\c\\\\d\\ 'open end "),
                 (QStringList{u"Data"_s, u"Kwota"_s, u"Data wpłaty"_s, u"a b"_s, u"c"_s, u"d"_s,
                              u"open end "_s}));
        QCOMPARE(tokens(u"   "), QStringList());
    }

    void textsArePaddedAndTrimmed()
    {
        QString text = u"  a b  "_s;
        QCOMPARE(StripTrailingBlanks(text), u"  a b");
        CutLeadingBlanks(text);
        CutTrailingBlanks(text);
        QCOMPARE(text, u"a b");
        PadWithChar(text, u'.', 5);
        PadWithBlanks(text, 4);
        QCOMPARE(text, u"a b..");
        RemoveAllBlanks(text);
        QCOMPARE(RemoveCharsOfSet(text, u".,"), u"ab");
        QCOMPARE(DigitsOnly(u"2024.05-31"), u"20240531");
        QCOMPARE(Blanks(-3).size(), 0);
        QCOMPARE(Blanks(100).size(), 80);
        QVERIFY(IsNotBlank(u"  x") && !IsNotBlank(u"  ") && !IsNotBlank(u""));
        QCOMPARE(BlockCount128(0), 1);
        QCOMPARE(BlockCount128(128), 2);
    }

    void legalFormsHaveNumbers()
    {
        QCOMPARE(ObligorFormIndex(u" mw"), 3);
        QCOMPARE(ObligorFormIndex(u"IP    spółka"), 5);
        QCOMPARE(ObligorFormIndex(u"XX"), 0);
        QCOMPARE(ObligorFormIndex(u""), 0);
    }
};

ADD_TESTS(TextToolsTest)
#include "text_tools_test.moc"
