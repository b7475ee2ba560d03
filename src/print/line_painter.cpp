/*
 * Works out how much text a sheet holds, and measures, breaks and draws lines at fixed character
 * widths. fitText chooses a size in points, and a LinePainter made with such a size does the rest.
 * Measuring and drawing share sizeOf and the constants below, so a row takes the space that was
 * worked out for it. Drawing only moves y_ down and doesn't look for the bottom edge: the caller
 * compares heights and calls endSheet.
 */
#include "print/line_painter.h"

#include "print/paper_font.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

// The measures of "Courier New" and of the fonts made after it, in parts of the size. Asked from
// the font they would come back rounded, on each machine differently, and move the page breaks.
constexpr double charWidth = 0.6001;
constexpr double ascent = 0.8333;
constexpr double lineHeight = 1.1328;

constexpr int largestPoints = 10;
constexpr int smallestPoints = 4;

/// The distance of text from the paper's edges.
constexpr double marginMm = 8;

QRectF textArea(const PrintOutput &output)
{
    return output.areaInside({marginMm, marginMm, marginMm, marginMm});
}

// Only whole characters and lines count. At 10 points the size is 83 dots, so a character takes
// about 49.8 dots and a line about 96, with the 2 added ones. These and the two lines taken off
// keep a full page of plain lines above the bottom edge.
TextGrid gridOf(const QRectF &area, int points)
{
    return {points, int(area.width() / (charWidth * dotsOfPoints(points))),
            int(area.height() / (lineHeight * dotsOfPoints(points) + 2)) - 2};
}

} // namespace

TextGrid fitText(const PrintOutput &output, int characters, int lines)
{
    const QRectF area = textArea(output);
    TextGrid grid = gridOf(area, largestPoints);
    // A line must be shorter than charsPerLine, while lines may fill the page exactly. At the
    // smallest size the loop ends whether the text fits or not.
    while (grid.points > smallestPoints &&
           (characters >= grid.charsPerLine || lines > grid.linesPerPage))
        grid = gridOf(area, grid.points - 1);
    return grid;
}

int linesOnPaper(int characters)
{
    // This output serves only for measuring. It writes no file, because finish() is never called
    // on it.
    return fitText(PrintOutput(PrintTarget()), characters).linesPerPage;
}

QPageLayout::Orientation OrientationForWidth(int characters)
{
    const TextGrid grid = fitText(PrintOutput(PrintTarget()), characters);
    // The same strict comparison as in fitText: a line of exactly charsPerLine characters already
    // needs landscape.
    return characters < grid.charsPerLine ? QPageLayout::Portrait : QPageLayout::Landscape;
}

// The area is measured once, here, and the output is kept by reference, so it has to outlive the
// painter.
LinePainter::LinePainter(PrintOutput &output, int points)
    : output_(output)
    , area_(textArea(output))
    , points_(points)
{
}

/// In dots.
int LinePainter::sizeOf(const StyledRun &run, int enlargement) const
{
    // At least one point, however far negative steps add up.
    return dotsOfPoints(std::max(1, points_ + enlargement + run.sizeStep));
}

double LinePainter::heightOf(const LineMarkup &markup, int enlargement) const
{
    // Starting from the plain size gives an empty line its height and keeps small runs from
    // lowering a row.
    int tallest = sizeOf({}, enlargement);
    for (const StyledRun &run : markup.runs)
        tallest = std::max(tallest, sizeOf(run, enlargement));
    return lineHeight * tallest;
}

