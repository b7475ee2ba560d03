// The sums below the tables of settlement statements, each with what it is made of: the first is
// the whole, the others are its parts.
#pragma once

#include <QString>

#include <vector>

class _OZE;
class _OZE_Graphics;

struct StatementSum {
    const char16_t *text; ///< in the text form
    const char16_t *drawn;
    double amount;
    QString remark = {}; ///< in the text form
    QString drawnRemark = {};
};
using StatementSummary = std::vector<StatementSum>;

void printSummary(_OZE &job, const StatementSummary &summary);
/// So many millimetres from the left margin.
void drawSummary(_OZE_Graphics &job, const StatementSummary &summary, double left);
