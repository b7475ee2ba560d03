#include "sn/entry_checks.h"

#include "core/money.h"
#include "sn/sn_code.h"

using namespace Qt::StringLiterals;

static EntryFault told(QStringView field, const QString &text)
{
    return {field, 99, text};
}

std::optional<EntryFault> checkHeader(const SnHeader &header, DebtFields fields)
{
    const QString missing = u"Nie podano daty: \"%1\""_s;
    if (header.DtBr == 0)
        return told(u"DtBr", missing.arg(u"Rozliczenie na dzień"));
    const bool isRealEstate = fields == DebtFields::RealEstate;
    const SnCode code = SnCode::of(header.KWF);
    if (header.DtUM == 0 && isRealEstate)
        return told(u"DtUM", missing.arg(firstDayCaption(code.kind).trimmed()));
    if (header.DtUM > header.DtBr)
        return told(u"DtUM",
                    u"Data rozliczenia jest wcześniejsza niż data uruchomienia kredytu."_s);
    if (isRealEstate && header.kwtSR <= leastAmount)
        return EntryFault{u"kwtSR", 3};
    if (isRealEstate && code.capitalInterest == InterestKind::UM && header.StPrc <= leastAmount)
        return told(u"StPrc", u"Niewłaściwa wartość stopy procentowej"_s);
    return {};
}

/// Of a credit the interest and the total are typed, too.
static std::optional<EntryFault> checkCreditAmounts(const Instalment &row)
{
    if (row.odsKAP < 0)
        return told(u"odsKAP", u"Nieprawidłowa kwota "_s);
    if (row.kwtR <= leastAmount)
        return told(u"kwtR", u"Nieprawidłowa kwota "_s);
    if (!IsZeroAmount(row.kwtR - row.kwtN - row.odsKAP))
        return told(u"kwtR", u"Nieprawidłowa kwota raty"_s);
    return {};
}

std::optional<EntryFault> checkInstalment(const Instalment &row, PackedDate firstDay,
                                          DebtFields fields)
{
    if (!isTyped(row))
        return {};
    if (row.kwtN < 0)
        return told(u"kwtN", u"Nieprawidłowa kwota "_s);
    if (const auto fault =
            fields == DebtFields::Credit ? checkCreditAmounts(row) : std::optional<EntryFault>())
        return fault;
    if (row.TerZ == 0)
        return told(u"TerZ", u"Nie podano terminu zapłaty raty."_s);
    if (row.TerZ < row.TerS)
        return told(u"TerZ", u"Nieprawidłowy termin zapłaty."_s);
    if (row.TerZ < firstDay)
        return told(u"TerZ", u"Termin raty jest wcześniejszy niż data uruchomienia kredytu."_s);
    return {};
}

std::optional<EntryFault> checkPayment(const InstalmentPayment &row, DebtFields fields)
{
    const bool needsAmount = fields == DebtFields::Credit && row.dtWpl != 0;
    if (row.kwtWpl < (needsAmount ? leastAmount : 0))
        return told(u"kwtWpl", u"Nieprawidłowa kwota wpłaty"_s);
    if (row.kwtWpl != 0 && row.dtWpl == 0)
        return told(u"dtWpl", u"Nie podano daty wpłaty."_s);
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
