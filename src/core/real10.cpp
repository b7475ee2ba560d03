#include "core/real10.h"

#include <QtEndian>

#include <cmath>

namespace
{

constexpr int bias = 16383;
constexpr int exponentBits = 0x7FFF; // all set: no number
constexpr int signBit = 0x8000;

} // namespace

double readReal10(const char *bytes)
{
    const auto fraction = qFromLittleEndian<quint64>(bytes);
    const auto top = qFromLittleEndian<quint16>(bytes + 8);
    if ((top & exponentBits) == exponentBits)
        return std::nan("");
    const double value = std::ldexp(double(fraction), (top & exponentBits) - bias - 63);
    return top & signBit ? -value : value;
}

void writeReal10(double value, char *bytes)
{
    quint64 fraction = 0;
    int top = 0;
    if (value != 0) {
        int exponent = 0;
        const double half = std::frexp(std::abs(value), &exponent); // 0.5 <= half < 1
        fraction = quint64(std::ldexp(half, 64));
        top = exponent - 1 + bias;
    }
    qToLittleEndian(fraction, bytes);
    qToLittleEndian(quint16(value < 0 ? top | signBit : top), bytes + 8);
}
