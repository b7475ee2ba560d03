// Documents in instalments of a folder: how the index describes them, and how they are settled on a
// day without being opened, to the figures that their calculator shows.
#pragma once

#include "folders/document_list.h"
#include "sn/debt_settlement.h"
#include "sn/sn_document_file.h"

class TPLOAG;

struct LoadedDebt {
    std::optional<_DokSN1> document;
    QString problem; ///< also of a document that is damaged
};
LoadedDebt loadDebt(const QString &file, DebtFields fields);

std::optional<ListedDocument> describeDebt(const QString &file, DebtFields fields);

/// As "&OBLICZ" does.
SettledDebt settleOn(const _DokSN1 &document, PackedDate date, const TPLOAG &tables);
