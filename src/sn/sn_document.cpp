#include "sn/sn_document.h"

#include "core/money.h"

#include <algorithm>

using namespace Qt::StringLiterals;

double _DokSN::capitalBase() const
{
    return RoundKwota(header.kwtSR - header.POKP - header.POKK);
}

void _DokSN::MarkAnonymous()
{
    header.NazDok = u"Dokument programu kalkulator VELT"_s;
}

bool isTyped(const Instalment &row)
{
    return row.kwtN != 0 || row.TerZ != 0 || row.TerS != 0 || row.odsKAP != 0 || row.kwtR != 0;
}

bool isTyped(const InstalmentPayment &row)
{
    return row.kwtWpl != 0 || row.dtWpl != 0 || row.kwtWplOK != 0 || !row.OpisWpl.isEmpty();
}

void sortByDates(_DokSN &document)
{
    std::ranges::stable_sort(document.instalments, {}, &Instalment::TerZ);
    std::ranges::stable_sort(document.payments, {}, &InstalmentPayment::dtWpl);
}
