#include "harness/test_services.h"
#include "offscreen_application.h"
#include "print/windows/form_view.h"
#include "printouts/title_pages.h"
#include "titles/title.h"

#include <benchmark/benchmark.h>

/// A title with 40 receivables: what must be done before its form can be seen.
static DrawnPages drawTitle()
{
    makeApplication();
    _TW1 title;
    title.setValue(u"Naz", QStringLiteral("Kowalski-Brzęczyszczykiewicz"));
    title.Positions.assign(40, {.amount = 1234.56, .interestFrom = PackDate(2024, 1, 11)});
    return titlePages(title, {});
}

static void titleIsLaidOut(benchmark::State &state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(drawTitle());
}
BENCHMARK(titleIsLaidOut)->Unit(benchmark::kMillisecond);

/// What zooming does for a visible page.
static void pageIsPainted(benchmark::State &state)
{
    const DrawnPage page = drawTitle().front();
    for (auto _ : state)
        benchmark::DoNotOptimize(pageImage(page, int(state.range(0))));
}
BENCHMARK(pageIsPainted)->Arg(96)->Arg(200)->Unit(benchmark::kMillisecond);

/// From the command until the pages stand on the screen.
static void viewIsOpened(benchmark::State &state)
{
    makeApplication();
    const TestServices program;
    for (auto _ : state) {
        TViewFormBMP view(QStringLiteral("TW-1"), program.services, nullptr);
        view.ShowImages(drawTitle());
        view.show();
        QApplication::processEvents();
    }
}
BENCHMARK(viewIsOpened)->Unit(benchmark::kMillisecond);

static void viewIsZoomed(benchmark::State &state)
{
    makeApplication();
    const TestServices program;
    TViewFormBMP view(QStringLiteral("TW-1"), program.services, nullptr);
    view.ShowImages(drawTitle());
    view.show();
    auto *area = view.findChild<PageArea *>();
    const int percent = int(state.range(0));
    for (auto _ : state) {
        area->setZoom(percent);
        QApplication::processEvents();
    }
}
BENCHMARK(viewIsZoomed)->Arg(50)->Arg(100)->Arg(300)->Unit(benchmark::kMillisecond);
