// Dated copies of files, kept before a file is replaced.
#pragma once

#include "core/calendar.h"
#include "platform/files.h"

struct BackupResult {
    QString newName = {}; ///< of the copy; empty when there is no file to copy
    FileProblem problem = {};

    explicit operator bool() const { return !problem; }
};

/// Copies a file into a folder as "name_VerTAG_20240531_142501.ext", without "VerTAG_" when the tag
/// is blank. A file of that name is replaced; a copy that could not be completed leaves none
/// behind.
BackupResult BackupCopy(const QString &fileName, const QString &folder, const QString &tag,
                        const Calendar &calendar);
