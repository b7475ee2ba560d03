// The columns of instalments and their payments as the calculators show them. Document files begin
// with the same tables.
#pragma once

#include "core/field_set.h"
#include "sn/sn_code.h"

_TSetP instalmentColumns(DebtKind kind);
_TSetP instalmentPaymentColumns(DebtKind kind);

/// Those that a settlement fills; interest on the capital is typed for a credit.
QStringView instalmentResultColumns(DebtKind kind);
inline constexpr QStringView paymentResultColumns =
    u"kwtWplNG kwtWplOKAP kwtWplOds kwtWplRozl kwtWplNad";
