#include "rn/liability_decision.h"

#include "rn/row_fields.h"

using namespace Qt::StringLiterals;

template <RowOf<_DecUZ> Row, typename Visitor>
static void visitFields(Row &row, Visitor field)
{
    using enum ValueType;
    field(Field{u"NrDecUZ", u"Numer dec.ustal.zobowiązanie", S, 20, 0, 0, TextOption::WLD},
          row.NrDecUZ);
    field(Field{u"DtDecUZ", u"Data dec. ustal.zobowiązanie", DT, 10}, row.DtDecUZ);
    field(Field{u"DtWDecUZ", u"Data wymagalności  z decyzji", DT, 10}, row.DtWDecUZ);
}

void _DecUZ::Anonymize()
{
    NrDecUZ = u"NrDecUZ/000000"_s;
    ::Anonymize(document);
}

_TSetP decisionFields()
{
    return layoutOf<_DecUZ>();
}

bool toRecord(const _DecUZ &decision, _TSetP &fields)
{
    return storeRow(decision, fields);
}

void fromRecord(const _TSetP &fields, _DecUZ &decision)
{
    visitFields(decision, Load{fields});
}
