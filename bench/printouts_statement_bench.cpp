// The settlement statement of a document, its settlement card and its reminder, drawn into PDF
// files.
#include "attachments/reminder.h"
#include "offscreen_application.h"
#include "parties/title_creditor.h"
#include "print/windows/print_dialog.h"
#include "printouts/payment_letter.h"
#include "printouts/sample_statement.h"
#include "printouts/settlement_card.h"
#include "printouts/statement.h"

#include <benchmark/benchmark.h>

using namespace Qt::StringLiterals;

template <typename MakePrintout>
static void write(benchmark::State &state, int rows, int payments, MakePrintout printoutOf)
{
    makeApplication();
    const TestServices around;
    SampleDocuments samples;
    const Settlement settlement = samples.settled(samples.rents(rows, payments), MaxPackedDate());
    WindowPrintUi ui(around.services, nullptr);
    PrintTarget target{.pdfFile = around.folder.filePath(u"printout.pdf"_s)};
    for (auto _ : state) {
        Drawing drawing = printoutOf(samples, settlement).drawing;
        drawing.rows = 0; // no progress window
        if (!PrintDrawing(ui, drawing, target, false))
            state.SkipWithError("the file was not written");
    }
}

static void writeStatement(benchmark::State &state)
{
    const int rows = int(state.range(0));
    write(state, rows, rows / 10, [](SampleDocuments &samples, const Settlement &settlement) {
        return _TDokumentRN(settlement, samples.debtor, samples.program, samples.printouts)
            .printout();
    });
}
BENCHMARK(writeStatement)->Arg(10)->Arg(400)->Unit(benchmark::kMillisecond);

static void writeCard(benchmark::State &state)
{
    const int rows = int(state.range(0));
    write(state, rows, rows, [](SampleDocuments &samples, const Settlement &settlement) {
        return _DokRN_Out(settlement, CardSide::Receivables, {}, samples.program, samples.printouts)
            .printout();
    });
}
BENCHMARK(writeCard)->Arg(10)->Arg(200)->Unit(benchmark::kMillisecond);

static void writeReminder(benchmark::State &state)
{
    write(state, int(state.range(0)), 0,
          [](SampleDocuments &samples, const Settlement &settlement) {
              ReminderRow letter;
              letter.dtUPO = settlement.date;
              const _UPO reminder = makeReminder(settlement, ReminderKind::Reminder, letter);
              return _TDokumentUPO(reminder, settlement.document.header, {}, samples.program,
                                   samples.printouts)
                  .printout();
          });
}
BENCHMARK(writeReminder)->Arg(20)->Unit(benchmark::kMillisecond);
