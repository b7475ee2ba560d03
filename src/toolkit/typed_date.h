// A date that is typed into a box beside the panels and grids, which check theirs themselves. The
// windows for the documents of a folder ask for theirs here.
#pragma once

#include "core/dates.h"

class Calendar;
class QLineEdit;
class QString;
class _TKomLineGOX;

/// "x" or "15" will do, as everywhere, and is shown as the date that it means. 0 for what is none:
/// the status line says why, or `otherwise` where that is plain to see, and the keyboard returns.
PackedDate typedDate(QLineEdit &box, const Calendar &calendar, _TKomLineGOX &status,
                     const QString &otherwise);
