// What the calculation code of a document in instalments means for its settlement. The calculators,
// their cards and the index of documents ask here.
#pragma once

#include "sn/instalment_settlement.h"
#include "sn/sn_code.h"
#include "sn/sn_document_fields.h"

struct DebtTerms {
    DebtKind kind;
    InstalmentRules rules;
    InterestKind capitalInterest;
    /// Each instalment bears interest on itself; otherwise all that is unpaid does.
    bool onInstalments;
};
DebtTerms termsOf(const QString &calculationCode, DebtFields fields);
