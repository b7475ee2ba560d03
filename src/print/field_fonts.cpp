/*
 * Translates between the stored print attributes of a field and Qt's font and colour, one way for
 * painting and the other for storing.
 */
#include "print/field_fonts.h"

#include "print/paper_font.h"

#include <QFontInfo>
#include <QPainter>

void ApplyPrintFont(const _TSetP &fields, int n, QPainter &canvas)
{
    if (!fields.HasPrint(n))
        return;
    const PaperFont font(fields.GetPrint(n));
    canvas.setFont(font.font());
    canvas.setPen(font.color());
}

void SetPrintFontFrom(_TSetP &fields, int n, const QFont &font, const QColor &color)
{
    TextStyles style;
    style.setFlag(TextStyle::Bold, font.bold());
    style.setFlag(TextStyle::Italic, font.italic());
    style.setFlag(TextStyle::Underline, font.underline());
    style.setFlag(TextStyle::StrikeOut, font.strikeOut());
    const auto bgr = quint32(color.blue() << 16 | color.green() << 8 | color.red());
    // QFontInfo gives a size in points even for a font set in pixels, whose own pointSize() is -1.
    fields.SetPrintFont(n, QFontInfo(font).pointSize(), style.toInt(), font.family(), bgr);
}
