// A settled debt in instalments, as its calculator hands it to the printouts: what was settled, and
// what only the calculator knows of how.
#pragma once

#include "sn/instalment_settlement.h"
#include "sn/sn_code.h"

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
    QString rates;                      ///< title of the table of the interest on the capital
    bool hasUsersRates = false;         ///< that table is the user's own
    QString arrears;                    ///< as the calculator tells them in a line

    /// The program, and how it calculated.
    QStringList notes(const TPLOAG &program) const;
    QString debtorLine() const;
};

/// "ods.US,ods.KAP,KAP"
QString allocationOf(const InstalmentRules &rules);
