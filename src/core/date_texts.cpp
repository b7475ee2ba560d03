// Dates and times as texts, by the rules of the value types.
#include "core/calendar.h"
#include "core/dates.h"
#include "core/value_types.h"
#include "core/windows1250.h"

namespace
{

template <typename Value>
QString textOf(ValueType type, Value value, int width = 10)
{
    const ShortText text =
        ValueToText({type, quint8(width), 0}, reinterpret_cast<const char *>(&value));
    return QString::fromLatin1(text.view());
}

QString dashed(QString date)
{
    return date.replace(u'.', u'-');
}

} // namespace

QString DateToText(PackedDate date)
{
    return textOf(ValueType::DT, date);
}

QString DateToTextDMY(PackedDate date)
{
    return textOf(ValueType::DTW, date);
}

QString DateToIsoText(PackedDate date)
{
    return dashed(DateToText(date));
}

QString DateRecToIsoText(DateRec date)
{
    return dashed(DateRecToText(date, false));
}

QString DateRecToText(DateRec date, bool dayFirst)
{
    return textOf(dayFirst ? ValueType::DTLW : ValueType::DTL, date);
}

PackedDate TextToDate(QStringView text, const Calendar *calendar)
{
    constexpr int longestRead = 20;
    const auto bytes = Windows1250::fromText(text.left(longestRead));
    PackedDate date = 0;
    if (!bytes ||
        TextToValue({ValueType::DT, 10, 0}, *bytes, reinterpret_cast<char *>(&date), calendar) != 0)
        return 0;
    return date;
}

QString TodayText(const Calendar &calendar)
{
    return DateToText(calendar.today());
}

QString TodayTextDashed(const Calendar &calendar)
{
    return dashed(DateToTextDMY(calendar.today()));
}

QString NowTime(const Calendar &calendar)
{
    return textOf(ValueType::TM, calendar.timeOfDay(), 8);
}

QString TimeToText(qint32 seconds)
{
    return textOf(ValueType::TM, seconds);
}

QString NowText(const Calendar &calendar)
{
    return TimeToText(calendar.timeOfDay());
}
