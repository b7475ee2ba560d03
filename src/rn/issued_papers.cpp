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
#include <ranges>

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
    if (fault.text.isEmpty())
        return {};
    return {u"nie można ich sprawdzić: "_s + fault.whole()};
}

SettledDocument settleMain(_DokRN1 document, PackedDate day, const TPLOAG &tables)
{
    document.showsInstalments = false;
    return settleOn(document, day, tables);
}

// --- Titles

/// Something of what a title claims was paid or written off until another day. Interest on
/// principal that is paid stands on no title.
bool isLowered(const RnDocument &titled, const RnDocument &later)
{
    for (size_t i = 0; i < titled.receivables.size(); ++i) {
        const Receivable &row = titled.receivables[i];
        const ReceivableResult &then = row.result;
        const ReceivableResult &now = later.receivables[i].result;
        const double principal = now.principalPaid + now.principalWrittenOff - then.principalPaid -
                                 then.principalWrittenOff;
        const double interest =
            now.interestPaid + now.interestWrittenOff - then.interestPaid - then.interestWrittenOff;
        const bool isTitled = isOverdue(row, titled.header.DtBr) ||
                              (IsKindMarked(GetKindCode(row.OpisN)) && then.totalDue > leastAmount);
        if (isTitled && std::max(principal, interest) > leastAmount)
            return true;
    }
    return false;
}

/// What the debtor has in hand stays right when payments are spread otherwise from now on.
_DokRN1 spreadAs(const RnDocument &source, _DokRN1 document)
{
    CalcCode code = CalcCode::of(document.main.header.KWF);
    code.mode = CalcCode::of(source.header.KWF).mode;
    document.main.header.KWF = code.text();
    return document;
}

SettledPaper settledAs(RnDocument source, Claimed claimed, const _DokRN1 &document, PackedDate day,
                       const TPLOAG &tables)
{
    SettledPaper paper{settleMain(document, day, tables), std::move(source)};
    if (paper.settlement)
        leaveOutOthers(paper.settlement->document, paper.source, claimed);
    return paper;
}

template <typename Paper>
std::optional<RnDocument> sourceOf(const Paper &paper, const _DokRN1 &document,
                                   const TPLOAG &tables)
{
    const RnHeader &header = document.main.header;
    return sourceOf(paper, document.sources, document.main,
                    tables.ratesOfDocument(CalcCode::of(header.KWF).interestKind, header.StPrc));
}

/// Without a settlement and a fault when nobody can tell what the title was made from.
template <typename Title>
SettledPaper settledTitle(const Title &title, const _DokRN1 &document, const TPLOAG &tables)
{
    const auto source = sourceOf(title, document, tables);
    if (!source)
        return {};
    const PackedDate day = title.CalcSummary().date;
    SettledPaper titled = settledAs(*source, Claimed::Overdue, document, day, tables);
    const PackedDate today = std::max(document.main.header.DtBr, tables.calendar().today());
    if (!titled.settlement || isSent(title, document) || today <= day)
        return titled;
    SettledPaper now = settledAs(*source, Claimed::Overdue, document, today, tables);
    const bool isOld =
        now.settlement && isLowered(titled.settlement->document, now.settlement->document);
    return isOld ? now : titled;
}

