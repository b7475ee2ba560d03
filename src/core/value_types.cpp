/*
 * Holds one table row for each value type and converts through it between texts and the bytes of a
 * record. A row gives the size, the characters allowed, the conversion functions and the order;
 * the functions after the table look the row up and do what types have in common, such as cutting
 * to the width and clearing a refused value. Given a calendar, TextToValue takes the text as typed
 * by hand and is stricter: surplus characters and doubtful dates or amounts are refused. Sizes
 * depend on type and width, so a caller's buffer must have ValueSize bytes.
 */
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

/// The usual conversion, for which the calendar is of no use.
template <int (*parse)(ValueFormat, QByteArrayView, char *)>
int always(ValueFormat format, QByteArrayView text, char *value, const Calendar *)
{
    return parse(format, text, value);
}

int parseLogical(ValueFormat, QByteArrayView text, char *value)
{
    if (text.isEmpty())
        return ValueError::None;
    // Only the first letter decides, in either case: "tak" from a file is read as T. Typed into a
    // field of width 1 it is refused by isWhollyUsed.
    const unsigned char letter = Polish::toUpper(text.front());
    value[0] = letter == 'T';
    return letter == 'T' || letter == 'N' ? ValueError::None : ValueError::NotAllowed;
}

void formatLogical(ValueFormat, const char *value, ShortText &text)
{
    text.append(value[0] ? 'T' : 'N');
}

int parseNothing(ValueFormat, QByteArrayView, char *)
{
    return ValueError::None;
}

void formatNothing(ValueFormat, const char *, ShortText &) {}

// The third member also marks a type as a number: isNumber asks only whether it is there. Logical
// values, dates and times leave it out, so numberOf gives 0 for them and NumberToValue stores
// nothing but zeros.
constexpr ValueConversion wholeNumber{always<parseWholeNumber>, formatWholeNumber, wholeNumberOf};
constexpr ValueConversion real{always<parseAmount>, formatReal, realOf};
constexpr ValueConversion amount{always<parseAmount>, formatAmount, realOf};
constexpr ValueConversion plainReal{always<parsePlainReal>, formatReal, realOf};
constexpr ValueConversion hundredths{always<parseAmount>, formatHundredths, hundredthsOf};
constexpr ValueConversion logical{always<parseLogical>, formatLogical};
constexpr ValueConversion date{parseDate, formatDate};
constexpr ValueConversion timeOfDay{parseTime, formatTime};
constexpr ValueConversion shortText{always<parseShortString>, formatShortString};
constexpr ValueConversion anyBytes{always<parseShortString>, formatAnyBytes};
constexpr ValueConversion fixedText{always<parseFixedText>, formatFixedText};
constexpr ValueConversion checkedCode{always<parseCheckedCode>, formatFixedText};
constexpr ValueConversion groupedCode{always<parseGroupedCode>, formatGroupedCode};
constexpr ValueConversion nip{always<parseNip>, formatNip};
constexpr ValueConversion vatNumber{always<parseVatNumber>, formatVatNumber};
constexpr ValueConversion pesel{always<parsePesel>, formatPesel};
constexpr ValueConversion iban{always<parseIban>, formatIban};
/// Of values that are kept elsewhere.
constexpr ValueConversion none{always<parseNothing>, formatNothing};

enum CharKind : quint8 { Digits = 1, Latin = 2, PolishLetters = 4, Printable = 8 };
constexpr quint8 Words = Digits | Latin | PolishLetters;
constexpr quint8 Codes = Digits | Latin;
constexpr quint8 Texts = Printable;

