#include "rn/entry_checks.h"

#include "rn/calc_code.h"
#include "rn/markers.h"
#include "rn/receivable_kind.h"

using namespace Qt::StringLiterals;

namespace
{
enum Code { Missing = 1, Wrong = 3, OwnWords = 99 };
} // namespace

std::optional<EntryFault> checkDateMarker(QStringView field, QStringView description)
{
    const DateMarker mark = GetDateMarker(description, 0);
    return mark.isRefused ? std::optional(EntryFault{field, OwnWords, mark.error}) : std::nullopt;
}

std::optional<EntryFault> checkReceivable(const Receivable &row, const CalcCode &code)
{
    if (const auto fault = checkDateMarker(u"OpisN", row.OpisN))
        return fault;
    if (row.kwtN < 0)
        return EntryFault{u"kwtN", Wrong};
    if (row.TerZ == 0)
        return EntryFault{u"TerZ", OwnWords, u"Nie podano terminu zapłaty."_s};
    if (row.OdsP < 0)
        return EntryFault{u"OdsP", Wrong};
    if (!code.writeOffColumns || code.schedule)
        return {};
    if (row.kwtODP < 0)
        return EntryFault{u"kwtODP", Wrong};
    if (!IsZeroAmount(row.kwtODP) && row.dtODP == 0)
        return EntryFault{u"dtODP", Missing};
    return {};
}

std::optional<EntryFault> checkPayment(const Payment &row, const CalcCode &code)
{
    if (const auto fault = checkDateMarker(u"OpisWpl", row.OpisWpl))
        return fault;
    if (row.kwtWpl < 0)
        return EntryFault{u"kwtWpl", Wrong};
    if (row.dtWpl == 0)
        return EntryFault{u"dtWpl", Missing};
    if (row.kwtWpl + row.kwtWplOK < 0)
        return EntryFault{u"kwtWplOK", Wrong};
    if (!code.refundColumns || code.schedule || IsZeroAmount(row.kwtZwrt))
        return {};
    if (row.kwtZwrt < 0 || Grosze(row.kwtZwrt) > Grosze(row.kwtWpl))
        return EntryFault{u"kwtZwrt", OwnWords, u"Nieprawidłowa kwota zwrotu"_s};
    if (row.dtZwrt == 0)
        return EntryFault{u"dtZwrt", Missing};
    if (row.dtZwrt < row.dtWpl)
        return EntryFault{u"dtZwrt", OwnWords, u"Data zwrotu jest wcześniejsza niż data wpłaty"_s};
    return {};
}

QString checkSettlementDate(const RnDocument &document)
{
    const bool isSchedule = CalcCode::of(document.header.KWF).schedule;
    if (document.header.DtBr == 0)
        return u"Nie podano daty: \"%1\""_s.arg(isSchedule ? u"Początek okresu ratalnego"
                                                           : u"Rozliczenie na dzień");
    const Receivable *first = nullptr;
    for (const Receivable &row : document.receivables)
        if (!row.ZAZ && (!first || row.TerZ < first->TerZ))
            first = &row;
    if (!first)
        return {};
    const PackedDate date = document.header.DtBr;
    if (isSchedule)
        return first->TerZ >= date
                   ? QString()
                   : u"Data początku okresu ratalnego jest późniejsza niż terminy rat."_s;
    const bool isDue =
        date >= first->TerZ || !IsKindDue(GetKindCode(first->OpisN, false, first->TerZ, date));
    return isDue ? QString()
                 : u"Data rozliczania jest wcześniejsza niż terminy zapłat należności."_s;
}
