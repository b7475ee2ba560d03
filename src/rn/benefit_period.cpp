#include "rn/benefit_period.h"

#include "core/document_formats.h"

BenefitPeriod GetBenefitPeriod(PackedDate date, BenefitKind kind)
{
    if (date == 0)
        return {};
    BenefitPeriod period{0, 0, FormatPeriodYM(date)};
    switch (describe(kind).time) {
    case BenefitTime::Unknown: break;
    case BenefitTime::DueDate: period.from = date; break;
    case BenefitTime::Month:
        const auto [year, month, day] = UnpackDate(date);
        period.from = PackDate(year, month, 1);
        period.to = PackDate(year, month, DaysInMonth(year, month));
        break;
    }
    return period;
}