// clang-format off
constexpr ValueTypeRow rows[] = {
    // code  size    typed characters      conversion   order
    {"B",      1, 0, Digits, "",          wholeNumber,  ValueOrder::Byte},
    {"I",      2, 0, Digits, "+-",        wholeNumber,  ValueOrder::Signed16},
    {"L",      1, 0, 0,      "NTnt",      logical,      ValueOrder::Byte},
    {"F",      6, 0, Digits, ",.+-",      real,         ValueOrder::Real6},
    {"ZF",     6, 0, Digits, " ,-.",      amount,       ValueOrder::Real6},
    {"A",      1, 1, Words,  "_",         shortText,    ValueOrder::ShortString},
    {"AS",     1, 1, Words,  " ",         shortText,    ValueOrder::None},
    {"S",      1, 1, Texts,  "",          shortText,    ValueOrder::ShortString},
    {"DT",     2, 0, Digits, "-./RXrx",   date,         ValueOrder::Unsigned16},
    {"KB",    12, 0, Digits, "-DPRWdprw", groupedCode,  ValueOrder::Code},
    {"KK",    13, 0, Digits, "-",         groupedCode,  ValueOrder::Code},
    {"TM",     4, 0, Digits, ".:Xx",      timeOfDay,    ValueOrder::Signed32},
    {"XA",     0, 1, Codes,  "",          checkedCode,  ValueOrder::Code},
    {"XB",     0, 1, Digits, "",          fixedText,    ValueOrder::Code},
    {"D",      8, 0, Digits, ",.+-",      real,         ValueOrder::Double},
    {"ZD",     8, 0, Digits, " ,-.",      amount,       ValueOrder::Double},
    {"EX",    10, 0, Digits, ",.+-",      plainReal,    ValueOrder::None},
    {"LI",     4, 0, Digits, "+-",        wholeNumber,  ValueOrder::Signed32},
    {"W",      2, 0, Digits, "",          wholeNumber,  ValueOrder::Unsigned16},
    {"OP",     4, 0, Codes,  " ",         none,         ValueOrder::None},
    {"IX",    14, 0, Codes,  "-",         groupedCode,  ValueOrder::Code},
    {"U",      1, 1, 0,      "",          anyBytes,     ValueOrder::None},
    {"XC",     0, 1, Codes,  "$*+-/",     fixedText,    ValueOrder::Code},
    {"KW",    13, 0, Digits, "*-Xx",      groupedCode,  ValueOrder::CodeBytes},
    {"IW",    14, 0, Digits, "*-Xx",      groupedCode,  ValueOrder::CodeBytes},
    {"P",      2, 0, Digits, ",.+-",      hundredths,   ValueOrder::None},
    {"WN",     1, 1, Codes,  " ",         none,         ValueOrder::None},
    {"XS",     0, 1, Texts,  "",          fixedText,    ValueOrder::Code},
    {"XW",     0, 1, Codes,  "*",         fixedText,    ValueOrder::CodeBytes},
    {"KN",    26, 0, Digits, "-",         groupedCode,  ValueOrder::Code},
    {"NIP",   11, 0, Digits, "-",         nip,          ValueOrder::Code},
    {"IBAN",  34, 0, Codes,  " ",         iban,         ValueOrder::Code},
    {"PESEL", 12, 0, Digits, "Xx",        pesel,        ValueOrder::Code},
    {"DTW",    2, 0, Digits, "-./RXrx",   date,         ValueOrder::Unsigned16},
    {"WL",     4, 0, Digits, "",          wholeNumber,  ValueOrder::Unsigned32},
    {"CPV",    9, 0, Digits, "-",         groupedCode,  ValueOrder::Code},
    {"DTL",    4, 0, Digits, "-./RXrx",   date,         ValueOrder::Unsigned32},
    {"NIPUE", 16, 0, Codes,  "*+",        vatNumber,    ValueOrder::Letters},
    {"DTLW",   4, 0, Digits, "-./RXrx",   date,         ValueOrder::Unsigned32},
    {"",       1, 1, Digits, "",          none,         ValueOrder::None},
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
    // A number beyond the enum, say 200, lands on row 39, plain text, and not outside the table.
    return rows[std::min(int(type), ValueTypeCount - 1)];
}

QByteArrayView valueTypeCode(ValueType type)
{
    return valueTypeRow(type).code;
}

