#include "attachments/paper_source.h"

#include "attachments/reminder.h"
#include "attachments/schedule.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "rn/markers.h"
#include "rn/overdue.h"
#include "rn/receivable_kind.h"
#include "rn/settlement.h"
#include "titles/title.h"
#include "tyt/title_data.h"

#include <algorithm>
#include <array>
#include <functional>
#include <map>
#include <tuple>

using namespace Qt::StringLiterals;

QString paperName(const _TW1 &title)
{
    return u"TW_1 "_s + QString::number(title.StatusSet.idTW);
}

QString paperName(const _TYT & /*title*/)
{
    return u"Tytul_Wykonawczy"_s;
}

QString paperName(const _UPO & /*reminder*/)
{
    return u"Upomnienie"_s;
}

QString paperName(const _HR &schedule)
{
    return u"Harmonogram %1 %2 %3"_s.arg(schedule.NrHR)
        .arg(DateToText(schedule.terms.DtPSZ), amountInText(schedule.CalcSummary().kwtR));
}

/// What counts on its day.
static RnDocument countedRows(RnDocument settled)
{
    const PackedDate day = settled.header.DtBr;
    settled.breaks.clear();
    std::erase_if(settled.receivables, [](const Receivable &row) { return row.ZAZ; });
    std::erase_if(settled.payments,
                  [day](const Payment &row) { return row.ZAZ || bookedOn(row) > day; });
    return settled;
}

RnDocument sourceFrom(const RnDocument &settled)
{
    RnDocument source = countedRows(settled);
    for (Receivable &row : source.receivables)
        row.ZAZ = !isOverdue(row, source.header.DtBr);
    return source;
}

RnDocument guessedSource(const RnDocument &settled)
{
    RnDocument source = sourceFrom(settled);
    for (Receivable &row : source.receivables)
        if (IsKindMarked(GetKindCode(row.OpisN)))
            row.result.principalDue = row.kwtN;
    return source;
}

void keepSource(PaperSources &sources, const _HR &schedule, RnDocument settled)
{
    settled.header.DtBr = std::max(settled.header.DtBr, schedule.terms.DtPSZ);
    sources[paperName(schedule)] = countedRows(std::move(settled));
}

/// The claims are put in step with the rows of the paper, which can have been moved there. None
/// when their amounts differ: older forms round them to ten grosze, and some name no interest.
static std::optional<RnDocument> inStepWith(const PaperAmounts &paper, RnDocument source)
{
    const auto isNear = [](double a, double b) { return std::abs(a - b) < 0.05 + oneGrosz / 2; };
    const bool isNamed = std::ranges::any_of(paper.interest, [](double x) { return x > 0; });
    std::vector<Receivable> claims;
    std::ranges::copy_if(source.receivables, std::back_inserter(claims), std::logical_not(),
                         &Receivable::ZAZ);
    if (claims.size() != paper.principal.size())
        return {};
    auto next = claims.begin();
    for (size_t i = 0; i < claims.size(); ++i, ++next) {
        const auto found = std::find_if(next, claims.end(), [&](const Receivable &row) {
            return isNear(paper.principal[i], row.result.principalDue) &&
                   (!isNamed || isNear(paper.interest[i], row.result.interestDue));
        });
        if (found == claims.end())
            return {};
        std::rotate(next, found, found + 1);
    }
    next = claims.begin();
    for (Receivable &row : source.receivables)
        if (!row.ZAZ)
            row = *next++;
    return source;
}

std::optional<RnDocument> sourceOf(const QString &name, PackedDate day, const PaperAmounts &amounts,
                                   const PaperSources &sources)
{
    const auto kept = sources.find(name);
    auto source = kept == sources.end() ? std::nullopt : inStepWith(amounts, kept->second);
    if (source)
        source->header.DtBr = day; // can be typed on older forms
    return source;
}

// --- The same rows in the present document

std::vector<bool> isAmong(const std::vector<int> &numbers, size_t rows)
{
    std::vector<bool> isThere(rows + 1);
    for (const int number : numbers)
        isThere[size_t(number)] = true;
    return {isThere.begin() + 1, isThere.end()};
}

