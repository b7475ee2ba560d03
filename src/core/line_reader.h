// Takes a text apart into lines and remembers where it is: a document holds several lists and
// tables one after another, and each reader leaves off where the next begins. Readers take what can
// be read, and say which line cannot; whoever opened the text tells the user of the first.
#pragma once

#include <QByteArrayView>
#include <QString>

class LineReader
{
public:
    explicit LineReader(QByteArrayView text)
        : text_(text)
    {
    }
    bool atEnd() const { return position_ == text_.size(); }
    /// The next line without its CR LF or LF; an empty one behind the last.
    QByteArrayView next();
    QByteArrayView peek() const { return LineReader(*this).next(); }
    int lineNumber() const { return lineNumber_; } ///< of the line given last, counted from 1
    /// The text ended within the line given last.
    bool isCut() const { return atEnd() && !text_.endsWith('\n'); }

    /// The line cannot be read, or not wholly.
    void refuse(int line);
    void refuse() { refuse(lineNumber()); }         ///< the one given last
    void refuseNext() { refuse(lineNumber() + 1); } ///< or it isn't there

    /// The first such line; 0 when there is none.
    int badLine() const { return badLine_; }
    /// What the user is told of it.
    QString warning() const;

private:
    QByteArrayView text_;
    qsizetype position_ = 0;
    int lineNumber_ = 0;
    int badLine_ = 0;
};
