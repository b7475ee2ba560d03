#include "rn/windows/rn_view.h"

#include "core/polish_letters.h"

#include <algorithm>
#include <array>

using namespace Qt::StringLiterals;

std::span<const RnView> rnViews()
{
    using enum FundMode;
    using enum BenefitKind;
    static constexpr std::array views = {
        RnView{
            u"TMIWidokCP",
            u"CP Kalkulator odsetek  za czas opóźnienia - Rozliczanie należności CYWILNOPRAWNYCH",
            CP, None},
        RnView{u"TMIWidokPP0", u"PP-XX     Należnosci z różnych tytulów", PP, Various,
               u"PP-XX Nienależnie pobrane należności publiczno-prawne z różnych tytułów"},
        RnView{u"TMIWidokNPFA",
               u"NP-FA Należności z tyt. nienależnie pobranych świadczeń funduszu alimentacyjnego",
               PP, NPFA},
        RnView{u"TMIWidokNPSR",
               u"NP-SR Należności z tyt. nienależnie pobranych świadczeń rodzinnych", PP, NPSR},
        RnView{u"TmiWidokNPPZ",
               u"NP-PZ Należności z tyt. nienależnie pobranych świadczeń pieczy zastępczej", PP,
               NPPZ},
        RnView{u"TMIWidokNPPS",
               u"NP-PS Należności z tyt. nienależnie pobranych świadczeń pomocy spolecznej", PP,
               NPPS, u"NP-PS Należności z tyt. nienależnie pobranych świadczeń pomocy społecznej"},
        RnView{u"TMIWidokOPPZ", u"OP-PZ Opłata za pobyt dziecka w pieczy zastępczej", PP, OPPZ},
        RnView{u"TMIWidokNPSW",
               u"NP-SW Należności z tyt. nienależnie pobranego świadczenia wychowawczego", PP,
               NPSW},
        RnView{u"TMIWidokFA",
               u"FA Kalkulator odsetek za czas opóźnienia  - Rozliczanie należności Funduszu "
               u"Alimentacyjnego",
               FA, DAFA},
    };
    return views;
}

// --- Changes of the code

CalcCode inView(CalcCode code, const RnView &view)
{
    code.funds = view.funds;
    code.benefitKind = view.benefitKind;
    code.interestKind =
        describe(view.benefitKind).bearsInterest ? InterestKind::US : InterestKind::NO;
    code.mode = view.funds == FundMode::CP ? AllocationMode::InterestFirstSingle
                                           : AllocationMode::ProportionalSingle;
    return code;
}

CalcCode withInterest(CalcCode code, InterestKind kind)
{
    code.interestKind = kind;
    if (kind != InterestKind::PZ)
        return code;
    if (code.funds != FundMode::PP) {
        code.funds = FundMode::PP;
        code.benefitKind = CalcCode().benefitKind;
    }
    code.mode = AllocationMode::ProportionalSingle;
    return code;
}

CalcCode openedCode(QStringView text)
{
    std::optional<CalcCode> code = CalcCode::parse(text);
    if (!code)
        return {};
    const bool isOffered = std::ranges::count(offeredInterest(), code->interestKind) > 0 &&
                           EqualNoCase(interestKindCode(code->interestKind), text.first(2));
    if (!isOffered)
        code->interestKind = InterestKind::US;
    if (std::ranges::none_of(rnViews(), [&](const RnView &view) { return view.isOf(*code); }))
        code->benefitKind = CalcCode().benefitKind;
    return *code;
}

// --- Choices

std::span<const InterestKind> offeredInterest()
{
    using enum InterestKind;
    static constexpr std::array kinds = {NO, US, PD, PZ, KL, RW, UK, MX, TH, UM, TL};
    return kinds;
}

QString offeredInterestName(InterestKind kind)
{
    return interestKindName(namedDocumentKind(kind));
}

QString offeredModeName(AllocationMode mode)
{
    static const std::array names = {
        u"   Proporcjonalnie-ogółem"_s, u"->Proporcjonalnie-pojedynczo"_s,
        u"   1.Odsetki 2.Nal.główna-ogółem"_s, u"   1.Należność główna"_s,
        u"->1.Odsetki 2.Nal.główna-pojedynczo"_s};
    return names[size_t(mode)];
}

// --- Texts

RnTexts textsOf(const CalcCode &code)
{
    RnTexts texts;
    const bool isCivil = code.funds == FundMode::CP;
    texts.code = code.text();
    texts.view = fundModeCode(code.funds);
    texts.claims =
        (isCivil ? u"CYWILNOPRAWNE "_s : u"PUBLICZNOPRAWNE "_s) + benefitCode(code.benefitKind);
    texts.rates = code.taxInterest() ? u"%1 p"_s : u"%1"_s;
    texts.name = u"Dokument"_s;
    texts.result = QString(14, u' ');
    texts.payments = code.refundColumns ? u"Tabela W(wpłaty,zwroty)"_s : u"Tabela WPŁAT"_s;
    texts.otherDocument = code.schedule
                              ? u"Przełącz na dokument rozliczania."_s
                              : u"Przełącz na dokument \"Harmonogram spłat zadłużenia w ratach\""_s;
    if (code.schedule) {
        texts.document = u"Harmonogram spłaty zadłużenia"_s;
        texts.receivables = u"Tabela  R A T Y"_s;
        texts.dateCaption = u"Pocz.okresu ratalnego"_s;
        texts.dateHint = u"Data określająca początek okresu spłaty zadłużenia w ratach."_s;
        return texts;
    }
    texts.document = u"DOKUMENT ROZLICZANIA: "_s + fundModeCode(code.funds);
    texts.receivables =
        code.writeOffColumns ? u"Tabela N(przypisy,odpisy)"_s : u"Tabela NALEŻNOŚCI"_s;
    texts.dateCaption = u"Rozliczenie na"_s;
    texts.dateHint = u"Data na którą mają zostać naliczone odsetki i przeprowadzone rozliczenie"_s;
    return texts;
}

DueDateRule dueDateRule(const CalcCode &code)
{
    if (code.funds == FundMode::CP)
        return DueDateRule::CivilLaw;
    return describe(code.benefitKind).isDueOnAnyDay ? DueDateRule::AnyDay
                                                    : DueDateRule::NoHolidayOrWeekend;
}
