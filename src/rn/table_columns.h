// The columns of the two tables of a receivables document. Its calculation code decides which of
// them are in use. The calculator's grids and the tables in document files show them.
#pragma once

#include "core/row_columns.h"

struct CalcCode;

/// What the settlement fills stands behind what is typed.
TableColumns allReceivableColumns();
TableColumns allPaymentColumns();

/// Those that a view shows, with its captions and hints.
TableColumns receivableColumns(const CalcCode &code);
TableColumns paymentColumns(const CalcCode &code);
