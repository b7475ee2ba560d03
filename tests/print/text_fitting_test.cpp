/*
 * Checks how marks in a caption set the rules and alignment of a cell, and how a text is fitted
 * into a box. Fitting weighs three means against each other: a smaller font, several lines and
 * cutting off. Box widths are measured from sample words with the same font, so the rows do not
 * depend on fixed numbers.
 */
#include "harness/harness.h"
#include "print/text_fitting.h"

using namespace Qt::StringLiterals;

/// As wide as the text in a size.
static int widthOf(const QString &text, int points = 9)
{
    // Cuts the fraction and adds 1, so the text surely fits: 812.4 becomes 813.
    return int(PaperFont(u"Tahoma"_s, points).widthOf(text)) + 1;
}

class TextFittingTest : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void readsCaptionMarks_data()
    {
        QTest::addColumn<QString>("caption");
        QTest::addColumn<CellMarks>("expected");
        using enum RuleKind;
        // A colon within the caption is text; marks count only at its ends.
        QTest::newRow("plain") << u"Nazwa: systemu"_s << CellMarks{};
        QTest::newRow("right") << u"Kwota wpłaty<"_s << CellMarks{.right = true};
        // Left is the default, so this mark alone changes nothing. Only together with "<" at the
        // end does it centre.
        QTest::newRow("open on the left") << u">Dane użyt."_s << CellMarks{};
        QTest::newRow("centre, rule")
            << u"|>Podział<"_s << CellMarks{.leftRule = Solid, .centre = true};
        QTest::newRow("middle both ways")
            << u"|>^^Opis<|"_s
            << CellMarks{.leftRule = Solid, .rightRule = Solid, .vCentre = true, .centre = true};
        QTest::newRow("middle, then centre")
            << u"^^>Kwota<"_s << CellMarks{.vCentre = true, .centre = true};
        QTest::newRow("spread, justified")
            << u"!^~Opis||"_s
            << CellMarks{.leftRule = Heavy, .rightRule = Double, .vSpread = true, .justify = true};
        // The doubled mark sets both flags, so code that asks only for justify still works.
        QTest::newRow("fully justified")
            << u":~~Opis:"_s
            << CellMarks{
                   .leftRule = Dotted, .rightRule = Dotted, .justify = true, .fullJustify = true};
    }
    void readsCaptionMarks()
    {
        QFETCH(QString, caption);
        QTEST(ParseCellMarkup(caption), "expected");
    }

    void fitsTexts_data()
    {
        QTest::addColumn<QString>("text");
        // Width, height and smallest font size, then a flag for amounts; 0 sets no limit for width
        // or height, and no smaller size for ordinary text.
        QTest::addColumn<TextBox>("box");
        QTest::addColumn<QStringList>("lines");
        QTest::addColumn<int>("points");

        const QString text = u"Czynsz za lipiec - lokal 14"_s;
        const int third = widthOf(u"Czynsz za lip"_s);
        const int line = PaperFont(u"Tahoma"_s, 9).lineHeight();
        const QStringList wrapped{u"Czynsz za"_s, u"lipiec - lokal"_s, u"14"_s};
        QTest::newRow("no limit") << text << TextBox{} << QStringList{text} << 9;
        QTest::newRow("blank") << u"   "_s << TextBox{} << QStringList{} << 9;
        QTest::newRow("shrinks") << text << TextBox{widthOf(text, 7), 0, 6} << QStringList{text}
                                 << 7;
        QTest::newRow("may not shrink") << text << TextBox{third} << wrapped << 9;
        // Shrinking to 7 points would not save a line break, so the text goes back to 9 points and
        // wraps.
        QTest::newRow("too long even when small: full size on several lines")
            << text << TextBox{third, 0, 7} << wrapped << 9;
        // At 9 points the text takes three lines, but the height allows two; at 7 points two are
        // enough.
        QTest::newRow("shrinks until the lines fit")
            << text << TextBox{third, 2 * line, 5}
            << QStringList{u"Czynsz za lipiec"_s, u"- lokal 14"_s} << 7;
        // Without leave to shrink, the third line, "14", is dropped.
        QTest::newRow("is cut off") << text << TextBox{third, 2 * line}
                                    << QStringList{u"Czynsz za"_s, u"lipiec - lokal"_s} << 9;
        QTest::newRow("no room for a line")
            << text << TextBox{third, line / 2} << QStringList{} << 9;
        // A "~" breaks the line; the one at the end adds no empty line.
        QTest::newRow("forced break") << u"Czynsz~za lipiec~"_s << TextBox{third}
                                      << QStringList{u"Czynsz"_s, u"za lipiec"_s} << 9;
        QTest::newRow("long word") << u"Gżegżółka"_s << TextBox{widthOf(u"Gżegż"_s)}
                                   << QStringList{u"Gżegż"_s, u"ółka"_s} << 9;
        // The break falls before the hyphen. What is left of the second name shares its line with
        // the next word.
        QTest::newRow("long word behind a hyphen")
            << u"Gżegżółka-Gżegżółkowska Ewa"_s << TextBox{widthOf(u"Gżegżółka-"_s)}
            << QStringList{u"Gżegżółka"_s, u"-Gżegżółko"_s, u"wska Ewa"_s} << 9;
        QTest::newRow("amounts keep their blanks")
            << u"   1 234,50"_s << TextBox{third} << QStringList{u"   1 234,50"_s} << 9;
        // The flag lets the amount shrink although no smallest size is given. Its leading blanks
        // are given up, as the box is measured without them.
        QTest::newRow("amounts never wrap")
            << u"   1 234 567,89 zł"_s << TextBox{widthOf(u"1 234 567,89 zł"_s, 6), 0, 0, true}
            << QStringList{u"1 234 567,89 zł"_s} << 6;
        QTest::newRow("a text of digits is no number")
            << u"01/2023, 02/2023"_s << TextBox{widthOf(u"01/2023,"_s), 0, 5}
            << QStringList{u"01/2023,"_s, u"02/2023"_s} << 9;
        // One line would fit at 6 points, which the limit of 5 allows, yet two lines at full size
        // are preferred. The row "shrinks" stays on one line because 7 points are enough.
        QTest::newRow("takes two lines before it becomes too small")
            << text << TextBox{widthOf(text, 6), 0, 5}
            << QStringList{u"Czynsz za lipiec"_s, u"- lokal 14"_s} << 9;
    }
    void fitsTexts()
    {
        QFETCH(QString, text);
        QFETCH(TextBox, box);
        const FittedText fitted = fitText({text}, PaperFont(u"Tahoma"_s, 9), box, {});
        QTEST(fitted.lines, "lines");
        QTEST(fitted.font.points(), "points");
    }

    /// In a box of three lines.
    void placesLines_data()
    {
        QTest::addColumn<QString>("caption");
        QTest::addColumn<QList<double>>("tops");
        // Two lines leave one line of the box free: it stays below, is halved around them, or goes
        // between them.
        QTest::newRow("from the top") << u"Opis"_s << QList<double>{0, 1};
        QTest::newRow("in the middle") << u"^^Opis"_s << QList<double>{0.5, 1.5};
        QTest::newRow("spread") << u"^Opis"_s << QList<double>{0, 2};
    }
    void placesLines()
    {
        QFETCH(QString, caption);
        QFETCH(QList<double>, tops);
        const PaperFont font(u"Tahoma"_s, 9);
        // The "~" forces two lines, and the width of the longer word prevents a third.
        const FittedText fitted =
            fitText({u"Jan~Kowalski"_s}, font, {widthOf(u"Kowalski"_s), 3 * font.lineHeight()},
                    ParseCellMarkup(caption));
        for (int line = 0; line < 2; ++line)
            QCOMPARE(fitted.lineTop(line), int(tops[line] * font.lineHeight()));
        // The height counts from the top of the box to the foot of the last line, so space above
        // is included: 2.5 lines for the text in the middle.
        QCOMPARE(fitted.height, fitted.lineTop(1) + font.lineHeight());
    }
};

ADD_TESTS(TextFittingTest)
#include "text_fitting_test.moc"
