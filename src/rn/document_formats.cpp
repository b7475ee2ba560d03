#include "rn/document_formats.h"

#include "core/value_types.h"
#include "core/windows1250.h"

using namespace Qt::StringLiterals;

QString FormatPeriodYM(PackedDate date)
{
    return DateToText(date).left(7);
}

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

QString FormatWplNr(int number)
{
    return u"W%1."_s.arg(number, 3, 10, QChar(u'0'));
}

QString FormatNalNr(int number)
{
    return u"N%1."_s.arg(number, 3, 10, QChar(u'0'));
}

QString FormatKwota12(double amount)
{
    constexpr ValueFormat format = {ValueType::ZD, 12, 2};
    char value[sizeof(double)];
    NumberToValue(format, amount, value);
    return Windows1250::toText(ValueToText(format, value));
}
