// Fits a text into its cell: in a smaller font, on several lines, or cut off at the end. Drawn
// documents measure and draw by the same result.
#pragma once

#include "print/cell_marks.h"
#include "print/paper_font.h"

#include <QStringList>

/// In dots; 0 is no limit.
struct TextBox {
    int width = 0;
    int height = 0;
    int smallestPoints = 0; ///< to which the font may shrink; 0: not at all
    bool isNumber = false;  ///< by the type of its field
};

struct FittedText {
    QStringList lines = {};
    PaperFont font;    ///< in the size that was found
    int top = 0;       ///< of the first line in the box
    int height = 0;    ///< from the top of the box to the end of the last line
    int freeSpace = 0; ///< to be spread between the lines

    int lineTop(int line) const
    {
        const int gaps = std::max(1, int(lines.size()) - 1);
        return top + line * font.lineHeight() + freeSpace * line / gaps;
    }
    double width() const;
};

/// Each text begins a line; blank ones have none. No lines at all for a box that isn't as high as
/// one. Numbers, and what stands at the right as amounts do, stay on one line and shrink as far as
/// they must. Texts take more lines before they become too small to read.
FittedText fitText(const QStringList &texts, const PaperFont &font, const TextBox &box,
                   const CellMarks &marks);

/// "~" begins a new line; a word that is too long is broken.
QStringList WrapText(const QString &text, const PaperFont &font, double width);
