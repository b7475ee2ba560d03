// How printouts, cards and titles write the numbers and periods of documents.
#pragma once

#include "core/dates.h"

#include <QString>

/// "2024.05"; empty for no date.
QString FormatPeriodYM(PackedDate date);

QString FormatWplNr(int number);      ///< "W005."
QString FormatNalNr(int number);      ///< "N005."
QString amountInText(double amount);  ///< "1 234,50"
QString FormatKwota12(double amount); ///< 12 characters: "    1 234,50"
/// The same in another width; question marks where it is too small.
QString FormatKwota(double amount, int width);
