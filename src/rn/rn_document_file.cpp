#include "rn/rn_document_file.h"

#include "core/table_text.h"
#include "platform/files.h"
#include "titles/title_text.h"
#include "rn/calc_code.h"
#include "rn/rn_document_fields.h"
#include "rn/table_columns.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;

// --- Writing

/// What is not yet worth a calculation, an amount without a due date, is kept all the same.
static bool hasRows(const RnDocument &document)
{
    return !document.receivables.empty() || !document.payments.empty();
}

namespace
{
struct ShownTable {
    _TSetP fields;  ///< all that a row has
    _TSetP columns; ///< those that are shown
    QString name;
    QStringList extra;
};
} // namespace

/// As the calculator's grids write themselves: a table without rows has an empty one.
template <typename Row, typename Store>
static bool writeShown(QByteArray &out, ShownTable table, const std::vector<Row> &rows, Store store)
{
    bool ok = true;
    _TbZapDOK shown(table.columns);
    for (const Row &row : rows) {
        ok &= store(row, table.fields);
        table.fields.LoadSubSet(table.columns);
        shown.Append();
    }
    if (rows.empty())
        shown.Append();
    return ok && writeTable(out, shown, table.name, table.extra);
}

static bool writeShownTables(QByteArray &out, const RnDocument &document)
{
    const CalcCode code = CalcCode::of(document.header.KWF);
    const auto storeReceivable = [&](const Receivable &row, _TSetP &fields) {
        return toRecord(document.header, row, fields);
    };
    const auto storePayment = [](const Payment &row, _TSetP &fields) {
        return toRecord(row, fields);
    };
    ShownTable receivables{receivableFields(), receivableColumns(code), u"VELT-YRT-N"_s, {}};
    const ShownTable payments{
        paymentFields(), paymentColumns(code), u"VELT-YRT-WPL"_s, {u"Tabela wpłat"_s}};
    _TSetP &fields = receivables.fields;
    const bool isWritable = storeReceivable({}, fields);
    for (const QStringView item : headerItems)
        receivables.extra += fields.GetText(fields.FindField(item));
    return isWritable && writeShown(out, receivables, document.receivables, storeReceivable) &&
           writeShown(out, payments, document.payments, storePayment);
}

static bool writeShownBreaks(QByteArray &out, const std::vector<Break> &breaks)
{
    const ShownTable table{breakFields(),
                           breakFields().MakeSubSet(u"DtB1 DtE1"),
                           u"VELT-YRT-LOP"_s,
                           {u"Tabela LOP"_s}};
    return writeShown(out, table, breaks,
                      [](const Break &row, _TSetP &fields) { return toRecord(row, fields); });
}

std::optional<QByteArray> writeDocument(const _DokRN1 &document)
{
    RnDocument main = document.main;
    RnDocument instalments = document.instalments;
    for (RnDocument *part : {&main, &instalments}) {
        std::erase_if(part->receivables, [](const Receivable &row) { return !isTyped(row); });
        std::erase_if(part->payments, [](const Payment &row) { return !isTyped(row); });
    }

    QByteArray out;
    const auto keptLines = [&](std::optional<Section> before) {
        for (const _DokRN1::KeptLines &kept : document.keptLines) {
            if (kept.before == before)
                out += kept.text;
        }
    };
    const auto section = [&](Section name, bool isThere, const auto &write) {
        keptLines(name);
        if (isThere)
            WriteSectionTag(out, name);
        return !isThere || write();
    };

    bool ok = writeShownTables(out, document.showsInstalments ? instalments : main);
    PrepareCalc(main);
    using enum Section;
    ok = ok && section(TabOds_OP, true, [&] { return writeShownBreaks(out, document.breaks); }) &&
         section(Dluznik, true, [&] { return writeValues(out, document.debtor.fields); }) &&
         section(MainDok, hasRows(main), [&] { return writeRecords(out, u"MainDok"_s, main); }) &&
         section(ZapOds_OP, hasRows(main) || !main.breaks.empty(),
                 [&] { return writeRecords(out, u"MainDok"_s, main.breaks); }) &&
         section(HRDok, hasRows(instalments),
                 [&] { return writeRecords(out, u"HRDok"_s, instalments); }) &&
         section(Harmonogram, document.schedule.HasRows(),
                 [&] { return writeSchedule(out, document.schedule); }) &&
         section(Decyzja_UZ, document.decision.HasDecision(),
                 [&] { return document.decision.write(out); }) &&
         section(Upomnienie, document.reminder.HasReminder(),
                 [&] { return document.reminder.write(out); }) &&
         section(Tytul_Wykonawczy, document.title.HasTitle(),
                 [&] { return document.title.write(out); });
    keptLines(TW_1);
    for (const _TW1 &title : document.titles)
        ok = ok && writeTitle(out, title);
    keptLines({});
    return ok ? std::optional(out) : std::nullopt;
}

QString SaveToFile(const _DokRN1 &document, const QString &path)
{
    const auto text = writeDocument(document);
    if (!text)
        return u"Dokument zawiera znaki, których nie można zapisać."_s;
    return writeFile(path, *text).message();
}

LoadedDocument LoadFromFile(const QString &path)
{
    const auto [bytes, problem] = readFile(path);
    if (problem)
        return {{}, problem.message()};
    auto [document, badLine, refusedLine] = readDocument(bytes);
    if (!document)
        return {{}, u"Uszkodzony plik dokumentu: %1, wiersz %2."_s.arg(path).arg(badLine)};
    document->fileName = QFileInfo(path).fileName();
    const QString refused = u"Nie można odczytać wartości w pliku dokumentu: %1, wiersz %2."_s;
    return {std::move(document), refusedLine == 0 ? QString() : refused.arg(path).arg(refusedLine)};
}
