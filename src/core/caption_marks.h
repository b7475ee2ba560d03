// Captions of fields carry marks at their ends for grids and printouts. Plain captions lose them
// here, and printouts read them.
#pragma once

#include <QString>

/// Takes a mark out of a caption when it begins among the first `places` characters.
bool takeMarkNearStart(QString &caption, QStringView mark, int places);
/// Takes a mark off the end, unless it stands elsewhere too: a caption may have a colon of its own.
bool takeMarkFromEnd(QString &caption, QStringView mark);
