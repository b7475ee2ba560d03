#include "sn/sn_document_fields.h"

#include "core/row_fields.h"

using namespace Qt::StringLiterals;

/// An instalment takes fields of its record from the header of the document.
template <typename Header, typename Row, typename Visitor>
static void visitInstalment(Header &header, Row &row, DebtFields kind, Visitor field)
{
    using enum ValueType;
    using namespace TextOption;
    const bool isCredit = kind == DebtFields::Credit;
    field(Field{u"KWF", u"Kwf", XS, isCredit ? 6 : 5}, header.KWF);
    field(Field{u"NazDok", u"Dokument", S, isCredit ? 54 : 52, 0, 0, PLD}, header.NazDok);
    field(Field{u"DtBr", isCredit ? u" Rozliczenie  na" : u"Rozliczenie na ", DT, 10, 0, 0, NPT},
          header.DtBr);
    field(Field{u"StPrc", isCredit ? u"Stopa %   " : u"Stopa %", ZD, 6, 2}, header.StPrc);
    field(Field{u"WspPrc", u"Współcz. %", ZD, 6, 2}, header.WspPrc);
    field(Field{u"DtDC", u"Data decyzji", DT, 10}, header.DtDC);
    field(Field{u"DtUM", isCredit ? u"Data uruchom.kredytu " : u"Data uruchomienia kredytu", DT, 10,
                0, 0, NPT},
          header.DtUM);
    field(Field{u"Cena", u"Cena    ", ZD, isCredit ? 12 : 11, 2}, header.Cena);
    field(Field{u"kwtSR", u"Należn.główna", ZD, 11, 2, 11}, header.kwtSR);
    if (isCredit)
        field(Field{u"UKRED", u"Udzielony kredyt", ZD, 11, 2, 11}, header.UKRED);
    field(Field{u"kwtN", u"Rata NG", ZD, 12, 2}, row.kwtN);
    field(Field{u"TerZ", u"Termin zapł.", DT, 10, 0, 0, NPT}, row.TerZ);
    if (isCredit)
        field(Field{u"TerS", u"Termin spł.", DT, 10, 0, 0, NPT}, row.TerS);
    field(Field{u"KAP", u"Podst.oproc.", XS, isCredit ? 21 : 12}, row.KAP);
    field(Field{u"odsKAP", u"Odsetki", ZD, isCredit ? 11 : 12, 2, isCredit ? 0 : 12}, row.odsKAP);
    field(Field{u"kwtR", u"Kwota raty", ZD, 12, 2}, row.kwtR);
    field(Field{u"DtFK", u"Dt.księg.", DT, 10}, row.DtFK);
    field(Field{u"OpisN", u" O p i s ", S, 80, 0, 12}, row.OpisN);
    field(Field{u"kpr", u"kod", W, 3}, row.kpr);
    field(Field{u"ROP", u"Rodz.OP", XC, 3}, row.ROP);
    field(Field{u"ZAZ", u"", B, 2}, row.ZAZ);
    if (isCredit) {
        field(Field{u"MrPrc", u"Marża %", ZD, 6, 2}, header.MrPrc);
        field(Field{u"TypHR", u"Typ harmonogramu", XC, 2}, header.TypHR);
        field(Field{u"NrHR", u"Nr HR", B, 3}, header.NrHR);
        field(Field{u"DtHR", u"Data HR", DT, 10}, header.DtHR);
        field(Field{u"POKP", u"Koszty potrącane  ", ZD, 11, 2}, header.POKP);
        field(Field{u"POKK", u"Koszty kredytowane  ", ZD, 11, 2}, header.POKK);
        field(Field{u"POKD", u"Koszty opłacane osobno ", ZD, 11, 2}, header.POKD);
    }
    auto &result = row.result;
    field(Field{u"kwt1", u"Do spłaty", ZD, 12, 2, 12}, result.toPay);
    field(Field{u"kwt2", u"Wpłaty NG", ZD, 12, 2, 12}, result.principalPaid);
    field(Field{u"kwt3", u"Wpł.ods.KAP", ZD, 12, 2, 12}, result.capitalInterestPaid);
    field(Field{u"kwt4", u"Wpł.ods.Ust", ZD, 12, 2, 12}, result.lateInterestPaid);
    field(Field{u"kwt5", u"Zaległ.NG", ZD, 12, 2, 12}, result.principalDue);
    field(Field{u"kwt6", u"Zal.ods.KAP", ZD, 12, 2, 12}, result.capitalInterestDue);
    field(Field{u"kwt7", u"Zal.ods.Ust", ZD, 12, 2, 12}, result.lateInterestDue);
    field(Field{u"kwt8", u"ZALEGŁOŚĆ", ZD, 12, 2, 12}, result.totalDue);
    field(Field{u"kwt9", u"OdsU.od nzapł.", ZD, 12, 2, 12}, result.lateOnUnpaid);
    field(Field{u"kwt10", u"OdsU.od wpł.", ZD, 12, 2, 12}, result.lateOnPaid);
    field(Field{u"kwt11", u"OdsU.należne", ZD, 12, 2, 12}, result.lateInterest);
    field(Field{u"kwt12", u" Kwota 12", ZD, 12, 2, 12}, unused);
}

