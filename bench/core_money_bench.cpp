// Rounding to the grosz, which every step of a settlement ends with.
#include "core/money.h"

#include <benchmark/benchmark.h>
#include <random>
#include <vector>

namespace
{

template <typename Round>
void forEachAmount(benchmark::State &state, Round round)
{
    std::mt19937 random(1);
    std::vector<double> amounts(4096);
    for (double &amount : amounts)
        amount = (double(random()) - 1e9) / 7654;
    for (auto _ : state)
        for (const double amount : amounts)
            benchmark::DoNotOptimize(round(amount));
    state.SetItemsProcessed(state.iterations() * qint64(amounts.size()));
}

void roundKwota(benchmark::State &state)
{
    forEachAmount(state, RoundKwota);
}
BENCHMARK(roundKwota);

void roundToUnit(benchmark::State &state)
{
    forEachAmount(state, [](double amount) { return RoundToUnit(amount, 0.1); });
}
BENCHMARK(roundToUnit);

} // namespace
