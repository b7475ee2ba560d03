#include "rn/document_settlement.h"

#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/entry_checks.h"
#include "rn/rn_document_fields.h"

using namespace Qt::StringLiterals;

QString SettlementFault::whole() const
{
    const QString name = table == Payments ? u"Tabela wpłat"_s
                         : isOfInstalments ? u"Tabela rat"_s
                                           : u"Tabela należności"_s;
    return table == Header ? text : u"%1, wiersz %2: %3"_s.arg(name, QString::number(row), text);
}

template <typename Row>
static std::optional<SettlementFault>
firstFault(SettlementFault::Table table, const std::vector<Row> &rows, const CalcCode &code,
           std::optional<EntryFault> (*check)(const Row &, const CalcCode &), _TSetP (*fieldsOf)())
{
    int number = 0;
    for (const Row &row : rows) {
        ++number;
        const auto fault = row.ZAZ || !isTyped(row) ? std::nullopt : check(row, code);
        if (!fault)
            continue;
        const _TSetP fields = fieldsOf();
        const QString caption = fields.GetCaption(fields.FindField(fault->field)).simplified();
        const QString text =
            fault->text.isEmpty() ? u"błędna wartość pola \"%1\""_s.arg(caption) : fault->text;
        return SettlementFault{table, number, fault->field, text, code.schedule};
    }
    return {};
}

static std::optional<SettlementFault> faultOf(const RnDocument &document, const CalcCode &code,
                                              const _tabela_odsetek &rates)
{
    if (auto fault = firstFault(SettlementFault::Receivables, document.receivables, code,
                                checkReceivable, receivableFields))
        return fault;
    if (auto fault = firstFault(SettlementFault::Payments, document.payments, code, checkPayment,
                                paymentFields))
        return fault;
    if (code.interestKind != InterestKind::NO && rates.segments().empty())
        return rates.kind() == InterestKind::UM
                   ? SettlementFault{.field = u"StPrc",
                                     .text = u"Niewłaściwa wartość stopy procentowej"_s}
                   : SettlementFault{.text = u"Nie znaleziono tabeli stóp procentowych"_s};
    // Before anything is due a document owes nothing. Instalments that fell due earlier would be
    // lost.
    if (const QString text = checkSettlementDate(document); code.schedule && !text.isEmpty())
        return SettlementFault{.field = u"DtBr", .text = text};
    return {};
}

SettledDocument settleDocument(RnDocument document, const TPLOAG &tables)
{
    const CalcCode code = CalcCode::of(document.header.KWF);
    const _tabela_odsetek rates = tables.ratesOfDocument(code.interestKind, document.header.StPrc);
    if (auto fault = faultOf(document, code, rates))
        return {{}, *std::move(fault)};
    sortByDates(document);
    return {settle(document, document.header.DtBr, rates)};
}
