// What is done with long lists of records: walking, sorting, and their texts.
#include "core/record_list.h"

#include <benchmark/benchmark.h>
#include <random>

using namespace Qt::StringLiterals;

namespace
{

_TSetP receivable()
{
    _TSetP fields;
    for (const QString &line :
         {u"{NrDok|Numer|20 S}"_s, u"{DtWys|Wystawiono|10 DT}"_s, u"{TerZ|Termin|10 DT}"_s,
          u"{DtWpl|Zapłacono|10 DT}"_s, u"{Kwota|Kwota|14 ZD 2}"_s, u"{Wplata|Wpłata|14 ZD 2}"_s,
          u"{Odsetki|Odsetki|14 ZD 2}"_s, u"{Stopa|Stopa|8 F 2}"_s, u"{Dni|Dni|5 I}"_s,
          u"{Rodzaj|Rodzaj|2 XC}"_s, u"{Rata|Rata|3 B}"_s, u"{Opis|Opis|40 S}"_s})
        fields.AddFieldDef(line);
    return fields;
}

struct Receivables {
    explicit Receivables(int count)
    {
        fields.LineToTexts("FV 12/2024|2024.01.31|2024.02.14|2024.05.29|1 234,50|1 200,00|56,78|"
                           "11.25|119|US|3|czynsz za luty|");
        std::mt19937 random(1);
        for (int i = 0; i < count; ++i) {
            fields.SetDate(3, DateAddDays(PackDate(2015, 1, 1), int(random() % 3'650)));
            fields.SetReal(5, double(random() % 1'000) / 100);
            fields.SetLong(9, qint64(random() % 365));
            list.Append();
        }
    }
    _TSetP fields = receivable();
    _TbZapDOK list{fields};
};

void walk(benchmark::State &state, Receivables &receivables)
{
    auto &[fields, list] = receivables;
    for (auto _ : state) {
        double sum = 0;
        for (list.Rewind(); list.Next();)
            sum += fields.GetReal(5) + fields.GetReal(7);
        benchmark::DoNotOptimize(sum);
    }
}

void walkMillion(benchmark::State &state)
{
    Receivables receivables(1'000'000);
    walk(state, receivables);
}
BENCHMARK(walkMillion)->Unit(benchmark::kMillisecond);

void walkMillionSorted(benchmark::State &state)
{
    Receivables receivables(1'000'000);
    receivables.list.Sort(u"TerZ Kwota Dni");
    walk(state, receivables);
}
BENCHMARK(walkMillionSorted)->Unit(benchmark::kMillisecond);

void sortByThreeKeys(benchmark::State &state)
{
    const Receivables receivables(100'000);
    for (auto _ : state) {
        _TbZapDOK list = receivables.list;
        list.Sort(u"TerZ Kwota Dni");
    }
}
BENCHMARK(sortByThreeKeys)->Unit(benchmark::kMillisecond);

void writeText(benchmark::State &state)
{
    const Receivables receivables(100'000);
    for (auto _ : state) {
        QByteArray text;
        benchmark::DoNotOptimize(receivables.list.WriteTextDefs(text, u"N"_s, {}, {}, {}));
    }
}
BENCHMARK(writeText)->Unit(benchmark::kMillisecond);

void readText(benchmark::State &state)
{
    Receivables receivables(100'000);
    QByteArray text;
    if (!receivables.list.WriteTextDefs(text, u"N"_s, {}, {}, {}))
        state.SkipWithError("nothing to read");
    for (auto _ : state) {
        LineReader lines(text);
        benchmark::DoNotOptimize(receivables.list.ReadTextDefs(lines));
    }
}
BENCHMARK(readText)->Unit(benchmark::kMillisecond);

} // namespace
