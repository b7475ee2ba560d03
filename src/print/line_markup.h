// Report lines carry their styles as tags in the text. This is the one place that reads them, so
// that the screen, the selection and the paper agree on what is text and what is a tag.
//
//   &^bold^&   &/italic/&   &~bold italic~&   &+plain+&   &^3^three points larger^&
//   @|         begins a page; @|?| waits for other paper first
//   &|         an enlarged line, by 3 points or by the number in front: 2&|
#pragma once

#include <QFlags>
#include <QString>
#include <QStringList>
#include <QVarLengthArray>

#include <optional>

enum class TextStyle { Bold = 1, Italic = 2, Underline = 4, StrikeOut = 8 };
Q_DECLARE_FLAGS(TextStyles, TextStyle)
Q_DECLARE_OPERATORS_FOR_FLAGS(TextStyles)

inline constexpr QStringView BreakMark = u"@|";
inline constexpr QStringView PauseMark = u"?|";

/// A stretch of text between tags.
struct StyledRun {
    qsizetype start = 0; ///< in the line with its tags, from 0
    qsizetype length = 0;
    TextStyles style = {};
    int sizeStep = 0; ///< in points
};

struct LineMarkup {
    bool breaksPage = false;
    bool pauses = false;
    std::optional<int> enlargement = {}; ///< in points, for the whole line
    qsizetype marksEnd = 0;              ///< where the text begins after these marks
    QVarLengthArray<StyledRun, 4> runs = {};
};
LineMarkup readMarkup(QStringView line);
/// What stands between two positions in the line with its tags, from 0.
QVarLengthArray<StyledRun, 4> runsBetween(const LineMarkup &markup, qsizetype start, qsizetype end);

/// True when a pair of tags marks some text.
bool HasMarkup(QStringView text);
/// True when anything in the line isn't text.
bool HasLineMarkup(QStringView line);
QString StripLineMarkup(const QString &line);
QStringList withoutMarkup(const QStringList &lines);

/// The length of the longest line as it is read and printed.
int visibleWidth(const QStringList &lines);

/// A part of a text. Both ends belong to it and are counted from 1, tags included.
struct TextSelection {
    int firstLine = 0;
    int firstColumn = 0;
    int lastLine = 0;
    int lastColumn = 0;
};

/// The column in the line with its tags where a column of the bare text stands; both from 1.
qsizetype RawColumnOf(QStringView taggedLine, qsizetype column);
/// Makes the text between two columns of a tagged line blank; tags stay.
void BlankColumns(QString &line, qsizetype from, qsizetype to);
