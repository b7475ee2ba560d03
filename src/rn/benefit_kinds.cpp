#include "rn/benefit_kinds.h"

#include <algorithm>

using enum BenefitKind;
using enum BenefitTime;

// clang-format off
static constexpr KindOfBenefit kinds[] = {
    {.kind = None},
    {.kind = Various, .digit = 0, .time = DueDate},
    {.kind = DAFA, .digit = 1, .code = u"DAFA",
     .name = u"Zwrot świadczenia wypł.z fund.aliment.", .legalBases = 4,
     .isDueOnAnyDay = true, .time = DueDate, .hasPersonOnTitles = true, .hasPersonOnOlderTitles = true},
    {.kind = NPFA, .digit = 2, .code = u"NPFA",
     .name = u"Nienależ.pobr.świadcz.z fund.aliment.", .legalBases = 3,
     .isDueOnAnyDay = true, .time = Month, .hasPersonOnTitles = true, .hasPersonOnOlderTitles = true},
    {.kind = NPSR, .digit = 3, .code = u"NPSR",
     .name = u"Nienależnie pobrane świadcz.rodzinne", .legalBases = 3,
     .isDueOnAnyDay = true, .time = Month, .hasPersonOnOlderTitles = true},
    {.kind = NPPZ, .digit = 4, .code = u"NPPZ",
     .name = u"Nienależnie pobrane św. pieczy zast.", .legalBases = 3,
     .isDueOnAnyDay = true, .time = Month, .hasPersonOnOlderTitles = true},
    {.kind = NPPS, .digit = 5, .code = u"NPPS",
     .name = u"Nienależnie pobrane św. pomocy społecznej", .legalBases = 3,
     .bearsInterest = false, .time = Month},
    {.kind = OPPZ, .digit = 6, .code = u"OPPZ",
     .name = u"Opłata za pobyt dziecka w pieczy zastępczej", .legalBases = 3, .time = Month},
    {.kind = ZPDR, .code = u"ZPDR", .name = u"ZPDR"},
    {.kind = NPSW, .digit = 7, .code = u"NPSW",
     .name = u"Nienależnie pobrane świadcz.wychowawcze", .legalBases = 3,
     .isDueOnAnyDay = true, .time = Month},
};
// clang-format on
static_assert(std::size(kinds) == size_t(BenefitKind::End), "each kind of benefit has a record");

std::span<const KindOfBenefit> kindsOfBenefits()
{
    return kinds;
}

const KindOfBenefit &describe(BenefitKind kind)
{
    return *std::ranges::find(kinds, kind, &KindOfBenefit::kind);
}

QString benefitCode(BenefitKind kind)
{
    return describe(kind).code.toString();
}
