// What has become of an enforcement title since it was made: what is still due of it, and what was
// paid. The notice of a change prints it.
#pragma once

#include "attachments/paper_source.h"

#include <QString>

#include <map>
#include <vector>

struct Settlement;
class _TW1;

/// A receivable of the title, or its costs.
struct NoticeRow {
    PackedDate arose = 0;
    double amount = 0;                          ///< as the title has it
    double due = 0;                             ///< now
    std::map<PackedDate, double> payments = {}; ///< by their days, from that of the title on
    QString description = {};
    bool operator==(const NoticeRow &) const = default;
};

struct TitleChange {
    PackedDate date = 0;  ///< on which this is due
    NoticeRow costs = {}; ///< those of the title; later ones aren't in it
    std::vector<NoticeRow> rows = {};
    double interestDue = 0; ///< on all of them

    /// Nothing of the title is due any more, neither interest nor costs.
    bool isExtinguished() const;
};

/// The settlement is that of the title's document, on the day of the notice. A receivable that
/// isn't found there any more stays due: the authority would stop enforcing it. Of costs that have
/// their row the table says what is due, also when that is gone. Those that were typed on the title
/// stay due until money that is left over has paid them.
TitleChange changeOf(const _TW1 &title, const Settlement &settlement, const PaperSources &sources);
