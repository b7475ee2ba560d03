// What all printouts share while the program runs: the user's stamp and bank account. Made once at
// start-up and filled from the user's data.
#pragma once

#include "core/iban.h"

#include <QStringList>

struct TParametryAP {
    QStringList UserStampLines = {};
    QStringList ReminderStampLines = {}; ///< without empty lines, the street before the town
    QString CashDesk = {};               ///< where the office takes cash; may be empty
    _NR_IBAN UserAccount = {};
};
