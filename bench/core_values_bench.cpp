// Reading and writing one value, as a text file of records does for every field.
#include "core/value_types.h"

#include <array>
#include <benchmark/benchmark.h>
#include <random>
#include <vector>

namespace
{

constexpr ValueFormat amountFormat{ValueType::ZD, 14, 2};
constexpr ValueFormat dateFormat{ValueType::DT, 10};

/// Values of eight bytes at most.
using Value = std::array<char, 8>;

std::vector<Value> values(ValueFormat format)
{
    std::mt19937 random(1);
    std::vector<Value> list(4096);
    for (Value &value : list) {
        const QByteArray text =
            format.type == ValueType::DT
                ? QByteArray::number(1990 + random() % 60) + '.' +
                      QByteArray::number(1 + random() % 12) + '.' +
                      QByteArray::number(1 + random() % 28)
                : QByteArray::number(double(random() % 100'000'000) / 100, 'f', 2);
        TextToValue(format, text, value.data());
    }
    return list;
}

void write(benchmark::State &state, ValueFormat format)
{
    const std::vector<Value> list = values(format);
    for (auto _ : state)
        for (const Value &value : list)
            benchmark::DoNotOptimize(ValueToText(format, value.data()));
    state.SetItemsProcessed(state.iterations() * qint64(list.size()));
}

void read(benchmark::State &state, ValueFormat format)
{
    std::vector<ShortText> texts;
    for (const Value &value : values(format))
        texts.push_back(ValueToText(format, value.data()));
    Value value{};
    for (auto _ : state) {
        for (const ShortText &text : texts) {
            benchmark::DoNotOptimize(TextToValue(format, text, value.data()));
            benchmark::DoNotOptimize(value);
        }
    }
    state.SetItemsProcessed(state.iterations() * qint64(texts.size()));
}

BENCHMARK_CAPTURE(write, amount, amountFormat);
BENCHMARK_CAPTURE(write, date, dateFormat);
BENCHMARK_CAPTURE(read, amount, amountFormat);
BENCHMARK_CAPTURE(read, date, dateFormat);

} // namespace
