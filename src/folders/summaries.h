// The summaries of a folder: what its documents owe, were charged and have paid, a row for each
// document or payment, or for each type of document. Every figure is that of the document settled
// on its day; the turnover of a period is what the settlement on its last day has more than the one
// on the day before its first.
#pragma once

#include "folders/receivables_files.h"
#include "folders/summary_form.h"

struct SummaryRow {
    QStringList texts; ///< the first is the type
    std::vector<double> amounts;
};

/// What documents are asked for. Texts are found anywhere, without regard to case.
struct SummaryQuery {
    SummaryKind kind = SummaryKind::Documents;
    PackedDate from = 0; ///< 0: from the beginning
    PackedDate to = 0;
    QString description = {}; ///< the name of the document
    QString debtor = {};
    QString address = {};
    BenefitKinds kinds = allKinds;
};

/// Called before each document with its number and their count; false ends the work.
using FolderProgress = std::function<bool(int done, int count)>;

struct Summary {
    std::vector<SummaryRow> rows = {};
    QStringList leftOut = {};  ///< documents that could not be read or settled, with the reason
    QStringList doubtful = {}; ///< what is to be checked of documents that count
    bool isWhole = true;       ///< the work was not ended
};
Summary summarize(const QStringList &files, const SummaryQuery &query, TPLOAG &tables,
                  const FolderProgress &progress = {});

/// One row for each type: its name, the count of rows, and the sums.
std::vector<SummaryRow> aggregated(const std::vector<SummaryRow> &rows);