ValueType valueTypeOfCode(QByteArrayView code)
{
    // The place of a row is the number of its type, so the rows must stand in the order of
    // ValueType. The assertion after the table checks their count alone; two rows swapped would go
    // unnoticed.
    const auto row = std::ranges::find_if(
        rows, [&](const ValueTypeRow &type) { return EqualNoCaseShort(type.code, code); });
    return row == std::end(rows) ? ValueType::Text : ValueType(row - rows);
}

int ValueSize(ValueType type, int width)
{
    const ValueTypeRow &row = valueTypeRow(type);
    // At width 20, S takes 21 bytes with its length byte, XS takes 20, and F takes 6 whatever the
    // width.
    return row.size + row.sizeForWidth * width;
}

bool isNumber(ValueType type)
{
    return valueTypeRow(type).conversion.number;
}

bool isText(ValueType type)
{
    // This list stands apart from the table: a new type doesn't count as text until it is added
    // here. A and AS aren't in it, though they are converted like S.
    switch (type) {
    case ValueType::S:
    case ValueType::XS:
    case ValueType::U:
    case ValueType::WN:
    case ValueType::OP:
    case ValueType::Text: return true;
    default: return false;
    }
}

double numberOf(ValueType type, const char *value)
{
    const auto number = valueTypeRow(type).conversion.number;
    return number ? number(type, value) : 0;
}

bool NumberToValue(ValueFormat format, double number, char *value)
{
    if (isNumber(format.type) && storeNumber(format, number, value))
        return true;
    // Every failure ends in zeros, also for a type that is no number, so the buffer must have its
    // full size in any case.
    std::fill_n(value, ValueSize(format.type, format.width), '\0');
    return false;
}

bool InputChars::accepts(QChar c) const
{
    // A character that Windows-1250 lacks has no bit to test, and is refused.
    const auto byte = Windows1250::byteOf(c);
    return byte && test(*byte);
}

InputChars InputCharsOfType(ValueType type)
{
    const ValueTypeRow &row = valueTypeRow(type);
    InputChars chars;
    for (int c = 0; c < 256; ++c)
        chars[c] = (row.charKinds & Digits && Polish::isDigit(c)) ||
                   (row.charKinds & Latin && Polish::isLatinLetter(c)) ||
                   (row.charKinds & PolishLetters && Polish::isPolishLetter(c)) ||
                   (row.charKinds & Printable && Windows1250::characterOf(c).isPrint());
    for (const char c : QByteArrayView(row.chars))
        chars.set(quint8(c));
    return chars;
}

void DenyMinusInput(InputChars &chars, quint8 signOptions)
{
    if (signOptions & SignOption::NotNegative)
        chars.reset('-');
}

int doubtOf(ValueFormat format, QByteArrayView text, const Calendar &calendar)
{
    text = text.trimmed();
    // Dates are in doubt by their year, numbers by their decimals; for other types, times among
    // them, the answer is None.
    if (isPackedDate(format.type) || isDateRec(format.type))
        return isYearInDoubt(format, text, calendar) ? ValueError::YearInDoubt : ValueError::None;
    return isNumber(format.type) && areDecimalsInDoubt(format, text) ? ValueError::DecimalsInDoubt
                                                                     : ValueError::None;
}

/// Its check digits tell whether a number is whole, however it is divided.
static bool isIdentification(ValueType type)
{
    return type == ValueType::NIP || type == ValueType::NIPUE || type == ValueType::PESEL;
}

/// Whether all of what somebody has typed belongs to the value. The conversions leave aside what
/// they have no use for, and a slip of the hand would become another value.
static bool isWhollyUsed(ValueFormat format, QByteArrayView text)
{
    // A, AS, XC and XS need only fit the width; L and the codes beside it must also consist of
    // characters that their type allows. Other types that aren't numbers, such as KB or S, pass
    // here. Twelve characters typed into an A field of width 10 are refused, where the same text
    // from a file is cut to 10.
    switch (format.type) {
    case ValueType::DT:
    case ValueType::DTW:
    case ValueType::DTL:
    case ValueType::DTLW: return isPlainDate(text);
    case ValueType::A:
    case ValueType::AS:
    case ValueType::XC:
    case ValueType::XS: return text.size() <= format.width;
    case ValueType::L:
    case ValueType::XA:
    case ValueType::XB:
    case ValueType::XW: {
        const InputChars usual = InputCharsOfType(format.type);
        return text.size() <= format.width &&
               std::ranges::all_of(text, [&](char c) { return usual.test(quint8(c)); });
    }
    default: return !isNumber(format.type) || isPlainlyWritten(format, text);
    }
}

