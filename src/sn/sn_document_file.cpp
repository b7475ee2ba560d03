#include "sn/sn_document_file.h"

#include "core/document_sections.h"
#include "core/shown_table.h"
#include "sn/instalment_columns.h"

using namespace Qt::StringLiterals;

namespace
{

/// How the files of the two calculators differ.
struct Format {
    QStringView instalments; ///< names of the tables
    QStringView payments;
    QStringView headerItems; ///< what the first table says beside its rows
    int basisWidth;          ///< of the text that says on what interest was computed
};
constexpr Format realEstate = {.instalments = u"VELT-YRT-SN-R",
                               .payments = u"VELT-YRT-SN-WPL",
                               .headerItems = u"NazDok DtBr KWF StPrc Cena DtUM kwtSR WspPrc DtDC",
                               .basisWidth = 12};
constexpr Format credit = {.instalments = u"VELT-YRT-KK-R",
                           .payments = u"VELT-YRT-KK-WPL",
                           .headerItems =
                               u"NazDok DtBr KWF StPrc Cena DtUM UKRED kwtSR WspPrc DtDC "
                               "MrPrc POKP POKK POKD TypHR NrHR DtHR",
                           .basisWidth = 20};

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

/// The tables are those of the window; the document repeats them with all fields.
void join(_DokSN &document, const ShownTable &instalments, const ShownTable &payments,
          const Format &format, LineReader &lines)
{
    document.instalments = instalments.rowsWith(document.instalments);
    document.payments = payments.rowsWith(document.payments);
    for (Instalment &row : document.instalments) { // files keep no blanks before a text
        if (!row.KAP.isEmpty())
            row.KAP = row.KAP.rightJustified(format.basisWidth);
    }
    if (instalments.extra.isEmpty())
        return;
    _TSetP fields = instalments.record;
    (void)toRecord(document.header, {}, fields);
    instalments.takeHeader(format.headerItems, fields, lines);
    fromRecord(fields, document.header);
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
    document.unknownSections.clear();
    return document;
}

SnDocumentText readSnDocument(QByteArrayView text, DebtFields fields)
{
    LineReader lines(text);
    ShownTable instalments{instalmentFields(fields)};
    ShownTable payments{instalmentPaymentFields()};
    instalments.read(lines);
    if (!instalments.isThere()) {
        lines.refuse(1);
        return {{}, lines.warning()};
    }
    payments.read(lines);

    _DokSN1 document(fields);
    document.unknownSections = readSections(lines, [&](Section section) {
        switch (section) {
        case Section::Dluznik: readValues(lines, document.debtor.fields); return true;
        case Section::MainDok: readRecords(lines, document.main, fields); return true;
        case Section::Decyzja_UZ: document.decision.read(lines); return true;
        case Section::Upomnienie: document.reminder.read(lines); return true;
        case Section::Harmonogram:
            if (fields == DebtFields::Credit)
                document.schedule.LoadFromFile(lines);
            return fields == DebtFields::Credit;
        default: return false;
        }
    });
    join(document.main, instalments, payments, formatOf(fields), lines);
    return {std::move(document), lines.warning()};
}

std::optional<QByteArray> writeSnDocument(const _DokSN1 &document)
{
    QByteArray out;
    const auto section = [&out](Section name, bool isThere, const auto &write) {
        if (isThere)
            WriteSectionTag(out, name);
        return !isThere || write();
    };
    const bool hasRows = document.main.HasInstalments() || !document.main.payments.empty();
    using enum Section;
    const bool ok =
        writeShownTables(out, document) &&
        section(Dluznik, true, [&] { return writeValues(out, document.debtor.fields); }) &&
        section(MainDok, hasRows,
                [&] { return writeRecords(out, u"MainDok"_s, document.main, document.fields); }) &&
        (document.fields != DebtFields::Credit || document.schedule.SaveToFile(out)) &&
        section(Decyzja_UZ, document.decision.HasDecision(),
                [&] { return document.decision.write(out); }) &&
        section(Upomnienie, document.reminder.HasReminder(),
                [&] { return document.reminder.write(out); });
    out += document.unknownSections;
    return ok ? std::optional(out) : std::nullopt;
}