/// Where the next row begins, or the end of the line. Each row has some text.
qsizetype LinePainter::rowEnd(QStringView line, const LineMarkup &markup, int enlargement,
                              double width) const
{
    double right = leftMargin_ * charWidth * sizeOf({}, enlargement);
    qsizetype lastWord = 0;
    bool hasText = false;
    bool isAfterBlank = false;
    for (const StyledRun &run : markup.runs) {
        const double character = charWidth * sizeOf(run, enlargement);
        for (qsizetype i = run.start; i < run.start + run.length; ++i) {
            right += character;
            const bool isBlank = line[i] == u' ';
            // No break comes before the row's first visible character, even if that is too wide
            // already. So each row moves on and the loop in rowsOf ends. Blanks beyond the width
            // don't break a row either.
            if (!isBlank && hasText) {
                if (isAfterBlank)
                    lastWord = i;
                // With room for 10 characters, "hello world" goes over at the "d" and breaks at 6,
                // before "world". A single word that is too long is cut at the character that goes
                // over.
                if (right > width)
                    return lastWord > 0 ? lastWord : i;
            }
            hasText = hasText || !isBlank;
            isAfterBlank = isBlank;
        }
    }
    return line.size();
}

std::vector<LineMarkup> LinePainter::rowsOf(QStringView line, LineMarkup markup, int enlargement,
                                            int characters) const
{
    // The whole sheet decides whether to break, and only then does `characters` set the width. If
    // 100 characters fit and 80 are asked for, a line of 90 stays whole and one of 110 breaks at
    // 80 or before.
    if (rowEnd(line, markup, enlargement, area_.width()) == line.size())
        return {markup};
    const double asked = (leftMargin_ + characters) * charWidth * sizeOf({}, 0);
    const double width = std::min(asked, area_.width());
    std::vector<LineMarkup> rows;
    for (qsizetype start = 0; start < line.size();) {
        const qsizetype end = rowEnd(line, markup, enlargement, width);
        rows.push_back(markup);
        rows.back().runs = runsBetween(markup, start, end);
        markup.runs = runsBetween(markup, end, line.size());
        // Only the first row may begin a page or wait for paper. The enlargement stays, as draw
        // makes each such row bold by it.
        markup.breaksPage = markup.pauses = false;
        start = end;
    }
    return rows;
}

bool LinePainter::draw(QStringView line, const LineMarkup &markup, int enlargement)
{
    struct Piece {
        QString text;
        double x;
        QFont font;
    };
    QVarLengthArray<Piece, 4> pieces;
    const TextStyles style = style_ | (markup.enlargement ? TextStyle::Bold : TextStyles());
    double x = leftMargin_ * charWidth * sizeOf({}, enlargement);
    double right = 0;
    for (const StyledRun &run : markup.runs) {
        const int size = sizeOf(run, enlargement);
        const double character = charWidth * size;
        const QStringView whole = line.sliced(run.start, run.length);
        if (const QStringView text = whole.trimmed(); !text.isEmpty()) {
            // Blanks around the text aren't drawn, so the text starts further right by those
            // trimmed in front. Those behind it don't count in `right` and can't cause narrowing.
            const double start = x + double(text.data() - whole.data()) * character;
            right = start + double(text.size()) * character;
            pieces.append(
                {text.toString(), start, paperFont(u"Courier New"_s, size, style | run.style)});
        }
        x += double(run.length) * character;
    }

    const double height = heightOf(markup, enlargement);
    const QPointF baseline(area_.left(), area_.top() + y_ + height * ascent / lineHeight);
    // Moves on before the painter is asked for, so that a blank line takes its space without
    // beginning a sheet.
    y_ += height;
    if (pieces.isEmpty())
        return true;
    QPainter *painter = output_.painter();
    if (!painter)
        return false;
    painter->save();
    // The origin goes to the area's left edge first, so that scaling pulls the text towards that
    // edge and its right end lands on the area's width.
    painter->translate(baseline);
    if (right > area_.width()) // narrower letters rather than a line that is cut off
        painter->scale(area_.width() / right, 1);
    for (const Piece &piece : pieces) {
        painter->setFont(piece.font);
        painter->drawText(QPointF(piece.x, 0), piece.text);
    }
    painter->restore();
    return true;
}

void LinePainter::endSheet()
{
    output_.endSheet();
    y_ = 0;
}
