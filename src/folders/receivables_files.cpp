#include "folders/receivables_files.h"

#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/entry_checks.h"
#include "rn/markers.h"
#include "rn/rn_document_fields.h"
#include "rn/rn_document_file.h"

using namespace Qt::StringLiterals;

/// Receivables of no kind may be anything. Those that are settled as benefits are count as such:
/// the calculator of benefits saves them, too, and must find them again.
bool isOfKinds(const _DokRN1 &document, BenefitKinds kinds)
{
    const CalcCode code = CalcCode::of(document.main.header.KWF);
    constexpr CalcCode benefits;
    const bool isOther = code.benefitKind == benefits.benefitKind &&
                         (code.funds != benefits.funds ||
                          code.interestKind != benefits.interestKind || code.mode != benefits.mode);
    return kinds == allKinds || (!isOther && (kinds >> code.benefitKind & 1));
}

std::optional<ListedDocument> describeReceivables(const QString &file, BenefitKinds kinds)
{
    const LoadedDocument loaded = LoadFromFile(file);
    if (!loaded.document)
        return ListedDocument{.status = u"?"_s, .problem = loaded.problem, .isReadable = false};
    const _DokRN1 &document = *loaded.document;
    if (!isOfKinds(document, kinds))
        return {};
    return ListedDocument{
        .type = document.GetTypeText().trimmed(),
        .status = document.GetStatusText(),
        .heading = document.shown().header.NazDok,
        .debtor = document.debtor.GetSurnameFirst(),
        .town = document.debtor.fields.GetTrimText(document.debtor.fields.FindField(u"Mst")),
        .problem = loaded.problem,
    };
}

/// What "&OBLICZ" would point at. Rows that are left out of the calculation may say anything.
static QString faultOf(const RnDocument &rows)
{
    const CalcCode code = CalcCode::of(rows.header.KWF);
    const auto firstFault = [&](const auto &table, auto check, _TSetP (*fieldsOf)(),
                                const QString &name) {
        int number = 0;
        for (const auto &row : table) {
            ++number;
            const auto fault = row.ZAZ || !isTyped(row) ? std::nullopt : check(row, code);
            if (!fault)
                continue;
            const _TSetP fields = fieldsOf();
            const QString caption = fields.GetCaption(fields.FindField(fault->field)).simplified();
            return u"%1, wiersz %2: %3"_s.arg(
                name, QString::number(number),
                fault->text.isEmpty() ? u"błędna wartość pola \"%1\""_s.arg(caption) : fault->text);
        }
        return QString();
    };
    const QString fault =
        firstFault(rows.receivables, checkReceivable, receivableFields, u"Tabela należności"_s);
    return fault.isEmpty()
               ? firstFault(rows.payments, checkPayment, paymentFields, u"Tabela wpłat"_s)
               : fault;
}

/// The rows that are settled, with a header that says on which day. Opening a document puts all its
/// breaks in force.
static RnDocument rowsOn(const _DokRN1 &document, PackedDate date)
{
    RnDocument rows = document.shown();
    rows.breaks = document.breaks;
    if (document.showsInstalments)
        std::erase_if(rows.payments, [date](const Payment &row) {
            return GetDateMarker(row.OpisWpl, row.dtWpl).date > date;
        });
    else
        rows.header.DtBr = date;
    sortByDates(rows);
    return rows;
}

SettledDocument settleOn(const _DokRN1 &document, PackedDate date, TPLOAG &tables)
{
    if (const QString fault = faultOf(document.shown()); !fault.isEmpty())
        return {{}, fault};
    const RnDocument rows = rowsOn(document, date);
    if (document.showsInstalments) {
        if (const QString fault = checkSettlementDate(rows); !fault.isEmpty())
            return {{}, fault};
    }
    const RnHeader &header = rows.header;
    const InterestKind charged = CalcCode::of(header.KWF).interestKind;
    const InterestKind kind = ratesOfDocumentKind(charged).value_or(InterestKind::US);
    _tabela_odsetek agreed(InterestKind::UM);
    agreed.SetFixedRate(header.StPrc > 0.00999 ? header.StPrc : 0);
    const _tabela_odsetek &rates = kind == InterestKind::UM ? agreed : tables.rates(kind);
    if (rates.segments().empty() && charged != InterestKind::NO)
        return {{}, u"Nie znaleziono tabeli stóp procentowych"_s};
    return {settle(rows, header.DtBr, rates), {}};
}
