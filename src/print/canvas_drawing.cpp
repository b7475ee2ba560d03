// The texts, fields and rules of a drawn document at their places.
#include "core/text_tools.h"
#include "print/canvas_job.h"

using namespace Qt::StringLiterals;

// --- Texts

void _OZE_Graphics::TextOutCell(const QString &text, int x, int y, int width, const PaperFont &font,
                                TextAlign align)
{
    if (isMeasuring_ || !IsNotBlank(text))
        return;
    const bool beginsAtX = width <= 0 || align == TextAlign::Left;
    const double free = beginsAtX ? 0 : width - font.widthOf(text);
    QString drawn = text;
    QFont letters = font.font();
    double left = x;
    if (align == TextAlign::Justify && free > 0) {
        const QString words = text.trimmed();
        const qsizetype gaps = words.split(u' ', Qt::SkipEmptyParts).size() - 1;
        if (gaps == 0) {
            left += free;
        } else { // blanks in front stay as wide as they are
            left += font.widthOf(text.left(text.indexOf(words)));
            drawn = words;
            letters.setWordSpacing((x + width - left - font.widthOf(words)) / double(gaps));
        }
    } else if (align == TextAlign::Centre) {
        left += free / 2;
    } else if (align == TextAlign::Right) {
        left += free;
    }
    const QPointF place = corner_ + QPointF(left, y + font.ascent());
    paint([=, color = font.color()](QPainter &canvas) {
        canvas.setFont(letters);
        canvas.setPen(color);
        canvas.drawText(place, drawn);
    });
}

void _OZE_Graphics::TextOutMM(const QString &text, double x, double y, double width,
                              const PaperFont &font, TextAlign align)
{
    TextOutCell(text, MMToDots(x), MMToDots(y), MMToDots(width), font, align);
}

void _OZE_Graphics::PrintSmallNote(const QString &text, double x)
{
    TextOutCell(text, MMToDots(x), Y, 0, PaperFont(DefaultFont.family(), 5));
}

void _OZE_Graphics::drawText(const FittedText &text, const CellMarks &marks, int x, int y,
                             int width)
{
    const int count = int(text.lines.size());
    for (int i = 0; i < count; ++i)
        TextOutCell(text.lines[i], x, y + text.lineTop(i), width, text.font,
                    marks.alignOf(i + 1 == count));
}

// --- Fields

static FittedText fitField(const _TSetP &layout, int n)
{
    const PrintAttr &print = layout.GetPrint(n);
    return fitText({layout.GetText(n)}, PaperFont(print),
                   {MMToDots(std::max(0.0, print.MaxW)), MMToDots(print.MaxH), print.MinFS},
                   ParseCellMarkup(layout.GetCaption(n)));
}

/// The page of a field is 0 for every page, -1 for the odd ones, -2 for the even ones.
bool _OZE_Graphics::isDrawnNow(const PrintAttr &print) const
{
    if (!sheets_.empty())
        return print.Page >= 1 && print.Page <= sheetCount();
    const int page = std::max(PageNo, 1);
    return print.Page == 0 || print.Page == page || print.Page == (page % 2 == 1 ? -1 : -2);
}

int _OZE_Graphics::FieldHeight(const _TSetP &layout, int n) const
{
    return layout.HasPrint(n) ? fitField(layout, n).height : 0;
}

int _OZE_Graphics::DrawRecord(const _TSetP &layout, int dx, int dy)
{
    int bottom = 0;
    for (int n = 1; n <= layout.Count(); ++n) {
        const PrintAttr &print = layout.GetPrint(n);
        if (!layout.HasPrint(n) || !isDrawnNow(print))
            continue;
        const FittedText text = fitField(layout, n);
        if (text.lines.isEmpty())
            continue;
        CellMarks marks = ParseCellMarkup(layout.GetCaption(n));
        if (text.lines.size() == 1)
            marks.fullJustify = marks.justify;
        const int x = dx + MMToDots(print.X);
        const int y = MMToDots(print.Y);
        const int sheet = sheetOf(print);
        if (!sheets_.empty() && x + text.width() > MMToDots(sheetWidth(sheet)))
            runAcrossSheets(text.lines.join(u' '), sheet, x, dy + y, text.font, sheetWidths());
        else
            onSheet(sheet, [&] { drawText(text, marks, x, dy + y, MMToDots(print.MaxW)); });
        bottom = std::max(bottom, y + text.height + LineSpacing);
    }
    return bottom;
}

