#include "core/text_tools.h"
#include "harness/harness.h"
#include "print/test_print_ui.h"
#include "print/text_job.h"

#include <QDir>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

static const PageHeading wideHeading{
    {u"Ośrodek Pomocy Społecznej"_s, u"ul. Żółta 12"_s, u"34-560 Ćmielów"_s},
    u"Wykaz wpłat"_s,
    u"rok 2024"_s,
    u"Należności"_s,
    u"2025.03.14"_s,
};

/// As a file holds them: without the blanks that fill lines up.
static QString transcript(const QStringList &lines)
{
    QString text;
    for (const QString &line : lines)
        text += StripTrailingBlanks(line) + u'\n';
    return text;
}

class TextJobTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void collectsPages();
    void headsTheFirstPage_data();
    void headsTheFirstPage();
    void numbersPagesBesideTheCaptions_data();
    void numbersPagesBesideTheCaptions();
    void keepsLinesTogether_data();
    void keepsLinesTogether();
    void printsADocumentsOwnHeaders();
    void beginsAnotherDocumentOnANewPage();

    void printsStyles();
    void printsEnlargedLines_data();
    void printsEnlargedLines();
    void losesNothingAtTheEdges();
    void printsCollectedTextWithTheSamePages_data();
    void printsCollectedTextWithTheSamePages();
    void printsChosenPages_data();
    void printsChosenPages();
    void printsTheSelection();
    void waitsForOtherPaperOnlyOnAPrinter();
    void stopsWhenTheUserWantsIt();
    void printsNothingWhenCancelled();
    void tellsWhatFailed();
};

/// A report with a table, on pages of 20 lines.
void TextJobTest::collectsPages()
{
    QStringList lines;
    _OZE job(lines, u"Wpłaty"_s, 90, wideHeading);
    job.LinesPerPage = 20;
    job.RuleAtPageEnd = true;
    job.AddHeaderLine(u"| Lp. | Data       | Kwota"_s);
    for (int i = 1; i <= 14; ++i) {
        const QString row = u"| %1 | 2024.01.%2 | &^%3,00^&"_s.arg(i, 3).arg(i + 10).arg(i * 10, 6);
        job.ClearLine();
        PutAtColumn(row, job.Line, 1);
        QVERIFY(job.PrintLine(1));
    }
    job.PrintRulePart(9, 60);
    job.PrintText(u"Razem"_s, 0);
    QCOMPARE(transcript(lines), QString::fromUtf8(testData("report.txt")));
}

void TextJobTest::headsTheFirstPage_data()
{
    QTest::addColumn<int>("stampLines");
    QTest::addColumn<QStringList>("expected");

    const QString title = u"Stempel użytkownika 1                  Tytuł      2025.03.14"_s;
    const QString subtitle = u"Stempel użytkownika %1                Podtytuł"_s;
    const QString end = u"Stempel użytkownika %1   System VELT: RN          Strona    1"_s;
    QTest::newRow("no stamp") << 0 << QStringList();
    QTest::newRow("no line for the page number") << 2 << QStringList{title, subtitle.arg(2)};
    QTest::newRow("three") << 3 << QStringList{title, subtitle.arg(2), end.arg(3)};
    QTest::newRow("four") << 4
                          << QStringList{title, u"Stempel użytkownika 2"_s, subtitle.arg(3),
                                         end.arg(4)};
}

void TextJobTest::headsTheFirstPage()
{
    QFETCH(int, stampLines);
    PageHeading stamp{{}, u"Tytuł"_s, u"Podtytuł"_s, u"RN"_s, u"2025.03.14"_s};
    for (int i = 1; i <= stampLines; ++i)
        stamp.stampLines += u"Stempel użytkownika %1"_s.arg(i);
    QStringList lines;
    _OZE job(lines, {}, 60, stamp);
    job.PrintPageHeader();
    QTEST(transcript(lines).split(u'\n', Qt::SkipEmptyParts), "expected");
}

void TextJobTest::numbersPagesBesideTheCaptions_data()
{
    QTest::addColumn<QString>("captions");
    QTest::addColumn<QStringList>("header");
    const QString bare = u"@|                   Strona    2"_s;
    QTest::newRow("there is room")
        << u"| Data"_s << QStringList{u"@|| Data             Strona    2"_s};
    QTest::newRow("up to the number")
        << u"| Data     | Kwota"_s << QStringList{u"@|| Data     | Kwota Strona    2"_s};
    QTest::newRow("one would be cut")
        << u"| Data       | KWOTA"_s << QStringList{bare, u"| Data       | KWOTA"_s};
}

