// A font on paper with its measures, the same on every device: drawn documents measure with it what
// they then draw. Everything is in dots, see PrintOutput.
#pragma once

#include "core/field_set.h"
#include "print/line_markup.h"

#include <QColor>
#include <QFont>
#include <QFontMetricsF>

/// The one place where a font for paper is made.
QFont paperFont(const QString &family, int dots, TextStyles style);
int dotsOfPoints(double points);

class PaperFont
{
public:
    PaperFont(const QString &family, double points, TextStyles style = {},
              const QColor &color = Qt::black);
    explicit PaperFont(const PrintAttr &print);

    PaperFont resized(double points) const { return {family_, points, style_, color_}; }
    PaperFont bold() const { return {family_, points_, style_ | TextStyle::Bold, color_}; }

    const QString &family() const { return family_; }
    int points() const { return int(points_); } ///< captions of forms have half ones besides
    TextStyles style() const { return style_; }
    const QFont &font() const { return font_; }
    const QColor &color() const { return color_; }

    double widthOf(const QString &text) const { return metrics_.horizontalAdvance(text); }
    int lineHeight() const { return lineHeight_; }
    /// From the top of a line to its baseline.
    int ascent() const { return ascent_; }

private:
    QString family_;
    double points_;
    TextStyles style_;
    QColor color_;
    QFont font_;
    QFontMetricsF metrics_;
    int lineHeight_;
    int ascent_;
};
