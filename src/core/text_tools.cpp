/*
 * Trims, pads, splits and wraps short texts. To the trimming routines a blank is the character u'
 * ' alone, so tabs and line ends stay. Wrapping is built in layers: wrapDescription calls
 * TakeWrapLine until only blanks are left, and that asks endOfLine where to break a text too long
 * for its column.
 */
#include "core/text_tools.h"

#include "core/polish_letters.h"

#include <algorithm>
#include <iterator>

using namespace Qt::StringLiterals;

namespace
{

qsizetype leadingBlanks(QStringView text)
{
    return std::find_if(text.begin(), text.end(), [](QChar c) { return c != u' '; }) - text.begin();
}

qsizetype lengthWithoutTrailingBlanks(QStringView text)
{
    qsizetype length = text.size();
    while (length > 0 && text[length - 1] == u' ')
        --length;
    return length;
}

} // namespace

QString StripTrailingBlanks(QStringView text)
{
    return text.left(lengthWithoutTrailingBlanks(text)).toString();
}

void CutTrailingBlanks(QString &text)
{
    text.truncate(lengthWithoutTrailingBlanks(text));
}

void CutLeadingBlanks(QString &text)
{
    text.remove(0, leadingBlanks(text));
}

void RemoveAllBlanks(QString &text)
{
    text.remove(u' ');
}

QString RemoveCharsOfSet(QStringView text, QStringView characters)
{
    QString kept;
    std::copy_if(text.begin(), text.end(), std::back_inserter(kept),
                 [&](QChar c) { return !characters.contains(c); });
    return kept;
}

QString asLineItem(QString text)
{
    // The pair goes first, so that a Windows line end becomes one blank and not two.
    return text.replace(u"\r\n"_s, u" "_s)
        .replace(u'\r', u' ')
        .replace(u'\n', u' ')
        .replace(u'|', u'¦');
}

void PadWithChar(QString &text, QChar character, int length)
{
    if (text.size() < length)
        text = text.leftJustified(length, character);
}

void PadWithBlanks(QString &text, int length)
{
    PadWithChar(text, u' ', length);
}

QString Blanks(int count)
{
    return QString(std::clamp(count, 0, 80), u' ');
}

bool IsNotBlank(QStringView text)
{
    return leadingBlanks(text) < text.size();
}

QString DigitsOnly(QStringView text)
{
    QString digits;
    // QChar::isDigit would let through digits of other scripts too.
    std::copy_if(text.begin(), text.end(), std::back_inserter(digits),
                 [](QChar c) { return c >= u'0' && c <= u'9'; });
    return digits;
}

void PutAtColumn(QStringView text, QString &line, int column)
{
    if (column < 1 || column > line.size())
        return;
    // From column 8 of a line of 10 characters only 3 fit; the rest of the text is dropped, so
    // that the line doesn't grow.
    const QStringView fitting = text.left(line.size() - column + 1);
    line.replace(column - 1, fitting.size(), fitting.data(), fitting.size());
}

int BlockCount128(qint64 bytes)
{
    // 0 to 127 bytes give 1, 128 give 2.
    return int(bytes / 128 + 1);
}

// A quote counts only at the start of a token: a'b c gives a'b and then c. One that is never
// closed runs to the end of the source.
QStringView TokenReader::NextToken()
{
    position_ += leadingBlanks(source_.sliced(position_));
    if (position_ == source_.size())
        return {};
    const QChar first = source_[position_];
    const bool isQuoted = first == u'\'' || first == u'\\';
    if (isQuoted)
        ++position_;
    qsizetype end = source_.indexOf(isQuoted ? first : QChar(u' '), position_);
    if (end < 0)
        end = source_.size();
    const QStringView token = source_.sliced(position_, end - position_);
    // Steps over the closing quote or blank, but not past the end, since the next call slices from
    // here.
    position_ = std::min(end + 1, source_.size());
    return token;
}

QStringList tokens(QStringView source)
{
    QStringList list;
    TokenReader reader(source);
    for (QStringView token = reader.NextToken(); !token.isEmpty(); token = reader.NextToken())
        list.append(token.toString());
    return list;
}

/// Of a line that is full. A date or a number stays whole where the text has another break.
static qsizetype endOfLine(QStringView text, qsizetype room, QStringView breakCharacters)
{
    // The search goes backwards from the full width. A break between two digits is only
    // remembered, the rightmost one, and used when nothing better comes: "Dnia 12.05.2024" at
    // width 10 passes the dot at 8 and breaks after the blank, at 5.
    qsizetype inNumber = 0;
    for (qsizetype end = room; end > 0; --end) {
        const QChar last = text[end - 1];
        if (!breakCharacters.contains(last))
            continue;
        // text[end] exists even when end equals room, because the caller comes here only with a
        // longer text.
        if (last == u' ' || end == 1 || !text[end - 2].isDigit() || !text[end].isDigit())
            return end;
        inNumber = std::max(inNumber, end);
    }
    return inNumber > 0 ? inNumber : room;
}

QString TakeWrapLine(QString &text, int width, QStringView breakCharacters)
{
    const qsizetype start = leadingBlanks(text);
    const QStringView rest = QStringView(text).sliced(start);
    // With a width of 0 nothing would be taken off, and wrapDescription would never end.
    const qsizetype room = std::max(width, 1);
    qsizetype length = std::min(rest.size(), room);
    // A blank right after the full width means that a word ends there anyway; the next call skips
    // that blank.
    if (rest.size() > room && rest[room] != u' ')
        length = endOfLine(rest, room, breakCharacters);
    QString line = rest.left(length).toString();
    text.remove(0, start + length);
    return line;
}

QStringList wrapDescription(QString text, int width)
{
    QStringList lines;
    do
        lines += TakeWrapLine(text, width, u" -./");
    while (IsNotBlank(text));
    return lines;
}

QString paragraphs(QStringList texts)
{
    texts.removeAll(QString());
    return texts.join(QStringLiteral("\n\n"));
}

QString CutLastWord(QString &text, QStringView separators)
{
    qsizetype start = text.size() - 1;
    while (start >= 0 && !separators.contains(text[start]))
        --start;
    if (start < 0)
        start = text.size() - 1;
    const QString word = text.mid(start);
    text.truncate(start);
    return word;
}

int ObligorFormIndex(QStringView code)
{
    constexpr QStringView forms[] = {u"OF", u"MS", u"MW", u"SP", u"IP"};
    // Blanks within the first six characters don't matter: "ms    12" gives 2.
    const QStringView wanted = code.left(6).trimmed();
    const auto form = std::find_if(std::begin(forms), std::end(forms),
                                   [&](QStringView name) { return EqualNoCase(name, wanted); });
    return form == std::end(forms) ? 0 : int(form - std::begin(forms)) + 1;
}
