#include "core/line_reader.h"

using namespace Qt::StringLiterals;

QByteArrayView LineReader::next()
{
    ++lineNumber_;
    const QByteArrayView rest = text_.lines.sliced(position_);
    const qsizetype end = rest.indexOf('\n');
    isCut_ = end < 0 && !atEnd();
    const QByteArrayView line = end < 0 ? rest : rest.first(end);
    position_ += end < 0 ? rest.size() : end + 1;
    return line.endsWith('\r') ? line.chopped(1) : line;
}

QByteArrayView LineReader::peek() const
{
    return LineReader(*this).next();
}

void LineReader::remember(int &first, int line)
{
    if (first == 0)
        first = line == 0 ? lineNumber_ : line;
}

QString LineReader::warning() const
{
    if (refusedLine_ > 0)
        return u"Nie można odczytać wartości w wierszu %1 pliku."_s.arg(refusedLine_);
    if (text_.sum == TextSum::Right)
        return {};
    if (doubtfulLine_ > 0)
        return u"Plik może być uszkodzony. Sprawdź dane z wiersza %1."_s.arg(doubtfulLine_);
    if (text_.sum == TextSum::Wrong)
        return u"Plik jest uszkodzony albo zmieniono go poza programem. Sprawdź dane."_s;
    return {};
}
