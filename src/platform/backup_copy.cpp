#include "platform/backup_copy.h"

#include "core/text_tools.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

using namespace Qt::StringLiterals;

BackupResult BackupCopy(const QString &fileName, const QString &folder, const QString &tag,
                        const Calendar &calendar)
{
    const QString original = existingName(fileName.trimmed());
    const FileContent content = readFile(original);
    if (content.problem)
        return {{}, content.problem};

    const QFileInfo info(original);
    const QString version = IsNotBlank(tag) ? u"Ver"_s + tag.trimmed() + u'_' : QString();
    const QString time = calendar.now().toString(u"yyyyMMdd_HHmmss");
    const QString extension = info.suffix().isEmpty() ? QString() : u'.' + info.suffix();
    const QString name = info.completeBaseName() + u'_' + version + time + extension;
    const QString newName = QDir(QDir::fromNativeSeparators(folder.trimmed())).filePath(name);

    const FileProblem problem = writeFile(newName, content.bytes);
    if (!problem) // the copy of a program can still be started
        QFile::setPermissions(newName, info.permissions());
    return {newName, problem};
}
