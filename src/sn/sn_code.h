// The five characters that say how a document in instalments is to be settled: "RW1K3" is the sale
// of real estate with interest at the rediscount rate, charged on all that is unpaid.
#pragma once

#include "rates/interest_kinds.h"

#include <QString>

/// Whose instalments they are. The numbers are digits of the code.
enum class DebtKind : quint8 {
    SN = 3, ///< the price of real estate that was sold
    ZO,     ///< a compensation that must be returned
    OA,     ///< a betterment levy
    KK      ///< a credit
};
QString debtKindCode(DebtKind kind);  ///< "SN"
QString debtKindTitle(DebtKind kind); ///< "SPRZEDAŻ NIERUCHOMOŚCI"
/// What the day is called from which the capital of a debt of real estate bears interest: "Data
/// sprzedaży ".
QString firstDayCaption(DebtKind kind);

struct SnCode {
    InterestKind capitalInterest = InterestKind::RW; ///< or UM
    /// Each instalment bears interest on itself; never in a sale.
    bool onInstalments = false;
    DebtKind kind = DebtKind::SN;

    /// What cannot be read is as above.
    static SnCode of(QStringView code);
    QString text() const;
    bool operator==(const SnCode &) const = default;
};
