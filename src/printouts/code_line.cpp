#include "printouts/code_line.h"

#include "rates/program_tables.h"
#include "rn/calc_code.h"
#include "rn/settlement.h"

#include <algorithm>

using namespace Qt::StringLiterals;

int breakCount(const RnDocument &document)
{
    return int(std::ranges::count_if(
        document.breaks, [](const Break &row) { return row.DtB1 != 0 && row.DtE1 != 0; }));
}

QString codeLine(const RnDocument &document, const TPLOAG &program)
{
    const CalcCode code = CalcCode::of(document.header.KWF);
    QString text = code.text();
    if (breakCount(document) > 0)
        text += u"_OP"_s;
    const auto kind = ratesOfDocumentKind(code.interestKind);
    const _opis_TBS *table = kind ? program.rates(*kind).table() : nullptr;
    if (table && table->state() == _opis_TBS::User)
        text += u"(TOU)"_s;
    return text;
}

QString codeLine(const Settlement &settlement, const TPLOAG &program)
{
    QString text = codeLine(settlement.document, program);
    if (settlement.excludedReceivables > 0)
        text += u"#N%1"_s.arg(settlement.excludedReceivables);
    if (settlement.excludedPayments > 0)
        text += u"#W%1"_s.arg(settlement.excludedPayments);
    return text;
}
