#include "attachments/title_change.h"

#include "attachments/reminder_costs.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"
#include "rn/settlement.h"
#include "titles/title.h"

#include <algorithm>
#include <cmath>
#include <set>

using namespace Qt::StringLiterals;

namespace
{
/// The settled document beside the one that its title was made from.
class TitleComparison
{
public:
    TitleComparison(const _TW1 &title, const RnDocument &source, const Settlement &settlement,
                    const _UPO &reminder);

    TitleChange change() const;

private:
    /// What is due of the positions, and then of the costs.
    using Amounts = std::vector<double>;

    Settlement withoutNewPayments(PackedDate after = 0) const;
    RnDocument paidThrough(PackedDate day, const std::vector<const ZapRec *> &repayments) const;
    Amounts dueOf(const RnDocument &settled) const;
    bool isOwnCost(const Receivable &row) const;
    CostsDue costsOf(RnDocument settled) const;
    void addPayments(TitleChange &change, Amounts due) const;
    void addDays(TitleChange &change) const;
    void addObstacles(TitleChange &change, const Amounts &withoutPayments) const;

    const _TW1 &title_;
    const Settlement &settlement_;
    const _UPO &reminder_;
    PackedDate day_;               ///< of the title
    std::vector<ClaimedRow> rows_; ///< in step with the positions
    std::vector<bool> isNew_;      ///< by payments: the title doesn't contain it
};

TitleComparison::TitleComparison(const _TW1 &title, const RnDocument &source,
                                 const Settlement &settlement, const _UPO &reminder)
    : title_(title)
    , settlement_(settlement)
    , reminder_(reminder)
    , day_(title.CalcSummary().date)
    , rows_(claimedRowsOf(source, settlement.document))
{
    isNew_ = isAmong(presentRowsOf(source, settlement.document).payments,
                     settlement.document.payments.size());
    isNew_.flip();
}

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

TitleComparison::Amounts TitleComparison::dueOf(const RnDocument &settled) const
{
    Amounts amounts;
    for (const ClaimedRow &row : rows_)
        amounts.push_back(title_.version().rounded(
            row.number > 0 ? settled.receivables[size_t(row.number - 1)].result.principalDue : 0));
    const double costs = title_.CalcSummary().reminderCosts;
    const CostsDue due = costsOf(settled);
    const bool areTyped = !due.areKnown; // and paid by nobody
    amounts.push_back(areTyped || IsZeroGrosz(costs) ? costs : due.amount);
    return amounts;
}

/// Those of later days alone, when one is given.
Settlement TitleComparison::withoutNewPayments(PackedDate after) const
{
    RnDocument document = settlement_.document;
    for (size_t i = 0; i < isNew_.size(); ++i)
        document.payments[i].ZAZ |= isNew_[i] && document.payments[i].dtWpl > after;
    return settle(document, settlement_.date, settlement_.terms.rates);
}

// --- What they have changed

TitleChange TitleComparison::change() const
{
    const Amounts before = dueOf(withoutNewPayments().document);
    const Amounts now = dueOf(settlement_.document);
    TitleChange change{.date = settlement_.date};
    for (size_t i = 0; i < rows_.size(); ++i) {
        const TitlePosition &position = title_.Positions[i];
        NoticeRow &row = change.rows.emplace_back(
            NoticeRow{.arose = position.periodFrom, .amount = position.amount, .due = now[i]});
        if (rows_[i].number == 0) {
            row.due = row.amount; // for all that is known
            continue;
        }
        const Receivable &receivable =
            settlement_.document.receivables[size_t(rows_[i].number - 1)];
        row.description = StripMarkers(receivable.OpisN).trimmed();
        row.interestDue = receivable.result.interestDue;
    }
    change.costs = {.amount = title_.CalcSummary().reminderCosts, .due = now.back()};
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
void TitleComparison::addPayments(TitleChange &change, Amounts due) const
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
        const Amounts left = dueOf(day < lastTitled ? withoutNewPayments(day).document
                                                    : paidThrough(day, repayments));
        for (size_t i = 0; i < left.size(); ++i) {
            const double paid = RoundKwota(due[i] - left[i]);
            if (paid <= leastAmount)
                continue;
            NoticeRow &row = i < change.rows.size() ? change.rows[i] : change.costs;
            row.payments.push_back({day, paid});
            due[i] = left[i];
        }
    }
}

/// Those that have repaid something, and those that have paid interest alone.
void TitleComparison::addDays(TitleChange &change) const
{
    std::set<PackedDate> days;
    const auto addRow = [&days](const NoticeRow &row) {
        for (const NoticePayment &payment : row.payments)
            days.insert(payment.day);
    };
    std::ranges::for_each(change.rows, addRow);
    addRow(change.costs);
    for (const ZapRec &entry : settlement_.ledger)
        if (entry.kind == ZapKind::InterestPaid && isNew_[size_t(entry.IdW - 1)] &&
            (std::ranges::find(rows_, entry.IdN, &ClaimedRow::number) != rows_.end() ||
             (!IsZeroGrosz(change.costs.amount) &&
              isOwnCost(settlement_.document.receivables[size_t(entry.IdN - 1)]))))
            days.insert(entry.paid);
    if (!days.empty()) {
        change.firstPaid = *days.begin();
        change.lastPaid = *days.rbegin();
    }
}

void TitleComparison::addObstacles(TitleChange &change, const Amounts &withoutPayments) const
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
        const double now = withoutPayments[i];
        if (std::abs(now - titled) <= leastAmount)
            return;
        isMore |= now > titled;
        others += u"- %1: było %2, jest %3"_s.arg(name, amountInText(titled), amountInText(now));
    };
    for (size_t i = 0; i < rows_.size(); ++i) {
        const QString name = u"poz. %1 %2"_s.arg(i + 1).arg(change.rows[i].description).trimmed();
        if (rows_[i].number > 0) {
            compare(name, change.rows[i].amount, i);
            const PackedDate dueDate =
                settlement_.document.receivables[size_t(rows_[i].number - 1)].TerZ;
            if (dueDate != rows_[i].then.TerZ)
                others += u"- %1: termin zapłaty był %2, jest %3"_s.arg(
                    name, DateToText(rows_[i].then.TerZ), DateToText(dueDate));
            isMore |= dueDate != rows_[i].then.TerZ;
            continue;
        }
        isMore = true;
        others += u"- %1: było %2, nie ma jej w tabeli należności"_s.arg(
            name, amountInText(change.rows[i].amount));
    }
    compare(u"koszty upomnienia"_s, change.costs.amount, rows_.size());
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

TitleChange changeOf(const _TW1 &title, const Settlement &settlement, const _UPO &reminder,
                     const PaperSources &sources)
{
    const auto source = sourceOf(title, sources);
    if (!source)
        return {.obstacle =
                    u"Nie można ustalić, z jakich należności i wpłat powstał tytuł: dokument "
                    "zmienił się od tego czasu.\n\n"
                    "Użyj polecenia \"Wystaw zmieniony tytuł wykonawczy\"."_s};
    return TitleComparison(title, *source, settlement, reminder).change();
}