void _OZE_Graphics::DrawRecordBox(const _TSetP &layout, double x, double width, double height,
                                  RuleKind above, RuleKind below)
{
    const int top = Y;
    const int bottom = top + MMToDots(height);
    for (int n = 1; n <= layout.Count(); ++n) {
        if (!layout.HasPrint(n))
            continue;
        const PrintAttr &print = layout.GetPrint(n);
        const FittedText text = fitField(layout, n);
        drawText(text, ParseCellMarkup(layout.GetCaption(n)), MMToDots(x + print.X),
                 top + MMToDots(print.Y) + (bottom - top - text.height) / 2, MMToDots(print.MaxW));
    }
    const int left = MMToDots(x);
    const int right = MMToDots(x + width);
    drawRuleDots(above, left, top, right, top);
    drawRuleDots(below, left, bottom, right, bottom);
    DrawFieldRules(layout, top, bottom);
    Y = bottom + RuleThickness(below);
}

// --- Rules

int _OZE_Graphics::RuleThickness(RuleKind kind)
{
    switch (kind) {
    case RuleKind::None: return 0;
    case RuleKind::Hair: return 1;
    case RuleKind::Dotted: return 3;
    case RuleKind::Heavy: return 6;
    case RuleKind::Double: return 12;
    case RuleKind::Solid: break;
    }
    return 4;
}

void _OZE_Graphics::drawRuleDots(RuleKind kind, int x1, int y1, int x2, int y2)
{
    if (kind == RuleKind::None)
        return;
    constexpr int doubleDistance = 8;
    const bool isDouble = kind == RuleKind::Double;
    QPen pen(Qt::black, RuleThickness(isDouble ? RuleKind::Solid : kind), Qt::SolidLine,
             Qt::FlatCap);
    if (kind == RuleKind::Dotted)
        pen.setDashPattern({5.0 / pen.width(), 9.0 / pen.width()});
    const QLineF line(corner_ + QPointF(x1, y1), corner_ + QPointF(x2, y2));
    const QPointF second(y1 == y2 ? 0 : doubleDistance, x1 == x2 ? 0 : doubleDistance);
    paint([=](QPainter &canvas) {
        canvas.setPen(pen);
        canvas.drawLine(line);
        if (isDouble)
            canvas.drawLine(line.translated(second));
    });
}

void _OZE_Graphics::DrawRule(RuleKind kind)
{
    const int x = MMToDots(TableX);
    for (int sheet = 1; sheet <= sheetCount(); ++sheet)
        onSheet(sheet, [&] { drawRuleDots(kind, x, Y, MMToDots(TableX + sheetWidth(sheet)), Y); });
    Y += RuleHeight(kind);
}

void _OZE_Graphics::DrawRule(RuleKind kind, double x, double width)
{
    drawRuleDots(kind, MMToDots(x), Y, MMToDots(x + width), Y);
    Y += RuleHeight(kind);
}

void _OZE_Graphics::DrawRuleLine(RuleKind kind, double x1, double y1, double x2, double y2)
{
    drawRuleDots(kind, MMToDots(x1), MMToDots(y1), MMToDots(x2), MMToDots(y2));
}

void _OZE_Graphics::DrawRect(double x1, double y1, double x2, double y2)
{
    const QRectF frame(corner_ + QPointF(MMToDots(x1), MMToDots(y1)),
                       corner_ + QPointF(MMToDots(x2), MMToDots(y2)));
    paint([frame](QPainter &canvas) {
        canvas.setPen(QPen(Qt::black, RuleThickness(RuleKind::Solid), Qt::SolidLine, Qt::FlatCap,
                           Qt::MiterJoin));
        canvas.setBrush(Qt::NoBrush);
        canvas.drawRect(frame);
    });
}

void _OZE_Graphics::DrawFieldRules(const _TSetP &layout, int fromY, int toY)
{
    for (int n = 1; n <= layout.Count(); ++n) {
        if (!layout.HasPrint(n) || !IsNotBlank(layout.GetCaption(n)))
            continue;
        const CellMarks marks = ParseCellMarkup(layout.GetCaption(n));
        const int sheet = sheetOf(layout.GetPrint(n));
        const bool isFirst = n == 1 || sheetOf(layout.GetPrint(n - 1)) != sheet;
        const int left = MMToDots(isFirst ? TableX : layout.GetPrint(n).X);
        const int right = MMToDots(columnEnd(layout, n));
        onSheet(sheet, [&] {
            drawRuleDots(marks.leftRule, left, fromY, left, toY);
            drawRuleDots(marks.rightRule, right, fromY, right, toY);
        });
    }
}
