#include "folders/receivables_files.h"

#include "attachments/rn_document_file.h"
#include "rn/calc_code.h"

using namespace Qt::StringLiterals;

/// Various receivables may be anything. Those that are settled as benefits are count as such:
/// the calculator of benefits saves them, too, and must find them again.
bool isOfKinds(const _DokRN1 &document, BenefitKinds kinds)
{
    const CalcCode code = CalcCode::of(document.main.header.KWF);
    constexpr CalcCode benefits;
    const bool isOther = code.benefitKind == benefits.benefitKind &&
                         (code.funds != benefits.funds ||
                          code.interestKind != benefits.interestKind || code.mode != benefits.mode);
    const bool isRefund =
        code.benefitKind != BenefitKind::None && code.benefitKind != BenefitKind::DAFA;
    return kinds == allKinds || (isRefund && !isOther);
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
