// The settlement statement: what one debtor owes, what he paid, how each payment was spread and
// what is still due. It is read as text in the viewer and printed as a drawn document; both forms
// only place what stands here.
#pragma once

#include "printouts/printout.h"
#include "printouts/statement_summary.h"
#include "rn/rn_document.h"

#include <QStringList>

#include <array>
#include <vector>

class TPLOAG;
class _Plt;
struct Settlement;
struct TParametryAP;
struct _DecUZ;

/// A line of a table. Both tables have the same columns: an amount with its date, then five more
/// amounts.
struct StatementRow {
    static constexpr int amountCount = 6;

    int number = 0; ///< 0: there was nothing to list
    QString description = {};
    QString date = {};
    std::array<double, amountCount> amounts = {};
    int firstAmount = 0; ///< those before it stay empty

    QString amountText(int n) const;
};

struct StatementTable {
    std::vector<StatementRow> rows = {};
    std::array<double, StatementRow::amountCount> sums = {};

    void add(const StatementRow &row);
};

class _TDokumentRN
{
public:
    /// Of a document that was settled.
    _TDokumentRN(const Settlement &settlement, const _Plt &obligor, const TPLOAG &program,
                 const TParametryAP &printouts);
    /// As the attachment of a decision.
    _TDokumentRN(const _DecUZ &decision, const _Plt &obligor, const TPLOAG &program,
                 const TParametryAP &printouts);

    /// In both forms, for the viewer and the printer.
    Printout printout() const;
    /// The debtor with his address, or the name of the document when he has no data.
    QString obligor() const;

    QStringList PrintText() const;
    void PrintGraphic(_OZE_Graphics &job) const;

    bool isEmpty; ///< nothing is owed
    QString date;
    QString obligorName;
    QString obligorAddress;
    QString title; ///< "PP Najem lokalu nr 12"
    QString decisionNumber;
    QString decisionDate;
    QStringList stamp;
    QStringList header; ///< the text above the tables
    StatementTable receivables;
    StatementTable payments; ///< no rows: nothing was paid
    StatementSummary receivablesSummary;
    StatementSummary paymentsSummary;
    QStringList notes; ///< the program, and how it calculated

private:
    _TDokumentRN(const RnDocument &document, PackedDate settledOn, const _Plt &debtor,
                 const TPLOAG &program, const TParametryAP &printouts);
    /// Gives the document with those that it lists, and no others.
    RnDocument addReceivables(const RnDocument &document, PackedDate settledOn,
                              const TPLOAG &program);
    void addPayments(const RnDocument &document, PackedDate settledOn);
    void summarize(const DocumentTotals &totals, RnDocument listed);

    double deductions_ = 0;
    double refunds_ = 0;
};
