// The menus of printouts behind the buttons "TBtnTab", "SBtnPrintTN" and "SBtnPrintTW".
#include "calculator/command_menu.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"

using namespace Qt::StringLiterals;

void addPrintMenus(ReceivablesWindow &window)
{
    const struct {
        QString button;
        QString menu;
        QStringView commands;
    } menus[] = {
        {u"TBtnTab"_s, u"PopupMenuKRN"_s,
         u"TMIDispRN TMIPrintRN - TMIDispKRN TMIPrintKRN - TmiDispRozlW TMIPrintRozlW"
         u" - TmiDispNODS TmiPrintNODS"},
        {u"SBtnPrintTN"_s, u"PopMenuPrintTN"_s, u"TMIPrintTabN TMIPrintRN TMIPrintKRN"},
        {u"SBtnPrintTW"_s, u"PopMenuPrintTW"_s, u"TMIPrintTabW TMIPrintRN TMIPrintRozlW"},
    };
    for (const auto &[button, name, commands] : menus)
        setMenu(window.commands(), button, commands, name, &window);
}
