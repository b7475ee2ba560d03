#include "rn/benefit_period.h"

#include "core/document_formats.h"

BenefitPeriod GetBenefitPeriod(PackedDate date, int benefitKind)
{
    if (date == 0)
        return {};
    BenefitPeriod period{0, 0, FormatPeriodYM(date)};
    switch (benefitKind) {
    case 1:
    case 2: period.from = date; break;
    case 3:
    case 4:
    case 5:
    case 6:
    case 7:
    case 9:
        const auto [year, month, day] = UnpackDate(date);
        period.from = PackDate(year, month, 1);
        period.to = PackDate(year, month, DaysInMonth(year, month));
        break;
    }
    return period;
}
