#include "rn/settlement.h"

#include "rn/receivable_kind.h"
#include "rn/settlement_run.h"

#include <algorithm>

/// So little is left of a receivable by rounding, and is not written off.
static constexpr double leastWrittenOff = 0.099;

Settlement settle(const RnDocument &document, PackedDate date, const InterestRates &rates)
{
    SettlementRun run(document, date, rates);
    run.openReceivables();
    run.spreadPayments();
    run.chargeToTheEnd();
    return run.finish();
}

void sortByDates(RnDocument &document)
{
    std::stable_sort(document.receivables.begin(), document.receivables.end(),
                     [](const Receivable &a, const Receivable &b) { return a.TerZ < b.TerZ; });
    std::stable_sort(document.payments.begin(), document.payments.end(),
                     [](const Payment &a, const Payment &b) { return a.dtWpl < b.dtWpl; });
}

/// That of the days before it, and the same part of what was due from the start.
static double interestOfWriteOff(const Receivable &row, double principal, double accrued)
{
    return CalcProportionalAmount(row.OdsP, principal, row.kwtN) + accrued;
}

double waivedInterest(const Receivable &row)
{
    const ReceivableResult &result = row.result;
    const double accrued =
        result.interestCharged - row.OdsP - result.interestOnPaid - result.interestOnUnpaid;
    const bool hadPrincipalWrittenOff =
        IsKindNG(row.kpr) && !IsZeroAmount(result.principalWrittenOff);
    const double withPrincipal =
        hadPrincipalWrittenOff ? interestOfWriteOff(row, result.principalWrittenOff, accrued) : 0;
    return RoundKwota(result.interestWrittenOff - withPrincipal);
}

/// From this day on payments find less interest.
static PackedDate startOfWriteOff(const Receivable &row)
{
    return std::max(GetDateMarker(row.OpisODP, row.dtODP).date, row.dtODP);
}

std::vector<double> forgivenInterest(const RnDocument &settled, PackedDate date)
{
    double left = 0;
    std::vector<size_t> writeOffs;
    const std::vector<Receivable> &rows = settled.receivables;
    for (size_t i = 0; i < rows.size(); ++i) {
        if (rows[i].ZAZ)
            continue;
        left += waivedInterest(rows[i]);
        if (IsInterestWriteOff(rows[i].OpisODP, rows[i].kwtN) && startOfWriteOff(rows[i]) <= date)
            writeOffs.push_back(i);
    }
    // An earlier one takes all that it can before the next has its turn.
    std::ranges::stable_sort(writeOffs, {}, [&](size_t i) { return startOfWriteOff(rows[i]); });
    std::vector<double> forgiven(rows.size());
    for (const size_t i : writeOffs) {
        forgiven[i] = std::min(left, rows[i].kwtODP);
        left = RoundKwota(left - forgiven[i]);
    }
    return forgiven;
}

double SettlementRun::Debt::unpaid() const
{
    return RoundKwota(row->kwtN - result->principalPaid - result->principalWrittenOff);
}

/// Interest that was paid, or written off, for principal that is not. It stays charged: the whole
/// may have borne a grosz more than its parts do, and an instalment that is paid late bears
/// interest for days after its due date.
double SettlementRun::Debt::interestPaidAhead() const
{
    return RoundKwota(result->interestPaid + result->interestWrittenOff - row->OdsP -
                      interestOnWrittenOff - result->interestOnPaid);
}

bool SettlementRun::Debt::isPrincipal() const
{
    return IsKindNG(kind);
}

bool SettlementRun::Debt::bearsInterest() const
{
    return IsKindInterestBearing(kind);
}

