// A menu that opens below the button of a command.
#pragma once

#include "toolkit/command_set.h"

class QAction;
class QMenu;
class QWidget;

/// Opens it below the button of the command that was given.
void popUp(QMenu &menu, const QAction &command);

/// Makes it of commands as CommandSet::addTo takes them; it opens when the command is given.
void setMenu(CommandSet &commands, const QString &command, QStringView menuCommands,
             const QString &menuName, QWidget *owner);
