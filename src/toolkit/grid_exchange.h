// The ways of a grid's table to other programs and back through the clipboard. A value that a field
// refuses stands in its cell as it came, and is named, so that nothing is lost unseen.
//
// Other programs get the text of the columns in use. Beside it lie the rows with the names of their
// fields, which a table like this one prefers: what columns that are off hold comes along, and so
// do marks.
#pragma once

#include "toolkit/grid_model.h"

#include <QMimeData>

#include <memory>

/// A value that its field refused, or took without the end that was too long for it.
struct RefusedValue {
    int row = 0;
    int col = 0;
    QString text;
    bool isCut = false;
};
using RefusedValues = std::vector<RefusedValue>;

/// The first of them in words, and how many there are; empty when there are none.
QString refusedText(const GridModel &rows, const RefusedValues &refused);

/// A rectangle of cells.
struct CellBlock {
    int left = 1;
    int top = 1;
    int right = 0;
    int bottom = 0;

    bool isOneCell() const { return left == right && top == bottom; }
};

/// The form in which spreadsheets copy and paste: a Tab between values, CR LF after each row.
/// Columns whose title is empty or begins with "±" are for the program alone and stay out.
QString clipboardText(const GridModel &rows, const CellBlock &block, bool titles);

/// Whoever copies all that he sees of rows means the rows.
enum class Copied { Cells, Rows };
std::unique_ptr<QMimeData> clipboardData(const GridModel &rows, const CellBlock &block, bool titles,
                                         Copied what);

/// What has been copied from a table belongs into several cells. A single value is as good as
/// typed.
bool isTable(QStringView copied);

struct Pasted {
    std::vector<bool> marks; ///< to be set on these rows; none when they came without
    RefusedValues refused;
    bool isPartlyUnseen = false; ///< some texts went into columns that are not in use
};
/// What was copied stands in the cells from one on. Rows are added where they end.
Pasted paste(GridModel &rows, int col, int row, const QMimeData &copied);
