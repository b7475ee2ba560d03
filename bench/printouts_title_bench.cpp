#include "offscreen_application.h"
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
