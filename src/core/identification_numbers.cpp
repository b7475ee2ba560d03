#include "core/identification_numbers.h"

#include "core/polish_letters.h"

#include <QDate>

#include <algorithm>
#include <array>
#include <span>

namespace
{

constexpr int nipSize = 11;
constexpr int vatNumberSize = 16;
constexpr int peselSize = 12;

/// The text without blanks around it, in capitals. What is longer than any number is refused
/// anyway.
ShortText plain(QByteArrayView text)
{
    ShortText result;
    for (const char c : text.trimmed())
        result.append(char(Polish::toUpper(c)));
    return result;
}

bool areDigits(QByteArrayView text)
{
    return !text.isEmpty() && std::ranges::all_of(text, Polish::isDigit);
}

int weightedSum(QByteArrayView digits, std::span<const int> weights)
{
    int sum = 0;
    for (size_t i = 0; i < weights.size(); ++i)
        sum += weights[i] * (digits[i] - '0');
    return sum;
}

} // namespace

/// Where the dashes stand in each of the three layouts, counted from 1.
static constexpr std::array<int, 3> nipLayouts[] = {{}, {4, 8, 11}, {4, 7, 10}};

int parseNip(ValueFormat, QByteArrayView text, char *value)
{
    std::fill_n(value, nipSize, '\0');
    const ShortText number = plain(text);
    text = number;
    if (text.startsWith("N-") || text.startsWith("PL"))
        text = text.sliced(2);
    if (text.isEmpty())
        return ValueError::None;

    std::array<int, 3> dashes = {};
    size_t dashCount = 0;
    ShortText digits;
    for (int i = 0; i < text.size(); ++i) {
        if (text[i] != '-')
            digits.append(text[i]);
        else if (dashCount < dashes.size())
            dashes[dashCount++] = i + 1;
        else
            return ValueError::NotAllowed;
    }
    const auto layout = std::ranges::find(nipLayouts, dashes);
    if (layout == std::end(nipLayouts))
        return ValueError::NotAllowed;

    if (digits.size() != 10 || !areDigits(digits))
        return ValueError::BadCheckDigit;
    const int sum = weightedSum(digits, std::array{6, 5, 7, 2, 3, 4, 5, 6, 7});
    if (sum == 0 || sum % 11 % 10 != digits.view().back() - '0')
        return ValueError::BadCheckDigit;

    std::ranges::copy(digits.view(), value);
    value[nipSize - 1] = char(layout - nipLayouts);
    return ValueError::None;
}

void formatNip(ValueFormat, const char *value, ShortText &text)
{
    const int layout = qBound(0, int(value[nipSize - 1]), 2);
    for (const char digit : QByteArrayView(value, qstrnlen(value, nipSize - 1))) {
        if (std::ranges::count(nipLayouts[layout], text.size() + 1))
            text.append('-');
        text.append(digit);
    }
}

namespace
{

struct VatRule {
    char country[3];
    /// One pattern for each length. "#" a digit, "@" a letter, "&" either, "%" either but I and O,
    /// "~" either or * or +; other characters stand for themselves.
    const char *patterns;
};

constexpr VatRule vatRules[] = {
    {"AT", "U########"},
    {"BE", "######### 0#########"},
    {"BG", "######### ##########"},
    {"CY", "########@"},
    {"CZ", "######## ######### ##########"},
    {"DE", "#########"},
    {"DK", "########"},
    {"EE", "#########"},
    {"EL", "#########"},
    {"ES", "@#######& &#######@"},
    {"FI", "########"},
    {"FR", "%%#########"},
    {"GB", "### ######### ############"},
    {"GD", "### ######### ############"},
    {"HA", "### ######### ############"},
    {"HU", "########"},
    {"IE", "#~#####@"},
    {"IT", "###########"},
    {"LT", "######### ############"},
    {"LU", "########"},
    {"LV", "###########"},
    {"MT", "########"},
    {"NL", "#########B##"},
    {"PT", "#########"},
    {"RO", "## ### #### ##### ###### ####### ######## ######### ##########"},
    {"SE", "############"},
    {"SI", "########"},
    {"SK", "##########"},
};

bool matches(char c, char pattern)
{
    const bool digit = Polish::isDigit(c);
    const bool letter = Polish::isLatinLetter(c);
    switch (pattern) {
    case '#': return digit;
    case '@': return letter;
    case '&': return digit || letter;
    case '%': return digit || (letter && c != 'I' && c != 'O');
    case '~': return digit || letter || c == '*' || c == '+';
    default: return c == pattern;
    }
}

bool matchesOne(QByteArrayView number, QByteArrayView patterns)
{
    while (!patterns.isEmpty()) {
        const qsizetype blank = patterns.indexOf(' ');
        const QByteArrayView pattern = blank < 0 ? patterns : patterns.first(blank);
        if (std::ranges::equal(number, pattern, matches))
            return true;
        patterns = blank < 0 ? QByteArrayView() : patterns.sliced(blank + 1);
    }
    return false;
}

} // namespace

