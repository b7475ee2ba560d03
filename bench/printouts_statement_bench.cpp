// The settlement statement of a document, drawn into a PDF file.
#include "print/windows/print_dialog.h"
#include "printouts/sample_statement.h"
#include "printouts/statement.h"

#include <QApplication>

#include <benchmark/benchmark.h>

using namespace Qt::StringLiterals;

static void writeStatement(benchmark::State &state)
{
    static int count = 3;
    static char name[] = "bench", option[] = "-platform", platform[] = "offscreen";
    static char *arguments[] = {name, option, platform, nullptr};
    static QApplication application(count, arguments);
    const TestServices around;
    SampleDocuments samples;
    const int rows = int(state.range(0));
    const Settlement settlement =
        samples.settled(samples.rents(rows, rows / 10), PackDate(2120, 1, 1));
    WindowPrintUi ui(around.services, nullptr);
    PrintTarget target{.pdfFile = around.folder.filePath(u"statement.pdf"_s)};
    for (auto _ : state) {
        const _TDokumentRN statement(settlement, samples.debtor, samples.program,
                                     samples.printouts);
        Drawing drawing = statement.printout().drawing;
        drawing.rows = 0; // no progress window
        if (!PrintDrawing(ui, drawing, target, false))
            state.SkipWithError("the file was not written");
    }
}
BENCHMARK(writeStatement)->Arg(10)->Arg(1000)->Unit(benchmark::kMillisecond);
