#include "sn/debt_settlement.h"

#include "core/money.h"
#include "rates/program_tables.h"
#include "sn/credit_document.h"
#include "sn/debt_terms.h"
#include "sn/entry_checks.h"

#include <algorithm>

using namespace Qt::StringLiterals;

_tabela_odsetek capitalRates(const SnHeader &header, DebtFields fields, const TPLOAG &tables)
{
    _tabela_odsetek charged = tables.rates(termsOf(header.KWF, fields).capitalInterest);
    charged.SetFixedRate(header.StPrc); // of no other kind
    return charged;
}

static QString textOf(const EntryFault &fault, const _TSetP &fields)
{
    const QString caption = fields.GetCaption(fields.FindField(fault.field)).simplified();
    return fault.text.isEmpty() ? u"Błędna wartość pola \"%1\""_s.arg(caption) : fault.text;
}

static QString faultOf(const _DokSN &document, DebtFields fields)
{
    if (const auto fault = checkHeader(document.header, fields))
        return textOf(*fault, instalmentFields(fields));
    if (!document.HasInstalments())
        return u"Dokument nie ma rat."_s;
    int number = 0;
    for (const Instalment &row : document.instalments) {
        ++number;
        if (const auto fault = checkInstalment(row, document.header.DtUM, fields))
            return u"Tabela rat, wiersz %1: %2"_s.arg(QString::number(number), fault->text);
    }
    number = 0;
    for (const InstalmentPayment &row : document.payments) {
        ++number;
        if (const auto fault = checkPayment(row, fields))
            return u"Tabela wpłat, wiersz %1: %2"_s.arg(QString::number(number), fault->text);
    }
    return checkSum(document, fields);
}

SettledDebt settleDebt(_DokSN document, DebtFields fields, const TPLOAG &tables)
{
    SnHeader &header = document.header;
    if (fields == DebtFields::Credit) {
        if (IsZeroAmount(header.kwtSR))
            header.kwtSR = RoundKwota(header.UKRED + header.POKK);
        std::ranges::for_each(document.instalments, complete);
    }
    if (const QString fault = faultOf(document, fields); !fault.isEmpty())
        return {{}, fault};
    const DebtTerms terms = termsOf(header.KWF, fields);
    const _tabela_odsetek &late = tables.rates(InterestKind::US);
    const _tabela_odsetek capital = capitalRates(header, fields, tables);
    const bool isTyped = fields == DebtFields::Credit; // its interest, not the rate
    const bool isAgreed = terms.capitalInterest == InterestKind::UM;
    if (late.segments().empty() || (!isTyped && !isAgreed && capital.segments().empty()))
        return {{}, u"Nie znaleziono tabeli stóp procentowych"_s};
    sortByDates(document);
    if (isTyped) {
        DescribeCapitalBasis(document, terms.onInstalments, countsMonths(header));
        return {settle(document, terms.rules, {.late = late, .capital = {}})};
    }
    if (isAgreed)
        header.WspPrc = 0; // a share of the table's rates; an agreed one is charged whole
    InstalmentSettlement settled =
        settle(document, terms.rules, {late, capital, terms.onInstalments});
    settled.hasUsersRates =
        !isAgreed && capital.table() && capital.table()->state() == _opis_TBS::User;
    return {std::move(settled)};
}
