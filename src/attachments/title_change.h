// What payments have changed of an enforcement title since it was made: the title less what came in
// since. The notice of a change prints it.
#pragma once

#include "attachments/paper_source.h"

#include <QString>

#include <vector>

struct Settlement;
class _TW1;
class _UPO;

/// What the payments of a day have repaid.
struct NoticePayment {
    PackedDate day = 0;
    double amount = 0;
    bool operator==(const NoticePayment &) const = default;
};

/// A receivable of the title, or its costs: the amount less what was paid is what is due.
struct NoticeRow {
    PackedDate arose = 0;
    double amount = 0;                        ///< as the title has it
    double due = 0;                           ///< now
    std::vector<NoticePayment> payments = {}; ///< those that the title doesn't contain
    QString description = {};
    double interestDue = 0; ///< which the title has beside the amount
    bool operator==(const NoticeRow &) const = default;
};

struct TitleChange {
    PackedDate date = 0;  ///< on which this is due
    NoticeRow costs = {}; ///< those of the title; later ones aren't in it
    std::vector<NoticeRow> rows = {};
    // The days of the payments that the title doesn't contain; 0 without any. One that was entered
    // late may be dated before the title.
    PackedDate firstPaid = 0;
    PackedDate lastPaid = 0;
    /// Why no notice can tell this, and what to do: something else than payments has changed the
    /// title, or nothing has. Empty when one can.
    QString obstacle = {};

    double interestDue() const;
    /// Nothing of the title is due any more, neither interest nor costs.
    bool isExtinguished() const;
};

/// The settlement is that of the title's document, on the day of the notice.
TitleChange changeOf(const _TW1 &title, const Settlement &settlement, const _UPO &reminder,
                     const PaperSources &sources);
