#include "harness/harness.h"
#include "print/paper_font.h"
#include "printouts/amount_texts.h"
#include "printouts/template_text.h"

using namespace Qt::StringLiterals;

class TemplateTextTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void fillsPlaces_data()
    {
        QTest::addColumn<QString>("line");
        QTest::addColumn<QString>("expected");
        const auto row = [](const char *name, const QString &line, const QString &expected) {
            QTest::newRow(name) << line << expected;
        };
        row("covers its place", u"w wysokości $kwtN         w okresie: $okres            ."_s,
            u"w wysokości 12,50 zł      w okresie: 2023.01 - 2024.05 ."_s);
        row("the longest name", u"$kon1   |"_s, u"Kowal   |"_s);
        row("ends before the next place", u"| $długie  $kon    |"_s, u"| Ośrodek  Jan     |"_s);
        row("moves what follows into blanks at the end", u"| $długie  $kon1                    "_s,
            u"| Ośrodek Pomocy Społecznej Kowal   "_s);
        row("is cut at the end", u"od $długie"_s, u"od Ośrodek"_s);
        row("twice, and none", u"$kon $kon $nic"_s, u"Jan  Jan  $nic"_s);
        row("a value with a place in it", u"$sam   x"_s, u"$sam   x"_s);
    }
    void fillsPlaces()
    {
        QFETCH(QString, line);
        const Variables variables = {{u"$kwtN"_s, u"12,50 zł"_s},
                                     {u"$okres"_s, u"2023.01 - 2024.05"_s},
                                     {u"$kon"_s, u"Jan"_s},
                                     {u"$kon1"_s, u"Kowal"_s},
                                     {u"$długie"_s, u"Ośrodek Pomocy Społecznej"_s},
                                     {u"$sam"_s, u"$sam"_s}};
        QTEST(ExpandVars(line, variables), "expected");
    }

    /// What nobody has typed leaves no hole in a letter.
    void leavesOutPlacesWithoutValue()
    {
        const QStringList text = {u"a"_s, u" "_s, u"$kasa"_s, u"$inf"_s, u" "_s, u" "_s, u"b"_s};
        const auto filled = [&](const QString &desk) {
            return fillTemplate(text, {{u"$kasa"_s, desk}, {u"$inf"_s, {}}}, 40);
        };
        QCOMPARE(filled({}), (QStringList{u"a"_s, u" "_s, u" "_s, u"b"_s}));
        QCOMPARE(filled(u"pokój 5"_s),
                 (QStringList{u"a"_s, u" "_s, u"pokój 5"_s, u" "_s, u" "_s, u"b"_s}));
    }

    void splitsAmountsInWords()
    {
        const double amount = 999999.99;
        const QStringList lines = SplitAmountWords(40, amount);
        QCOMPARE(lines,
                 (QStringList{u"dziewięćsetdziewięćdziesiątdziewięć"_s,
                              u"tysięcydziewięćsetdziewięćdziesiąt"_s, u"dziewięć*99/100"_s}));
        const PaperFont font(u"Tahoma"_s, 9);
        const QStringList drawn = SplitAmountWordsMM(font, 50, amount);
        QCOMPARE(drawn.join(QString()), lines.join(QString()));
        QVERIFY(drawn.size() > 1);
        for (const QString &line : drawn)
            QVERIFY(font.widthOf(line) <= 50 * 600 / 25.4 + 1);
        QCOMPARE(SplitAmountWords(4, 2).first(), u"dwa"_s);
        QCOMPARE(SplitAmountWords(4, 3), (QStringList{u"trzy"_s, u"*00/"_s, u"100"_s}));
    }
};

ADD_TESTS(TemplateTextTest)
#include "template_text_test.moc"
