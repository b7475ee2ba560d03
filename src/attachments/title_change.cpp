#include "attachments/title_change.h"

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

Payments newPayments(const Settlement &settlement, const KnownRows &inTitle)
{
    Payments payments;
    for (const ZapRec &entry : settlement.ledger) {
        const bool isReceived = entry.kind == ZapKind::PrincipalPaid ||
                                entry.kind == ZapKind::Prepayment ||
                                entry.kind == ZapKind::Overpayment;
        if (isReceived && !inTitle.payments[size_t(entry.IdW - 1)])
            payments[entry.IdN][entry.paid] += entry.amount;
    }
    return payments;
}

/// The receivables of a title of which nobody knows what it was made from, by their numbers. They
/// are among those that it would claim if it were made now. Its positions tell their day, and their
/// amount which one of that day; where that has changed, it is the only one left, or none.
std::vector<int> numbersOf(const _TW1 &title, const RnDocument &titled)
{
    const PackedDate day = title.CalcSummary().date;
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

/// The table says what is due of the costs that have their rows, the title what it has beside them.
NoticeRow costsOf(const _TW1 &title, const RnDocument &source, const RnDocument &settled,
                  const KnownRows &inTitle, Payments &payments)
{
    const _TW1::Summary summary = title.CalcSummary();
    NoticeRow costs{.amount = summary.reminderCosts};
    if (IsZeroGrosz(costs.amount))
        return costs;
    const auto isCost = [day = summary.date](const Receivable &row) {
        return IsKindMarked(GetKindCode(row.OpisN)) && row.TerZ <= day && bookedOn(row) <= day;
    };
    double typed = costs.amount;
    for (const Receivable &row : source.receivables)
        typed -= isCost(row) ? row.result.principalDue : 0;
    for (size_t i = 0; i < settled.receivables.size(); ++i) {
        const Receivable &row = settled.receivables[i];
        if (row.ZAZ || !isCost(row))
            continue;
        costs.due += row.result.principalDue;
        for (const auto &[day, amount] : payments[int(i) + 1])
            costs.payments[day] += amount;
        typed -= inTitle.receivables[i] ? 0 : row.kwtN; // it often gets its row later
    }
    for (const auto &[day, left] : payments[ZapId::Overpayment])
        if (const double paid = std::min(left, RoundKwota(typed)); paid > 0) {
            costs.payments[day] += paid;
            typed -= paid;
        }
    costs.due = RoundKwota(costs.due + std::max(0.0, typed));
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

TitleChange changeOf(const _TW1 &title, const Settlement &settlement, const PaperSources &sources)
{
    const RnDocument &settled = settlement.document;
    std::vector<int> numbers;
    std::optional<RnDocument> source = sourceOf(title, sources);
    if (source) {
        std::ranges::transform(claimedRowsOf(*source, settled), std::back_inserter(numbers),
                               &ClaimedRow::number);
    } else {
        RnDocument titled = settled;
        titled.header.DtBr = title.CalcSummary().date;
        titled = settle(titled, titled.header.DtBr, settlement.terms.rates).document;
        numbers = numbersOf(title, titled);
        source = guessedSource(titled);
    }
    const KnownRows inTitle = knownRows(*source, settled);
    Payments payments = newPayments(settlement, inTitle);
    TitleChange change{.date = settlement.date,
                       .costs = costsOf(title, *source, settled, inTitle, payments)};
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
    // The others came in before the title, and were entered after it.
    const auto keepLater = [day = title.CalcSummary().date](NoticeRow &row) {
        row.payments.erase(row.payments.begin(), row.payments.lower_bound(day));
    };
    keepLater(change.costs);
    std::ranges::for_each(change.rows, keepLater);
    return change;
}
