#include "sn/windows/sn_examples.h"

using namespace Qt::StringLiterals;

static void owe(_DokSN &document, double amount, std::initializer_list<PackedDate> dueDates)
{
    for (const PackedDate dueDate : dueDates) {
        Instalment &row = document.instalments.emplace_back();
        row.kwtN = amount;
        row.TerZ = dueDate;
    }
}

static void pay(_DokSN &document, double amount, PackedDate date, const QString &text)
{
    InstalmentPayment &row = document.payments.emplace_back();
    row.kwtWpl = amount;
    row.dtWpl = date;
    row.OpisWpl = text;
}

_DokSN saleExample()
{
    _DokSN document;
    document.header.KWF = u"RW1K3"_s;
    document.header.NazDok = u"Umowa GM/U0001/2007 Sprzedaż prawa własności gruntu"_s;
    document.header.DtBr = PackDate(2008, 3, 7);
    document.header.DtUM = PackDate(2007, 10, 11);
    document.header.kwtSR = 35000;
    document.header.WspPrc = 100;
    owe(document, 20000, {PackDate(2007, 10, 11)});
    owe(document, 1250,
        {PackDate(2007, 11, 30), PackDate(2007, 12, 31), PackDate(2008, 1, 31),
         PackDate(2008, 2, 29), PackDate(2008, 3, 31), PackDate(2008, 4, 30), PackDate(2008, 5, 31),
         PackDate(2008, 6, 30), PackDate(2008, 7, 31), PackDate(2008, 8, 31), PackDate(2008, 9, 30),
         PackDate(2008, 10, 31)});
    pay(document, 20000, PackDate(2007, 10, 10), u"BSK1/WB:211 Pierwsza rata"_s);
    pay(document, 1352.84, PackDate(2007, 11, 27), u"BSK1/WB:237 "_s);
    pay(document, 1311.31, PackDate(2007, 12, 21), u"BSK1/WB:251"_s);
    pay(document, 1305.74, PackDate(2008, 2, 3), u"BSK1/WB: 27"_s);
    pay(document, 1299.24, PackDate(2008, 3, 7), u"BSK1/WB: 48"_s);
    return document;
}

_DokSN levyExample()
{
    _DokSN document;
    document.header.KWF = u"RW0K5"_s;
    document.header.NazDok = u"Decyzja DCOA/2011/08/0001 Nowak Anna"_s;
    document.header.DtBr = PackDate(2014, 3, 30);
    document.header.DtDC = PackDate(2011, 8, 28);
    document.header.DtUM = PackDate(2011, 10, 20);
    document.header.kwtSR = 11245.23;
    document.header.WspPrc = 100;
    owe(document, 1124.52,
        {PackDate(2011, 10, 20), PackDate(2012, 3, 30), PackDate(2013, 3, 30),
         PackDate(2014, 3, 30), PackDate(2015, 3, 30), PackDate(2016, 3, 30), PackDate(2017, 3, 30),
         PackDate(2018, 3, 30), PackDate(2019, 3, 30)});
    owe(document, 1124.55, {PackDate(2020, 3, 30)});
    pay(document, 1124.52, PackDate(2011, 10, 20), u"BSK1/WB:211 Pierwsza rata"_s);
    pay(document, 1148.23, PackDate(2012, 3, 28), u"BSK1/WB:72 "_s);
    pay(document, 1200.82, PackDate(2013, 3, 29), u"BSK1/WB:71 "_s);
    return document;
}
