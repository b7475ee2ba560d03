// The columns of the two tables of a receivables document, with all that is known of each. Its
// calculation code decides which of them are in use. The calculator's grids and the tables in
// document files show them.
#pragma once

#include "core/field_set.h"

#include <span>

struct CalcCode;

struct TableColumn {
    /// The views that have it. Those that none has are kept in the calculator all the same, so that
    /// a document loses nothing on its way through the table.
    enum Views : quint8 { All, WithWriteOffs, WithRefunds, WithShares, None };

    QStringView field;        ///< of the record
    QStringView caption = {}; ///< empty: that of the field
    QStringView hint = {};
    unsigned ground = 0; ///< 0xRRGGBB; 0: that of what is typed
    Views views = All;
    bool isResult = false;
    // Where the receivables are instalments; empty: the same
    QStringView instalmentCaption = {};
    QStringView instalmentHint = {};
};

/// In the order of the grids; what the settlement fills stands behind what is typed.
std::span<const TableColumn> receivableTable();
std::span<const TableColumn> paymentTable();
/// As fields that are linked to those of the records; results are locked.
_TSetP allReceivableColumns();
_TSetP allPaymentColumns();

/// Those that a view shows, with its captions.
_TSetP receivableColumns(const CalcCode &code);
_TSetP paymentColumns(const CalcCode &code);

QString columnHint(const TableColumn &column, const CalcCode &code);