void TextJobTest::numbersPagesBesideTheCaptions()
{
    QFETCH(const QString, captions);
    QStringList lines;
    _OZE job(lines, {}, 30);
    job.AddHeaderLine(captions);
    job.PrintText(u"a"_s, 0);
    lines.clear();
    job.NewPage();
    job.PrintColumnHeader(true);
    QStringList header;
    for (const QString &line : lines.first(lines.size() - 1)) // a rule follows
        header += line.trimmed();
    QTEST(header, "header");
}

void TextJobTest::keepsLinesTogether_data()
{
    QTest::addColumn<int>("lineNo");
    QTest::addColumn<int>("keep");
    QTest::addColumn<int>("page");
    QTest::newRow("three lines fit") << 63 << 3 << 1;
    QTest::newRow("three lines don't") << 64 << 3 << 2;
    QTest::newRow("last line") << 66 << 0 << 1;
    QTest::newRow("full page") << 67 << 0 << 2;
}

void TextJobTest::keepsLinesTogether()
{
    QFETCH(int, lineNo);
    QFETCH(int, keep);
    QStringList lines;
    _OZE job(lines, {}, 20);
    job.PrintText(u"a"_s, 0);
    job.LineNo = lineNo;
    job.PrintText(u"b"_s, keep);
    QTEST(job.PageNo, "page");
    QCOMPARE(lines.last(), job.PageNo == 2 ? u"@|b"_s : u"b"_s);
}

void TextJobTest::printsADocumentsOwnHeaders()
{
    QStringList lines;
    _OZE job(lines, {}, 20);
    job.LinesPerPage = 6;
    job.PageHeader = {u"NOTA NR 5"_s};
    job.ColumnHeader = {u"       strona $123"_s, u"--------------------"_s};
    for (int i = 1; i <= 4; ++i)
        job.PrintText(u"wiersz %1"_s.arg(i), 1);
    QCOMPARE(transcript(lines), uR"(
NOTA NR 5
       strona    1
--------------------
wiersz 1
@|       strona    2
--------------------
wiersz 2
wiersz 3
wiersz 4
)"_s);
}

void TextJobTest::beginsAnotherDocumentOnANewPage()
{
    QStringList lines;
    _OZE job(lines, {}, 20);
    job.PageHeader = {u"NOTA NR 5"_s};
    job.PrintText(u"Razem"_s, 0);
    job.PageHeader = {u"NOTA NR 6"_s};
    job.LineNo = job.LinesPerPage + 1;
    job.PageNo = -1;
    job.PrintText(u"Razem"_s, 0);
    QCOMPARE(transcript(lines), u"\nNOTA NR 5\nRazem\n@|\nNOTA NR 6\nRazem\n"_s);
    QCOMPARE(job.PageNo, 1);
}

void TextJobTest::printsStyles()
{
    TestPrintUi ui;
    _OZE job(ui, {}, 80);
    QVERIFY(job.BeginPrint(u"Style"_s, 0));
    job.EmitLine(u"Kwota &^3^zażółć^& dalej &/gęślą/& jaźń"_s);
    QVERIFY(job.Done());

    const QList<PrintedText> texts = ui.pages().value(0).texts;
    QCOMPARE(texts.size(), 3);
    QCOMPARE(texts[0].styled, u"Kwota"_s);
    QCOMPARE(texts[1].styled, u"<b>zażółć</b>"_s);
    QCOMPARE(texts[2].styled, u"dalej <i>gęślą </i>jaźń"_s);
    QCOMPARE(texts[1].size, texts[0].size + 3);
    QVERIFY(texts[1].left > texts[0].right && texts[2].left > texts[1].right);
}

void TextJobTest::printsEnlargedLines_data()
{
    QTest::addColumn<int>("lineWidth");
    QTest::addColumn<QString>("line");
    QTest::addColumn<int>("size");
    QTest::addColumn<int>("linesTaken");
    QTest::newRow("9 points and 3") << 95 << u"&|Nota"_s << 12 << 3;
    QTest::newRow("10 points and 3 are too many") << 80 << u"&|Nota"_s << 10 << 1;
    QTest::newRow("10 points and 2") << 80 << u"2&|Nota"_s << 12 << 2;
    QTest::newRow("ordinary line") << 80 << u"x&|Nota"_s << 10 << 1;
}