int parseVatNumber(ValueFormat format, QByteArrayView text, char *value)
{
    std::fill_n(value, vatNumberSize, '\0');
    const ShortText number = plain(text);
    text = number;
    if (text.isEmpty())
        return ValueError::None;

    const QByteArrayView prefix = text.first(qMin<qsizetype>(text.size(), 2));
    if (prefix == "PL" || areDigits(prefix)) {
        char nip[nipSize];
        if (text == prefix || parseNip(format, text, nip) != ValueError::None)
            return ValueError::BadCheckDigit;
        std::ranges::copy(QByteArrayView("PL"), value);
        std::copy_n(nip, 10, value + 2);
        return ValueError::None;
    }
    const auto rule = std::ranges::find_if(
        vatRules, [&](const VatRule &r) { return prefix == QByteArrayView(r.country); });
    if (rule == std::end(vatRules) || !matchesOne(text.sliced(2), rule->patterns))
        return ValueError::BadCheckDigit;
    std::ranges::copy(text, value);
    return ValueError::None;
}

void formatVatNumber(ValueFormat, const char *value, ShortText &text)
{
    text.append(QByteArrayView(value, qstrnlen(value, vatNumberSize)));
}

namespace
{

int twoDigits(QByteArrayView text, int position)
{
    return (text[position] - '0') * 10 + text[position + 1] - '0';
}

/// A month is written plus 20 for each of these centuries after the first.
struct Century {
    int firstYear;
    char digit; ///< in the value
};
constexpr Century centuries[] = {{1900, '1'}, {2000, '2'}, {2100, '3'}, {2200, '4'}, {1800, '0'}};

/// What is there of the year, the month and the day must be a date.
int checkBirthDate(QByteArrayView text)
{
    if (text.size() < 2 || !areDigits(text.first(2)))
        return ValueError::NotAllowed;
    if (text.size() < 4)
        return ValueError::TooShort;
    if (!areDigits(text.sliced(2, 2)))
        return ValueError::BadMonth;
    const int month = twoDigits(text, 2) % 20;
    if (month < 1 || month > 12)
        return ValueError::BadMonth;

    const QByteArrayView day = text.sliced(4, qMin<qsizetype>(text.size() - 4, 2));
    if (day.isEmpty())
        return ValueError::None;
    if (!areDigits(day))
        return ValueError::BadDay;
    if (day.size() == 1)
        return month == 2 && day.front() > '2' ? ValueError::BadDay : ValueError::None;
    const int year = centuries[twoDigits(text, 2) / 20].firstYear + twoDigits(text, 0);
    return QDate::isValid(year, month, twoDigits(day, 0)) ? ValueError::None : ValueError::BadDay;
}

int checkSerial(QByteArrayView text)
{
    if (text.size() <= 6)
        return ValueError::None;
    const QByteArrayView serial = text.sliced(6, qMin<qsizetype>(text.size() - 6, 4));
    return areDigits(serial) && std::ranges::any_of(serial, [](char c) { return c != '0'; })
               ? ValueError::None
               : ValueError::BadSerial;
}

} // namespace

int parsePesel(ValueFormat, QByteArrayView text, char *value)
{
    std::fill_n(value, peselSize, '\0');
    if (text.isEmpty())
        return ValueError::None;
    if (const int error = checkBirthDate(text))
        return error;
    if (const int error = checkSerial(text))
        return error;

    if (text.size() >= 10) {
        const int sum = weightedSum(text, std::array{1, 3, 7, 9, 1, 3, 7, 9, 1, 3});
        const char expected = char('0' + (10 - sum % 10) % 10);
        const char given = text.size() == 11 ? text.back() : '\0';
        if (given != expected && given != 'X' && given != 'x')
            return ValueError::BadCheckDigit;
        value[peselSize - 1] = expected;
        text = text.first(10);
    }
    value[0] = centuries[twoDigits(text, 2) / 20].digit;
    std::ranges::copy(text, value + 1);
    return ValueError::None;
}

void formatPesel(ValueFormat, const char *value, ShortText &text)
{
    for (const char c : QByteArrayView(value + 1, peselSize - 1))
        text.append(c == '\0' ? ' ' : c);
}

DateRec BirthDateOfPesel(QStringView pesel)
{
    char value[peselSize];
    const QByteArray digits = pesel.toLatin1();
    if (digits.size() != 11 || !areDigits(digits) || parsePesel({}, digits, value) != 0)
        return 0;
    const int month = twoDigits(digits, 2);
    return SetDateRec(centuries[month / 20].firstYear + twoDigits(digits, 0), month % 20,
                      twoDigits(digits, 4));
}
