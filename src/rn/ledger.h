// The ledger of a settlement: one entry for each step, in the order in which settlement cards list
// them, and the sums that are posted with them. Cards, notes, titles and summaries are made from
// it.
#pragma once

#include "core/money.h"
#include "rn/fund_shares.h"

#include <QString>

#include <array>
#include <limits>
#include <set>

enum class ZapKind : quint8 {
    Due = 0,           ///< what is still due on the settlement date, with its interest
    PrincipalPaid = 1, ///< also costs; with the interest on that part
    InterestPaid = 2,
    CapitalInterestPaid = 3, ///< only instalments bear interest on the capital
    Prepayment = 4,          ///< principal paid before it is due
    CapitalInterestPrepaid = 5,
    Opening = 6, ///< a receivable, with the interest that was due from the start
    Payment = 7, ///< money received
    Overpayment = 8,
    WriteOff = 9, ///< of principal and of interest
    Refund = 10,
    WrittenOffAccrual = 11 ///< interest on written off principal, up to that day
};

/// Numbers that stand in entries where no row does. They sort behind all rows.
namespace ZapId
{
constexpr int Overpayment = std::numeric_limits<int>::max(); ///< as a receivable
constexpr int Refund = Overpayment - 1;                      ///< as a receivable
constexpr int SettlementDate = Overpayment;                  ///< as a payment
} // namespace ZapId

struct ZapRec {
    int NrZap = 0; ///< running number in the ledger
    ZapKind kind = ZapKind::Due;
    int kindCode = 0; ///< of the receivable
    int IdN = 0;      ///< row of the receivable, from 1; 0 for money received
    int IdW = 0;      ///< row of the payment, from 1; 0 for an opening, 1 for a write-off
    QString receivableText;
    QString paymentText;
    double amount = 0;
    double interest = 0;
    PackedDate posted = 0;       ///< day in the accounts for kinds 4, 9, 10 and 11
    double receivableAmount = 0; ///< of kinds 0, 6 and 9
    double amountPaid = 0;       ///< of a payment
    double deduction = 0;        ///< of a payment
    FundShares shares;           ///< of the amount, for principal owed to the maintenance fund
    PackedDate from = 0;         ///< due date of the receivable
    PackedDate paid = 0;
    PackedDate receivableBooked = 0; ///< day in the accounts for kinds 0 and 6
    PackedDate paymentBooked = 0;    ///< day in the accounts for kinds 1, 2 and 8
    int days = 0;                    ///< that bear the interest
    bool operator==(const ZapRec &) const = default;
};

struct ZapTotals {
    double charges = 0;
    double writeOffs = 0;
    double payments = 0;
    double refunds = 0;
    double due = 0;
    double overpayments = 0;
    bool operator==(const ZapTotals &) const = default;
};
bool IsZapTotalsZero(const ZapTotals &row);
void AddZapTotals(ZapTotals &row, const ZapTotals &other);
/// Charges less write-offs against payments and overpayments less refunds.
DebCredAcc GetZapTotalsBalance(const ZapTotals &row);

class _TREE_ZAP
{
public:
    enum class Order { ReceivableFirst, PaymentFirst };
    /// Without a settlement date nothing is posted.
    explicit _TREE_ZAP(Order order = Order::ReceivableFirst, PackedDate settlementDate = 0);

    /// Entries without any amount are left out. A ledger with receivables first numbers the others;
    /// one with payments first, which is made of copies, keeps their numbers.
    void AddEntry(ZapRec entry);
    /// After the last entry: what is due of the interest, and the overall row.
    void CalcTotals();

    bool isEmpty() const { return entries_.empty(); }
    int count() const { return int(entries_.size()); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

    struct Totals {
        ZapTotals principal;
        ZapTotals interest;
        ZapTotals KU; ///< costs of reminders
        ZapTotals KS; ///< costs of courts
        ZapTotals NK; ///< receivables of bailiffs
        ZapTotals KP; ///< costs of proceedings
        ZapTotals overall;
        ZapTotals BP;
        ZapTotals GW;
        ZapTotals GD;
    } totals;

private:
    struct Before {
        Order order;
        bool operator()(const ZapRec &left, const ZapRec &right) const;
    };

    void post(const ZapRec &entry);
    void postPrincipal(const ZapRec &entry, double ZapTotals::*column, double amount);
    ZapTotals *costsRow(int kindCode);

    std::set<ZapRec, Before> entries_;
    int lastNumber_ = 0;
    bool posts_ = false;
};
