// The 6-byte real of value types F and ZF: byte 1 the exponent biased by 129, bytes 2-6 a 39-bit
// fraction, lowest byte first, with the sign in the top bit of byte 6.
#pragma once

double readReal6(const char *bytes);
/// Rounds to the nearest value that the form can hold: what is too small becomes 0, what is too
/// large the largest one.
void writeReal6(double value, char *bytes);
