// Folders: looked for, made, and removed with everything in them.
#pragma once

#include "platform/files.h"

/// True when a folder of that name is there, whatever its case.
bool CheckFolderExists(const QString &name);

/// Makes a folder unless it is there already.
FileProblem MakeDir(const QString &parent, const QString &name);

/// Removes a folder and all it holds; true when it is gone. Links are removed, never followed.
/// Refused where the root, the user's home or the program's data folder would go with it.
bool DeleteFolderTree(const QString &folder, const QString &dataFolder);
