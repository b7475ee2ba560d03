/*
 * Checks how tags inside a line and marks at its front are read, hidden and counted. Parsed lines
 * are turned back into a readable string, so that one comparison covers page break, enlargement,
 * styles and the position of each run. The remaining tests work with columns counted from 1, once
 * without the tags and once in the raw line.
 */
#include "harness/harness.h"
#include "print/line_markup.h"

using namespace Qt::StringLiterals;

/// "plain {b+3}bold and larger {}plain", with the marks of the line in front: "<page> ..."
static QString described(const QString &line)
{
    const LineMarkup markup = readMarkup(line);
    QString text;
    if (markup.breaksPage)
        text += markup.pauses ? u"<page, pause>"_s : u"<page>"_s;
    // Tests whether a number is present, not whether it is positive: -1 is shown as well.
    if (markup.enlargement)
        text += u"<larger by %1>"_s.arg(*markup.enlargement);
    for (const StyledRun &run : markup.runs) {
        QString style;
        if (run.style.testFlag(TextStyle::Bold))
            style += u'b';
        if (run.style.testFlag(TextStyle::Italic))
            style += u'i';
        if (run.sizeStep != 0)
            style += (run.sizeStep > 0 ? u"+"_s : QString()) + QString::number(run.sizeStep);
        // Cuts the text from the raw line, so a wrong start or length shows up as stray tag
        // characters.
        text += u'{' + style + u'}' + line.mid(run.start, run.length);
    }
    return text;
}

class LineMarkupTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void readsLines_data();
    void readsLines();
    void hidesMarkup();
    void findsColumnsBehindTags_data();
    void findsColumnsBehindTags();
    void blanksTextAndKeepsTags();
};

void LineMarkupTest::readsLines_data()
{
    QTest::addColumn<QString>("line");
    QTest::addColumn<QString>("expected");
    const auto row = [](const char *name, const QString &line, const QString &expected) {
        QTest::newRow(name) << line << expected;
    };
    row("plain", u"Razem: 12,50 zł"_s, u"{}Razem: 12,50 zł"_s);
    row("bold", u"a &^b^& c"_s, u"{}a {b}b{} c"_s);
    row("italic", u"&/b/& c"_s, u"{i}b{} c"_s);
    row("both", u"&~b~&"_s, u"{bi}b"_s);
    // Digits between the opening tag and a second ^ are a size step, not text.
    row("larger", u"a &^3^słowo^& dalej"_s, u"{}a {b+3}słowo{} dalej"_s);
    row("smaller", u"&+-2+a+& b"_s, u"{-2}a{} b"_s);
    row("several", u"&^a^&&/b/& &^c^&"_s, u"{b}a{i}b{} {b}c"_s);
    // The inner tag adds its step to the bold around it, and its end restores plain bold.
    row("one in another", u"&^a &+2+b+& c^&"_s, u"{b}a {b+2}b{b} c"_s);

    // Tags without a proper partner stay in the text, so that "R&/D" prints as written.
    row("closed before it is opened", u"a ^& b &^ c"_s, u"{}a ^& b &^ c"_s);
    row("never closed", u"R&/D"_s, u"{}R&/D"_s);
    // One ^ cannot serve both the opening and the closing tag.
    row("opening tag that looks closed", u"a &^& b"_s, u"{}a &^& b"_s);
    // Here the second ^ belongs to the closing tag, so 7 is text and no size step.
    row("bold digits", u"&^7^& i &^8^&"_s, u"{b}7{} i {b}8"_s);
    row("nothing marked", u"a&^^&b"_s, u"{}a{}b"_s);

    row("page", u"@|Strona"_s, u"<page>{}Strona"_s);
    row("page after a pause", u"@|?|"_s, u"<page, pause>"_s);
    // The pause mark counts only behind a page mark.
    row("pause alone", u"?|a"_s, u"{}?|a"_s);
    row("enlarged", u"&|Nota"_s, u"<larger by 3>{}Nota"_s);
    row("enlarged by a number", u"2&|Nota &/a/&"_s, u"<larger by 2>{}Nota {i}a"_s);
    row("made smaller", u"-1&|Nota"_s, u"<larger by -1>{}Nota"_s);
    row("enlarged on a new page", u"@|&|Nota"_s, u"<page><larger by 3>{}Nota"_s);
    row("letter before the mark", u"a&|Nota"_s, u"{}a&|Nota"_s);
    // Two characters may stand before this mark, as in "-1&|"; with three the line is plain text.
    row("mark too far right", u"123&|Nota"_s, u"{}123&|Nota"_s);
}

void LineMarkupTest::readsLines()
{
    QFETCH(QString, line);
    QTEST(described(line), "expected");
    // The quick test and the stripping must agree on every row, even where tags are left as text.
    const bool hasMarkup = StripLineMarkup(line) != line;
    QCOMPARE(HasLineMarkup(line), hasMarkup);
}

void LineMarkupTest::hidesMarkup()
{
    const QStringList lines{u"@|&^Nota^& nr 5"_s, u"AT&/T"_s, u"2&|Razem"_s};
    QCOMPARE(withoutMarkup(lines), (QStringList{u"Nota nr 5"_s, u"AT&/T"_s, u"Razem"_s}));
}

void LineMarkupTest::findsColumnsBehindTags_data()
{
    QTest::addColumn<QString>("line");
    QTest::addColumn<QString>("letters"); // each must be found at its own column
    // The letters stand in raw columns 1, 6 and 9.
    QTest::newRow("tags") << u"a&^3^b^&c"_s << u"abc"_s;
    QTest::newRow("marks") << u"@|&|ab"_s << u"ab"_s;
    QTest::newRow("none") << u"abc"_s << u"abc"_s;
}

void LineMarkupTest::findsColumnsBehindTags()
{
    QFETCH(QString, line);
    QFETCH(QString, letters);
    for (int column = 1; column <= letters.size(); ++column)
        QCOMPARE(line[RawColumnOf(line, column) - 1], letters[column - 1]);
    // The column behind the last letter leads behind the raw line, past any closing tags: for the
    // first row 4 becomes 10.
    QCOMPARE(RawColumnOf(line, letters.size() + 1), line.size() + 1);
}

void LineMarkupTest::blanksTextAndKeepsTags()
{
    QString line = u"ab&^-2^cd^&ef"_s;
    // The tag in columns 3 to 7 lies within the range but survives, and the line keeps its length.
    BlankColumns(line, 1, 8); // up to "c"
    QCOMPARE(line, u"  &^-2^ d^&ef"_s);
}

ADD_TESTS(LineMarkupTest)
#include "line_markup_test.moc"
