// Codes typed in groups joined by "-": account and register numbers. The record holds each group
// left-aligned in its place and zero bytes where it is shorter.
#pragma once

#include "core/value_types.h"

/// Value types KB, KK, KW, IX, IW, KN and CPV. Gives 0, or the position of the first character that
/// cannot be used; 1 for a KB that does not begin with D, P, R or W.
int parseGroupedCode(ValueFormat format, QByteArrayView text, char *value);
void formatGroupedCode(ValueFormat format, const char *value, ShortText &text);
