#include "rn/rn_document_file.h"

#include "core/table_text.h"
#include "platform/files.h"
#include "rn/calc_code.h"
#include "rn/rn_document_fields.h"
#include "rn/table_columns.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;

// --- Writing

/// Rows in which nothing was typed.
template <typename Row>
static void dropEmptyRows(std::vector<Row> &rows)
{
    std::erase_if(rows, [](Row row) {
        row.result = {};
        row.ZAZ = false;
        if constexpr (requires { row.kpr; })
            row.kpr = 0;
        return row == Row();
    });
}

static bool addRows(_TbZapDOK &list, const RnDocument &document)
{
    bool ok = true;
    for (const Receivable &row : document.receivables) {
        ok &= toRecord(document.header, row, list.fields());
        list.Append();
    }
    return ok;
}

template <typename Row>
static bool addRows(_TbZapDOK &list, const std::vector<Row> &rows)
{
    bool ok = true;
    for (const Row &row : rows) {
        ok &= toRecord(row, list.fields());
        list.Append();
    }
    return ok;
}

/// As the calculator's grids write themselves: a table without rows has an empty one.
static bool writeShown(QByteArray &out, _TbZapDOK &rows, _TSetP columns, const QString &name,
                       const QStringList &extra)
{
    _TbZapDOK shown(columns);
    while (rows.Next()) {
        rows.fields().LoadSubSet(columns);
        shown.Append();
    }
    if (shown.Count() == 0) {
        columns.ClearValues();
        shown.Append();
    }
    return writeTable(out, shown, name, extra);
}

static bool writeShownTables(QByteArray &out, const RnDocument &document)
{
    const CalcCode code = CalcCode::parse(document.header.KWF).value_or(CalcCode());
    _TSetP receivable = receivableFields();
    _TSetP payment = paymentFields();
    QStringList header;
    const bool isWritable = toRecord(document.header, {}, receivable);
    for (const QStringView name : headerItems)
        header += receivable.GetText(receivable.FindField(name));

    _TbZapDOK receivables(receivable);
    _TbZapDOK payments(payment);
    return isWritable && addRows(receivables, document) && addRows(payments, document.payments) &&
           writeShown(out, receivables, receivableColumns(code), u"VELT-YRT-N"_s, header) &&
           writeShown(out, payments, paymentColumns(code), u"VELT-YRT-WPL"_s, {u"Tabela wpłat"_s});
}

static bool writeBreaks(QByteArray &out, const std::vector<Break> &breaks)
{
    _TSetP fields = breakFields();
    _TbZapDOK list(fields);
    return addRows(list, breaks) && writeShown(out, list, fields.MakeSubSet(u"DtB1 DtE1"),
                                               u"VELT-YRT-LOP"_s, {u"Tabela LOP"_s});
}

/// The receivables and the payments of a document with all their fields.
static bool writeRecords(QByteArray &out, const RnDocument &document, const QString &name)
{
    _TSetP receivable = receivableFields();
    _TSetP payment = paymentFields();
    _TbZapDOK receivables(receivable);
    _TbZapDOK payments(payment);
    return addRows(receivables, document) && addRows(payments, document.payments) &&
           receivables.WriteText(out, name + u".TbZapN"_s, {}) &&
           payments.WriteText(out, name + u".TbZapWpl"_s, {});
}

static bool writeBreakRecords(QByteArray &out, const std::vector<Break> &breaks)
{
    _TSetP fields = breakFields();
    _TbZapDOK list(fields);
    return addRows(list, breaks) && list.WriteText(out, u"MainDok.TbZapLop"_s, {});
}

static bool writeDecision(QByteArray &out, const _DecUZ &decision)
{
    _TSetP fields = decisionFields();
    return toRecord(decision, fields) && writeValues(out, fields) &&
           writeRecords(out, decision.document, u"Decyzja_UZ"_s);
}

std::optional<QByteArray> writeDocument(const _DokRN1 &document)
{
    RnDocument main = document.main;
    RnDocument instalments = document.instalments;
    for (RnDocument *part : {&main, &instalments}) {
        dropEmptyRows(part->receivables);
        dropEmptyRows(part->payments);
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
    ok = ok && section(TabOds_OP, true, [&] { return writeBreaks(out, document.breaks); }) &&
         section(Dluznik, true, [&] { return writeValues(out, document.debtor.fields); }) &&
         section(MainDok, HasData(main), [&] { return writeRecords(out, main, u"MainDok"_s); }) &&
         section(ZapOds_OP, HasData(main), [&] { return writeBreakRecords(out, main.breaks); }) &&
         section(HRDok, HasData(instalments),
                 [&] { return writeRecords(out, instalments, u"HRDok"_s); }) &&
         section(Harmonogram, document.schedule.HasRows(),
                 [&] { return writeSchedule(out, document.schedule); }) &&
         section(Decyzja_UZ, document.decision.HasDecision(),
                 [&] { return writeDecision(out, document.decision); }) &&
         section(Upomnienie, document.reminder.HasReminder(),
                 [&] { return document.reminder.write(out); }) &&
         section(Tytul_Wykonawczy, document.title.HasTitle(),
                 [&] { return document.title.write(out); });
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
