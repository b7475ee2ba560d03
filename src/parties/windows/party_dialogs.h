// The dialogs in which the user's stamp and the creditor are typed. Both read the file first, so
// that they show what another running program has saved, and write it when they are confirmed.
#pragma once

#include "parties/creditor.h"
#include "parties/title_creditor.h"
#include "parties/user_data.h"

struct WindowServices;
class QWidget;

/// True when the data have been confirmed and written; they are then in use. Until they can be
/// written the dialog stays open.
bool Edit(_UserData &user, const QString &file, const WindowServices &services, QWidget *owner);
bool Edit(_Wierzyciel &creditor, const QString &file, const WindowServices &services,
          QWidget *owner);
/// As titles and reminders name him.
bool Edit(_WierzycielTW &creditor, const QString &file, const WindowServices &services,
          QWidget *owner);
/// What electronic titles want of the creditor and the beneficiary.
bool EditETW(_WierzycielTW &creditor, const QString &file, const WindowServices &services,
             QWidget *owner);
