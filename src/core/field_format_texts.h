// How a field's options and format are written for people: the words that definitions use too.
#pragma once

#include "core/value_types.h"

#include <QString>

/// The words of the set bits, "NP,PLD".
QString FieldOptionsText(quint8 textOptions);
/// "N+,N0"
QString FieldSignOptionsText(quint8 signOptions);
/// Width, type code and decimals, " 14 ZF  2"; no decimals when they are 0.
QString FieldFormatText(ValueFormat format);
