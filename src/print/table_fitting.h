// How a table fits across the paper: in the largest letters in which its columns stand beside each
// other, or else on how many sheets that are glued together. Record grids are printed by it.
// Lengths are millimetres.
#pragma once

#include "print/paper_font.h"

#include <QStringList>

#include <vector>

/// The widest texts that a column is to hold.
struct ColumnTexts {
    QString caption;
    QString value;
};

struct TableFit {
    struct Column {
        double x = 0; ///< from the table's left edge on its sheet
        double width = 0;
        int sheet = 1;
    };

    int points = 0; ///< the size of the letters
    int sheets = 1; ///< 0: a column alone is wider than the paper
    std::vector<Column> columns = {};

    /// Where the table ends on a sheet.
    double width(int sheet) const;
};

constexpr double columnGap = 2;
constexpr int smallestTablePoints = 5;

/// The width of the whole table in that font.
double MeasureColumns(const std::vector<ColumnTexts> &columns, const PaperFont &font);
/// The font is the largest that is tried, `smallestPoints` the smallest. On several sheets the
/// letters are as large as the number of sheets allows.
TableFit FitColumns(const std::vector<ColumnTexts> &columns, const PaperFont &font,
                    double paperWidth, int smallestPoints = smallestTablePoints);

/// The formats that are wide enough for a table, and how wide that is; the margin is what a printer
/// leaves blank at both sides.
QString PaperWidthText(double width, double margin);
