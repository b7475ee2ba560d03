// What only credits have among the documents in instalments: a schedule that becomes the table of
// instalments, due dates on working days, and the yearly rate of all that they cost.
#pragma once

#include "credit/credit_schedule.h"
#include "sn/sn_document.h"

class Calendar;

/// The instalments and the header become those of the schedule. Settlement date, payments and how
/// these are spread stay.
void takeSchedule(_DokSN &document, const _Harmonogram &schedule, const Calendar &workDays);

/// What may be left out of an instalment follows from the rest: its due date and its total.
void complete(Instalment &row);

/// The schedule counts in whole months; otherwise in days.
bool countsMonths(const SnHeader &header);

/// It is for this credit, whatever else is agreed.
bool isOfSameCredit(const SnHeader &header, const _Harmonogram &schedule);

/// It is for this credit, and says of all costs beside the instalments when they are paid. One that
/// is half typed doesn't.
bool isScheduleOf(const SnHeader &header, const _Harmonogram &schedule);

/// What the instalments and the costs of the document come to a year; not yet computed. Without a
/// schedule of this credit, costs that stand beside the instalments count as paid on the first day.
_RRSO annualCost(const _DokSN &document, const _Harmonogram &schedule);
