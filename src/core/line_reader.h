// Takes a text apart into lines and remembers where it is: a document holds several lists and
// tables one after another, and each reader leaves off where the next begins. It also remembers
// where a value was lost, or may be another than was saved, so that whoever opened the text can
// tell.
#pragma once

#include "core/text_sum.h"

#include <QByteArrayView>
#include <QString>

class LineReader
{
public:
    /// The sum of the text is checked, and only counted.
    explicit LineReader(QByteArrayView text)
        : text_(withoutSum(text))
        , lineNumber_(text_.isFirst ? 1 : 0)
    {
    }
    bool atEnd() const { return position_ >= text_.lines.size(); }
    /// The next line without its CR LF or LF. After the last one an empty line is given and
    /// counted, so that a missing line has a number too.
    QByteArrayView next();
    QByteArrayView peek() const;
    int lineNumber() const { return lineNumber_; } ///< of the line given last, counted from 1
    bool isCut() const { return isCut_; }          ///< the text ended within the line given last

    // --- For readers. Without a line it is the one given last.

    /// A field could not read its value, and is empty.
    void refuseValue(int line = 0) { remember(refusedLine_, line); }
    /// The line can be read, but damage or a stranger may have made it what it is. In a text with
    /// the right sum it is no doubt.
    void doubt(int line = 0) { remember(doubtfulLine_, line); }

    // --- For whoever opened the text

    /// The first line with a value that could not be read; 0 when all could.
    int refusedLine() const { return refusedLine_; }
    /// What the user must know of a text that could be read; empty when it is surely as it was
    /// saved.
    QString warning() const;

private:
    void remember(int &first, int line);

    SummedText text_;
    qsizetype position_ = 0;
    int lineNumber_ = 0;
    int refusedLine_ = 0;
    int doubtfulLine_ = 0;
    bool isCut_ = false;
};
