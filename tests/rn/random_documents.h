// Receivables documents made at random, with all that steers a settlement.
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

    RnDocument next(int mode)
    {
        using namespace Qt::StringLiterals;
        const QStringList columns = {u"0"_s, u"1"_s, u"C"_s, u"D"_s};
        RnDocument document;
        document.header.KWF = u"US%1K%20"_s.arg(mode).arg(pick(columns));
        for (int rows = number(1, 8); rows > 0; --rows) {
            Receivable row;
            row.kwtN = number(1, 200000) / 100.0;
            row.TerZ = date();
            row.OpisN = pick({{}, {}, {}, u"<KU>"_s, u"<NO>"_s, u"<#1>"_s});
            if (row.OpisN.isEmpty())
                row.OdsP = number(0, 3) == 0 ? number(1, 9999) / 100.0 : 0;
            row.kwtODP = number(0, 4) == 0 ? number(1, 200000) / 100.0 : 0;
            row.dtODP = date();
            row.ZAZ = number(0, 9) == 0;
            document.receivables.push_back(row);
        }
        for (int rows = number(0, 8); rows > 0; --rows) {
            Payment row;
            row.kwtWpl = number(1, 200000) / 100.0;
            row.dtWpl = date();
            row.OpisWpl = pick({{}, {}, {}, u"<NG>"_s, u"<OD>"_s, u"<KU>"_s, u"<#1>"_s});
            row.kwtWplOK = number(0, 4) == 0 ? number(1, 999) / 100.0 : 0;
            row.kwtZwrt = number(0, 4) == 0 ? number(1, 99999) / 100.0 : 0;
            row.dtZwrt = date();
            row.ZAZ = number(0, 9) == 0;
            document.payments.push_back(row);
        }
        sortByDates(document);
        return document;
    }

private:
    int number(int from, int to) { return std::uniform_int_distribution(from, to)(random_); }
    QString pick(const QStringList &texts) { return texts[number(0, int(texts.size()) - 1)]; }
    PackedDate date() { return DateAddDays(PackDate(2014, 1, 1), number(0, 3650)); }

    std::mt19937 random_;
};
