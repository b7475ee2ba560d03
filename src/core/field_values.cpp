// The values of a field set: as texts, as a user types them, as numbers and dates, and the choices
// of choice fields. All but the choices stand in the record.
#include "core/field_set.h"
#include "core/number_text.h"
#include "core/text_tools.h"
#include "core/windows1250.h"

#include <algorithm>
#include <cmath>

namespace
{

/// Numbers nearer to 0 are nothing: in a field alone, and where a whole record is looked at, whose
/// amounts have been calculated.
constexpr double leastValue = 0.000001;
constexpr double leastOfRecord = 0.0001;

bool isBlank(QByteArrayView text)
{
    return std::all_of(text.begin(), text.end(), [](char c) { return c == ' '; });
}

/// Texts that are never converted stand in the record as other texts do.
ValueFormat recordFormat(const PoleDesc &desc)
{
    const bool isPlain = desc.ValueType == ValueType::WN || desc.ValueType == ValueType::Text;
    return {isPlain ? ValueType::S : desc.ValueType, desc.Width, desc.Decimals};
}

/// The choice that a text names: the first when it is empty, 0 when it is no number.
int choiceOf(QByteArrayView text)
{
    const QByteArrayView number = text.trimmed();
    return number.isEmpty() ? 1 : number.toInt();
}

} // namespace

// --- The record

char *_TSetP::emptied(int n)
{
    const PoleDesc &desc = GetDesc(n);
    char *value = record_.data() + desc.Offset;
    std::memset(value, 0, desc.BinSize);
    return value;
}

void _TSetP::SetBin(int n, QByteArrayView value)
{
    if (!ValidIndex(n))
        return;
    const PoleDesc &desc = GetDesc(n);
    const auto size = qMin<qsizetype>(value.size(), desc.BinSize);
    char *bytes = record_.data() + desc.Offset;
    std::memmove(bytes, value.data(), size); // the value may stand in this record
    std::memset(bytes + size, 0, desc.BinSize - size);
}

QString _TSetP::FormatBin(int n, QByteArrayView value) const
{
    const PoleDesc &desc = GetDesc(n);
    QByteArray whole = value.toByteArray();
    whole.resize(desc.BinSize, '\0');
    return Windows1250::toText(ValueToText(recordFormat(desc), whole.constData()));
}

void _TSetP::ClearValue(int n)
{
    if (ValidIndex(n) && GetDesc(n).ValueType != ValueType::WN)
        emptied(n);
}

void _TSetP::ClearValues()
{
    QByteArray cleared(RecordSize(), '\0');
    for (const PoleDesc &desc : layout_->fields)
        if (desc.ValueType == ValueType::WN)
            std::copy_n(record_.constData() + desc.Offset, desc.BinSize,
                        cleared.data() + desc.Offset);
    record_ = std::move(cleared);
}

void _TSetP::ClearValuesByNames(QStringView names)
{
    for (const QString &name : tokens(names))
        ClearValue(FindField(name));
}

// --- Texts

int _TSetP::convert(int n, QByteArrayView text, const Calendar *calendar)
{
    const PoleDesc &desc = GetDesc(n);
    if (desc.isChoice()) {
        SetOption(n, choiceOf(text));
        return ValueError::None;
    }
    // Numbers come right-aligned and in groups of three; their blanks say nothing of their size.
    // Among typed ones they may be slips, which TextToValue tells.
    ShortText number;
    if (!calendar && isNumber(desc.ValueType) && text.contains(' ')) {
        number = withoutBlanks(text);
        text = number;
    }
    return TextToValue(recordFormat(desc), text, emptied(n), calendar);
}

bool _TSetP::SetText(int n, QStringView text, const Calendar *calendar)
{
    if (!ValidIndex(n))
        return false;
    const auto bytes = Windows1250::fromText(text);
    if (bytes)
        return convert(n, *bytes, calendar) == ValueError::None;
    ClearValue(n);
    return false;
}

bool _TSetP::SetTextByName(QStringView name, QStringView text, const Calendar *calendar)
{
    return SetText(FindField(name), text, calendar);
}

bool _TSetP::SetTextOfCell(int n, QStringView text, const Calendar &calendar)
{
    const ValueType type = GetDesc(n).ValueType;
    const bool mayMeanToday = isPackedDate(type) || isDateRec(type) || type == ValueType::TM;
    return (!mayMeanToday || SetText(n, text)) && SetText(n, text, &calendar);
}

int _TSetP::SetInputTextErr(int n, QStringView text, const Calendar &calendar, int moreOptions)
{
    constexpr int unreadable = 3;
    const auto bytes = Windows1250::fromText(text);
    if (!ValidIndex(n) || !bytes) {
        ClearValue(n);
        return unreadable;
    }
    const PoleDesc &desc = GetDesc(n);
    const quint8 options = desc.Options | moreOptions;
    if (isBlank(*bytes)) {
        ClearValue(n);
        if (!(options & TextOption::NP))
            return ValueError::None;
    }
    ShortText typed;
    typed.append(*bytes);
    if (const int error = CheckTextOptions(typed, options, desc.Width))
        return error;
    InputChars usual = InputCharsOfType(desc.ValueType);
    DenyMinusInput(usual, desc.SignOptions);
    if (isNumber(desc.ValueType) && typed.view().trimmed().startsWith('-') && !usual.test('-'))
        return ValueError::Negative;
    if (const int error =
            CheckSignOptions(withoutFiller(desc.format(), typed), desc.format(), desc.SignOptions))
        return error;
    const int error = convert(n, typed, &calendar);
    if (const int doubt = error ? doubtOf(desc.format(), typed, calendar) : 0)
        return doubt;
    // In other types these numbers are positions in a long text.
    const bool hasOwnMessage =
        desc.ValueType == ValueType::IBAN ||
        (desc.ValueType == ValueType::XA && error == ValueError::BadCheckCharacter);
    return error == ValueError::None || hasOwnMessage ? error : unreadable;
}