/// By name what the amounts follow from.
QStringList correctedRows(const SettledPaper &paper)
{
    const RnDocument &source = paper.source;
    const RnDocument &present = paper.settlement->document;
    const PresentRows rows = presentRowsOf(source, present);
    QStringList texts;
    const auto add = [&](const Receivable &row, const QString &change) {
        const QString name = StripMarkers(row.OpisN).trimmed();
        texts += (name.isEmpty() ? u"termin "_s + DateToText(row.TerZ) : name) + u": "_s + change;
    };
    for (size_t i = 0; i < source.receivables.size(); ++i) {
        const Receivable &row = source.receivables[i];
        if (rows.receivables[i] == 0) {
            add(row, u"nie ma jej w tabeli należności"_s);
            continue;
        }
        const Receivable &now = present.receivables[size_t(rows.receivables[i] - 1)];
        if (now.kwtN != row.kwtN)
            add(row, u"było %1, jest %2"_s.arg(amountInText(row.kwtN), amountInText(now.kwtN)));
        if (now.TerZ != row.TerZ)
            add(row, u"termin był %1, jest %2"_s.arg(DateToText(row.TerZ), DateToText(now.TerZ)));
    }
    const auto payment = [](const Payment &row) {
        return u"wpłata %1 z %2 "_s.arg(amountInText(row.kwtWpl), DateToText(row.dtWpl));
    };
    for (size_t i = 0; i < source.payments.size(); ++i)
        if (rows.payments[i] == 0)
            texts += payment(source.payments[i]) + u"usunięta lub poprawiona"_s;
    const std::vector<bool> isKnown = isAmong(rows.payments, present.payments.size());
    for (size_t i = 0; i < present.payments.size(); ++i)
        if (const Payment &row = present.payments[i];
            !isKnown[i] && !row.ZAZ && bookedOn(row) <= paper.settlement->date)
            texts += payment(row) + u"wprowadzona później"_s;
    return texts;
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

/// The same, had it been made from another settled document.
PaperAmounts amountsOf(const _HR &schedule, const RnDocument &settled, const _UPO &reminder,
                       const TPLOAG &tables)
{
    const InterestKind kind = CalcCode::of(settled.header.KWF).interestKind;
    _HR again;
    again.terms = schedule.terms;
    std::vector<PackedDate> dates;
    for (const _HR::Instalment &row : schedule.rows)
        dates.push_back(row.TerZR);
    makeInstalments(
        again, scheduledDebt(settled, reminder, tables.ratesOfDocument(kind, settled.header.StPrc)),
        dates);
    return amountsOf(again);
}

// --- What is told

/// `amounts` gives those of the paper that a settled document makes.
template <typename Paper, typename Amounts>
QStringList changesOf(const Paper &paper, const SettledPaper &settled, Amounts amounts)
{
    if (!settled.settlement)
        return notSettled(settled.fault);
    const QStringList changes = compare(amountsOf(paper), amounts(*settled.settlement));
    return changes.isEmpty() ? changes : changes + correctedRows(settled);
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

SettledPaper settledFor(const _TW1 &title, const _DokRN1 &document, const TPLOAG &tables)
{
    return settledTitle(title, document, tables);
}

SettledPaper settledFor(const _TYT &title, const _DokRN1 &document, const TPLOAG &tables)
{
    return settledTitle(title, document, tables);
}

QStringList changedAmounts(const _DokRN1 &document, const _TW1 &title, const TPLOAG &tables)
{
    if (title.IsManualNal() || !title.IsDated() || isReplaced(title, document.titles))
        return {};
    return changesOf(title, settledFor(title, document, tables), [&](const Settlement &settled) {
        const IssuedTitle present = updatedTitle(title, basisOf(document, settled));
        if (present.title)
            return amountsOf(*present.title);
        const bool hasCosts = !IsZeroGrosz(title.CalcSummary().reminderCosts);
        return PaperAmounts{
            .costs = {hasCosts ? costsDueOf(settled.document, document.reminder).amount : 0}};
    });
}

QStringList changedAmounts(const _DokRN1 &document, const _TYT &title, const TPLOAG &tables)
{
    if (!title.HasTitle())
        return {};
    return changesOf(title, settledFor(title, document, tables), [&](const Settlement &settled) {
        return amountsOf(updatedTitle(title, basisOf(document, settled)));
    });
}

QStringList changedAmounts(const _DokRN1 &document, const _UPO &reminder, const TPLOAG &tables)
{
    // Instalments were demanded by what was paid until then, which their table doesn't tell.
    if (!reminder.HasReminder() || CalcCode::of(reminder.CalcSummary().KWF).schedule)
        return {};
    const ReminderRow &letter = reminder.rows.front();
    const auto source = sourceOf(reminder, document, tables);
    if (!source)
        return {};
    return changesOf(
        reminder,
        settledAs(*source, Claimed::Overdue, spreadAs(*source, document), letter.dtUPO, tables),
        [&](const Settlement &settled) {
            return amountsOf(makeReminder(settled, ReminderKind::Reminder, letter));
        });
}

/// It has kept its own source.
QStringList changedAmounts(const _DokRN1 &document, const _DecUZ &decision, const TPLOAG &tables)
{
    if (!decision.HasDecision())
        return {};
    const RnDocument &source = decision.document;
    const SettledPaper settled =
        settledAs(source, Claimed::All, spreadAs(source, document), source.header.DtBr, tables);
    return changesOf(source, settled,
                     [](const Settlement &present) { return amountsOf(present.document); });
}

/// Its source is the last one that owed as much. Interest doesn't tell it: a rate may have been
/// corrected.
QStringList changedAmounts(const _DokRN1 &document, const _HR &schedule, const TPLOAG &tables)
{
    if (!schedule.HasRows() || !HasData(document.main))
        return {}; // the instalments were typed
    _DokRN1 debt = document;
    debt.main = withoutPaymentsOf(debt.main, document.instalments);
    for (RnDocument source : document.sources | std::views::reverse) {
        source.breaks = debt.main.breaks;
        const SettledPaper settled =
            settledAs(source, Claimed::All, debt, source.header.DtBr, tables);
        if (!settled.settlement)
            return notSettled(settled.fault);
        const auto amounts = [&](const RnDocument &owed) {
            return amountsOf(schedule, owed, document.reminder, tables);
        };
        const PaperAmounts then = amounts(source);
        const PaperAmounts made = amountsOf(schedule);
        if (compare({made.principal, {}, made.costs}, {then.principal, {}, then.costs}).isEmpty())
            return changesOf(schedule, settled,
                             [&](const Settlement &present) { return amounts(present.document); });
    }
    return {};
}
