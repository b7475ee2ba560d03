#include "rates/interest_kinds.h"

#include "core/polish_letters.h"

namespace
{

struct Kind {
    QStringView code;
    QStringView name;
    QStringView tableTitle;
};

constexpr Kind kinds[InterestKindCount] = {
    {u"NO", u"Nie nalicza odsetek", u""},
    {u"US", u"Odsetki ustawowe za opóźnienie", u"Tabela stawek odsetek ustawowych za opóźnienie"},
    {u"PD", u"Odsetki podatkowe", u"Tabela stawek odsetek za zwłokę"},
    {u"PZ", u"Ods.podatkowe-PODATKI", u"Ods.podatkowe-PODATKI"},
    {u"KL", u"Stopa kredytu lombardowego", u"Tabela stóp procentowych kredytu lombardowego"},
    {u"RW", u"Stopa redyskonta weksli", u"Tabela stóp procentowych redyskonta weksli"},
    {u"UK", u"Odsetki ustawowe kapitałowe", u"Tabela stawek odsetek ustawowych kapitałowych"},
    {u"MX", u"Odsetki MAKSYMALNE za opóźnienie",
     u"Tabela stawek odsetek maksymalnych za opóźnienie"},
    {u"TH", u"Odsetki ust.za opóźnienie w trans.handlowych",
     u"Tabela stawek odsetek ustawowych za opóźnienie w transakcjach handlowych"},
    {u"UM", u"Odsetki umowne-stała stopa %  ", u"Odsetki umowne stałe"},
    {u"TL", u"Odsetki ust.za opóźn.w tr.handl.podm.leczniczy",
     u"Tabela stawek odsetek ustawowych za opóźn.w tr.handl.podm.leczniczy"},
    {u"UZ", u"Odsetki umowne-zmienna stopa %", u"Odsetki umowne zmienne"},
};

} // namespace

QString interestKindCode(InterestKind kind)
{
    return kinds[int(kind)].code.toString();
}

QString interestKindName(InterestKind kind)
{
    return kinds[int(kind)].name.toString();
}

QString rateTableTitle(InterestKind kind)
{
    return kinds[int(kind)].tableTitle.toString();
}

InterestKind InterestKindByCode(QStringView code)
{
    for (int i = 0; i < InterestKindCount; ++i) {
        if (EqualNoCase(kinds[i].code, code.trimmed()))
            return InterestKind(i);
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
