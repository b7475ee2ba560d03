// Interest with its breakdown, as a settlement computes it for every receivable and payment.
#include "rates/built_in_tables.h"

#include <benchmark/benchmark.h>

namespace
{

constexpr PackedDate beginning = PackDate(1990, 1, 1);
constexpr PackedDate today = PackDate(2025, 6, 30);

void throughEveryChange(benchmark::State &state)
{
    const InterestRates rates(builtInRates(InterestKind::US));
    for (auto _ : state)
        benchmark::DoNotOptimize(rates.CalcInterest(beginning, today, 1234.56));
}
BENCHMARK(throughEveryChange);

void throughEveryChangeLeap(benchmark::State &state)
{
    const InterestRates rates(builtInRates(InterestKind::US));
    for (auto _ : state)
        benchmark::DoNotOptimize(rates.CalcInterestLeap(beginning, today, 1234.56, 100));
}
BENCHMARK(throughEveryChangeLeap);

/// Three days at one rate, in tables of so many rows, and at another place each time.
void withinOneSegment(benchmark::State &state)
{
    const int count = int(state.range(0));
    std::vector<RateRow> rows;
    std::vector<PackedDate> ends;
    for (int i = 0; i < count; ++i) {
        rows.push_back({DateAddDays(PackDate(1930, 1, 1), i * (40'000 / count)), 5.0 + i % 2});
        ends.push_back(DateAddDays(rows.back().from, 3));
    }
    const InterestRates rates(rows);
    int i = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(rates.CalcInterest(rows[i].from, ends[i], 1234.56));
        i = (i + 7919) % count;
    }
}
BENCHMARK(withinOneSegment)->Arg(40)->Arg(400)->Arg(10'000);

} // namespace
