// The order of values of one type, and how a code with "*" matches others. Sorted indexes, sorts
// and dictionaries stand on it.
#pragma once

#include "core/value_types.h"

#include <QByteArray>

/// -1, 0 or 1; a strict order for every type, texts without regard to case. Types without an order
/// (AS, EX, OP, U, P, WN, Text) count as equal.
int CompareValues(const char *a, const char *b, ValueType type, int size);

/// Equal, or a code in which "*" stands for any character at its place.
bool ValuesMatch(const char *a, const char *b, ValueType type, int size);

/// Appends bytes that `memcmp` puts in the order of CompareValues; always the same number of bytes
/// for one type and size.
void appendOrderKey(QByteArray &key, const char *value, ValueType type, int size);
