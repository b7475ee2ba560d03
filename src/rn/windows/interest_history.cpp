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

/// Before "OBLICZ": the receivable as it is typed, and nothing was paid.
static Settlement settledAlone(ReceivablesWindow &window, RnDocument document, const _TSetP &typed)
{
    Receivable row;
    row.kwtN = typed.GetReal(typed.FindField(u"kwtN"));
    row.TerZ = typed.GetDate(typed.FindField(u"TerZ"));
    row.OpisN = typed.GetText(typed.FindField(u"OpisN"));
    row.OdsP = typed.GetReal(typed.FindField(u"OdsP"));
    document.receivables = {row};
    document.payments.clear();
    const PackedDate date = document.header.DtBr;
    return settle(document, date != 0 ? date : window.services().calendar.today(), window.TbOds());
}

static void TBtnHistClick(ReceivablesWindow &window)
{
    window.tables().readChanged();
    const auto document = window.typedDocument();
    if (!document)
        return;
    _TTabela &grid = window.form().TabN().grid();
    grid.RowToRecordAt(grid.CurRow());
    const int number = window.result() ? grid.CurRow() : 1;
    const Settlement settled = window.result()
                                   ? *window.result()
                                   : settledAlone(window, document->shown(), grid.FieldSet());
    if (number > int(settled.document.receivables.size()))
        return;
    const Receivable &row = settled.document.receivables[size_t(number - 1)];
    if (row.TerZ == 0 || IsZeroAmount(row.kwtN))
        return;

    const ReceivableResult &result = row.result;
    LateInterest interest{.amount = result.principalDue,
                          .from = row.TerZ,
                          .to = settled.date,
                          .parts = latePartsOf(settled.ledger, number, settled.date),
                          .charged = result.interestOnUnpaid,
                          .terms = settled.terms,
                          .rates = window.TbOds().name()};
    if (result.principalDue == 0) {
        interest.amount = row.kwtN;
        interest.initial = std::min(row.OdsP, result.interestCharged);
        interest.charged = result.interestCharged;
        if (result.principalWrittenOff != 0 && IsKindInterestBearing(row.kpr))
            interest.parts.insert(interest.parts.begin(),
                                  {u"Odpisane "_s + DateToText(row.dtODP),
                                   result.principalWrittenOff, row.TerZ, row.dtODP});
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
