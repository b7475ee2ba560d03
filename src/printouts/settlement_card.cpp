#include "printouts/settlement_card.h"

#include "core/calendar.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "platform/program_info.h"
#include "platform/program_params.h"
#include "printouts/code_line.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"
#include "rn/settlement.h"

using namespace Qt::StringLiterals;

namespace
{

bool isAmount(double amount)
{
    return amount > leastAmount;
}

/// What nobody has described needs no name here: its group says what it is.
QString descriptionOf(const QString &receivableText)
{
    return receivableText.isEmpty()
               ? QString()
               : printedDescription(receivableText, GetKindCode(receivableText));
}

/// What the text says stands before the amount: "  -  Odpis       100,00 zł".
QString labelWithAmount(const QString &text, double amount)
{
    return text + FormatKwota12(amount) + u" zł"_s;
}

/// A schedule is settled from its beginning, and payments follow.
PackedDate lastDayOf(const Settlement &settlement)
{
    PackedDate last = settlement.date;
    for (const ZapRec &entry : settlement.ledger)
        last = std::max(last, entry.paid);
    return last;
}

void addAmounts(CardEntry &sums, const CardEntry &entry)
{
    for (int n = 0; n < cardColumnCount; ++n)
        sums.amounts[n] = RoundKwota(sums.amounts[n].value_or(0) + entry.amounts[n].value_or(0));
}

} // namespace

QString CardEntry::daysText() const
{
    return days == 0 ? QString() : u"%1"_s.arg(days, 4);
}

QString CardEntry::amountText(CardColumn column) const
{
    const std::optional<double> &amount = amounts[size_t(column)];
    return amount ? FormatKwota12(*amount) : QString();
}

/// Puts the lines of the ledger into the groups of a card.
class _DokRN_Out::Builder
{
public:
    explicit Builder(_DokRN_Out &card)
        : card_(card)
    {
    }

    void addToReceivable(const ZapRec &entry);
    void addToPayment(const ZapRec &entry);

private:
    void beginReceivable(const ZapRec &entry);
    void beginPayment(const ZapRec &entry);
    void addWriteOff(const ZapRec &entry);
    void setInterest(CardEntry &line, const ZapRec &entry);
    void setPaid(CardEntry &line, const ZapRec &entry);
    void add(const CardEntry &line);
    CardGroup &group() { return card_.groups.back(); }

    _DokRN_Out &card_;
    const ZapRec *accrual_ = nullptr; ///< of the principal that the next entry writes off
};

_DokRN_Out::_DokRN_Out(const Settlement &settlement, CardSide cardSide, const QString &fileName,
                       const TPLOAG &program, const TParametryAP &printouts)
    : side(cardSide)
    , hasEntries(!settlement.ledger.isEmpty())
    , name(settlement.document.header.NazDok)
    , registerName(fileName)
    , date(DateToText(lastDayOf(settlement)))
    , today(TodayText(program.calendar()))
    , stamp(printouts.UserStampLines)
{
    const CalcCode code = CalcCode::of(settlement.document.header.KWF);
    const QString subject = side == CardSide::Payments ? u"Rozliczanie wpłat."_s
                            : code.schedule            ? u"Harmonogram spłat zaległości."_s
                                                       : u"Rozliczanie należności."_s;
    title = u"VELT-YRT  %1  Dokument: %2"_s.arg(subject, name);
    view = fundModeCode(code.funds);
    allocation = allocationName(code, settlement.date);
    rates = interestOnPaper(namedDocumentKind(code.interestKind), settlement.document.header.StPrc);
    sums.amounts.fill(0);
    addTotals(settlement.ledger);
    if (side == CardSide::Receivables)
        addReceivables(settlement.ledger);
    else
        addPayments(settlement);
    notes = {programLine() + TodayStamp(program.calendar()), codeLine(settlement, program)};
}

Printout _DokRN_Out::printout() const
{
    if (!hasEntries)
        return {};
    int rows = 0;
    for (const CardGroup &group : groups)
        rows += int(group.entries.size()) + 2;
    const QString document = side == CardSide::Receivables ? u"Karta rozliczeń należności: "_s
                                                           : u"Karta rozliczeń wpłat: "_s;
    return {.caption = title,
            .lines = PrintText(),
            .drawing = {.name = document + name,
                        .rows = rows,
                        .draw = [card = *this](_OZE_Graphics &job) { card.Print(job); }}};
}

// --- The groups

void _DokRN_Out::addReceivables(const _TREE_ZAP &ledger)
{
    Builder builder(*this);
    for (const ZapRec &entry : ledger)
        builder.addToReceivable(entry);
}

