#include "rn/issued_papers.h"

#include "core/document_formats.h"
#include "core/money.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/overdue.h"
#include "rn/receivable_kind.h"
#include "rn/reminder_costs.h"
#include "rn/schedule_document.h"
#include "rn/schedule_generation.h"
#include "rn/title_data_issue.h"
#include "rn/title_issue.h"

#include <algorithm>
#include <numeric>
#include <set>

using namespace Qt::StringLiterals;

namespace
{
/// Of each row, whatever their order: rows of one day may have changed places.
struct PaperAmounts {
    std::vector<double> principal = {};
    std::vector<double> interest = {};
    std::vector<double> costs = {};
};

/// Only the amounts that the other doesn't have: "500,00 + 12,10".
QString apart(const std::vector<double> &amounts, const std::vector<double> &others)
{
    std::vector<double> own;
    std::ranges::set_difference(amounts, others, std::back_inserter(own));
    QStringList texts;
    for (const double amount : own)
        texts += amountInText(amount);
    return texts.isEmpty() ? amountInText(0) : texts.join(u" + ");
}

void compare(QStringList &changes, const QString &name, std::vector<double> before,
             std::vector<double> now)
{
    for (std::vector<double> *amounts : {&before, &now}) {
        std::erase_if(*amounts, IsZeroGrosz);
        std::ranges::transform(*amounts, amounts->begin(), RoundKwota);
        std::ranges::sort(*amounts);
    }
    if (before == now)
        return;
    const auto sum = [](const std::vector<double> &amounts) {
        return RoundKwota(std::accumulate(amounts.begin(), amounts.end(), 0.0));
    };
    const bool isOtherSum = sum(before) != sum(now);
    changes += u"%1: było %2, jest %3"_s.arg(
        name, isOtherSum ? amountInText(sum(before)) : apart(before, now),
        isOtherSum ? amountInText(sum(now)) : apart(now, before));
}

QStringList compare(const PaperAmounts &before, const PaperAmounts &now)
{
    QStringList changes;
    compare(changes, u"należność główna"_s, before.principal, now.principal);
    compare(changes, u"odsetki"_s, before.interest, now.interest);
    compare(changes, u"koszty"_s, before.costs, now.costs);
    return changes;
}

QStringList notSettled(const SettlementFault &fault)
{
    return {u"nie można ich sprawdzić: "_s + fault.whole()};
}

SettledDocument settleMain(_DokRN1 document, PackedDate day, const TPLOAG &tables)
{
    document.showsInstalments = false;
    return settleOn(document, day, tables);
}

// --- Titles

/// Interest on principal that is paid stands on no title.
bool isTitled(const Receivable &row, PackedDate day)
{
    return isOverdue(row, day) ||
           (IsKindMarked(GetKindCode(row.OpisN)) && row.result.totalDue > leastAmount);
}

/// The last day on which something of what the title claims was paid or written off after its own;
/// 0 for none.
PackedDate loweredSince(const Settlement &titled, const _DokRN1 &document, const TPLOAG &tables)
{
    const PackedDate today = std::max(titled.date, tables.calendar().today());
    const SettledDocument now = settleMain(document, today, tables);
    PackedDate last = 0;
    if (!now.settlement)
        return last;
    const std::vector<Receivable> &rows = titled.document.receivables;
    for (const ZapRec &entry : now.settlement->ledger) {
        const bool isPaid =
            entry.kind == ZapKind::PrincipalPaid || entry.kind == ZapKind::InterestPaid;
        const bool isWrittenOff = entry.kind == ZapKind::WriteOff;
        if ((!isPaid && !isWrittenOff) || entry.IdN > int(rows.size()))
            continue;
        const Receivable &row = rows[size_t(entry.IdN - 1)];
        const PackedDate day = isPaid ? entry.paid : std::max(entry.receivableBooked, row.dtODP);
        const bool isOfAll = isWrittenOff && IsInterestWriteOff(row.OpisODP, row.kwtN);
        if (day > titled.date && (isOfAll || isTitled(row, titled.date)))
            last = std::max(last, day);
    }
    return last;
}

SettledDocument settledFor(PackedDate day, bool isSent, const _DokRN1 &document,
                           const TPLOAG &tables)
{
    SettledDocument titled = settleMain(document, day, tables);
    const PackedDate last =
        isSent || !titled.settlement ? 0 : loweredSince(*titled.settlement, document, tables);
    return last == 0 ? titled
                     : settleMain(document, std::max(last, document.main.header.DtBr), tables);
}

PaperAmounts amountsOf(const _TW1 &title)
{
    PaperAmounts amounts{.costs = {title.CalcSummary().reminderCosts}};
    for (const TitlePosition &position : title.Positions) {
        amounts.principal.push_back(position.amount);
        amounts.interest.push_back(position.interest);
    }
    return amounts;
}

PaperAmounts amountsOf(const _TYT &title)
{
    PaperAmounts amounts{.costs = {title.positions.GetReal(title.positions.FindField(u"P78"))}};
    for (const TitleRow &row : title.rows) {
        amounts.principal.push_back(row.P33);
        amounts.interest.push_back(row.P37);
    }
    return amounts;
}

/// Further titles have the number of the one that they belong to.
bool isReplaced(const _TW1 &title, const _TbTW &titles)
{
    const _TW1 *current = titles.LastMainTitle();
    return current && current->GetNrTW() != title.GetNrTW();
}

// --- Letters

PaperAmounts amountsOf(const _UPO &reminder)
{
    PaperAmounts amounts;
    for (const ReminderRow &row : reminder.rows) {
        // Its own costs, and what older letters demanded that wasn't overdue
        if (row.terZ >= row.dtUPO)
            continue;
        amounts.principal.push_back(row.Kwt);
        amounts.interest.push_back(row.KwtODS);
    }
    return amounts;
}

// --- The attachment of a decision

PaperAmounts amountsOf(const RnDocument &settled)
{
    PaperAmounts amounts;
    for (const Receivable &row : settled.receivables) {
        const bool isCost = IsKindMarked(GetKindCode(row.OpisN));
        (isCost ? amounts.costs : amounts.principal).push_back(row.result.principalDue);
        amounts.interest.push_back(row.result.interestDue);
    }
    return amounts;
}

// --- Schedules

PaperAmounts amountsOf(const _HR &schedule)
{
    const _HR::Instalment all = schedule.CalcSummary();
    return {{all.RNG}, {all.ROdsP}, {all.RKU}};
}

/// As if it had been made when that much was known.
QStringList changesSince(PackedDate day, const _HR &schedule, const _DokRN1 &document,
                         const TPLOAG &tables)
{
    const SettledDocument settled = settleMain(document, day, tables);
    if (!settled.settlement)
        return notSettled(settled.fault);
    _HR present;
    present.terms = schedule.terms;
    std::vector<PackedDate> dates;
    for (const _HR::Instalment &row : schedule.rows)
        dates.push_back(row.TerZR);
    makeInstalments(present,
                    scheduledDebt(settled.settlement->document, document.reminder,
                                  settled.settlement->terms.rates),
                    dates);
    return compare(amountsOf(schedule), amountsOf(present));
}
} // namespace

