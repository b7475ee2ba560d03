#include "core/line_reader.h"

QByteArrayView LineReader::next()
{
    ++lineNumber_;
    const qsizetype end = text_.indexOf('\n', position_);
    isCut_ = end < 0 && !atEnd();
    const QByteArrayView line = text_.sliced(position_, (end < 0 ? text_.size() : end) - position_);
    position_ = end < 0 ? text_.size() : end + 1;
    return line.endsWith('\r') ? line.chopped(1) : line;
}
