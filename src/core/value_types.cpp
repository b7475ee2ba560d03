#include "core/value_types.h"

#include "core/checked_code.h"
#include "core/date_text.h"
#include "core/fixed_text.h"
#include "core/grouped_codes.h"
#include "core/iban.h"
#include "core/identification_numbers.h"
#include "core/money.h"
#include "core/number_text.h"
#include "core/polish_letters.h"
#include "core/value_table.h"
#include "core/windows1250.h"

#include <algorithm>
#include <iterator>

namespace
{

/// A conversion that needs no calendar, as the table wants it.
template <int (*parse)(ValueFormat, QByteArrayView, char *)>
int always(ValueFormat format, QByteArrayView text, char *value, const Calendar *)
{
    return parse(format, text, value);
}

int parseLogical(ValueFormat, QByteArrayView text, char *value)
{
    if (text.isEmpty())
        return ValueError::None;
    const unsigned char letter = Polish::toUpper(text.front());
    value[0] = letter == 'T';
    return letter == 'T' || letter == 'N' ? ValueError::None : ValueError::NotAllowed;
}

void formatLogical(ValueFormat, const char *value, ShortText &text)
{
    text.append(value[0] ? 'T' : 'N');
}

/// The value is kept elsewhere.
int parseNothing(ValueFormat, QByteArrayView, char *)
{
    return ValueError::None;
}

void formatNothing(ValueFormat, const char *, ShortText &) {}

constexpr quint8 AllLetters = Letters | PolishLetters;

// clang-format off
constexpr ValueTypeRow rows[] = {
    // code  size      typed characters                   conversions                                              number          order
    {"B",     1, 0, Digits,                  "",       always<parseWholeNumber>, formatWholeNumber,  wholeNumberOf, ValueOrder::Byte},
    {"I",     2, 0, Digits,                  "+-",     always<parseWholeNumber>, formatWholeNumber,  wholeNumberOf, ValueOrder::Signed16},
    {"L",     1, 0, 0,                       "NTnt",   always<parseLogical>,     formatLogical,      nullptr,       ValueOrder::Byte},
    {"F",     6, 0, Digits,                  ",.+-",   always<parseAmount>,      formatReal,         realOf,        ValueOrder::Real6},
    {"ZF",    6, 0, Digits,                  " ,-.",   always<parseAmount>,      formatAmount,       realOf,        ValueOrder::Real6},
    {"A",     1, 1, Digits | AllLetters,     "_",      always<parseShortString>, formatShortString,  nullptr,       ValueOrder::ShortString},
    {"AS",    1, 1, Digits | AllLetters,     " ",      always<parseShortString>, formatShortString,  nullptr,       ValueOrder::None},
    {"S",     1, 1, Printable|PolishLetters, "",       always<parseShortString>, formatShortString,  nullptr,       ValueOrder::ShortString},
    {"DT",    2, 0, Digits,                  "-./RXrx", parseDate,               formatDate,         nullptr,       ValueOrder::Unsigned16},
    {"KB",   12, 0, Digits,                  "-DPRWdprw", always<parseGroupedCode>, formatGroupedCode, nullptr,     ValueOrder::Code},
    {"KK",   13, 0, Digits,                  "-",      always<parseGroupedCode>, formatGroupedCode,  nullptr,       ValueOrder::Code},
    {"TM",    4, 0, Digits,                  ".:Xx",   parseTime,                formatTime,         nullptr,       ValueOrder::Signed32},
    {"XA",    0, 1, Digits | Letters,        "",       always<parseCheckedCode>, formatCheckedCode,  nullptr,       ValueOrder::Code},
    {"XB",    0, 1, Digits,                  "",       always<parseFixedText>,   formatFixedText,    nullptr,       ValueOrder::Code},
    {"D",     8, 0, Digits,                  ",.+-",   always<parseAmount>,      formatReal,         realOf,        ValueOrder::Double},
    {"ZD",    8, 0, Digits,                  " ,-.",   always<parseAmount>,      formatAmount,       realOf,        ValueOrder::Double},
    {"EX",   10, 0, Digits,                  ",.+-",   always<parsePlainReal>,   formatReal,         realOf,        ValueOrder::None},
    {"LI",    4, 0, Digits,                  "+-",     always<parseWholeNumber>, formatWholeNumber,  wholeNumberOf, ValueOrder::Signed32},
    {"W",     2, 0, Digits,                  "",       always<parseWholeNumber>, formatWholeNumber,  wholeNumberOf, ValueOrder::Unsigned16},
    {"OP",    4, 0, Digits | Letters,        " ",      always<parseNothing>,     formatNothing,      nullptr,       ValueOrder::None},
    {"IX",   14, 0, Digits | Letters,        "-",      always<parseGroupedCode>, formatGroupedCode,  nullptr,       ValueOrder::Code},
    {"U",     1, 1, 0,                       "",       always<parseShortString>, formatAnyBytes,     nullptr,       ValueOrder::None},
    {"XC",    0, 1, Digits | Letters,        "$*+-/",  always<parseFixedText>,   formatFixedText,    nullptr,       ValueOrder::Code},
    {"KW",   13, 0, Digits,                  "*-Xx",   always<parseGroupedCode>, formatGroupedCode,  nullptr,       ValueOrder::CodeBytes},
    {"IW",   14, 0, Digits,                  "*-Xx",   always<parseGroupedCode>, formatGroupedCode,  nullptr,       ValueOrder::CodeBytes},
    {"P",     2, 0, Digits,                  ",.+-",   always<parseAmount>,      formatHundredths,   hundredthsOf,  ValueOrder::None},
    {"WN",    1, 1, Digits | Letters,        " ",      always<parseNothing>,     formatNothing,      nullptr,       ValueOrder::None},
    {"XS",    0, 1, Printable|PolishLetters, "",       always<parseFixedText>,   formatFixedText,    nullptr,       ValueOrder::Code},
    {"XW",    0, 1, Digits | Letters,        "*",      always<parseFixedText>,   formatFixedText,    nullptr,       ValueOrder::CodeBytes},
    {"KN",   26, 0, Digits,                  "-",      always<parseGroupedCode>, formatGroupedCode,  nullptr,       ValueOrder::Code},
    {"NIP",  11, 0, Digits,                  "-",      always<parseNip>,         formatNip,          nullptr,       ValueOrder::Code},
    {"IBAN", 34, 0, Digits | Letters,        " ",      always<parseIban>,        formatIban,         nullptr,       ValueOrder::Code},
    {"PESEL",12, 0, Digits,                  "Xx",     always<parsePesel>,       formatPesel,        nullptr,       ValueOrder::Code},
    {"DTW",   2, 0, Digits,                  "-./RXrx", parseDate,               formatDate,         nullptr,       ValueOrder::Unsigned16},
    {"WL",    4, 0, Digits,                  "",       always<parseWholeNumber>, formatWholeNumber,  wholeNumberOf, ValueOrder::Unsigned32},
    {"CPV",   9, 0, Digits,                  "-",      always<parseGroupedCode>, formatGroupedCode,  nullptr,       ValueOrder::Code},
    {"DTL",   4, 0, Digits,                  "-./RXrx", parseDate,               formatDate,         nullptr,       ValueOrder::Unsigned32},
    {"NIPUE",16, 0, Digits | Letters,        "*+",     always<parseVatNumber>,   formatVatNumber,    nullptr,       ValueOrder::Letters},
    {"DTLW",  4, 0, Digits,                  "-./RXrx", parseDate,               formatDate,         nullptr,       ValueOrder::Unsigned32},
    {"",      1, 1, Digits,                  "",       always<parseNothing>,     formatNothing,      nullptr,       ValueOrder::None},
};
// clang-format on
static_assert(std::size(rows) == ValueTypeCount);

QByteArrayView withoutTrailingBlanks(QByteArrayView text)
{
    while (text.endsWith(' '))
        text.chop(1);
    return text;
}

} // namespace

