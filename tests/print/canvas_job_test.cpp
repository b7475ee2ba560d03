#include "harness/harness.h"
#include "print/drawing.h"
#include "print/test_print_ui.h"

using namespace Qt::StringLiterals;

/// A row with a number, a description and an amount.
static _TSetP rowLayout()
{
    _TSetP row = _TSetP::CreateForPrint();
    const auto add = [&](const QString &name, const QString &caption, double x, double width) {
        PrintAttr print{.FontName = u"Tahoma"_s, .FontSize = 9, .X = x, .MaxW = width};
        row.AddPrintField(name, caption, ValueType::Text, 80, 0, 0, 0, print);
    };
    add(u"lp"_s, u"Lp<"_s, 0, 8);
    add(u"opis"_s, u"Opis"_s, 10, 50);
    add(u"kwota"_s, u"Kwota<"_s, 62, 18);
    return row;
}

static _TSetP filled(_TSetP row, const QString &lp, const QString &text, const QString &amount)
{
    row.SetText(1, lp);
    row.SetText(2, text);
    row.SetText(3, amount);
    return row;
}

/// A list with a header on every page, and a sum with a signature that stay with the last row.
static Drawing listOf(int rows)
{
    return {.name = u"Wykaz"_s, .rows = rows, .draw = [rows](_OZE_Graphics &job) {
                job.OnDocHeader = [&] { job.PrintLineAt(u"WYKAZ"_s, 0, job.DefaultFont); };
                job.OnColumnHeader = [&] {
                    job.PrintLineAt(u"strona: %1"_s.arg(job.PageNo), 0, job.DefaultFont);
                    job.DrawRule(RuleKind::Solid);
                };
                const auto closing = [&] {
                    job.DrawRule(RuleKind::Heavy);
                    job.DrawRow(filled(rowLayout(), {}, u"Razem"_s, u"9,00"_s));
                    job.SkipY(20);
                    job.PrintLineAt(u"podpis"_s, 100, job.DefaultFont);
                };
                for (int i = 1; i <= rows; ++i) {
                    const _TSetP row =
                        filled(rowLayout(), u"%1."_s.arg(i), u"Czynsz"_s, u"%1,00"_s.arg(i * 1000));
                    job.keepTogether([&] {
                        job.DrawRow(row);
                        if (i == rows)
                            closing();
                    });
                    if (!job.PrintRecord(row))
                        return;
                }
                closing();
            }};
}

class CanvasJobTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void keepsTheClosingWithTheLastRow();
    void rulesAboveARowStandBelowTheHeader();
    void placesTexts();
    void rowsShareABaseline();
    void stacksFieldsOfOneCell();
    void drawsItsOwnColumnHeader();
    void keepsTheAmountInALongTitle();
    void cutsWidePagesIntoSheets();
    void printsChosenPages();
    void marginsAreWiderWhereThePrinterNeedsIt();
    void tellsWhenItWasStopped();
    void tellsWhatFailed();

private:
    static QList<QStringList> print(TestPrintUi &ui, const Drawing &drawing)
    {
        PrintTarget target;
        return PrintDrawing(ui, drawing, target) ? ui.pageLines() : QList<QStringList>();
    }
    static PrintedPage printed(const std::function<void(_OZE_Graphics &)> &draw)
    {
        TestPrintUi ui;
        PrintTarget target;
        return PrintDrawing(ui, {.draw = draw}, target) ? ui.pages().value(0) : PrintedPage();
    }
};

void CanvasJobTest::keepsTheClosingWithTheLastRow()
{
    for (const int rows : {1, 52, 53, 54, 55, 60, 61, 62, 63, 130}) {
        TestPrintUi ui;
        const QList<QStringList> pages = print(ui, listOf(rows));
        QCOMPARE(pages.size(), rows < 54 ? 1 : rows < 130 ? 2 : 3);
        QStringList numbers;
        for (int i = 0; i < pages.size(); ++i) {
            QCOMPARE(pages[i].mid(0, i == 0 ? 2 : 1).last(), u"strona: %1"_s.arg(i + 1));
            for (const QString &line : pages[i])
                if (line.contains(u"Czynsz"_s))
                    numbers += line.section(u'.', 0, 0);
        }
        QCOMPARE(numbers.size(), rows);
        QCOMPARE(numbers.last(), QString::number(rows));
        const QStringList last = pages.last();
        QVERIFY(last[last.size() - 3].startsWith(QString::number(rows)));
        QCOMPARE(last.mid(last.size() - 2), (QStringList{u"Razem 9,00"_s, u"podpis"_s}));
        const PrintedPage page = ui.pages().last();
        QVERIFY(page.texts.last().bottom < page.height - 14 * 72 / 25.4);
    }
}

