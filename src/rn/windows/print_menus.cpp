// The menus of printouts behind the buttons "TBtnTab", "SBtnPrintTN" and "SBtnPrintTW".
#include "calculator/command_menu.h"
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"

#include <QAction>

using namespace Qt::StringLiterals;

void addPrintMenus(ReceivablesWindow &window)
{
    // What the menus of the tables call otherwise than the one of all printouts.
    const struct {
        QString name;
        QString text;
        QString printout;
    } renamed[] = {
        {u"MenuItem13"_s, u"Drukuj :   Rozliczenie dokumentu NALEŻNOŚCI-WPŁATY"_s, u"TMIPrintRN"_s},
        {u"MenuItem4"_s, u"Drukuj  :    Kartę szczegółowych rozliczeń należności  dokumentu"_s,
         u"TMIPrintKRN"_s},
        {u"MenuItem3"_s, u"Drukuj  :    Kartę szczegółowych rozliczeń WPŁAT  dokumentu"_s,
         u"TMIPrintRozlW"_s},
    };
    for (const auto &[name, text, printout] : renamed)
        window.commands().add({.name = name, .text = text},
                              [action = window.commands()[printout]] { action->trigger(); });

    const struct {
        QString button;
        QString menu;
        QStringView commands;
    } menus[] = {
        {u"TBtnTab"_s, u"PopupMenuKRN"_s,
         u"TMIDispRN TMIPrintRN - TMIDispKRN TMIPrintKRN - TmiDispRozlW TMIPrintRozlW"},
        {u"SBtnPrintTN"_s, u"PopMenuPrintTN"_s, u"MenuItem12 MenuItem13 MenuItem4"},
        {u"SBtnPrintTW"_s, u"PopMenuPrintTW"_s, u"MenuItem6 MenuItem13 MenuItem3"},
    };
    for (const auto &[button, name, commands] : menus)
        setMenu(window.commands(), button, commands, name, &window);
}
