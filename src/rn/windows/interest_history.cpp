// The command that shows how the interest on a receivable came about.
#include "core/money.h"
#include "print/windows/report_display.h"
#include "printouts/windows/late_interest_history.h"
#include "rates/program_tables.h"
#include "rn/receivable_kind.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"
#include "rn/windows/rn_form.h"

using namespace Qt::StringLiterals;

/// Of a receivable that is paid off: what was written off, and each payment on its principal.
static std::vector<LatePart> paidParts(const Settlement &settled, size_t place)
{
    const Receivable &row = settled.document.receivables[place];
    std::vector<LatePart> parts;
    if (row.result.principalWrittenOff != 0)
        parts.push_back({u"Odpisane "_s + DateToText(row.dtODP), row.result.principalWrittenOff,
                         row.TerZ, row.dtODP});
    for (const ZapRec &entry : settled.ledger)
        if (entry.IdN == int(place) + 1 && entry.kind == ZapKind::PrincipalPaid)
            parts.push_back(
                {u"Zapłacone "_s + DateToText(entry.paid), entry.amount, entry.from, entry.paid});
    return parts;
}

static void TBtnHistClick(ReceivablesWindow &window)
{
    window.tables().readChanged();
    const auto typed = window.typedDocument();
    const auto current = window.form().currentReceivable();
    if (!typed || !current)
        return;
    const RnDocument &document = typed->shown();
    const Receivable &row = document.receivables[*current];
    if (row.TerZ == 0 || IsZeroAmount(row.kwtN))
        return;

    const CalcCode code = CalcCode::of(document.header.KWF);
    const PackedDate typedDate = document.header.DtBr;
    const PackedDate date = typedDate != 0 ? typedDate : window.services().calendar.today();
    const ReceivableResult &result = row.result;
    LateInterest interest{.amount = result.principalDue > 0 ? result.principalDue : row.kwtN,
                          .from = row.TerZ,
                          .to = date,
                          .terms = {window.TbOds(), breaksOf(document), code.taxInterest()},
                          .rates = window.TbOds().name()};
    const bool bearsInterest = IsKindInterestBearing(GetKindCode(row.OpisN));
    const bool isPaid =
        result.principalDue == 0 && result.principalPaid + result.principalWrittenOff > 0;
    if (bearsInterest && isPaid) {
        interest.parts = paidParts(*window.result(), *current);
        interest.initial = std::min(row.OdsP, result.interestCharged);
        interest.charged = result.interestCharged;
    } else if (bearsInterest) {
        LatePart unpaid{.amount = interest.amount, .from = row.TerZ, .to = date};
        if (code.schedule) // an instalment bears interest until it is due
            std::swap(unpaid.from, unpaid.to);
        interest.charged =
            result.principalDue > 0 // what is left of a tax bears interest, however small
                ? result.interestOnUnpaid
                : interest.terms.CalcTableInterest(unpaid.from, unpaid.to, unpaid.amount).interest;
        interest.parts = {unpaid};
    }
    for (const LatePart &part : interest.parts) // of an instalment they end after the settlement
        interest.to = std::max(interest.to, part.to);
    const QStringList lines = lateInterestHistory(interest);
    _TDispPrintDok(window.services(), &window).Show(lines, lines.first());
}

void addInterestHistory(ReceivablesWindow &window)
{
    window.commands().setRoutine(u"TBtnHist"_s, [&window] { TBtnHistClick(window); });
}
