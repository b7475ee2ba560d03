#include "printouts/row_blocks.h"

#include "core/text_tools.h"
#include "printouts/text_line.h"

void TextRow::put(const TextPlace &place, const QString &text)
{
    if (IsNotBlank(text))
        addText(fields_, text, font_, QString::fromUtf16(place.caption),
                {.X = place.x, .MaxW = place.width});
}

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

/// From a row on, as far as the next one belongs to it, with the sums when the last is among them.
static void drawRows(_OZE_Graphics &job, const BlockTable &table, size_t n,
                     bool (*belongTogether)(const BlockRow &row, const BlockRow &next))
{
    const std::vector<BlockRow> &rows = table.rows;
    drawRow(job, rows[n]);
    while (n + 1 < rows.size() && belongTogether(rows[n], rows[n + 1]))
        drawRow(job, rows[++n]);
    if (n + 1 == rows.size())
        table.drawSums();
}

static void drawBlock(_OZE_Graphics &job, const BlockTable &table, size_t n)
{
    drawRows(job, table, n,
             [](const BlockRow &row, const BlockRow &) { return row.staysWithNext; });
}

static void drawGroup(_OZE_Graphics &job, const BlockTable &table, size_t n)
{
    drawRows(job, table, n,
             [](const BlockRow &, const BlockRow &next) { return !next.beginsGroup; });
}

/// False when the printout is to be stopped.
static bool printTable(_OZE_Graphics &job, const BlockTable &table)
{
    const std::vector<BlockRow> &rows = table.rows;
    if (rows.empty())
        job.keepTogether(table.drawSums); // begins the page
    for (size_t n = 0; n < rows.size(); ++n) {
        const auto group = [&] { drawGroup(job, table, n); };
        if (rows[n].beginsGroup && job.hasRoomOnAPage(group))
            job.keepTogether(group);
        // The last row asks again: a block may be higher than a page.
        if (n == 0 || n + 1 == rows.size() || !rows[n - 1].staysWithNext)
            job.keepTogether([&] { drawBlock(job, table, n); });
        drawRule(job, rows[n].above);
        if (!job.PrintRecord(rows[n].fields))
            return false;
        drawRule(job, rows[n].below);
        job.SkipY(rows[n].gapBelow);
    }
    table.drawSums();
    return true;
}

void printTables(_OZE_Graphics &job, const std::function<void()> &drawBeginning,
                 std::vector<BlockTable> tables, const std::function<void()> &drawEnd)
{
    constexpr double gap = 6;
    tables.back().drawSums = [drawSums = tables.back().drawSums, &drawEnd] {
        drawSums();
        drawEnd();
    };
    job.OnDocHeader = drawBeginning;
    for (const BlockTable &table : tables) {
        job.OnColumnHeader = table.drawHeader;
        if (&table != &tables.front())
            job.beginTable(gap, [&] { drawBlock(job, table, 0); });
        if (!printTable(job, table))
            break;
    }
    job.OnDocHeader = {};
    job.OnColumnHeader = {};
}

void drawSums(_OZE_Graphics &job, const _TSetP &row)
{
    job.DrawRule(RuleKind::Heavy);
    job.DrawRow(row);
    job.DrawRule(RuleKind::Heavy);
}
