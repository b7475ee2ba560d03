// A folder of 1,000 documents, each of 8 receivables and 8 payments: listed, and summed up.
#include "attachments/rn_document_file.h"
#include "core/calendar.h"
#include "folders/folder_reader.h"
#include "folders/summaries.h"
#include "rates/program_tables.h"

#include <QCoreApplication>
#include <QEventLoop>
#include <QFileInfo>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

using namespace Qt::StringLiterals;

static const QStringList &thousandDocuments()
{
    static const QTemporaryDir folder;
    static const QStringList files = [] {
        _DokRN1 document;
        document.main.header = {u"US1K00"_s, u"Czynsz"_s, PackDate(2024, 5, 17), 0, 0};
        document.debtor.fields.SetTextByName(u"Naz", u"Kowalski");
        for (int month = 1; month <= 8; ++month) {
            Receivable &owed = document.main.receivables.emplace_back();
            owed.kwtN = 500;
            owed.TerZ = PackDate(2023, month, 10);
            Payment &paid = document.main.payments.emplace_back();
            paid.kwtWpl = 400;
            paid.dtWpl = PackDate(2023, month, 25);
        }
        for (int i = 0; i < 1000; ++i)
            (void)SaveToFile(document, folder.filePath(u"%1.vyc"_s.arg(i)));
        return documentFiles(folder.path(), u"vyc"_s).value_or(QStringList());
    }();
    return files;
}

static void listFolder(benchmark::State &state)
{
    const QString folder = QFileInfo(thousandDocuments().first()).path();
    int argc = 0;
    QCoreApplication application(argc, nullptr);
    for (auto _ : state) {
        FolderReader reader(
            u"vyc"_s, [](const QString &file) { return describeReceivables(file, allKinds); });
        QEventLoop untilRead;
        QObject::connect(&reader, &FolderReader::changed, &untilRead, [&] {
            if (!reader.isReading())
                untilRead.quit();
        });
        reader.read(folder);
        untilRead.exec();
    }
}
BENCHMARK(listFolder)->Unit(benchmark::kMillisecond);

static void sumUpFolder(benchmark::State &state)
{
    const QStringList &files = thousandDocuments();
    const SystemCalendar clock;
    TPLOAG tables(clock);
    (void)tables.LoadTables({});
    const SummaryQuery query{
        .kind = SummaryKind::Turnover, .from = PackDate(2023, 4, 1), .to = PackDate(2024, 5, 17)};
    for (auto _ : state)
        benchmark::DoNotOptimize(summarize(files, query, tables));
}
BENCHMARK(sumUpFolder)->Unit(benchmark::kMillisecond);
