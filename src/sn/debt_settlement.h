// A debt in instalments settled as its document stands, by the rates that its calculation code
// charges. "&OBLICZ" and the index of documents both ask here.
#pragma once

#include "rates/rate_table.h"
#include "sn/instalment_settlement.h"
#include "sn/sn_document_fields.h"

#include <optional>

class TPLOAG;

/// By which the capital bears interest: those of a table, or the one that was agreed.
_tabela_odsetek capitalRates(const SnHeader &header, DebtFields fields, const TPLOAG &tables);

struct SettledDebt {
    std::optional<InstalmentSettlement> settlement = {};
    QString problem = {}; ///< why there is none
};
/// On the day of its header.
SettledDebt settleDebt(_DokSN document, DebtFields fields, const TPLOAG &tables);
