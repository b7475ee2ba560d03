#include "print/text_fitting.h"

#include "core/text_tools.h"

#include <algorithm>

namespace
{

constexpr QStringView wordEnds = u" ,-;";

constexpr int readablePoints = 7;

/// Makes the font smaller until the condition holds, but never smaller than `smallest`.
template <typename Condition>
void shrink(PaperFont &font, int smallest, Condition isSmallEnough)
{
    while (!isSmallEnough() && font.points() > smallest)
        font = font.resized(font.points() - 1);
}

/// As much of the beginning of a text as has room on so many lines.
QStringList cutToLines(const QString &text, const PaperFont &font, double width, int lines)
{
    qsizetype fits = 0;
    qsizetype tooLong = text.size();
    while (tooLong - fits > 1) {
        const qsizetype middle = (fits + tooLong) / 2;
        (WrapText(text.left(middle), font, width).size() <= lines ? fits : tooLong) = middle;
    }
    return WrapText(text.left(fits), font, width);
}

void wrapInto(FittedText &fitted, const QString &text, const TextBox &box, int smallest)
{
    const auto linesWithRoom = [&] { return box.height / fitted.font.lineHeight(); };
    const auto wrapsIntoBox = [&] {
        fitted.lines = WrapText(text, fitted.font, box.width);
        return box.height <= 0 || fitted.lines.size() <= linesWithRoom();
    };
    shrink(fitted.font, smallest, wrapsIntoBox);
    if (!wrapsIntoBox())
        fitted.lines = cutToLines(text, fitted.font, box.width, linesWithRoom());
}

void placeLines(FittedText &fitted, const PaperFont &font, int boxHeight, const CellMarks &marks)
{
    const int count = int(fitted.lines.size());
    if (count == 0)
        return;
    const int free = boxHeight - count * fitted.font.lineHeight();
    if (boxHeight > 0 && marks.vCentre)
        fitted.top = free / 2;
    else if (boxHeight > 0 && marks.vSpread && count > 1)
        fitted.freeSpace = std::max(0, free);
    else if (count == 1) // smaller letters keep the baseline
        fitted.top = font.ascent() - fitted.font.ascent();
    fitted.height = fitted.lineTop(count - 1) + fitted.font.lineHeight();
}

/// The last word or, of a text that is nothing but one, the last character.
QString cutLastPiece(QString &line)
{
    const QString whole = line;
    const QString word = CutLastWord(line, wordEnds);
    if (IsNotBlank(line))
        return word;
    line = whole.chopped(1);
    return whole.last(1);
}

void wrapParagraph(QString text, const PaperFont &font, double width, QStringList &lines)
{
    while (IsNotBlank(text)) {
        QString line = text;
        QString rest;
        while (!line.isEmpty() && font.widthOf(line) > width)
            rest.prepend(cutLastPiece(line));
        if (!IsNotBlank(line)) { // not one character fits
            lines += rest.trimmed();
            return;
        }
        lines += line.trimmed();
        CutLeadingBlanks(rest);
        text = rest;
    }
}

} // namespace

double FittedText::width() const
{
    double widest = 0;
    for (const QString &line : lines)
        widest = std::max(widest, font.widthOf(line));
    return widest;
}

FittedText fitText(const QStringList &texts, const PaperFont &font, const TextBox &box,
                   const CellMarks &marks)
{
    FittedText fitted{.font = font};
    std::copy_if(texts.begin(), texts.end(), std::back_inserter(fitted.lines), IsNotBlank);
    const auto isNarrowEnough = [&] { return box.width <= 0 || fitted.width() <= box.width; };
    if (!isNarrowEnough()) {
        const QString text = fitted.lines.join(u'~');
        const bool staysOnALine = box.isNumber || marks.right;
        if (staysOnALine)
            fitted.lines = {text.trimmed()};
        const int asked = box.smallestPoints > 0 ? box.smallestPoints : font.points();
        shrink(fitted.font, staysOnALine ? 1 : std::max(asked, readablePoints), isNarrowEnough);
        if (!staysOnALine && !isNarrowEnough()) {
            fitted.font = font;
            wrapInto(fitted, text, box, asked);
        }
    }
    placeLines(fitted, font, box.height, marks);
    return fitted;
}

QStringList WrapText(const QString &text, const PaperFont &font, double width)
{
    QStringList lines;
    for (const QString &paragraph : text.split(u'~'))
        wrapParagraph(paragraph, font, width, lines);
    return lines;
}
