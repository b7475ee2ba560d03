// The settlement card of a debt in instalments: what every instalment amounts to, what was paid on
// it and what is still due, how each payment was split, and what remains to be paid. Read as text
// in the viewer and printed as a drawn document; both forms only place what stands here.
#pragma once

#include "printouts/instalment_debt.h"
#include "printouts/printout.h"

#include <array>
#include <vector>

/// Of principal, interest on the capital and late interest in turn: owed, paid, still due.
struct InstalmentLine {
    static constexpr int amountCount = 9;

    int number = 0;
    QString description = {};
    QString dueDate = {};
    std::array<double, amountCount> amounts = {};
};

struct InstalmentPaymentLine {
    static constexpr int amountCount = 6;

    int number = 0;
    QString description = {};
    QString date = {};
    /// Received; of that principal, interest on the capital, late interest; all three; left over.
    std::array<double, amountCount> amounts = {};
};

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
    QStringList stamp;
    bool interestOnInstalments;
    QString warning; ///< of a date that lies ahead, whose rates nobody knows

    std::vector<InstalmentLine> instalments;
    std::vector<InstalmentPaymentLine> payments;
    std::array<double, InstalmentLine::amountCount> instalmentSums = {};
    std::array<double, InstalmentPaymentLine::amountCount> paymentSums = {};
    QStringList notes;

    double principalDue() const { return instalmentSums[2]; }
    double capitalInterestDue() const { return instalmentSums[5]; }
    double lateInterestDue() const { return instalmentSums[8]; }
    double totalDue() const { return principalDue() + capitalInterestDue() + lateInterestDue(); }
    QString jobTitle() const;
};
