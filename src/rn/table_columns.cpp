#include "rn/table_columns.h"

#include "rn/calc_code.h"
#include "rn/rn_document_fields.h"

using namespace Qt::StringLiterals;

static constexpr struct {
    QStringView name;
    QStringView caption;
} receivableCaptions[] = {
    {u"OpisN", u"O p i s"},      {u"dtODP", u"Data odpisu"}, {u"OpisODP", u"Opis odpisu"},
    {u"OdsP", u"Ods.począt."},   {u"kwt1", u" WPŁATY NG"},   {u"kwt2", u"WPŁATY Ods"},
    {u"kwt3", u"DO zapł.NG"},    {u"kwt4", u"Do zapł.Ods"},  {u"kwt5", u"Do ZAPŁATY"},
    {u"kwt6", u"Ods.od nzapł."}, {u"kwt7", u"Ods.od wpł."},  {u"kwt8", u"Ods.należne"},
    {u"kwt9", u"Odpis NG"},      {u"kwt10", u"Odpis Ods."},  {u"kwt11", u" BP  60-80%"},
    {u"kwt12", u" GW  20-40%"},  {u"kwt13", u" GD   0-20%"}, {u"kpr", u"KPR"},
};

_TSetP receivableColumns(const CalcCode &code)
{
    const bool writeOffs = code.writeOffColumns && !code.schedule;
    QString names = u"kwtN TerZ OpisN OdsP "_s;
    if (writeOffs)
        names += u"kwtODP dtODP OpisODP kwt9 kwt10 "_s;
    names += u"kwt1 kwt2 kwt3 kwt4 kwt5 kwt6 kwt7 kwt8 "_s;
    if (code.funds == FundMode::FA)
        names += u"kwt11 kwt12 kwt13 "_s;
    _TSetP columns = receivableFields().MakeSubSet(names + u"kpr"_s);

    for (const auto &[name, caption] : receivableCaptions)
        columns.SetCaption(columns.FindField(name), caption);
    if (code.schedule) {
        columns.SetCaption(columns.FindField(u"kwtN"), u"Rata NG");
        columns.SetCaption(columns.FindField(u"TerZ"), u"Data raty");
        columns.SetCaption(columns.FindField(u"kwt5"), u"Kwota raty");
    } else if (writeOffs) {
        columns.SetCaption(columns.FindField(u"kwtN"), u"Przypis");
    }
    return columns;
}

_TSetP paymentColumns(const CalcCode &code)
{
    QString names = u"kwtWpl dtWpl OpisWpl kwtWplOK "_s;
    if (code.refundColumns && !code.schedule)
        names += u"kwtZwrt dtZwrt OpisZwrt "_s;
    names += u"kwtWplNG kwtWplOds kwtWplNPB kwtWplRozl kwtWplNad "_s;
    if (code.funds == FundMode::FA)
        names += u"kwtWpl1 kwtWpl2 kwtWpl3"_s;
    return paymentFields().MakeSubSet(names);
}
