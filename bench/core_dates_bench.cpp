// Day counts and moves of dates, as an interest calculation makes them for every row.
#include "core/day_counts.h"

#include <benchmark/benchmark.h>
#include <random>
#include <vector>

namespace
{

struct Spell {
    PackedDate start;
    PackedDate end;
};

/// Receivables of thirty years, paid within five.
std::vector<Spell> spells()
{
    std::mt19937 random(1);
    std::vector<Spell> list(4096);
    for (Spell &spell : list) {
        spell.start = DateAddDays(PackDate(1995, 1, 1), random() % 11'000);
        spell.end = DateAddDays(spell.start, random() % 1'800);
    }
    return list;
}

/// Calls the work for every spell; the time shown is that of one call.
template <typename Work>
void forEachSpell(benchmark::State &state, Work work)
{
    const std::vector<Spell> list = spells();
    for (auto _ : state)
        for (const Spell &spell : list)
            benchmark::DoNotOptimize(work(spell));
    state.SetItemsProcessed(state.iterations() * qint64(list.size()));
}

void countDays(benchmark::State &state)
{
    forEachSpell(state, [](Spell spell) { return CountDays(spell.start, spell.end); });
}
BENCHMARK(countDays);

void countDaysLeapSplit(benchmark::State &state)
{
    forEachSpell(state, [](Spell spell) { return CountDaysLeapSplit(spell.start, spell.end); });
}
BENCHMARK(countDaysLeapSplit);

void nextDay(benchmark::State &state)
{
    forEachSpell(state, [](Spell spell) { return NextDay(spell.end); });
}
BENCHMARK(nextDay);

void addMonths(benchmark::State &state)
{
    forEachSpell(state, [](Spell spell) { return DateAddMonths(spell.start, 7); });
}
BENCHMARK(addMonths);

} // namespace
