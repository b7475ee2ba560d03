#include "print/field_fonts.h"

#include <QFontInfo>
#include <QPainter>

namespace
{

// The bits of PrintAttr::FontStyle.
enum : int { Bold = 1, Italic = 2, Underline = 4, StrikeOut = 8 };

} // namespace

void ApplyPrintFont(const _TSetP &fields, int n, QPainter &canvas)
{
    if (!fields.HasPrint(n))
        return;
    const PrintAttr &print = fields.GetPrint(n);
    QFont font(print.FontName, qMax(1, print.FontSize));
    font.setBold(print.FontStyle & Bold);
    font.setItalic(print.FontStyle & Italic);
    font.setUnderline(print.FontStyle & Underline);
    font.setStrikeOut(print.FontStyle & StrikeOut);
    canvas.setFont(font);
    const auto part = [&](int shift) { return int(print.FontColor >> shift & 0xFF); };
    canvas.setPen(QColor(part(0), part(8), part(16)));
}

void SetPrintFontFrom(_TSetP &fields, int n, const QFont &font, const QColor &color)
{
    const int style = (font.bold() ? Bold : 0) | (font.italic() ? Italic : 0) |
                      (font.underline() ? Underline : 0) | (font.strikeOut() ? StrikeOut : 0);
    const auto bgr = quint32(color.blue() << 16 | color.green() << 8 | color.red());
    fields.SetPrintFont(n, QFontInfo(font).pointSize(), style, font.family(), bgr);
}