int TextToValue(ValueFormat format, QByteArrayView text, char *value, const Calendar *calendar)
{
    const ValueTypeRow &row = valueTypeRow(format.type);
    // Kept apart from `text`, which is cleaned and cut below: the checks at the end must see all
    // that was typed, or the surplus would already be gone.
    const QByteArrayView typed = withoutTrailingBlanks(text);
    // Declared outside the block because `text` becomes a view of it and is read after the block.
    ShortText plain;
    if (calendar && (isNumber(format.type) || isIdentification(format.type))) {
        plain = withoutFiller(format, typed);
        text = plain;
    }
    if (row.sizeForWidth > 0) // of a text, what has a place in the value
        text = text.first(qMin<qsizetype>(text.size(), format.width));
    // Cutting can leave a blank at the end again: "ab cd" cut to 3 is "ab ", and the parser gets
    // "ab".
    int error = row.conversion.parse(format, withoutTrailingBlanks(text), value, calendar);
    // Without a calendar neither check runs. A doubt is folded into NotAllowed here; a caller that
    // wants to know which one it was asks doubtOf.
    if (error == ValueError::None && calendar &&
        (!isWhollyUsed(format, typed) || doubtOf(format, typed, *calendar)))
        error = ValueError::NotAllowed;
    // A parser may write before it refuses, as parseLogical does; clearing the whole value leaves
    // nothing half done.
    if (error != ValueError::None)
        std::fill_n(value, ValueSize(format.type, format.width), '\0');
    return error;
}

ShortText ValueToText(ValueFormat format, const char *value)
{
    ShortText text;
    valueTypeRow(format.type).conversion.format(format, value, text);
    text.truncate(format.width);
    return text;
}

int CheckTextOptions(ShortText &text, quint8 textOptions, int width)
{
    // Blanks at the end don't fill a field: "ab  " at width 4 counts as 2 and is TooShort under P,
    // and blanks alone are empty under NP.
    const qsizetype length = withoutTrailingBlanks(text).size();
    if (textOptions & TextOption::NP && length == 0)
        return ValueError::NotAllowed;
    if (textOptions & TextOption::P && length < width)
        return ValueError::TooShort;
    // WLD wins when both bits are set. The case changes only after the checks, so a refused text
    // is left as it was.
    if (textOptions & TextOption::WLD)
        UpperCaseShort(text.data(), text.size());
    else if (textOptions & TextOption::PLD)
        UpperCaseShort(text.data(), std::min(text.size(), 1));
    return ValueError::None;
}

int CheckSignOptions(QByteArrayView text, ValueFormat format, quint8 signOptions)
{
    if (signOptions == 0 || !isNumber(format.type) || format.type == ValueType::P)
        return ValueError::None;
    // Zeros, because an empty text leaves the buffer as it is: it then counts as 0, and NotZero
    // refuses it. The largest number type, EX, needs 10 of the 16 bytes.
    char value[16] = {};
    // What is no number is told by the conversion itself.
    if (TextToValue(format, text, value) != ValueError::None)
        return ValueError::None;
    const double number = numberOf(format.type, value);
    // Zero is settled before the signs, so NotPositive and NotNegative both let it pass.
    if (IsZeroValue(number))
        return signOptions & SignOption::NotZero ? ValueError::BadCheckDigit : ValueError::None;
    if (signOptions & SignOption::NotPositive && number > 0)
        return ValueError::Positive;
    if (signOptions & SignOption::NotNegative && number < 0)
        return ValueError::Negative;
    return ValueError::None;
}
