#include "attachments/liability_decision.h"

#include "core/document_sections.h"
#include "core/row_fields.h"
#include "rn/rn_document_fields.h"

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

bool _DecUZ::write(QByteArray &out) const
{
    _TSetP fields = decisionFields();
    return toRecord(*this, fields) && writeValues(out, fields) &&
           writeRecords(out, u"Decyzja_UZ"_s, document);
}

void _DecUZ::read(LineReader &lines)
{
    _TSetP fields = decisionFields();
    readValues(lines, fields);
    fromRecord(fields, *this);
    readRecords(lines, document);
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
