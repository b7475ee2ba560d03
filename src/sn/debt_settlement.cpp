#include "sn/debt_settlement.h"

#include "core/money.h"
#include "rates/program_tables.h"
#include "sn/credit_code.h"
#include "sn/credit_document.h"
#include "sn/debt_terms.h"
#include "sn/entry_checks.h"

using namespace Qt::StringLiterals;

_tabela_odsetek capitalRates(const SnHeader &header, DebtFields fields, TPLOAG &tables)
{
    _tabela_odsetek charged = tables.rates(termsOf(header.KWF, fields).capitalInterest);
    charged.SetFixedRate(header.StPrc); // of no other kind
    return charged;
}

/// What "&OBLICZ" would point at.
static QString faultOf(const _DokSN &document, DebtFields fields)
{
    if (const QString fault = checkDates(document.header, fields); !fault.isEmpty())
        return fault;
    if (!document.HasInstalments())
        return u"Dokument nie ma rat."_s;
    int number = 0;
    for (const Instalment &row : document.instalments) {
        ++number;
        if (const QString fault = checkDueDate(row.TerZ, document.header.DtUM); !fault.isEmpty())
            return u"Tabela rat, wiersz %1: %2"_s.arg(QString::number(number), fault);
    }
    number = 0;
    for (const InstalmentPayment &row : document.payments) {
        ++number;
        if (row.kwtWpl != 0 && row.dtWpl == 0)
            return u"Tabela wpłat, wiersz %1: Nie podano daty wpłaty."_s.arg(number);
    }
    return checkSum(document, fields);
}

SettledDebt settleDebt(_DokSN document, DebtFields fields, TPLOAG &tables)
{
    SnHeader &header = document.header;
    if (fields == DebtFields::Credit && IsZeroAmount(header.kwtSR))
        header.kwtSR = RoundKwota(header.UKRED + header.POKK);
    if (const QString fault = faultOf(document, fields); !fault.isEmpty())
        return {{}, fault};
    const DebtTerms terms = termsOf(header.KWF, fields);
    const _tabela_odsetek &late = tables.rates(InterestKind::US);
    const _tabela_odsetek capital = capitalRates(header, fields, tables);
    const bool isTyped = fields == DebtFields::Credit; // its interest, not the rate
    const bool isAgreed = terms.capitalInterest == InterestKind::UM;
    if (late.segments().empty() || (!isTyped && !isAgreed && capital.segments().empty()))
        return {{}, u"Nie znaleziono tabeli stóp procentowych"_s};
    if (!isTyped && capital.segments().empty())
        return {{}, u"Niewłaściwa wartość stopy procentowej"_s};
    sortByDates(document);
    if (isTyped) {
        DescribeCapitalBasis(
            document, CreditCode::of(header.KWF).instalmentKind == InstalmentKind::Increasing,
            countsMonths(header));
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
