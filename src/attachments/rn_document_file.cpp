#include "attachments/rn_document_file.h"

#include "core/document_sections.h"
#include "core/record_text.h"
#include "core/shown_table.h"
#include "platform/kept_file.h"
#include "rn/calc_code.h"
#include "rn/rn_document_fields.h"
#include "rn/table_columns.h"
#include "titles/title_text.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;

// --- Writing

/// What is not yet worth a calculation, an amount without a due date, is kept all the same.
static bool hasRows(const RnDocument &document)
{
    return !document.receivables.empty() || !document.payments.empty();
}

/// Those of papers that are there. Titles whose receivables were typed have none.
static PaperSources usedSources(const _DokRN1 &document)
{
    PaperSources used;
    const auto add = [&](const auto &paper, bool isThere) {
        const auto source = document.sources.find(paperName(paper));
        if (isThere && source != document.sources.end())
            used.insert(*source);
    };
    add(document.reminder, document.reminder.HasReminder());
    add(document.schedule, document.schedule.HasRows());
    add(document.title, document.title.HasTitle());
    for (const _TW1 &title : document.titles)
        add(title, !title.IsManualNal());
    return used;
}

static bool writeShownTables(QByteArray &out, const RnDocument &document)
{
    const CalcCode code = CalcCode::of(document.header.KWF);
    _TSetP header = receivableFields();
    return toRecord(document.header, {}, header) &&
           writeShownTable(out, u"VELT-YRT-N"_s, headerTexts(headerItems, header),
                           RowColumns<Receivable>(receivableFields(), receivableColumns(code)),
                           document.receivables) &&
           writeShownTable(out, u"VELT-YRT-WPL"_s, {u"Tabela wpłat"_s},
                           RowColumns<Payment>(paymentFields(), paymentColumns(code)),
                           document.payments);
}

static bool writeShownBreaks(QByteArray &out, const std::vector<Break> &breaks)
{
    const RowColumns<Break> columns(breakFields(), breakFields().MakeSubSet(u"DtB1 DtE1"));
    return writeShownTable(out, u"VELT-YRT-LOP"_s, {u"Tabela LOP"_s}, columns, breaks);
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
    const auto section = [&out](Section name, bool isThere, const auto &write) {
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
         section(ZapOds_OP, hasRows(main) || !document.breaks.empty(),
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
    for (const _TW1 &title : document.titles)
        ok = ok && writeTitle(out, title);
    for (const auto &[paper, source] : usedSources(document)) {
        WriteSectionTag(out, ZrodloPism);
        ok = ok && appendLine(out, sourceHeading.toString() + paper + u'|') &&
             writeRecords(out, u"ZrodloPism"_s, source);
    }
    out += document.unknownSections;
    return ok ? std::optional(out) : std::nullopt;
}

QString SaveToFile(const _DokRN1 &document, const QString &path)
{
    const auto text = writeDocument(document);
    if (!text)
        return u"Dokument zawiera znaki, których nie można zapisać."_s;
    return KeptFile(path).write(*text).message();
}

LoadedDocument LoadFromFile(const QString &path)
{
    const auto [text, problem] = KeptFile(path).read();
    if (problem)
        return {{}, problem.message()};
    auto [document, warning] = readDocument(text);
    if (document)
        document->fileName = QFileInfo(path).fileName();
    return {std::move(document), warning.isEmpty() ? warning : path + u": "_s + warning};
}
