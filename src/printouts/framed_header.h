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
    const char16_t *text;
};

/// Draws it at Y and leaves Y below it. Texts wrap and shrink in their cells.
void drawFramedHeader(_OZE_Graphics &job, std::span<const HeaderCell> cells, const PaperFont &font);
