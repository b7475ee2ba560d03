#include "printouts/interest_note.h"

#include "core/money.h"
#include "parties/debtor.h"
#include "platform/program_info.h"
#include "platform/program_params.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"
#include "rn/settlement.h"

#include <algorithm>

using namespace Qt::StringLiterals;

/// The pieces of the interest on a payment. A grosz by which the settlement has charged more, so
/// that the parts of a receivable bear as much as the whole, goes to the last one.
static std::vector<InterestRow> piecesOf(const ZapRec &payment, const InterestRates &rates,
                                         const Breaks &breaks)
{
    std::vector<InterestRow> pieces =
        rates.CalcInterestBreaks(payment.from, payment.paid, payment.amount, 100, breaks).rows;
    std::erase_if(pieces, [](const InterestRow &piece) { return piece.days == 0; });
    if (pieces.empty())
        return pieces;
    double sum = 0;
    for (const InterestRow &piece : pieces)
        sum += piece.interest;
    pieces.back().interest = RoundKwota(pieces.back().interest + payment.interest - sum);
    return pieces;
}

/// Interest that isn't of the civil code has provisions of its own, which the user fills in.
static QString openingOf(InterestKind interest)
{
    constexpr std::array ofCivilCode = {InterestKind::US, InterestKind::MX, InterestKind::UM};
    return std::ranges::count(ofCivilCode, interest) > 0 ? u"txt_NODS1"_s : u"txt_NODS1_PP"_s;
}

InterestNote::InterestNote(const Settlement &settlement, const _Plt &debtor,
                           const NoteTerms &noteTerms, const TPLOAG &program,
                           const TParametryAP &printouts)
    : terms(noteTerms)
    , date(DateToText(noteTerms.NoteDate))
    , stamp(printouts.UserStampLines)
    , obligor{debtor.GetName(), debtor.GetStreetLine(), debtor.GetCityLine()}
    , HeaderText(templateLines(
          program, openingOf(CalcCode::of(settlement.document.header.KWF).interestKind)))
    , ClosingText(templateLines(program, u"txt_NODS2"_s))
    , programNote(programLine() + TodayStamp(program.calendar()))
{
    variables = {{u"$nrd"_s, terms.NoteNumber},
                 {u"$dtw"_s, date},
                 {u"$lDni"_s, terms.NotePayDays + u" dni"_s},
                 {u"$bank1"_s, printouts.UserAccount.GetHolder()},
                 {u"$bank2"_s, printouts.UserAccount.GetIBAN()}};
    constexpr int places = 5;
    for (int n = 0; n < places; ++n) {
        variables.push_back({u"$P%1"_s.arg(n + 1), stamp.value(n).trimmed()});
        variables.push_back({u"$kon%1"_s.arg(n + 1), obligor.value(n)});
    }
    addReceivables(settlement);
}

void InterestNote::addReceivables(const Settlement &settlement)
{
    int row = 0;
    for (const ZapRec &entry : settlement.ledger) {
        if (entry.kind == ZapKind::Opening && !IsZeroAmount(entry.receivableAmount)) {
            row = entry.IdN;
            // What was written off is owed no more, here as in the statement.
            const ReceivableResult &result = settlement.document.receivables[row - 1].result;
            receivables.push_back(
                {.description = printedDescription(entry.receivableText, entry.kindCode),
                 .date = DateToText(entry.from),
                 .amount = RoundKwota(result.principalPaid + result.principalDue)});
        }
        if (entry.IdN != row || entry.kind != ZapKind::PrincipalPaid)
            continue;
        NoteReceivable &receivable = receivables.back();
        LatePayment payment{.number = int(receivable.payments.size()) + 1,
                            .description = StripMarkers(entry.paymentText).trimmed(),
                            .date = DateToText(entry.paid),
                            .amount = entry.amount,
                            .days = entry.days,
                            .interest = entry.interest};
        if (!IsZeroAmount(entry.interest))
            payment.pieces = piecesOf(entry, settlement.terms.rates, settlement.terms.breaks);
        receivable.payments.push_back(std::move(payment));
        // No more is asked for than the calculator shows as due.
        const double due = settlement.document.receivables[row - 1].result.interestDue;
        receivable.interest = RoundKwota(receivable.interest + entry.interest);
        receivable.forgiven = std::max(0.0, RoundKwota(receivable.interest - due));
    }
    std::erase_if(receivables,
                  [](const NoteReceivable &receivable) { return IsZeroAmount(receivable.amount); });
    addUp();
}

void InterestNote::addUp()
{
    int number = 0;
    for (NoteReceivable &receivable : receivables) {
        receivable.number = ++number;
        principal = RoundKwota(principal + receivable.amount);
        interest = RoundKwota(interest + receivable.interest - receivable.forgiven);
        for (const LatePayment &payment : receivable.payments)
            paid = RoundKwota(paid + payment.amount);
    }
}
