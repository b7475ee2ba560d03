#include "core/number_text.h"

#include "core/money.h"
#include "core/polish_letters.h"
#include "core/real10.h"
#include "core/real6.h"
#include "core/value_table.h"

#include <QtEndian>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

namespace
{

/// Those that a double holds exactly.
constexpr double powersOfTen[] = {1e0,  1e1,  1e2,  1e3,  1e4,  1e5,  1e6,  1e7,
                                  1e8,  1e9,  1e10, 1e11, 1e12, 1e13, 1e14, 1e15,
                                  1e16, 1e17, 1e18, 1e19, 1e20, 1e21, 1e22};

/// Numbers of that many digits lie below it.
double limitOfDigits(int digits)
{
    return digits >= 0 && digits < int(std::size(powersOfTen)) ? powersOfTen[digits]
                                                               : std::pow(10.0, digits);
}

// --- Whole numbers

void writeWhole(ValueType type, qint64 number, char *value)
{
    switch (type) {
    case ValueType::B: value[0] = char(number); break;
    case ValueType::I:
    case ValueType::W:
    case ValueType::P: qToLittleEndian(quint16(number), value); break;
    default: qToLittleEndian(quint32(number), value);
    }
}

qint64 readWhole(ValueType type, const char *value)
{
    switch (type) {
    case ValueType::B: return quint8(value[0]);
    case ValueType::I:
    case ValueType::P: return qFromLittleEndian<qint16>(value);
    case ValueType::W: return qFromLittleEndian<quint16>(value);
    case ValueType::WL: return qFromLittleEndian<quint32>(value);
    default: return qFromLittleEndian<qint32>(value);
    }
}

/// False when the type cannot hold the number.
bool storeWhole(ValueType type, qint64 number, char *value)
{
    writeWhole(type, number, value);
    return readWhole(type, value) == number;
}

// --- Reals

/// Whole hundredths, halves to the even one. Rounding to a millionth of them first makes a half of
/// what is one but for the way in which a double holds it.
double hundredths(double number)
{
    return std::nearbyint(std::nearbyint(number * 1e8) / 1e6);
}

/// False when the type cannot hold the number.
bool storeReal(ValueType type, double number, char *value)
{
    constexpr double mostHundredths = 32000;
    switch (type) {
    case ValueType::F:
    case ValueType::ZF: writeReal6(number, value); return std::abs(number) < 0x1p127;
    case ValueType::EX: writeReal10(number, value); return true;
    case ValueType::P: {
        const double count = hundredths(number);
        return std::abs(count) <= mostHundredths && storeWhole(type, qint64(count), value);
    }
    default: qToLittleEndian(std::bit_cast<quint64>(number), value); return true;
    }
}

/// A number as typed, when the field can show it: the sign and the point need a place in the width
/// as well, there is always a digit before the point, and what is rounded to 100 counts as 100.
int storeWithinWidth(ValueFormat format, double number, char *value)
{
    const int point = format.decimals > 0;
    const int digits = format.width - format.decimals - point - (number < 0);
    const double shown = std::abs(number) + roundingBias / limitOfDigits(format.decimals);
    const bool fits = digits > 0 && shown < limitOfDigits(digits);
    return fits && storeReal(format.type, number, value) ? ValueError::None
                                                         : ValueError::NotAllowed;
}

/// An amount as it is mostly written: digits, blanks, one "," or ".". The result is exact, because
/// a double holds both the digits and the power of ten.
std::optional<double> usualAmount(QByteArrayView text)
{
    constexpr int exactDigits = 15;
    qint64 number = 0;
    int digits = 0;
    int decimals = 0;
    bool point = false;
    bool negative = false;
    for (const char c : text) {
        if (c >= '0' && c <= '9') {
            if (++digits > exactDigits)
                return {};
            number = 10 * number + (c - '0');
            decimals += point;
        } else if ((c == ',' || c == '.') && !point) {
            point = true;
        } else if (c == '-' && digits == 0 && !point && !negative) {
            negative = true;
        } else if (c != ' ') {
            return {};
        }
    }
    if (digits == 0)
        return {};
    return double(negative ? -number : number) / powersOfTen[decimals];
}

/// The text without blanks and the points between thousands, its decimal comma as a point,
/// right-aligned to the length that it had. A point elsewhere before the comma stays, and makes the
/// number unreadable: it may be a date that ran into an amount.
ShortText withoutGroups(QByteArrayView text)
{
    ShortText plain;
    plain.append(int(text.size()), ' ');
    char *place = plain.data() + plain.size();
    bool hasComma = false;
    int digits = 0; // since the last comma or point
    for (auto c = text.rbegin(); c != text.rend(); ++c) {
        if (*c == ' ')
            continue;
        const bool isGroup = *c == '.' && hasComma && digits == 3;
        digits = Polish::isDigit(*c) ? digits + 1 : 0;
        if (isGroup)
            continue;
        hasComma |= *c == ',';
        *--place = *c == ',' ? '.' : *c;
    }
    if (plain.view().endsWith(".-"))
        plain.data()[plain.size() - 1] = '0';
    return plain;
}

struct ReadNumber {
    double number = 0;
    int error = ValueError::None; ///< the position of the first character that cannot be used
};

/// A sign, digits with at most one point, an exponent.
ReadNumber readNumber(QByteArrayView text)
{
    const char *end = text.data() + text.size();
    const char *place = std::find_if(text.data(), end, [](char c) { return c != ' '; });
    const bool negative = place != end && *place == '-';
    if (negative || (place != end && *place == '+'))
        ++place;

    double number = 0;
    const char *stop = place;
    // The library would also take "inf" and "nan".
    if (place != end && (Polish::isDigit(*place) || *place == '.')) {
        const auto result = std::from_chars(place, end, number);
        stop = result.ptr;
        if (result.ec == std::errc::result_out_of_range) // by the exponent, which has the only sign
            number = std::find(place, end, '-') != end ? 0 : HUGE_VAL;
    }
    if (stop == place || stop != end)
        return {0, int(stop - text.data()) + 1};
    return {negative ? 0 - number : number};
}

/// The size of a number, rounded to a count of decimals.
struct Rounded {
    quint64 whole;
    quint64 units; ///< of the last decimal
};
constexpr double mostWhole = 1e18;
constexpr int mostDecimals = 18;

/// Every decimal is rounded as money is, never as the library rounds.
Rounded roundSize(double size, int decimals)
{
    const double unitsInOne = powersOfTen[decimals];
    const auto whole = quint64(size);
    const auto units = quint64((size - double(whole)) * unitsInOne + roundingBias);
    return units < quint64(unitsInOne) ? Rounded{whole, units} : Rounded{whole + 1, 0};
}

/// The double nearest to the rounded number.
double rounded(double number, int decimals)
{
    if (decimals > mostDecimals)
        return number;
    const auto [whole, units] = roundSize(std::abs(number), decimals);
    const double unitsInOne = powersOfTen[decimals];
    return std::copysign((double(whole) * unitsInOne + double(units)) / unitsInOne, number) + 0.0;
}

/// A number with a fixed count of decimals, as "-1234.50".
class FixedPoint
{
public:
    FixedPoint(double number, int decimals)
    {
        if (std::abs(number) < mostWhole && decimals <= mostDecimals)
            write(number, decimals);
        else if (std::isfinite(number))
            writeLarge(number, decimals);
    }
    /// Empty for what is no number, or longer than any field.
    QByteArrayView view() const { return {begin_, end_}; }

private:
    void write(double number, int decimals)
    {
        auto [whole, units] = roundSize(std::abs(number), decimals);
        const bool negative = number < 0 && (whole > 0 || units > 0);

        begin_ = end_ = room_ + sizeof room_;
        if (decimals > 0) {
            for (int i = 0; i < decimals; ++i, units /= 10)
                *--begin_ = char('0' + units % 10);
            *--begin_ = '.';
        }
        do {
            *--begin_ = char('0' + whole % 10);
            whole /= 10;
        } while (whole > 0);
        if (negative)
            *--begin_ = '-';
    }

