/*
 * Converts lengths between millimetres and printer dots so that both directions agree on the
 * rounding.
 */
#include "core/units.h"

#include "core/money.h"

#include <algorithm>

namespace
{

constexpr double mmInInch = 25.4;
constexpr double longestMm = 100'000; // keeps the dots of a damaged layout within an int

} // namespace

double DotsToMm(int dots, int dpi)
{
    return dpi > 0 ? RoundToUnit(dots * mmInInch / dpi, 0.01) : 0;
}

int MmToDots(int dpi, double mm)
{
    if (dpi <= 0)
        return 0;
    const double length = std::clamp(mm, -longestMm, longestMm);
    // The fraction is cut off and made up by counting: 10 mm at 300 dpi starts at 118 dots, which
    // give 9.99 mm, so the result is 119.
    int dots = int(length * dpi / mmInInch);
    while (DotsToMm(dots, dpi) < length)
        ++dots;
    return dots;
}

double SnapMmToDots(int dpi, double mm)
{
    return DotsToMm(MmToDots(dpi, mm), dpi);
}
