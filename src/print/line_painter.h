// Lays report lines on sheets in "Courier New" and knows how many of them a sheet holds. The text
// job decides where pages end.
#pragma once

#include "print/line_markup.h"
#include "print/print_output.h"

#include <vector>

/// How much text of one size a sheet holds.
struct TextGrid {
    int points = 0;
    int charsPerLine = 0;
    int linesPerPage = 0;
};

/// The largest size, from 10 points down to 4, in which a line of so many characters and a page of
/// so many lines fit. Without any the smallest.
TextGrid fitText(const PrintOutput &output, int characters, int lines = 0);

/// On A4 upright, in the size that lines of so many characters have there.
int linesOnPaper(int characters);

/// Landscape when a line of so many characters doesn't fit otherwise, be it in the smallest size.
QPageLayout::Orientation OrientationForWidth(int characters);

class LinePainter
{
public:
    LinePainter(PrintOutput &output, int points);

    /// For all text, besides the styles that lines have themselves.
    void setStyle(TextStyles style) { style_ = style; }
    void setLeftMargin(int characters) { leftMargin_ = characters; }

    /// The line is `enlargement` points larger than the others.
    double heightOf(const LineMarkup &markup, int enlargement) const;
    double pageHeight() const { return area_.height(); }

    /// A line that would go beyond the sheet in rows of so many characters, broken between words.
    std::vector<LineMarkup> rowsOf(QStringView line, LineMarkup markup, int enlargement,
                                   int characters) const;

    /// Below the line before. False when the printer fails.
    bool draw(QStringView line, const LineMarkup &markup, int enlargement);
    void endSheet();

private:
    int sizeOf(const StyledRun &run, int enlargement) const;
    qsizetype rowEnd(QStringView line, const LineMarkup &markup, int enlargement,
                     double width) const;

    PrintOutput &output_;
    QRectF area_;
    int points_;
    int leftMargin_ = 0;
    TextStyles style_ = {};
    double y_ = 0;
};
