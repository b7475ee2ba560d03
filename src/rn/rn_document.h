// A receivables document: what one debtor owes, what was paid, and when no interest accrued. The
// settlement, the schedules, the files and the printouts all work on these plain rows. What was
// typed has the names of the document's fields; rn_document_fields.h turns rows into records.
#pragma once

#include "core/dates.h"
#include "rates/interest.h"
#include "rn/fund_shares.h"

#include <QString>

#include <vector>

/// What stands above the tables.
struct RnHeader {
    QString KWF;         ///< calculation code, read by CalcCode
    QString NazDok;      ///< name of the document, up to 46 characters
    PackedDate DtBr = 0; ///< settlement date; of a schedule the start of the instalment period
    double StPrc = 0;    ///< yearly rate in percent, for interest agreed at one rate
    double WspPrc = 0;   ///< coefficient in percent; kept, never charged
    bool operator==(const RnHeader &) const = default;
};

/// What a settlement says of a receivable. The numbers are those of its fields `kwt1` to `kwt13`.
struct ReceivableResult {
    double principalPaid = 0;       ///< 1
    double interestPaid = 0;        ///< 2
    double principalDue = 0;        ///< 3: still to be paid
    double interestDue = 0;         ///< 4
    double totalDue = 0;            ///< 5
    double interestOnUnpaid = 0;    ///< 6: on the principal that is not paid
    double interestOnPaid = 0;      ///< 7: on the principal that is paid
    double interestCharged = 0;     ///< 8: all of it, paid or not
    double principalWrittenOff = 0; ///< 9
    double interestWrittenOff = 0;  ///< 10
    FundShares shares;              ///< 11 to 13, in receivables of the maintenance fund
    bool operator==(const ReceivableResult &) const = default;
};

struct Receivable {
    int kpr = 0;            ///< kind code, see receivable_kind.h
    QString ROP;            ///< charge type
    double kwtN = 0;        ///< amount
    PackedDate TerZ = 0;    ///< due date
    PackedDate DtFK = 0;    ///< booking date
    QString OpisN;          ///< description with markers, up to 80 characters
    double OdsP = 0;        ///< interest that was already due on the due date
    double kwtODP = 0;      ///< amount written off
    PackedDate dtODP = 0;   ///< date of the write-off
    PackedDate DtFKODP = 0; ///< its booking date
    QString OpisODP;        ///< its description, up to 40 characters
    ReceivableResult result;
    bool ZAZ = false; ///< marked: left out of the calculation
    bool operator==(const Receivable &) const = default;
};

/// What a settlement says of a payment.
struct PaymentResult {
    double principal = 0;   ///< `kwtWplNG`
    double interest = 0;    ///< `kwtWplOds`
    double costs = 0;       ///< `kwtWplNPB`
    double settled = 0;     ///< `kwtWplRozl`: the three together
    double overpayment = 0; ///< `kwtWplNad`
    FundShares shares;      ///< `kwtWpl1` to `kwtWpl3`
    bool operator==(const PaymentResult &) const = default;
};

struct Payment {
    QString ROP;           ///< charge type
    double kwtWpl = 0;     ///< amount paid
    PackedDate dtWpl = 0;  ///< date of payment
    PackedDate dtFK = 0;   ///< booking date
    QString OpisWpl;       ///< description with markers, up to 80 characters
    double kwtWplOK = 0;   ///< deduction, added to the amount paid
    double kwtZwrt = 0;    ///< amount refunded to the payer
    PackedDate dtZwrt = 0; ///< date of the refund
    QString OpisZwrt;      ///< description of the refund, up to 48 characters
    PaymentResult result;
    bool ZAZ = false; ///< marked: left out of the calculation
    bool operator==(const Payment &) const = default;
};

/// Days without interest, the first and the last included.
struct Break {
    PackedDate DtB1 = 0;
    PackedDate DtE1 = 0;
    bool operator==(const Break &) const = default;
};

/// Something was typed in the row. Marks, kind codes and results don't count.
bool isTyped(const Receivable &row);
bool isTyped(const Payment &row);

/// The day on which a row counts in the accounts: its own, or the one that a mark in its
/// description names.
PackedDate bookedOn(const Receivable &row);
PackedDate bookedOn(const Payment &row);

struct RnDocument {
    RnHeader header;
    std::vector<Receivable> receivables;
    std::vector<Payment> payments;
    std::vector<Break> breaks;
    bool operator==(const RnDocument &) const = default;
};

/// A single row counts only with a due date and an amount, if only of interest.
bool HasData(const RnDocument &document);

/// Before a calculation, and before the document is saved as its section of the file: takes the
/// results away, and what was typed into columns that its calculation code doesn't have, and gives
/// each receivable its kind code.
void PrepareCalc(RnDocument &document);

/// For a file without personal data: nothing names the debtor any more but descriptions.
void Anonymize(RnDocument &document);

Breaks breaksOf(const RnDocument &document);

/// What a settled document comes to.
struct DocumentTotals {
    double principal = 0; ///< without what was written off
    double principalDue = 0;
    double costsDue = 0;
    double enteredInterestDue = 0; ///< of the costs: interest that is a receivable of its own
    double interestDue = 0;
    QString period; ///< from the earliest to the latest due date: "2023.01 - 2024.05"
    bool operator==(const DocumentTotals &) const = default;
};
/// Marked receivables don't count.
DocumentTotals CalcTotals(const RnDocument &document);