/// Each is found once. Equal ones are taken in their order, those that are left out only where the
/// others are too few: also rows that the paper doesn't claim are marked when it is settled anew.
template <typename Row, typename Key>
static void findAgain(std::vector<int> &numbers, const std::vector<Row> &rows,
                      const std::vector<Row> &present, Key keyOf)
{
    std::map<std::invoke_result_t<Key, const Row &>, int> sought;
    for (size_t i = 0; i < rows.size(); ++i)
        sought[keyOf(rows[i])] += numbers[i] == 0;
    std::vector<bool> isOut = isAmong(numbers, present.size());
    for (const bool isLeftOut : {false, true})
        for (size_t i = 0; i < present.size(); ++i)
            if (!isOut[i] && present[i].ZAZ == isLeftOut)
                isOut[i] = --sought[keyOf(present[i])] < 0;
    std::multimap<std::invoke_result_t<Key, const Row &>, int> others;
    for (size_t i = 0; i < present.size(); ++i)
        if (!isOut[i])
            others.emplace(keyOf(present[i]), int(i) + 1);
    for (size_t i = 0; i < rows.size(); ++i) {
        const auto found = numbers[i] == 0 ? others.lower_bound(keyOf(rows[i])) : others.end();
        if (found == others.end() || found->first != keyOf(rows[i]))
            continue;
        numbers[i] = found->second;
        others.erase(found);
    }
}

/// Of a corrected one some values have changed. Of its due date and its description the one is
/// tried before the other, but a description that few rows share is a name.
static std::vector<int> findReceivables(const RnDocument &source, const RnDocument &present,
                                        bool byDueDate)
{
    enum : quint8 { Amount = 1, DueDate = 2, Description = 4, Name = 8 };
    std::map<QString, size_t> times;
    for (const Receivable &row : source.receivables)
        ++times[row.OpisN.trimmed()];
    const size_t few = 1 + source.receivables.size() / 4; // "maj" of each year, a row entered twice
    const std::array<int, 3> passes =
        byDueDate ? std::array{DueDate | Description, Amount | Name, Amount | DueDate}
                  : std::array{Amount | Description, DueDate | Description, Amount | DueDate};
    std::vector<int> numbers(source.receivables.size());
    for (const int same : {Amount | DueDate | Description, passes[0], passes[1], passes[2],
                           Amount | Description, int(Description)})
        findAgain(numbers, source.receivables, present.receivables, [&](const Receivable &row) {
            const QString text = row.OpisN.trimmed();
            const bool isNamed = same & Name ? !text.isEmpty() && times[text] <= few
                                             : same != Description || !text.isEmpty();
            return std::tuple(same & Amount || !isNamed ? RoundKwota(row.kwtN) : 0,
                              same & DueDate || !isNamed ? row.TerZ : 0,
                              same & (Description | Name) ? text : QString());
        });
    return numbers;
}

PresentRows presentRowsOf(const RnDocument &source, const RnDocument &present)
{
    PresentRows rows{findReceivables(source, present, true),
                     std::vector<int>(source.payments.size())};
    // Where all due dates were moved, a row can have that of another, which is then missing.
    if (const auto missing = std::ranges::count(rows.receivables, 0); missing > 0) {
        std::vector<int> others = findReceivables(source, present, false);
        if (std::ranges::count(others, 0) < missing)
            rows.receivables = std::move(others);
    }
    // Of a payment's description only its marks count.
    findAgain(rows.payments, source.payments, present.payments, [](const Payment &row) {
        return std::tuple(RoundKwota(row.kwtWpl + row.kwtWplOK), row.dtWpl, bookedOn(row),
                          GetMarkerFlags(row.OpisWpl), GetMarkerNo(row.OpisWpl));
    });
    return rows;
}

KnownRows knownRows(const RnDocument &source, const RnDocument &present)
{
    PresentRows rows = presentRowsOf(source, present);
    findAgain(rows.payments, source.payments, present.payments, [](const Payment &row) {
        return std::pair(RoundKwota(row.kwtWpl + row.kwtWplOK), row.dtWpl);
    });
    return {isAmong(rows.receivables, present.receivables.size()),
            isAmong(rows.payments, present.payments.size())};
}

std::vector<ClaimedRow> claimedRowsOf(const RnDocument &source, const RnDocument &present)
{
    const std::vector<int> numbers = presentRowsOf(source, present).receivables;
    std::vector<ClaimedRow> rows;
    for (size_t i = 0; i < numbers.size(); ++i)
        if (!source.receivables[i].ZAZ)
            rows.push_back({source.receivables[i], numbers[i]});
    return rows;
}

void leaveOutOthers(RnDocument &settled, const RnDocument &source)
{
    std::vector<bool> isClaimed(settled.receivables.size() + 1);
    for (const ClaimedRow &row : claimedRowsOf(source, settled))
        isClaimed[size_t(row.number)] = true;
    for (size_t i = 0; i < settled.receivables.size(); ++i)
        if (Receivable &row = settled.receivables[i];
            !isClaimed[i + 1] && !IsKindMarked(GetKindCode(row.OpisN))) {
            row.ZAZ = true;
            row.result = {};
        }
}