/// As the heavy one above the sums, when these begin a page.
void CanvasJobTest::rulesAboveARowStandBelowTheHeader()
{
    TestPrintUi ui;
    const QList<QStringList> pages =
        print(ui, {.draw = [](_OZE_Graphics &job) {
                  job.OnColumnHeader = [&] { job.PrintLineAt(u"strona"_s, 0, job.DefaultFont); };
                  for (int i = 1; i <= 40; ++i) {
                      const _TSetP row = filled(rowLayout(), u"%1."_s.arg(i), u"Czynsz"_s, {});
                      const auto rule = [&] { job.PrintLineAt(u"- - -"_s, 0, job.DefaultFont); };
                      job.keepTogether([&] {
                          rule();
                          job.DrawRow(row);
                      });
                      rule();
                      job.PrintRecord(row);
                  }
              }});
    QCOMPARE(pages.size(), 2);
    QCOMPARE(pages[1].first(), u"strona"_s);
}

void CanvasJobTest::placesTexts()
{
    const PrintedPage page = printed([](_OZE_Graphics &job) {
        const PaperFont font(u"Tahoma"_s, 10);
        const auto put = [&](const QString &text, double y, TextAlign align) {
            job.TextOutMM(text, 20, y, 50, font, align);
        };
        put(u"lewo"_s, 0, TextAlign::Left);
        put(u"środek"_s, 10, TextAlign::Centre);
        put(u"prawo"_s, 20, TextAlign::Right);
        put(u"Dłużnik :"_s, 30, TextAlign::Justify);
    });
    const auto mm = [](double points) { return points * 25.4 / 72; };
    const auto near = [&](double points, double expected) {
        return qAbs(mm(points) - expected) < 0.4;
    };
    const QList<PrintedText> texts = page.texts;
    // The text area begins 10 mm from the left edge of the paper, 14 mm from the upper one.
    QVERIFY(near(texts[0].left, 30) && near(texts[0].top, 14));
    QVERIFY(near((texts[1].left + texts[1].right) / 2, 55) && near(texts[1].top, 24));
    QVERIFY(near(texts[2].right, 80));
    QVERIFY(near(texts[3].left, 30) && near(texts.last().right, 80));
}

void CanvasJobTest::rowsShareABaseline()
{
    const PrintedPage page = printed([](_OZE_Graphics &job) {
        _TSetP row = filled(rowLayout(), u"1."_s, u"Opłata"_s, u"7,00"_s);
        row.SetPrintFontSize(2, 14);
        job.DrawRow(row);
        job.DrawRow(row);
    });
    const QStringList lines = page.lines();
    QCOMPARE(lines.size(), 2);
    const PrintedText &small = page.texts[0];
    const PrintedText &large = page.texts[1];
    QVERIFY(small.top > large.top + 2 && small.bottom < large.bottom + 0.5);
    QVERIFY(page.texts[3].top > large.bottom - 1);
}

void CanvasJobTest::stacksFieldsOfOneCell()
{
    const PrintedPage page = printed([](_OZE_Graphics &job) {
        _TSetP row = filled(rowLayout(), u"1."_s, u"Czynsz za lipiec"_s, u"7,00"_s);
        row.AddPrintField(u"opis2"_s, {}, ValueType::Text, 80, 0, 0, 0, row.GetPrint(2));
        row.SetText(4, u"lokal 14"_s);
        row.SetPrintPage(2, 1);
        row.SetPrintPage(4, 1);
        job.PrintRecord(row);
        job.PrintRecord(filled(rowLayout(), u"2."_s, {}, {}));
    });
    QCOMPARE(page.lines(), (QStringList{u"1. Czynsz za lipiec 7,00"_s, u"lokal 14"_s, u"2."_s}));
}

void CanvasJobTest::drawsItsOwnColumnHeader()
{
    const PrintedPage page = printed([](_OZE_Graphics &job) {
        _TSetP columns = rowLayout();
        columns.CaptionsToValues();
        job.TableWidth = 82;
        job.CellPadding = 0.8;
        job.TableTitle = u"Należności"_s;
        job.SetColumns(columns);
        job.PrintRecord(filled(rowLayout(), u"1."_s, u"Czynsz"_s, u"7,00"_s));
    });
    QCOMPARE(page.lines(),
             (QStringList{u"Należności strona:   1"_s, u"Lp Opis Kwota"_s, u"1. Czynsz 7,00"_s}));
}

