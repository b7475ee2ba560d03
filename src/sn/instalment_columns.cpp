#include "sn/instalment_columns.h"

#include "sn/sn_document_fields.h"

using namespace Qt::StringLiterals;

namespace
{

struct Caption {
    QStringView column;
    QStringView sale;
    QStringView other; ///< of a compensation or a levy
    QStringView credit;
};
constexpr Caption captions[] = {
    {u"kwtN", u"Rata Nal.Gł.", u"Rata - NG", u"Rata KAPITAŁ"},
    {u"KAP", u" Podst.oproc.", u" Podst.oproc.", u""},
    {u"odsKAP", u"Rata ods.KAP", u"Rata ods.KAP", u"Rata ods.KAP"},
    {u"kwt2", u"Wpłaty NG", u"Wpłaty NG", u"Wpł. KAPITAŁ"},
    {u"kwt3", u"Wpł.ods.KAP", u"Wpł.Ods.KAP", u"Wpł.ods.KAP"},
    {u"kwt4", u"Wpł.ods.UST", u"Wpł.ods.UST", u"Wpł.ods.UST"},
    {u"kwt5", u"Zaległ.NG", u"Zaległ.NG", u"Zaległ.KAP"},
    {u"kwt6", u"Zal.ods.NG", u"Zaległ.Ods.", u"Zal.ods.KAP"},
    {u"kwt7", u"Zal.ods.UST", u"Zal.ods.UST", u"Zal.ods.UST"},
    {u"kwt8", u"Zaległość", u"Zaległość", u"Zaległość"},
    {u"kwtWplNG", u"Wpłaty NG", u"Wpłaty NG", u"Wpł. KAPITAŁ"},
};

void useCaptions(_TSetP &columns, DebtKind kind)
{
    for (const Caption &caption : captions)
        columns.SetCaption(columns.FindField(caption.column), kind == DebtKind::KK ? caption.credit
                                                              : kind == DebtKind::SN
                                                                  ? caption.sale
                                                                  : caption.other);
}

} // namespace

_TSetP instalmentColumns(DebtKind kind)
{
    const bool isCredit = kind == DebtKind::KK;
    const _TSetP fields = instalmentFields(isCredit ? DebtFields::Credit : DebtFields::RealEstate);
    _TSetP columns = fields.MakeSubSet(
        isCredit ? u"TerS TerZ kwtN odsKAP kwtR kwt1 kwt2 kwt3 kwt4 kwt5 kwt6 kwt7 kwt8 kwt9 kwt10 "
                   "kwt11"
                 : u"kwtN TerZ KAP odsKAP kwtR kwt1 kwt2 kwt3 kwt4 kwt5 kwt6 kwt7 kwt8 kwt9 kwt10 "
                   "kwt11");
    useCaptions(columns, kind);
    return columns;
}

_TSetP instalmentPaymentColumns(DebtKind kind)
{
    const QString typed =
        kind == DebtKind::KK ? u"dtWpl kwtWpl OpisWpl "_s : u"kwtWpl dtWpl OpisWpl "_s;
    _TSetP columns = instalmentPaymentFields().MakeSubSet(typed + paymentResultColumns.toString());
    useCaptions(columns, kind);
    return columns;
}

QStringView instalmentResultColumns(DebtKind kind)
{
    return kind == DebtKind::KK
               ? u"kwt1 kwt2 kwt3 kwt4 kwt5 kwt6 kwt7 kwt8 kwt9 kwt10 kwt11"
               : u"KAP odsKAP kwtR kwt1 kwt2 kwt3 kwt4 kwt5 kwt6 kwt7 kwt8 kwt9 kwt10 kwt11";
}
