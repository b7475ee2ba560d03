// What whoever issues a title must know of it: what it doesn't claim, cannot say or may not claim
// yet.
#pragma once

#include "attachments/title_issue.h"

/// Of a title that was made from the basis.
QStringList lacksOf(const TitleBasis &basis, const _TW1 &title);
QStringList lacksOf(const TitleBasis &basis, const _TYT &title);

/// By name and address.
_Plt obligorOf(const _TW1 &title);
