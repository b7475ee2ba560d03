// Reads the text of a document file into a new document. Whoever shows another one keeps it until
// this has succeeded.
#include "attachments/rn_document_file.h"
#include "core/shown_table.h"
#include "core/windows1250.h"
#include "rn/calc_code.h"
#include "rn/rn_document_fields.h"
#include "titles/title_text.h"

#include <algorithm>
#include <set>

using namespace Qt::StringLiterals;

namespace
{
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
    QString warning() const;

private:
    int readDocumentTables();
    void joinDocumentTables();
    void takeHeader();
    void checkBreaks();
    void checkModes();

    int readSection(Section section);
    int readBreakTable();
    void readSource();

    LineReader lines_;
    ShownTable receivables_{receivableFields()};
    ShownTable payments_{paymentFields()};
    int breaksLine_ = 0;
    bool hasUnknownMode_ = false;
    std::set<Section> found_;
};

/// What a section repeats of the tables, and a changed digit makes another there.
constexpr QStringView typedReceivable = u"kwtN TerZ OpisN OdsP kwtODP dtODP OpisODP";
constexpr QStringView typedPayment = u"kwtWpl dtWpl OpisWpl kwtWplOK kwtZwrt dtZwrt OpisZwrt";
} // namespace

DocumentText readDocument(QByteArrayView text)
{
    Reader reader(text);
    if (const int badLine = reader.read())
        return {{}, badLine};
    keepReadable(reader.document.keptLines, [&] {
        const auto next = writeDocument(reader.document);
        return !next || Reader(*next).read() == 0;
    });
    return {std::move(reader.document), 0, reader.warning()};
}

int Reader::read()
{
    if (const int badLine = readDocumentTables())
        return badLine;
    const auto read = [this](Section section) {
        found_.insert(section);
        return std::optional(readSection(section));
    };
    if (const int badLine = readSections(lines_, document.keptLines, read))
        return badLine;
    for (KeptLines &kept : document.keptLines) {
        if (kept.before && titleVersionOf(*kept.before))
            kept.before = Section::TW_1;
    }
    if (!found_.contains(Section::Dluznik) || // every program writes it, also without values
        (found_.contains(Section::ZapOds_OP) && !found_.contains(Section::TabOds_OP)))
        lines_.doubt();
    joinDocumentTables();
    checkBreaks();
    checkModes();
    return 0;
}

QString Reader::warning() const
{
    const QString ofLines = lines_.warning();
    if (!hasUnknownMode_)
        return ofLines;
    return u"Plik nie podaje znanego sposobu zaliczania wpłat. Przyjęto: %1. %2"_s
        .arg(allocationModeName(CalcCode().mode), ofLines)
        .trimmed();
}

// --- Tables

int Reader::readDocumentTables()
{
    if (const int badLine = receivables_.read(lines_))
        return badLine;
    const QString code = receivables_.extra.value(2);
    const bool isOfTwoLaws = code.mid(4, 1) == u"3"; // the maintenance fund's and civil law
    if (isOfTwoLaws || !(code.isEmpty() || CalcCode::isCode(code)))
        return receivables_.headerLine;
    return payments_.read(lines_);
}

/// They belong to the document that was shown.
void Reader::joinDocumentTables()
{
    const auto code = CalcCode::parse(receivables_.extra.value(2));
    document.showsInstalments = code && code->schedule;

    RnDocument &part = document.shown();
    part.receivables = receivables_.rowsWith(part.receivables, typedReceivable, lines_);
    part.payments = payments_.rowsWith(part.payments, typedPayment, lines_);
    // Only there it stands which rows are left out of the calculation.
    const Section section = document.showsInstalments ? Section::HRDok : Section::MainDok;
    if (HasData(part) && !found_.contains(section))
        lines_.doubt(receivables_.headerLine);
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
    const RnHeader saved = header;
    _TSetP fields = receivableFields();
    const bool isSaved = toRecord(saved, {}, fields) && !saved.KWF.isEmpty();
    receivables_.takeHeader(headerItems, fields, lines_);
    fromRecord(fields, header);
    const bool isOther = CalcCode::of(header.KWF) != CalcCode::of(saved.KWF) ||
                         header.DtBr != saved.DtBr || header.StPrc != saved.StPrc;
    if (isSaved && isOther)
        lines_.doubt(receivables_.headerLine);
}

/// Those in force stand in a section of their own, too. Without it all are.
void Reader::checkBreaks()
{
    RnDocument typed;
    typed.breaks = document.breaks;
    const Breaks inForce = breaksOf(document.main);
    const bool isOther = !inForce.isEmpty() && inForce.periods() != breaksOf(typed).periods();
    const bool isMissing = !found_.contains(Section::ZapOds_OP);
    if (isOther || (isMissing && HasData(document.main) && found_.contains(Section::TabOds_OP)))
        lines_.doubt(breaksLine_);
    document.applyBreaks(isMissing || document.appliesBreaks());
}

/// Some programs have written "US?K00" when no way was chosen.
void Reader::checkModes()
{
    for (RnDocument *part : {&document.main, &document.instalments}) {
        QString &code = part->header.KWF;
        if (!CalcCode::parse(code) || CalcCode::namesMode(code))
            continue;
        code.replace(2, 1, QString::number(int(CalcCode().mode)));
        hasUnknownMode_ = true;
    }
}

// --- Sections

int Reader::readBreakTable()
{
    ShownTable table{breakFields()};
    const int badLine = table.read(lines_);
    breaksLine_ = table.headerLine;
    document.breaks = table.rowsWith<Break>({}, {}, lines_);
    return badLine;
}

/// Nobody has typed it: a document is whole without one that is damaged, which is only told.
void Reader::readSource()
{
    const LineReader start = lines_;
    const QString heading = Windows1250::toText(lines_.next());
    RnDocument source;
    const int badLine =
        heading.startsWith(sourceHeading) ? readRecords(lines_, source) : lines_.lineNumber();
    if (badLine == 0) {
        document.sources[heading.section(u'|', 1, 1)] = std::move(source);
        return;
    }
    lines_ = start;
    lines_.doubt(badLine);
    while (!lines_.atEnd() && !lines_.peek().startsWith('<'))
        lines_.next();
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
    case Section::ZrodloPism: readSource(); return 0;
    default: return readTitle(lines_, document.titles.Add(_TW1(titleVersionOf(section)->number)));
    }
}
