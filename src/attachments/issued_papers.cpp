#include "attachments/issued_papers.h"

#include "attachments/reminder_costs.h"
#include "attachments/schedule_document.h"
#include "attachments/schedule_generation.h"
#include "attachments/title_data_issue.h"
#include "attachments/title_issue.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"

#include <algorithm>
#include <numeric>

using namespace Qt::StringLiterals;

// --- What a paper claims, settled anew

/// Of the main document. Without a settlement and a fault nobody can tell.
struct SettledPaper : SettledDocument {
    RnDocument source = {}; ///< what the paper was made from
};

static SettledPaper settledAs(RnDocument source, _DokRN1 document, PackedDate day,
                              const TPLOAG &tables)
{
    document.showsInstalments = false;
    SettledPaper paper{settleOn(document, day, tables), std::move(source)};
    if (paper.settlement)
        leaveOutOthers(paper.settlement->document, paper.source);
    return paper;
}

/// What the debtor has in hand stays right when payments are spread otherwise from now on.
static SettledPaper settledAsThen(const RnDocument &source, _DokRN1 document, const TPLOAG &tables)
{
    CalcCode code = CalcCode::of(document.main.header.KWF);
    code.mode = CalcCode::of(source.header.KWF).mode;
    document.main.header.KWF = code.text();
    return settledAs(source, std::move(document), source.header.DtBr, tables);
}

/// Something of what a title claims was paid or written off since its day. What the write-off of
/// another debt has freed came in before.
static bool isLowered(const RnDocument &titled, const RnDocument &now)
{
    const auto isSince = [&](PackedDate day) { return day > titled.header.DtBr; };
    bool isLess = false;
    bool isAny = std::ranges::any_of(now.payments, isSince, &Payment::dtWpl);
    for (size_t i = 0; i < titled.receivables.size(); ++i) {
        const Receivable &row = titled.receivables[i];
        const ReceivableResult &then = row.result;
        const ReceivableResult &later = now.receivables[i].result;
        if (row.ZAZ || (IsKindMarked(GetKindCode(row.OpisN)) && then.totalDue <= leastAmount))
            continue;
        isAny |= isSince(row.dtODP);
        const double principal = later.principalPaid + later.principalWrittenOff -
                                 then.principalPaid - then.principalWrittenOff;
        const double interest = later.interestPaid + later.interestWrittenOff - then.interestPaid -
                                then.interestWrittenOff;
        isLess |= std::max(principal, interest) > leastAmount;
    }
    return isAny && isLess;
}

static bool isSent(const _TYT &title, const _DokRN1 & /*document*/)
{
    return title.status.IsSent();
}

/// On the day of the title. One that wasn't sent can still contain what was paid or written off
/// since: then it is today.
template <typename Title>
static SettledPaper settledTitle(const Title &title, const _DokRN1 &document, const TPLOAG &tables)
{
    const auto source = sourceOf(title, document.sources);
    if (!source)
        return {};
    SettledPaper titled = settledAs(*source, document, source->header.DtBr, tables);
    const PackedDate today = tables.calendar().today();
    if (!titled.settlement || isSent(title, document) || today <= source->header.DtBr)
        return titled;
    SettledPaper now = settledAs(*source, document, today, tables);
    return now.settlement && isLowered(titled.settlement->document, now.settlement->document)
               ? now
               : titled;
}

/// It stays as it is then, and so does a further one, which repeats it.
bool isSent(const _TW1 &title, const _DokRN1 &document)
{
    const _TW1 *main = document.titles.FindById(MakeIdTW(title.GetNrTW(), 0));
    return title.IsSent() || (main && main->IsSent());
}

// --- What is told

/// By name what the amounts follow from.
static QStringList correctedRows(const SettledPaper &paper)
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

/// `amountsNow` gives what the paper would say of its receivables as they are settled now.
template <typename AmountsNow>
static QStringList changesOf(const PaperAmounts &paper, const SettledPaper &now,
                             AmountsNow amountsNow)
{
    if (!now.settlement)
        return now.fault.text.isEmpty()
                   ? QStringList()
                   : QStringList{u"nie można ich sprawdzić: "_s + now.fault.whole()};
    const QStringList changes = differences(paper, amountsNow(*now.settlement));
    return changes.isEmpty() ? changes : changes + correctedRows(now);
}

// What a title would say of its document as it is settled now. Costs that were typed stay.

static PaperAmounts renewedAmounts(const _TW1 &title, const TitleBasis &basis)
{
    const std::optional<_TW1> again = updatedTitle(title, basis).title;
    return again ? amountsOf(*again) : PaperAmounts();
}

static PaperAmounts renewedAmounts(const _TYT &title, const TitleBasis &basis)
{
    PaperAmounts amounts = amountsOf(titleDataOf(basis));
    if (!costsDueOf(basis.settled(), basis.document.reminder).areKnown)
        amounts.costs = amountsOf(title).costs;
    return amounts;
}

/// Costs alone make no title: of one that had some, those that are due are told.
template <typename Title>
static QStringList changesOfTitle(const Title &title, const _DokRN1 &document, const TPLOAG &tables)
{
    const PaperAmounts before = amountsOf(title);
    return changesOf(before, settledTitle(title, document, tables), [&](const Settlement &settled) {
        const PaperAmounts again = renewedAmounts(title, basisOf(document, settled));
        if (!again.principal.empty())
            return again;
        const double costs = costsDueOf(settled.document, document.reminder).amount;
        return PaperAmounts{.costs = {IsZeroGrosz(before.costs[0]) ? 0 : costs}};
    });
}

