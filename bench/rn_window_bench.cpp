// The receivables calculator with a large document: "&OBLICZ" until the tables are shown again, a
// key in a cell, and the pause while the working copy is taken. With an old one: the history of its
// interest.
#include "attachments/rn_document_file.h"
#include "attachments/windows/attachment_commands.h"
#include "harness/test_services.h"
#include "offscreen_application.h"
#include "rates/program_tables.h"
#include "rn/windows/receivables_window.h"
#include "toolkit/record_grid.h"

#include <QAction>
#include <QTimer>

#include <benchmark/benchmark.h>

using namespace Qt::StringLiterals;

namespace
{

_DokRN1 largeDocument(int receivables, int payments)
{
    _DokRN1 document;
    document.main.header = {u"US1K00"_s, u"Kowalski"_s, PackDate(2024, 5, 17), 0, 0};
    for (int i = 0; i < receivables; ++i) {
        Receivable &row = document.main.receivables.emplace_back();
        row.kwtN = 100 + i % 900;
        row.TerZ = DateAddDays(PackDate(2014, 1, 31), i * 3600 / receivables);
        row.OpisN = u"Czynsz %1"_s.arg(i + 1);
    }
    for (int i = 0; i < payments; ++i) {
        Payment &row = document.main.payments.emplace_back();
        row.kwtWpl = 1000 + i % 500;
        row.dtWpl = DateAddDays(PackDate(2014, 6, 30), i * 3500 / payments);
    }
    return document;
}

QString fileOf(const _DokRN1 &document, const TestServices &program)
{
    const QString file = program.folder.filePath(u"document.vyc"_s);
    if (const QString problem = SaveToFile(document, file); !problem.isEmpty())
        qFatal("%s", qPrintable(problem));
    return file;
}

struct Trial {
    explicit Trial(const _DokRN1 &document)
    {
        makeApplication();
        (void)tables.LoadTables({});
        window = std::make_unique<TFYRT_RN>(program.services, tables, nullptr);
        addAttachmentCommands(*window);
        window->show();
        if (!window->OpenFromIndex(fileOf(document, program)))
            qFatal("the document was not opened");
        QApplication::processEvents();
    }

    TestServices program;
    TPLOAG tables{program.calendar};
    std::unique_ptr<TFYRT_RN> window;
};

void calculate(benchmark::State &state)
{
    const Trial trial(largeDocument(int(state.range(0)), int(state.range(1))));
    for (auto _ : state) {
        trial.window->SBtnObliczClick();
        QApplication::processEvents();
    }
    if (!trial.window->result())
        state.SkipWithError("nothing was calculated");
}
BENCHMARK(calculate)
    ->ArgNames({"receivables", "payments"})
    ->Args({8, 5})
    ->Args({1000, 200})
    ->Unit(benchmark::kMillisecond);

void typeAKey(benchmark::State &state)
{
    const Trial trial(largeDocument(1000, 200));
    _TTabela &grid = *trial.window->findChild<_TTabela *>(u"TabN"_s);
    int amount = 0;
    for (auto _ : state) {
        grid.SetCellText(10, 1, QString::number(++amount));
        QApplication::processEvents();
    }
}
BENCHMARK(typeAKey)->Unit(benchmark::kMillisecond);

void keepACopy(benchmark::State &state)
{
    const Trial trial(largeDocument(1000, 200));
    for (auto _ : state)
        trial.window->session().keepAtSessionEnd();
}
BENCHMARK(keepACopy)->Unit(benchmark::kMillisecond);

/// Until its window is drawn, and closed again.
void tellTheHistoryOfInterest(benchmark::State &state)
{
    _DokRN1 document = largeDocument(1, 0);
    document.main.receivables[0].TerZ = PackDate(1990, 1, 10);
    const Trial trial(document);
    trial.window->SBtnObliczClick();
    int shown = 0;
    for (auto _ : state) {
        QTimer::singleShot(0, trial.window.get(), [&shown] {
            QWidget *viewer = QApplication::activeModalWidget();
            QApplication::processEvents();
            shown += viewer && viewer->isVisible();
            if (viewer)
                viewer->close();
        });
        trial.window->findChild<QAction *>(u"TBtnHist"_s)->trigger();
    }
    if (shown != state.iterations())
        state.SkipWithError("there was no history");
}
BENCHMARK(tellTheHistoryOfInterest)->Unit(benchmark::kMillisecond);

} // namespace
