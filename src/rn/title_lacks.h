// What the user must know before a title is issued, or is brought up to date: what it doesn't
// claim, cannot say or cannot keep.
#pragma once

#include "rn/title_issue.h"

struct Settlement;

/// With a title that names interest, or says that none is charged.
QStringList lacksOf(const TitleBasis &basis, bool namesInterest);

/// Periods can be typed on a title. The one that takes its place gets them; those that it can't
/// have are told, and those that may be wrong by now.
QStringList takePeriods(_TW1 &title, const _TW1 &before, const Settlement &settlement);

/// A title with what is due now, and what the user must know of it.
template <typename Title>
struct Renewal {
    std::optional<Title> title = {};
    QString problem = {}; ///< why there is none
    QStringList lacks = {};
};
Renewal<_TW1> renewed(const _TW1 &title, const TitleBasis &basis, const Settlement &settlement);
Renewal<_TYT> renewed(const _TYT &title, const TitleBasis &basis, const Settlement &settlement);
