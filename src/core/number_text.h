// Numbers in records and as texts: whole numbers, reals with a fixed count of decimals, and amounts
// ("1 234,50"). The table of value types calls this.
#pragma once

#include "core/value_types.h"

/// The number that a value stands for; the types as below.
double wholeNumberOf(ValueType type, const char *value);
double realOf(ValueType type, const char *value);
double hundredthsOf(ValueType type, const char *value);
/// Rounds a number to the decimals of its format and stores it; false when the type cannot hold it.
bool storeNumber(ValueFormat format, double number, char *value);

// Numbers are shown right-aligned, and as question marks where they need more than the width.

/// Value types B, I, LI, W and WL.
int parseWholeNumber(ValueFormat format, QByteArrayView text, char *value);
void formatWholeNumber(ValueFormat format, const char *value, ShortText &text);

/// Value types F, ZF, D, ZD and P: "," or "." before the decimals, digits in groups or not, and
/// "12,-" for whole złoty.
int parseAmount(ValueFormat format, QByteArrayView text, char *value);
/// "," or "." before the last three digits of a number that has fewer decimals: "2.500" may be 2.5
/// or 2500. Also where whole grosze are wanted and smaller parts of them are given.
bool areDecimalsInDoubt(ValueFormat format, QByteArrayView text);
/// Value type EX: "." before the decimals, no groups.
int parsePlainReal(ValueFormat format, QByteArrayView text, char *value);

/// Value types F, D and EX.
void formatReal(ValueFormat format, const char *value, ShortText &text);
/// Value types ZF and ZD.
void formatAmount(ValueFormat format, const char *value, ShortText &text);
/// Value type P.
void formatHundredths(ValueFormat format, const char *value, ShortText &text);

ShortText withoutBlanks(QByteArrayView text);

// What people type, of all number types.

/// Without blanks, and a whole number without the zeros behind its comma: they say nothing.
ShortText withoutFiller(ValueFormat format, QByteArrayView text);
/// One number, written with digits, whose blanks stand between thousands only, and with no more
/// decimals than its field has.
bool isPlainlyWritten(ValueFormat format, QByteArrayView text);