bool _TSetP::SetInputText(int n, QStringView text, const Calendar &calendar)
{
    return SetInputTextErr(n, text, calendar) == ValueError::None;
}

bool _TSetP::setBytes(int n, QByteArrayView text)
{
    return ValidIndex(n) && convert(n, text, nullptr) == ValueError::None;
}

ShortText _TSetP::textBytes(int n) const
{
    const PoleDesc &desc = GetDesc(n);
    if (!desc.isChoice())
        return ValueToText(recordFormat(desc), record_.constData() + desc.Offset);
    ShortText number;
    number.append(QByteArray::number(GetOption(n)));
    return number;
}

QString _TSetP::GetText(int n) const
{
    if (IsOptionField(n))
        return GetOptionText(n);
    const ShortText text = textBytes(n);
    return isBlank(text) ? QString() : Windows1250::toText(text);
}

QString _TSetP::GetTrimText(int n) const
{
    return GetText(n).trimmed();
}

QString _TSetP::GetNonZeroText(int n) const
{
    const bool isZero = isNumber(GetDesc(n).ValueType) && isNothing(n, leastValue);
    return isZero ? QString() : GetText(n);
}

bool _TSetP::HasText(int n) const
{
    return IsOptionField(n) ? !GetOptionText(n).isEmpty() : !isBlank(textBytes(n));
}

// --- Numbers and dates

qint16 _TSetP::GetInt(int n) const
{
    const ValueType type = GetDesc(n).ValueType;
    return type == ValueType::I || type == ValueType::W ? valueAs<qint16>(n) : 0;
}

DateRec _TSetP::GetDateRec(int n) const
{
    return isDateRec(GetDesc(n).ValueType) ? valueAs<DateRec>(n) : 0;
}

bool _TSetP::GetLogical(int n) const
{
    return GetDesc(n).ValueType == ValueType::L && valueAs<quint8>(n) != 0;
}

bool _TSetP::SetReal(int n, double value)
{
    const ValueFormat format = GetDesc(n).format();
    return isNumber(format.type) && NumberToValue(format, value, emptied(n));
}

bool _TSetP::SetLong(int n, qint64 value)
{
    if (GetDesc(n).ValueType != ValueType::TM)
        return SetReal(n, double(value));
    const bool fits = value == qint32(value);
    qToLittleEndian(fits ? qint32(value) : 0, emptied(n));
    return fits;
}

bool _TSetP::SetDate(int n, PackedDate date)
{
    if (!isPackedDate(GetDesc(n).ValueType))
        return isDateRec(GetDesc(n).ValueType) && SetDateRec(n, unpacked(date));
    qToLittleEndian(date, emptied(n));
    return true;
}

bool _TSetP::SetDateRec(int n, DateRec date)
{
    if (!isDateRec(GetDesc(n).ValueType))
        return SetDate(n, packed(date)) && (date == 0 || packed(date) != 0);
    qToLittleEndian(date, emptied(n));
    return true;
}

// --- Nothing

/// Cleared fields are nothing, and so are numbers nearer to 0 than the threshold.
bool _TSetP::isNothing(int n, double threshold) const
{
    const ValueType type = GetDesc(n).ValueType;
    const QByteArrayView value = GetBin(n);
    if (isNumber(type))
        return std::abs(numberOf(type, value.data())) < threshold;
    const bool isCleared = std::all_of(value.begin(), value.end(), [](char c) { return c == 0; });
    return (isCleared && !IsOptionField(n)) || !HasText(n);
}

bool _TSetP::IsEmptyOrZero(int n) const
{
    return ValidIndex(n) && isNothing(n, leastValue);
}

bool _TSetP::IsAllEmpty() const
{
    for (int n = 1; n <= Count(); ++n)
        if (!isNothing(n, leastOfRecord))
            return false;
    return true;
}

// --- Choices

void _TSetP::AddOption(int n, const QString &text)
{
    if (IsOptionField(n))
        changeField(n, [&](PoleDesc &desc) { desc.Choices += text; });
}

void _TSetP::SetOption(int n, int choice)
{
    if (!IsOptionField(n))
        return;
    if (int(choices_.size()) < n)
        choices_.resize(n, 1);
    choices_[n - 1] = choice;
}

int _TSetP::GetOption(int n) const
{
    if (!IsOptionField(n))
        return 0;
    return n <= int(choices_.size()) ? choices_[n - 1] : 1;
}

QString _TSetP::GetOptionText(int n) const
{
    return GetDesc(n).Choices.value(GetOption(n) - 1);
}
