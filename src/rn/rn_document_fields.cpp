#include "rn/rn_document_fields.h"

#include "core/row_fields.h"

using namespace Qt::StringLiterals;

/// A receivable takes the first fields of its record from the header of the document.
template <typename Header, typename Row, typename Visitor>
static void visitReceivable(Header &header, Row &row, Visitor field)
{
    using enum ValueType;
    field(Field{u"KWF", u"Kwf", XS, 6}, header.KWF);
    field(Field{u"NazDok", u" ", S, 46, 0, 40, TextOption::PLD}, header.NazDok);
    field(Field{u"DtBr", u"Rozliczenie na ", DT, 10}, header.DtBr);
    field(Field{u"StPrc", u"Stopa %", ZD, 6, 2}, header.StPrc);
    field(Field{u"WspPrc", u"Współcz. %", ZD, 6, 2}, header.WspPrc);
    field(Field{u"kpr", u"kod", W, 3}, row.kpr);
    field(Field{u"ROP", u"Rodz.OP", XC, 3}, row.ROP);
    field(Field{u"kwtN", u"Należność", ZD, 11, 2}, row.kwtN);
    field(Field{u"TerZ", u"Termin zapł.", DT, 10}, row.TerZ);
    field(Field{u"DtFK", u"Dt.księg.", DT, 10}, row.DtFK);
    field(Field{u"OpisN", u" O p i s ", S, 80, 0, 12}, row.OpisN);
    field(Field{u"OdsP", u"Ods.pocz.", ZD, 11, 2}, row.OdsP);
    field(Field{u"kwtODP", u"Odpis", ZD, 11, 2}, row.kwtODP);
    field(Field{u"dtODP", u"Data odp.", DT, 10}, row.dtODP);
    field(Field{u"DtFKODP", u"Dt.księg.odp.", DT, 10}, row.DtFKODP);
    field(Field{u"OpisODP", u" Opis odpisu", S, 40, 0, 12}, row.OpisODP);
    auto &result = row.result;
    field(Field{u"kwt1", u" Kwota 1", ZD, 12, 2}, result.principalPaid);
    field(Field{u"kwt2", u" Kwota 2", ZD, 12, 2}, result.interestPaid);
    field(Field{u"kwt3", u" Kwota 3", ZD, 12, 2}, result.principalDue);
    field(Field{u"kwt4", u" Kwota 4", ZD, 12, 2}, result.interestDue);
    field(Field{u"kwt5", u" Kwota 5", ZD, 12, 2}, result.totalDue);
    field(Field{u"kwt6", u" Kwota 6", ZD, 12, 2}, result.interestOnUnpaid);
    field(Field{u"kwt7", u" Kwota 7", ZD, 12, 2}, result.interestOnPaid);
    field(Field{u"kwt8", u" Kwota 8", ZD, 12, 2}, result.interestCharged);
    field(Field{u"kwt9", u" Kwota 9", ZD, 12, 2}, result.principalWrittenOff);
    field(Field{u"kwt10", u" Kwota 10", ZD, 12, 2}, result.interestWrittenOff);
    field(Field{u"kwt11", u" Kwota 11", ZD, 12, 2}, result.shares.BP);
    field(Field{u"kwt12", u" Kwota 12", ZD, 12, 2}, result.shares.GW);
    field(Field{u"kwt13", u" Kwota 13", ZD, 12, 2}, result.shares.GD);
    field(Field{u"kwt14", u" Kwota 14", ZD, 12, 2}, unused);
    field(Field{u"ZAZ", u"", B, 2}, row.ZAZ);
}

