// The dialogs in which a document's attachments are typed. Each leaves the attachment as it is when
// it is cancelled.
#pragma once

#include "attachments/reminder.h"

#include <optional>

class QWidget;
class _Plt;
struct WindowServices;
struct _DecUZ;

/// Number and dates of the decision; its document is the caller's part.
bool EditParams(_DecUZ &decision, PackedDate date, const WindowServices &services, QWidget *owner);

struct ReminderOffer {
    PackedDate date = 0;
    QString RodzN = {}; ///< kind of receivable; a demand begins without one
    std::vector<NotDemanded> leftOut = {};
    QString warning = {}; ///< why less may be demanded
};
/// What every row of a new reminder repeats.
std::optional<ReminderRow> EditParams(ReminderKind kind, const ReminderOffer &offer,
                                      const _Plt &debtor, const _DecUZ &decision,
                                      const WindowServices &services, QWidget *owner);

/// Asks for the day on which the reminder was delivered.
bool ConfirmDelivery(_UPO &reminder, const WindowServices &services, QWidget *owner);
