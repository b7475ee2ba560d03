/*
 * Changes case, compares and sorts text by the Polish alphabet, for Windows-1250 bytes and for
 * Unicode alike. Byte tables built at compile time hold the capitals, the sorting weights and the
 * Latin relatives. Unicode characters are first mapped to their Windows-1250 byte, so both kinds
 * of text follow the same tables; only characters without such a byte fall back on Qt's case
 * rules. Each character is replaced by exactly one, so lengths never change.
 */
#include "core/polish_letters.h"

#include "core/windows1250.h"

#include <algorithm>
#include <string_view>

namespace
{

using Table = std::array<unsigned char, 256>;

// Starts with each byte as its own capital, so signs, digits and letters without a pair, such as
// 0xDF, stay as they are.
constexpr Table makeCapitals()
{
    Table table{};
    for (int c = 0; c < 256; ++c)
        table[c] = c;
    for (int c = 'a'; c <= 'z'; ++c)
        table[c] = c - 'a' + 'A';
    for (int c = 0xE0; c <= 0xFE; ++c)
        if (c != 0xF7) // the division sign
            table[c] = c - 0x20;
    for (const int c : {0x9A, 0x9C, 0x9D, 0x9E, 0x9F, 0xB3, 0xBA, 0xBF}) // š ś ť ž ź ł ş ż
        table[c] = c - 0x10;
    table[0xB9] = 0xA5; // ą
    table[0xBE] = 0xBC; // ľ
    return table;
}

/// The capitals in the order of a Polish dictionary, foreign letters after their Latin and Polish
/// relatives: A Ą Á Â Ă Ä, B, C Ć Ç Č, D Ď Đ ...
constexpr unsigned char alphabet[] = {
    'A',  0xA5, 0xC1, 0xC2, 0xC3, 0xC4, 'B',  'C',  0xC6, 0xC7, 0xC8, 'D',  0xCF, 0xD0,
    'E',  0xCA, 0xC9, 0xCB, 0xCC, 'F',  'G',  'H',  'I',  0xCD, 0xCE, 'J',  'K',  'L',
    0xA3, 0xC5, 0xBC, 'M',  'N',  0xD1, 0xD2, 'O',  0xD3, 0xD4, 0xD5, 0xD6, 'P',  'Q',
    'R',  0xC0, 0xD8, 'S',  0x8C, 0x8A, 0xAA, 0xDF, 'T',  0x8D, 0xDE, 'U',  0xD9, 0xDA,
    0xDB, 0xDC, 'V',  'W',  'X',  'Y',  0xDD, 'Z',  0x8F, 0xAF, 0x8E};

/// By each capital its Latin relative, the nearest before it in the alphabet.
constexpr Table makeLatinCapitals()
{
    Table table = makeCapitals();
    Table latin{};
    unsigned char relative = 0;
    for (const unsigned char c : alphabet) {
        // Accented letters take the last Latin letter passed, so the order of the alphabet matters
        // here too: 0xA3 comes after L and gets L.
        if (Polish::isLatinLetter(c))
            relative = c;
        latin[c] = relative;
    }
    // Lower case goes through its capital: 0xB3 becomes 0xA3, then L. What is not in the alphabet
    // has 0 in latin and keeps its value.
    for (unsigned char &c : table)
        if (latin[c] != 0)
            c = latin[c];
    return table;
}

constexpr Table makeWeights()
{
    const Table capitalOf = makeCapitals();
    Table table{};
    Table placed{};
    for (const unsigned char c : alphabet)
        placed[c] = 1;
    // Weights are given out in rising order: signs by their code, then digits, then letters. A
    // letter added to makeCapitals but not to the alphabet would sort among the signs.
    int next = 0;
    for (int c = 0; c < 256; ++c)
        if (!placed[capitalOf[c]] && !Polish::isDigit(c))
            table[c] = next++;
    for (int c = '0'; c <= '9'; ++c)
        table[c] = next++;
    for (const unsigned char c : alphabet)
        table[c] = next++;
    // Lower case gets the weight of its capital. This can be done in place because a capital maps
    // to itself, so its weight is not changed on the way.
    for (int c = 0; c < 256; ++c)
        table[c] = table[capitalOf[c]];
    return table;
}

/// Characters outside Windows-1250 stand behind all others.
int weightOf(QChar c)
{
    const auto byte = Windows1250::byteOf(c);
    // Weights from the table fit in a byte, so adding 0x100 puts these characters behind them.
    return byte ? Polish::weight(*byte) : 0x100 + Polish::toUpper(c).unicode();
}

} // namespace

namespace Polish
{

// Being constant-initialized, the tables are ready before any constructor of a static object runs.
constinit const Table capitals = makeCapitals();
constinit const Table weights = makeWeights();

bool isPolishLetter(unsigned char c)
{
    constexpr std::string_view letters = "\xA5\xC6\xCA\xA3\xD1\xD3\x8C\x8F\xAF"; // ĄĆĘŁŃÓŚŹŻ
    return letters.find(char(capitals[c])) != letters.npos;
}

QChar toUpper(QChar c)
{
    const auto byte = Windows1250::byteOf(c);
    return byte ? Windows1250::characterOf(capitals[*byte]) : c.toUpper();
}

std::weak_ordering compareNoCase(QByteArrayView a, QByteArrayView b)
{
    const qsizetype common = std::min(a.size(), b.size());
    for (qsizetype i = 0; i < common; ++i)
        if (const auto order = weight(a[i]) <=> weight(b[i]); std::is_neq(order))
            return order;
    // When the common part is equal, the shorter text comes first.
    return a.size() <=> b.size();
}

std::weak_ordering compareNoCase(QStringView a, QStringView b)
{
    const qsizetype common = std::min(a.size(), b.size());
    for (qsizetype i = 0; i < common; ++i)
        if (const auto order = weightOf(a[i]) <=> weightOf(b[i]); std::is_neq(order))
            return order;
    return a.size() <=> b.size();
}

} // namespace Polish

QString UpperCaseLong(QStringView text)
{
    QString result(text.size(), Qt::Uninitialized);
    std::transform(text.begin(), text.end(), result.begin(),
                   [](QChar c) { return Polish::toUpper(c); });
    return result;
}

QString LatinCapitals(QStringView text)
{
    constexpr Table latin = makeLatinCapitals();
    QString result = text.toString();
    for (QChar &c : result) {
        const auto byte = Windows1250::byteOf(c);
        c = byte ? Windows1250::characterOf(latin[*byte]) : c.toUpper();
    }
    return result;
}

void UpperCaseShort(char *text, qsizetype size)
{
    // The unsigned parameter keeps bytes from 0x80 up from turning negative where char is signed.
    std::transform(text, text + size, text,
                   [](unsigned char c) { return char(Polish::toUpper(c)); });
}

bool EqualNoCaseShort(QByteArrayView a, QByteArrayView b)
{
    // Given both ends, std::equal finds texts of different length unequal and never reads past the
    // shorter one.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](unsigned char x, unsigned char y) {
        return Polish::toUpper(x) == Polish::toUpper(y);
    });
}

bool EqualNoCase(QStringView a, QStringView b)
{
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](QChar x, QChar y) {
        return x == y || Polish::toUpper(x) == Polish::toUpper(y);
    });
}
