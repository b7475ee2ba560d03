#include "rates/built_in_tables.h"
#include "sn/credit_document.h"
#include "sn/instalment_settlement.h"

#include <benchmark/benchmark.h>

/// Thirty years of monthly instalments, each paid a few days late.
static _DokSN thirtyYears()
{
    _DokSN document;
    document.header.DtUM = PackDate(1995, 1, 10);
    document.header.DtBr = PackDate(2025, 3, 1);
    document.header.kwtSR = 360000;
    for (int i = 1; i <= 360; ++i) {
        Instalment &row = document.instalments.emplace_back();
        row.kwtN = 1000;
        row.TerZ = DateAddMonths(document.header.DtUM, i);
        InstalmentPayment &payment = document.payments.emplace_back();
        payment.kwtWpl = 1900;
        payment.dtWpl = DateAddDays(row.TerZ, 9);
    }
    return document;
}

static void Settlement(benchmark::State &state)
{
    const _DokSN document = thirtyYears();
    const InstalmentRates rates{InterestRates(builtInRates(InterestKind::US)),
                                InterestRates(builtInRates(InterestKind::RW))};
    for (auto _ : state)
        benchmark::DoNotOptimize(settle(document, InstalmentRules::Levy, rates));
}
BENCHMARK(Settlement);

/// With the yearly rate of all that it costs.
static void CreditSettlement(benchmark::State &state)
{
    _DokSN credit = thirtyYears();
    credit.header.UKRED = credit.header.kwtSR;
    for (Instalment &row : credit.instalments)
        row.odsKAP = 900;
    const InstalmentRates rates{InterestRates(builtInRates(InterestKind::US)), {}};
    for (auto _ : state) {
        _DokSN described = credit;
        DescribeCapitalBasis(described, false, true);
        benchmark::DoNotOptimize(annualCost(credit, {}).Compute(false));
        benchmark::DoNotOptimize(settle(described, InstalmentRules::Credit, rates));
    }
}
BENCHMARK(CreditSettlement);
