#include "core/line_reader.h"

using namespace Qt::StringLiterals;

QByteArrayView LineReader::next()
{
    ++lineNumber_;
    const qsizetype end = text_.indexOf('\n', position_);
    const QByteArrayView line = text_.sliced(position_, (end < 0 ? text_.size() : end) - position_);
    position_ = end < 0 ? text_.size() : end + 1;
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
