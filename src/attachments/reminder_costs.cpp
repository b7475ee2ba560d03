#include "attachments/reminder_costs.h"

#include "attachments/reminder.h"
#include "core/money.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"

#include <algorithm>

using namespace Qt::StringLiterals;

/// Whether a receivable stands for the reminder's costs, if only a paid one.
static bool hasCosts(const RnDocument &document, PackedDate sent)
{
    // A schedule has one mark for all of its costs.
    const bool isSchedule = CalcCode::of(document.header.KWF).schedule;
    return std::ranges::any_of(document.receivables, [=](const Receivable &row) {
        const int kind = GetKindCode(row.OpisN);
        return row.TerZ >= sent && (IsKindKU(kind) || (isSchedule && IsKindKP(kind)));
    });
}

/// What was received for costs since then, and found none.
static double paidForNothing(const RnDocument &settled, PackedDate since)
{
    double sum = 0;
    for (const Payment &row : settled.payments)
        if (row.dtWpl >= since &&
            MarkerFlagsToTarget(GetMarkerFlags(row.OpisWpl)) == PaymentTarget::Costs)
            sum += row.result.overpayment;
    return sum;
}

Receivable costsOf(const _UPO &reminder)
{
    Receivable costs;
    costs.kwtN = reminder.costs();
    costs.TerZ = reminder.CalcSummary().deliveryDate;
    costs.OpisN = u"<KU> Koszty upomnienia"_s;
    return costs;
}

static std::optional<Receivable> costsToEnter(const RnDocument &document, const _UPO &reminder)
{
    return reminder.IsDelivered() && reminder.costs() > 0 && !reminder.areCostsEntered &&
                   !hasCosts(document, reminder.CalcSummary().date)
               ? std::optional(costsOf(reminder))
               : std::nullopt;
}

/// What is due of the costs beside the rows; none when the rows alone tell whether there are any.
static std::optional<double> unenteredCosts(const RnDocument &settled, const _UPO &reminder)
{
    if (reminder.areCostsEntered && reminder.costs() > 0)
        return 0; // also when their row is gone, or is none of costs by now
    const std::optional<Receivable> costs = costsToEnter(settled, reminder);
    if (!costs)
        return {};
    return std::max(0.0, RoundKwota(costs->kwtN - paidForNothing(settled, costs->TerZ)));
}

bool enterCosts(RnDocument &document, _UPO &reminder)
{
    const std::optional<Receivable> costs = costsToEnter(document, reminder);
    if (costs) {
        document.receivables.push_back(*costs);
        sortByDates(document);
    }
    reminder.areCostsEntered = reminder.IsDelivered();
    return costs.has_value();
}

Settlement withReminderCosts(const Settlement &settled, _UPO reminder)
{
    RnDocument document = settled.document;
    return enterCosts(document, reminder) ? settle(document, settled.date, settled.terms.rates)
                                          : settled;
}

bool hasOtherCosts(const RnDocument &document)
{
    return std::ranges::any_of(document.receivables, [](const Receivable &row) {
        const int kind = GetKindCode(row.OpisN);
        return !row.ZAZ && IsKindMarked(kind) && !IsKindKU(kind);
    });
}

CostsDue costsDueOf(const RnDocument &settled, const _UPO &reminder)
{
    CostsDue costs{.amount = CalcTotals(settled).costsDue};
    for (const Receivable &row : settled.receivables) {
        const bool isDue = row.TerZ <= settled.header.DtBr;
        if (row.ZAZ || !isDue || !IsKindMarked(GetKindCode(row.OpisN)))
            continue;
        costs.areKnown = true;
        if (!IsZeroAmount(row.result.principalDue))
            costs.dates.push_back(row.TerZ);
    }
    const std::optional<double> unentered = unenteredCosts(settled, reminder);
    if (unentered && reminder.CalcSummary().deliveryDate <= settled.header.DtBr) {
        costs.areKnown = true;
        costs.amount += *unentered;
    }
    costs.amount = RoundKwota(costs.amount);
    return costs;
}