void TextJobTest::printsEnlargedLines()
{
    QFETCH(int, lineWidth);
    QFETCH(QString, line);
    TestPrintUi ui;
    _OZE job(ui, {}, lineWidth);
    QVERIFY(job.BeginPrint({}, 0));
    job.EmitLine(line);
    QTEST(job.LineNo - 1, "linesTaken");
    QVERIFY(job.Done());

    const PrintedText text = ui.pages().value(0).texts.value(0);
    QCOMPARE(text.styled, line.startsWith(u'x') ? line : u"<b>Nota</b>"_s);
    QTEST(text.size, "size");
}

/// Lines that are longer than announced and pages full of enlarged words.
void TextJobTest::losesNothingAtTheEdges()
{
    TestPrintUi ui;
    _OZE job(ui, {}, 80);
    job.SetLeftMargin(6);
    QVERIFY(job.BeginPrint({}, 0));
    for (int i = 1; i <= 100; ++i)
        job.EmitLine(u"%1 &^4^Ąg^&"_s.arg(i));
    job.EmitLine(QString(150, u'W') + u"|"_s);
    QVERIFY(job.Done());

    const QList<PrintedPage> pages = ui.pages();
    int lines = 0;
    for (const PrintedPage &page : pages) {
        QVERIFY(!page.texts.isEmpty());
        for (qsizetype i = 0; i < page.texts.size(); ++i) {
            const PrintedText &text = page.texts[i];
            QVERIFY(text.left > 0 && text.right < page.width);
            QVERIFY(text.top > 0 && text.bottom < page.height);
            QVERIFY(i < 2 || text.top > page.texts[i - 2].bottom - 1); // in the line before
        }
        lines += int(page.lines().size());
    }
    QCOMPARE(lines, 101);
    QVERIFY(pages.last().texts.last().text.endsWith(u"W|"_s));
}

/// A line for each row, with pages as the job makes them.
static QStringList collectedReport(int rows)
{
    QStringList lines;
    _OZE job(lines, {}, 60, wideHeading);
    job.AddHeaderLine(u"Lp."_s);
    for (int i = 1; i <= rows; ++i)
        job.PrintText(u"wiersz %1"_s.arg(i), 1);
    return lines;
}

/// A wide one under a heading of enlarged lines.
static QStringList collectedNotice(int rows)
{
    QStringList lines;
    _OZE job(lines, {}, 90);
    job.PageHeader = QStringList(8, u"&|Zawiadomienie"_s);
    for (int i = 1; i <= rows; ++i)
        job.PrintText(u"wiersz %1"_s.arg(i).leftJustified(89) + u'|', 0);
    return lines;
}

void TextJobTest::printsCollectedTextWithTheSamePages_data()
{
    QTest::addColumn<QStringList>("lines");
    QTest::newRow("report") << collectedReport(150);
    QTest::newRow("enlarged lines") << collectedNotice(150);
}

/// Whatever the printer's resolution and margins are.
void TextJobTest::printsCollectedTextWithTheSamePages()
{
    QFETCH(QStringList, lines);
    QList<QStringList> expected{{}};
    for (const QString &line : lines) {
        if (line.startsWith(BreakMark))
            expected += QStringList();
        if (const QString text = StripLineMarkup(line).simplified(); !text.isEmpty())
            expected.last() += text;
    }
    QCOMPARE(expected.size(), 3);

    for (const bool isPrinter : {true, false}) {
        TestPrintUi ui;
        ui.isPrinter = isPrinter;
        _OZE job(ui, {}, visibleWidth(lines));
        job.expectLines(lines);
        QVERIFY(job.BeginPrint({}, 0));
        PrintLines(lines, job);
        QVERIFY(job.Done());
        QList<QStringList> printed = ui.pageLines();
        for (QStringList &page : printed)
            page.replaceInStrings(QRegularExpression(u"\\s+"_s), u" "_s);
        QCOMPARE(printed, expected);
    }
}

void TextJobTest::printsChosenPages_data()
{
    QTest::addColumn<int>("from");
    QTest::addColumn<int>("to");
    QTest::addColumn<QStringList>("firstRows");
    QTest::newRow("one") << 2 << 2 << QStringList{u"wiersz 59"_s};
    QTest::newRow("to the end") << 2 << 9 << QStringList{u"wiersz 59"_s, u"wiersz 122"_s};
}

