// Bank account numbers: the check of an IBAN, value type IBAN, and the program user's own account.
#pragma once

#include "core/value_types.h"

#include <QByteArrayView>
#include <QString>

#include <span>

struct IbanCountry {
    char code[3];
    int length;
    bool lettersAllowed;
};
/// 32 countries; their numbers are counted from 1.
std::span<const IbanCountry> IbanCountryTable();
/// 1..32, or 0 for a code that is not in the table.
int ibanCountryIndex(QByteArrayView code);

bool Mod97Check(QByteArrayView digits);

enum class AccountCheckResult {
    Valid,
    WrongCheckDigits,
    WrongLength,
    WrongCharacter,
    UnknownCountry
};
struct AccountCheckAnswer {
    AccountCheckResult result = AccountCheckResult::Valid;
    int badPosition = 0; ///< of a character that is not allowed, counted from 1 without blanks
};
AccountCheckAnswer AccountCheck(QByteArrayView account);

/// Value type IBAN; 26 digits are a Polish account and get their country. Gives 0, or 20 + the
/// result of AccountCheck.
int parseIban(ValueFormat format, QByteArrayView text, char *value);
/// In groups of four; 26 digits as a Polish account number, 2 digits and then groups of four.
void formatIban(ValueFormat format, const char *value, ShortText &text);

/// The program user's bank account, as printed documents show it.
class _NR_IBAN
{
public:
    void SetAccount(const QString &holder, const QString &account, const QString &bic,
                    const QString &iban);

    QString GetHolder() const;
    /// In groups of four; with the flag after "IBAN ".
    QString GetIBAN(bool withPrefix = false) const;
    QString account() const { return account_; }
    QString bic() const { return bic_; }
    QString country() const { return country_; }

    /// 1..32, or 0.
    static int CountryIndex(const QString &code);

private:
    QString holder_;
    QString account_;
    QString bic_;
    QString iban_;
    QString country_;
};
