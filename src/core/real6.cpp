#include "core/real6.h"

#include <QtEndian>

#include <bit>

// Both forms keep the first digits of a fraction in their low bits, a double 52 and this one 39, so
// a value moves between them by shifts alone.
namespace
{

constexpr int extraBits = 52 - 39;
constexpr int extraBias = 1023 - 129;
constexpr quint64 signBit = 1ull << 39;
constexpr quint64 fractionBits = signBit - 1;

} // namespace

double readReal6(const char *bytes)
{
    const auto exponent = static_cast<unsigned char>(bytes[0]);
    if (exponent == 0)
        return 0;
    const quint64 rest = qFromLittleEndian<quint32>(bytes + 1) | quint64(quint8(bytes[5])) << 32;
    return std::bit_cast<double>((rest & signBit) << (63 - 39) |
                                 quint64(exponent + extraBias) << 52 |
                                 (rest & fractionBits) << extraBits);
}

void writeReal6(double value, char *bytes)
{
    const auto bits = std::bit_cast<quint64>(value);
    // Rounding may carry into the exponent, which is then right as well.
    const quint64 magnitude = ((bits & ~(1ull << 63)) + (1ull << (extraBits - 1))) >> extraBits;
    qint64 exponent = qint64(magnitude >> 39) - extraBias;
    quint64 rest = magnitude & fractionBits;
    if (exponent < 1 || value != value) {
        exponent = 0;
        rest = 0;
    } else {
        if (exponent > 255) { // the largest value there is
            exponent = 255;
            rest = fractionBits;
        }
        rest |= (bits >> 63) << 39;
    }
    bytes[0] = char(exponent);
    qToLittleEndian(quint32(rest), bytes + 1);
    bytes[5] = char(rest >> 32);
}
