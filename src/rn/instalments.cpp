#include "rn/instalments.h"

#include "rn/row_fields.h"

using namespace Qt::StringLiterals;

template <RowOf<Instalment> Row, typename Visitor>
static void visitFields(Row &row, Visitor field)
{
    using enum ValueType;
    using namespace TextOption;
    field(Field{u"NrR", u"NrRaty", W, 2, 0, 0, NP}, row.NrR);
    field(Field{u"RNG", u"Rata-Zadł.", ZD, 12, 2}, row.RNG);
    field(Field{u"ROdsP", u"Rata-ODSETKI P", ZD, 12, 2}, row.ROdsP);
    field(Field{u"ROds", u"Rata-ODSETKI", ZD, 12, 2}, row.ROds);
    field(Field{u"kwtR", u"Kwota raty", ZD, 12, 2}, row.kwtR);
    field(Field{u"TerZR", u"Termin spł.", DT, 10}, row.TerZR);
    field(Field{u"SSPL", u"Spłata", XC, 3, 0, 0, WLD}, row.SSPL);
    field(Field{u"WSPP", u"Współcz.%", D, 7, 4}, row.WSPP);
    field(Field{u"DtPSZ", u"Pocz.okresu ratalnego  ", DT, 10}, row.DtPSZ);
    field(Field{u"KwtNG", u"Kwota zadłużenia       ", ZD, 12, 2}, row.KwtNG);
    field(Field{u"OdsP", u"Odsetki od zadłużenia  ", ZD, 11, 2}, row.OdsP);
    field(Field{u"dtPR", u"Data pierwszej raty    ", DT, 10}, row.dtPR);
    field(Field{u"kwtRF", u"Kwota raty            ", ZD, 12, 2}, row.kwtRF);
    field(Field{u"lRat", u"Liczba  rat            ", W, 3}, row.lRat);
    field(Field{u"NazDok", u"Nazwa dokumentu ", S, 46, 0, 24}, row.NazDok);
    field(Field{u"NrDecUZ", u"Numer dec.ustal.zobowiązanie  ", S, 20, 0, 0, WLD}, row.NrDecUZ);
    field(Field{u"DtDecUZ", u"Data dec. ustal.zobowiązanie  ", DT, 10, 0, 0, NP}, row.DtDecUZ);
    field(Field{u"NrWnHR", u"Numer wniosku o spłatę na raty", S, 20, 0, 0, WLD}, row.NrWnHR);
    field(Field{u"DtWnHR", u"Data wniosku o spłatę na  raty", DT, 10, 0, 0, NP}, row.DtWnHR);
    field(Field{u"NrDecHR", u"Numer decyzji - spłata na raty", S, 20, 0, 0, WLD}, row.NrDecHR);
    field(Field{u"DtDecHR", u"Data  decyzji - spłata na raty", DT, 10, 0, 0, NP}, row.DtDecHR);
    field(Field{u"KwtKU", u"Koszty upomnienia     ", ZD, 11, 2}, row.KwtKU);
    field(Field{u"RKU", u"Rata KU", ZD, 11, 2}, row.RKU);
    field(Field{u"typHR", u"Typ harm.", I, 2}, row.typHR);
    field(Field{u"NrHR", u"Nr harm.", I, 2}, row.NrHR);
    field(Field{u"DtHR", u"Data harm.", DT, 10}, row.DtHR);
}

_TSetP instalmentFields()
{
    return layoutOf<Instalment>();
}

bool toRecord(const Instalment &row, _TSetP &fields)
{
    return storeRow(row, fields);
}

Instalment instalmentFromRecord(const _TSetP &fields)
{
    return loadRow<Instalment>(fields);
}

void Anonymize(std::vector<Instalment> &instalments)
{
    for (Instalment &row : instalments) {
        row.NazDok = u"Dokument programu kalkulator VELT"_s;
        row.NrDecUZ = u"NrDecUZ/000000"_s;
        row.NrWnHR = u"NrWnHR/000000"_s;
        row.NrDecHR = u"NrDecHR/000000"_s;
    }
}

bool writeInstalments(QByteArray &out, const std::vector<Instalment> &instalments)
{
    return writeRows(out, u"HR"_s, instalments);
}

int readInstalments(LineReader &lines, std::vector<Instalment> &instalments)
{
    return readRows(lines, instalments);
}
