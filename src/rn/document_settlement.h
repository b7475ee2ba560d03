// A document settled as it stands: the rates that its calculation code charges, its rows checked
// and in the order of their days. "&OBLICZ", the index of documents and the summaries all ask here,
// so that none of them can come to another result or refuse what another accepts.
#pragma once

#include "rn/settlement.h"

class TPLOAG;

/// Why a document cannot be settled, and where that is typed.
struct SettlementFault {
    enum Table : quint8 { Header, Receivables, Payments };
    Table table = Header;
    int row = 0; ///< from 1, in the order in which they were typed
    QStringView field = {};
    QString text = {};
    bool isOfInstalments = false; ///< they stand in the table of receivables

    /// With the place, for whoever doesn't see the document: "Tabela wpłat, wiersz 3: ..."
    QString whole() const;
};

struct SettledDocument {
    std::optional<Settlement> settlement = {};
    SettlementFault fault = {}; ///< when there is none
};

/// On the day of its header. Rows that are marked may say anything.
SettledDocument settleDocument(RnDocument document, const TPLOAG &tables);
