#include "rates/price_indices.h"

#include "core/money.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

constexpr int firstYear = 1989;

/// Where the month stands in the list; negative before its beginning.
int placeOf(Period period)
{
    return (PeriodYear(period) - firstYear) * 12 + PeriodMonth(period) - 1;
}

} // namespace

_Tabela_WSK_GUS::_Tabela_WSK_GUS(const _TbZapDOK &rows)
{
    _TSetP row = rows.fields();
    for (int i = 1; i <= rows.Count(); ++i) {
        row.UnpackRecord(rows.record(i));
        const int year = row.GetTrimText(1).toInt();
        if (year < firstYear || year > LastPackedYear)
            continue;
        const std::size_t place = placeOf(MakePeriod(year, 1));
        indices_.resize(std::max(indices_.size(), place + 12));
        // A 6-byte real is not quite the 100.3 that was typed; rounding gives it back.
        for (int month = 0; month < 12; ++month)
            indices_[place + month] = RoundToUnit(row.GetReal(2 + month), 0.1);
    }
}

double _Tabela_WSK_GUS::IndexOfMonth(Period period) const
{
    const int place = placeOf(period);
    return place >= 0 && place < int(indices_.size()) ? indices_[place] : 0;
}

_Tabela_WSK_GUS::Indexation _Tabela_WSK_GUS::CumulativeIndex(PackedDate from, PackedDate to) const
{
    Indexation result;
    if (from == 0 || to == 0)
        return result;
    const Period end = DateToPeriod(to);
    double factor = 1;
    for (Period month = PeriodAddMonths(DateToPeriod(from), 1); month < end;
         month = PeriodAddMonths(month, 1)) {
        const double index = IndexOfMonth(month);
        const bool isPublished = index != 0;
        result.months.push_back({month, isPublished ? index : 100, isPublished});
        factor *= result.months.back().index / 100;
    }
    result.factor = factor * 100;
    return result;
}

_Tabela_WSK_GUS::Month _Tabela_WSK_GUS::FindLastIndex() const
{
    const auto last = std::find_if(indices_.rbegin(), indices_.rend(),
                                   [](double index) { return !IsZeroAmount(index); });
    if (last == indices_.rend())
        return {};
    const int place = int(indices_.rend() - last) - 1;
    return {PeriodAddMonths(MakePeriod(firstYear, 1), place), *last};
}

QString _Tabela_WSK_GUS::GetLastIndexLabel() const
{
    const Month last = FindLastIndex();
    if (last.period == 0)
        return {};
    const QString index = QString::number(last.index, 'f', 1).replace(u'.', u',');
    return PeriodToText(last.period) + u"    Wsk GUS:"_s + index.rightJustified(5);
}
