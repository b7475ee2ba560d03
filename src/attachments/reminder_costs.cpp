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

/// What is due of the costs for which the document has no receivable; none when it has one.
static std::optional<double> unenteredCosts(const RnDocument &settled, const _UPO &reminder)
{
    const _UPO::Summary letter = reminder.CalcSummary();
    if (!reminder.IsDelivered() || reminder.costs() == 0 || hasCosts(settled, letter.date))
        return {};
    const double left = reminder.costs() - paidForNothing(settled, letter.deliveryDate);
    return std::max(0.0, RoundKwota(left));
}

static Receivable costsOf(const _UPO &reminder)
{
    Receivable costs;
    costs.kwtN = reminder.costs();
    costs.TerZ = reminder.CalcSummary().deliveryDate;
    costs.OpisN = u"<KU> Koszty upomnienia"_s;
    return costs;
}

bool enterCosts(RnDocument &document, const _UPO &reminder)
{
    if (!reminder.IsDelivered() || reminder.costs() == 0 ||
        hasCosts(document, reminder.CalcSummary().date))
        return false;
    document.receivables.push_back(costsOf(reminder));
    sortByDates(document);
    return true;
}

bool removeCosts(RnDocument &document, const _UPO &reminder)
{
    const Receivable entered = costsOf(reminder);
    return std::erase_if(document.receivables, [&entered](Receivable row) {
               row.kpr = entered.kpr;
               row.result = {};
               return row == entered;
           }) > 0;
}

Settlement withReminderCosts(const Settlement &settled, const _UPO &reminder)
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
