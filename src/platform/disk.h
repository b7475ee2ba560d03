// What a file needs before it may be called saved: a disk may refuse data only when they leave the
// memory, as a network drive does when the user's share of it is full.
#pragma once

#include <QFile>

/// False when the disk refuses what was written to the open file.
[[nodiscard]] bool flushToDisk(QFile &file);

/// The file takes the place of the other one, if there is one. After a power cut there is either
/// the old file or the new one.
[[nodiscard]] bool moveIntoPlace(const QString &file, const QString &place);
