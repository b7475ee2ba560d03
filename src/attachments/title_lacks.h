// What the user must know before a title is issued, or is brought up to date: what it doesn't
// claim, cannot say, cannot keep or may not claim yet.
#pragma once

#include "attachments/title_issue.h"

/// Of a title that was made from the basis, and may take the place of another.
QStringList lacksOf(const TitleBasis &basis, const _TW1 &title, const _TW1 *previous = nullptr);
QStringList lacksOf(const TitleBasis &basis, const _TYT &title, const _TYT *previous = nullptr);

/// Periods can be typed on a title. The one that takes its place, made from the basis, gets them;
/// those that it can't have are told.
QString takePeriods(_TW1 &title, const _TW1 &before, const TitleBasis &basis);

/// By name and address.
_Plt obligorOf(const _TW1 &title);

/// Tells of the address that a changed title repeats, when the same debtor has moved since.
/// Somebody else was typed there on purpose.
QString formerAddress(const _TW1 &title, const _Plt &debtor);

/// A title with what is due now, and what the user must know of it, also when there is none.
template <typename Title>
struct Renewal {
    std::optional<Title> title = {};
    QString problem = {}; ///< why there is none
    QStringList lacks = {};
};
Renewal<_TW1> renewed(const _TW1 &title, const TitleBasis &basis);
Renewal<_TYT> renewed(const _TYT &title, const TitleBasis &basis);
