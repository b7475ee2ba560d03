// A report of ten thousand lines: laid out on pages and shown in the viewer, and written as a PDF
// file.
#include "core/calendar.h"
#include "offscreen_application.h"
#include "platform/data_path.h"
#include "platform/program_params.h"
#include "platform/settings.h"
#include "print/table_drawing.h"
#include "print/windows/text_viewer.h"
#include "toolkit/window_prompter.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>

using namespace Qt::StringLiterals;

namespace
{

/// The program around a window, without a screen.
struct Program {
    Program() { makeApplication(); }

    QTemporaryDir folder;
    WindowPrompter prompter;
    SystemCalendar calendar;
    TRegistryVELT settings{folder.filePath(u"settings.ini"_s)};
    TPathVELT dataPath;
    TParametryAP printouts;
    WindowServices services{prompter, calendar, settings, dataPath, printouts};
};

QStringList report()
{
    constexpr int width = 120;
    QStringList lines;
    _OZE job(lines, u"Należności"_s, width);
    job.RuleAtPageEnd = true;
    job.AddHeaderLine(u"| Lp.  | Nazwisko i imię | Kwota"_s);
    for (int i = 1; i <= 10000; ++i) {
        job.ClearLine();
        const QString row =
            u"| %1 | Gżegżółka Świętosława | &^%2,00^& | 2024.05.17 |"_s.arg(i, 6).arg(i * 7, 9);
        job.Line.replace(0, row.size(), row);
        job.PrintLine(1);
    }
    return lines;
}

void showReport(benchmark::State &state)
{
    const Program program;
    for (auto _ : state) {
        TFvlt_ed2 viewer(program.services, nullptr);
        viewer.setLines(report(), u"Należności"_s);
        viewer.resize(1280, 1000);
        viewer.show();
        QApplication::processEvents();
    }
}
BENCHMARK(showReport)->Unit(benchmark::kMillisecond);

void writePdf(benchmark::State &state)
{
    const Program program;
    const QStringList lines = report();
    for (auto _ : state) {
        WindowPrintUi ui(program.services, nullptr);
        _OZE job(ui, {}, visibleWidth(lines));
        job.Target.pdfFile = program.folder.filePath(u"report.pdf"_s);
        job.SkipDialog = true;
        job.expectLines(lines);
        job.BeginPrint(u"Należności"_s, int(lines.size()));
        PrintLines(lines, job);
        if (!job.Done())
            state.SkipWithError("the file was not written");
    }
}
BENCHMARK(writePdf)->Unit(benchmark::kMillisecond);

/// A table of twelve columns, as a record grid prints it.
void writeTable(benchmark::State &state)
{
    const Program program;
    ListedTable table{u"VELT-YRT"_s, u"Należności"_s};
    table.columns.AddField(u"opis"_s, u"Opis"_s, ValueType::S, 40, 0, 20);
    for (int col = 2; col <= 12; ++col)
        table.columns.AddField(u"k%1"_s.arg(col), u"Kwota %1"_s.arg(col), ValueType::ZD, 12, 2);
    for (int row = 1; row <= 10000; ++row) {
        table.rows.push_back({{}, {u"Gżegżółka Świętosława"_s}});
        for (int col = 2; col <= 12; ++col)
            table.rows.back().texts += u"%1,%2"_s.arg(row * col).arg(col, 2, 10, QChar(u'0'));
    }
    for (auto _ : state) {
        WindowPrintUi ui(program.services, nullptr);
        PrintTarget target;
        target.pdfFile = program.folder.filePath(u"table.pdf"_s);
        if (!PrintDrawing(ui, drawingOf(table, program.calendar.now(), {}), target, false))
            state.SkipWithError("the file was not written");
    }
}
BENCHMARK(writeTable)->Unit(benchmark::kMillisecond);

} // namespace
