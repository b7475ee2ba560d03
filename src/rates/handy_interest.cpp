#include "rates/handy_interest.h"

#include "core/day_counts.h"
#include "core/money.h"

using namespace Qt::StringLiterals;

HandyInterest handyInterest(const InterestRates &rates, const SingleAmount &debt)
{
    HandyInterest result;
    if (debt.from == 0 || debt.to < debt.from)
        return result;
    const bool isArrear = debt.type == DebtType::Arrears;
    result.days = !isArrear && debt.from == debt.to ? 1 : CountDays(debt.from, debt.to);
    const QString dayWord = result.days == 1 ? u" dzień"_s : u" dni"_s;
    result.daysText = QString::number(result.days) + dayWord;
    const bool hasNoRate = rates.segments().empty() || IsNotPositiveAmount(debt.multiplier);
    if (result.days == 0 || debt.amount <= leastAmount || hasNoRate)
        return result;

    Interest interest;
    if (isArrear && !debt.breaks.isEmpty()) {
        interest = rates.CalcInterestLeapBreaks(debt.from, debt.to, debt.amount, debt.multiplier,
                                                debt.breaks);
        result.computed = interest.netInterest;
        result.daysText =
            u"%1/%2"_s.arg(interest.days - interest.excludedDays).arg(result.days) + dayWord;
    } else {
        interest =
            rates.CalcInterestByType(debt.from, debt.to, debt.amount, debt.multiplier, debt.type);
        result.computed = interest.total;
    }
    result.isCharged = true;
    result.withoutRate.note(rates, isArrear ? NextDay(debt.from) : debt.from, debt.to);
    result.charged = isArrear && debt.kind == InterestKind::PZ
                         ? RoundTaxInterest(debt.to, result.computed)
                         : result.computed;
    result.total = debt.amount + result.charged;
    result.rows = std::move(interest.rows);
    return result;
}
