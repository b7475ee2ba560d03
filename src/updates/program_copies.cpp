#include "updates/program_copies.h"

#include "platform/backup_copy.h"
#include "platform/disk.h"

#include <QCryptographicHash>
#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <algorithm>

using namespace Qt::StringLiterals;

/// What is known of a copy, in a file beside it: a line with the version, and one with the hash.
struct CopyNote {
    QString versionText;
    QByteArray hash; ///< empty for a strange file
};

static QString noteOf(const QString &copy)
{
    return copy + u".ver"_s;
}

static CopyNote readNote(const QString &copy)
{
    const QList<QByteArray> lines = readFile(noteOf(copy)).bytes.split('\n');
    return {QString::fromLatin1(lines[0]).trimmed(), lines.value(1).trimmed()};
}

static QByteArray hashOf(const QByteArray &program)
{
    return QCryptographicHash::hash(program, QCryptographicHash::Sha256).toHex();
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
        versions.push_back(
            {file.filePath(), readNote(file.filePath()).versionText, file.lastModified()});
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
    const FileContent program = readFile(programFile);
    if (program.problem)
        return {copy.newName, program.problem};
    const QByteArray note = version.toLatin1() + '\n' + hashOf(program.bytes) + '\n';
    if (const FileProblem problem = writeFile(noteOf(copy.newName), note))
        return {copy.newName, problem};
    return {copy.newName};
}

/// Copied beside the program first, so that the exchange itself is two renames on one disk.
bool replaceProgram(const QString &copy, const QString &programFile)
{
    const FileContent content = readFile(copy);
    const QByteArray hash = readNote(copy).hash;
    if (content.problem || content.bytes.isEmpty() ||
        (!hash.isEmpty() && hash != hashOf(content.bytes)))
        return false;
    const QString incoming = programFile + u".new"_s;
    if (writeFile(incoming, content.bytes) || readFile(incoming).bytes != content.bytes) {
        QFile::remove(incoming);
        return false;
    }
    const QFile::Permissions rights =
        QFile::exists(programFile) ? QFile::permissions(programFile) : QFile::permissions(copy);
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

bool returnReplacedProgram(const QString &programFile)
{
    return moveIntoPlace(setAside(programFile), programFile);
}

void removeReplacedProgram(const QString &programFile)
{
    QFile::remove(setAside(programFile));
}
