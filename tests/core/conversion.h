// What the tests of value types share.
#pragma once

#include "core/value_types.h"

#include <QByteArray>

#include <algorithm>
#include <array>

/// What is shown of a text that was typed and accepted, or "error 11". A refused text must leave
/// nothing but zeros behind, and a shown one must be read again as the same value.
template <class Parse, class Format>
QByteArray typedAndShown(Parse parse, Format show, ValueFormat format, QByteArrayView typed)
{
    std::array<char, 64> value;
    value.fill('#');
    if (const int error = parse(format, typed, value.data())) {
        const bool isClear = value[0] == '\0' && std::ranges::all_of(value, [](char c) {
                                 return c == '\0' || c == '#';
                             });
        return "error " + QByteArray::number(error) + (isClear ? "" : ", value not cleared");
    }
    ShortText shown;
    show(format, value.data(), shown);

    QByteArray stored = shown.view().toByteArray();
    while (stored.endsWith(' '))
        stored.chop(1);
    std::array<char, 64> readAgain;
    readAgain.fill('#');
    if (parse(format, stored, readAgain.data()) != 0 || readAgain != value)
        return "another value when read again: " + stored;
    return shown.view().toByteArray();
}
