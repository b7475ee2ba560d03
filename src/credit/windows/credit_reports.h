// A credit on paper: its schedule with all that it costs, and how the yearly rate of these costs
// was found.
#pragma once

#include "credit/credit_schedule.h"

#include <QStringList>

/// What the program adds to them.
struct ReportFrame {
    QStringList stampLines; ///< of the user
    PackedDate today = 0;
};

QStringList scheduleReport(const _Harmonogram &schedule, const ReportFrame &frame);
/// Once it is computed.
QStringList annualCostReport(const _RRSO &cost, const ReportFrame &frame);
