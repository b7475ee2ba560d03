// Texts that were being written when the system's session ended, and nobody answers a question.
// Each is kept in a new file, which the next start of the program names.
#pragma once

#include <QStringList>

class TRegistryVELT;

/// In UTF-8, which holds whatever was typed.
void keepUnsavedText(TRegistryVELT &settings, const QString &folder, const QString &fileName,
                     const QStringList &lines);
/// The files that are to be named; once.
QStringList takeUnsavedTexts(TRegistryVELT &settings);
