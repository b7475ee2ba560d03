// A dictionary of 100,000 entries: one by its key, the next 50, a relative place, the index browser
// on the screen, a search through all of it, and an import.
#include "core/windows1250.h"
#include "harness/test_services.h"
#include "offscreen_application.h"
#include "recordfiles/browser_rows.h"
#include "recordfiles/windows/index_definitions.h"

#include <QFile>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

using namespace Qt::StringLiterals;

namespace
{

struct Dictionary {
    explicit Dictionary(int records)
    {
        QFile file(folder.filePath(u"K.DES"_s));
        if (!file.open(QIODevice::WriteOnly))
            return;
        file.write("K|K|\n{id||8 XS}\n{naz||60 S}\n{nip||13 NIP}\n{kwota||14 ZD 2}\n"
                   "INDEKS|id|\nINDEKS|naz|\n");
        file.close();
        table = TableDesc(top.Open(u"K"_s));
        add(records);
    }
    void add(int records)
    {
        table.file()->store.together([&] {
            for (int i = 0; i < records; ++i) {
                table.Fields.SetText(1, u"%1"_s.arg(added + i, 8, 10, QChar(u'0')));
                table.Fields.SetText(2, u"Nazwa %1"_s.arg((added + i) * 7919 % 99991));
                table.TopInsert();
            }
            return true;
        });
        added += records;
    }

    QTemporaryDir folder;
    _TbTop top{folder.path()};
    TableDesc table;
    int added = 0;
};

Dictionary &large()
{
    static Dictionary dictionary(100'000);
    return dictionary;
}

void readByKey(benchmark::State &state)
{
    TableDesc table = large().table;
    int i = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(
            table.TopSeekKey(u"%1"_s.arg(i++ * 31 % 100'000, 8, 10, QChar(u'0'))));
}
BENCHMARK(readByKey)->Unit(benchmark::kMicrosecond);

void readNext50(benchmark::State &state)
{
    TableDesc table = large().table;
    table.TopSetActiveIndex(2);
    table.TopGoPercent(5000);
    const qint64 start = table.position();
    for (auto _ : state) {
        table.TopReadAt(start);
        for (int i = 0; i < 50; ++i)
            table.TopNext();
    }
}
BENCHMARK(readNext50)->Unit(benchmark::kMicrosecond);

void showNext50(benchmark::State &state)
{
    BrowserRows rows(large().table);
    rows.load(2, {});
    int row = 0;
    for (auto _ : state) {
        for (int i = 0; i < 50; ++i)
            benchmark::DoNotOptimize(rows.text(row++, 1));
        row %= 99'000;
    }
}
BENCHMARK(showNext50)->Unit(benchmark::kMicrosecond);

void openBrowser(benchmark::State &state)
{
    makeApplication();
    const TestServices program;
    for (auto _ : state) {
        TSLVELT dictionaries(large().top, program.services);
        QWidget owner;
        dictionaries.OpenBrowser(u"K"_s)->GetBrowser(&owner)->Open(u"00050000"_s);
        QApplication::processEvents();
    }
}
BENCHMARK(openBrowser)->Unit(benchmark::kMillisecond);

void searchText(benchmark::State &state)
{
    BrowserRows rows(large().table);
    rows.load(1, {});
    for (auto _ : state)
        benchmark::DoNotOptimize(rows.findText(u"nie ma"_s, 0, [] { return false; }));
}
BENCHMARK(searchText)->Unit(benchmark::kMillisecond);

void findRelativePlace(benchmark::State &state)
{
    TableDesc table = large().table;
    table.TopGoPercent(5000);
    for (auto _ : state)
        benchmark::DoNotOptimize(table.TopFindPercent());
}
BENCHMARK(findRelativePlace)->Unit(benchmark::kMillisecond);

void import10000(benchmark::State &state)
{
    Dictionary dictionary(0);
    for (auto _ : state)
        dictionary.add(10'000);
}
BENCHMARK(import10000)->Unit(benchmark::kMillisecond)->Iterations(5);

} // namespace
