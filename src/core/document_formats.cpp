#include "core/document_formats.h"

#include "core/value_types.h"
#include "core/windows1250.h"

using namespace Qt::StringLiterals;

QString FormatPeriodYM(PackedDate date)
{
    return DateToText(date).left(7);
}

QString FormatWplNr(int number)
{
    return u"W%1."_s.arg(number, 3, 10, QChar(u'0'));
}

QString FormatNalNr(int number)
{
    return u"N%1."_s.arg(number, 3, 10, QChar(u'0'));
}

QString FormatKwota(double amount, int width)
{
    const ValueFormat format = {ValueType::ZD, quint8(width), 2};
    char value[sizeof(double)];
    NumberToValue(format, amount, value);
    return Windows1250::toText(ValueToText(format, value));
}

QString amountInText(double amount)
{
    constexpr int room = 20; // for any sum
    return FormatKwota(amount, room).trimmed();
}

QString FormatKwota12(double amount)
{
    return FormatKwota(amount, 12);
}
