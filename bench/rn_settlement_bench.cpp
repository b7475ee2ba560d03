// Settling documents: a typical one, a large one and the largest that a calculator must take in
// its stride, in each of the five modes.
#include "rates/built_in_tables.h"
#include "rn/settlement.h"

#include <benchmark/benchmark.h>
#include <random>

namespace
{

RnDocument randomDocument(int rows, int mode, bool withBreaks)
{
    std::mt19937 random(1);
    const PackedDate first = PackDate(2014, 1, 31);
    const int step = 3000 / rows + 1;
    RnDocument document;
    document.header.KWF = QStringLiteral("US%1K00").arg(mode);
    for (int i = 0; i < rows; ++i) {
        Receivable owed;
        owed.kwtN = double(10000 + random() % 100000) / 100;
        owed.TerZ = DateAddDays(first, i * 3000 / rows);
        owed.OpisN = i % 10 == 9 ? QStringLiteral("<KU> upomnienie") : QStringLiteral("Czynsz");
        document.receivables.push_back(owed);
        Payment paid;
        paid.kwtWpl = double(10000 + random() % 90000) / 100;
        paid.dtWpl = DateAddDays(owed.TerZ, step + int(random() % 200));
        document.payments.push_back(paid);
    }
    for (int year = 2015; withBreaks && year < 2023; ++year)
        document.breaks.push_back({PackDate(year, 3, 1), PackDate(year, 4, 15)});
    sortByDates(document);
    return document;
}

void settleRows(benchmark::State &state, bool withBreaks)
{
    const RnDocument document =
        randomDocument(int(state.range(0)), int(state.range(1)), withBreaks);
    const InterestRates rates(builtInRates(InterestKind::US));
    for (auto _ : state)
        benchmark::DoNotOptimize(settle(document, PackDate(2024, 12, 31), rates));
}

void settlement(benchmark::State &state)
{
    settleRows(state, false);
}
BENCHMARK(settlement)
    ->ArgNames({"rows", "mode"})
    ->ArgsProduct({{20, 100, 1000}, {0, 1, 2, 3, 4}})
    ->Unit(benchmark::kMillisecond);

void settlementWithBreaks(benchmark::State &state)
{
    settleRows(state, true);
}
BENCHMARK(settlementWithBreaks)
    ->ArgNames({"rows", "mode"})
    ->ArgsProduct({{1000}, {2}})
    ->Unit(benchmark::kMillisecond);

} // namespace