bool isSent(const _TW1 &title, const _DokRN1 &document)
{
    const _TW1 *main = document.titles.FindById(MakeIdTW(title.GetNrTW(), 0));
    return title.IsSent() || (main && main->IsSent());
}

bool isSent(const _TYT &title, const _DokRN1 & /*document*/)
{
    return title.status.IsSent();
}

SettledDocument settledFor(const _TW1 &title, const _DokRN1 &document, const TPLOAG &tables)
{
    return settledFor(title.CalcSummary().date, isSent(title, document), document, tables);
}

SettledDocument settledFor(const _TYT &title, const _DokRN1 &document, const TPLOAG &tables)
{
    return settledFor(title.CalcSummary().date, isSent(title, document), document, tables);
}

QStringList changedAmounts(const _DokRN1 &document, const _TW1 &title, const TPLOAG &tables)
{
    if (title.IsManualNal() || !title.IsDated() || isReplaced(title, document.titles))
        return {};
    const SettledDocument settled = settledFor(title, document, tables);
    if (!settled.settlement)
        return notSettled(settled.fault);
    const IssuedTitle present = updatedTitle(title, basisOf(document, *settled.settlement));
    return compare(amountsOf(title), present.title ? amountsOf(*present.title) : PaperAmounts());
}

QStringList changedAmounts(const _DokRN1 &document, const _TYT &title, const TPLOAG &tables)
{
    if (!title.HasTitle())
        return {};
    const SettledDocument settled = settledFor(title, document, tables);
    if (!settled.settlement)
        return notSettled(settled.fault);
    return compare(amountsOf(title),
                   amountsOf(updatedTitle(title, basisOf(document, *settled.settlement))));
}

QStringList changedAmounts(const _DokRN1 &document, const _UPO &reminder, const TPLOAG &tables)
{
    // Instalments were demanded by what was paid until then, which their table doesn't tell.
    if (!reminder.HasReminder() || CalcCode::of(reminder.CalcSummary().KWF).schedule)
        return {};
    const ReminderRow &letter = reminder.rows.front();
    const SettledDocument settled = settleMain(document, letter.dtUPO, tables);
    if (!settled.settlement)
        return notSettled(settled.fault);
    return compare(amountsOf(reminder),
                   amountsOf(makeReminder(*settled.settlement, ReminderKind::Reminder, letter)));
}

QStringList changedAmounts(const _DokRN1 &document, const _DecUZ &decision, const TPLOAG &tables)
{
    if (!decision.HasDecision())
        return {};
    const SettledDocument settled = settleMain(document, decision.document.header.DtBr, tables);
    if (!settled.settlement)
        return notSettled(settled.fault);
    return compare(amountsOf(decision.document), amountsOf(settled.settlement->document));
}

/// The document may have been settled later than on the day of the schedule, with what was paid,
/// refunded or written off until then. Only the document knew that.
QStringList changedAmounts(const _DokRN1 &document, const _HR &schedule, const TPLOAG &tables)
{
    if (!schedule.HasRows() || !HasData(document.main))
        return {}; // the instalments were typed
    _DokRN1 debt = document;
    debt.main = withoutPaymentsOf(debt.main, document.instalments);
    const PackedDate made = std::max(schedule.terms.DtPSZ, schedule.DtHR);
    const QStringList changes = changesSince(made, schedule, debt, tables);
    if (changes.isEmpty())
        return {};
    std::set<PackedDate> days{schedule.terms.DtPSZ};
    const auto add = [&days](PackedDate day, const QString &description) {
        days.insert({day, GetDateMarker(description, day).date});
    };
    // Each day costs a settlement, so those on which instalments were paid are left out.
    for (const Payment &row : withoutInstalmentPayments(debt.main, schedule.terms).payments) {
        add(row.dtWpl, row.OpisWpl);
        add(row.dtZwrt, row.OpisZwrt);
    }
    for (const Receivable &row : document.main.receivables)
        add(row.dtODP, row.OpisODP);
    const bool fits = std::ranges::any_of(days, [&](PackedDate day) {
        return day >= schedule.terms.DtPSZ && changesSince(day, schedule, debt, tables).isEmpty();
    });
    return fits ? QStringList() : changes;
}
