#include "sn/sn_document_file.h"

#include "core/shown_table.h"
#include "sn/instalment_columns.h"

#include <set>

using namespace Qt::StringLiterals;

namespace
{

/// How the files of the two calculators differ.
struct Format {
    QStringView instalments; ///< names of the tables
    QStringView payments;
    QStringView headerItems;     ///< what the first table says beside its rows
    QStringView typedInstalment; ///< what a section repeats of its columns
    int basisWidth;              ///< of the text that says on what interest was computed
};
constexpr Format realEstate = {.instalments = u"VELT-YRT-SN-R",
                               .payments = u"VELT-YRT-SN-WPL",
                               .headerItems = u"NazDok DtBr KWF StPrc Cena DtUM kwtSR WspPrc DtDC",
                               .typedInstalment = u"kwtN TerZ",
                               .basisWidth = 12};
constexpr Format credit = {.instalments = u"VELT-YRT-KK-R",
                           .payments = u"VELT-YRT-KK-WPL",
                           .headerItems =
                               u"NazDok DtBr KWF StPrc Cena DtUM UKRED kwtSR WspPrc DtDC "
                               "MrPrc POKP POKK POKD TypHR NrHR DtHR",
                           .typedInstalment = u"kwtN TerZ TerS odsKAP",
                           .basisWidth = 20};
constexpr QStringView typedPayment = u"kwtWpl dtWpl OpisWpl";

const Format &formatOf(DebtFields fields)
{
    return fields == DebtFields::Credit ? credit : realEstate;
}

DebtKind kindOf(const _DokSN1 &document)
{
    return document.fields == DebtFields::Credit ? DebtKind::KK
                                                 : SnCode::of(document.main.header.KWF).kind;
}

bool writeShownTables(QByteArray &out, const _DokSN1 &document)
{
    const Format &format = formatOf(document.fields);
    const DebtKind kind = kindOf(document);
    _TSetP fields = instalmentFields(document.fields);
    return toRecord(document.main.header, {}, fields) &&
           writeShownTable(out, format.instalments.toString(),
                           headerTexts(format.headerItems, fields),
                           RowColumns<Instalment>(fields, instalmentColumns(kind)),
                           document.main.instalments) &&
           writeShownTable(out, format.payments.toString(), {u"Tabela wpłat"_s},
                           RowColumns<InstalmentPayment>(instalmentPaymentFields(),
                                                         instalmentPaymentColumns(kind)),
                           document.main.payments);
}

/// What decides an amount.
SnHeader charged(SnHeader header)
{
    header.NazDok.clear();
    header.Cena = 0;
    return header;
}

/// The tables are those of the window; the document repeats them with all fields.
void join(_DokSN &document, const ShownTable &instalments, const ShownTable &payments,
          const Format &format, LineReader &lines)
{
    // Only there it stands which rows are left out of the calculation.
    const bool isSaved = document.HasInstalments();
    if (!isSaved && !instalments.rows.empty())
        lines.doubt(instalments.headerLine);
    document.instalments =
        instalments.rowsWith(document.instalments, format.typedInstalment, lines);
    document.payments = payments.rowsWith(document.payments, typedPayment, lines);
    for (Instalment &row : document.instalments) { // files keep no blanks before a text
        if (!row.KAP.isEmpty())
            row.KAP = row.KAP.rightJustified(format.basisWidth);
    }
    if (instalments.extra.isEmpty())
        return;
    const SnHeader saved = document.header;
    _TSetP fields = instalments.record;
    (void)toRecord(saved, {}, fields);
    instalments.takeHeader(format.headerItems, fields, lines);
    fromRecord(fields, document.header);
    if (isSaved && charged(document.header) != charged(saved))
        lines.doubt(instalments.headerLine);
}

} // namespace

_DokSN1::_DokSN1(DebtFields kindOfFields)
    : fields(kindOfFields)
    , debtor(kindOfFields == DebtFields::Credit ? _Plt::CreateWithContact() : _Plt())
{
}

QString _DokSN1::StatusText() const
{
    const bool isReadable = main.HasInstalments() && main.header.KWF.size() > 4;
    return u"%1 %2  %3   "_s.arg(debtKindCode(kindOf(*this)), isReadable ? u"N"_s : u"?"_s,
                                 debtor.HasData() ? u"P"_s : u" "_s);
}

_DokSN1 Anonymized(_DokSN1 document)
{
    document.main.MarkAnonymous();
    document.debtor.Anonymize();
    if (document.schedule.HasData())
        document.schedule.terms.NazKred = document.main.header.NazDok;
    document.decision.Anonymize();
    document.reminder.Anonymize();
    document.keptLines.clear();
    return document;
}

static SnDocumentText readOnce(QByteArrayView text, DebtFields fields)
{
    LineReader lines(text);
    ShownTable instalments{instalmentFields(fields)};
    ShownTable payments{instalmentPaymentFields()};
    if (const int badLine = instalments.read(lines))
        return {{}, badLine};
    if (const int badLine = payments.read(lines))
        return {{}, badLine};

    _DokSN1 document(fields);
    std::set<Section> found;
    const auto readSection = [&](Section section) -> std::optional<int> {
        found.insert(section);
        switch (section) {
        case Section::Dluznik: return readValues(lines, document.debtor.fields);
        case Section::MainDok: return readRecords(lines, document.main, fields);
        case Section::Decyzja_UZ: return document.decision.read(lines);
        case Section::Upomnienie: return document.reminder.read(lines);
        case Section::Harmonogram:
            if (fields == DebtFields::Credit)
                return document.schedule.LoadFromFile(lines);
            break;
        default: break;
        }
        return {};
    };
    if (const int badLine = readSections(lines, document.keptLines, readSection))
        return {{}, badLine};
    join(document.main, instalments, payments, formatOf(fields), lines);
    // Every program writes them, also without values.
    const bool isCredit = fields == DebtFields::Credit;
    if (!found.contains(Section::Dluznik) || (isCredit && !found.contains(Section::Harmonogram)))
        lines.doubt();
    return {std::move(document), 0, lines.warning()};
}

SnDocumentText readSnDocument(QByteArrayView text, DebtFields fields)
{
    SnDocumentText read = readOnce(text, fields);
    if (read.document)
        keepReadable(read.document->keptLines, [&] {
            const auto next = writeSnDocument(*read.document);
            return !next || readOnce(*next, fields).document;
        });
    return read;
}

std::optional<QByteArray> writeSnDocument(const _DokSN1 &document)
{
    QByteArray out;
    const auto section = [&](Section name, bool isThere, const auto &write) {
        appendKept(out, document.keptLines, name);
        if (isThere)
            WriteSectionTag(out, name);
        return !isThere || write();
    };
    const bool hasRows = document.main.HasInstalments() || !document.main.payments.empty();
    using enum Section;
    bool ok = writeShownTables(out, document) &&
              section(Dluznik, true, [&] { return writeValues(out, document.debtor.fields); }) &&
              section(MainDok, hasRows, [&] {
                  return writeRecords(out, u"MainDok"_s, document.main, document.fields);
              });
    appendKept(out, document.keptLines, Harmonogram);
    if (ok && document.fields == DebtFields::Credit)
        ok = document.schedule.SaveToFile(out); // with a tag of its own
    ok = ok &&
         section(Decyzja_UZ, document.decision.HasDecision(),
                 [&] { return document.decision.write(out); }) &&
         section(Upomnienie, document.reminder.HasReminder(),
                 [&] { return document.reminder.write(out); });
    appendKept(out, document.keptLines, {});
    return ok ? std::optional(out) : std::nullopt;
}
