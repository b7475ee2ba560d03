// A record grid of 32,700 rows and 20 columns: in and out of CSV, sorted, and typed into.
#include "harness/test_services.h"
#include "offscreen_application.h"
#include "toolkit/csv_file.h"
#include "toolkit/record_grid.h"

#include <benchmark/benchmark.h>
#include <sys/resource.h>

using namespace Qt::StringLiterals;

namespace
{

constexpr int rowCount = 32700;

_TSetP twentyFields()
{
    _TSetP fields;
    for (int i = 1; i <= 5; ++i) {
        fields.AddField(u"k%1"_s.arg(i), u"Kwota %1"_s.arg(i), ValueType::ZD, 14, 2);
        fields.AddField(u"d%1"_s.arg(i), u"Termin %1"_s.arg(i), ValueType::DT, 10);
        fields.AddField(u"o%1"_s.arg(i), u"Opis %1"_s.arg(i), ValueType::S, 30);
        fields.AddField(u"n%1"_s.arg(i), u"Nr %1"_s.arg(i), ValueType::LI, 9);
    }
    return fields;
}

QByteArray csv(int rows)
{
    QByteArray text;
    for (int row = 0; row < rows; ++row) {
        for (int i = 0; i < 5; ++i)
            text += QByteArray::number((row * 7919 + i) % 100000) + ",57;2024." +
                    QByteArray::number(row % 12 + 1) + ".15;Nale\xBFno\x9C\xE6 nr " +
                    QByteArray::number(row) + ';' + QByteArray::number(row * 31 % 9973) + ';';
        text += "\r\n";
    }
    return text;
}

struct Window {
    Window()
    {
        makeApplication();
        grid = std::make_unique<_TTabela>(fields, program.services);
        grid->show();
    }

    _TSetP fields = twentyFields();
    TestServices program;
    std::unique_ptr<_TTabela> grid;
};

void readAndWriteCsv(benchmark::State &state)
{
    Window window;
    const QByteArray text = csv(rowCount);
    for (auto _ : state) {
        window.grid->ClearRows();
        (void)appendCsv(window.grid->rows(), text);
        benchmark::DoNotOptimize(csvText(window.grid->rows(), true));
    }
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    state.counters["peak MB"] = double(usage.ru_maxrss) / 1024;
}
BENCHMARK(readAndWriteCsv)->Unit(benchmark::kMillisecond);

void sortByColumn(benchmark::State &state)
{
    Window window;
    (void)appendCsv(window.grid->rows(), csv(rowCount));
    for (auto _ : state)
        window.grid->SortCol(int(state.range(0)));
}
BENCHMARK(sortByColumn)->Arg(1)->Arg(3)->Unit(benchmark::kMillisecond);

void fillFromRecords(benchmark::State &state)
{
    Window window;
    for (auto _ : state) {
        window.grid->ClearRows();
        for (int row = 1; row <= rowCount; ++row) {
            window.fields.SetReal(1, row);
            window.grid->AppendRow();
            window.grid->RecordToRow(window.grid->DataRows());
        }
    }
}
BENCHMARK(fillFromRecords)->Unit(benchmark::kMillisecond);

/// An amount is typed, accepted and left.
void typeACell(benchmark::State &state)
{
    Window window;
    (void)appendCsv(window.grid->rows(), csv(int(state.range(0))));
    int amount = 0;
    for (auto _ : state) {
        window.grid->GoToCell(1, 10);
        window.grid->SetCellText(10, 1, QString::number(++amount));
        window.grid->GoToCell(2, 10);
    }
}
BENCHMARK(typeACell)->Arg(20)->Arg(rowCount)->Unit(benchmark::kMicrosecond);

} // namespace
