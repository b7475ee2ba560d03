// Drawn tables whose rows belong together: a group's heading with its first row, its last row with
// its sums, the last sums with what closes the document. Cards and notes of every calculator are
// printed with it.
#pragma once

#include "print/canvas_job.h"

struct BlockRule {
    RuleKind kind = RuleKind::None;
    double x = 0;     ///< in millimetres
    double width = 0; ///< 0: as the table
};

struct BlockRow {
    _TSetP fields; ///< texts at their places
    BlockRule above = {};
    BlockRule below = {};
    double gapBelow = 0;        ///< in millimetres
    bool staysWithNext = false; ///< on one page
};

/// Prints the rows and what closes them, which stays with the last. False when the printout is to
/// be stopped.
bool printBlocks(_OZE_Graphics &job, const std::vector<BlockRow> &rows,
                 const std::function<void()> &close);
