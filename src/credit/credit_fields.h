// The terms, costs and instalments of a credit as records: what windows show and files keep.
#pragma once

#include "core/row_fields.h"
#include "credit/instalment_plan.h"

/// The kinds of interest, of instalments and of time, and the frequency, are choices.
_TSetP creditTermsFields();
/// False when a text has a character that Windows-1250 lacks.
[[nodiscard]] bool toRecord(const CreditTerms &terms, _TSetP &fields);
CreditTerms creditTermsFromRecord(const _TSetP &fields);

template <RowOf<CreditCost> Row, typename Visitor>
void visitFields(Row &row, Visitor field)
{
    using enum ValueType;
    using namespace TextOption;
    constexpr int amountOptions = WLD | 32;
    field(Field{u"Typ", u"Typ", XS, 2, 0, 0, NPT | WLD}, row.Typ);
    field(Field{u"TerZ", u"Termin zapł.", DT, 10, 0, 0, NPT}, row.TerZ);
    field(Field{u"kwtPOKD", u"Kwota kosztu", ZD, 12, 2, 0, amountOptions}, row.kwtPOKD);
    field(Field{u"LOP", u"LOP", W, 3}, row.LOP);
    field(Field{u"NazKD", u"Nazwa kosztu", S, 40, 0, 34}, row.NazKD);
}

template <RowOf<CreditInstalment> Row, typename Visitor>
void visitFields(Row &row, Visitor field)
{
    using enum ValueType;
    field(Field{u"TerS", u"Termin spł.", DT, 10, 0, 0, TextOption::NPT}, row.TerS);
    field(Field{u"kwtRNG", u"Rata-nal.gł.", ZD, 12, 2}, row.kwtRNG);
    field(Field{u"kwtRODS", u"Rata - odsetki", ZD, 11, 2}, row.kwtRODS);
    field(Field{u"kwtNGODS", u" Kwota raty()", ZD, 13, 2}, row.kwtNGODS);
    field(Field{u"POPRC", u"  Stopa%   Okres      Podstawa", XS, 40}, row.POPRC);
    field(Field{u"kwtNCK", u" ...", ZD, 13, 2}, row.kwtNCK);
}

[[nodiscard]] inline bool toRecord(const CreditCost &row, _TSetP &fields)
{
    return storeRow(row, fields);
}
[[nodiscard]] inline bool toRecord(const CreditInstalment &row, _TSetP &fields)
{
    return storeRow(row, fields);
}
inline void fromRecord(const _TSetP &fields, CreditCost &row)
{
    row = loadRow<CreditCost>(fields);
}
inline bool isTyped(const CreditCost &row)
{
    return row != CreditCost();
}
