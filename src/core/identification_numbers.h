// The numbers by which offices know people and companies: NIP, EU VAT number and PESEL, each with
// its check.
#pragma once

#include "core/dates.h"
#include "core/value_types.h"

/// Ten digits with or without the dashes of 999-999-99-99 or 999-99-99-999, which the value keeps.
int parseNip(ValueFormat format, QByteArrayView text, char *value);
void formatNip(ValueFormat format, const char *value, ShortText &text);

/// Value type NIPUE: the country's prefix and its number; without a prefix a Polish NIP.
int parseVatNumber(ValueFormat format, QByteArrayView text, char *value);
void formatVatNumber(ValueFormat format, const char *value, ShortText &text);

/// The first four characters or more may do where the rest is not known. "X" as last character asks
/// for the right check digit.
int parsePesel(ValueFormat format, QByteArrayView text, char *value);
void formatPesel(ValueFormat format, const char *value, ShortText &text);
/// 0 for a number that isn't whole and right.
DateRec BirthDateOfPesel(QStringView pesel);
