// A title in which every field has a value that tells it from the others.
#pragma once

#include "titles/title.h"

#include <QDate>

inline void fillFields(_TSetP &fields)
{
    for (int n = 1; n <= fields.Count(); ++n) {
        const PoleDesc &desc = fields.GetDesc(n);
        if (isPackedDate(desc.ValueType) || isDateRec(desc.ValueType))
            fields.SetDate(n, PackDate(2024, 1 + n % 12, 1 + n % 28));
        else if (desc.ValueType == ValueType::XB || desc.ValueType == ValueType::XC)
            fields.SetText(n, QString::number(1 + n % 9));
        else if (desc.ValueType == ValueType::NIP)
            fields.SetText(n, QStringLiteral("5260001246"));
        else if (desc.ValueType == ValueType::ZD)
            fields.SetReal(n, 100 + n + 0.25);
        else
            fields.SetText(n, desc.Name);
    }
}

inline _TW1 sampleTitle(int version)
{
    _TW1 title(version);
    fillFields(title.MainSet);
    title.StatusSet = {.idTW = 201,
                       .TTW = TitleMark::Changed | TitleMark::Further,
                       .SRN = QStringLiteral("NPSR"),
                       .RFZob = QStringLiteral("SP"),
                       .dates = {}};
    title.StatusSet.dates.DtZatw = PackDate(2024, 5, 17);
    title.StatusSet.dates.Uwagi = QStringLiteral("pilne");
    _TSetP partner = partnerFields(title.version());
    fillFields(partner);
    title.Partners = {partner, partner};
    title.Positions = {
        {.amount = 800,
         .interestFrom = PackDate(2024, 2, 1),
         .interest = 12.5,
         .periodFrom = PackDate(2024, 1, 1),
         .periodTo = PackDate(2024, 1, 31)},
        {.block = QStringLiteral("D2"), .amount = 0.1, .enforceableUntil = PackDate(2030, 12, 31)}};
    return title;
}
