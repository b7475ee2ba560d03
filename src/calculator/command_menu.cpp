#include "calculator/command_menu.h"

#include <QAction>
#include <QCursor>
#include <QMenu>
#include <QToolButton>

void popUp(QMenu &menu, const QAction &command)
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

void setMenu(CommandSet &commands, const QString &command, QStringView menuCommands,
             const QString &menuName, QWidget *owner)
{
    auto *menu = new QMenu(owner);
    menu->setObjectName(menuName);
    commands.addTo(*menu, menuCommands);
    commands.setRoutine(command, [menu, action = commands[command]] { popUp(*menu, *action); });
}
