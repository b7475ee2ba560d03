// Enforcement titles as document files keep them. What else stands there, values of other versions
// of the program and lines of its own, is kept and written back.
#pragma once

#include "core/line_reader.h"
#include "titles/title.h"

/// Appends the section of a title. False when a text has a character that Windows-1250 lacks.
[[nodiscard]] bool writeTitle(QByteArray &out, const _TW1 &title);

/// Reads a title up to the next section or the end of the text; the line that began its own has
/// been read.
void readTitle(LineReader &lines, _TW1 &title);
