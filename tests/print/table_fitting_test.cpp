/*
 * Checks how a table is fitted to paper by a smaller font or more sheets, and which papers are
 * proposed for a width. The paper is derived from the measured table, so the rows hold proportions
 * instead of absolute widths.
 */
#include "harness/harness.h"
#include "print/table_fitting.h"

using namespace Qt::StringLiterals;

class TableFittingTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void fitsTheTable_data()
    {
        QTest::addColumn<int>("columns");
        QTest::addColumn<int>("tenths"); ///< of the table's width at 10 points
        QTest::addColumn<int>("points");
        QTest::addColumn<int>("sheets");
        QTest::newRow("has room") << 4 << 11 << 10 << 1;
        QTest::newRow("a little too wide") << 4 << 9 << 8 << 1;
        // One sheet would need about 4 points, so the columns are spread over two sheets at a
        // readable size.
        QTest::newRow("on two sheets") << 4 << 4 << 7 << 2;
        // A single column cannot be divided; 0 sheets says that it does not fit even at 5 points.
        QTest::newRow("a column is wider than the paper") << 1 << 4 << 5 << 0;
    }
    void fitsTheTable()
    {
        QFETCH(const int, columns);
        QFETCH(const int, tenths);
        const std::vector<ColumnTexts> texts(size_t(columns), {u"Kwota"_s, u"123 456 789,00 zł"_s});
        const double paper = MeasureColumns(texts, font_) * tenths / 10;
        const TableFit fit = FitColumns(texts, font_, paper);
        QTEST(fit.points, "points");
        QTEST(fit.sheets, "sheets");

        // Side by side on each sheet, with the gap between them, and within the paper.
        double end = 0;
        int sheet = 1;
        for (const TableFit::Column &column : fit.columns) {
            // exchange returns the sheet of the previous column; when it differs, positions start
            // again from the left edge.
            if (std::exchange(sheet, column.sheet) != column.sheet)
                end = 0;
            // Half a gap lies on either side of a column, which makes one whole gap between
            // neighbours.
            QCOMPARE(column.x, end + columnGap / 2);
            end = column.x + column.width + columnGap / 2;
            QVERIFY(end <= paper + 0.001);
            // The amount is longer than the caption and sets the width. Text is measured in 600ths
            // of an inch, the column in millimetres.
            QCOMPARE(column.width, font_.resized(fit.points).widthOf(texts[0].value) * 25.4 / 600);
        }
    }

    void namesThePaper_data()
    {
        QTest::addColumn<double>("width");
        QTest::addColumn<QString>("text");
        // 300 and the 10 passed below make 310 mm. A3 is 297 mm wide upright, so it is offered
        // only lying, with 420 mm.
        QTest::newRow("A3") << 300.0
                            << u"A2, A3 (poziomo), B3, B4 (poziomo), C3, C4 (poziomo)\r\n\r\n"
                               "Minimalna szerokość papieru: 310 mm."_s;
        QTest::newRow("wider than all")
            << 1404.0 << u"Wymagany papier o szerokości minimum: 1414 mm."_s;
    }
    void namesThePaper()
    {
        QFETCH(const double, width);
        QTEST(PaperWidthText(width, 10), "text");
    }

private:
    const PaperFont font_{u"Tahoma"_s, 10};
};

ADD_TESTS(TableFittingTest)

#include "table_fitting_test.moc"
