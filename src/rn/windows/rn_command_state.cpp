#include "rn/windows/rn_command_state.h"

#include "attachments/whole_document.h"
#include "calculator/table_commands.h"

using namespace Qt::StringLiterals;

/// What was calculated before a change is neither printed nor passed on.
static void addResults(CommandStates &states, const RnSituation &is)
{
    const bool isCurrent = is.result == ResultState::Current;
    for (const QString &name :
         {u"TMIDispKRN"_s, u"TMIPrintKRN"_s, u"MenuItem4"_s, u"TmiDispRozlW"_s, u"TMIPrintRozlW"_s,
          u"MenuItem3"_s, u"SBtnPrintTN"_s, u"SBtnPrintTW"_s})
        states[name] = {.isEnabled = isCurrent, .whyNot = calculateFirst};
    const bool hasStatement = isCurrent && !is.code.schedule;
    for (const QString &name : {u"TMIDispRN"_s, u"TMIPrintRN"_s, u"MenuItem13"_s})
        states[name] = {.isEnabled = hasStatement};
    states[u"TBtnDispRDok"_s] = {hasStatement, hasStatement};
}

CommandStates commandStates(const RnSituation &is)
{
    CommandStates states;
    addResults(states, is);

    states[u"TMIWidokLOP"_s].isOn = is.breaksCount;
    states[u"TBtnLOP"_s] = {.isEnabled = is.hasBreaks,
                            .isVisible = is.hasBreaks,
                            .text = is.breaksCount ? u"Przerwy"_s : u"Przerwy wyłączone"_s};

    const _Plt &debtor = is.document.debtor;
    const bool isKnown = debtor.HasData();
    states[u"TBtnPlt"_s] = {isKnown, isKnown};
    states[u"AcDelPlt"_s] = {isKnown};
    states[u"AcPlt"_s].text = isKnown ? u"Edycja danych zobowiązanego: "_s + debtor.GetName()
                                      : u"Dane  zobowiązanego: ? ? ?"_s;

    const bool areShown = is.code.schedule;
    const bool hasInstalments = HasData(is.document.instalments);
    states[u"SBtnHarmonogram"_s] = {
        .isEnabled = !is.hasFile || hasInstalments || areShown,
        .text = areShown ? u"Dokument"_s : QString(),
        .isOn = areShown, // also when a half typed cell kept the view
    };
    // Instalments have no such columns.
    for (const QString &name : {u"TMIWidokOdp"_s, u"TMIWidokZwroty"_s})
        states[name] = {.isEnabled = !areShown};
    return states;
}
