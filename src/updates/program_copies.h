// The program's own file: copies of it that are kept before a new version takes its place, and the
// replacement itself, which has a way back at every step.
#pragma once

#include "core/calendar.h"
#include "platform/files.h"

#include <QDateTime>

#include <vector>

struct SavedVersion {
    QString file = {};        ///< with its folder
    QString versionText = {}; ///< as it was known when the copy was made; empty for a strange file
    QDateTime time = {};
};

/// "Save" beside the program.
QString savedVersionsFolder(const QString &programFile);
/// The copies of a program, the newest first.
std::vector<SavedVersion> savedVersions(const QString &programFile, const QString &folder);

struct KeptCopy {
    QString file = {};
    FileProblem problem = {};
};
/// Copies the program into a folder, which is made when it isn't there, and notes its version and
/// what is needed to see damage.
KeptCopy keepProgram(const QString &programFile, const QString &folder, const QString &version,
                     const Calendar &calendar);

/// Puts a kept version in the program's place, also while the program runs: the one that was there
/// is set aside, and back when anything goes wrong. False then, or when the copy is damaged, and
/// nothing has changed.
bool replaceProgram(const QString &copy, const QString &programFile);
/// The program that was set aside takes its place again. False when it can't.
bool returnReplacedProgram(const QString &programFile);
/// At the next start: the file that was set aside is no longer needed.
void removeReplacedProgram(const QString &programFile);
