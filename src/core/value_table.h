// The table of value types: a row says all there is to know of one. Conversions and comparisons
// look it up; the rest of the program uses value_types.h and value_order.h.
#pragma once

#include "core/value_types.h"

/// How a type's values become texts, and texts values.
struct ValueConversion {
    int (*parse)(ValueFormat format, QByteArrayView text, char *value, const Calendar *calendar);
    void (*format)(ValueFormat format, const char *value, ShortText &text);
    double (*number)(ValueType type, const char *value) = nullptr; ///< of number types
};

enum class ValueOrder : quint8 {
    None, ///< all values count as equal
    Byte,
    Signed16,
    Unsigned16,
    Signed32,
    Unsigned32,
    Real6,
    Double,
    ShortString, ///< without regard to case
    Letters,     ///< fixed width, without regard to case
    Code,        ///< as Letters; "*" matches any character
    CodeBytes    ///< byte by byte; "*" matches any
};

struct ValueTypeRow {
    const char *code;
    quint8 size;         ///< bytes of the value ...
    quint8 sizeForWidth; ///< ... and for each character of the width
    quint8 charKinds;    ///< what may be typed: kinds of characters ...
    const char *chars;   ///< ... and single ones
    const ValueConversion &conversion;
    ValueOrder order;
};

const ValueTypeRow &valueTypeRow(ValueType type);
