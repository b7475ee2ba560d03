// A debt that is repaid in instalments: the price of real estate, a compensation to be returned, a
// betterment levy, or a credit. Plain rows, on which the settlement, the files and the printouts
// work. What was typed has the names of the document's fields; sn_document_fields.h turns rows into
// records.
#pragma once

#include "core/dates.h"

#include <QString>

#include <vector>

/// What stands above the tables. The fields after `kwtSR` only a credit has.
struct SnHeader {
    QString KWF;         ///< calculation code, read by SnCode
    QString NazDok;      ///< name of the document, up to 52 characters, of a credit 54
    PackedDate DtBr = 0; ///< settlement date
    double StPrc = 0;    ///< yearly rate in percent, for interest agreed at one rate
    double WspPrc = 0;   ///< how much of the rates is charged, in percent; 0: all
    PackedDate DtDC = 0; ///< date of the decision on a levy
    PackedDate DtUM = 0; ///< from this day on what is unpaid bears interest
    double Cena = 0;     ///< price; files of other programs may have it
    double kwtSR = 0;    ///< spread over the instalments
    double UKRED = 0;    ///< credit that was granted
    double MrPrc = 0;    ///< margin in percent
    QString TypHR;       ///< how its schedule was made
    int NrHR = 0;        ///< number of the schedule
    PackedDate DtHR = 0; ///< its date
    double POKP = 0;     ///< costs that were deducted
    double POKK = 0;     ///< costs that were added
    double POKD = 0;     ///< costs that are paid separately
    bool operator==(const SnHeader &) const = default;
};

/// What a settlement says of an instalment. The numbers are those of its fields `kwt1` to `kwt11`.
struct InstalmentResult {
    double toPay = 0;               ///< 1: all that remains, due or not
    double principalPaid = 0;       ///< 2
    double capitalInterestPaid = 0; ///< 3
    double lateInterestPaid = 0;    ///< 4
    double principalDue = 0;        ///< 5
    double capitalInterestDue = 0;  ///< 6
    double lateInterestDue = 0;     ///< 7
    double totalDue = 0;            ///< 8: the three together
    double lateOnUnpaid = 0;        ///< 9: late interest on the principal that is not paid
    double lateOnPaid = 0;          ///< 10: on the principal that was paid late
    double lateInterest = 0;        ///< 11: both
    bool operator==(const InstalmentResult &) const = default;
};

struct Instalment {
    double kwtN = 0;     ///< principal
    PackedDate TerZ = 0; ///< due date
    PackedDate TerS = 0; ///< of a credit: as the schedule has it, working day or not
    QString KAP;         ///< on what its interest was computed
    double odsKAP = 0;   ///< interest on the capital
    double kwtR = 0;     ///< the whole instalment
    PackedDate DtFK = 0; ///< booking date
    QString OpisN;       ///< description
    int kpr = 0;         ///< kind code
    QString ROP;         ///< charge type
    InstalmentResult result;
    bool ZAZ = false; ///< marked: left out of the settlement
    bool operator==(const Instalment &) const = default;
};

/// What a settlement says of a payment.
struct InstalmentPaymentResult {
    double principal = 0;       ///< `kwtWplNG`
    double capitalInterest = 0; ///< `kwtWplOKAP`
    double lateInterest = 0;    ///< `kwtWplOds`
    double settled = 0;         ///< `kwtWplRozl`: the three together
    double overpayment = 0;     ///< `kwtWplNad`
    bool operator==(const InstalmentPaymentResult &) const = default;
};

struct InstalmentPayment {
    QString ROP;          ///< charge type
    double kwtWpl = 0;    ///< amount paid
    PackedDate dtWpl = 0; ///< date of payment
    PackedDate dtFK = 0;  ///< booking date
    QString OpisWpl;      ///< description
    double kwtWplOK = 0;  ///< a further amount that is settled with it
    InstalmentPaymentResult result;
    bool ZAZ = false; ///< marked: left out of the settlement
    bool operator==(const InstalmentPayment &) const = default;
};

struct _DokSN {
    SnHeader header;
    std::vector<Instalment> instalments;
    std::vector<InstalmentPayment> payments;

    bool HasInstalments() const { return !instalments.empty(); }
    /// On which capital interest runs from the start.
    double capitalBase() const;
    /// For a file without personal data.
    void MarkAnonymous();
    bool operator==(const _DokSN &) const = default;
};

/// Something was typed in the row. Marks, computed interest and results don't count.
bool isTyped(const Instalment &row);
bool isTyped(const InstalmentPayment &row);

/// Instalments by due date, payments by their date; equal ones keep their order.
void sortByDates(_DokSN &document);
