// A repayment schedule as a table on the screen or on paper. The printed documents that belong to a
// decision are made elsewhere.
#pragma once

#include <QStringList>

class QWidget;
struct WindowServices;
struct _HR;

struct ScheduleReport {
    /// The kind of interest. With it the report also says what interest was due before, for a
    /// schedule that belongs to no document.
    QString interestName = {};
    bool areOtherCosts = false; ///< than those of a reminder
};

QStringList scheduleLines(const _HR &schedule, const ScheduleReport &report);

/// Tells so when the schedule has no instalments.
void ShowText(const _HR &schedule, const ScheduleReport &report, const WindowServices &services,
              QWidget *owner);
