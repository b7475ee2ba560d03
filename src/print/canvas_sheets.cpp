// Pages that are wider than the paper. What is drawn on them is kept until the page is full; then
// its sheets are printed one after another, marked so that they can be glued side by side.
#include "core/units.h"
#include "print/canvas_job.h"

#include <algorithm>

using namespace Qt::StringLiterals;

double _OZE_Graphics::PartRightEdgeMM(int sheet) const
{
    const int last = columns_.FindPrintPageRange(sheet).last;
    const PrintAttr &print = columns_.GetPrint(last);
    return last < 1 ? 0 : print.X + print.MaxW + CellPadding / 2;
}

double _OZE_Graphics::sheetWidth(int sheet) const
{
    return sheets_.empty() ? TableWidth : PartRightEdgeMM(sheet);
}

std::vector<int> _OZE_Graphics::sheetWidths() const
{
    std::vector<int> widths;
    for (int sheet = 1; sheet <= sheetCount(); ++sheet)
        widths.push_back(MMToDots(sheetWidth(sheet)));
    return widths;
}

void _OZE_Graphics::onSheet(int sheet, const std::function<void()> &draw)
{
    if (sheet < 1 || sheet > sheetCount())
        return;
    sheet_ = sheet;
    draw();
    sheet_ = 1;
}

/// Draws a text that is whole when the sheets are glued. It begins on a sheet so far from its left
/// edge, and takes at most the given width of each sheet.
void _OZE_Graphics::runAcrossSheets(const QString &text, int sheet, double x, int y,
                                    const PaperFont &font, const std::vector<int> &widths)
{
    const double length = font.widthOf(text);
    const QPointF left = corner_ + QPointF(MMToDots(TableX), y);
    for (; sheet <= sheetCount() && x + length > 0; ++sheet) {
        const int width = widths[sheet - 1];
        onSheet(sheet, [&] {
            paint([=](QPainter &canvas) {
                canvas.save();
                canvas.setClipRect(QRectF(left, QSizeF(width, font.lineHeight())));
                canvas.setFont(font.font());
                canvas.setPen(font.color());
                canvas.drawText(left + QPointF(x, font.ascent()), text);
                canvas.restore();
            });
        });
        x -= width;
    }
}

/// The page number ends the line on the last sheet, and begins on the one before when that is too
/// narrow for it; the others have it in brackets. The title runs across them all and leaves room
/// for it.
void _OZE_Graphics::drawPageLineOnSheets()
{
    const PaperFont &font = DefaultFont;
    const std::vector<int> widths = sheetWidths();
    const int last = sheetCount();
    const auto printAtEnd = [&](const QString &text) {
        const double x = widths[last - 1] - font.widthOf(text);
        if (x >= 0)
            runAcrossSheets(text, last, x, Y, font, widths);
        else
            runAcrossSheets(text, last - 1, x + widths[last - 2], Y, font, widths);
        return x;
    };
    if (!DateTimeText.isEmpty()) {
        printAtEnd(DateTimeText);
        Y += font.lineHeight() + LineSpacing;
    }
    const QString mark = u"(%1)"_s.arg(PageNo);
    QString page = u"strona:%1"_s.arg(PageNo, 4);
    const bool isOnLast = font.widthOf(page) <= widths[last - 1];
    if (!isOnLast)
        page.prepend(mark + u' ');
    const int begins = int(printAtEnd(page)); // below 0 on the sheet before

    std::vector<int> free = widths;
    free[last - 1] = std::max(0, begins);
    if (!isOnLast)
        free[last - 2] += begins;
    for (int sheet = 1; sheet < (isOnLast ? last : last - 1); ++sheet) {
        free[sheet - 1] -= int(font.widthOf(u' ' + mark));
        onSheet(sheet, [&] {
            TextOutCell(mark, MMToDots(TableX), Y, widths[sheet - 1], font, TextAlign::Right);
        });
    }
    runAcrossSheets(TableTitle, 1, 0, Y, font, free);
    Y += font.lineHeight() + LineSpacing;
}

void _OZE_Graphics::printSheets()
{
    const bool isBlank =
        std::ranges::all_of(sheets_, [](const auto &sheet) { return sheet.empty(); });
    for (int sheet = 1; !isBlank && sheet <= sheetCount(); ++sheet) {
        QPainter *canvas = output_->painter();
        if (!canvas) {
            failed_ = true;
            return;
        }
        for (const Paint &draw : sheets_[sheet - 1])
            draw(*canvas);
        drawSheetMarks(*canvas, sheet);
        output_->endSheet();
        sheets_[sheet - 1].clear();
    }
}

/// Letters in the corners that meet, and where the sheets are to be glued.
void _OZE_Graphics::drawSheetMarks(QPainter &canvas, int sheet) const
{
    const bool hasLeft = sheet > 1;
    const bool hasRight = sheet < sheetCount();
    const QSize paper = output_->size();
    const auto write = [&](const QString &text, double x, double y) {
        canvas.drawText(QPointF(x, y + DefaultFont.ascent()), text);
    };
    const QString letter = u"(%1)"_s.arg(QChar(u'A' + sheet - 1));
    canvas.setFont(DefaultFont.font());
    canvas.setPen(Qt::black);
    for (const int y : {0, paper.height() - DefaultFont.lineHeight()}) {
        if (hasLeft)
            write(letter, 0, y);
        if (hasRight)
            write(letter, paper.width() - DefaultFont.widthOf(letter), y);
    }
    if (!GlueMarks)
        return;

    constexpr int arrows = 10;
    constexpr int distance = 10;
    const double left = corner_.x() + MMToDots(TableX);
    const double right = left + MMToDots(sheetWidth(sheet));
    canvas.setPen(QPen(QColor(0xE2, 0xE2, 0xE2), 1, Qt::DashDotLine));
    if (hasLeft)
        canvas.drawLine(QPointF(left, 0), QPointF(left, paper.height()));
    if (hasRight)
        canvas.drawLine(QPointF(right, 0), QPointF(right, paper.height()));
    for (int i = 1; i <= arrows; ++i) {
        const int y = i * (paper.height() / (arrows + 1));
        if (hasLeft)
            write(u"«"_s, left - distance - DefaultFont.widthOf(u"«"_s), y);
        if (hasRight)
            write(u"»"_s, right + distance, y);
    }
}