    void writeLarge(double number, int decimals)
    {
        const auto result =
            std::to_chars(room_, room_ + sizeof room_, number, std::chars_format::fixed, decimals);
        begin_ = room_;
        end_ = result.ec == std::errc() ? result.ptr : room_;
    }

    char room_[ShortText::capacity];
    char *begin_ = room_;
    char *end_ = room_;
};

/// Question marks where there is no number, or no room for it: cut short, it would be another one.
void appendRightAligned(QByteArrayView number, int width, ShortText &text)
{
    if (number.isEmpty() || number.size() > width) {
        text.append(width, '?');
        return;
    }
    text.append(width - int(number.size()), ' ');
    text.append(number);
}

/// The digits with a blank between thousands.
void appendGrouped(QByteArrayView digits, ShortText &text)
{
    for (qsizetype left = digits.size(); left > 0; --left) {
        text.append(digits[digits.size() - left]);
        if (left > 1 && left % 3 == 1)
            text.append(' ');
    }
}

} // namespace

double wholeNumberOf(ValueType type, const char *value)
{
    return double(readWhole(type, value));
}

double realOf(ValueType type, const char *value)
{
    switch (type) {
    case ValueType::F:
    case ValueType::ZF: return readReal6(value);
    case ValueType::EX: return readReal10(value);
    default: return std::bit_cast<double>(qFromLittleEndian<quint64>(value));
    }
}