const ValueTypeRow &valueTypeRow(ValueType type)
{
    return rows[std::min(int(type), ValueTypeCount - 1)];
}

QByteArrayView valueTypeCode(ValueType type)
{
    return valueTypeRow(type).code;
}

ValueType valueTypeOfCode(QByteArrayView code)
{
    const auto row = std::ranges::find_if(
        rows, [&](const ValueTypeRow &type) { return EqualNoCaseShort(type.code, code); });
    return row == std::end(rows) ? ValueType::Text : ValueType(row - rows);
}

int ValueSize(ValueType type, int width)
{
    const ValueTypeRow &row = valueTypeRow(type);
    return row.size + row.sizeForWidth * width;
}

bool isNumber(ValueType type)
{
    return valueTypeRow(type).number;
}

double numberOf(ValueType type, const char *value)
{
    const auto number = valueTypeRow(type).number;
    return number ? number(type, value) : 0;
}

bool NumberToValue(ValueFormat format, double number, char *value)
{
    if (isNumber(format.type) && storeNumber(format, number, value))
        return true;
    std::fill_n(value, ValueSize(format.type, format.width), '\0');
    return false;
}

bool InputChars::accepts(QChar c) const
{
    const auto byte = Windows1250::byteOf(c);
    return byte && test(*byte);
}

