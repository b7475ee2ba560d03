#include "sn/entry_checks.h"

#include "core/money.h"
#include "sn/sn_code.h"

using namespace Qt::StringLiterals;

QString checkDates(const SnHeader &header, DebtFields fields)
{
    const QString missing = u"Nie podano daty: \"%1\""_s;
    if (header.DtBr == 0)
        return missing.arg(u"Rozliczenie na dzień");
    if (header.DtUM == 0 && fields == DebtFields::RealEstate)
        return missing.arg(firstDayCaption(SnCode::of(header.KWF).kind).trimmed());
    if (header.DtUM > header.DtBr)
        return u"Data rozliczenia jest wcześniejsza niż data uruchomienia kredytu."_s;
    return {};
}

QString checkDueDate(PackedDate dueDate, PackedDate firstDay)
{
    if (dueDate == 0)
        return u"Nie podano terminu zapłaty raty."_s;
    if (dueDate < firstDay)
        return u"Termin raty jest wcześniejszy niż data uruchomienia kredytu."_s;
    return {};
}

QString checkSum(const _DokSN &document, DebtFields fields)
{
    double sum = 0;
    for (const Instalment &row : document.instalments)
        sum = RoundKwota(sum + row.kwtN);
    if (IsZeroAmount(document.header.kwtSR - sum))
        return {};
    return fields == DebtFields::Credit
               ? u"Niezgodność sumy kwot rat kapitałowych z kwotą kredytu ."_s
               : u"Niezgodność sumy rat z kwotą kredytu ."_s;
}
