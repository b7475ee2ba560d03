// The caption of a printed field carries marks that say how its value stands in its cell and which
// rules stand beside it: "|>^^Lp.<" has a rule on the left and a text in the middle both ways.
#pragma once

#include <QStringView>

/// Lines on paper. The numbers are those of layouts and captions.
enum class RuleKind : quint8 {
    None = 0,
    Solid = 1,
    Hair = 2,
    Heavy = 3,
    Double = 4,
    Dotted = 5,
};

enum class TextAlign : quint8 {
    Left,
    Centre,
    Right,
    Justify, ///< the blanks are widened until the text fills the cell
};

struct CellMarks {
    RuleKind leftRule = RuleKind::None;  ///< ":" dotted, "!" heavy, "|" solid, "||" double
    RuleKind rightRule = RuleKind::None; ///< the same at the end
    bool vCentre = false;                ///< "^^"
    bool vSpread = false;                ///< "^": the lines fill the height
    bool justify = false;                ///< "~": all lines but the last
    bool fullJustify = false;            ///< "~~": the last one too
    bool centre = false;                 ///< ">...<"
    bool right = false;                  ///< "...<"

    TextAlign alignOf(bool lastLine) const
    {
        if (lastLine ? fullJustify : justify)
            return TextAlign::Justify;
        return centre ? TextAlign::Centre : right ? TextAlign::Right : TextAlign::Left;
    }
    bool operator==(const CellMarks &) const = default;
};

CellMarks ParseCellMarkup(QStringView caption);
