// What a debtor can be told to pay: letters and enforcement titles demand only what is overdue on
// their day. Whoever signs a title is told of the rest.
#pragma once

#include "rn/rn_document.h"

/// Principal of a settled document of which something is still to be paid, whenever it falls due.
bool isUnpaidPrincipal(const Receivable &row);
/// The same, and its due date has passed before that day.
bool isOverdue(const Receivable &row, PackedDate day);
