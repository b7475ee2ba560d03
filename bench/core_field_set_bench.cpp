// What is done with every record of a long list: loading it, reading numbers, and its line in a
// file.
#include "core/field_set.h"

#include <benchmark/benchmark.h>
#include <vector>

using namespace Qt::StringLiterals;

namespace
{

_TSetP receivable()
{
    _TSetP set;
    for (const QString &line :
         {u"{NrDok|Numer|20 S}"_s, u"{DtWys|Wystawiono|10 DT}"_s, u"{DtWpl|Zapłacono|10 DT}"_s,
          u"{Kwota|Kwota|14 ZD 2}"_s, u"{Odsetki|Odsetki|14 ZD 2}"_s, u"{Stopa|Stopa|8 ZF 2}"_s,
          u"{Dni|Dni|5 I}"_s, u"{Opis|Opis|40 S}"_s})
        set.AddFieldDef(line);
    set.LineToTexts("FV 12/2024|2024.01.31|2024.05.29|1 234,50|56,78|11,25|119|czynsz za luty|");
    return set;
}

void walkMillionRecords(benchmark::State &state)
{
    _TSetP set = receivable();
    std::vector<QByteArray> records;
    for (int i = 0; i < 1'000'000; ++i) {
        set.SetReal(4, i / 100.0);
        records.push_back(set.PackRecord());
    }
    for (auto _ : state) {
        double sum = 0;
        for (const QByteArray &record : records) {
            set.UnpackRecord(record);
            sum += set.GetReal(4) + set.GetReal(5);
        }
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(walkMillionRecords)->Unit(benchmark::kMillisecond);

void findField(benchmark::State &state)
{
    const _TSetP set = receivable();
    for (auto _ : state)
        benchmark::DoNotOptimize(set.FindField(u"Odsetki"));
}
BENCHMARK(findField);

void readLine(benchmark::State &state)
{
    _TSetP set = receivable();
    const QByteArray line = set.TextsToLine();
    for (auto _ : state) {
        set.LineToTexts(line);
        const QByteArray record = set.PackRecord();
        benchmark::DoNotOptimize(record);
    }
}
BENCHMARK(readLine);

void writeLine(benchmark::State &state)
{
    const _TSetP set = receivable();
    QByteArray text;
    for (auto _ : state) {
        text.resize(0);
        set.appendRow(text);
        benchmark::DoNotOptimize(text);
    }
}
BENCHMARK(writeLine);

} // namespace
