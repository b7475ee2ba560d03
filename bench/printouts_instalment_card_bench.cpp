// The card of a credit of thirty years, each instalment paid on its own, drawn into a PDF file.
#include "offscreen_application.h"
#include "print/windows/print_dialog.h"
#include "printouts/instalment_card.h"
#include "printouts/sample_statement.h"

#include <benchmark/benchmark.h>

using namespace Qt::StringLiterals;

static void writeInstalmentCard(benchmark::State &state)
{
    makeApplication();
    const TestServices around;
    SampleDocuments samples;
    _DokSN document;
    document.header.KWF = u"UM2K61"_s;
    document.header.DtUM = PackDate(1995, 1, 10);
    document.header.DtBr = PackDate(2025, 3, 1);
    for (int i = 1; i <= state.range(0); ++i) {
        Instalment &row = document.instalments.emplace_back();
        row.kwtN = 1000;
        row.odsKAP = 900;
        row.TerZ = DateAddMonths(document.header.DtUM, i);
        InstalmentPayment &payment = document.payments.emplace_back();
        payment.kwtWpl = 1900;
        payment.dtWpl = DateAddDays(row.TerZ, 9);
    }
    const InstalmentSettlement settlement =
        settle(document, InstalmentRules::Credit,
               {.late = samples.program.rates(InterestKind::US), .capital = {}});
    WindowPrintUi ui(around.services, nullptr);
    PrintTarget target{.pdfFile = around.folder.filePath(u"card.pdf"_s)};
    for (auto _ : state) {
        const InstalmentDebt debt = debtOf(settlement, samples.debtor, DebtFields::Credit);
        Drawing drawing =
            _DokSN_Out(debt, CardSide::Receivables, samples.program, samples.printouts)
                .printout()
                .drawing;
        drawing.rows = 0; // no progress window
        if (!PrintDrawing(ui, drawing, target, false))
            state.SkipWithError("the file was not written");
    }
}
BENCHMARK(writeInstalmentCard)->Arg(360)->Unit(benchmark::kMillisecond);
