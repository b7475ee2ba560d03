#include "print/table_fitting.h"

#include "print/print_output.h"

#include <algorithm>

using namespace Qt::StringLiterals;

static double columnWidth(const ColumnTexts &column, const PaperFont &font)
{
    constexpr double dotsPerMm = PrintOutput::dpi / 25.4;
    return std::max(font.widthOf(column.caption), font.widthOf(column.value)) / dotsPerMm;
}

double TableFit::width(int sheet) const
{
    double end = 0;
    for (const Column &column : columns) {
        if (column.sheet == sheet)
            end = std::max(end, column.x + column.width + columnGap / 2);
    }
    return end;
}

double MeasureColumns(const std::vector<ColumnTexts> &columns, const PaperFont &font)
{
    double width = 0;
    for (const ColumnTexts &column : columns)
        width += columnWidth(column, font) + columnGap;
    return width;
}

/// Places the columns from left to right, each sheet as full as it can be.
static TableFit placeColumns(const std::vector<ColumnTexts> &columns, const PaperFont &font,
                             double paperWidth)
{
    TableFit fit{font.points(), 1, {}};
    double x = columnGap / 2;
    for (const ColumnTexts &column : columns) {
        const double width = columnWidth(column, font);
        if (width + columnGap > paperWidth)
            return {font.points(), 0, {}};
        if (x + width + columnGap / 2 > paperWidth) {
            ++fit.sheets;
            x = columnGap / 2;
        }
        fit.columns.push_back({x, width, fit.sheets});
        x += width + columnGap;
    }
    return fit;
}

TableFit FitColumns(const std::vector<ColumnTexts> &columns, const PaperFont &font,
                    double paperWidth, int smallestPoints)
{
    const int smallest = std::clamp(smallestPoints, 1, font.points());
    const int fewest = placeColumns(columns, font.resized(smallest), paperWidth).sheets;
    for (int points = font.points(); points > smallest; --points) {
        TableFit fit = placeColumns(columns, font.resized(points), paperWidth);
        if (fit.sheets == fewest && fewest > 0)
            return fit;
    }
    return placeColumns(columns, font.resized(smallest), paperWidth);
}

QString PaperWidthText(double width, double margin)
{
    // The sides of the paper formats, and those that are wider, upright or on their side.
    static constexpr std::pair<int, QStringView> formats[] = {
        {1414, u""},
        {1297, u"B0 (poziomo)"},
        {1189, u"B0 (poziomo), C0 (poziomo)"},
        {1000, u"A0 (poziomo), B0 (poziomo), C0 (poziomo)"},
        {917, u"A0 (poziomo), B0, B1 (poziomo), C0 (poziomo)"},
        {841, u"A0 (poziomo), B0, B1 (poziomo), C0, C1 (poziomo)"},
        {707, u"A0, A1 (poziomo), B0, B1 (poziomo), C0, C1 (poziomo)"},
        {648, u"A0, A1 (poziomo), B1, B2 (poziomo), C0, C1 (poziomo)"},
        {594, u"A0, A1 (poziomo), B1, B2 (poziomo), C1, C2 (poziomo)"},
        {500, u"A1, A2 (poziomo), B1, B2 (poziomo), C1, C2 (poziomo)"},
        {458, u"A1, A2 (poziomo), B2, B3 (poziomo), C1, C2 (poziomo)"},
        {420, u"A1, A2 (poziomo), B2, B3 (poziomo), C2, C3 (poziomo)"},
        {353, u"A2, A3 (poziomo), B2, B3 (poziomo), C2, C3 (poziomo)"},
        {324, u"A2, A3 (poziomo), B3, B4 (poziomo), C2, C3 (poziomo)"},
        {297, u"A2, A3 (poziomo), B3, B4 (poziomo), C3, C4 (poziomo)"},
        {250, u"A3, A4 (poziomo), B3, B4 (poziomo), C3, C4 (poziomo)"},
        {229, u"A3, A4 (poziomo), B4, B5 (poziomo), C3, C4 (poziomo)"},
        {210, u"A3, A4 (poziomo), B4, B5 (poziomo), C4, C5 (poziomo)"},
        {176, u"A4, A5 (poziomo), B4, B5 (poziomo), C4, C5 (poziomo)"},
        {162, u"A4, A5 (poziomo), B5, B6 (poziomo), C4, C5 (poziomo)"},
        {148, u"A4, A5 (poziomo), B5, B6 (poziomo), C5, C6 (poziomo)"},
        {125, u"A5, A6 (poziomo), B5, B6 (poziomo), C5, C6 (poziomo)"},
        {114, u"A5, A6 (poziomo), B6, B7 (poziomo), C5, C6 (poziomo)"},
        {105, u"A5, A6 (poziomo), B6, B7 (poziomo), C6, C7 (poziomo)"},
        {88, u"A6, A7 (poziomo), B6, B7 (poziomo), C6, C7 (poziomo)"},
        {81, u"A6, A7 (poziomo), B7, B8 (poziomo), C6, C7 (poziomo)"},
        {74, u"A6, A7 (poziomo), B7, B8 (poziomo), C7, C8 (poziomo)"},
        {62, u"A7, A8 (poziomo), B7, B8 (poziomo), C7, C8 (poziomo)"},
        {57, u"A7, A8 (poziomo), B8, B9 (poziomo), C7, C8 (poziomo)"},
        {52, u"A7, A8 (poziomo), B8, B9 (poziomo), C8, C9 (poziomo)"},
        {44, u"A8, A9 (poziomo), B8, B9 (poziomo), C8, C9 (poziomo)"},
        {40, u"A8, A9 (poziomo), B9, B10 (poziomo), C8, C9 (poziomo)"},
        {37, u"A8, A9 (poziomo), B9, B10 (poziomo), C9, C10 (poziomo)"},
        {31, u"A9, A10 (poziomo), B9, B10 (poziomo), C9, C10 (poziomo)"},
        {28, u"A9, A10 (poziomo), B10, C9, C10 (poziomo) "},
        {26, u"A9, A10 (poziomo), B10, C10"},
    };
    const int needed = qRound(width);
    const int paper = qRound(needed + margin);
    const auto found = std::ranges::find_if(
        formats, [&](const auto &format) { return format.first - margin <= needed; });
    if (found == std::end(formats) || found->second.isEmpty())
        return u"Wymagany papier o szerokości minimum: %1 mm."_s.arg(paper);
    return found->second.toString() + u"\r\n\r\nMinimalna szerokość papieru: %1 mm."_s.arg(paper);
}
