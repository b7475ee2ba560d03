#include "rn/title_change.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"
#include "rn/reminder_costs.h"
#include "rn/settlement.h"
#include "rn/title_issue.h"
#include "rn/title_positions.h"
#include "titles/title.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <set>

using namespace Qt::StringLiterals;

namespace
{
/// What a title claims, or what is due of that: first its positions, then its costs.
struct Claims {
    std::vector<double> amounts;
    std::vector<double> interest; ///< of the positions; none when the title names none
};

/// How much more the first are; nothing when one of them is less.
std::optional<double> excess(const std::vector<double> &some, const std::vector<double> &others)
{
    double more = 0;
    for (size_t i = 0; i < some.size(); ++i) {
        if (others[i] - some[i] > leastAmount)
            return {};
        more += some[i] - others[i];
    }
    return RoundKwota(more);
}

/// Settles the document without the payments that its title doesn't contain.
class TitleComparison
{
public:
    TitleComparison(const _TW1 &title, const Settlement &settlement, const _UPO &reminder)
        : title_(title)
        , settlement_(settlement)
        , reminder_(reminder)
        , isNew_(settlement.document.payments.size())
        , day_(title.CalcSummary().date)
    {
        findNewPayments();
        numbers_ = receivablesOf(title, withoutNewPayments(day_));
    }

    TitleChange change() const;

private:
    void findNewPayments();
    /// How much less than the title says was due on its day. What was overpaid hides more of it.
    struct Missing {
        double due = 0;
        double overpaid = 0;
    };
    bool findLateEntries(const Missing &all);
    bool findLateEntries(size_t end, int atMost, const Missing &before);
    std::optional<Missing> missing();

    Settlement withoutNewPayments(PackedDate day, PackedDate after = 0) const;
    RnDocument paidThrough(PackedDate day, const std::vector<const ZapRec *> &repayments) const;
    Claims titled() const;
    Claims dueOf(const RnDocument &settled) const;
    bool isOwnCost(const Receivable &row) const;
    CostsDue costsOf(RnDocument settled) const;
    void addPayments(TitleChange &change, Claims due) const;
    void addDays(TitleChange &change) const;
    void addObstacles(TitleChange &change, const Claims &withoutPayments) const;

    const _TW1 &title_;
    const Settlement &settlement_;
    const _UPO &reminder_;
    std::vector<int> numbers_; ///< of the receivables, in step with the positions
    std::vector<bool> isNew_;  ///< by payments: the title doesn't contain it
    PackedDate day_;           ///< of the title

