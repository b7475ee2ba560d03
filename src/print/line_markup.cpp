/*
 * Turns a tagged report line into runs of bare text, each with its style and size step. Marks for
 * the whole line are read off the front first, then the rest is split at its tags, recursively
 * where marked text holds more tags. Runs hold positions in the tagged line, not copies of text.
 * Stripping, clipping and column conversion all walk these runs, relying on their being in order
 * from left to right, not empty and not overlapping.
 */
#include "print/line_markup.h"

#include "core/text_tools.h"

#include <algorithm>

namespace
{

struct Tag {
    QStringView opening;
    QStringView closing;
    TextStyles style;
};
constexpr Tag tags[] = {
    {u"&^", u"^&", TextStyle::Bold},
    {u"&/", u"/&", TextStyle::Italic},
    {u"&~", u"~&", TextStyles(TextStyle::Bold) | TextStyle::Italic},
    {u"&+", u"+&", {}},
};
constexpr qsizetype tagLength = 2;

struct Segment {
    qsizetype start = 0;     ///< of the opening tag
    qsizetype textStart = 0; ///< after it
    qsizetype textEnd = 0;   ///< at the closing tag
    TextStyles style = {};
    int sizeStep = 0;
};

/// "&^3^" and "&^-3^". A digit that the closing tag follows is the marked text itself.
void readSizeStep(QStringView text, QChar sign, Segment &segment)
{
    // This index is valid even for empty marked text, because the closing tag still stands at
    // textEnd.
    const bool smaller = text[segment.textStart] == u'-';
    const qsizetype digit = segment.textStart + (smaller ? 1 : 0);
    // In "&^3^&" the closing tag begins right after the 3, so the 3 stays text. In "&^3^abc^&" the
    // step is 3 and the text begins at "abc".
    if (digit + 2 > segment.textEnd || text[digit + 1] != sign)
        return;
    const int step = text[digit].unicode() - u'0';
    if (step < 0 || step > 9)
        return;
    segment.sizeStep = smaller ? -step : step;
    segment.textStart = digit + 2;
}

std::optional<Segment> firstSegment(QStringView text)
{
    std::optional<Segment> first;
    for (const Tag &tag : tags) {
        const qsizetype start = text.indexOf(tag.opening);
        // The tag that opens first wins, so that addRuns can go through the text from left to
        // right.
        if (start < 0 || (first && start > first->start))
            continue;
        qsizetype end = text.indexOf(tag.closing);
        // In "&^&^&" the first "^&" shares its "^" with the opening tag. The second search finds
        // the one at 3, which leaves "&" as the marked text.
        if (end == start + 1) // "&^&" opens, and closes nothing
            end = text.indexOf(tag.closing, start + tagLength);
        // Also true for a missing closing tag, where end is -1.
        if (end < start)
            continue;
        first = {start, start + tagLength, end, tag.style};
        readSizeStep(text, tag.opening[1], *first);
    }
    return first;
}

/// Marked text may hold marked text: the styles add up.
void addRuns(QStringView line, StyledRun part, LineMarkup &markup)
{
    const auto add = [&](qsizetype start, qsizetype end) {
        if (start < end)
            markup.runs.append({start, end - start, part.style, part.sizeStep});
    };
    qsizetype start = part.start;
    const qsizetype end = part.start + part.length;
    // Segment positions count from the slice, hence the added start. "a&^b^&c" gives runs at 0, 3
    // and 6, each of length 1.
    while (const auto segment = firstSegment(line.sliced(start, end - start))) {
        add(start, start + segment->start);
        addRuns(line,
                {start + segment->textStart, segment->textEnd - segment->textStart,
                 part.style | segment->style, part.sizeStep + segment->sizeStep},
                markup);
        // Goes on behind the closing tag, so each round has less text left and the loop ends.
        start += segment->textEnd + tagLength;
    }
    add(start, end);
}

/// The marks at the beginning of a line, which are for the whole of it.
void readLineMarks(QStringView line, LineMarkup &markup)
{
    if (line.startsWith(BreakMark)) {
        markup.breaksPage = true;
        markup.marksEnd = BreakMark.size();
        if (line.sliced(markup.marksEnd).startsWith(PauseMark)) {
            markup.pauses = true;
            markup.marksEnd += PauseMark.size();
        }
    }
    constexpr QStringView enlarged = u"&|";
    const QStringView text = line.sliced(markup.marksEnd);
    // Four characters leave room for at most two in front of the mark: "12&|" enlarges by 12
    // points. If they aren't a number, they and the mark stay text.
    const qsizetype mark = text.first(std::min<qsizetype>(text.size(), 4)).indexOf(enlarged);
    if (mark < 0)
        return;
    bool isNumber = true;
    const int step = mark == 0 ? 3 : text.first(mark).toInt(&isNumber);
    if (isNumber) {
        markup.enlargement = step;
        markup.marksEnd += mark + enlarged.size();
    }
}

} // namespace