InputChars InputCharsOfType(ValueType type)
{
    const ValueTypeRow &row = valueTypeRow(type);
    InputChars chars;
    for (int c = 0; c < 256; ++c)
        chars[c] = (row.charKinds & Digits && Polish::isDigit(c)) ||
                   (row.charKinds & Letters && Polish::isLatinLetter(c)) ||
                   (row.charKinds & PolishLetters && Polish::isPolishLetter(c)) ||
                   (row.charKinds & Printable && c >= 32 && c <= 126);
    for (const char c : QByteArrayView(row.chars))
        chars.set(quint8(c));
    return chars;
}

void DenyMinusInput(InputChars &chars, quint8 signOptions)
{
    if (signOptions & SignOption::NotNegative)
        chars.reset('-');
}

int TextToValue(ValueFormat format, QByteArrayView text, char *value, const Calendar *calendar)
{
    const int error =
        valueTypeRow(format.type).parse(format, withoutTrailingBlanks(text), value, calendar);
    if (error != ValueError::None)
        std::fill_n(value, ValueSize(format.type, format.width), '\0');
    return error;
}

ShortText ValueToText(ValueFormat format, const char *value)
{
    ShortText text;
    valueTypeRow(format.type).format(format, value, text);
    text.truncate(format.width);
    return text;
}

int CheckTextOptions(ShortText &text, quint8 textOptions, int width)
{
    const qsizetype length = withoutTrailingBlanks(text).size();
    if (textOptions & TextOption::NP && length == 0)
        return ValueError::NotAllowed;
    if (textOptions & TextOption::P && length < width)
        return ValueError::TooShort;
    if (textOptions & TextOption::WLD)
        UpperCaseShort(text.data(), text.size());
    else if (textOptions & TextOption::PLD)
        UpperCaseShort(text.data(), std::min(text.size(), 1));
    return ValueError::None;
}

int CheckSignOptions(QByteArrayView text, ValueFormat format, quint8 signOptions)
{
    if (!isNumber(format.type) || format.type == ValueType::P)
        return ValueError::None;
    char value[16] = {};
    // What is no number is told by the conversion itself.
    if (TextToValue(format, text, value) != ValueError::None)
        return ValueError::None;
    const double number = numberOf(format.type, value);
    if (IsZeroValue(number))
        return signOptions & SignOption::NotZero ? ValueError::BadCheckDigit : ValueError::None;
    if (signOptions & SignOption::NotPositive && number > 0)
        return ValueError::Positive;
    if (signOptions & SignOption::NotNegative && number < 0)
        return ValueError::Negative;
    return ValueError::None;
}
