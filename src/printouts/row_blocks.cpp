#include "printouts/row_blocks.h"

static void drawRule(_OZE_Graphics &job, const BlockRule &rule)
{
    if (rule.kind == RuleKind::None)
        return;
    if (rule.width > 0)
        job.DrawRule(rule.kind, rule.x, rule.width);
    else
        job.DrawRule(rule.kind);
}

static void drawRow(_OZE_Graphics &job, const BlockRow &row)
{
    drawRule(job, row.above);
    job.DrawRow(row.fields);
    drawRule(job, row.below);
    job.SkipY(row.gapBelow);
}

bool printBlocks(_OZE_Graphics &job, const std::vector<BlockRow> &rows,
                 const std::function<void()> &close)
{
    if (rows.empty())
        job.keepTogether(close); // begins the page
    for (size_t first = 0; first < rows.size(); ++first) {
        // The last row asks again: a block may be higher than a page.
        const bool isLast = first + 1 == rows.size();
        if (first == 0 || isLast || !rows[first - 1].staysWithNext) {
            job.keepTogether([&] {
                size_t n = first;
                drawRow(job, rows[n]);
                while (n + 1 < rows.size() && rows[n].staysWithNext)
                    drawRow(job, rows[++n]);
                if (n + 1 == rows.size())
                    close();
            });
        }
        const BlockRow &row = rows[first];
        drawRule(job, row.above);
        if (!job.PrintRecord(row.fields))
            return false;
        drawRule(job, row.below);
        job.SkipY(row.gapBelow);
    }
    close();
    return true;
}
