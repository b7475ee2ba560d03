#include "updates/program_copies.h"

#include "platform/backup_copy.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <algorithm>

using namespace Qt::StringLiterals;

static QString noteOf(const QString &copy)
{
    return copy + u".ver"_s;
}

static QString setAside(const QString &programFile)
{
    return programFile + u".old"_s;
}

QString savedVersionsFolder(const QString &programFile)
{
    return QFileInfo(programFile).dir().filePath(u"Save"_s);
}

std::vector<SavedVersion> savedVersions(const QString &programFile, const QString &folder)
{
    const QFileInfo program(programFile);
    const QString ending = program.suffix().isEmpty() ? QString() : u'.' + program.suffix();
    std::vector<SavedVersion> versions;
    for (const QFileInfo &file : QDir(folder).entryInfoList(QDir::Files)) {
        const QString name = file.fileName();
        if (!name.startsWith(program.completeBaseName() + u'_', Qt::CaseInsensitive) ||
            !name.endsWith(ending, Qt::CaseInsensitive) || name.endsWith(u".ver"_s))
            continue;
        const QByteArray note = readFile(noteOf(file.filePath())).bytes;
        versions.push_back(
            {file.filePath(), QString::fromLatin1(note).trimmed(), file.lastModified()});
    }
    std::ranges::sort(versions, std::ranges::greater(), &SavedVersion::time);
    return versions;
}

KeptCopy keepProgram(const QString &programFile, const QString &folder, const QString &version,
                     const Calendar &calendar)
{
    QDir().mkpath(folder);
    const QString tag = QString(version).replace(u'.', u'_');
    const BackupResult copy = BackupCopy(programFile, folder, tag, calendar);
    if (!copy)
        return {{}, copy.problem};
    if (const FileProblem problem = writeFile(noteOf(copy.newName), version.toLatin1()))
        return {copy.newName, problem};
    return {copy.newName};
}

/// Copied beside the program first, so that the exchange itself is two renames on one disk.
bool replaceProgram(const QString &newFile, const QString &programFile)
{
    const FileContent content = readFile(newFile);
    if (content.problem || content.bytes.isEmpty())
        return false;
    const QString incoming = programFile + u".new"_s;
    if (writeFile(incoming, content.bytes) || readFile(incoming).bytes != content.bytes) {
        QFile::remove(incoming);
        return false;
    }
    const QFile::Permissions rights =
        QFile::exists(programFile) ? QFile::permissions(programFile) : QFile::permissions(newFile);
    QFile::setPermissions(incoming, rights);

    const QString old = setAside(programFile);
    QFile::remove(old);
    const bool hadProgram = QFile::exists(programFile);
    if (hadProgram && !QFile::rename(programFile, old)) {
        QFile::remove(incoming);
        return false;
    }
    if (QFile::rename(incoming, programFile))
        return true;
    if (hadProgram)
        QFile::rename(old, programFile);
    QFile::remove(incoming);
    return false;
}

void removeReplacedProgram(const QString &programFile)
{
    QFile::remove(setAside(programFile));
}
