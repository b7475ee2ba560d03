#include "printouts/statement.h"

#include "attachments/document_texts.h"
#include "attachments/liability_decision.h"
#include "attachments/reminder_costs.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "parties/debtor.h"
#include "platform/program_info.h"
#include "platform/program_params.h"
#include "printouts/amount_texts.h"
#include "printouts/code_line.h"
#include "printouts/template_text.h"
#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"
#include "rn/settlement.h"

using namespace Qt::StringLiterals;

namespace
{

QString headerName(const CalcCode &code)
{
    if (code.funds == FundMode::FA)
        return u"txt_RN1_DAFA"_s;
    const QString benefit = benefitCode(code.benefitKind);
    return benefit.isEmpty() ? u"txt_RN1"_s : u"txt_RN1_"_s + benefit;
}

QString describe(const Receivable &row, const QString &benefit)
{
    if (IsInterestWriteOff(row.OpisODP, row.kwtN)) {
        const QString text = StripMarkers(row.OpisN + u' ' + row.OpisODP).trimmed();
        return text.isEmpty() ? u"Odpis odsetek"_s : text;
    }
    if (!benefit.isEmpty() && !IsKindMarked(row.kpr))
        return benefit + u' ' + FormatPeriodYM(row.TerZ);
    return printedDescription(row.OpisN, row.kpr);
}

} // namespace

QString StatementRow::amountText(int n) const
{
    return n < firstAmount ? QString() : FormatKwota(amounts[n], 12);
}

void StatementTable::add(const StatementRow &row)
{
    rows.push_back(row);
    for (int n = 0; n < StatementRow::amountCount; ++n)
        sums[n] += row.amounts[n];
}

_TDokumentRN::_TDokumentRN(const RnDocument &document, PackedDate settledOn, const _Plt &debtor,
                           const TPLOAG &program, const TParametryAP &printouts)
    : isEmpty(document.receivables.empty())
    , date(DateToText(settledOn))
    , obligorName(debtor.HasData() ? debtor.GetName() : document.header.NazDok)
    , stamp(printouts.UserStampLines)
{
    if (debtor.HasData())
        obligorAddress = (debtor.GetCityLine() + u' ' + debtor.GetStreetLine()).trimmed();
    const CalcCode code = CalcCode::of(document.header.KWF);
    title = fundModeCode(code.funds) + u' ' + document.header.NazDok;

    const RnDocument listed = addReceivables(document, settledOn, program);
    const DocumentTotals totals = CalcTotals(listed);
    header = templateText(templateLines(program, headerName(code)),
                          {{u"$okres"_s, totals.period},
                           {u"$kwtN"_s, FormatKwotaZl(totals.principal, 12).trimmed()}});
    addPayments(document, settledOn);
    summarize(totals, listed);
    notes = {programLine() + TodayStamp(program.calendar()), codeLine(document, program)};
}

_TDokumentRN::_TDokumentRN(const Settlement &settlement, const _Plt &debtor, const TPLOAG &program,
                           const TParametryAP &printouts)
    : _TDokumentRN(settlement.document, settlement.date, debtor, program, printouts)
{
    notes.last() = codeLine(settlement, program);
}

_TDokumentRN::_TDokumentRN(const _DecUZ &decision, const _Plt &debtor, const TPLOAG &program,
                           const TParametryAP &printouts)
    : _TDokumentRN(decision.document, decision.document.header.DtBr, debtor, program, printouts)
{
    decisionNumber = decision.NrDecUZ;
    decisionDate = DateToText(decision.DtDecUZ);
}

QString _TDokumentRN::obligor() const
{
    return (obligorName + u' ' + obligorAddress).trimmed();
}

Printout _TDokumentRN::printout() const
{
    return {.caption = u"DokumentRN"_s,
            .lines = PrintText(),
            .drawing = {
                .name = (decisionDate.isEmpty() ? u"Rozliczenie należności "_s
                                                : u"Załącznik do decyzji "_s) +
                        obligorName + u' ' + date,
                .rows = int(receivables.rows.size() + payments.rows.size()),
                .draw = [statement = *this](_OZE_Graphics &job) { statement.PrintGraphic(job); }}};
}

