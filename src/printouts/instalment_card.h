// The detailed cards of a debt in instalments: every step of its settlement, instalment by
// instalment or payment by payment. Late interest, interest on the capital and principal each have
// a column of their own. Read as text in the viewer and printed as drawn documents; both only place
// what stands here. What real-estate instalments and credits call otherwise is a table of words.
#pragma once

#include "printouts/instalment_debt.h"
#include "printouts/printout.h"
#include "printouts/settlement_card.h"

#include <array>
#include <optional>
#include <vector>

enum class InstalmentCardColumn {
    Principal, ///< paid
    CapitalInterest,
    LateInterest,
    Balance,    ///< principal that is overdue; of a payment what it overpaid
    InterestDue ///< late interest that was charged
};
constexpr int instalmentCardColumnCount = 5;
using InstalmentAmounts = std::array<std::optional<double>, instalmentCardColumnCount>;

struct InstalmentCardEntry {
    QString ident = {}; ///< "W001." or "R001."
    QString text = {};  ///< what was paid, as the text form says it
    QString drawn = {}; ///< and the drawn one
    QString description = {};
    QString date = {};
    int days = 0; ///< that bear the late interest
    bool isArrears = false;
    InstalmentAmounts amounts = {};

    std::optional<double> &operator[](InstalmentCardColumn column)
    {
        return amounts[size_t(column)];
    }
};

/// An instalment with what was paid on it, or a payment with what it paid.
struct InstalmentCardGroup {
    int number = 0;
    double amount = 0;          ///< principal, or all that was received
    double capitalInterest = 0; ///< of an instalment
    QString date = {};
    QString description = {};
    std::vector<InstalmentCardEntry> entries = {};
    InstalmentAmounts sums = {};
    bool hasPayments = false;
};

/// "K A P I T A Ł :" owed, paid, still due.
struct InstalmentCardSummary {
    double owed = 0;
    double paid = 0;
    double due() const;
};

class _DokSN_Out
{
public:
    _DokSN_Out(const InstalmentDebt &debt, CardSide cardSide, const TPLOAG &program,
               const TParametryAP &printouts);

    /// No lines when nothing was settled.
    Printout printout() const;
    QStringList PrintText() const;
    void Print(_OZE_Graphics &job) const;

    CardSide side;
    DebtKind kind;
    bool hasEntries; ///< of the settlement
    QString title;   ///< "VELT-YRT  Rozliczanie wpłat.  Dokument: Lokal nr 7"
    QString name;    ///< of the document
    QString date;
    QString today;
    QString warning; ///< of a date that lies ahead
    QString debtor;
    QString pageTitle; ///< on the later pages
    QString allocation;
    QString rates;
    QStringList stamp;

    std::vector<InstalmentCardGroup> groups;
    InstalmentAmounts sums = {};
    /// Principal, interest on the capital, late interest, and all of them.
    std::array<InstalmentCardSummary, 4> summary = {};
    InstalmentResult overdue = {}; ///< of all instalments, as far as it is due
    double overpaid = 0;
    QStringList notes;

private:
    void addGroups(const _TREE_ZAP &ledger);
    InstalmentCardEntry entryOf(const ZapRec &entry) const;
    void summarize(const _DokSN &document);
};
