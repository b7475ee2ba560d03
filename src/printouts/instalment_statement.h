// The settlement statement of a debt in instalments: what every instalment amounts to, what was
// paid on it and what is still due, how each payment was split, and what remains to be paid. Read
// as text in the viewer and printed as a drawn document; both forms only place what stands here.
#pragma once

#include "printouts/instalment_debt.h"
#include "printouts/printout.h"
#include "printouts/statement_summary.h"

#include <array>
#include <vector>

/// A line of one of its two tables.
template <size_t count>
struct DebtLine {
    static constexpr size_t amountCount = count;

    int number = 0; ///< 0: of sums
    QString description = {};
    QString date = {};
    std::array<double, count> amounts = {};
};
/// Of principal, interest on the capital and late interest in turn: owed, paid, still due.
using InstalmentLine = DebtLine<9>;
/// Received; of that principal, interest on the capital, late interest; all three; left over.
using InstalmentPaymentLine = DebtLine<6>;

class _TDokumentSN
{
public:
    _TDokumentSN(const InstalmentDebt &debt, const TPLOAG &program, const TParametryAP &printouts);

    Printout printout() const;
    QStringList PrintText() const;
    void PrintGraphic(_OZE_Graphics &job) const;

    DebtKind kind;
    QString name; ///< of the document
    QString date;
    QString debtor;
    QString pageTitle; ///< on the later pages
    QStringList stamp;
    QString warning; ///< of a date that lies ahead, whose rates nobody knows

    std::vector<InstalmentLine> instalments;
    std::vector<InstalmentPaymentLine> payments;
    std::array<double, InstalmentLine::amountCount> instalmentSums = {};
    std::array<double, InstalmentPaymentLine::amountCount> paymentSums = {};
    StatementSummary summary; ///< what is still to be paid
    QStringList notes;

    QString jobTitle() const;
};
