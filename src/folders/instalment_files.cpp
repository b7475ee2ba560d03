#include "folders/instalment_files.h"

#include "core/money.h"
#include "platform/kept_file.h"
#include "rates/program_tables.h"
#include "sn/credit_code.h"
#include "sn/credit_document.h"
#include "sn/debt_terms.h"
#include "sn/entry_checks.h"

using namespace Qt::StringLiterals;

LoadedDebt loadDebt(const QString &file, DebtFields fields)
{
    const auto [text, problem] = KeptFile(file).read();
    if (problem)
        return {{}, problem.message()};
    auto [document, badLine, warning] = readSnDocument(text, fields);
    if (!document)
        return {{}, u"Uszkodzony plik dokumentu: %1, wiersz %2."_s.arg(file).arg(badLine)};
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

/// What "&OBLICZ" would point at.
static QString faultOf(const _DokSN &rows, DebtFields fields)
{
    if (const QString fault = checkSettlementDate(rows.header); !fault.isEmpty())
        return fault;
    if (!rows.HasInstalments())
        return u"Dokument nie ma rat."_s;
    int number = 0;
    for (const Instalment &row : rows.instalments) {
        ++number;
        if (const QString fault = checkDueDate(row.TerZ, rows.header.DtUM); !fault.isEmpty())
            return u"Tabela rat, wiersz %1: %2"_s.arg(QString::number(number), fault);
    }
    number = 0;
    for (const InstalmentPayment &row : rows.payments) {
        ++number;
        if (row.kwtWpl != 0 && row.dtWpl == 0)
            return u"Tabela wpłat, wiersz %1: Nie podano daty wpłaty."_s.arg(number);
    }
    return checkSum(rows, fields);
}

SettledDebt settleOn(const _DokSN1 &document, PackedDate date, TPLOAG &tables)
{
    _DokSN rows = document.main;
    rows.header.DtBr = date;
    if (document.fields == DebtFields::Credit && IsZeroAmount(rows.header.kwtSR))
        rows.header.kwtSR = RoundKwota(rows.header.UKRED + rows.header.POKK);
    if (const QString fault = faultOf(rows, document.fields); !fault.isEmpty())
        return {{}, fault};
    sortByDates(rows);
    const DebtTerms terms = termsOf(rows.header.KWF, document.fields);
    const _tabela_odsetek &late = tables.rates(InterestKind::US);
    const SettledDebt withoutRates{{}, u"Nie znaleziono tabeli stóp procentowych"_s};
    if (late.segments().empty())
        return withoutRates;
    if (document.fields == DebtFields::Credit) {
        const CreditCode code = CreditCode::of(rows.header.KWF);
        DescribeCapitalBasis(rows, code.instalmentKind == InstalmentKind::Increasing,
                             countsMonths(rows.header));
        return {settle(rows, terms.rules, {.late = late, .capital = {}}), {}};
    }
    const bool isAgreed = terms.capitalInterest == InterestKind::UM;
    if (isAgreed)
        rows.header.WspPrc = 0; // a share of the table's rates; an agreed one is charged whole
    _tabela_odsetek agreed(InterestKind::UM);
    agreed.SetFixedRate(rows.header.StPrc > 0.00999 ? rows.header.StPrc : 0);
    const _tabela_odsetek &capital = isAgreed ? agreed : tables.rates(terms.capitalInterest);
    if (capital.segments().empty())
        return withoutRates;
    return {settle(rows, terms.rules, {late, capital, terms.onInstalments}), {}};
}

bool hasUsersRates(const _DokSN1 &document, TPLOAG &tables)
{
    const InterestKind kind = termsOf(document.main.header.KWF, document.fields).capitalInterest;
    if (document.fields == DebtFields::Credit || kind == InterestKind::UM)
        return false; // its schedule has the interest, or the document the rate
    const _opis_TBS *table = tables.rates(kind).table();
    return table && table->state() == _opis_TBS::User;
}
