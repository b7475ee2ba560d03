// The rates of one schedule as a table that is listed and edited like those of the program, which
// it leaves alone.
#pragma once

#include "rates/rate_table.h"

class TPathVELT;
struct CreditTerms;

/// To be edited it needs a folder, where nothing stays but what the end of the system's session has
/// interrupted.
struct OwnRates {
    explicit OwnRates(const std::vector<RateRow> &rates, const QString &folder = {});
    ~OwnRates();
    Q_DISABLE_COPY_MOVE(OwnRates)

    TSLTBS tables;
    _tabela_odsetek table;
};

/// Only the same schedule finds there what was typed for it: it comes back as it was, while another
/// one may have begun with the same rates.
QString folderOfEdits(const CreditTerms &terms, const std::vector<RateRow> &rates,
                      const TPathVELT &dataPath);
