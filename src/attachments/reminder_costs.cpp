#include "attachments/reminder_costs.h"

#include "attachments/reminder.h"
#include "core/money.h"
#include "rn/calc_code.h"
#include "rn/receivable_kind.h"

#include <algorithm>

using namespace Qt::StringLiterals;

// Their row names the reminder, so that it stays theirs when its due date is moved.
static const QString costsOf = u"Koszty upomnienia z dnia "_s;

/// By hand it may be in words, or "10.04.24", which reads as a day of 2010: then it isn't known.
static PackedDate reminderDayIn(const QString &description)
{
    const qsizetype place = description.indexOf(costsOf);
    if (place < 0)
        return 0;
    const QStringView text = QStringView(description).mid(place + costsOf.size(), 10);
    const PackedDate day = TextToDate(text);
    return text.contains(QString::number(UnpackDate(day).year)) ? day : 0;
}

/// Whether a receivable stands for the reminder's costs, if only a paid one: a row "<KU>" that
/// names it, or one of its day or later that names none.
static bool hasCosts(const RnDocument &document, const _UPO &reminder)
{
    // A schedule has one mark for all of its costs.
    const bool isSchedule = CalcCode::of(document.header.KWF).schedule;
    const PackedDate sent = reminder.CalcSummary().date;
    const PackedDate delivered = reminder.CalcSummary().deliveryDate;
    return std::ranges::any_of(document.receivables, [=](const Receivable &row) {
        const int kind = GetKindCode(row.OpisN);
        if (!IsKindKU(kind) && !(isSchedule && IsKindKP(kind)))
            return false;
        const PackedDate named = reminderDayIn(row.OpisN);
        return named == 0 ? row.TerZ >= sent : named == sent || named == delivered;
    });
}

std::optional<Receivable> missingCosts(const RnDocument &document, const _UPO &reminder)
{
    if (!reminder.IsDelivered() || reminder.costs() == 0 || hasCosts(document, reminder))
        return {};
    Receivable costs;
    costs.kwtN = reminder.costs();
    costs.TerZ = reminder.CalcSummary().deliveryDate;
    costs.OpisN = u"<KU> "_s + costsOf + DateToText(reminder.CalcSummary().date);
    return costs;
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
    const std::optional<Receivable> missing = missingCosts(settled, reminder);
    if (missing && missing->TerZ <= settled.header.DtBr) {
        costs.areKnown = true;
        costs.amount += missing->kwtN;
    }
    costs.amount = RoundKwota(costs.amount);
    return costs;
}
