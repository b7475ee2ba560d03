// A line in the files that the program writes and reads back: "{$SUMA:1f0c9a...}", a sum over all
// others. A digit that a bad disk or a stranger has changed is noticed by it. Programs that don't
// know the line pass it over: in documents, which begin with such lines, it is the first, so that
// it stays when the end is cut off; elsewhere the last.
#pragma once

#include <QByteArray>

QByteArray withSum(QByteArray text);

enum class TextSum {
    None, ///< written by another program, or by an older one
    Right,
    Wrong
};
struct SummedText {
    QByteArrayView lines; ///< the others
    TextSum sum = TextSum::None;
    bool isFirst = false; ///< the sum stands before them
};
SummedText withoutSum(QByteArrayView text);
/// For lines in other places, where a text was added to.
bool isSum(QByteArrayView line);