bool isReplaced(const _TW1 &title, const _TbTW &titles)
{
    const _TW1 *current = titles.LastMainTitle();
    return current && current->GetNrTW() != title.GetNrTW();
}

QStringList changedAmounts(const _DokRN1 &document, const _TW1 &title, const TPLOAG &tables)
{
    const bool mayChange =
        !title.IsManualNal() && title.IsDated() && !isReplaced(title, document.titles);
    return mayChange ? changesOfTitle(title, document, tables) : QStringList();
}

QStringList changedAmounts(const _DokRN1 &document, const _TYT &title, const TPLOAG &tables)
{
    return title.HasTitle() ? changesOfTitle(title, document, tables) : QStringList();
}

QStringList changedAmounts(const _DokRN1 &document, const _UPO &reminder, const TPLOAG &tables)
{
    // Instalments were demanded by what was paid until then, which their table doesn't tell.
    if (!reminder.HasReminder() || CalcCode::of(reminder.CalcSummary().KWF).schedule)
        return {};
    const auto source = sourceOf(reminder, document.sources);
    if (!source)
        return {};
    return changesOf(
        amountsOf(reminder), settledAsThen(*source, document, tables),
        [](const Settlement &settled) { return amountsOf(sourceFrom(settled.document)); });
}

/// It has kept its own source.
QStringList changedAmounts(const _DokRN1 &document, const _DecUZ &decision, const TPLOAG &tables)
{
    if (!decision.HasDecision())
        return {};
    return changesOf(amountsOf(decision.document),
                     settledAsThen(decision.document, document, tables),
                     [](const Settlement &settled) { return amountsOf(settled.document); });
}

/// It is made again on its own dates: of a tax, its instalments can bear less than was owed.
QStringList changedAmounts(const _DokRN1 &document, const _HR &schedule, const TPLOAG &tables)
{
    const auto source = document.sources.find(paperName(schedule));
    if (!schedule.HasRows() || source == document.sources.end())
        return {};
    _DokRN1 debt = document;
    debt.main = withoutPaymentsOf(debt.main, document.instalments);
    const RnDocument known = withoutPaymentsOf(source->second, document.instalments);
    std::vector<PackedDate> dates;
    for (const _HR::Instalment &row : schedule.rows)
        dates.push_back(row.TerZR);
    return changesOf(
        amountsOf(schedule), settledAs(known, debt, known.header.DtBr, tables),
        [&](const Settlement &settled) {
            _HR again;
            again.terms = schedule.terms;
            const RnDocument owed = withReminderCosts(settled, document.reminder).document;
            makeInstalments(again, {owed, settled.terms.rates}, dates);
            return PaperAmounts{{again.terms.KwtNG}, {again.terms.OdsP}, {again.terms.KwtKU}};
        });
}

// --- Papers of other programs

/// Gives false when there is none.
static bool forgetLastPayment(std::vector<Payment> &payments, PackedDate day)
{
    PackedDate latest = DateMinusDays(day, 14);
    auto last = payments.end();
    for (auto row = payments.begin(); row != payments.end(); ++row)
        if (row->dtWpl >= latest && row->dtWpl <= day) {
            latest = row->dtWpl;
            last = row;
        }
    if (last == payments.end())
        return false;
    payments.erase(last);
    return true;
}

/// Money of the last days before a letter or a title is often entered when it is out, which then
/// claims more than the document owes.
template <typename Paper>
static void findSource(const Paper &paper, PaperSources &sources, _DokRN1 debt,
                       const TPLOAG &tables)
{
    constexpr int mostLatePayments = 3; // a long document takes a while to settle for each
    const PackedDate day = paper.CalcSummary().date;
    const std::vector<double> claims = amountsOf(paper).principal;
    const double claimed = std::accumulate(claims.begin(), claims.end(), 0.0);
    RnDocument &source = sources[paperName(paper)];
    for (int late = 0; late <= mostLatePayments; ++late) {
        const auto settled = settleOn(debt, day, tables).settlement;
        if (!settled)
            break;
        source = guessedSource(settled->document);
        if (sourceOf(paper, sources))
            return;
        double due = 0;
        for (const Receivable &row : source.receivables)
            due += row.ZAZ ? 0 : row.result.principalDue;
        if (due > claimed + leastAmount || !forgetLastPayment(debt.main.payments, day))
            break;
    }
    sources.erase(paperName(paper));
}

void findSources(_DokRN1 &document, const TPLOAG &tables)
{
    // Nobody waits while a document of many decades is settled for each of its papers.
    constexpr size_t mostSteps = 1000 * 1000;
    if (document.main.receivables.size() * document.main.payments.size() > mostSteps)
        return;
    _DokRN1 debt = document;
    debt.showsInstalments = false;
    const auto find = [&](const auto &paper, bool isThere) {
        if (isThere && !sourceOf(paper, document.sources))
            findSource(paper, document.sources, debt, tables);
    };
    find(document.reminder, document.reminder.HasReminder());
    find(document.title, document.title.HasTitle());
    for (const _TW1 &title : document.titles)
        find(title, !title.IsManualNal() && !isReplaced(title, document.titles));

    const _HR &schedule = document.schedule;
    const QString name = paperName(schedule);
    if (!schedule.HasRows() || !HasData(document.main) || document.sources.contains(name))
        return;
    debt.main = withoutPaymentsOf(debt.main, document.instalments);
    const PackedDate day = std::max(schedule.terms.DtPSZ, schedule.DtHR);
    if (const auto settled = settleOn(debt, day, tables).settlement)
        keepSource(document.sources, schedule, settled->document);
    if (!changedAmounts(document, schedule, tables).isEmpty())
        document.sources.erase(name);
}