double hundredthsOf(ValueType type, const char *value)
{
    return double(readWhole(type, value)) / 100;
}

bool storeNumber(ValueFormat format, double number, char *value)
{
    if (!(std::abs(number) < mostWhole))
        return false;
    switch (format.type) {
    case ValueType::B:
    case ValueType::I:
    case ValueType::LI:
    case ValueType::W:
    case ValueType::WL: return storeWhole(format.type, qint64(rounded(number, 0)), value);
    default: return storeReal(format.type, rounded(number, format.decimals), value);
    }
}

int parseWholeNumber(ValueFormat format, QByteArrayView text, char *value)
{
    if (text.isEmpty())
        return ValueError::None;
    const char *start = text.data();
    const char *end = start + text.size();
    while (*start == ' ')
        ++start;
    if (*start == '+' && end - start > 1 && start[1] != '-')
        ++start;
    qint64 number = 0;
    const auto [stop, error] = std::from_chars(start, end, number);
    if (error == std::errc::invalid_argument || stop != end)
        return int(stop - text.data()) + 1;
    if (error == std::errc::result_out_of_range ||
        std::abs(double(number)) >= limitOfDigits(format.width - (number < 0)) ||
        !storeWhole(format.type, number, value))
        return ValueError::NotAllowed;
    return ValueError::None;
}

void formatWholeNumber(ValueFormat format, const char *value, ShortText &text)
{
    char room[20];
    const auto result = std::to_chars(room, room + sizeof room, readWhole(format.type, value));
    appendRightAligned({room, result.ptr}, format.width, text);
}

int parseAmount(ValueFormat format, QByteArrayView text, char *value)
{
    if (text.isEmpty())
        return ValueError::None;
    if (const auto amount = usualAmount(text))
        return storeWithinWidth(format, *amount, value);
    if (text.size() > ShortText::capacity)
        return ValueError::NotAllowed;
    const auto [number, error] = readNumber(withoutGroups(text));
    return error ? error : storeWithinWidth(format, number, value);
}

/// What stands behind the last "," or "."; without such a mark nothing does.
static QByteArrayView decimalsOf(QByteArrayView text)
{
    const qsizetype mark = std::max(text.lastIndexOf(','), text.lastIndexOf('.'));
    return mark < 0 ? QByteArrayView() : text.sliced(mark + 1);
}

static bool hasMoreDecimals(ValueFormat format, QByteArrayView text)
{
    const QByteArrayView decimals = decimalsOf(text);
    return decimals.size() > format.decimals &&
           std::ranges::any_of(decimals.sliced(format.decimals),
                               [](char c) { return c >= '1' && c <= '9'; });
}