/// A cut one would be another.
void CanvasJobTest::keepsTheAmountInALongTitle()
{
    const QString title = u"Dokument: GK.3160.128.2017 Kowalska-Wiśniewska Anna i Jan Rozliczone "
                          "wpłaty: 3 996 252,06 zł (w tym odsetki: 506 611,00 zł)"_s;
    const PrintedPage page = printed([&title](_OZE_Graphics &job) {
        job.TableTitle = title;
        job.SetColumns(rowLayout());
        job.PrintRecord(filled(rowLayout(), u"1."_s, u"Czynsz"_s, u"7,00"_s));
    });
    QCOMPARE(page.lines().value(0), title + u" strona:   1"_s);
}

/// A table of three columns on two sheets of paper.
void CanvasJobTest::cutsWidePagesIntoSheets()
{
    TestPrintUi ui;
    const auto draw = [](_OZE_Graphics &job) {
        _TSetP columns = filled(rowLayout(), u"Lp."_s, u"Opis"_s, u"Kwota"_s);
        _TSetP row = rowLayout();
        for (_TSetP *layout : {&columns, &row}) {
            layout->SetPrintPage(1, 1);
            layout->SetPrintPage(2, 1);
            layout->SetPrintPage(3, 2);
            layout->SetPrintX(3, 0);
        }
        job.CellPadding = 0.8;
        job.SetColumns(columns);
        job.SetPartCount(2);
        job.TableTitle = u"Wykaz należności najemców lokali przy ulicy Lipowej"_s;
        for (int i = 1; i <= 70; ++i)
            job.PrintRecord(filled(row, u"%1."_s.arg(i), u"Czynsz"_s, u"%1,00"_s.arg(i)));
    };
    const QList<QStringList> sheets = print(ui, {.name = u"Wykaz"_s, .draw = draw});
    QCOMPARE(sheets.size(), 4);
    QCOMPARE(sheets[0][0], u"(A)"_s);
    QCOMPARE(sheets[0].last(), u"(A)"_s);
    QCOMPARE(sheets[1][0], u"(B)"_s);
    QVERIFY(sheets[0][1].endsWith(u"(1)"_s));
    QVERIFY(sheets[3][1].contains(u"strona:"_s) || sheets[2][1].contains(u"strona:"_s));
    const auto has = [&](int sheet, const QString &line) { return sheets[sheet].contains(line); };
    QVERIFY(has(0, u"Lp. Opis"_s) && has(1, u"Kwota"_s) && has(2, u"Lp. Opis"_s));
    QVERIFY(has(0, u"7. Czynsz"_s) && has(1, u"7,00"_s) && !has(0, u"7,00"_s));
    QVERIFY(has(2, u"70. Czynsz"_s) && has(3, u"70,00"_s));
}

void CanvasJobTest::printsChosenPages()
{
    TestPrintUi ui;
    ui.choosesPages = {2, 3};
    const QList<QStringList> pages = print(ui, listOf(250));
    QCOMPARE(pages.size(), 2);
    QCOMPARE(pages[0][0], u"strona: 2"_s);
    QCOMPARE(pages[1][0], u"strona: 3"_s);
}

void CanvasJobTest::marginsAreWiderWhereThePrinterNeedsIt()
{
    TestPrintUi ui;
    ui.isPrinter = true; // leaves 20 mm blank at the foot
    const int rowsOnPage = int(print(ui, listOf(100)).value(0).size());
    QVERIFY(rowsOnPage > 40);
    const PrintedPage page = ui.pages().first();
    QVERIFY(page.texts.last().bottom < page.height - 20 * 72 / 25.4);
}

void CanvasJobTest::tellsWhenItWasStopped()
{
    TestPrintUi ui;
    ui.stopsAfter = 3;
    const QStringList lines = print(ui, listOf(20)).value(0);
    QCOMPARE(lines.size(), 6);
    QVERIFY(lines[4].startsWith(u"3. "_s));
    QCOMPARE(lines[5], u"Sporządzanie wydruku zostało przerwane przez użytkownika !!!"_s);
}

void CanvasJobTest::tellsWhatFailed()
{
    TestPrintUi ui;
    ui.target.pdfFile = u"/nie/ma/a.pdf"_s;
    PrintTarget target;
    QVERIFY(!PrintDrawing(ui, listOf(3), target));
    QCOMPARE(ui.problems.size(), 1);

    ui.cancels = true;
    QVERIFY(!PrintDrawing(ui, listOf(3), target));
    QCOMPARE(ui.problems.size(), 1);
}

ADD_TESTS(CanvasJobTest)
#include "canvas_job_test.moc"
