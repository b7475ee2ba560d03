#include "folders/instalment_files.h"

#include "platform/kept_file.h"

using namespace Qt::StringLiterals;

LoadedDebt loadDebt(const QString &file, DebtFields fields)
{
    const auto [text, problem] = KeptFile(file).read();
    if (problem)
        return {{}, problem.message()};
    auto [document, warning] = readSnDocument(text, fields);
    return {std::move(document), warning.isEmpty() ? warning : file + u": "_s + warning};
}

std::optional<ListedDocument> describeDebt(const QString &file, DebtFields fields)
{
    const LoadedDebt loaded = loadDebt(file, fields);
    if (!loaded.document)
        return ListedDocument{.status = u"?"_s, .problem = loaded.problem, .isReadable = false};
    const _DokSN1 &document = *loaded.document;
    const QString status = document.StatusText();
    return ListedDocument{
        .type = status.left(2),
        .status = status.mid(2).simplified(),
        .heading = document.main.header.NazDok,
        .debtor = document.debtor.GetSurnameFirst(),
        .town = document.debtor.fields.GetTrimText(document.debtor.fields.FindField(u"Mst")),
        .problem = loaded.problem,
    };
}

SettledDebt settleOn(const _DokSN1 &document, PackedDate date, const TPLOAG &tables)
{
    _DokSN rows = document.main;
    rows.header.DtBr = date;
    return settleDebt(std::move(rows), document.fields, tables);
}
