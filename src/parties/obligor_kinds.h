// The kinds of persons who owe a receivable, by the codes that enforcement titles have for them.
#pragma once

#include <QStringView>

class _TPOWl;

/// By the numbers that ObligorFormIndex gives.
enum class ObligorKind : quint8 { Person = 1, Couple, JointProperty, Partnership, Other };
inline constexpr int obligorKindCount = int(ObligorKind::Other);

QStringView obligorKindCode(ObligorKind kind); ///< "OF"
QStringView obligorKindName(ObligorKind kind);

/// Adds them to the program's dictionaries as "RZob".
void RegisterObligorKindDictionary(_TPOWl &dictionaries);
