// Where a web page made by the program is saved.
#pragma once

#include <QString>

class Prompter;
class QWidget;

/// Lets the user choose the file of a web page. Empty when the user cancels.
QString AskFile(Prompter &prompter, QWidget *owner, const QString &dialogTitle,
                const QString &folder, const QString &name);
