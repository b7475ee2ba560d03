#include "attachments/title_change.h"

#include "attachments/reminder_costs.h"
#include "core/money.h"
#include "rn/benefit_period.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"
#include "rn/settlement.h"
#include "titles/title.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{
/// By the numbers of the receivables that they have repaid.
using Payments = std::map<int, std::map<PackedDate, double>>;

Payments paymentsSince(PackedDate day, const Settlement &settlement,
                       const std::vector<bool> &isInTitle)
{
    Payments payments;
    for (const ZapRec &entry : settlement.ledger) {
        const bool isRepaid =
            entry.kind == ZapKind::PrincipalPaid || entry.kind == ZapKind::Prepayment;
        if (isRepaid && entry.paid >= day && !isInTitle[size_t(entry.IdW - 1)])
            payments[entry.IdN][entry.paid] += entry.amount;
    }
    return payments;
}

/// By the day that the title tells, where it says something else than what it was made from. A day
/// of several receivables names none.
int numberOf(const TitlePosition &position, const RnDocument &settled)
{
    const int benefit = CalcCode::of(settled.header.KWF).benefitKind;
    int number = 0;
    for (size_t i = 0; i < settled.receivables.size(); ++i) {
        const Receivable &row = settled.receivables[i];
        if (IsKindMarked(GetKindCode(row.OpisN)) ||
            GetBenefitPeriod(row.TerZ, benefit).from != position.periodFrom)
            continue;
        if (number != 0)
            return 0;
        number = int(i) + 1;
    }
    return number;
}

NoticeRow costsOf(const _TW1 &title, RnDocument settled, const _UPO &reminder, Payments &payments)
{
    const _TW1::Summary summary = title.CalcSummary();
    NoticeRow costs{.amount = summary.reminderCosts, .due = summary.reminderCosts};
    if (IsZeroGrosz(costs.amount))
        return costs;
    for (size_t i = 0; i < settled.receivables.size(); ++i) {
        Receivable &row = settled.receivables[i];
        row.ZAZ |= !IsKindMarked(GetKindCode(row.OpisN)) || row.TerZ > summary.date ||
                   bookedOn(row) > summary.date;
        if (!row.ZAZ)
            for (const auto &[day, amount] : payments[int(i) + 1])
                costs.payments[day] += amount;
    }
    settled.header.DtBr = summary.date;
    if (const CostsDue due = costsDueOf(settled, reminder); due.areKnown)
        costs.due = due.amount; // others were typed, and paid by nobody
    return costs;
}
} // namespace

bool TitleChange::isExtinguished() const
{
    double due = costs.due + interestDue;
    for (const NoticeRow &row : rows)
        due += row.due;
    return IsZeroGrosz(due);
}

TitleChange changeOf(const _TW1 &title, const Settlement &settlement, const _UPO &reminder,
                     const PaperSources &sources)
{
    const RnDocument &settled = settlement.document;
    std::vector<int> numbers(title.Positions.size());
    std::vector<bool> isInTitle(settled.payments.size());
    if (const auto source = sourceOf(title, sources)) {
        std::ranges::transform(claimedRowsOf(*source, settled), numbers.begin(),
                               &ClaimedRow::number);
        isInTitle = isAmong(presentRowsOf(*source, settled).payments, settled.payments.size());
    } else {
        std::ranges::transform(
            title.Positions, numbers.begin(),
            [&](const TitlePosition &position) { return numberOf(position, settled); });
    }
    Payments payments = paymentsSince(title.CalcSummary().date, settlement, isInTitle);
    TitleChange change{.date = settlement.date,
                       .costs = costsOf(title, settled, reminder, payments)};
    for (size_t i = 0; i < numbers.size(); ++i) {
        const TitlePosition &position = title.Positions[i];
        NoticeRow &row = change.rows.emplace_back(NoticeRow{
            .arose = position.periodFrom, .amount = position.amount, .due = position.amount});
        const Receivable *found =
            numbers[i] == 0 ? nullptr : &settled.receivables[size_t(numbers[i] - 1)];
        if (!found || found->ZAZ)
            continue;
        row.due = title.version().rounded(found->result.principalDue);
        row.payments = payments[numbers[i]];
        row.description = StripMarkers(found->OpisN).trimmed();
        change.interestDue += found->result.interestDue;
    }
    return change;
}
