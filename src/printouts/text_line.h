// Lines of texts beside each other, as the blocks above a drawn table have them: each text begins
// after the one before, and all stand on one baseline.
#pragma once

#include "print/canvas_job.h"

class TextLine
{
public:
    /// Begins at so many millimetres.
    explicit TextLine(double x)
        : end_(x)
    {
    }

    /// A text as wide as it is, after a gap in millimetres.
    TextLine &add(const QString &text, const PaperFont &font, double gap = 0);
    /// A text in a cell. Longer ones go on in the next line.
    TextLine &addCell(const QString &text, const PaperFont &font, double width, double gap = 0,
                      const QString &caption = {});

    /// Where the last text ends.
    double end() const { return end_; }
    const _TSetP &fields() const { return fields_; }

private:
    _TSetP fields_ = _TSetP::CreateForPrint();
    double end_;
};

/// Draws the line with its top there, and leaves Y below it.
inline void drawLine(_OZE_Graphics &job, double y, const TextLine &line)
{
    job.SetYMM(y);
    job.DrawRow(line.fields());
}

/// Adds a text with its place to a layout.
void addText(_TSetP &layout, const QString &text, const PaperFont &font, const QString &caption,
             const PrintAttr &place);

/// The office's stamp, its lines centred below each other from Y on. Returns its width in
/// millimetres, and leaves Y below it. Above a greatest width its font becomes smaller.
double drawStamp(_OZE_Graphics &job, const QStringList &lines, double x = 0,
                 double greatestWidth = 0);

/// The last lines of a document, in very small letters: the program, and how it calculated.
void drawNotes(_OZE_Graphics &job, const QStringList &notes);
