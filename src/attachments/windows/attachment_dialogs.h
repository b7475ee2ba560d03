// The dialogs in which a document's attachments are typed. Each leaves the attachment as it is when
// it is cancelled.
#pragma once

#include "attachments/reminder.h"

#include <optional>

class QWidget;
struct WindowServices;
struct _DecUZ;
struct _DokRN1;

/// Number and dates of the decision; its document is the caller's part.
bool EditParams(_DecUZ &decision, PackedDate date, const WindowServices &services, QWidget *owner);

/// What every row of a new reminder repeats: the debtor, the decision, and what is typed. The date
/// and the kind of receivables are proposed; a demand begins without the latter.
std::optional<ReminderRow> EditParams(ReminderKind kind, PackedDate date,
                                      const QString &receivables, const _DokRN1 &document,
                                      const WindowServices &services, QWidget *owner);

/// Asks for the day on which the reminder was delivered.
bool ConfirmDelivery(_UPO &reminder, const WindowServices &services, QWidget *owner);
