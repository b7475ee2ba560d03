// The 80-bit real of value type EX: a 64-bit fraction with its leading 1 written out, lowest byte
// first, then 15 bits of exponent and the sign. Converted by hand, as many compilers have no such
// type.
#pragma once

double readReal10(const char *bytes);
void writeReal10(double value, char *bytes);
