// Shows the program's help. Every window's help commands call this.
#pragma once

#include <QString>

struct WindowServices;
class QWidget;

/// The topic is the name of a file in help/texts.
void ShowHelp(const QString &topic, const WindowServices &services, QWidget *owner);
