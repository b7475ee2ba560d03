// The help texts of the schedule dialogs, as they are shown in a fixed-width font.
#pragma once

#include <QStringList>

QStringList newScheduleHelp();
QStringList correctedScheduleHelp();
QStringList instalmentDecisionHelp();
