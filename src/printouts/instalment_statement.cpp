#include "printouts/instalment_statement.h"

#include "core/document_formats.h"
#include "platform/program_params.h"
#include "rates/program_tables.h"
#include "rn/markers.h"

#include <algorithm>

using namespace Qt::StringLiterals;

template <size_t count>
static void add(std::array<double, count> &sums, const std::array<double, count> &amounts)
{
    std::ranges::transform(sums, amounts, sums.begin(), std::plus());
}

_TDokumentSN::_TDokumentSN(const InstalmentDebt &debt, const TPLOAG &program,
                           const TParametryAP &printouts)
    : kind(debt.kind)
    , name(debt.settlement.document.header.NazDok.trimmed())
    , date(DateToText(debt.settlement.document.header.DtBr))
    , debtor(debt.debtorLine())
    , pageTitle(debt.pageTitle())
    , stamp(printouts.UserStampLines)
    , notes(debt.notes(program))
{
    const PackedDate today = program.calendar().today();
    if (today < debt.settlement.document.header.DtBr)
        warning = u"Tabela stóp procentowych %1wg stanu na dzień: "_s.arg(
                      debt.hasDiscountRates() ? u"redyskonta weksli "_s : QString()) +
                  DateToText(today);

    // Rows keep the numbers that they have in the calculator and in the detailed cards.
    int number = 0;
    for (const Instalment &row : debt.settlement.document.instalments) {
        ++number;
        if (row.ZAZ)
            continue;
        const InstalmentResult &result = row.result;
        const QString text = StripMarkers(row.OpisN).trimmed();
        instalments.push_back(
            {.number = number,
             .description = text.isEmpty() ? u"Rata %1"_s.arg(number) : text,
             .date = DateToText(row.TerZ),
             .amounts = {row.kwtN, result.principalPaid, row.kwtN - result.principalPaid,
                         row.odsKAP, result.capitalInterestPaid,
                         row.odsKAP - result.capitalInterestPaid, result.lateInterest,
                         result.lateInterestPaid, result.lateInterest - result.lateInterestPaid}});
        add(instalmentSums, instalments.back().amounts);
    }
    number = 0;
    for (const InstalmentPayment &row : debt.settlement.document.payments) {
        ++number;
        if (row.ZAZ || row.dtWpl > debt.settlement.document.header.DtBr)
            continue;
        const InstalmentPaymentResult &result = row.result;
        payments.push_back(
            {.number = number,
             .description = StripMarkers(row.OpisWpl).trimmed(),
             .date = DateToText(row.dtWpl),
             .amounts = {row.kwtWpl + row.kwtWplOK, result.principal, result.capitalInterest,
                         result.lateInterest, result.settled, result.overpayment}});
        add(paymentSums, payments.back().amounts);
    }

    const double principal = instalmentSums[2];
    const double capitalInterest = instalmentSums[5];
    const double lateInterest = instalmentSums[8];
    QString basis = debt.interestOnInstalments
                        ? u"liczone od rat"_s
                        : u"liczone od niespłaconej części należności głównej"_s;
    const double agreedRate = debt.settlement.document.header.StPrc;
    if (debt.capitalInterest == InterestKind::UM && agreedRate > 0)
        basis += u", stopa %1 %"_s.arg(FormatKwota12(agreedRate).trimmed());
    summary = {{u"Kwota łączna do zapłaty:     ", u"Kwota łączna do zapłaty:",
                principal + capitalInterest + lateInterest},
               {u"   w tym: należność kapitał :", u"w tym: należność główna:", principal},
               {u"          odsetki kapitałowe:", u"odsetki kapitałowe:", capitalInterest,
                u"  "_s + basis, u'(' + basis + u')'},
               {u"          odsetki ustawowe  :", u"odsetki ustawowe:", lateInterest}};
}

QString _TDokumentSN::jobTitle() const
{
    return u"Program VELT-YRT Dok.: "_s + name;
}

Printout _TDokumentSN::printout() const
{
    return {.caption = u"DokumentSN"_s,
            .lines = PrintText(),
            .drawing = {.name = u"Karta rozliczeń spłaty %1 %2"_s.arg(name, date),
                        .rows = int(instalments.size() + payments.size()),
                        .draw = [card = *this](_OZE_Graphics &job) { card.PrintGraphic(job); }}};
}
