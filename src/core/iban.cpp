#include "core/iban.h"

#include "core/polish_letters.h"

#include <algorithm>
#include <array>

namespace
{

constexpr IbanCountry countries[] = {
    {"AD", 24, true}, {"AT", 20, true}, {"BE", 16, true}, {"CH", 21, true}, {"CY", 28, true},
    {"CZ", 24, true}, {"DE", 22, true}, {"DK", 18, true}, {"EE", 20, true}, {"ES", 24, true},
    {"FI", 18, true}, {"FR", 27, true}, {"GB", 22, true}, {"GI", 23, true}, {"GR", 27, true},
    {"HU", 28, true}, {"IE", 22, true}, {"IS", 26, true}, {"IT", 27, true}, {"LT", 20, true},
    {"LU", 20, true}, {"LV", 21, true}, {"NL", 18, true}, {"NO", 15, true}, {"PL", 28, false},
    {"PT", 25, true}, {"SE", 24, true}, {"SI", 19, true}, {"SK", 24, true}, {"RO", 24, true},
    {"MT", 31, true}, {"BG", 22, true},
};
static_assert(std::size(countries) == 32);

constexpr int ibanSize = 34;

ShortText capitalsWithoutBlanks(QByteArrayView text)
{
    ShortText result;
    for (const char c : text)
        if (c != ' ')
            result.append(char(Polish::toUpper(c)));
    return result;
}

bool isCapital(char c)
{
    return c >= 'A' && c <= 'Z';
}

/// Without its country.
bool isPolishAccount(QByteArrayView account)
{
    return account.size() == 26 && std::ranges::all_of(account, Polish::isDigit);
}

} // namespace

std::span<const IbanCountry> IbanCountryTable()
{
    return countries;
}

int ibanCountryIndex(QByteArrayView code)
{
    const auto found = std::ranges::find_if(countries, [&](const IbanCountry &country) {
        return code == QByteArrayView(country.code);
    });
    return found == std::end(countries) ? 0 : int(found - countries) + 1;
}

bool Mod97Check(QByteArrayView digits)
{
    int remainder = 0;
    for (const char digit : digits)
        remainder = (remainder * 10 + digit - '0') % 97;
    return remainder == 1;
}

AccountCheckAnswer AccountCheck(QByteArrayView account)
{
    const ShortText plain = capitalsWithoutBlanks(account);
    const QByteArrayView text = plain;
    if (text.isEmpty())
        return {};
    const int index = text.size() < 3 ? 0 : ibanCountryIndex(text.first(2));
    if (index == 0)
        return {AccountCheckResult::UnknownCountry};
    const IbanCountry &country = countries[index - 1];
    if (text.size() != country.length)
        return {AccountCheckResult::WrongLength};

    for (int i = 2; i < text.size(); ++i)
        if (!Polish::isDigit(text[i]) && !(country.lettersAllowed && isCapital(text[i])))
            return {AccountCheckResult::WrongCharacter, i + 1};

    // The country and its check digits are counted last, a letter as two digits, A = 10 to Z = 35.
    ShortText digits;
    for (int i = 0; i < text.size(); ++i) {
        const char c = text[(i + 4) % text.size()];
        if (isCapital(c)) {
            digits.append(char('1' + (c - 'A') / 10));
            digits.append(char('0' + (c - 'A') % 10));
        } else {
            digits.append(c);
        }
    }
    return {Mod97Check(digits) ? AccountCheckResult::Valid : AccountCheckResult::WrongCheckDigits};
}

int parseIban(ValueFormat, QByteArrayView text, char *value)
{
    std::fill_n(value, ibanSize, '\0');
    const ShortText account = capitalsWithoutBlanks(text);
    ShortText iban;
    if (!account.view().isEmpty() && Polish::isDigit(account.view().front())) // as letters show it
        iban.append("PL");
    iban.append(account);
    const AccountCheckResult result = AccountCheck(iban).result;
    if (result != AccountCheckResult::Valid)
        return ValueError::BadIban + int(result);
    std::ranges::copy(iban.view(), value);
    return ValueError::None;
}

void formatIban(ValueFormat, const char *value, ShortText &text)
{
    const QByteArrayView account(value, qstrnlen(value, ibanSize));
    const int firstGroup = isPolishAccount(account) ? 2 : 4;
    for (int i = 0; i < account.size(); ++i) {
        if (i > 0 && (i - firstGroup) % 4 == 0)
            text.append(' ');
        text.append(account[i]);
    }
}

/// As value type IBAN shows it; empty when it is refused.
static QString inGroups(const QString &iban)
{
    char value[ibanSize];
    parseIban({}, iban.toLatin1(), value);
    ShortText text;
    formatIban({}, value, text);
    return QString::fromLatin1(text.view());
}

void _NR_IBAN::SetAccount(const QString &holder, const QString &account, const QString &bic,
                          const QString &iban)
{
    holder_ = holder.left(40);
    account_ = UpperCaseLong(account).trimmed().left(42);
    bic_ = bic.left(11);

    QString found = iban.left(42);
    if (AccountCheck(found.toLatin1()).result != AccountCheckResult::Valid) {
        found.clear();
        if (account_.size() > 2) {
            const bool isPolish =
                std::ranges::all_of(account_.first(2).toLatin1(), Polish::isDigit);
            found = isPolish ? QStringLiteral("PL") + account_ : account_;
        }
    }
    iban_ = inGroups(found);
    country_ = iban_.left(2);
    if (!country_.isEmpty() && account_.startsWith(country_))
        account_ = account_.mid(2).trimmed();
}

QString _NR_IBAN::GetHolder() const
{
    return holder_.trimmed();
}

QString _NR_IBAN::GetIBAN(bool withPrefix) const
{
    return withPrefix ? QStringLiteral("IBAN ") + iban_ : iban_;
}

int _NR_IBAN::CountryIndex(const QString &code)
{
    return ibanCountryIndex(code.toLatin1());
}
