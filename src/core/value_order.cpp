/*
 * Orders stored values in two ways: by comparing two of them directly, and by turning one into key
 * bytes for memcmp. Both look up the type's order in the table, shorten the size alike and take
 * numbers through the same orderNumber; a change to one way must be made in the other too, or
 * sorted keys and direct comparisons part. ValuesMatch stands on CompareValues except for codes,
 * which it compares character by character.
 */
#include "core/value_order.h"

#include "core/fixed_text.h"
#include "core/polish_letters.h"
#include "core/real6.h"
#include "core/value_table.h"

#include <QtEndian>

#include <algorithm>
#include <bit>
#include <cstring>

namespace
{

/// A number whose order among unsigned ones is that of the value; its lowest `bytes` bytes count.
struct OrderNumber {
    quint64 number;
    int bytes; ///< 0: the value is no number
};

OrderNumber orderOfDouble(double value)
{
    constexpr quint64 sign = 1ull << 63;
    const auto bits = std::bit_cast<quint64>(value + 0.0); // 0 for -0
    // Flipping all bits of a negative number turns its order round and leaves it below the top bit
    // that the others get: in hex, -2, -1 and 1 begin with 3F, 40 and BF.
    return {bits & sign ? ~bits : bits | sign, 8};
}

OrderNumber orderNumber(ValueOrder order, const char *value)
{
    // Flipping the sign bit moves negative numbers below the others: in 16 bits, -1 becomes 7FFF
    // and 0 becomes 8000.
    constexpr quint16 sign16 = 1u << 15;
    constexpr quint32 sign32 = 1u << 31;
    switch (order) {
    case ValueOrder::Byte: return {quint8(value[0]), 1};
    case ValueOrder::Signed16: return {quint64(qFromLittleEndian<quint16>(value) ^ sign16), 2};
    case ValueOrder::Unsigned16: return {qFromLittleEndian<quint16>(value), 2};
    case ValueOrder::Signed32: return {qFromLittleEndian<quint32>(value) ^ sign32, 4};
    case ValueOrder::Unsigned32: return {qFromLittleEndian<quint32>(value), 4};
    case ValueOrder::Real6: return orderOfDouble(readReal6(value));
    case ValueOrder::Double:
        return orderOfDouble(std::bit_cast<double>(qFromLittleEndian<quint64>(value)));
    default: return {0, 0};
    }
}

/// A tax number is the same whatever the dashes it was typed with, which its last byte keeps.
int comparedSize(ValueType type, int size)
{
    constexpr int digitsOfNip = 10;
    return type == ValueType::NIP ? std::min(size, digitsOfNip) : size;
}

int signOf(std::weak_ordering order)
{
    return std::is_gt(order) - std::is_lt(order);
}

} // namespace

int CompareValues(const char *a, const char *b, ValueType type, int size)
{
    const ValueOrder order = valueTypeRow(type).order;
    size = comparedSize(type, size);
    switch (order) {
    case ValueOrder::None: return 0;
    case ValueOrder::ShortString:
        return signOf(Polish::compareNoCase(shortString(a, size), shortString(b, size)));
    case ValueOrder::Letters:
    case ValueOrder::Code:
        return signOf(Polish::compareNoCase(QByteArrayView(a, size), QByteArrayView(b, size)));
    case ValueOrder::CodeBytes: return signOf(std::memcmp(a, b, size) <=> 0);
    default: return signOf(orderNumber(order, a).number <=> orderNumber(order, b).number);
    }
}

bool ValuesMatch(const char *a, const char *b, ValueType type, int size)
{
    const ValueOrder order = valueTypeRow(type).order;
    if (order != ValueOrder::Code && order != ValueOrder::CodeBytes)
        return CompareValues(a, b, type, size) == 0;
    // A star on either side matches, at its own place only. Such a match can't serve for sorting:
    // "1*" matches "12" and "13", which don't match each other.
    return std::equal(a, a + comparedSize(type, size), b, [order](char x, char y) {
        return x == y || x == '*' || y == '*' ||
               (order == ValueOrder::Code && Polish::weight(x) == Polish::weight(y));
    });
}

void appendOrderKey(QByteArray &key, const char *value, ValueType type, int size)
{
    const ValueOrder order = valueTypeRow(type).order;
    size = comparedSize(type, size);
    const auto appendWeights = [&key](QByteArrayView text) {
        for (const char c : text)
            key.append(char(Polish::weight(c)));
    };
    switch (order) {
    case ValueOrder::None: break;
    case ValueOrder::ShortString: {
        const QByteArrayView text = shortString(value, size);
        appendWeights(text);
        // The size counts the length byte too: a value of 4 bytes that holds "ab" gives two
        // weights, one zero and the length 2, so keys of one size stay equally long.
        key.append(size - 1 - text.size(), '\0');
        // The lightest character weighs 0 too, so the length decides what is left.
        key.append(char(text.size()));
        break;
    }
    case ValueOrder::Letters:
    case ValueOrder::Code: appendWeights({value, size}); break;
    case ValueOrder::CodeBytes: key.append(value, size); break;
    default: {
        const auto [number, bytes] = orderNumber(order, value);
        // The highest byte goes first, because memcmp decides at the first byte that differs,
        // while whole numbers are stored with the lowest first.
        for (int shift = 8 * (bytes - 1); shift >= 0; shift -= 8)
            key.append(char(number >> shift));
    }
    }
}
