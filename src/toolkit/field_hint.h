// What a field or a column says at the foot of its window while the keyboard is in it. Windows list
// such hints in tables, which panels and grids take as they are.
#pragma once

#include <QStringView>

#include <span>

struct FieldHint {
    QStringView field; ///< a name that the set may lack
    QStringView text;
};
using FieldHints = std::span<const FieldHint>;
