#include "printouts/text_line.h"

#include "core/units.h"

#include <algorithm>

using namespace Qt::StringLiterals;

static double widthInMm(const QString &text, const PaperFont &font)
{
    return DotsToMm(int(font.widthOf(text)) + 1, PrintOutput::dpi);
}

void addText(_TSetP &layout, const QString &text, const PaperFont &font, const QString &caption,
             const PrintAttr &place)
{
    constexpr qsizetype longest = 255; // a layout gets its texts later
    const int width = int(text.isEmpty() ? longest : std::min(text.size(), longest));
    PrintAttr print = place;
    print.FontName = font.family();
    print.FontSize = font.points();
    print.FontStyle = quint8(font.style().toInt());
    const int n = layout.AddPrintField({}, caption, ValueType::S, width, 0, 0, 0, print);
    layout.SetText(n, text);
}

TextLine &TextLine::add(const QString &text, const PaperFont &font, double gap)
{
    const double x = end_ + gap;
    addText(fields_, text, font, {}, {.X = x});
    end_ = x + widthInMm(text, font);
    return *this;
}

TextLine &TextLine::addCell(const QString &text, const PaperFont &font, double width, double gap,
                            const QString &caption)
{
    const double x = end_ + gap;
    addText(fields_, text, font, caption, {.X = x, .MaxW = width});
    end_ = x + width;
    return *this;
}

double drawStamp(_OZE_Graphics &job, const QStringList &lines, double x, double greatestWidth)
{
    constexpr double step = 4;
    const auto widthIn = [&](const PaperFont &font) {
        double width = 0;
        for (const QString &line : lines)
            width = std::max(width, widthInMm(line.trimmed(), font));
        return width;
    };
    PaperFont font = job.DefaultFont;
    while (greatestWidth > 0 && font.points() > 1 && widthIn(font) > greatestWidth)
        font = font.resized(font.points() - 1);
    const double width = widthIn(font);
    for (const QString &line : lines) {
        job.TextOutMM(line.trimmed(), x, job.GetYMM(), width, font, TextAlign::Centre);
        job.SkipY(step);
    }
    return width;
}

void drawNotes(_OZE_Graphics &job, const QStringList &notes)
{
    constexpr double step = 2;
    for (const QString &note : notes) {
        job.PrintSmallNote(note);
        job.SkipY(step);
    }
}
