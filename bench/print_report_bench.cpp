// A report of ten thousand lines: laid out on pages and shown in the viewer, and written as a PDF
// file.
#include "core/calendar.h"
#include "platform/data_path.h"
#include "platform/program_params.h"
#include "platform/settings.h"
#include "print/windows/text_viewer.h"
#include "toolkit/look.h"
#include "toolkit/window_prompter.h"

#include <QApplication>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

using namespace Qt::StringLiterals;

namespace
{

/// The program around a window, without a screen.
struct Program {
    Program()
    {
        static int count = 3;
        static char name[] = "bench", option[] = "-platform", platform[] = "offscreen";
        static char *arguments[] = {name, option, platform, nullptr};
        static QApplication application(count, arguments);
        Look::apply(application);
    }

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

} // namespace
