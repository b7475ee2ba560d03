// Texts in a record: short strings, which begin with a byte for their length, and codes that fill
// their width with zero bytes. The table of value types calls this.
#pragma once

#include "core/value_types.h"

/// The characters of a short string whose room is `size` bytes.
QByteArrayView shortString(const char *value, int size);

// Texts to be stored are at most as long as the width.

/// Value types A, AS, S and U.
int parseShortString(ValueFormat format, QByteArrayView text, char *value);
void formatShortString(ValueFormat format, const char *value, ShortText &text);
/// Value type U: bytes that are no printable character show as byte 4.
void formatAnyBytes(ValueFormat format, const char *value, ShortText &text);

/// Value types XB, XC, XS and XW. A "-" at the end only says that the code ends there.
int parseFixedText(ValueFormat format, QByteArrayView text, char *value);
/// Also value type XA.
void formatFixedText(ValueFormat format, const char *value, ShortText &text);
