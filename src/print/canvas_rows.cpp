// The rows of a drawn table and the job's own column header: first it is planned which texts stand
// where, and by this plan a row is measured and drawn.
#include "print/canvas_job.h"

#include <algorithm>
#include <vector>

using namespace Qt::StringLiterals;

struct _OZE_Graphics::Cell {
    FittedText text;
    CellMarks marks;
    int x;
    int width;
    int top; ///< below that of the row
    int sheet;
    int bottom() const { return top + text.height; }
};

struct _OZE_Graphics::RowPlan {
    std::vector<Cell> cells = {};
    int height() const
    {
        int height = 0;
        for (const Cell &cell : cells)
            height = std::max(height, cell.bottom());
        return height;
    }
};

/// The texts that stand in the cell of a field: its own, and those of later fields of its group.
static QStringList textsOfCell(const _TSetP &row, int head, int group)
{
    QStringList texts{row.GetText(head)};
    for (int n = head + 1; group > 0 && n <= row.Count(); ++n)
        if (row.GetPrint(n).Page == group)
            texts += row.GetText(n);
    return texts;
}

static bool beginsCell(const _TSetP &row, int n, int group)
{
    for (int earlier = 1; group > 0 && earlier < n; ++earlier)
        if (row.GetPrint(earlier).Page == group)
            return false;
    return row.HasPrint(n) && group >= 0;
}

_OZE_Graphics::RowPlan _OZE_Graphics::planRow(const _TSetP &row) const
{
    RowPlan plan;
    int baseline = 0;
    std::vector<int> ascents;
    for (int n = 1; n <= row.Count(); ++n) {
        const PrintAttr &print = row.GetPrint(n);
        const int group = sheets_.empty() ? print.Page : 0; // where pages are cut it is the sheet
        if (!beginsCell(row, n, group))
            continue;
        const PaperFont font(print);
        const int width = MMToDots(std::max(0.0, print.MaxW));
        const CellMarks marks = ParseCellMarkup(row.GetCaption(n));
        const FittedText text = fitText(textsOfCell(row, n, group), font,
                                        {width, MMToDots(print.MaxH), print.MinFS}, marks);
        if (text.lines.isEmpty())
            continue;
        plan.cells.push_back(
            {text, marks, MMToDots(print.X), width, MMToDots(print.Y), sheetOf(print)});
        ascents.push_back(font.ascent());
        baseline = std::max(baseline, font.ascent());
    }
    for (size_t i = 0; i < plan.cells.size(); ++i) // letters of all sizes stand on one line
        plan.cells[i].top += baseline - ascents[i];
    return plan;
}

void _OZE_Graphics::drawPlan(const RowPlan &plan, int y)
{
    for (const Cell &cell : plan.cells)
        onSheet(cell.sheet,
                [&] { drawText(cell.text, cell.marks, cell.x, y + cell.top, cell.width); });
}

int _OZE_Graphics::RowHeight(const _TSetP &row) const
{
    return planRow(row).height();
}

bool _OZE_Graphics::PrintRecord(const _TSetP &row, const _TSetP *rules)
{
    const RowPlan plan = planRow(row);
    beginRow(plan.height());
    drawRow(plan, rules);
    return endRow();
}

void _OZE_Graphics::DrawRow(const _TSetP &row, const _TSetP *rules)
{
    drawRow(planRow(row), rules);
}

void _OZE_Graphics::drawRow(const RowPlan &plan, const _TSetP *rules)
{
    const int top = Y;
    drawPlan(plan, top);
    Y += plan.height() + LineSpacing;
    if (rules)
        DrawFieldRules(*rules, top, Y);
}

// --- The job's own column header

void _OZE_Graphics::SetColumns(const _TSetP &columns, RuleKind above, RuleKind below)
{
    columns_ = columns;
    ruleAbove_ = above;
    ruleBelow_ = below;
}

/// The texts have the room up to the next column, and stand in the middle of the header.
_OZE_Graphics::RowPlan _OZE_Graphics::planColumnHeader() const
{
    RowPlan plan;
    for (int n = 1; n <= columns_.Count(); ++n) {
        const PrintAttr &print = columns_.GetPrint(n);
        const double end = columnEnd(columns_, n);
        const int width = MMToDots(std::max(0.0, end - print.X - 2 * CellPadding));
        const CellMarks marks = ParseCellMarkup(columns_.GetCaption(n));
        plan.cells.push_back({fitText({columns_.GetTrimText(n)}, PaperFont(print),
                                      {width, MMToDots(print.MaxH), print.MinFS}, marks),
                              marks, MMToDots(print.X + CellPadding), width, 0, sheetOf(print)});
    }
    const int height = plan.height();
    for (Cell &cell : plan.cells)
        cell.top = (height - cell.text.height) / 2;
    return plan;
}

/// Up to the next column, or to the end of the table on the column's sheet.
double _OZE_Graphics::columnEnd(const _TSetP &layout, int n) const
{
    const int sheet = sheetOf(layout.GetPrint(n));
    const bool isLast = n == layout.Count() || sheetOf(layout.GetPrint(n + 1)) != sheet;
    return isLast ? TableX + sheetWidth(sheet) : layout.GetPrint(n + 1).X;
}

void _OZE_Graphics::drawPageLine()
{
    const QString page = u"strona:%1"_s.arg(PageNo, 4);
    // It may be longer than a narrow table.
    const double longest = std::max(DefaultFont.widthOf(DateTimeText),
                                    DefaultFont.widthOf(TableTitle + u"   "_s + page));
    const double width =
        std::max(TableWidth, std::min(longest * 25.4 / PrintOutput::dpi, PageWidthMM() - TableX));
    if (!DateTimeText.isEmpty())
        PrintLineAt(DateTimeText, TableX, DefaultFont, width, TextAlign::Right);
    const int y = Y;
    PrintLineAt(page, TableX, DefaultFont, width, TextAlign::Right);
    // It ends in amounts, which mustn't be cut.
    const TextBox room{.width = MMToDots(width) - int(DefaultFont.widthOf(u' ' + page)),
                       .height = DefaultFont.lineHeight(),
                       .smallestPoints = 7};
    drawText(fitText({TableTitle}, DefaultFont, room, {}), {}, MMToDots(TableX), y, room.width);
}

void _OZE_Graphics::PrintColumnHeader()
{
    if (OnColumnHeader)
        return OnColumnHeader();
    if (columns_.Count() == 0)
        return;
    if (sheets_.empty())
        drawPageLine();
    else
        drawPageLineOnSheets();
    const int top = Y;
    DrawRule(ruleAbove_);
    Y -= LineSpacing;
    const RowPlan plan = planColumnHeader();
    const int height = plan.height();
    drawPlan(plan, Y + height / 2);
    Y += 2 * height;
    const int bottom = Y;
    DrawRule(ruleBelow_);
    DrawFieldRules(columns_, top, bottom);
}
