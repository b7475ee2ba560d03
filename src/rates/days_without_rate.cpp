#include "rates/days_without_rate.h"

#include <algorithm>

using namespace Qt::StringLiterals;

void DaysWithoutRate::note(const InterestRates &rates, PackedDate first, PackedDate last)
{
    if (rates.segments().empty()) // of a debt without interest
        return;
    const PackedDate firstRate = rates.segments().front().first;
    if (first != 0 && first <= last && first < firstRate)
        before = std::max(before, firstRate);
}

QString DaysWithoutRate::text() const
{
    return before == 0 ? QString() : u"   Brak stóp % dla dni przed "_s + DateToText(before);
}
