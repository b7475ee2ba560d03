// Polish letters in Windows-1250 bytes: kinds of characters, capitals, and the order of texts.
// All of it is in the code, so that a sorted list is the same on every machine.
#pragma once

#include <QByteArrayView>
#include <QString>

#include <compare>

namespace Polish
{

bool isDigit(unsigned char c);
/// "A".."Z" and "a".."z" alone.
bool isLatinLetter(unsigned char c);
/// One of the 18 letters Ą Ć Ę Ł Ń Ó Ś Ź Ż ą ć ę ł ń ó ś ź ż.
bool isPolishLetter(unsigned char c);

unsigned char toUpper(unsigned char c);

/// The place of a character in the order of texts: equal for a letter and its capital, Polish
/// letters right after their Latin ones, other characters before digits, digits before letters.
unsigned char weight(unsigned char c);

/// The order of two texts without regard to case.
std::weak_ordering compareNoCase(QByteArrayView a, QByteArrayView b);
std::weak_ordering compareNoCase(QStringView a, QStringView b);

} // namespace Polish

/// Upper case, Polish letters included, whatever the machine's language.
QString UpperCaseLong(QStringView text);

/// Equal length and equal characters but for case: how names, codes and tables are told apart.
bool EqualNoCaseShort(QByteArrayView a, QByteArrayView b);
bool EqualNoCase(QStringView a, QStringView b);