void _DokRN_Out::addPayments(const Settlement &settlement)
{
    _TREE_ZAP payments(_TREE_ZAP::Order::PaymentFirst);
    for (ZapRec entry : settlement.ledger) {
        switch (entry.kind) {
        case ZapKind::PrincipalPaid:
        case ZapKind::InterestPaid:
        case ZapKind::Prepayment:
            // What is paid of an instalment has the day from which it bore interest.
            entry.from = settlement.document.receivables[entry.IdN - 1].TerZ;
            payments.AddEntry(entry);
            break;
        case ZapKind::Payment:
        case ZapKind::Overpayment:
        case ZapKind::Refund: payments.AddEntry(entry); break;
        default: break;
        }
    }
    Builder builder(*this);
    for (const ZapRec &entry : payments)
        builder.addToPayment(entry);
}

void _DokRN_Out::Builder::add(const CardEntry &line)
{
    addAmounts(group().sums, line);
    addAmounts(card_.sums, line);
    group().entries.push_back(line);
}

void _DokRN_Out::Builder::beginReceivable(const ZapRec &entry)
{
    CardGroup group;
    group.number = entry.IdN;
    group.isInterestWriteOff = entry.kind == ZapKind::WriteOff &&
                               IsZeroAmount(entry.receivableAmount) &&
                               !IsZeroAmount(entry.interest);
    group.amount = entry.receivableAmount;
    group.date = DateToText(entry.from);
    group.description = descriptionOf(entry.receivableText);
    card_.charged += group.amount;
    card_.groups.push_back(group);
}

void _DokRN_Out::Builder::setInterest(CardEntry &line, const ZapRec &entry)
{
    if (!isAmount(entry.interest))
        return;
    line.days = entry.days;
    line[CardColumn::Interest] = entry.interest;
    group().hasMore = true;
}

/// What a payment gave to a receivable.
void _DokRN_Out::Builder::setPaid(CardEntry &line, const ZapRec &entry)
{
    const bool isInterest = entry.kind == ZapKind::InterestPaid;
    line[isInterest ? CardColumn::InterestPaid : CardColumn::PrincipalPaid] = entry.amount;
    (isInterest || IsKindNG(entry.kindCode) ? group().paysClaims : group().hasMore) = true;
    if (!isInterest)
        setInterest(line, entry);
}

void _DokRN_Out::Builder::addToReceivable(const ZapRec &entry)
{
    switch (entry.kind) {
    case ZapKind::Payment:
    case ZapKind::Overpayment:
    case ZapKind::Refund: return;
    case ZapKind::WrittenOffAccrual: accrual_ = &entry; return;
    default: break;
    }
    if (card_.groups.empty() || group().number != entry.IdN)
        beginReceivable(entry);

    const QString payment = FormatWplNr(entry.IdW);
    const QString kind = GetKindSymbol(GetKindCode(entry.receivableText));
    CardEntry line{.description = StripMarkers(entry.paymentText).trimmed(),
                   .date = DateToText(entry.posted)};
    switch (entry.kind) {
    case ZapKind::Opening:
        if (!isAmount(entry.interest))
            return;
        line.label = u"  +  Odsetki początkowe "_s;
        line.date.clear();
        setInterest(line, entry);
        break;
    case ZapKind::PrincipalPaid:
        line.label = payment + u"Wpł."_s + kind;
        setPaid(line, entry);
        break;
    case ZapKind::Prepayment:
        line.label = payment + u"Npł."_s + kind;
        line.date = DateToText(entry.paymentBooked);
        setPaid(line, entry);
        break;
    case ZapKind::InterestPaid:
        line.label = payment + u"Wpł.Ods"_s;
        setPaid(line, entry);
        break;
    case ZapKind::Due:
        if (!isAmount(entry.amount) && !isAmount(entry.interest))
            return;
        line.label = u"  +  Zaległość do zapłaty"_s;
        line.date.clear();
        line[CardColumn::Balance] = entry.amount;
        setInterest(line, entry);
        group().hasMore = true;
        break;
    case ZapKind::WriteOff: addWriteOff(entry); return;
    default: return;
    }
    add(line);
}

/// Principal was charged interest until the day on which it was written off. That interest is
/// written off with it, in a line of its own, so that the column holds what is owed.
void _DokRN_Out::Builder::addWriteOff(const ZapRec &entry)
{
    const ZapRec *accrual = std::exchange(accrual_, nullptr);
    if (isAmount(entry.amount)) {
        CardEntry line{.label = labelWithAmount(u"  -  Odpis "_s, entry.amount),
                       .date = DateToText(entry.receivableBooked),
                       .hasOwnDate = true};
        if (accrual) {
            line.days = accrual->days;
            line[CardColumn::Interest] = accrual->interest;
        }
        card_.takenBack += entry.amount;
        add(line);
    }
    if (isAmount(entry.interest)) {
        CardEntry line{.label =
                           isAmount(entry.amount) ? u"  -  Odpis odsetek"_s : u"  -  Odpis "_s};
        line[CardColumn::Interest] = -entry.interest;
        add(line);
    }
    group().hasMore = true;
}

