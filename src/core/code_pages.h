// The DOS code page of old record files (Mazovia) against Windows-1250, and the order in which
// those files keep their keys.
#pragma once

#include <QByteArray>
#include <QStringList>

#include <array>

struct CodePageTables {
    using Table = std::array<quint8, 256>;
    Table collationWeights; ///< of DOS-coded text
    Table dosToWin;
    Table winToDos;
    Table dosBaseLetter; ///< a Polish letter's Latin letter
    Table winBaseLetter;
};
extern const CodePageTables codePageTables;

inline char DosToWinChar(char c)
{
    return char(codePageTables.dosToWin[quint8(c)]);
}
inline char WinToDosChar(char c)
{
    return char(codePageTables.winToDos[quint8(c)]);
}
QByteArray DosToWinText(QByteArrayView text);
QByteArray WinToDosText(QByteArrayView text);

/// For lines that were read in the wrong code page: from DOS to Windows-1250, or back. A line with
/// a character that neither has stays as it is.
void RecodeLines(QStringList &lines, bool toWindows);
