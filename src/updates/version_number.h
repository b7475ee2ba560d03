// Versions of the program, "7.5.455", and their order: 7.10 is later than 7.5, and 7.6
// than 7.5.455.
#pragma once

#include <QString>

#include <array>
#include <compare>
#include <optional>

struct VersionNumber {
    std::array<int, 4> parts{}; ///< those that are missing count as 0

    auto operator<=>(const VersionNumber &) const = default;
};

/// Two to four numbers with points between them, and nothing else.
std::optional<VersionNumber> readVersionNumber(QStringView text);
