// Small text routines that records, reports and files share: padding, columns, tokens, wrapping.
#pragma once

#include <QString>
#include <QStringList>

QString StripTrailingBlanks(QStringView text);
void CutTrailingBlanks(QString &text);
void CutLeadingBlanks(QString &text);
void RemoveAllBlanks(QString &text);
QString RemoveCharsOfSet(QStringView text, QStringView characters);
/// Appends the character until the text has that length.
void PadWithChar(QString &text, QChar character, int length);
void PadWithBlanks(QString &text, int length);
/// 0 to 80 blanks.
QString Blanks(int count);
/// True when the text holds a character other than a blank.
bool IsNotBlank(QStringView text);
/// The digits of a text, in order.
QString DigitsOnly(QStringView text);

/// A text as one item of a line in which "|" ends the items: its own "|" becomes "¦", and its line
/// breaks become blanks.
QString asLineItem(QString text);

/// Writes a text over a line from a column counted from 1; the line keeps its length.
void PutAtColumn(QStringView text, QString &line, int column);

/// Blocks of 128 bytes that a file takes, with one to spare when it fills them exactly.
int BlockCount128(qint64 bytes);

/// Reads a list of names separated by blanks, one at a time; '...' and \...\ keep blanks together.
class TokenReader
{
public:
    explicit TokenReader(QStringView source)
        : source_(source)
    {
    }
    /// The next token; empty at the end.
    QStringView NextToken();

private:
    QStringView source_;
    qsizetype position_ = 0;
};
QStringList tokens(QStringView source);

/// Takes the next line of at most `width` characters off the front of a text, ended where possible
/// after one of the break characters.
QString TakeWrapLine(QString &text, int width, QStringView breakCharacters);
/// All lines of a description in a column of that width; one at least.
QStringList wrapDescription(QString text, int width);
/// Those that aren't empty, with an empty line between them.
QString paragraphs(QStringList texts);

/// Cuts the last word off a text, with the separator before it. A separator at the end is cut off
/// alone, and so is the last character of a text that has none.
QString CutLastWord(QString &text, QStringView separators);

/// 1..5 for the legal forms "OF", "MS", "MW", "SP", "IP"; else 0.
int ObligorFormIndex(QStringView code);