SettlementRun::SettlementRun(const RnDocument &document, PackedDate date,
                             const InterestRates &rates)
    : result_{date,
              {rates, breaksOf(document), CalcCode::of(document.header.KWF).taxInterest()},
              document,
              _TREE_ZAP(_TREE_ZAP::Order::ReceivableFirst, date)}
    , code_(CalcCode::of(document.header.KWF))
{
    PrepareCalc(result_.document);
    int number = 0;
    for (Receivable &row : result_.document.receivables) {
        Debt debt;
        debt.row = &row;
        debt.result = &row.result;
        debt.number = ++number;
        debt.booked = bookedOn(row);
        const bool hasAmount = row.kwtN > leastAmount || row.OdsP > leastAmount;
        const bool isInTime = code_.schedule ? row.TerZ >= date : date >= debt.booked;
        debt.counts = hasAmount && row.TerZ != 0 && isInTime;
        debts_.push_back(debt);
    }
    findKinds();
}

Settlement SettlementRun::finish()
{
    for (const Debt &debt : debts_)
        result_.document.receivables[debt.number - 1].kpr = debt.kind;
    result_.ledger.CalcTotals();
    return std::move(result_);
}

void SettlementRun::findKinds()
{
    for (Debt &debt : debts_) {
        const QString &text = debt.row->OpisN;
        debt.kind = GetKindCode(text, code_.schedule, debt.row->TerZ, result_.date);
        debt.markerNo = GetMarkerNo(text);
        if (debt.markerNo)
            markerNos_.insert(*debt.markerNo);
    }
}

/// What fields every entry of a receivable has.
ZapRec SettlementRun::entryOf(ZapKind kind, const Debt &debt) const
{
    ZapRec entry;
    entry.kind = kind;
    entry.kindCode = debt.kind;
    entry.IdN = debt.number;
    entry.receivableText = debt.row->OpisN;
    entry.from = debt.row->TerZ;
    entry.receivableBooked = debt.booked;
    return entry;
}

// --- Opening

void SettlementRun::openReceivables()
{
    for (Debt &debt : debts_) {
        const Receivable &row = *debt.row;
        const bool isOpening = debt.counts && IsKindDue(debt.kind);
        if (row.ZAZ) {
            result_.excludedReceivables += isOpening;
            continue;
        }
        if (isOpening) {
            ZapRec entry = entryOf(ZapKind::Opening, debt);
            entry.amount = row.kwtN;
            entry.interest = isDueOn(debt, result_.date) ? row.OdsP : 0;
            entry.posted = row.TerZ;
            entry.receivableAmount = row.kwtN;
            if (code_.funds == FundMode::FA && debt.isPrincipal())
                entry.shares = SplitFundShares(row.OpisN, row.TerZ, row.TerZ, row.kwtN);
            debt.result->shares = entry.shares;
            result_.ledger.AddEntry(std::move(entry));
        }
        if (code_.schedule || row.kwtODP <= leastAmount)
            continue;
        if (IsInterestWriteOff(row.OpisODP, row.kwtN))
            openInterestWriteOff(debt);
        else if (isOpening)
            writeOff(debt);
    }
    std::ranges::stable_sort(interestWriteOffs_, {}, &InterestWriteOff::since);
}

void SettlementRun::writeOff(Debt &debt)
{
    const Receivable &row = *debt.row;
    const PackedDate booked = GetDateMarker(row.OpisODP, row.dtODP).date;
    if (debt.unpaid() < leastWrittenOff)
        return;
    if (result_.date < booked || result_.date < row.dtODP) {
        result_.later.writeOffs.add(row.kwtODP);
        return;
    }
    ZapRec entry = entryOf(ZapKind::WriteOff, debt);
    entry.IdW = 1;
    entry.receivableText = row.OpisODP;
    entry.receivableBooked = booked;
    entry.amount = std::min(row.kwtODP, debt.unpaid());
    if (debt.isPrincipal()) {
        InterestSum accrued;
        if (debt.bearsInterest())
            accrued = terms_.CalcTableInterest(row.TerZ, row.dtODP, entry.amount);
        ZapRec accrual = entry;
        accrual.kind = ZapKind::WrittenOffAccrual;
        accrual.amount = 0;
        accrual.interest = accrued.interest;
        accrual.posted = booked;
        accrual.days = accrued.days;
        result_.ledger.AddEntry(std::move(accrual));

        entry.interest = interestOfWriteOff(row, entry.amount, accrued.interest);
        entry.days = accrued.days;
        if (code_.funds == FundMode::FA)
            entry.shares = SplitFundShares(row.OpisN, row.TerZ, row.TerZ, entry.amount);
        debt.interestOnWrittenOff = accrued.interest;
    }
    debt.result->principalWrittenOff = entry.amount;
    debt.result->interestWrittenOff = entry.interest;
    debt.result->shares -= entry.shares;
    entry.posted = row.TerZ;
    entry.receivableAmount = row.kwtN;
    result_.ledger.AddEntry(std::move(entry));
}

