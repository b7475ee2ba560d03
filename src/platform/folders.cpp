#include "platform/folders.h"

#include <QDir>
#include <QFileInfo>

bool CheckFolderExists(const QString &name)
{
    return QFileInfo(existingName(name)).isDir();
}

FileProblem MakeDir(const QString &parent, const QString &name)
{
    const QDir folder(existingName(parent));
    const QString path = folder.filePath(name);
    if (CheckFolderExists(path) || folder.mkdir(name))
        return {};
    return folder.exists() ? FileProblem{183, path} : FileProblem{3, path};
}

static bool holds(const QString &folder, const QString &other)
{
    const QString inner = QFileInfo(other).canonicalFilePath();
    return inner.compare(folder, Qt::CaseInsensitive) == 0 ||
           inner.startsWith(folder + QLatin1Char('/'), Qt::CaseInsensitive);
}

bool DeleteFolderTree(const QString &folder, const QString &dataFolder)
{
    const QFileInfo info(QDir::cleanPath(existingName(folder.trimmed())));
    if (folder.trimmed().isEmpty() || !info.isDir() || info.isSymLink())
        return false;
    const QString path = info.canonicalFilePath();
    if (QDir(path).isRoot() || holds(path, QDir::homePath()) || holds(path, dataFolder))
        return false;
    return QDir(path).removeRecursively();
}
