// Receivables documents made at random, with all that steers a settlement. Many dates coincide.
// They are the same whatever compiles them: no expression asks for two random values of which a
// compiler may take either first.
#pragma once

#include "rn/rn_document.h"
#include "rn/settlement.h"

#include <random>

class RandomDocuments
{
public:
    explicit RandomDocuments(unsigned seed)
        : random_(seed)
    {
    }

    /// With "US1K", for example, as the beginning of its calculation code.
    RnDocument next(const QString &code)
    {
        using namespace Qt::StringLiterals;
        RnDocument document;
        document.header.KWF =
            code + pick({u"00"_s, u"20"_s, u"10"_s, u"40"_s, u"80"_s, u"C0"_s, u"D0"_s});
        for (int rows = number(1, 8); rows > 0; --rows)
            document.receivables.push_back(receivable());
        for (int rows = number(0, 8); rows > 0; --rows)
            document.payments.push_back(payment());
        for (int rows = number(-3, 3); rows > 0; --rows) {
            const PackedDate first = date();
            document.breaks.push_back({first, DateAddDays(first, number(0, 200))});
        }
        sortByDates(document);
        return document;
    }

private:
    Receivable receivable()
    {
        using namespace Qt::StringLiterals;
        Receivable row;
        row.TerZ = date();
        row.OpisN = booked(row.TerZ, -60);
        row.OpisN.prepend(
            pick({{}, {}, {}, {}, u"<KU>"_s, u"<KS>"_s, u"<OD>"_s, u"<NO>"_s, u"<#1>"_s}));
        row.kwtODP = maybe(4, 200000);
        row.dtODP = date();
        if (oneOf(8)) {
            row.OpisODP = u"<OD>"_s; // interest alone is written off
        } else {
            row.kwtN = oneOf(3) ? number(1, 20) * 100 : number(1, 200000) / 100.0;
            row.OpisODP = booked(row.dtODP, 0);
        }
        row.OdsP = maybe(4, 9999);
        row.ZAZ = oneOf(10);
        return row;
    }

    Payment payment()
    {
        using namespace Qt::StringLiterals;
        Payment row;
        row.kwtWpl = oneOf(3) ? number(1, 20) * 100 : number(1, 200000) / 100.0;
        row.dtWpl = date();
        row.OpisWpl = booked(row.dtWpl, -60);
        row.OpisWpl.prepend(pick(
            {{}, {}, {}, {}, u"<NG>"_s, u"<OD>"_s, u"<GO>"_s, u"<KU>"_s, u"<NZO>"_s, u"<#1>"_s}));
        row.kwtWplOK = maybe(5, 999);
        row.kwtZwrt = maybe(5, 99999);
        row.dtZwrt = date();
        row.OpisZwrt = booked(row.dtZwrt, 0);
        row.ZAZ = oneOf(10);
        return row;
    }

    int number(int from, int to) { return std::uniform_int_distribution(from, to)(random_); }
    bool oneOf(int count) { return number(1, count) == 1; }
    double maybe(int oneOfCount, int grosze)
    {
        return oneOf(oneOfCount) ? number(1, grosze) / 100.0 : 0;
    }
    QString pick(const QStringList &texts) { return texts[number(0, int(texts.size()) - 1)]; }
    PackedDate date()
    {
        // The last day of a quarter, or any day.
        if (!oneOf(3))
            return DateAddDays(PackDate(2014, 1, 1), number(0, 3650));
        const int quarter = number(1, 4);
        return PackDate(2014 + number(0, 9), 3 * quarter, 30);
    }
    /// Sometimes the mark of another day for the accounts, up to 60 days later.
    QString booked(PackedDate day, int earliest)
    {
        if (!oneOf(8))
            return {};
        return u'<' + DateToText(DateAddDays(day, number(earliest, 60))) + u'>';
    }

    std::mt19937 random_;
};
