// Three credits that show what a schedule can do. The schedule window offers them.
#pragma once

#include "credit/credit_schedule.h"

#include <QStringList>

#include <array>

struct CreditExample {
    QString menuText;
    QString statusText;   ///< told when it has been inserted
    QStringList briefing; ///< what it stands for; the first line is the caption, none: no briefing
    _Harmonogram schedule;
};

std::array<CreditExample, 3> creditExamples(PackedDate today);
