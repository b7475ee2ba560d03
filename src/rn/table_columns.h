// Which columns the tables of a receivables document have, and what they are called: its
// calculation code decides. The calculator's grids and the tables in document files show them.
#pragma once

#include "core/field_set.h"

struct CalcCode;

_TSetP receivableColumns(const CalcCode &code);
_TSetP paymentColumns(const CalcCode &code);
