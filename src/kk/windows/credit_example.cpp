#include "kk/windows/credit_example.h"

#include "attachments/schedule_generation.h"
#include "core/money.h"

using namespace Qt::StringLiterals;

_DokSN creditExample(const Calendar &workDays)
{
    _DokSN document;
    SnHeader &header = document.header;
    header.KWF = u"UM2K61"_s;
    header.NazDok = u"Wzorowa Anna Pożyczka/15/01/0005 Przykład"_s;
    header.DtBr = PackDate(2015, 9, 2);
    header.DtUM = header.DtHR = PackDate(2015, 1, 2);
    header.StPrc = 9.01;
    header.kwtSR = header.UKRED = 20000;
    header.POKP = 400;
    header.TypHR = u"ZM"_s;
    header.NrHR = 1;

    constexpr int count = 48;
    constexpr double instalment = 497.80;
    double debt = header.kwtSR;
    for (int number = 0; number < count; ++number) {
        Instalment &row = document.instalments.emplace_back();
        row.TerS = InstalmentDueDate(PackDate(2015, 2, 2), number);
        row.TerZ = MoveToWorkDay(row.TerS, workDays);
        row.odsKAP = RoundKwota(debt * header.StPrc / 1200);
        row.kwtN = number + 1 == count ? debt : RoundKwota(instalment - row.odsKAP);
        row.kwtR = RoundKwota(row.kwtN + row.odsKAP);
        debt = RoundKwota(debt - row.kwtN);
    }

    const auto pay = [&document](double amount, PackedDate date, const QString &text) {
        InstalmentPayment &row = document.payments.emplace_back();
        row.kwtWpl = amount;
        row.dtWpl = date;
        row.OpisWpl = text;
    };
    pay(497.79, PackDate(2015, 2, 2), u"WB 2015/24"_s);
    pay(490, PackDate(2015, 3, 5), u"WB 2015/47"_s);
    pay(500, PackDate(2015, 4, 3), u"WB 2015/66"_s);
    pay(497.80, PackDate(2015, 5, 1), u"WB 2015/84"_s);
    pay(1000, PackDate(2015, 8, 1), u"WB 2015/144"_s);
    return document;
}
