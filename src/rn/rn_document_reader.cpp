// Reads the text of a document file into a new document. Whoever shows another one keeps it until
// this has succeeded.
#include "core/table_text.h"
#include "rn/calc_code.h"
#include "rn/rn_document_fields.h"
#include "rn/rn_document_file.h"
#include "titles/title_text.h"

namespace
{
/// A table as the calculator showed it.
struct ShownTable {
    _TSetP layout;                        ///< of the records: all fields, whatever was shown
    _TSetP columns = {};                  ///< those that were, linked to the layout
    QStringList extra = {};               ///< what the header line says besides
    int headerLine = 0;                   ///< its number
    std::vector<QByteArray> records = {}; ///< without empty ones
};

/// Its operations give the first line that is damaged or missing, or 0.
class Reader
{
public:
    explicit Reader(QByteArrayView text)
        : lines_(text)
    {
    }
    int read();
    _DokRN1 document;
    int refusedLine() const { return lines_.refusedLine(); }

private:
    int readTable(ShownTable &table);
    int readDocumentTables();
    void joinDocumentTables();

    int readSection(Section section);
    int readBreakTable();
    void keep(QByteArray &lines, std::optional<Section> before);

    LineReader lines_;
    ShownTable receivables_{receivableFields()};
    ShownTable payments_{paymentFields()};
};

/// The rows of a table. What had no column in it, the marks for one, is known from the section of
/// the same document.
template <typename Row, typename Store, typename Load>
std::vector<Row> joined(const ShownTable &table, const std::vector<Row> &saved, Store store,
                        Load load)
{
    const bool isSame = saved.size() == table.records.size();
    std::vector<Row> rows;
    _TSetP shown = table.layout;
    _TSetP columns = table.columns;
    _TSetP row = table.layout;
    for (const QByteArray &record : table.records) {
        if (isSame)
            store(saved[rows.size()], row);
        shown.UnpackRecord(record);
        shown.LoadSubSet(columns);
        columns.StoreToLinked(row);
        rows.push_back(load(row));
    }
    return rows;
}
} // namespace

DocumentText readDocument(QByteArrayView text)
{
    Reader reader(text);
    if (const int badLine = reader.read())
        return {{}, badLine, 0};
    return {std::move(reader.document), 0, reader.refusedLine()};
}

int Reader::read()
{
    if (const int badLine = readDocumentTables())
        return badLine;
    QByteArray unread;
    while (!lines_.atEnd()) {
        const QByteArrayView line = lines_.next();
        const auto section = FindSectionTag(line);
        if (section) {
            keep(unread, titleVersionOf(*section) ? Section::TW_1 : *section);
            if (const int badLine = readSection(*section))
                return badLine;
        } else if (lines_.isCut() && !line.endsWith('|')) {
            return lines_.lineNumber();
        } else if (!line.isEmpty()) {
            unread.append(line).append("\r\n");
        }
    }
    keep(unread, {});
    joinDocumentTables();
    return 0;
}

void Reader::keep(QByteArray &lines, std::optional<Section> before)
{
    if (!lines.isEmpty())
        document.keptLines.push_back({before, std::exchange(lines, {})});
}

// --- Tables

int Reader::readTable(ShownTable &table)
{
    _TSetP fields = table.layout;
    _TbZapDOK rows(fields);
    const int firstLine = lines_.lineNumber() + 1;
    const TableText text = ::readTable(lines_, rows);
    if (text.fileFields.Count() == 0)
        return firstLine;
    if (!text.ok())
        return text.badLine;
    table.columns = table.layout.MakeSubSet(text.fileFields.GetNameList());
    table.extra = text.extra;
    table.headerLine = lines_.lineNumber() - text.expected;
    while (rows.Next()) {
        if (!fields.IsAllEmpty())
            table.records.push_back(fields.PackRecord());
    }
    return 0;
}

int Reader::readDocumentTables()
{
    if (const int badLine = readTable(receivables_))
        return badLine;
    const QString code = receivables_.extra.value(2);
    if (code.mid(4, 1) == u"3") // of the maintenance fund and of civil law at once
        return receivables_.headerLine;
    return readTable(payments_);
}

/// They belong to the document that was shown.
void Reader::joinDocumentTables()
{
    const QStringList &items = receivables_.extra;
    const auto code = CalcCode::parse(items.value(2));
    document.showsInstalments = code && code->schedule;

    RnDocument &part = document.shown();
    part.receivables = joined(
        receivables_, part.receivables,
        [&](const Receivable &row, _TSetP &fields) { return toRecord(part.header, row, fields); },
        receivableFromRecord);
    part.payments = joined(
        payments_, part.payments,
        [](const Payment &row, _TSetP &fields) { return toRecord(row, fields); },
        paymentFromRecord);
    if (items.isEmpty())
        return;
    _TSetP fields = receivableFields();
    fields.SetReal(fields.FindField(u"WspPrc"), part.header.WspPrc);
    for (qsizetype i = 0; i < std::ssize(headerItems); ++i)
        fields.SetTextByName(headerItems[i], items.value(i));
    part.header = headerFromRecord(fields);
}

// --- Sections

int Reader::readBreakTable()
{
    ShownTable table{breakFields()};
    const int badLine = readTable(table);
    document.breaks.clear();
    for (const QByteArray &record : table.records) {
        table.layout.UnpackRecord(record);
        document.breaks.push_back(breakFromRecord(table.layout));
    }
    return badLine;
}

int Reader::readSection(Section section)
{
    switch (section) {
    case Section::TabOds_OP: return readBreakTable();
    case Section::Dluznik: return readValues(lines_, document.debtor.fields);
    case Section::MainDok: return readRecords(lines_, document.main);
    case Section::ZapOds_OP: return readRecords(lines_, document.main.breaks);
    case Section::HRDok: return readRecords(lines_, document.instalments);
    case Section::Harmonogram: return readSchedule(lines_, document.schedule);
    case Section::Decyzja_UZ: return document.decision.read(lines_);
    case Section::Upomnienie: return document.reminder.read(lines_);
    case Section::Tytul_Wykonawczy: return document.title.read(lines_);
    default: return readTitle(lines_, document.titles.Add(_TW1(titleVersionOf(section)->number)));
    }
}
