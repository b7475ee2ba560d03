// The interest note: it charges a debtor the interest on what he paid too late, payment by payment
// and rate by rate. Both its forms only place what stands here.
#pragma once

#include "printouts/printout.h"
#include "printouts/template_text.h"
#include "rates/interest.h"

#include <vector>

class _Plt;
struct Settlement;
struct TParametryAP;

/// What is asked before a note is issued.
struct NoteTerms {
    QString NoteNumber = {};
    PackedDate NoteDate = 0;
    QString NotePayDays = {}; ///< until it is to be paid
};

struct LatePayment {
    int number = 0; ///< of the receivable's payments
    QString description = {};
    QString date = {};
    double amount = 0;
    int days = 0; ///< after the due date
    double interest = 0;
    std::vector<InterestRow> pieces = {}; ///< which make up the interest, one for each rate
};

struct NoteReceivable {
    int number = 0;
    QString description = {};
    QString date = {}; ///< due date
    double amount = 0; ///< without what was written off
    std::vector<LatePayment> payments = {};
    double interest = 0; ///< on the payments
    double forgiven = 0; ///< of it, because it was written off
};

class InterestNote
{
public:
    /// Of a document whose payments paid principal alone.
    InterestNote(const Settlement &settlement, const _Plt &debtor, const NoteTerms &noteTerms,
                 const TPLOAG &program, const TParametryAP &printouts);

    Printout printout() const;
    QStringList PrintNotaText() const;
    void PrintNotaGraphic(_OZE_Graphics &job) const;

    NoteTerms terms;
    QString date;
    QStringList stamp;
    QStringList obligor; ///< name and address
    QStringList HeaderText;
    QStringList ClosingText;
    Variables variables; ///< of these two
    std::vector<NoteReceivable> receivables;
    double principal = 0;
    double paid = 0;
    double interest = 0;
    QString programNote;

private:
    void addReceivables(const Settlement &settlement);
    void addUp();
};
