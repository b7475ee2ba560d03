// The 40 kinds of values that a field can have: how many bytes each takes in a record, which
// characters may be typed, how a text becomes the value and the value a text. Field sets, grids,
// panels, files and printouts all convert here, on Windows-1250 bytes.
#pragma once

#include "core/short_text.h"

#include <QChar>
#include <QtGlobal>

#include <bitset>
#include <optional>

class Calendar;

/// In the order of their numbers, which files and records hold.
enum class ValueType : quint8 {
    B,     ///< 0..255
    I,     ///< signed 16-bit number
    L,     ///< yes ("T") or no ("N")
    F,     ///< 6-byte real
    ZF,    ///< 6-byte real, shown as an amount: "1 234,50"
    A,     ///< letters, digits and "_"
    AS,    ///< letters, digits and blanks
    S,     ///< any text
    DT,    ///< PackedDate, "yyyy.mm.dd"
    KB,    ///< code of a letter D, P, R or W and 11 digits in groups of 6
    KK,    ///< 13 digits in groups 3-3-7
    TM,    ///< seconds, "hh:mm:ss"
    XA,    ///< code with a check character
    XB,    ///< code of digits
    D,     ///< double
    ZD,    ///< double, shown as an amount
    EX,    ///< 80-bit real
    LI,    ///< signed 32-bit number
    W,     ///< unsigned 16-bit number
    OP,    ///< one of a list of choices
    IX,    ///< letters and digits in groups 3-4-6-1
    U,     ///< any bytes
    XC,    ///< code of letters, digits and $ * + - /
    KW,    ///< as KK, letter X allowed
    IW,    ///< digits in groups 3-4-6-1, letter X allowed
    P,     ///< hundredths in 16 bits
    WN,    ///< text that is never converted
    XS,    ///< text of a fixed length
    XW,    ///< code of letters, digits and *
    KN,    ///< Polish bank account number, 26 digits
    NIP,   ///< Polish tax number
    IBAN,  ///< international bank account number
    PESEL, ///< Polish personal number
    DTW,   ///< PackedDate, "dd.mm.yyyy"
    WL,    ///< unsigned 32-bit number
    CPV,   ///< 9 digits in groups 8-1
    DTL,   ///< DateRec, "yyyy.mm.dd"
    NIPUE, ///< EU VAT number
    DTLW,  ///< DateRec, "dd.mm.yyyy"
    Text   ///< plain text; no definition can name it
};
constexpr int ValueTypeCount = int(ValueType::Text) + 1;

/// What both conversions need to know of a field.
struct ValueFormat {
    ValueType type = ValueType::Text;
    quint8 width = 0;
    quint8 decimals = 0;
};

/// The bits of a field's text options.
namespace TextOption
{
enum : quint8 {
    NP = 1,    ///< may not be empty
    P = 2,     ///< must be filled to its width
    PLD = 4,   ///< first letter upper case
    WLD = 8,   ///< all letters upper case
    NPT = 16,  ///< may not be empty in a row of a table
    NAKT = 64, ///< must not be updated
    NL = 128   ///< starts a new line in a panel
};
}

/// The bits of a field's sign options.
namespace SignOption
{
enum : quint8 {
    NotPositive = 1, ///< "N+"
    NotNegative = 2, ///< "N-"
    NotZero = 4,     ///< "N0"
    RowGap = 128     ///< the field's RowGap counts
};
}

/// What a refused text is told with; higher numbers of number types, dates and codes are positions.
namespace ValueError
{
enum : int {
    None = 0,
    NotAllowed = 1,
    TooShort = 2,
    BadMonth = 3,
    BadDay = 5,
    BadSerial = 7,
    BadCheckDigit = 11, ///< also: zero where "N0" forbids it
    Positive = 12,
    Negative = 13,
    BadIban = 20, ///< + the result of AccountCheck
    BadCheckCharacter = 25,
    YearInDoubt = 26,
    DecimalsInDoubt = 27
};
}

/// The letter code that definitions use; empty for plain text.
QByteArrayView valueTypeCode(ValueType type);
/// Without regard to case; Text for an unknown code.
ValueType valueTypeOfCode(QByteArrayView code);

/// Bytes that a value takes in a record.
int ValueSize(ValueType type, int width);

bool isNumber(ValueType type);
/// Words, which mean nothing to the program. All else is read: numbers, dates and codes.
bool isText(ValueType type);
constexpr bool isPackedDate(ValueType type)
{
    return type == ValueType::DT || type == ValueType::DTW;
}
constexpr bool isDateRec(ValueType type)
{
    return type == ValueType::DTL || type == ValueType::DTLW;
}

/// Characters that may be typed, by their Windows-1250 codes.
class InputChars : public std::bitset<256>
{
public:
    bool accepts(QChar c) const;
};
InputChars InputCharsOfType(ValueType type);
/// Takes "-" away where the sign options forbid negative values.
void DenyMinusInput(InputChars &chars, quint8 signOptions);

/// Converts a text into the `ValueSize` bytes at `value`. Gives 0 when accepted, else a number of
/// ValueError or the position, counted from 1, of the first character that cannot be used; the
/// value is then all zeros. An empty text leaves numbers as they were: clear the value first.
///
/// What people type is read with a calendar, what a file holds without one. Only the former may
/// depend on today ("x", "r+1", a day without a month), and only the former can be in doubt.
int TextToValue(ValueFormat format, QByteArrayView text, char *value,
                const Calendar *calendar = nullptr);

/// YearInDoubt for "15.03.24", which is a day of March 2024 as well as of 2015; DecimalsInDoubt for
/// the amount "2.500", which is two and a half as well as two thousand five hundred; 0 for a text
/// that means one thing only. Nobody can know which is meant, so both are refused where they are
/// typed.
int doubtOf(ValueFormat format, QByteArrayView text, const Calendar &calendar);

ShortText ValueToText(ValueFormat format, const char *value);

/// Checks NP and P and changes the letter case as PLD and WLD say; 0, 1 or 2.
int CheckTextOptions(ShortText &text, quint8 textOptions, int width);
/// 0, 11, 12 or 13.
int CheckSignOptions(QByteArrayView text, ValueFormat format, quint8 signOptions);

/// The number that a value stands for, whatever its number type; 0 for other types.
double numberOf(ValueType type, const char *value);
/// Stores a number, rounded to the decimals of its format, as the value of any number type; false,
/// and all zeros, when the type cannot hold it.
bool NumberToValue(ValueFormat format, double number, char *value);
