// Reads the text of a document file into a new document. Whoever shows another one keeps it until
// this has succeeded.
#include "attachments/rn_document_file.h"
#include "core/document_sections.h"
#include "core/shown_table.h"
#include "core/windows1250.h"
#include "rn/calc_code.h"
#include "rn/rn_document_fields.h"
#include "titles/title_text.h"

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{
class Reader
{
public:
    explicit Reader(QByteArrayView text)
        : lines_(text)
    {
    }
    /// False when the text is no such document.
    bool read();
    _DokRN1 document;
    QString warning() const { return lines_.warning(); }

private:
    void joinDocumentTables();
    void takeHeader();

    bool readSection(Section section);
    void readBreakTable();
    void readSource();

    LineReader lines_;
    ShownTable receivables_{receivableFields()};
    ShownTable payments_{paymentFields()};
    bool saysBreaksInForce_ = false;
};
} // namespace

DocumentText readDocument(QByteArrayView text)
{
    Reader reader(text);
    const bool isRead = reader.read();
    return {isRead ? std::optional(std::move(reader.document)) : std::nullopt, reader.warning()};
}

bool Reader::read()
{
    receivables_.read(lines_);
    const QString code = receivables_.extra.value(2);
    const bool isOfTwoLaws = code.mid(4, 1) == u"3"; // the maintenance fund's and civil law
    const bool isThere = receivables_.isThere() && !isOfTwoLaws;
    if (!isThere || !(code.isEmpty() || CalcCode::isCode(code)))
        lines_.refuse(std::max(1, receivables_.headerLine));
    if (!isThere)
        return false;
    payments_.read(lines_);
    document.unknownSections =
        readSections(lines_, [this](Section section) { return readSection(section); });
    joinDocumentTables();
    document.applyBreaks(!saysBreaksInForce_ || document.appliesBreaks()); // else all are
    return true;
}

/// They belong to the document that was shown.
void Reader::joinDocumentTables()
{
    const auto code = CalcCode::parse(receivables_.extra.value(2));
    document.showsInstalments = code && code->schedule;

    RnDocument &part = document.shown();
    part.receivables = receivables_.rowsWith(part.receivables);
    part.payments = payments_.rowsWith(part.payments);
    if (!receivables_.extra.isEmpty())
        takeHeader();
    // Without receivables the section of the main document has no header, and refunds would be
    // lost.
    if (document.main.header == RnHeader() && !document.main.payments.empty()) {
        CalcCode own = CalcCode::of(part.header.KWF);
        own.schedule = false;
        own.refundColumns = std::ranges::any_of(document.main.payments, [](const Payment &row) {
            return row.kwtZwrt != 0 || row.dtZwrt != 0 || !row.OpisZwrt.isEmpty();
        });
        document.main.header = part.header;
        document.main.header.KWF = own.text();
    }
}

/// What the header of the table says goes before what the section repeats, unless it cannot be
/// read.
void Reader::takeHeader()
{
    RnHeader &header = document.shown().header;
    _TSetP fields = receivableFields();
    (void)toRecord(header, {}, fields);
    receivables_.takeHeader(headerItems, fields, lines_);
    fromRecord(fields, header);
}

// --- Sections

void Reader::readBreakTable()
{
    ShownTable table{breakFields()};
    table.read(lines_);
    document.breaks = table.rowsWith<Break>({});
}

void Reader::readSource()
{
    const QString heading = Windows1250::toText(lines_.next());
    readRecords(lines_, document.sources[heading.section(u'|', 1, 1)]);
}

bool Reader::readSection(Section section)
{
    switch (section) {
    case Section::TabOds_OP: readBreakTable(); break;
    case Section::Dluznik: readValues(lines_, document.debtor.fields); break;
    case Section::MainDok: readRecords(lines_, document.main); break;
    case Section::ZapOds_OP:
        readRecords(lines_, document.main.breaks);
        saysBreaksInForce_ = true;
        break;
    case Section::HRDok: readRecords(lines_, document.instalments); break;
    case Section::Harmonogram: readSchedule(lines_, document.schedule); break;
    case Section::Decyzja_UZ: document.decision.read(lines_); break;
    case Section::Upomnienie: document.reminder.read(lines_); break;
    case Section::Tytul_Wykonawczy: document.title.read(lines_); break;
    case Section::ZrodloPism: readSource(); break;
    default:
        const TitleVersion *version = titleVersionOf(section);
        if (!version)
            return false;
        readTitle(lines_, document.titles.Add(_TW1(version->number)));
    }
    return true;
}