bool areDecimalsInDoubt(ValueFormat format, QByteArrayView text)
{
    constexpr int group = 3;
    constexpr int ofGrosze = 2;
    if (format.decimals == ofGrosze && hasMoreDecimals(format, text))
        return true;
    if (format.decimals >= group || text.size() <= group)
        return false;
    const char mark = text[text.size() - group - 1];
    return (mark == ',' || mark == '.') && std::ranges::all_of(text.last(group), Polish::isDigit);
}

ShortText withoutBlanks(QByteArrayView text)
{
    ShortText rest;
    for (const char c : text)
        if (c != ' ')
            rest.append(c);
    return rest;
}

ShortText withoutFiller(ValueFormat format, QByteArrayView text)
{
    const bool isWhole = valueTypeRow(format.type).conversion.number == wholeNumberOf;
    const QByteArrayView decimals = decimalsOf(text);
    if (isWhole && !decimals.isEmpty() &&
        std::ranges::all_of(decimals, [](char c) { return c == '0'; }))
        text.chop(decimals.size() + 1);
    return withoutBlanks(text);
}

bool isPlainlyWritten(ValueFormat format, QByteArrayView text)
{
    text = text.trimmed();
    if (std::ranges::any_of(text, Polish::isLatinLetter) || hasMoreDecimals(format, text))
        return false;
    if (text.startsWith('-') || text.startsWith('+'))
        text = text.sliced(1).trimmed();
    constexpr qsizetype group = 3;
    const auto endOfDigits =
        std::ranges::find_if(text, [](char c) { return c == ',' || c == '.'; });
    QByteArrayView whole = text.first(endOfDigits - text.begin());
    if (text.sliced(whole.size()).contains(' ') || (whole.contains(' ') && whole.startsWith('0')))
        return false;
    while (whole.contains(' ')) {
        const qsizetype blank = whole.lastIndexOf(' ');
        if (whole.size() - blank - 1 != group || blank == 0)
            return false;
        whole = whole.first(blank);
        if (!whole.contains(' ') && whole.size() > group)
            return false;
    }
    return true;
}

int parsePlainReal(ValueFormat format, QByteArrayView text, char *value)
{
    if (text.isEmpty())
        return ValueError::None;
    const auto [number, error] = readNumber(text);
    return error ? error : storeWithinWidth(format, number, value);
}

void formatReal(ValueFormat format, const char *value, ShortText &text)
{
    const FixedPoint fixed(realOf(format.type, value), format.decimals);
    appendRightAligned(fixed.view(), format.width, text);
}

void formatAmount(ValueFormat format, const char *value, ShortText &text)
{
    double amount = realOf(format.type, value);
    constexpr double leastShown = 0.001; // what is nearer to nothing has no sign
    if (format.type == ValueType::ZD && std::abs(amount) < leastShown)
        amount = 0;
    const FixedPoint fixed(amount, format.decimals);
    QByteArrayView whole = fixed.view();
    if (whole.isEmpty() || whole.size() > format.width) {
        text.append(format.width, '?');
        return;
    }
    QByteArrayView decimals = whole.last(format.decimals);
    whole.chop(format.decimals + (format.decimals > 0));
    const bool negative = whole.startsWith('-');
    whole = whole.sliced(negative);

    qsizetype room = format.width - negative - whole.size();
    if (!decimals.isEmpty()) {
        // Whole złote end in ",00", whatever the decimals.
        if (room > 2 && std::ranges::all_of(decimals, [](char c) { return c == '0'; }))
            decimals = "00";
        room -= decimals.size() + 1;
    }
    // Where the blanks between thousands don't fit, the amount stands without them.
    const qsizetype blanks = (whole.size() - 1) / 3;
    const bool grouped = room >= blanks;

    text.append(int(room - (grouped ? blanks : 0)), ' ');
    if (negative)
        text.append('-');
    if (grouped)
        appendGrouped(whole, text);
    else
        text.append(whole);
    if (!decimals.isEmpty()) {
        text.append(',');
        text.append(decimals);
    }
}

void formatHundredths(ValueFormat format, const char *value, ShortText &text)
{
    const FixedPoint fixed(hundredthsOf(format.type, value), format.decimals);
    appendRightAligned(fixed.view(), format.width, text);
}
