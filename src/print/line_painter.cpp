#include "print/line_painter.h"

#include <algorithm>

namespace
{

// The measures of "Courier New" and of the fonts made after it, in parts of the size. Asked from
// the font they would come back rounded, on each machine differently, and move the page breaks.
constexpr double charWidth = 0.6001;
constexpr double ascent = 0.8333;
constexpr double lineHeight = 1.1328;

constexpr int largestPoints = 10;
constexpr int smallestPoints = 4;

/// Text keeps this distance from the paper's edge, whatever the printer could do: so pages end at
/// the same line everywhere, and a PDF file can be printed later without losing anything.
constexpr double marginMm = 8;

int dots(double points)
{
    return qRound(points * PrintOutput::dpi / 72);
}

QRectF textArea(const PrintOutput &output)
{
    const QMarginsF blank = output.PrinterMarginsMm();
    const auto missing = [](double edge) {
        return std::max(0.0, marginMm - edge) * PrintOutput::dpi / 25.4;
    };
    return QRectF(QPointF(), output.size())
        .adjusted(missing(blank.left()), missing(blank.top()), -missing(blank.right()),
                  -missing(blank.bottom()));
}

TextGrid gridOf(const QRectF &area, int points)
{
    return {points, int(area.width() / (charWidth * dots(points))),
            int(area.height() / (lineHeight * dots(points) + 2)) - 2};
}

QFont fontOf(int pixels, TextStyles style)
{
    QFont font(QStringLiteral("Courier New"));
    font.setStyleHint(QFont::Monospace);
    font.setHintingPreference(QFont::PreferNoHinting);
    font.setPixelSize(pixels);
    font.setBold(style.testFlag(TextStyle::Bold));
    font.setItalic(style.testFlag(TextStyle::Italic));
    font.setUnderline(style.testFlag(TextStyle::Underline));
    font.setStrikeOut(style.testFlag(TextStyle::StrikeOut));
    return font;
}

} // namespace

TextGrid fitText(const PrintOutput &output, int characters, int lines)
{
    const QRectF area = textArea(output);
    TextGrid grid = gridOf(area, largestPoints);
    while (grid.points > smallestPoints &&
           (characters >= grid.charsPerLine || lines > grid.linesPerPage))
        grid = gridOf(area, grid.points - 1);
    return grid;
}

QPageLayout::Orientation OrientationForWidth(int characters)
{
    const TextGrid grid = fitText(PrintOutput(PrintTarget()), characters);
    return characters < grid.charsPerLine ? QPageLayout::Portrait : QPageLayout::Landscape;
}

LinePainter::LinePainter(PrintOutput &output, int points)
    : output_(output)
    , area_(textArea(output))
    , points_(points)
{
}

/// In dots.
int LinePainter::sizeOf(const StyledRun &run, int enlargement) const
{
    return dots(std::max(1, points_ + enlargement + run.sizeStep));
}

double LinePainter::heightOf(const LineMarkup &markup, int enlargement) const
{
    int tallest = sizeOf({}, enlargement);
    for (const StyledRun &run : markup.runs)
        tallest = std::max(tallest, sizeOf(run, enlargement));
    return lineHeight * tallest;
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
            const double start = x + double(text.data() - whole.data()) * character;
            right = start + double(text.size()) * character;
            pieces.append({text.toString(), start, fontOf(size, style | run.style)});
        }
        x += double(run.length) * character;
    }

    const double height = heightOf(markup, enlargement);
    const QPointF baseline(area_.left(), area_.top() + y_ + height * ascent / lineHeight);
    y_ += height;
    if (pieces.isEmpty())
        return true;
    QPainter *painter = output_.painter();
    if (!painter)
        return false;
    painter->save();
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
