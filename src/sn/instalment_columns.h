// The columns of instalments and their payments. The calculators' grids and the tables in document
// files show them.
#pragma once

#include "core/row_columns.h"
#include "sn/sn_code.h"

/// Interest on the capital may run on each instalment by itself, and is then called so.
TableColumns instalmentColumns(DebtKind kind, bool onInstalments = false);
TableColumns instalmentPaymentColumns(DebtKind kind);
