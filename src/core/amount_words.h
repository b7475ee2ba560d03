// An amount of money in Polish words, as receipts and payment orders print it.
#pragma once

#include <QString>

/// 1234.5 is "jeden tysiąc dwieście trzydzieści cztery *50/100"; empty for a negative amount and
/// for 10^12 or more.
QString AmountInWords(double amount);