void SettlementRun::openInterestWriteOff(Debt &debt)
{
    const Receivable &row = *debt.row;
    const PackedDate booked = GetDateMarker(row.OpisODP, row.dtODP).date;
    const PackedDate since = startOfWriteOff(row);
    if (result_.date >= since)
        interestWriteOffs_.push_back({&debt, booked, since, row.kwtODP});
    else
        result_.later.writeOffs.add(row.kwtODP);
}

/// Takes away what is due on a day, as far as the write-offs until then go.
void SettlementRun::writeOffInterest(PackedDate day)
{
    for (InterestWriteOff &writeOff : interestWriteOffs_) {
        if (writeOff.since > day)
            continue;
        writeOffInterest(writeOff, *writeOff.debt);
        for (Debt &debt : debts_)
            writeOffInterest(writeOff, debt);
    }
}

void SettlementRun::writeOffInterest(InterestWriteOff &writeOff, Debt &debt)
{
    ReceivableResult &result = *debt.result;
    const double amount = std::min(writeOff.left, result.interestDue);
    if (amount <= 0)
        return;
    writeOff.left = RoundKwota(writeOff.left - amount);
    result.interestWrittenOff = RoundKwota(result.interestWrittenOff + amount);
    result.interestDue = RoundKwota(result.interestDue - amount);
    result.totalDue = RoundKwota(result.principalDue + result.interestDue);
}

void SettlementRun::post(const InterestWriteOff &writeOff)
{
    const Receivable &row = *writeOff.debt->row;
    ZapRec entry = entryOf(ZapKind::WriteOff, *writeOff.debt);
    entry.IdW = 1;
    entry.receivableText = row.OpisODP.trimmed() + row.OpisN;
    entry.interest = RoundKwota(row.kwtODP - writeOff.left);
    entry.posted = row.TerZ;
    entry.from = writeOff.booked;
    entry.receivableBooked = writeOff.booked;
    result_.ledger.AddEntry(std::move(entry));
}

// --- Interest

PackedDate SettlementRun::interestStart(const Debt &debt) const
{
    return code_.schedule ? result_.date : debt.row->TerZ;
}

/// Where the interest on an instalment of a tax is too small until its due date, the schedule has
/// put that into the opening interest, and only what is later comes on top. When all instalments
/// together were too small, or somebody typed them, it isn't there, and is due with the later.
bool SettlementRun::bearsOnlyLateInterest(const Receivable &row) const
{
    const PackedDate since = result_.date;
    return code_.schedule && terms_.tax && row.OdsP > 0 &&
           terms_.CalcTableInterest(since, row.TerZ, row.kwtN).interest == 0 &&
           row.OdsP >= terms_.interestOnPart(since, row.TerZ, row.kwtN).interest;
}

/// Of an amount, or of a part of it.
InterestSum SettlementRun::interestOn(double amount, const Debt &debt, PackedDate day) const
{
    const PackedDate dueDate = debt.row->TerZ;
    if (day > dueDate && bearsOnlyLateInterest(*debt.row))
        return terms_.interestOnPart(dueDate, day, amount);
    const PackedDate since = interestStart(debt);
    return debt.isDivided ? terms_.interestOnPart(since, day, amount)
                          : terms_.CalcTableInterest(since, day, amount);
}

