#include "rn/ledger.h"

#include "core/money.h"
#include "rn/receivable_kind.h"

#include <tuple>

bool IsZapTotalsZero(const ZapTotals &row)
{
    return IsZeroAmount(row.charges) && IsZeroAmount(row.writeOffs) && IsZeroAmount(row.payments) &&
           IsZeroAmount(row.refunds) && IsZeroAmount(row.due) && IsZeroAmount(row.overpayments);
}

void AddZapTotals(ZapTotals &row, const ZapTotals &other)
{
    row.charges += other.charges;
    row.writeOffs += other.writeOffs;
    row.payments += other.payments;
    row.refunds += other.refunds;
    row.due += other.due;
    row.overpayments += other.overpayments;
}

DebCredAcc GetZapTotalsBalance(const ZapTotals &row)
{
    return DebCredBalance(
        {1, row.charges - row.writeOffs, row.payments + row.overpayments - row.refunds});
}

bool _TREE_ZAP::Before::operator()(const ZapRec &left, const ZapRec &right) const
{
    if (order == Order::ReceivableFirst)
        return std::tie(left.IdN, left.IdW, left.NrZap) <
               std::tie(right.IdN, right.IdW, right.NrZap);
    return std::tie(left.IdW, left.NrZap, left.IdN) < std::tie(right.IdW, right.NrZap, right.IdN);
}

_TREE_ZAP::_TREE_ZAP(Order order, PackedDate settlementDate)
    : entries_(Before{order})
    , posts_(settlementDate != 0)
{
}

void _TREE_ZAP::AddEntry(ZapRec entry)
{
    if (IsZeroAmount(entry.amount) && IsZeroAmount(entry.interest) &&
        IsZeroAmount(entry.receivableAmount) && IsZeroAmount(entry.amountPaid))
        return;
    if (entries_.key_comp().order == Order::ReceivableFirst)
        entry.NrZap = ++lastNumber_;
    if (posts_)
        post(entry);
    entries_.insert(std::move(entry));
}

void _TREE_ZAP::CalcTotals()
{
    const DebCredAcc interest = GetZapTotalsBalance(totals.interest);
    totals.interest.due = interest.debit;
    totals.interest.overpayments = interest.credit;
    totals.overall = {};
    for (const ZapTotals *row : {&totals.principal, &totals.interest, &totals.KU})
        AddZapTotals(totals.overall, *row);
}

void _TREE_ZAP::post(const ZapRec &entry)
{
    const bool isPrincipal = IsKindNG(entry.kindCode);
    const auto postAmount = [&](double ZapTotals::*column, double amount) {
        if (isPrincipal)
            postPrincipal(entry, column, amount);
        else if (ZapTotals *row = costsRow(entry.kindCode))
            row->*column += amount;
    };
    switch (entry.kind) {
    case ZapKind::Opening:
        postAmount(&ZapTotals::charges, entry.receivableAmount);
        totals.interest.charges += entry.interest;
        break;
    case ZapKind::Due:
        postAmount(&ZapTotals::due, entry.amount);
        totals.interest.charges += entry.interest;
        break;
    case ZapKind::WriteOff:
        postAmount(&ZapTotals::writeOffs, entry.amount);
        if (entry.interest > leastAmount)
            totals.interest.writeOffs += entry.interest;
        break;
    case ZapKind::WrittenOffAccrual:
        if (entry.interest > leastAmount)
            totals.interest.charges += entry.interest;
        break;
    case ZapKind::PrincipalPaid:
        postAmount(&ZapTotals::payments, entry.amount);
        totals.interest.charges += entry.interest;
        break;
    case ZapKind::InterestPaid: totals.interest.payments += entry.amount; break;
    case ZapKind::Prepayment: postAmount(&ZapTotals::payments, entry.amount); break;
    case ZapKind::Refund:
        if (entry.amount > leastAmount) {
            totals.principal.refunds += entry.amount;
            totals.principal.payments += entry.amount;
        }
        break;
    case ZapKind::Overpayment: totals.principal.overpayments += entry.amount; break;
    case ZapKind::CapitalInterestPaid:
    case ZapKind::CapitalInterestPrepaid:
    case ZapKind::Payment: break;
    }
}

void _TREE_ZAP::postPrincipal(const ZapRec &entry, double ZapTotals::*column, double amount)
{
    totals.principal.*column += amount;
    totals.BP.*column += entry.shares.BP;
    totals.GW.*column += entry.shares.GW;
    totals.GD.*column += entry.shares.GD;
}

/// None for what is not yet due, and for interest that was entered as a receivable.
ZapTotals *_TREE_ZAP::costsRow(int kindCode)
{
    if (IsKindKU(kindCode))
        return &totals.KU;
    if (IsKindKS(kindCode))
        return &totals.KS;
    if (IsKindKP(kindCode))
        return &totals.KP;
    return IsKindNK(kindCode) ? &totals.NK : nullptr;
}