void TextJobTest::printsChosenPages()
{
    QFETCH(int, from);
    QFETCH(int, to);
    TestPrintUi ui;
    ui.choosesPages = {from, to};
    _OZE job(ui, {}, 60);
    QVERIFY(job.BeginPrint({}, 0));
    PrintLines(collectedReport(150), job);
    QVERIFY(job.Done());
    QStringList firstRows;
    for (const QStringList &page : ui.pageLines())
        firstRows += page.value(2);
    QTEST(firstRows, "firstRows");

    // The next printout is whole again.
    _OZE next(ui, {}, 60);
    next.SkipDialog = true;
    QVERIFY(next.BeginPrint({}, 0));
    PrintLines(collectedReport(150), next);
    QVERIFY(next.Done());
    QCOMPARE(ui.pageLines().size(), 3);
}

void TextJobTest::printsTheSelection()
{
    TestPrintUi ui;
    _OZE job(ui, {}, 40);
    job.SetSelection({2, 6, 4, 4});
    QVERIFY(job.BeginPrint({}, 0));
    PrintLines({u"jeden"_s, u"dwa &^trzy^&"_s, u"cztery"_s, u"pięć sześć"_s, u"siedem"_s}, job);
    QVERIFY(job.Done());
    QCOMPARE(ui.pageLines(), (QList<QStringList>{{u"trzy"_s, u"cztery"_s, u"pięć"_s}}));

    _OZE whole(ui, {}, 40);
    whole.SetSelection({5, 10, 4, 1});
    QVERIFY(whole.BeginPrint({}, 0));
    PrintLines({u"jeden"_s, u"dwa"_s}, whole);
    QVERIFY(whole.Done());
    QCOMPARE(ui.pageLines(), (QList<QStringList>{{u"jeden"_s, u"dwa"_s}}));
}

void TextJobTest::waitsForOtherPaperOnlyOnAPrinter()
{
    for (const bool isPrinter : {true, false}) {
        TestPrintUi ui;
        ui.isPrinter = isPrinter;
        _OZE job(ui, {}, 40);
        QVERIFY(job.BeginPrint({}, 0));
        PrintLines({u"zwykły papier"_s, u"@|?|firmowy papier"_s}, job);
        QVERIFY(job.Done());
        QCOMPARE(ui.pauses, isPrinter ? 1 : 0);
        QCOMPARE(ui.pageLines().last(), QStringList{u"firmowy papier"_s});
    }
}

void TextJobTest::stopsWhenTheUserWantsIt()
{
    TestPrintUi ui;
    ui.stopsAfter = 3;
    _OZE job(ui, {}, 80);
    QVERIFY(job.BeginPrint({}, 5));
    PrintLines({u"1"_s, u"2"_s, u"3"_s, u"4"_s, u"5"_s}, job);
    QVERIFY(!job.Done());
    QCOMPARE(
        ui.pageLines(),
        (QList<QStringList>{{u"1"_s, u"2"_s, u"3"_s,
                             u"Sporządzanie wydruku zostało przerwane przez użytkownika !!!"_s}}));
}

void TextJobTest::printsNothingWhenCancelled()
{
    TestPrintUi ui;
    ui.cancels = true;
    _OZE job(ui, {}, 80);
    QVERIFY(!job.BeginPrint({}, 5));
    PrintLines({u"1"_s}, job);
    job.Done();
    QVERIFY(!QFile::exists(ui.target.pdfFile));
    QCOMPARE(ui.problems, QStringList());
}

void TextJobTest::tellsWhatFailed()
{
    TestPrintUi ui;
    ui.target.pdfFile = u"/nie/ma/nota.pdf"_s;
    _OZE job(ui, {}, 80);
    QVERIFY(job.BeginPrint({}, 0));
    PrintLines({u"1"_s}, job);
    QVERIFY(!job.Done());
    QCOMPARE(ui.problems,
             QStringList{u"Nie znaleziono katalogu: "_s + QDir::toNativeSeparators(u"/nie/ma"_s)});

    TestPrintUi nothing;
    nothing.choosesPages = {7, 8};
    _OZE empty(nothing, {}, 80);
    QVERIFY(empty.BeginPrint({}, 0));
    PrintLines({u"1"_s}, empty);
    QVERIFY(!empty.Done());
    QCOMPARE(nothing.problems, QStringList{u"Na wybranych stronach nie ma nic do wydrukowania."_s});
}

ADD_TESTS(TextJobTest)
#include "text_job_test.moc"
