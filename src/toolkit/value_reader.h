// Texts of other programs, taken apart into rows of values, and each value in the form in which a
// field of the grid shows it. Reading CSV files and pasting share this.
#pragma once

#include "toolkit/grid_model.h"

/// A value in quotation marks may hold separators and line breaks; a mark without its partner is a
/// character like any other.
class ValueReader
{
public:
    ValueReader(QStringView text, QChar separator)
        : text_(text)
        , separator_(separator)
    {
    }

    bool atEnd() const { return position_ >= text_.size(); }

    /// Calls `take` with each value of the next row.
    template <typename Take>
    void nextRow(Take take)
    {
        do {
            take(nextValue());
        } while (passSeparator());
        passLineBreak();
    }

private:
    bool endsValue(qsizetype place) const;
    QStringView nextValue();
    bool takeQuoted();
    bool passSeparator();
    void passLineBreak();

    QStringView text_;
    QChar separator_;
    qsizetype position_ = 0;
    QString quoted_;
    bool partnersAreMissing_ = false; ///< no quotation mark further on can end a value
};

struct TakenValue {
    QString text; ///< as the field shows it; a refused one as it came
    bool isRefused = false;
    bool isCut = false; ///< its end was too long for the field

    bool isWhole() const { return !isRefused && !isCut; }
};
TakenValue takeValue(const GridModel &rows, int col, QStringView value);

/// Whether there is a column that takes values from outside. Those that are calculated are locked.
bool mayHold(const GridModel &rows, int col);
QString titleOf(const GridModel &rows, int col);