/// From when on something is due of a receivable. In a schedule interest accrues from the beginning
/// of the instalment period, and what bears none is due at any time.
bool SettlementRun::isDueOn(const Debt &debt, PackedDate day) const
{
    if (code_.schedule)
        return day >= result_.date || !debt.bearsInterest();
    return day >= debt.booked && (debt.bearsInterest() || day >= debt.row->TerZ);
}

/// Brings what is due of a receivable to the end of a day; false when nothing is due of it by then.
bool SettlementRun::charge(Debt &debt, PackedDate day)
{
    const Receivable &row = *debt.row;
    ReceivableResult &result = *debt.result;
    if (!debt.counts || row.ZAZ || !IsKindDue(debt.kind) || !isDueOn(debt, day))
        return false;
    if (debt.isPaidOff)
        return true;
    result.principalDue = debt.unpaid();
    InterestSum accrued;
    if (debt.bearsInterest() && result.principalDue > 0) {
        accrued = interestOn(result.principalDue, debt, day);
        result_.withoutRate.note(terms_.rates, NextDay(interestStart(debt)), day);
    }
    debt.interestDays = accrued.days;
    result.interestOnUnpaid = std::max(accrued.interest, debt.interestPaidAhead());
    result.interestCharged = RoundKwota(row.OdsP + debt.interestOnWrittenOff +
                                        result.interestOnPaid + result.interestOnUnpaid);
    result.interestDue =
        RoundKwota(result.interestCharged - result.interestPaid - result.interestWrittenOff);
    result.totalDue = RoundKwota(result.principalDue + result.interestDue);
    debt.isPaidOff = result.totalDue == 0;
    return true;
}

void SettlementRun::chargeAll(PackedDate day)
{
    for (Debt &debt : debts_)
        charge(debt, day);
    writeOffInterest(day);
}

SettlementRun::Due SettlementRun::dueOn(PackedDate day)
{
    chargeAll(day);
    Due due;
    for (const Debt &debt : debts_) {
        (debt.isPrincipal() ? due.principal : due.costs) += debt.result->principalDue;
        due.interest += debt.result->interestDue;
    }
    return {RoundKwota(due.principal), RoundKwota(due.interest), RoundKwota(due.costs)};
}

void SettlementRun::leaveOutLaterThan(PackedDate day)
{
    for (Debt &debt : debts_) {
        if (isDueOn(debt, day))
            continue;
        debt.counts = false;
        debt.result->principalDue = 0;
        debt.result->interestDue = 0;
    }
}

/// Of a receivable of which nothing is due yet.
void SettlementRun::noteLater(const Debt &debt)
{
    const Receivable &row = *debt.row;
    const double amount = debt.unpaid() + row.OdsP;
    if (!code_.schedule && !row.ZAZ && row.TerZ != 0 && amount > leastAmount)
        result_.later.receivables.add(amount);
}

void SettlementRun::chargeToTheEnd()
{
    for (Debt &debt : debts_) {
        // The instalments of a schedule bear interest until they are due.
        if (!charge(debt, code_.schedule ? debt.row->TerZ : result_.date)) {
            debt.result->principalDue = 0; // what was left of it when a part was paid ahead
            noteLater(debt);
            continue;
        }
        ZapRec entry = entryOf(ZapKind::Due, debt);
        entry.IdW = ZapId::SettlementDate;
        entry.amount = debt.result->principalDue;
        entry.interest = debt.result->interestOnUnpaid;
        entry.posted = debt.row->TerZ;
        entry.receivableAmount = debt.row->kwtN;
        entry.days = debt.interestDays;
        result_.ledger.AddEntry(std::move(entry));
    }
    writeOffInterest(result_.date);
    for (const InterestWriteOff &writeOff : interestWriteOffs_)
        post(writeOff);
}
