// Titles from a large document, and the editor until it stands with another kind of form.
#include "attachments/title_issue.h"
#include "harness/test_services.h"
#include "offscreen_application.h"
#include "rates/program_tables.h"
#include "titles/windows/title_window.h"

#include <benchmark/benchmark.h>

using namespace Qt::StringLiterals;

namespace
{
TitleBasis basis(int receivables)
{
    TitleBasis basis{.document = {}, .legalTexts = {}};
    basis.document.main.header = {u"US1K03"_s, u"Kowalski"_s, PackDate(2024, 5, 31), 0, 0};
    for (int i = 0; i < receivables; ++i) {
        Receivable &row = basis.document.main.receivables.emplace_back();
        row.TerZ = DateAddDays(PackDate(2010, 1, 31), i * 25);
        row.result.principalDue = 100 + i;
    }
    return basis;
}

void issue(benchmark::State &state)
{
    const TitleBasis document = basis(int(state.range(0)));
    for (auto _ : state)
        benchmark::DoNotOptimize(newTitle(document));
}
BENCHMARK(issue)->Arg(200)->Unit(benchmark::kMillisecond);

struct Surroundings {
    Surroundings() { makeApplication(); }
    std::unique_ptr<TFYRT_TWN> open()
    {
        auto window =
            std::make_unique<TFYRT_TWN>(title, TitleSurroundings{program.services, tables});
        window->show();
        QApplication::processEvents();
        return window;
    }

    TestServices program;
    TPLOAG tables{program.calendar};
    _TW1 title = *newTitle(basis(200)).title;
};

void open(benchmark::State &state)
{
    Surroundings surroundings;
    for (auto _ : state)
        surroundings.open();
}
BENCHMARK(open)->Unit(benchmark::kMillisecond);

void changeKind(benchmark::State &state)
{
    Surroundings surroundings;
    const auto window = surroundings.open();
    bool isCouple = false;
    for (auto _ : state) {
        isCouple = !isCouple;
        window->changeKind(isCouple ? ObligorKind::Couple : ObligorKind::Partnership);
        QApplication::processEvents();
    }
}
BENCHMARK(changeKind)->Unit(benchmark::kMillisecond);
} // namespace
