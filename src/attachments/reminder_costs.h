// What is due of a document beside its principal and interest: the costs that stand in its rows,
// and those of its reminder. Whoever states or charges them asks here.
#pragma once

#include "rn/settlement.h"

class _UPO;

/// The costs of a delivered reminder come into the document as a receivable, due from that day on.
/// False when it has one for them.
bool enterCosts(RnDocument &document, const _UPO &reminder);
/// They go again, unless they were corrected.
bool removeCosts(RnDocument &document, const _UPO &reminder);

/// The document as it is settled with that receivable.
Settlement withReminderCosts(const Settlement &settled, const _UPO &reminder);

/// Not all of its costs are those of reminders: papers then call them by no other name than costs.
bool hasOtherCosts(const RnDocument &document);

/// Costs, and interest that is a receivable of its own.
struct CostsDue {
    double amount = 0;
    bool areKnown = false;              ///< the document has some, if only such as are paid
    std::vector<PackedDate> dates = {}; ///< due dates of the rows that still owe some
};
/// On the day of its header.
CostsDue costsDueOf(const RnDocument &settled, const _UPO &reminder);
