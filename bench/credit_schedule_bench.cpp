#include "credit/credit_schedule.h"
#include "rates/built_in_tables.h"

#include <benchmark/benchmark.h>

static CreditTerms longCredit()
{
    return {.interestKind = InterestKind::RW,
            .byMonths = false,
            .amounts = {.UKRED = 300000},
            .DtUM = PackDate(1999, 9, 12),
            .DtPR = PackDate(1999, 10, 20),
            .lbR = 420,
            .MrPrc = 2};
}

/// At a table rate that changes often; the instalment is found anew each time.
static void EqualInstalments(benchmark::State &state)
{
    const CreditTerms terms = longCredit();
    const InterestRates rates(builtInRates(terms.interestKind));
    for (auto _ : state)
        benchmark::DoNotOptimize(planInstalments(terms, rates));
}
BENCHMARK(EqualInstalments);

static void AnnualCost(benchmark::State &state)
{
    _Harmonogram schedule;
    schedule.terms = longCredit();
    schedule.plan =
        planInstalments(schedule.terms, InterestRates(builtInRates(schedule.terms.interestKind)));
    for (auto _ : state)
        benchmark::DoNotOptimize(schedule.annualCost().Compute(false));
}
BENCHMARK(AnnualCost);
