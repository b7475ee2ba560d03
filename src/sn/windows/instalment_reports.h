// What the calculator of real-estate instalments says in text: the instalments that were made from
// terms, and how the interest on the capital of one was computed.
#pragma once

#include "sn/instalment_generation.h"
#include "sn/sn_code.h"
#include "toolkit/message_lines.h"

struct InstalmentReport {
    DebtKind kind = DebtKind::SN;
    QString title;
    InstalmentTerms terms;
    PackedDate decision = 0; ///< on a levy
    double amountBeforeIndexing = 0;
    double index = 100;
    bool onInstalments = false; ///< interest on the capital
    QString rateTable;          ///< its title
    PackedDate today = 0;
};
QStringList instalmentReport(const std::vector<Instalment> &rows, const InstalmentReport &report);

struct InterestHistory {
    int number = 0; ///< of the instalment
    PackedDate dueDate = 0;
    PackedDate settledOn = 0;
    QString rateTable;
};
_TMessSL interestHistory(const Interest &interest, const InterestHistory &history);

/// The periods of an interest with their rates, and the sum below them.
void addBreakdown(_TMessSL &text, const Interest &interest, int rateColumn, int interestColumn);
