#include "sn/debt_terms.h"

#include "sn/credit_code.h"

DebtTerms termsOf(const QString &calculationCode, DebtFields fields)
{
    if (fields == DebtFields::Credit) {
        const CreditCode code = CreditCode::of(calculationCode);
        return {DebtKind::KK,
                code.paysAhead ? InstalmentRules::Credit : InstalmentRules::CreditWithoutPrepayment,
                code.interestKind, code.instalmentKind == InstalmentKind::Increasing};
    }
    const SnCode code = SnCode::of(calculationCode);
    return {code.kind, code.kind == DebtKind::SN ? InstalmentRules::Sale : InstalmentRules::Levy,
            code.capitalInterest, code.onInstalments};
}
