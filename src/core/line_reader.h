// Takes a text apart into lines and remembers where it is: a document holds several lists and
// tables one after another, and each reader leaves off where the next begins. It also remembers
// where a value was lost, so that whoever opened the text can tell.
#pragma once

#include <QByteArrayView>

class LineReader
{
public:
    explicit LineReader(QByteArrayView text)
        : text_(text)
    {
    }
    bool atEnd() const { return position_ >= text_.size(); }
    /// The next line without its CR LF or LF. After the last one an empty line is given and
    /// counted, so that a missing line has a number too.
    QByteArrayView next();
    QByteArrayView peek() const { return LineReader(*this).next(); }
    int lineNumber() const { return lineNumber_; } ///< of the line given last, counted from 1
    bool isCut() const { return isCut_; }          ///< the text ended within the line given last

    /// For readers: a field could not read its value in the line given last, and is empty.
    void refuseValue() { refusedLine_ = refusedLine_ == 0 ? lineNumber_ : refusedLine_; }
    /// The first line with such a value; 0 when all could be read.
    int refusedLine() const { return refusedLine_; }

private:
    QByteArrayView text_;
    qsizetype position_ = 0;
    int lineNumber_ = 0;
    int refusedLine_ = 0;
    bool isCut_ = false;
};
