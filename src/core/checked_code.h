// Codes that end in a check character, value type XA.
#pragma once

#include "core/value_types.h"

/// Gives 0, or 25 for a wrong check character. "X" in its place asks for the right one. A code that
/// begins with a digit is filled with zeros and ends in "0".
int parseCheckedCode(ValueFormat format, QByteArrayView text, char *value);
