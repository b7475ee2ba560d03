/*
 * Makes fonts for paper and the line measures that belong to them. Sizes in points become dots,
 * which are set as the font's pixel size, so the resolution of a screen or printer plays no part.
 * A PaperFont takes its line height and ascent from the table for known families and from the
 * font's own metrics for others, rounded to whole dots.
 */
#include "print/paper_font.h"

#include "print/print_output.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

/// In parts of the size. They belong to the font that is asked for, whatever font takes its place
/// on this machine: so lines and pages end alike everywhere.
struct LineMeasures {
    QLatin1StringView family;
    double height;
    double ascent;
};
constexpr LineMeasures knownMeasures[] = {
    {"Tahoma"_L1, 1.207, 1.0},
    {"Arial"_L1, 1.117, 0.905},
};

LineMeasures measuresOf(const QString &family, const QFontMetricsF &metrics, int dots)
{
    const auto *known = std::find_if(std::begin(knownMeasures), std::end(knownMeasures),
                                     [&](const auto &row) { return row.family == family; });
    if (known != std::end(knownMeasures))
        return *known;
    // Divided by the size to match the table's unit. The constructor multiplies by it again.
    return {{}, metrics.height() / dots, metrics.ascent() / dots};
}

QColor colorOf(quint32 blueGreenRed)
{
    // Red is in the lowest byte: 0x0000FF gives pure red.
    const auto part = [&](int shift) { return int(blueGreenRed >> shift & 0xFF); };
    return {part(0), part(8), part(16)};
}

} // namespace

int dotsOfPoints(double points)
{
    // 10 points are 83.33 dots and become 83.
    return qRound(points * PrintOutput::dpi / 72);
}

QFont paperFont(const QString &family, int dots, TextStyles style)
{
    QFont font(family);
    if (family == "Tahoma"_L1) // systems without it would take one that is a seventh wider
        font.setFamilies({family, u"Liberation Sans"_s});
    else if (family == "Courier New"_L1)
        font.setStyleHint(QFont::Monospace);
    font.setHintingPreference(QFont::PreferNoHinting);
    font.setPixelSize(std::max(1, dots));
    font.setBold(style.testFlag(TextStyle::Bold));
    font.setItalic(style.testFlag(TextStyle::Italic));
    font.setUnderline(style.testFlag(TextStyle::Underline));
    font.setStrikeOut(style.testFlag(TextStyle::StrikeOut));
    return font;
}

// The members depend on their order in the class: points_ is raised to at least 1 before font_
// uses it, and metrics_ needs the finished font_.
PaperFont::PaperFont(const QString &family, double points, TextStyles style, const QColor &color)
    : family_(family)
    , points_(std::max(1.0, points))
    , style_(style)
    , color_(color)
    , font_(paperFont(family, dotsOfPoints(points_), style))
    , metrics_(font_)
{
    const int dots = font_.pixelSize();
    const LineMeasures measures = measuresOf(family, metrics_, dots);
    // Arial at 10 points has 83 dots: 92.7 gives a line height of 93, and 75.1 an ascent of 75.
    lineHeight_ = qRound(measures.height * dots);
    ascent_ = qRound(measures.ascent * dots);
}

PaperFont::PaperFont(const PrintAttr &print)
    : PaperFont(print.FontName, print.FontSize, TextStyles::fromInt(print.FontStyle),
                colorOf(print.FontColor))
{
}
