/*
 * Puts a checksum line before or after a text and splits it off again on reading. Both directions
 * build the line with one function, so a text is Right when the line found equals the one worked
 * out anew over the rest. A text that starts with "{" gets the line in front, others at the end;
 * the reader tries the front first.
 */
#include "core/text_sum.h"

#include <QCryptographicHash>

static constexpr QByteArrayView mark = "{$SUMA:";

/// Line ends don't count, nor empty lines at the end: mail and editors change them.
static QByteArray sumOf(QByteArrayView lines)
{
    constexpr qsizetype enough = 16;
    QByteArray counted = lines.toByteArray();
    while (counted.endsWith('\n') || counted.endsWith('\r'))
        counted.chop(1);
    counted.removeIf([](char c) { return c == '\r'; });
    return QCryptographicHash::hash(counted, QCryptographicHash::Sha256).toHex().first(enough);
}

static QByteArray sumLine(QByteArrayView lines)
{
    return mark.toByteArray() + sumOf(lines) + '}';
}

bool isSum(QByteArrayView line)
{
    return line.startsWith(mark);
}

QByteArray withSum(QByteArray text)
{
    const QByteArray line = sumLine(text) + "\r\n";
    if (text.startsWith('{'))
        return line + text;
    // Closes the last line, so that the sum stands on its own. sumOf drops such line ends, so it
    // still fits.
    if (!text.isEmpty() && !text.endsWith('\n'))
        text.append("\r\n");
    return text + line;
}

SummedText withoutSum(QByteArrayView text)
{
    const auto checked = [](QByteArrayView line, QByteArrayView lines, bool isFirst) {
        const bool isRight = line.trimmed() == sumLine(lines);
        return SummedText{lines, isRight ? TextSum::Right : TextSum::Wrong, isFirst};
    };
    if (const qsizetype end = text.indexOf('\n'); isSum(text) && end > 0)
        return checked(text.first(end), text.sliced(end + 1), true);
    const QByteArrayView whole = text.trimmed();
    const QByteArrayView last = whole.sliced(whole.lastIndexOf('\n') + 1);
    // A text cut off inside the mark, say after "{$SU", comes out Wrong and not None.
    const bool isCut = !last.isEmpty() && mark.startsWith(last);
    if (!isSum(last) && !isCut)
        return {text};
    return checked(last, text.first(last.data() - text.data()), false);
}
