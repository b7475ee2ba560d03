// An old amount in later money, month by month, as the indexation calculator shows it.
#pragma once

#include "rates/price_indices.h"

struct IndexedAmount {
    /// One month: what the amount was worth before and after it.
    struct Step {
        _Tabela_WSK_GUS::Month month;
        double before = 0;
        double after = 0;
    };

    QString monthsText = {}; ///< "2 miesiące"; empty: there is nothing to tell
    double factor = 100;     ///< percent
    double amount = 0;
    double increase = 0;
    std::vector<Step> steps = {};

    /// Some month has no index yet, and counts as one without a change.
    bool isPreliminary() const;
};

IndexedAmount indexedAmount(const _Tabela_WSK_GUS &indices, double amount, PackedDate from,
                            PackedDate to);
