#include "rates/indexed_amount.h"

#include "core/money.h"

#include <algorithm>

using namespace Qt::StringLiterals;

static QString monthWord(int count)
{
    return count == 1 ? u" miesiąc"_s : count < 4 ? u" miesiące"_s : u" miesięcy"_s;
}

bool IndexedAmount::isPreliminary() const
{
    return !std::ranges::all_of(steps, [](const Step &step) { return step.month.isPublished; });
}

IndexedAmount indexedAmount(const _Tabela_WSK_GUS &indices, double amount, PackedDate from,
                            PackedDate to)
{
    IndexedAmount result;
    if (from == 0 || to < from || IsZeroAmount(amount))
        return result;
    const auto [factor, months] = indices.CumulativeIndex(from, to);
    const int count = int(months.size());
    result.monthsText = QString::number(count) + monthWord(count);
    result.factor = factor;
    result.amount = RoundKwota(amount * factor / 100);
    result.increase = result.amount - amount;
    double running = amount;
    for (const _Tabela_WSK_GUS::Month &month : months) {
        const double after = running * month.index / 100;
        result.steps.push_back({month, running, after});
        running = after;
    }
    return result;
}
