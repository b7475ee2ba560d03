#include "core/checked_code.h"

#include "core/polish_letters.h"

#include <algorithm>

namespace
{

bool isLetterOrDigit(char c)
{
    return Polish::isDigit(c) || Polish::isLatinLetter(c);
}

/// Every other digit from the right is doubled, and the digits of all results are summed. A letter
/// counts as two digits, A = 10 to Z = 35.
char checkCharacter(QByteArrayView code)
{
    int sum = 0;
    bool doubled = true;
    const auto addDigit = [&](int digit) {
        const int result = doubled ? 2 * digit : digit;
        sum += result / 10 + result % 10;
        doubled = !doubled;
    };
    for (auto c = code.rbegin(); c != code.rend(); ++c) {
        if (Polish::isDigit(*c)) {
            addDigit(*c - '0');
        } else {
            const int number = Polish::toUpper(*c) - 'A' + 10;
            addDigit(number % 10);
            addDigit(number / 10);
        }
    }
    return char('0' + (10 - sum % 10) % 10);
}

} // namespace

int parseCheckedCode(ValueFormat format, QByteArrayView text, char *value)
{
    const int width = format.width;
    std::fill_n(value, width, '\0');
    if (text.isEmpty())
        return ValueError::None;

    char expected = '0';
    if (Polish::isDigit(text.front())) {
        std::fill_n(value, width, '0');
    } else if (Polish::isLatinLetter(text.front())) {
        const QByteArrayView code = text.first(qMin<qsizetype>(text.size(), width - 1));
        const bool isCode = std::ranges::all_of(code, isLetterOrDigit);
        if (isCode && text.size() == width - 1)
            return width - 1;
        if (!isCode || text.size() < width)
            return ValueError::BadCheckCharacter;
        expected = checkCharacter(code);
    } else {
        return ValueError::NotAllowed;
    }
    std::ranges::copy(text, value);

    char &check = value[width - 1];
    if (check != expected && check != 'X' && check != 'x') {
        std::fill_n(value, width, '\0');
        return ValueError::BadCheckCharacter;
    }
    check = expected;
    return ValueError::None;
}