    // While payments are looked for that were entered late
    std::vector<size_t> candidates_; ///< dated before the title
    bool comparesInterest_ = false;
    int triesLeft_ = 0;
    bool oneHelps_ = false; ///< otherwise several don't help either
};

// --- What is due of the title

bool TitleComparison::isOwnCost(const Receivable &row) const
{
    return !row.ZAZ && IsKindMarked(GetKindCode(row.OpisN)) && row.TerZ <= day_ &&
           bookedOn(row) <= day_;
}

CostsDue TitleComparison::costsOf(RnDocument settled) const
{
    settled.header.DtBr = day_;
    for (Receivable &row : settled.receivables)
        row.ZAZ = !isOwnCost(row);
    return costsDueOf(settled, reminder_);
}

Claims TitleComparison::titled() const
{
    Claims claims;
    for (const TitlePosition &position : title_.Positions) {
        claims.amounts.push_back(position.amount);
        if (namesInterest(title_))
            claims.interest.push_back(position.interest);
    }
    claims.amounts.push_back(title_.CalcSummary().reminderCosts);
    return claims;
}

Claims TitleComparison::dueOf(const RnDocument &settled) const
{
    Claims claims;
    for (const int number : numbers_) {
        const ReceivableResult due =
            number > 0 ? settled.receivables[size_t(number - 1)].result : ReceivableResult();
        claims.amounts.push_back(title_.version().rounded(due.principalDue));
        if (namesInterest(title_))
            claims.interest.push_back(title_.version().rounded(due.interestDue));
    }
    const double costs = title_.CalcSummary().reminderCosts;
    const CostsDue due = costsOf(settled);
    const bool areTyped = !due.areKnown; // and paid by nobody
    claims.amounts.push_back(areTyped || IsZeroGrosz(costs) ? costs : due.amount);
    return claims;
}

// --- Which payments the title doesn't contain

/// Those of later days alone, when one is given.
Settlement TitleComparison::withoutNewPayments(PackedDate day, PackedDate after) const
{
    RnDocument document = settlement_.document;
    for (size_t i = 0; i < isNew_.size(); ++i)
        document.payments[i].ZAZ |= isNew_[i] && document.payments[i].dtWpl > after;
    return settle(document, day, settlement_.terms.rates);
}

/// Those after its day, and those that were entered after it was made: without them the document
/// owed on that day what the title says.
void TitleComparison::findNewPayments()
{
    const std::vector<Payment> &payments = settlement_.document.payments;
    for (size_t i = 0; i < payments.size(); ++i) {
        isNew_[i] = bookedOn(payments[i]) > day_;
        if (!isNew_[i] && !payments[i].ZAZ)
            candidates_.push_back(i);
    }
    // Interest tells equal payments apart, but its rates may have been corrected since.
    for (const bool comparesInterest : {true, false}) {
        comparesInterest_ = comparesInterest;
        const std::optional<Missing> all = missing();
        if (all && (IsZeroGrosz(all->due) || findLateEntries(*all)))
            return;
    }
}

bool TitleComparison::findLateEntries(const Missing &all)
{
    // So many steps are no pause that a person notices. Of a very long document they try the
    // latest.
    constexpr size_t steps = 2'000'000;
    const size_t stepsOfOne =
        settlement_.document.receivables.size() * settlement_.document.payments.size();
    triesLeft_ = int(std::min<size_t>(1000, steps / std::max<size_t>(1, stepsOfOne)));
    oneHelps_ = false;
    const size_t count = candidates_.size();
    return findLateEntries(count, 1, all) ||
           (oneHelps_ &&
            (findLateEntries(count, 2, all) || findLateEntries(count, int(count), all)));
}

/// Nothing when more was due of something.
std::optional<TitleComparison::Missing> TitleComparison::missing()
{
    --triesLeft_;
    const Settlement settled = withoutNewPayments(day_);
    numbers_ = receivablesOf(title_, settled); // their amounts tell apart those of one day
    const Claims claims = titled();
    const Claims due = dueOf(settled.document);
    const std::optional<double> amounts = excess(claims.amounts, due.amounts);
    const std::optional<double> interest =
        comparesInterest_ ? excess(claims.interest, due.interest) : 0;
    if (!amounts || !interest)
        return {};
    Missing missing{.due = *amounts + *interest};
    for (const Payment &payment : settled.document.payments)
        missing.overpaid += payment.result.overpayment;
    return missing;
}

/// The latest come first.
bool TitleComparison::findLateEntries(size_t end, int atMost, const Missing &before)
{
    for (size_t i = end; i-- > 0 && triesLeft_ > 0;) {
        isNew_[candidates_[i]] = true;
        const std::optional<Missing> left = missing();
        const bool helps =
            left && before.due + before.overpaid - left->due - left->overpaid > leastAmount;
        oneHelps_ |= helps;
        if (helps &&
            (IsZeroGrosz(left->due) || (atMost > 1 && findLateEntries(i, atMost - 1, *left))))
            return true;
        isNew_[candidates_[i]] = false;
    }
    return false;
}

// --- What they have changed

TitleChange TitleComparison::change() const
{
    const Claims claims = titled();
    const Claims before = dueOf(withoutNewPayments(settlement_.date).document);
    const Claims now = dueOf(settlement_.document);
    TitleChange change{.date = settlement_.date};
    const auto rowOf = [&](size_t i) {
        return NoticeRow{.amount = claims.amounts[i], .due = now.amounts[i]};
    };
    for (size_t i = 0; i < numbers_.size(); ++i) {
        NoticeRow &row = change.rows.emplace_back(rowOf(i));
        row.arose = title_.Positions[i].periodFrom;
        if (numbers_[i] == 0) {
            row.due = row.amount; // for all that is known
            continue;
        }
        const Receivable &receivable = settlement_.document.receivables[size_t(numbers_[i] - 1)];
        row.description = StripMarkers(receivable.OpisN).trimmed();
        row.interestDue = receivable.result.interestDue;
    }
    change.costs = rowOf(numbers_.size());
    if (!IsZeroGrosz(change.costs.amount))
        for (const Receivable &row : settlement_.document.receivables)
            if (isOwnCost(row))
                change.costs.interestDue += row.result.interestDue;
    addPayments(change, before);
    addDays(change);
    addObstacles(change, before);
    return change;
}

/// The settled document, had the money of later days not come in: it changes nothing of what was
/// paid before.
RnDocument TitleComparison::paidThrough(PackedDate day,
                                        const std::vector<const ZapRec *> &repayments) const
{
    RnDocument document = settlement_.document;
    for (const ZapRec *entry : repayments) {
        double &due = document.receivables[size_t(entry->IdN - 1)].result.principalDue;
        if (entry->paid > day)
            due = RoundKwota(due + entry->amount);
    }
    return document;
}

/// Each day has repaid what is no longer due once its payments count, too. The authority charges
/// interest up to these days.
void TitleComparison::addPayments(TitleChange &change, Claims due) const
{
    std::set<PackedDate> days;
    PackedDate lastTitled = 0; // a payment entered late leaves those behind it other receivables
    for (size_t i = 0; i < isNew_.size(); ++i) {
        const Payment &payment = settlement_.document.payments[i];
        if (payment.ZAZ || payment.dtWpl > settlement_.date)
            continue;
        if (isNew_[i])
            days.insert(payment.dtWpl);
        else
            lastTitled = std::max(lastTitled, payment.dtWpl);
    }
    std::vector<const ZapRec *> repayments; // long ledgers have many more entries for interest
    for (const ZapRec &entry : settlement_.ledger)
        if (entry.kind == ZapKind::PrincipalPaid || entry.kind == ZapKind::Prepayment)
            repayments.push_back(&entry);
    for (const PackedDate day : days) {
        const Claims left =
            dueOf(day < lastTitled ? withoutNewPayments(settlement_.date, day).document
                                   : paidThrough(day, repayments));
        for (size_t i = 0; i < left.amounts.size(); ++i) {
            const double paid = RoundKwota(due.amounts[i] - left.amounts[i]);
            if (paid <= leastAmount)
                continue;
            NoticeRow &row = i < change.rows.size() ? change.rows[i] : change.costs;
            row.payments.push_back({day, paid});
            due.amounts[i] = left.amounts[i];
        }
    }
}

void TitleComparison::addDays(TitleChange &change) const
{
    const std::vector<Receivable> &receivables = settlement_.document.receivables;
    const auto isInTitle = [&](int number) {
        return std::ranges::find(numbers_, number) != numbers_.end() ||
               (number <= int(receivables.size()) && !IsZeroGrosz(change.costs.amount) &&
                isOwnCost(receivables[size_t(number - 1)]));
    };
    const auto note = [&](PackedDate day) {
        change.firstPaid = change.firstPaid == 0 ? day : std::min(change.firstPaid, day);
        change.lastPaid = std::max(change.lastPaid, day);
    };
    for (const ZapRec &entry : settlement_.ledger) {
        const bool isPaid = entry.kind == ZapKind::PrincipalPaid ||
                            entry.kind == ZapKind::Prepayment ||
                            entry.kind == ZapKind::InterestPaid;
        if (isPaid && isNew_[size_t(entry.IdW - 1)] && isInTitle(entry.IdN))
            note(entry.paid);
    }
    for (const size_t i : candidates_) // also where others have paid in place of a late one
        if (isNew_[i])
            note(settlement_.document.payments[i].dtWpl);
}

void TitleComparison::addObstacles(TitleChange &change, const Claims &withoutPayments) const
{
    if (settlement_.date < day_) {
        change.obstacle =
            u"Zawiadomienie nie może być wcześniejsze niż tytuł (%1).\n"
            "Zmień datę \"Rozliczenie na\" i użyj \"Oblicz\"."_s.arg(DateToText(day_));
        return;
    }
    QStringList others;
    bool isMore = false;
    const auto compare = [&](const QString &name, double titled, size_t i) {
        const double now = withoutPayments.amounts[i];
        if (std::abs(now - titled) <= leastAmount)
            return;
        isMore |= now > titled;
        others += u"- %1: było %2, jest %3"_s.arg(name, amountInText(titled), amountInText(now));
    };
    for (size_t i = 0; i < numbers_.size(); ++i) {
        const QString name = u"poz. %1 %2"_s.arg(i + 1).arg(change.rows[i].description).trimmed();
        if (numbers_[i] > 0) {
            compare(name, change.rows[i].amount, i);
            continue;
        }
        isMore = true;
        others += u"- %1: było %2, nie ma jej w tabeli należności"_s.arg(
            name, amountInText(change.rows[i].amount));
    }
    compare(u"koszty upomnienia"_s, change.costs.amount, numbers_.size());
    if (!others.isEmpty())
        change.obstacle =
            u"Należności objęte tytułem zmieniły się z innego powodu niż wpłaty.\n"
            "Bez nowych wpłat:\n"_s +
            others.join(u'\n') +
            (isMore ? u"\n\nUżyj polecenia \"Wystaw zmieniony tytuł wykonawczy\"."_s
                    : u"\n\nO odpisie lub obniżeniu należności zawiadom pismem własnym."_s);
    else if (change.firstPaid == 0)
        change.obstacle = u"Po wystawieniu tytułu nie wpłynęła żadna wpłata na objęte nim "
                          "należności."_s;
}
} // namespace

double TitleChange::interestDue() const
{
    double due = costs.interestDue;
    for (const NoticeRow &row : rows)
        due += row.interestDue;
    return due;
}

bool TitleChange::isExtinguished() const
{
    double due = costs.due + interestDue();
    for (const NoticeRow &row : rows)
        due += row.due;
    return IsZeroGrosz(due);
}

TitleChange changeOf(const _TW1 &title, const Settlement &settlement, const _UPO &reminder)
{
    return TitleComparison(title, settlement, reminder).change();
}
