// The menus of printouts behind the buttons "TBtnTab", "SBtnPrintTN" and "SBtnPrintTW".
#include "rn/windows/receivables_window.h"
#include "rn/windows/result_commands.h"

#include <QAction>
#include <QCursor>
#include <QMenu>
#include <QToolButton>

using namespace Qt::StringLiterals;

/// Below the button that was clicked.
static void popUp(QMenu &menu, const QAction &command)
{
    for (const QObject *place : command.associatedObjects()) {
        const auto *button = qobject_cast<const QToolButton *>(place);
        if (button && button->isVisible()) {
            menu.popup(button->mapToGlobal(QPoint(0, button->height())));
            return;
        }
    }
    menu.popup(QCursor::pos());
}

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
    for (const auto &[button, name, commands] : menus) {
        auto *menu = new QMenu(&window);
        menu->setObjectName(name);
        window.commands().addTo(*menu, commands);
        window.commands().setRoutine(
            button, [menu, command = window.commands()[button]] { popUp(*menu, *command); });
    }
}