void _DokRN_Out::Builder::beginPayment(const ZapRec &entry)
{
    CardGroup group;
    group.number = entry.IdW;
    group.amount = entry.amountPaid;
    group.deduction = entry.deduction;
    group.date = DateToText(entry.paid);
    group.booked = DateToText(entry.paymentBooked);
    group.description = StripMarkers(entry.paymentText).trimmed();
    card_.charged += group.amount;
    card_.deductions += group.deduction;
    card_.groups.push_back(group);
}

void _DokRN_Out::Builder::addToPayment(const ZapRec &entry)
{
    if (entry.kind == ZapKind::Payment) {
        beginPayment(entry);
        return;
    }
    const QString receivable = FormatNalNr(entry.IdN);
    CardEntry line{.date = DateToText(entry.from)};
    switch (entry.kind) {
    case ZapKind::PrincipalPaid:
    case ZapKind::Prepayment:
        line.label = (entry.kind == ZapKind::Prepayment ? u"N->"_s : u"-->"_s) + receivable +
                     GetKindSymbol(GetKindCode(entry.receivableText));
        if (IsKindNG(entry.kindCode) || IsKindOD(entry.kindCode)) // costs are named by their symbol
            line.description = descriptionOf(entry.receivableText);
        setPaid(line, entry);
        break;
    case ZapKind::InterestPaid:
        line.label = u"-->"_s + receivable + u"Ods"_s;
        setPaid(line, entry);
        break;
    case ZapKind::Overpayment:
        line.label = u"------> Zaliczono na nadpłatę"_s;
        line.date.clear();
        line[CardColumn::Balance] = entry.amount;
        group().hasMore = true;
        break;
    case ZapKind::Refund:
        if (!isAmount(entry.amount))
            return;
        line = {.label = labelWithAmount(u"  -  Zwrot "_s, entry.amount),
                .date = DateToText(entry.posted),
                .hasOwnDate = true};
        card_.takenBack += entry.amount;
        break;
    default: return;
    }
    add(line);
}

// --- The table of totals

/// Interest that was entered as a receivable. The ledger has no row of totals for it.
static ZapTotals otherClaims(const _TREE_ZAP &ledger)
{
    ZapTotals row;
    for (const ZapRec &entry : ledger) {
        const int kind = entry.kindCode;
        if (entry.IdN == 0 || IsKindNG(kind) || !GetKindSymbol(kind).isEmpty())
            continue;
        switch (entry.kind) {
        case ZapKind::Opening: row.charges += entry.receivableAmount; break;
        case ZapKind::WriteOff: row.writeOffs += entry.amount; break;
        case ZapKind::PrincipalPaid:
        case ZapKind::Prepayment: row.payments += entry.amount; break;
        case ZapKind::Due: row.due += entry.amount; break;
        default: break;
        }
    }
    return row;
}

/// What is due and what is overpaid are summed as they stand above, not set off against each other.
void _DokRN_Out::addTotals(const _TREE_ZAP &ledger)
{
    const _TREE_ZAP::Totals &rows = ledger.totals;
    constexpr std::nullopt_t none = std::nullopt;
    const ZapTotals &principal = rows.principal;
    const ZapTotals &interest = rows.interest;
    totals = {
        {u"Należności główne",
         u"Należności główne",
         {principal.charges, principal.writeOffs, principal.payments, principal.refunds,
          principal.due, none}},
        {u"Odsetki",
         u"Odsetki",
         {interest.charges, interest.writeOffs, interest.payments, none, interest.due, none}}};
    ZapTotals overall = principal;
    AddZapTotals(overall, interest);
    ZapTotals other = otherClaims(ledger);
    AddZapTotals(other, rows.NK);
    const struct {
        const ZapTotals &row;
        const char16_t *text;
        const char16_t *drawn;
    } costs[] = {{rows.KU, u"Koszty ", u"Koszty upomnienia"},
                 {rows.KS, u"Koszty sądowe ", u"Koszty sądowe"},
                 {rows.KP, u"Koszty post. ", u"Koszty postęp."},
                 {other, u"Należn. inne", u"Inne należności"}};
    for (const auto &[row, text, drawn] : costs) {
        AddZapTotals(overall, row);
        if (!IsZapTotalsZero(row))
            totals.push_back(
                {text, drawn, {row.charges, row.writeOffs, row.payments, none, row.due, none}});
    }
    const double overpaid = principal.overpayments;
    if (!IsZeroAmount(overpaid))
        totals.push_back({u"Nadpłaty", u"Nadpłaty", {none, none, overpaid, none, none, overpaid}});
    totals.push_back({u"  O G Ó Ł E M: ",
                      u"O G Ó Ł E M: ",
                      {overall.charges, overall.writeOffs, overall.payments + overall.overpayments,
                       overall.refunds, overall.due, overall.overpayments},
                      true});
}
