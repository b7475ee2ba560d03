// Polish letters in Windows-1250 bytes: kinds of characters, capitals, and the order of texts.
// All of it is in the code, so that a sorted list is the same on every machine.
#pragma once

#include <QByteArrayView>
#include <QString>

#include <array>
#include <compare>

namespace Polish
{

/// The capital of each byte's letter, foreign letters included; other bytes stand for themselves.
extern const std::array<unsigned char, 256> capitals;
extern const std::array<unsigned char, 256> weights;

constexpr bool isDigit(unsigned char c)
{
    return c >= '0' && c <= '9';
}
/// "A".."Z" and "a".."z" alone.
constexpr bool isLatinLetter(unsigned char c)
{
    return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}
/// One of the 18 letters Ą Ć Ę Ł Ń Ó Ś Ź Ż ą ć ę ł ń ó ś ź ż.
bool isPolishLetter(unsigned char c);

inline unsigned char toUpper(unsigned char c)
{
    return capitals[c];
}
QChar toUpper(QChar c);

/// The place of a character in the order of texts: equal for a letter and its capital, Polish
/// letters right after their Latin ones, other characters before digits, digits before letters.
inline unsigned char weight(unsigned char c)
{
    return weights[c];
}

/// The order of two texts without regard to case.
std::weak_ordering compareNoCase(QByteArrayView a, QByteArrayView b);
std::weak_ordering compareNoCase(QStringView a, QStringView b);

} // namespace Polish

/// Upper case, Polish letters included, whatever the machine's language. The length stays.
QString UpperCaseLong(QStringView text);
/// For searching: capitals without their accents, as people in a hurry type them. "Żak" is "ZAK".
QString LatinCapitals(QStringView text);
/// The same as UpperCaseLong for Windows-1250 bytes, in place.
void UpperCaseShort(char *text, qsizetype size);

/// Equal length and equal characters but for case: how names, codes and tables are told apart.
bool EqualNoCaseShort(QByteArrayView a, QByteArrayView b);
bool EqualNoCase(QStringView a, QStringView b);
