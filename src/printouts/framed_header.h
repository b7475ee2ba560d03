// The column header of the documents' tables: framed cells, and above them the page number and,
// from the second page on, whose document it is.
#pragma once

#include "print/canvas_job.h"

#include <span>

/// A text between lines. Lengths are millimetres, from the left margin and from the top of the
/// frame.
struct HeaderCell {
    double left;
    double right;
    double top;
    double bottom;
    QStringView text;
};

/// The page number and, from the second page on, the title of the table.
void drawPageLine(_OZE_Graphics &job);
/// Draws the cells at Y and leaves Y below them. Texts wrap and shrink in them.
void drawFramedCells(_OZE_Graphics &job, std::span<const HeaderCell> cells, const PaperFont &font);
/// With the page number above them.
void drawFramedHeader(_OZE_Graphics &job, std::span<const HeaderCell> cells, const PaperFont &font);
/// Of a second table: below the first one the page has its number already.
void drawSecondHeader(_OZE_Graphics &job, std::span<const HeaderCell> cells, const PaperFont &font);
