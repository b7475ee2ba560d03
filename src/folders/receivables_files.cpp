#include "folders/receivables_files.h"

#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/rn_document_file.h"

using namespace Qt::StringLiterals;

bool isOfKinds(const _DokRN1 &document, BenefitKinds kinds)
{
    const CalcCode code = CalcCode::of(document.main.header.KWF);
    return kinds == allKinds || (kinds >> code.benefitKind & 1);
}

std::optional<ListedDocument> describeReceivables(const QString &file, BenefitKinds kinds)
{
    const LoadedDocument loaded = LoadFromFile(file);
    if (!loaded.document)
        return ListedDocument{.status = u"?"_s, .problem = loaded.problem};
    const _DokRN1 &document = *loaded.document;
    if (!isOfKinds(document, kinds))
        return {};
    return ListedDocument{
        .type = document.GetTypeText().trimmed(),
        .status = document.GetStatusText(),
        .heading = document.shown().header.NazDok,
        .debtor = document.debtor.GetSurnameFirst(),
        .town = document.debtor.fields.GetTrimText(document.debtor.fields.FindField(u"Mst")),
    };
}

std::optional<Settlement> settleOn(const _DokRN1 &document, PackedDate date, const Profile &profile,
                                   TPLOAG &tables)
{
    RnDocument rows = document.shown();
    sortByDates(rows);
    const InterestKind charged = CalcCode::of(rows.header.KWF).interestKind;
    const InterestKind kind = ratesOfDocumentKind(charged).value_or(InterestKind::US);
    if (kind == InterestKind::UM) {
        _tabela_odsetek agreed(InterestKind::UM);
        agreed.SetFixedRate(rows.header.StPrc > 0.00999 ? rows.header.StPrc : 0);
        if (agreed.segments().empty())
            return {};
        return settle(rows, date, profile, agreed);
    }
    const _tabela_odsetek &rates = tables.rates(kind);
    if (rates.segments().empty() && charged != InterestKind::NO)
        return {};
    return settle(rows, date, profile, rates);
}