template <RowOf<InstalmentPayment> Row, typename Visitor>
static void visitFields(Row &row, Visitor field)
{
    using enum ValueType;
    field(Field{u"ROP", u"Rodz.OP", XC, 3}, row.ROP);
    field(Field{u"kwtWpl", u"Kwota wpłaty", ZD, 12, 2}, row.kwtWpl);
    field(Field{u"dtWpl", u"Data wpłaty", DT, 10}, row.dtWpl);
    field(Field{u"dtFK", u"Data ksieg.", DT, 10}, row.dtFK);
    field(Field{u"OpisWpl", u" Opis", S, 80, 0, 28}, row.OpisWpl);
    field(Field{u"kwtWplOK", u"Opłata", ZD, 10, 2}, row.kwtWplOK);
    auto &result = row.result;
    field(Field{u"kwtWplNG", u"Wpłaty NG", ZD, 12, 2}, result.principal);
    field(Field{u"kwtWplOKAP", u"Wpł.ods.KAP", ZD, 12, 2}, result.capitalInterest);
    field(Field{u"kwtWplOds", u"Wpł.ods.Ust", ZD, 12, 2}, result.lateInterest);
    field(Field{u"kwtWplNPB", u"Wpł.koszty", ZD, 12, 2}, unused);
    field(Field{u"kwtUMO", u"Umorzenie", ZD, 12, 2}, unused);
    field(Field{u"kwtWplRozl", u"Wpłaty rozl.", ZD, 12, 2}, result.settled);
    field(Field{u"kwtWplNad", u"Nadpłaty", ZD, 12, 2}, result.overpayment);
    field(Field{u"ZAZ", u"", B, 2}, row.ZAZ);
}

_TSetP instalmentFields(DebtFields kind)
{
    const auto layout = [](DebtFields of) {
        _TSetP fields;
        const SnHeader header;
        const Instalment row;
        visitInstalment(header, row, of, LayOut{fields});
        return fields;
    };
    static const _TSetP realEstate = layout(DebtFields::RealEstate);
    static const _TSetP credit = layout(DebtFields::Credit);
    return kind == DebtFields::Credit ? credit : realEstate;
}

_TSetP instalmentPaymentFields()
{
    return layoutOf<InstalmentPayment>();
}

static DebtFields kindOf(const _TSetP &fields)
{
    static const int creditFields = instalmentFields(DebtFields::Credit).Count();
    return fields.Count() == creditFields ? DebtFields::Credit : DebtFields::RealEstate;
}

bool toRecord(const SnHeader &header, const Instalment &row, _TSetP &fields)
{
    bool ok = true;
    visitInstalment(header, row, kindOf(fields), Store{fields, ok});
    return ok;
}

bool toRecord(const Instalment &row, _TSetP &fields)
{
    return toRecord(SnHeader(), row, fields);
}

bool toRecord(const InstalmentPayment &row, _TSetP &fields)
{
    return storeRow(row, fields);
}

void fromRecord(const _TSetP &fields, SnHeader &header)
{
    Instalment row;
    visitInstalment(header, row, kindOf(fields), Load{fields});
}

void fromRecord(const _TSetP &fields, Instalment &row)
{
    SnHeader header;
    visitInstalment(header, row, kindOf(fields), Load{fields});
}

void fromRecord(const _TSetP &fields, InstalmentPayment &row)
{
    row = loadRow<InstalmentPayment>(fields);
}

bool writeRecords(QByteArray &out, const QString &name, const _DokSN &document, DebtFields kind)
{
    return writeRows(out, name + u".TbZapN"_s, instalmentFields(kind), document.header,
                     document.instalments) &&
           writeRows(out, name + u".TbZapWpl"_s, document.payments);
}

void readRecords(LineReader &lines, _DokSN &document, DebtFields kind)
{
    readRows(lines, instalmentFields(kind), document.header, document.instalments);
    readRows(lines, document.payments);
}
