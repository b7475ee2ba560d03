#include "harness/harness.h"
#include "harness/test_services.h"
#include "print/printed_pages.h"
#include "print/windows/grid_printing.h"
#include "toolkit/record_grid.h"

using namespace Qt::StringLiterals;

class GridPrintingTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        fields_ = _TSetP();
        fields_.AddField(u"kwota"_s, u"Kwota"_s, ValueType::ZD, 12, 2);
        fields_.AddField(u"termin"_s, u"Termin"_s, ValueType::DT, 10);
        fields_.AddField(u"opis"_s, u"Opis"_s, ValueType::S, 30, 0, 12);
        fields_.AddField(u"wplata"_s, u"Wpłata"_s, ValueType::ZD, 10, 2);
        grid_ = std::make_unique<_TTabela>(fields_, program_.services);
        const QList<QStringList> rows = {
            {u"1234,5"_s, u"2024.01.15"_s, u"Czynsz"_s, u"0"_s},
            {u"100"_s, u"2024.02.15"_s, u"Czynsz za lokal przy ul. Żółtej"_s, {}},
            {u"0,25"_s, u"2024.03.15"_s, {}, u"7"_s},
            {u"3"_s, {}, u"Opłata"_s, u"1"_s}};
        for (const QStringList &row : rows) {
            grid_->AppendRow();
            for (int i = 0; i < row.size(); ++i)
                grid_->SetCellText(grid_->DataRows(), i + 1, row[i]);
        }
        grid_->AppendRow(); // where the user would type on
        grid_->rows().setMarked(2, true);
        grid_->ClearModified();
    }

    void listsWhatIsWanted_data()
    {
        QTest::addColumn<QString>("fields");
        QTest::addColumn<QRect>("selected"); ///< columns and rows, from 0; none for one cell
        QTest::addColumn<bool>("sums");
        const QRect none;
        QTest::newRow("all") << QString() << none << false;
        QTest::newRow("numbers, marks, sums") << u"#"_s << none << true;
        QTest::newRow("some columns in another order") << u"opis nic kwota"_s << none << false;
        QTest::newRow("narrow columns") << u"#%kwota opis wplata"_s << none << false;
        QTest::newRow("selected cells") << QString() << QRect(0, 1, 2, 2) << true;
        QTest::newRow("selected cells of some columns")
            << u"#opis kwota"_s << QRect(0, 0, 2, 2) << false;
    }
    /// All of them in one file, each under its name.
    void listsWhatIsWanted()
    {
        QFETCH(const QString, fields);
        QFETCH(const QRect, selected);
        QFETCH(const bool, sums);
        if (!selected.isEmpty())
            grid_->selectionModel()->select(
                {grid_->model()->index(selected.top(), selected.left()),
                 grid_->model()->index(selected.bottom(), selected.right())},
                QItemSelectionModel::ClearAndSelect);
        const QStringList lines = gridLines(*grid_, {u"VELT-YRT"_s, u"Rozliczenie"_s, fields, sums},
                                            program_.calendar.now());
        QString listing;
        for (const QString &line : lines)
            listing += line.trimmed().isEmpty() ? u"\n"_s : line + u'\n';

        const QString all = QString::fromUtf8(testData("grid_listings.txt"));
        const QString heading = u"== %1\n"_s.arg(QLatin1StringView(QTest::currentDataTag()));
        const QString expected = all.section(heading, 1).section(u"== "_s, 0, 0);
        QCOMPARE(listing, expected);
        QCOMPARE(grid_->DataRows(), 5);
        QVERIFY(!grid_->TableModified);
    }

    void repeatsItsHeadingOnEveryPage()
    {
        for (int i = 0; i < 100; ++i) {
            grid_->AppendRow();
            grid_->SetCellText(grid_->DataRows(), 1, u"1"_s);
        }
        const QStringList lines =
            gridLines(*grid_, {u"VELT"_s, u"Rozliczenie wszystkich należności"_s, u"kwota"_s, true},
                      program_.calendar.now());
        int pages = 0;
        for (int i = 0; i < lines.size(); ++i) {
            if (!lines[i].startsWith(u"@|"))
                continue;
            ++pages;
            QCOMPARE(lines[i - 1], QString(15, u'-'));
            QCOMPARE(lines[i].trimmed(), u"@|   Strona    2"_s);
            QCOMPARE(lines[i + 1], u"Rozliczenie wszystkich należności"_s);
            QCOMPARE(lines[i + 3], u"| KWOTA       |"_s);
        }
        QCOMPARE(pages, 1);
        QVERIFY(lines[lines.size() - 2].contains(u"1 437,75"_s));
    }

    void drawsTheSameRows()
    {
        const QList<PrintedPage> pages = printed(*grid_, {u"VELT-YRT"_s, u"Spis"_s, u"#"_s, true});
        QCOMPARE(program_.prompter.asked(),
                 QStringList{u"Drukarka: Zapisano plik:\n\n%1 [Dalej]"_s.arg(
                     QDir::toNativeSeparators(program_.prompter.printTo))});
        QCOMPARE(pages.size(), 1);
        QVERIFY(pages[0].width < pages[0].height);
        QCOMPARE(
            pages[0].lines().mid(0, 10),
            (QStringList{u"VELT-YRT"_s, u"Spis"_s, u"2024.05.17 12:30"_s, u"strona:   1"_s,
                         u"Lp. Kwota Termin Opis Wpłata"_s, u"1 1 234,50 2024.01.15 Czynsz 0,00"_s,
                         u"2# 100,00 2024.02.15 Czynsz za lokal przy ul. Żółte"_s,
                         u"3 0,25 2024.03.15 7,00"_s, u"4 3,00 Opłata 1,00"_s,
                         u"SUMA 1 337,75 8,00"_s}));
    }

    /// A column that only shows marks hides none of the others.
    void columnsWithoutACaptionAreListed()
    {
        _TSetP fields;
        fields.AddField(u"U"_s, u" "_s, ValueType::S, 1);
        fields.AddField(u"kwt"_s, u"Kwota"_s, ValueType::ZD, 14, 2);
        _TTabela grid(fields, program_.services);
        grid.AppendRow();
        grid.SetCellText(1, 2, u"999"_s);
        const QString page = printed(grid, {u"VELT"_s, u"Spis"_s}).value(0).lines().join(u'\n');
        QVERIFY(page.contains(u"Kwota\n999,00"_s));
    }

    /// Its date stays on the paper, and its columns say what is empty.
    void aNarrowTableWithoutRowsHasItsHeaders()
    {
        _TSetP fields;
        fields.AddField(u"rok"_s, u"Rok"_s, ValueType::W, 4);
        const _TTabela grid(fields, program_.services);
        const QList<PrintedPage> pages = printed(grid, {u"VELT"_s, u"Lata"_s});
        QCOMPARE(pages.size(), 1);
        QCOMPARE(
            pages[0].lines().mid(0, 5),
            (QStringList{u"VELT"_s, u"Lata"_s, u"2024.05.17 12:30"_s, u"strona:   1"_s, u"Rok"_s}));
        for (const PrintedText &text : pages[0].texts)
            QVERIFY2(text.left >= pages[0].texts[0].left - 1, qPrintable(text.text));
    }

    /// One long note makes no table of small letters, and has more than a word on a line.
    void longNotesWrap()
    {
        _TSetP fields;
        fields.AddField(u"kod"_s, u"Kod"_s, ValueType::S, 10);
        fields.AddField(u"nazwa"_s, u"Nazwa"_s, ValueType::S, 120);
        fields.AddField(u"uwagi"_s, u"Uwagi"_s, ValueType::S, 250, 0, 12);
        _TTabela grid(fields, program_.services);
        grid.AppendRow();
        const QString words = u"Wypłata następuje po okazaniu dowodu osobistego "_s;
        grid.SetCellText(1, 1, u"W1"_s);
        grid.SetCellText(1, 2, words.repeated(2).trimmed());
        grid.SetCellText(1, 3, words.repeated(5).trimmed());
        const PrintedPage page = printed(grid, {.header = u"VELT"_s, .title = u"Spis"_s}).value(0);
        for (const PrintedText &text : page.texts)
            QVERIFY2(text.size >= 8 || text.text.contains(u"VELT"), qPrintable(text.text));
        QCOMPARE(page.lines().join(u' ').count(u"dowodu"_s), 7);
        QVERIFY(page.lines().size() < 15);
    }

    /// The user first wants other paper, and then the sheets.
    void cutsWideTablesIntoSheets()
    {
        _TSetP fields;
        for (int col = 1; col <= 40; ++col)
            fields.AddField(u"k%1"_s.arg(col), u"Kolumna %1"_s.arg(col), ValueType::ZD, 14, 2);
        _TTabela grid(fields, program_.services);
        for (int row = 1; row <= 60; ++row) {
            grid.AppendRow();
            for (int col = 1; col <= 40; ++col)
                grid.SetCellText(row, col, QString::number(row * 1000 + col));
        }
        program_.prompter.answers = {{1}, {2}};
        const QList<PrintedPage> sheets =
            printed(grid, {u"VELT-YRT"_s, u"Zestawienie należności gminy"_s});
        QCOMPARE(program_.prompter.questions.size(), 3);
        QCOMPARE(program_.prompter.questions[0].buttons,
                 u"Zmiana parametrów wydruku|Wydruk złożony z 2 części"_s);
        QCOMPARE(sheets.size(), 4); // two pages
        QString all;
        for (const PrintedPage &sheet : sheets) {
            for (const PrintedText &text : sheet.texts) {
                QVERIFY(text.right <= sheet.width);
                all += text.text + u'\n';
            }
        }
        QCOMPARE(all.count(u"Kolumna"), 2 * 40);
        for (const QStringView expected : {u"60 040,00", u"(A)", u"(B)"})
            QVERIFY(all.contains(expected));
    }

private:
    QList<PrintedPage> printed(const _TTabela &grid, const GridListing &listing)
    {
        program_.prompter.questions.clear();
        program_.prompter.printTo = program_.folder.filePath(u"a.pdf"_s);
        PrintFields(grid, listing, GridOutput::Printer, program_.services, nullptr);
        return printedPages(program_.prompter.printTo);
    }

    TestServices program_;
    _TSetP fields_;
    std::unique_ptr<_TTabela> grid_;
};

ADD_TESTS(GridPrintingTest)

#include "grid_printing_test.moc"
