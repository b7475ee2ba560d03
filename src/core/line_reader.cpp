#include "core/line_reader.h"

using namespace Qt::StringLiterals;

QByteArrayView LineReader::take()
{
    const qsizetype start = position_;
    const qsizetype end = text_.indexOf('\n', start);
    position_ = end < 0 ? text_.size() : end + 1;
    return text_.sliced(start, (end < 0 ? position_ : end) - start);
}

/// Earlier versions have written a line with a sum of the others.
void LineReader::passSum()
{
    for (passed_ = 0; text_.sliced(position_).startsWith("{$SUMA:"); ++passed_)
        take();
}

QByteArrayView LineReader::next()
{
    lineNumber_ += passed_ + 1;
    const QByteArrayView line = take();
    passSum();
    return line.endsWith('\r') ? line.chopped(1) : line;
}

void LineReader::refuse(int line)
{
    if (badLine_ == 0 || line < badLine_)
        badLine_ = line;
}

QString LineReader::warning() const
{
    return badLine_ == 0 ? QString() : u"Uszkodzony wiersz pliku: %1."_s.arg(badLine_);
}
