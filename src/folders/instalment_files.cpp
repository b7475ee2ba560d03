#include "folders/instalment_files.h"

#include "platform/files.h"
#include "rates/program_tables.h"
#include "sn/credit_code.h"
#include "sn/credit_document.h"
#include "sn/debt_terms.h"

using namespace Qt::StringLiterals;

LoadedDebt loadDebt(const QString &file, DebtFields fields)
{
    const auto [bytes, problem] = readFile(file);
    if (problem)
        return {{}, problem.message()};
    auto [document, badLine, refusedLine] = readSnDocument(bytes, fields);
    if (!document)
        return {{}, u"Uszkodzony plik dokumentu: %1, wiersz %2."_s.arg(file).arg(badLine)};
    const QString refused = u"Nie można odczytać wartości w pliku dokumentu: %1, wiersz %2."_s;
    return {std::move(document), refusedLine == 0 ? QString() : refused.arg(file).arg(refusedLine)};
}

std::optional<ListedDocument> describeDebt(const QString &file, DebtFields fields)
{
    const LoadedDebt loaded = loadDebt(file, fields);
    if (!loaded.document)
        return ListedDocument{.status = u"?"_s, .problem = loaded.problem};
    const _DokSN1 &document = *loaded.document;
    const QString status = document.StatusText();
    return ListedDocument{
        .type = status.left(2),
        .status = status.mid(2).simplified(),
        .heading = document.main.header.NazDok,
        .debtor = document.debtor.GetSurnameFirst(),
        .town = document.debtor.fields.GetTrimText(document.debtor.fields.FindField(u"Mst")),
    };
}

std::optional<InstalmentSettlement> settleOn(const _DokSN1 &document, PackedDate date,
                                             TPLOAG &tables)
{
    _DokSN rows = document.main;
    rows.header.DtBr = date;
    sortByDates(rows);
    const DebtTerms terms = termsOf(rows.header.KWF, document.fields);
    const _tabela_odsetek &late = tables.rates(InterestKind::US);
    if (late.segments().empty())
        return {};
    if (document.fields == DebtFields::Credit) {
        const CreditCode code = CreditCode::of(rows.header.KWF);
        DescribeCapitalBasis(rows, code.instalmentKind == InstalmentKind::Increasing,
                             countsMonths(rows.header));
        return settle(rows, terms.rules, {.late = late, .capital = {}});
    }
    _tabela_odsetek agreed(InterestKind::UM);
    agreed.SetFixedRate(rows.header.StPrc > 0.00999 ? rows.header.StPrc : 0);
    const _tabela_odsetek &capital =
        terms.capitalInterest == InterestKind::UM ? agreed : tables.rates(terms.capitalInterest);
    if (capital.segments().empty())
        return {};
    return settle(rows, terms.rules, {late, capital, terms.onInstalments});
}
