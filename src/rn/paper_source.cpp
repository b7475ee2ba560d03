#include "rn/paper_source.h"

#include "core/money.h"
#include "rn/overdue.h"
#include "rn/receivable_kind.h"
#include "rn/reminder.h"
#include "rn/settlement.h"
#include "titles/title.h"
#include "tyt/title_data.h"

#include <algorithm>
#include <map>
#include <tuple>

void keepSource(PaperSources &sources, const RnDocument &settled)
{
    RnDocument source = settled;
    source.breaks.clear();
    std::erase_if(source.receivables, [](const Receivable &row) { return row.ZAZ; });
    std::erase_if(source.payments, [&](const Payment &row) {
        return row.ZAZ || bookedOn(row) > source.header.DtBr;
    });
    std::erase(sources, source);
    sources.push_back(std::move(source));
}

namespace
{
struct Claim {
    double principal;
    double interest;
};

/// Papers of that day claim what is overdue, in the order of the rows. Older forms round to ten
/// grosze, and some name no interest.
bool isSource(const RnDocument &settled, PackedDate day, const std::vector<Claim> &claims)
{
    std::vector<Claim> due;
    for (const Receivable &row : settled.receivables)
        if (isOverdue(row, day))
            due.push_back({row.result.principalDue, row.result.interestDue});
    const bool isNamed =
        std::ranges::any_of(claims, [](const Claim &claim) { return claim.interest > 0; });
    const auto isSame = [](double a, double b) { return std::abs(a - b) < 0.05 + oneGrosz / 2; };
    return settled.header.DtBr == day &&
           std::ranges::equal(claims, due, [&](const Claim &a, const Claim &b) {
               return isSame(a.principal, b.principal) &&
                      (!isNamed || isSame(a.interest, b.interest));
           });
}

std::optional<RnDocument> sourceOf(PackedDate day, const std::vector<Claim> &claims,
                                   const PaperSources &sources, RnDocument present,
                                   const InterestRates &rates)
{
    const auto isOfPaper = [&](const RnDocument &settled) {
        return isSource(settled, day, claims);
    };
    const auto found = std::find_if(sources.rbegin(), sources.rend(), isOfPaper);
    if (found != sources.rend())
        return *found;
    present.header.DtBr = day;
    sortByDates(present);
    PaperSources again;
    keepSource(again, settle(present, day, rates).document);
    return isOfPaper(again[0]) ? std::optional(again[0]) : std::nullopt;
}
} // namespace

std::optional<RnDocument> sourceOf(const _TW1 &title, const PaperSources &sources,
                                   const RnDocument &present, const InterestRates &rates)
{
    std::vector<Claim> claims;
    for (const TitlePosition &position : title.Positions)
        claims.push_back({position.amount, position.interest});
    return sourceOf(title.CalcSummary().date, claims, sources, present, rates);
}

std::optional<RnDocument> sourceOf(const _TYT &title, const PaperSources &sources,
                                   const RnDocument &present, const InterestRates &rates)
{
    std::vector<Claim> claims;
    for (const TitleRow &row : title.rows)
        claims.push_back({row.P33, row.P37});
    return sourceOf(title.CalcSummary().date, claims, sources, present, rates);
}

/// Its last row is that of its costs.
std::optional<RnDocument> sourceOf(const _UPO &reminder, const PaperSources &sources,
                                   const RnDocument &present, const InterestRates &rates)
{
    const PackedDate day = reminder.CalcSummary().date;
    std::vector<Claim> claims;
    for (const ReminderRow &row : reminder.rows)
        if (row.terZ < day)
            claims.push_back({row.Kwt, row.KwtODS});
    return sourceOf(day, claims, sources, present, rates);
}

std::vector<bool> isAmong(const std::vector<int> &numbers, size_t rows)
{
    std::vector<bool> isThere(rows + 1);
    for (const int number : numbers)
        isThere[size_t(number)] = true;
    return {isThere.begin() + 1, isThere.end()};
}

/// Each is found once. Equal ones are taken in their order.
template <typename Row, typename Key>
static void findAgain(std::vector<int> &numbers, const std::vector<Row> &rows,
                      const std::vector<Row> &present, Key keyOf)
{
    std::multimap<std::invoke_result_t<Key, const Row &>, int> others;
    const std::vector<bool> isFound = isAmong(numbers, present.size());
    for (size_t i = 0; i < present.size(); ++i)
        if (!isFound[i])
            others.emplace(keyOf(present[i]), int(i) + 1);
    for (size_t i = 0; i < rows.size(); ++i) {
        const auto found = numbers[i] == 0 ? others.lower_bound(keyOf(rows[i])) : others.end();
        if (found == others.end() || found->first != keyOf(rows[i]))
            continue;
        numbers[i] = found->second;
        others.erase(found);
    }
}

PresentRows presentRowsOf(const RnDocument &source, const RnDocument &present)
{
    PresentRows rows{std::vector<int>(source.receivables.size()),
                     std::vector<int>(source.payments.size())};
    // Of a corrected one some of this has changed.
    enum : quint8 { Amount = 1, DueDate = 2, Description = 4 };
    for (const int same : {Amount | DueDate | Description, DueDate | Description,
                           Amount | Description, Amount | DueDate, int(Description)})
        findAgain(rows.receivables, source.receivables, present.receivables,
                  [same](const Receivable &row) {
                      const QString text = row.OpisN.trimmed();
                      const bool isNamed = same != Description || !text.isEmpty();
                      return std::tuple(same & Amount || !isNamed ? RoundKwota(row.kwtN) : 0,
                                        same & DueDate || !isNamed ? row.TerZ : 0,
                                        same & Description ? text : QString());
                  });
    findAgain(rows.payments, source.payments, present.payments, [](const Payment &row) {
        return std::tuple(RoundKwota(row.kwtWpl + row.kwtWplOK), row.dtWpl, row.OpisWpl.trimmed());
    });
    return rows;
}

std::vector<int> claimedRowsOf(const RnDocument &source, const RnDocument &present)
{
    const std::vector<int> rows = presentRowsOf(source, present).receivables;
    std::vector<int> numbers;
    for (size_t i = 0; i < rows.size(); ++i)
        if (isOverdue(source.receivables[i], source.header.DtBr))
            numbers.push_back(rows[i]);
    return numbers;
}

void leaveOutOthers(RnDocument &settled, const RnDocument &source, Claimed claimed)
{
    const std::vector<bool> isClaimed =
        isAmong(claimed == Claimed::All ? presentRowsOf(source, settled).receivables
                                        : claimedRowsOf(source, settled),
                settled.receivables.size());
    for (size_t i = 0; i < settled.receivables.size(); ++i)
        if (Receivable &row = settled.receivables[i];
            !isClaimed[i] && !IsKindMarked(GetKindCode(row.OpisN))) {
            row.ZAZ = true;
            row.result = {};
        }
}
