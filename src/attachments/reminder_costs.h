// What is due of a document beside its principal and interest: the costs that stand in its rows,
// and those of its reminder. Whoever states or charges them asks here.
#pragma once

#include "rn/settlement.h"

#include <optional>

class _UPO;

/// The costs of a delivered reminder are a receivable, due from that day on.
Receivable costsOf(const _UPO &reminder);
/// False when nothing was missing: the document has or had them, or the reminder wasn't delivered.
bool enterCosts(RnDocument &document, _UPO &reminder);
/// The document as it is settled then.
Settlement withReminderCosts(const Settlement &settled, _UPO reminder);

/// Not all of its costs are those of reminders: papers then call them by no other name than costs.
bool hasOtherCosts(const RnDocument &document);

/// Costs, and interest that is a receivable of its own.
struct CostsDue {
    double amount = 0;
    bool areKnown = false;              ///< the document has or had some
    std::vector<PackedDate> dates = {}; ///< due dates of the rows that still owe some
};
/// On the day of its header.
CostsDue costsDueOf(const RnDocument &settled, const _UPO &reminder);