/// The receivables are numbered as they are printed.
RnDocument _TDokumentRN::addReceivables(const RnDocument &document, PackedDate settledOn,
                                        const TPLOAG &program)
{
    RnDocument listed = document;
    listed.receivables.clear();
    const QString benefit = BenefitKindName(CalcCode::of(document.header.KWF).benefitKind, program);
    const std::vector<double> allForgiven = forgivenInterest(document, settledOn);
    auto forgivenHere = allForgiven.begin();
    for (const Receivable &row : document.receivables) {
        const double forgiven = *forgivenHere++;
        const ReceivableResult &result = row.result;
        const double amount = RoundKwota(result.principalPaid + result.principalDue);
        // Without interest nothing is due before its day, whenever it was booked.
        const bool isLater =
            bookedOn(row) > settledOn || (row.TerZ > settledOn && IsZeroAmount(amount));
        if (row.ZAZ || (isLater && IsZeroAmount(forgiven)))
            continue;
        listed.receivables.push_back(row);
        const double waived = waivedInterest(row);
        const double interestDue = result.interestDue + waived - forgiven;
        StatementRow line{.number = int(receivables.rows.size()) + 1,
                          .description = describe(row, benefit)};
        if (IsInterestWriteOff(row.OpisODP, row.kwtN) && result.interestCharged <= 0) {
            line.firstAmount = StatementRow::amountCount - 1;
            line.amounts.back() = interestDue;
        } else {
            const double interest = interestDue + result.interestPaid;
            line.date = DateToText(row.TerZ);
            line.amounts = {amount,
                            result.principalPaid,
                            result.principalDue,
                            interest < leastAmount ? 0 : interest,
                            result.interestPaid,
                            interestDue};
        }
        receivables.add(line);
    }
    if (receivables.rows.empty())
        receivables.add({.firstAmount = StatementRow::amountCount});
    return listed;
}

/// What the payer got back went to no receivable.
static double refundOf(const Payment &row)
{
    const PaymentResult &result = row.result;
    return RoundKwota(row.kwtWpl + row.kwtWplOK - result.settled - result.overpayment);
}

/// Payments keep the numbers that they have in the document.
void _TDokumentRN::addPayments(const RnDocument &document, PackedDate settledOn)
{
    int number = 0;
    for (const Payment &row : document.payments) {
        ++number;
        if (row.ZAZ || bookedOn(row) > settledOn)
            continue;
        const PaymentResult &result = row.result;
        QString description = StripMarkers(row.OpisWpl).trimmed();
        if (const double refund = refundOf(row); !IsZeroAmount(refund)) {
            description += u" (zwrot %1)"_s.arg(FormatKwotaZl(refund, 12).trimmed());
            refunds_ += refund;
        }
        payments.add({.number = number,
                      .description = description.trimmed(),
                      .date = DateToText(row.dtWpl),
                      .amounts = {row.kwtWpl + row.kwtWplOK, result.principal, result.costs,
                                  result.interest, result.settled, result.overpayment}});
        deductions_ += row.kwtWplOK;
    }
}

void _TDokumentRN::summarize(const DocumentTotals &totals, RnDocument listed)
{
    const int breaks = breakCount(listed);
    const QString breaksRemark =
        breaks == 0 ? QString() : u"(okresy przerw w obliczaniu odsetek: %1)"_s.arg(breaks);
    const double interest = receivables.sums[5];
    receivablesSummary = {
        {u"Kwota łączna do zapłaty:     ", u"Kwota łączna do zapłaty :",
         receivables.sums[2] + interest},
        {u"   w tym:  należności główne :", u"w tym: należności główne :", totals.principalDue},
        {u"            odsetki należne  :", u"odsetki należne :", interest,
         breaks == 0 ? QString() : u"  "_s + breaksRemark, breaksRemark},
    };
    if (totals.enteredInterestDue > leastAmount)
        receivablesSummary.push_back(
            {u"          odsetki przypisane:", u"odsetki przypisane :", totals.enteredInterestDue});
    std::erase_if(listed.receivables,
                  [](const Receivable &row) { return IsKindOD(GetKindCode(row.OpisN)); });
    const double costs = RoundKwota(totals.costsDue - totals.enteredInterestDue);
    if (costs > leastAmount)
        receivablesSummary.push_back({hasOtherCosts(listed) ? u"                      koszty:"
                                                            : u"           koszty upomnienia:",
                                      u"koszty            :", costs});

    const double paid = payments.sums[0];
    paymentsSummary = {{u"Kwota łączna wpłat     :     ", u"Kwota łączna wpłat :", paid}};
    if (!IsZeroAmount(deductions_)) {
        paymentsSummary.push_back(
            {u"   w tym:  wpłaty zewnętrzne:", u"w tym:  wpłaty zewnętrzne :", paid - deductions_});
        paymentsSummary.push_back(
            {u"                  potrącenia:", u"     potrącenia :", deductions_});
    }
    if (!IsZeroAmount(refunds_))
        paymentsSummary.push_back({u"                    zwrócono:", u"zwrócono :", refunds_});
}
