// Texts that show the full width of a field, for previews and for measuring columns. They fill a
// field as no user could: nobody has the tax number 999-999-99-99.
#include "core/calendar.h"
#include "core/field_set.h"

namespace
{

/// "999999999.99": the digits that the field shows besides its blanks between thousands.
QByteArray numberMask(const ValueFormat &format, char digit)
{
    QByteArray mask(format.width, digit);
    const int whole = format.width - format.decimals - 1;
    if (format.decimals > 0 && whole >= 0)
        mask[whole] = '.';
    const bool isGrouped = format.type == ValueType::ZF || format.type == ValueType::ZD;
    return isGrouped ? mask.sliced(qMax(0, whole) / 4) : mask;
}

/// A value of any type that is no number.
QByteArray sampleValue(const ValueFormat &format, char digit, char letter, const Calendar &calendar)
{
    const int size = ValueSize(format.type, format.width);
    const auto number = [size](auto value) {
        QByteArray bytes(size, '\0');
        qToLittleEndian(value, bytes.data());
        return bytes;
    };
    switch (format.type) {
    case ValueType::A:
    case ValueType::AS:
    case ValueType::S:
    case ValueType::U: return char(format.width) + QByteArray(format.width, letter);
    case ValueType::XC:
    case ValueType::XS:
    case ValueType::XW: return QByteArray(size, letter);
    case ValueType::XA:
    case ValueType::XB:
    case ValueType::KB:
    case ValueType::KK:
    case ValueType::KW:
    case ValueType::IX:
    case ValueType::IW:
    case ValueType::KN:
    case ValueType::CPV: return QByteArray(size, digit);
    case ValueType::NIP: {
        constexpr int widthWithDashes = 13;
        return QByteArray(size - 1, digit) + char(format.width < widthWithDashes ? 0 : 2);
    }
    case ValueType::IBAN: return "PL" + QByteArray(qMin<int>(format.width, 26), digit);
    case ValueType::PESEL: return "100010199999"; // after a digit for the century
    case ValueType::NIPUE: return "PL9999999999";
    case ValueType::DT:
    case ValueType::DTW: return number(calendar.today());
    case ValueType::DTL:
    case ValueType::DTLW: return number(calendar.todayRec());
    case ValueType::TM: return number(calendar.timeOfDay());
    default: return QByteArray(size, '\0'); // "N", or nothing
    }
}

} // namespace

void _TSetP::FillSample(int n, const Calendar &calendar)
{
    switch (GetDesc(n).ValueType) {
    case ValueType::B: return FillSampleWith(n, '1', 'A', calendar);
    case ValueType::W: return FillSampleWith(n, '5', 'A', calendar);
    case ValueType::WL: return FillSampleWith(n, '4', 'A', calendar);
    case ValueType::XC:
    case ValueType::XS:
    case ValueType::XW: return FillSampleWith(n, '9', 'X', calendar);
    default: return FillSampleWith(n, '9', 'A', calendar);
    }
}

void _TSetP::FillSamples(const Calendar &calendar)
{
    for (int n = 1; n <= Count(); ++n)
        FillSample(n, calendar);
}

void _TSetP::FillSampleAs(int n, const PoleDesc &like, char digit, char letter,
                          const Calendar &calendar)
{
    const PoleDesc &desc = GetDesc(n);
    const bool isNarrow = desc.EditWidth > 0 && desc.EditWidth < desc.Width;
    const ValueFormat format{like.ValueType, isNarrow ? quint8(desc.EditWidth) : desc.Width,
                             desc.Decimals};
    if (isNumber(format.type)) {
        // What is too large for the field's type loses digits until it fits.
        QByteArray text = numberMask(format, digit);
        while (!text.isEmpty() && (!setBytes(n, text) || textBytes(n).view().startsWith('?')))
            text.remove(0, 1);
        return;
    }
    const QByteArray value = sampleValue(format, digit, letter, calendar);
    if (desc.ValueType == format.type)
        SetBin(n, value);
    else
        setBytes(n, ValueToText(format, value.constData()));
}

void _TSetP::FillSampleWith(int n, char digit, char letter, const Calendar &calendar)
{
    FillSampleAs(n, GetDesc(n), digit, letter, calendar);
}

void _TSetP::FillSamplesWith(char digit, char letter, const Calendar &calendar)
{
    for (int n = 1; n <= Count(); ++n)
        FillSampleWith(n, digit, letter, calendar);
}

void _TSetP::FillSamplesFrom(const _TSetP &other, char digit, char letter, const Calendar &calendar)
{
    for (int n = 1; n <= Count(); ++n) {
        const int like = other.FindField(GetName(n));
        FillSampleAs(n, like > 0 ? other.GetDesc(like) : GetDesc(n), digit, letter, calendar);
    }
}