template <RowOf<Payment> Row, typename Visitor>
static void visitFields(Row &row, Visitor field)
{
    using enum ValueType;
    field(Field{u"ROP", u"Rodz.OP", XC, 3}, row.ROP);
    field(Field{u"kwtWpl", u"Kwota wpłaty", ZD, 12, 2}, row.kwtWpl);
    field(Field{u"dtWpl", u"Data wpłaty", DT, 10}, row.dtWpl);
    field(Field{u"dtFK", u"Data ksieg.", DT, 10}, row.dtFK);
    field(Field{u"OpisWpl", u"Opis wpłaty", S, 80, 0, 16}, row.OpisWpl);
    field(Field{u"kwtWplOK", u"Potrącenie", ZD, 12, 2}, row.kwtWplOK);
    field(Field{u"kwtZwrt", u"Kwota zwrotu", ZD, 12, 2}, row.kwtZwrt);
    field(Field{u"dtZwrt", u"Data zwrotu", DT, 10}, row.dtZwrt);
    field(Field{u"OpisZwrt", u"Opis zwrotu", S, 48, 0, 16}, row.OpisZwrt);
    auto &result = row.result;
    field(Field{u"kwtWplNG", u"Wpłaty  NG", ZD, 12, 2}, result.principal);
    field(Field{u"kwtWplOds", u"Wpłaty Ods.", ZD, 12, 2}, result.interest);
    field(Field{u"kwtWplNPB", u"Wpł.koszty", ZD, 12, 2}, result.costs);
    field(Field{u"kwtUMO", u"Umorzenie", ZD, 12, 2}, unused);
    field(Field{u"kwtWplRozl", u"Wpłaty rozl.", ZD, 12, 2}, result.settled);
    field(Field{u"kwtWplNad", u"Nadpłaty", ZD, 12, 2}, result.overpayment);
    field(Field{u"kwtWpl1", u" BP  60-80%", ZD, 12, 2}, result.shares.BP);
    field(Field{u"kwtWpl2", u" GW 20-40%", ZD, 12, 2}, result.shares.GW);
    field(Field{u"kwtWpl3", u" GD  0-20%", ZD, 12, 2}, result.shares.GD);
    field(Field{u"ZAZ", u"", B, 2}, row.ZAZ);
}

template <RowOf<Break> Row, typename Visitor>
static void visitFields(Row &row, Visitor field)
{
    field(Field{u"DtB1", u"Przerwa od daty", ValueType::DT, 10}, row.DtB1);
    field(Field{u"DtE1", u"  do daty ", ValueType::DT, 10}, row.DtE1);
}

_TSetP receivableFields()
{
    static const _TSetP layout = [] {
        _TSetP fields;
        const RnHeader header;
        const Receivable row;
        visitReceivable(header, row, LayOut{fields});
        return fields;
    }();
    return layout;
}

_TSetP paymentFields()
{
    return layoutOf<Payment>();
}

_TSetP breakFields()
{
    return layoutOf<Break>();
}

bool toRecord(const RnHeader &header, const Receivable &row, _TSetP &fields)
{
    bool ok = true;
    visitReceivable(header, row, Store{fields, ok});
    return ok;
}

bool toRecord(const Receivable &row, _TSetP &fields)
{
    return toRecord(RnHeader(), row, fields);
}

bool toRecord(const Payment &row, _TSetP &fields)
{
    return storeRow(row, fields);
}

bool toRecord(const Break &row, _TSetP &fields)
{
    return storeRow(row, fields);
}

void fromRecord(const _TSetP &fields, RnHeader &header)
{
    Receivable row;
    visitReceivable(header, row, Load{fields});
}

void fromRecord(const _TSetP &fields, Receivable &row)
{
    RnHeader header;
    visitReceivable(header, row, Load{fields});
}

void fromRecord(const _TSetP &fields, Payment &row)
{
    row = loadRow<Payment>(fields);
}

void fromRecord(const _TSetP &fields, Break &row)
{
    row = loadRow<Break>(fields);
}

// --- Record lists

bool writeRecords(QByteArray &out, const QString &name, const RnDocument &document)
{
    return writeRows(out, name + u".TbZapN"_s, receivableFields(), document.header,
                     document.receivables) &&
           writeRows(out, name + u".TbZapWpl"_s, document.payments);
}

void readRecords(LineReader &lines, RnDocument &document)
{
    readRows(lines, receivableFields(), document.header, document.receivables);
    readRows(lines, document.payments);
}

bool writeRecords(QByteArray &out, const QString &name, const std::vector<Break> &breaks)
{
    return writeRows(out, name + u".TbZapLop"_s, breaks);
}

void readRecords(LineReader &lines, std::vector<Break> &breaks)
{
    readRows(lines, breaks);
}
