// A document that is drawn on paper, ready to be printed: calculators and the viewer print
// statements, letters, cards and tables through the one function here.
#pragma once

#include "print/canvas_job.h"

struct Drawing {
    QString name = {}; ///< of the print job and, where nothing else names it, of the file
    int rows = 0;      ///< for the progress
    /// Draws it all, and ends early when the job is stopped.
    std::function<void(_OZE_Graphics &)> draw = {};
    QPageLayout::Orientation orientation = QPageLayout::Portrait;
    /// Sees the paper that was chosen, before anything is printed. False lets the user choose other
    /// paper. A drawing without it has the width of A4, and becomes smaller on narrower paper.
    std::function<bool(_OZE_Graphics &)> fits = {};
};

/// Prints to the target, which the user may change first when he is asked. False when he cancels,
/// and when it fails, which he is told.
bool PrintDrawing(PrintUi &ui, const Drawing &drawing, PrintTarget &target, bool ask = true);