LineMarkup readMarkup(QStringView line)
{
    LineMarkup markup;
    readLineMarks(line, markup);
    // The whole line is passed along with an offset, so that runs count from its beginning, marks
    // included.
    addRuns(line, {markup.marksEnd, line.size() - markup.marksEnd}, markup);
    return markup;
}

QVarLengthArray<StyledRun, 4> runsBetween(const LineMarkup &markup, qsizetype start, qsizetype end)
{
    QVarLengthArray<StyledRun, 4> runs;
    for (StyledRun run : markup.runs) {
        // Must be worked out before run.start moves, as the length counts from the old start. A
        // run from 5 to 10, cut to 7 and 20, becomes 3 characters at 7.
        const qsizetype runEnd = std::min(run.start + run.length, end);
        run.start = std::max(run.start, start);
        run.length = runEnd - run.start;
        if (run.length > 0)
            runs.append(run);
    }
    return runs;
}

bool HasMarkup(QStringView text)
{
    return firstSegment(text).has_value();
}

bool HasLineMarkup(QStringView line)
{
    LineMarkup markup;
    readLineMarks(line, markup);
    return markup.marksEnd > 0 || HasMarkup(line);
}

QString StripLineMarkup(const QString &line)
{
    if (!HasLineMarkup(line))
        return line;
    QString text;
    for (const StyledRun &run : readMarkup(line).runs)
        text += QStringView(line).sliced(run.start, run.length);
    return text;
}

QStringList withoutMarkup(const QStringList &lines)
{
    QStringList texts;
    texts.reserve(lines.size());
    for (const QString &line : lines)
        texts += StripLineMarkup(line);
    return texts;
}

int visibleWidth(const QStringList &lines)
{
    qsizetype widest = 0;
    for (const QString &line : lines)
        widest = std::max(widest, StripTrailingBlanks(StripLineMarkup(line)).size());
    return int(widest);
}

qsizetype RawColumnOf(QStringView taggedLine, qsizetype column)
{
    for (const StyledRun &run : readMarkup(taggedLine).runs) {
        // Adding a column from 1 to a start from 0 gives a column from 1. In "a&^b^&c" column 2
        // passes the first run, becomes 1 in the run at 3, and gives 4.
        if (column <= run.length)
            return run.start + column;
        column -= run.length;
    }
    // Columns behind the text continue behind the tagged line.
    return taggedLine.size() + column;
}

void BlankColumns(QString &line, qsizetype from, qsizetype to)
{
    for (const StyledRun &run : readMarkup(line).runs) {
        // Columns from 1 with both ends included become positions from 0 with the end excluded, so
        // only `from` is lowered. Filling keeps the line's length, so the positions of later runs
        // stay right.
        const qsizetype start = std::max(run.start, from - 1);
        const qsizetype end = std::min(run.start + run.length, to);
        if (start < end)
            std::fill(line.begin() + start, line.begin() + end, u' ');
    }
}
