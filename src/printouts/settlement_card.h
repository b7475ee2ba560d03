// The settlement cards: every step of a settlement, by receivable or by payment, so that each grosz
// can be followed from entry to balance. They are read as text in the viewer and printed as drawn
// documents; both forms only place what stands here.
#pragma once

#include "printouts/printout.h"
#include "rn/ledger.h"

#include <array>
#include <optional>
#include <vector>

class TPLOAG;
struct Settlement;
struct TParametryAP;

enum class CardSide { Receivables, Payments };

/// The columns of amounts.
enum class CardColumn {
    PrincipalPaid, ///< also costs
    InterestPaid,
    Balance, ///< principal that is still due; of a payment what it overpaid
    Interest ///< that was charged, less what was written off
};
constexpr int cardColumnCount = 4;

/// What was charged, paid, written off or left over.
struct CardEntry {
    QString label = {};       ///< "W001.Wpł.NG", "  +  Zaległość do zapłaty"
    QString description = {}; ///< of the payment or the receivable that the label names
    QString date = {};
    bool hasOwnDate = false; ///< not that of a payment or a receivable
    int days = 0;            ///< that bear the interest
    std::array<std::optional<double>, cardColumnCount> amounts = {};

    std::optional<double> &operator[](CardColumn column) { return amounts[size_t(column)]; }
    QString daysText() const;
    QString amountText(CardColumn column) const;
};

/// A receivable with what was paid on it, or a payment with what it paid.
struct CardGroup {
    int number = 0;
    bool isInterestWriteOff = false; ///< which has no amount of its own
    double amount = 0;
    double deduction = 0; ///< of a payment, beside its amount
    QString date;         ///< due date, or day of the payment
    QString booked;       ///< the payment
    QString description;
    std::vector<CardEntry> entries;
    CardEntry sums;
    bool paysClaims = false; ///< principal or interest
    bool hasMore = false;    ///< costs, charged interest, or an overpayment
};

/// A row of the table of totals.
struct CardTotals {
    static constexpr int amountCount = 6;

    const char16_t *text; ///< its name in the text form
    const char16_t *drawn;
    std::array<std::optional<double>, amountCount> amounts = {};
    bool isOverall = false;
};

class _DokRN_Out
{
public:
    /// A document is registered under the name of its file.
    _DokRN_Out(const Settlement &settlement, CardSide cardSide, const QString &fileName,
               const TPLOAG &program, const TParametryAP &printouts);

    /// In both forms, for the viewer and the printer. No lines when nothing was settled.
    Printout printout() const;
    QStringList PrintText() const;
    void Print(_OZE_Graphics &job) const;

    CardSide side;
    bool hasEntries; ///< of the settlement; a card may have no groups all the same
    QString title;   ///< "VELT-YRT  Rozliczanie należności.  Dokument: Lokal nr 7"
    QString view;    ///< "PP"
    QString name;    ///< of the document
    QString registerName;
    QString date;
    QString today;
    QString allocation; ///< how payments are spread
    QString rates;      ///< name of their table
    QStringList stamp;

    std::vector<CardTotals> totals;
    std::vector<CardGroup> groups;
    CardEntry sums;
    double charged = 0;    ///< receivables, or payments without deductions
    double deductions = 0; ///< of payments
    double takenBack = 0;  ///< principal written off, or payments refunded
    QStringList notes;     ///< the program, and how it calculated

private:
    class Builder;

    void addReceivables(const _TREE_ZAP &ledger);
    void addPayments(const Settlement &settlement);
    void addTotals(const _TREE_ZAP &ledger);
};
