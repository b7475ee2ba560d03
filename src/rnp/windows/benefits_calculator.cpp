#include "rnp/windows/benefits_calculator.h"

#include <algorithm>

using namespace Qt::StringLiterals;

static CalcCode inBenefitView(CalcCode code, const RnView &view)
{
    code.benefitKind = view.benefitKind;
    return code;
}

static DueDateRule noDayOff(const CalcCode &)
{
    return DueDateRule::NoHolidayOrWeekend;
}

TFYRT_RNP::TFYRT_RNP(const WindowServices &services, TPLOAG &tables,
                     const OpenCalculator &openCalculator)
    : ReceivablesWindow(
          {.name = u"TFYRT_RNP"_s,
           .title = u"VELT-YRT Kalkulator rozliczania nienależnie pobranych świadczeń. "_s,
           .options = u"VELTYRT\\RNP_Opcje"_s,
           .documents = {.extension = u"vyc"_s, .mark = u"NP"_s, .newName = u"...nowy NP"_s},
           .views = benefitViews(),
           .offersInterest = false,
           .inView = inBenefitView,
           .openedCode = codeOfBenefits,
           .asksBeforeOtherCodes = true,
           .dueDateRule = noDayOff,
           .texts = benefitTexts,
           .decision = u"DECYZJA określająca zobowiązanie"_s,
           .allocationHelp = u"HelpAllocationNP"_s,
           .help = {{u"TMIHelp1"_s, u"Opis działania kalkulatora"_s, u"HelpRNP"_s}},
           .examples = benefitExamples(),
           .usersTable = {u"tabela odsetkowa \"Stawki odsetek ustawowych za opóźnienie\""_s,
                          u"tabela \"Stawki odsetek ustawowych za opóźnienie\""_s,
                          u"Tabela: Stawki odsetetk ustawowych za opóźnienie"_s}},
          services, tables, openCalculator)
{
}

/// Those of the calculator for all receivables that are about benefits stand side by side there.
std::span<const RnView> benefitViews()
{
    const std::span<const RnView> all = rnViews();
    const auto isBenefit = [](const RnView &view) { return view.funds == FundMode::PP; };
    const auto first = std::ranges::find_if(all, isBenefit);
    return {first, std::find_if_not(first, all.end(), isBenefit)};
}

/// Columns for write-offs stay: what was written off is not owed in any calculator.
CalcCode codeOfBenefits(QStringView text)
{
    CalcCode code = CalcCode::of(text);
    code.interestKind = InterestKind::US;
    code.mode = AllocationMode::ProportionalSingle;
    code.funds = FundMode::PP;
    if (std::ranges::none_of(benefitViews(), [&](const RnView &view) { return view.isOf(code); }))
        code.benefitKind = CalcCode().benefitKind;
    return code;
}

RnTexts benefitTexts(const CalcCode &code)
{
    RnTexts texts = textsOf(code);
    const std::span<const RnView> views = benefitViews();
    const auto view =
        std::ranges::find_if(views, [&](const RnView &own) { return own.isOf(code); });
    const QString label = (view->label.isEmpty() ? view->caption : view->label).toString();
    texts.code = u"KWF: "_s + texts.code;
    texts.view = label.section(u' ', 0, 0);
    texts.claims = label.section(u' ', 1);
    texts.rates = u"Odsetki ustawowe za opóźnienie %1 - wpłaty zaliczane są proporcjonalnie: "
                  "należność główna, odsetki."_s;
    texts.name = u"Ident.dokumentu"_s;
    if (!code.schedule)
        texts.otherDocument = u"Przełącz na harmonogram spłaty."_s;
    texts.document = code.schedule ? u"HARMONOGRAM SPŁATY"_s : u"DOKUMENT ROZLICZANIA:"_s;
    texts.result = QString(14, u' ') + u".. na: %1 : "_s;
    return texts;
}
