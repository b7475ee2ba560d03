// One settlement while it is computed: settlement.cpp opens receivables and charges interest,
// allocation.cpp spreads the payments. Only schedules need it besides: they let payments follow,
// each as large as what is then due asks for.
#pragma once

#include "core/money.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/settlement.h"
#include "rn/splits.h"

#include <optional>
#include <set>
#include <vector>

class SettlementRun
{
public:
    SettlementRun(const RnDocument &document, PackedDate date, const InterestRates &rates);
    Q_DISABLE_COPY_MOVE(SettlementRun) // it points into itself

    void openReceivables();
    void spreadPayments();
    void chargeToTheEnd();
    Settlement finish();

    // --- After the document's own payments

    struct Due {
        double principal = 0;
        double interest = 0;
        double costs = 0;

        double total() const { return RoundKwota(principal + interest + costs); }
    };
    /// At the end of a day; it may lie before the latest payment.
    Due dueOn(PackedDate day);
    const PaymentResult &pay(double amount, PackedDate date);
    /// What is due only after that day, and isn't paid yet, counts no more.
    void leaveOutLaterThan(PackedDate day);
    const Settlement &result() const { return result_; }

private:
    /// A receivable, and what the settlement knows of it beside its results.
    struct Debt {
        const Receivable *row = nullptr;
        ReceivableResult *result = nullptr;
        int number = 0;        ///< of the row, from 1
        PackedDate booked = 0; ///< from this day on it counts
        bool counts = false;   ///< on the settlement date
        int kind = 0;
        std::optional<int> markerNo;
        double interestOnWrittenOff = 0; ///< which accrued up to the write-off
        int interestDays = 0;            ///< behind the interest on the unpaid principal
        /// Interest on taxes was charged with a part of it, so that on the rest is never too small.
        bool isDivided = false;
        /// Nothing is due any more, on no day: it is neither charged nor paid again.
        bool isPaidOff = false;
        FundShares paidShares;

        double unpaid() const;
        double interestPaidAhead() const;
        bool isPrincipal() const;
        bool bearsInterest() const;
    };

    /// A row without principal that takes interest away: its own, then that of the others.
    struct InterestWriteOff {
        Debt *debt = nullptr;
        PackedDate booked = 0;
        PackedDate since = 0; ///< payments from this day on find less interest
        double left = 0;
    };

    /// A payment on its way to the receivables.
    struct Money {
        const Payment *row = nullptr;
        PaymentResult *result = nullptr;
        int number = 0;        ///< of the row, from 1
        PackedDate booked = 0; ///< from this day on it counts
        PackedDate posted = 0; ///< day in the accounts for what it pays
        double amount = 0;     ///< after refunds
        PaymentTarget target = PaymentTarget::Any;
        std::optional<int> debtNo; ///< only when a receivable carries it
        bool paysOnlyDue = false;  ///< of a schedule the instalments that are due by its date

        PackedDate date() const { return row->dtWpl; }
        double left() const;
    };

    /// How the shares of funds are rounded in a payment that pays a receivable off.
    enum class Closing { None, Exact, Late };

    /// What one pass over the receivables has to give, and by which rules.
    struct Pass {
        double principal = 0;      ///< money for principal and costs
        double interest = 0;       ///< money for interest
        bool paysAllCosts = false; ///< whatever the payment is marked for
        bool paysOnlyCosts = false;
        bool keepsInterest = false; ///< dividing the principal changes no grosz of its interest
        std::optional<double> taxInterest = {}; ///< what is charged with the principal, on taxes
        Closing closing = Closing::None;
    };

    // settlement.cpp
    void findKinds();
    void writeOff(Debt &debt);
    void openInterestWriteOff(Debt &debt);
    void writeOffInterest(PackedDate day);
    void writeOffInterest(InterestWriteOff &writeOff, Debt &debt);
    void post(const InterestWriteOff &writeOff);
    PackedDate interestStart(const Debt &debt) const;
    bool bearsOnlyLateInterest(const Receivable &row) const;
    InterestSum interestOn(double amount, const Debt &debt, PackedDate day) const;
    bool isDueOn(const Debt &debt, PackedDate day) const;
    bool charge(Debt &debt, PackedDate day);
    void chargeAll(PackedDate day);
    void noteLater(const Debt &debt);

    // allocation.cpp
    void spreadPayment(int number);
    std::optional<Money> receive(int number);
    double refund(const Money &money);
    void spread(Money &money);
    void spreadProportionally(Money &money);
    void spreadOneByOne(Money &money);
    void spreadInterestFirst(Money &money);
    void spreadOnPrincipal(Money &money);
    void spreadOnFunds(Money &money);
    static bool paysCosts(const Money &money);
    void payCostsFirst(Money &money);
    void payInOrder(Money &money, Pass pass);
    void spreadRest(Money &money);
    void prepay(Debt &debt, Money &money);
    bool followsMark(const Money &money) const;
    void close(Money &money);

    PaymentSplit splitForAll(const Money &money) const;
    bool isLateFundPayment(const Money &money) const;
    bool isMeant(const Debt &debt, const Money &money) const;
    bool isInTurn(const Debt &debt, const Money &money) const;
    PaymentSplit splitFor(const Debt &debt, const Money &money, double amount) const;
    double payPrincipal(Debt &debt, Money &money, double available, PackedDate since,
                        const Pass &pass);
    double payInterest(Debt &debt, Money &money, double available, PackedDate since);
    FundShares payShares(Debt &debt, Money &money, PackedDate since, double paid, Closing closing);

    // Entries of the ledger, with the fields that all of a kind have.
    ZapRec entryOf(ZapKind kind, const Debt &debt) const;
    ZapRec entryOf(ZapKind kind, const Money &money) const;
    ZapRec entryOf(ZapKind kind, const Debt &debt, const Money &money, PackedDate since) const;

    Settlement result_;
    CalcCode code_;
    const InterestTerms &terms_ = result_.terms;
    std::vector<Debt> debts_;
    std::vector<InterestWriteOff> interestWriteOffs_;
    std::set<int> markerNos_;
};
