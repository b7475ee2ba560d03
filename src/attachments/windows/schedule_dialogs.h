// Repayment schedules are made here with the user: he types the terms, sees what comes of them, and
// says whether the document shall have it.
#pragma once

#include "attachments/windows/schedule_terms_dialog.h"

struct _DecUZ;

/// The window that asks for a schedule.
struct ScheduleOwner {
    const WindowServices &services;
    QWidget *window = nullptr;
};

// For the debt of a document, until the user takes a schedule; none when he gives up.

std::optional<_HR> offerSchedule(const ScheduledDebt &debt, const QString &documentName,
                                 const ScheduleOwner &owner);
/// In place of the current one, on the due dates of its instalments. The debt is what was owed when
/// they were granted; without receivables in it, the instalments themselves say it.
std::optional<_HR> offerCorrectedSchedule(const _HR &current, const RnDocument &instalments,
                                          const ScheduledDebt &debt, const QString &documentName,
                                          const ScheduleOwner &owner);

// Each asks for the terms once, makes the schedule and shows it. False when the user cancels; the
// schedule then stays. The dialog begins with the typed terms and leaves there what is typed.

/// Where the user types the debt, too, the report tells what kind of interest it bears.
bool MakeSchedule(_HR &schedule, TypedTerms &typed, const ScheduledDebt &debt,
                  const QString &interestName, const ScheduleOwner &owner);
/// The schedule gets the next number.
bool MakeKorSchedule(_HR &schedule, TypedTerms &typed, const RnDocument &instalments,
                     const ScheduledDebt &debt, const ScheduleOwner &owner);

/// Asks for the decision that grants the schedule; false when the user cancels.
bool MakeDecision(_HR &schedule, const _DecUZ &liability, const ScheduleOwner &owner);
