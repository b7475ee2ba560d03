// A settled debt in instalments, as it is handed to the printouts: what was settled, and how.
#pragma once

#include "sn/debt_terms.h"

#include <QStringList>

class _Plt;
class TPLOAG;
struct TParametryAP;

struct InstalmentDebt {
    const InstalmentSettlement &settlement;
    const _Plt &debtor;
    DebtKind kind = DebtKind::SN;
    bool interestOnInstalments = false; ///< on the capital; otherwise on all that is unpaid
    QString allocation;                 ///< the order in which payments cover the debt
    InterestKind capitalInterest = InterestKind::RW;

    /// Interest on the capital is charged by the table of discount rates.
    bool hasDiscountRates() const
    {
        return kind != DebtKind::KK && capitalInterest == InterestKind::RW;
    }
    /// What they are called, with the rate if it was agreed.
    QString capitalRates() const;
    /// The program, and how it calculated.
    QStringList notes(const TPLOAG &program) const;
    QString debtorLine() const; ///< empty when nobody has typed him
    /// Whose debt it is, above the later pages.
    QString pageTitle() const;
};

/// As the document's calculation code says.
InstalmentDebt debtOf(const InstalmentSettlement &settlement, const _Plt &debtor,
                      DebtFields fields);

/// "Zaległości: 1 200,00 zł", what they are made of, and what was overpaid; they are read as one
/// line. `sums` are those of all instalments.
QStringList overdueTexts(const InstalmentResult &sums, double overpaid);

/// "ods.US,ods.KAP,KAP"
QString allocationOf(const InstalmentRules &rules);
