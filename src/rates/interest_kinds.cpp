#include "rates/interest_kinds.h"

#include "core/document_formats.h"
#include "core/polish_letters.h"

#include <algorithm>

using namespace Qt::StringLiterals;

// clang-format off
static constexpr KindOfInterest kinds[] = {
    {InterestKind::NO, u"NO", u"Nie nalicza odsetek", u"", u'n', u"", u"", u""},
    {InterestKind::US, u"US", u"Odsetki ustawowe za opóźnienie", u"ustawowe za opóźnienie", u'd',
     u"Tabela stawek odsetek ustawowych za opóźnienie",
     u"ODSETKIU1", u"Stawki odsetek ustawowych za opóźnienie"},
    {InterestKind::TH, u"TH", u"Odsetki ust.za opóźnienie w trans.handlowych", u"za opóźnienie", u'c',
     u"Tabela stawek odsetek ustawowych za opóźnienie w transakcjach handlowych",
     u"ODSETKITH1", u"Stawki odsetek ustawowych od transakcji handlowych"},
    {InterestKind::TL, u"TL", u"Odsetki ust.za opóźn.w tr.handl.podm.leczniczy", u"za opóźnienie", u'c',
     u"Tabela stawek odsetek ustawowych za opóźn.w tr.handl.podm.leczniczy",
     u"ODSETKITHL1", u"Stawki ods.ust.od tr.handl.dłużnik podm.leczniczy"},
    {InterestKind::MX, u"MX", u"Odsetki MAKSYMALNE za opóźnienie", u"za opóźnienie", u'n',
     u"Tabela stawek odsetek maksymalnych za opóźnienie",
     u"ODSETKIUMAX1", u"Stawki odsetek maksymalnych za opóźnienie"},
    {InterestKind::UK, u"UK", u"Odsetki ustawowe kapitałowe", u"za opóźnienie", u's',
     u"Tabela stawek odsetek ustawowych kapitałowych",
     u"ODSETKIUK1", u"Stawki odsetek ustawowych kapitałowych"},
    {InterestKind::PD, u"PD", u"Odsetki podatkowe", u"za zwłokę", u't',
     u"Tabela stawek odsetek za zwłokę",
     u"ODSETKIP1", u"Stawki odsetek za zwłokę(podatkowych)"},
    {InterestKind::PZ, u"PZ", u"Ods.podatkowe-PODATKI", u"za zwłokę", u't',
     u"Ods.podatkowe-PODATKI", u"", u""},
    {InterestKind::RW, u"RW", u"Stopa redyskonta weksli", u"za opóźnienie", u'n',
     u"Tabela stóp procentowych redyskonta weksli",
     u"ODSETKIRW1", u"Stopy procentowe redyskonta weksli"},
    {InterestKind::KL, u"KL", u"Stopa kredytu lombardowego", u"za opóźnienie", u'n',
     u"Tabela stóp procentowych kredytu lombardowego",
     u"ODSETKIKL1", u"Stopy procentowe kredytu lombardowego"},
    {InterestKind::UM, u"UM", u"Odsetki umowne-stała stopa %  ", u"za opóźnienie", u'n',
     u"Odsetki umowne stałe", u"", u""},
    {InterestKind::UZ, u"UZ", u"Odsetki umowne-zmienna stopa %", u"za opóźnienie", u'n',
     u"Odsetki umowne zmienne",
     u"ODSETKIUZ1", u"Stopy procentowe odsetek umownych-zmiennych"},
};
// clang-format on
static_assert(std::size(kinds) == InterestKindCount, "each kind of interest has a record");

std::span<const KindOfInterest> kindsOfInterest()
{
    return kinds;
}

const KindOfInterest &describe(InterestKind kind)
{
    return *std::ranges::find(kinds, kind, &KindOfInterest::kind);
}

QString interestKindCode(InterestKind kind)
{
    return describe(kind).code.toString();
}

QString interestKindName(InterestKind kind)
{
    return describe(kind).name.toString();
}

QString interestOnPaper(InterestKind kind, double agreedRate)
{
    return kind == InterestKind::UM && agreedRate > 0
               ? u"Odsetki umowne %1 %"_s.arg(FormatKwota12(agreedRate).trimmed())
               : interestKindName(kind).trimmed();
}

QString rateTableTitle(InterestKind kind)
{
    return describe(kind).listTitle.toString();
}

InterestKind InterestKindByCode(QStringView code)
{
    for (const KindOfInterest &known : kinds) {
        if (EqualNoCase(known.code, code.trimmed()))
            return known.kind;
    }
    return InterestKind::NO;
}

std::optional<InterestKind> ratesOfDocumentKind(InterestKind kind)
{
    switch (kind) {
    case InterestKind::PZ: return InterestKind::PD;
    case InterestKind::KL: return InterestKind::RW;
    case InterestKind::RW: return InterestKind::KL;
    case InterestKind::UZ: return std::nullopt;
    default: return kind;
    }
}

InterestKind namedDocumentKind(InterestKind kind)
{
    return kind == InterestKind::PZ ? kind : ratesOfDocumentKind(kind).value_or(kind);
}
