#include "core/code_pages.h"

#include "core/windows1250.h"

#include <algorithm>

namespace
{

using Table = CodePageTables::Table;

struct Letter {
    quint8 latin;
    quint8 dos;
    quint8 win;
};
/// In alphabetical order.
constexpr Letter letters[] = {{'A', 143, 165}, {'C', 149, 198}, {'E', 144, 202}, {'L', 156, 163},
                              {'N', 165, 209}, {'O', 163, 211}, {'S', 152, 140}, {'Z', 160, 143},
                              {'Z', 161, 175}, {'a', 134, 185}, {'c', 141, 230}, {'e', 145, 234},
                              {'l', 146, 179}, {'n', 164, 241}, {'o', 162, 243}, {'s', 158, 156},
                              {'z', 166, 159}, {'z', 167, 191}};

/// No letters: they give their places to the codes that the letters of the other page took, so that
/// every text comes back as it was.
constexpr quint8 displaced[][2] = {{140, 152}, {159, 167}, {175, 161}, {179, 146}, {185, 134},
                                   {191, 166}, {198, 149}, {202, 144}, {209, 158}, {211, 160},
                                   {230, 141}, {234, 145}, {241, 164}, {243, 162}};

constexpr Table identity()
{
    Table table{};
    for (int code = 0; code < 256; ++code)
        table[code] = code;
    return table;
}

/// Capitals in alphabetical order, then small letters, then the other signs of the upper half.
constexpr Table makeCollationWeights()
{
    Table weights = identity();
    int next = 'A';
    for (int code = 'A'; code < 128; ++code) {
        weights[code] = next++;
        for (const Letter &letter : letters)
            if (letter.latin == code)
                weights[letter.dos] = next++;
    }
    constexpr int lastLetter = 167;
    for (int code = 128; code <= lastLetter; ++code)
        if (std::none_of(std::begin(letters), std::end(letters),
                         [=](const Letter &l) { return l.dos == code; }))
            weights[code] = next++;
    return weights;
}

constexpr CodePageTables makeTables()
{
    CodePageTables tables{makeCollationWeights(), identity(), identity(), identity(), identity()};
    for (const Letter &letter : letters) {
        tables.dosToWin[letter.dos] = letter.win;
        tables.dosBaseLetter[letter.dos] = letter.latin;
        tables.winBaseLetter[letter.win] = letter.latin;
    }
    for (const auto &[dos, win] : displaced)
        tables.dosToWin[dos] = win;
    for (int code = 0; code < 256; ++code)
        tables.winToDos[tables.dosToWin[code]] = code;
    return tables;
}

QByteArray translated(QByteArrayView text, const Table &table)
{
    QByteArray result(text.size(), Qt::Uninitialized);
    std::transform(text.begin(), text.end(), result.begin(),
                   [&](char c) { return char(table[quint8(c)]); });
    return result;
}

} // namespace

constinit const CodePageTables codePageTables = makeTables();

QByteArray DosToWinText(QByteArrayView text)
{
    return translated(text, codePageTables.dosToWin);
}

QByteArray WinToDosText(QByteArrayView text)
{
    return translated(text, codePageTables.winToDos);
}

void RecodeLines(QStringList &lines, bool toWindows)
{
    for (QString &line : lines)
        if (const auto bytes = Windows1250::fromText(line))
            line = Windows1250::toText(toWindows ? DosToWinText(*bytes) : WinToDosText(*bytes));
}
