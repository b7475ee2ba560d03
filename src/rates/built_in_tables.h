// The rows that the program itself brings for its tables, used where neither the user's nor the
// system's copy gives any. They stand as plain lists, to be read beside the official ones.
#pragma once

#include "core/record_list.h"
#include "rates/interest.h"
#include "rates/interest_kinds.h"

#include <vector>

/// In order of their dates; none for kinds without a table of their own.
std::vector<RateRow> builtInRates(InterestKind kind);

// Each appends its rows to an empty list with the columns of that table.
void FillDefaultHolidays(_TbZapDOK &rows);
void FillDefaultPriceIndices(_TbZapDOK &rows);
void FillDefaultLegalBases(_TbZapDOK &rows);
