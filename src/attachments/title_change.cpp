#include "attachments/title_change.h"

#include "attachments/reminder.h"
#include "attachments/reminder_costs.h"
#include "core/money.h"
#include "rn/benefit_period.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/overdue.h"
#include "rn/receivable_kind.h"
#include "rn/settlement.h"
#include "titles/title.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{
/// By the numbers of the receivables that they have repaid. What is left of them stands under
/// ZapId::Overpayment.
using Payments = std::map<int, std::map<PackedDate, double>>;

Payments paymentsSince(PackedDate day, const Settlement &settlement,
                       const std::vector<bool> &isInTitle)
{
    Payments payments;
    for (const ZapRec &entry : settlement.ledger) {
        const bool isReceived = entry.kind == ZapKind::PrincipalPaid ||
                                entry.kind == ZapKind::Prepayment ||
                                entry.kind == ZapKind::Overpayment;
        if (isReceived && entry.paid >= day && !isInTitle[size_t(entry.IdW - 1)])
            payments[entry.IdN][entry.paid] += entry.amount;
    }
    return payments;
}

/// The receivables of a title of which nobody knows what it was made from, by their numbers. They
/// are among those that it would claim if it were made now. Its positions tell their day, and their
/// amount which one of that day; where that has changed, it is the only one left, or none.
std::vector<int> numbersOf(const _TW1 &title, const Settlement &settlement)
{
    const PackedDate day = title.CalcSummary().date;
    const RnDocument titled = settle(settlement.document, day, settlement.terms.rates).document;
    const BenefitKind benefit = CalcCode::of(titled.header.KWF).benefitKind;
    std::vector<int> numbers(title.Positions.size());
    for (const bool byAmount : {true, false})
        for (size_t i = 0; i < numbers.size(); ++i) {
            const TitlePosition &position = title.Positions[i];
            std::vector<int> found;
            for (size_t n = 0; numbers[i] == 0 && n < titled.receivables.size(); ++n) {
                const Receivable &row = titled.receivables[n];
                const double amount = title.version().rounded(row.result.principalDue);
                if (isOverdue(row, day) &&
                    GetBenefitPeriod(row.TerZ, benefit).from == position.periodFrom &&
                    (!byAmount || IsZeroGrosz(amount - position.amount)) &&
                    std::ranges::find(numbers, int(n) + 1) == numbers.end())
                    found.push_back(int(n) + 1);
            }
            if (found.size() == 1 || (byAmount && !found.empty()))
                numbers[i] = found.front();
        }
    return numbers;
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
    std::erase_if(settled.payments, [&](const Payment &row) { return row.dtWpl > summary.date; });
    const CostsDue ofRows = costsDueOf(settled, {});
    if (ofRows.areKnown)
        costs.due = costsDueOf(settled, reminder).amount;
    // No receivable stands for the others: what is left of payments since then has paid them.
    for (const auto &[day, left] : payments[ZapId::Overpayment]) {
        const double paid = std::min(left, RoundKwota(costs.due - ofRows.amount));
        if (!IsZeroGrosz(paid))
            costs.payments[day] += paid;
        costs.due = RoundKwota(costs.due - paid);
    }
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
    std::vector<int> numbers;
    std::vector<bool> isInTitle(settled.payments.size());
    if (const auto source = sourceOf(title, sources)) {
        std::ranges::transform(claimedRowsOf(*source, settled), std::back_inserter(numbers),
                               &ClaimedRow::number);
        isInTitle = isAmong(presentRowsOf(*source, settled).payments, settled.payments.size());
    } else {
        numbers = numbersOf(title, settlement);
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
