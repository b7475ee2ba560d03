// A menu that opens below the button of a command.
#pragma once

#include "toolkit/command_set.h"

class QMenu;
class QWidget;

/// Makes it of commands as CommandSet::addTo takes them; it opens when the command is given.
void setMenu(CommandSet &commands, const QString &command, QStringView menuCommands,
             const QString &menuName, QWidget *owner);
