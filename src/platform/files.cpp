#include "platform/files.h"

#include "platform/disk.h"

#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QRandomGenerator>

#include <limits>

using namespace Qt::StringLiterals;

namespace
{

enum Code {
    FileNotFound = 2,
    FolderNotFound = 3,
    TooManyFiles = 4,
    WrongAttributes = 5,
    WriteFailed = 19,
    DiskAccess = 240
};

struct Wording {
    int code;
    QStringView message;
    bool named;
};

constexpr Wording wordings[] = {
    {FileNotFound, u"Nie znaleziono pliku: ", true},
    {FolderNotFound, u"Nie znaleziono katalogu: ", true},
    {TooManyFiles, u"Za dużo otwartych plików !", false},
    {103, u"Nie został otwarty plik: ", true},
    {DiskAccess, u"Błąd dostępu do dysku !", false},
    {241, u"Przepełniony skorowidz !", false},
    {243, u"Zbyt dużo otwartych plików !", false},
    {250, u"System bazy danych nie akceptuje pliku: ", true},
    {WrongAttributes, u"Błędne atrybuty pliku/ów !", true},
    {WriteFailed, u"Błąd zapisu do pliku: ", true},
    {183, u"Błąd dostępu do foldera: ", true},
};

FileProblem problemOf(const QFileDevice &file, const QString &name, Code otherwise)
{
    if (!QFileInfo(QFileInfo(name).path()).isDir())
        return {FolderNotFound, QFileInfo(name).path()};
    switch (file.error()) {
    case QFileDevice::PermissionsError: return {WrongAttributes, name};
    case QFileDevice::ResourceError: return {TooManyFiles, name};
    default: return {otherwise, name};
    }
}

/// No file that a user names ends so.
QString temporaryName(const QString &target)
{
    const QString number = QString::number(QRandomGenerator::global()->generate(), 36);
    return target + u".~"_s + number.rightJustified(7, u'0');
}
const QString temporaryNames = u"*.~???????"_s;

} // namespace

QString FileProblem::message() const
{
    if (code == 0)
        return {};
    const QString shown = ShortenPath(QDir::toNativeSeparators(name), 80);
    if (code == Damaged)
        return u"Uszkodzony plik: %1, wiersz %2."_s.arg(shown).arg(line) +
               (advice.isEmpty() ? QString() : u'\n' + advice);
    for (const Wording &wording : wordings) {
        if (wording.code == code)
            return wording.message.toString() + (wording.named ? shown : QString());
    }
    return u" Błąd nr: %1\n%2"_s.arg(QString::number(code), shown);
}

FileContent readFile(const QString &name)
{
    QFile file(existingName(name));
    if (!QFileInfo(file).isFile())
        return {{}, problemOf(file, name, FileNotFound)};
    if (!file.open(QIODevice::ReadOnly))
        return {{}, problemOf(file, name, DiskAccess)};
    QByteArray bytes = file.readAll();
    if (file.error() != QFileDevice::NoError)
        return {{}, {DiskAccess, name}};
    return {std::move(bytes), {}};
}

FileProblem writeFile(const QString &name, QByteArrayView bytes, FileReaders readers)
{
    const QString found = existingName(name);
    const QFileInfo old(QFileInfo(found).isSymLink() ? QFileInfo(found).symLinkTarget() : found);
    const QString target = old.filePath();
    if (old.exists() && !old.isFile())
        return {WriteFailed, target};
    if (old.exists() && !old.isWritable())
        return {WrongAttributes, target};

    removeUnfinished(old.path(), old.fileName());
    QFile file(temporaryName(target));
    if (!file.open(QIODevice::WriteOnly | QIODevice::NewOnly | QIODevice::Unbuffered))
        return problemOf(file, target, WriteFailed);
    if (readers == FileReaders::OwnerAlone)
        hideFromOthers(file.fileName());
    else if (old.exists())
        file.setPermissions(old.permissions());
    // From here on a lack of resources means a full disk, not too many open files.
    bool isWritten = file.write(bytes.data(), bytes.size()) == bytes.size() && flushToDisk(file);
    file.close();
    isWritten &= file.error() == QFileDevice::NoError;
    if (isWritten && moveIntoPlace(file.fileName(), target))
        return {};
    file.remove();
    return {WriteFailed, target};
}

void hideFromOthers(const QString &name)
{
    const QFile::Permissions others = QFile::ReadGroup | QFile::WriteGroup | QFile::ExeGroup |
                                      QFile::ReadOther | QFile::WriteOther | QFile::ExeOther;
    QFile::setPermissions(name, QFile::permissions(name) & ~others);
}

void removeUnfinished(const QString &folder, const QString &name)
{
    // Another program may be writing at this moment.
    const QDateTime latest = QDateTime::currentDateTime().addSecs(-60);
    for (const QFileInfo &file :
         QDir(folder).entryInfoList({temporaryNames}, QDir::Files | QDir::Hidden)) {
        const bool isMeant = name.isEmpty() || file.completeBaseName() == name;
        if (isMeant && file.lastModified() < latest)
            QFile::remove(file.filePath());
    }
}

QString existingName(const QString &name)
{
    const QFileInfo info(QDir::cleanPath(name));
    if (name.isEmpty() || info.exists() || info.isSymLink() || info.fileName().isEmpty())
        return name;
    const QString folder = existingName(info.path());
    const QStringList candidates =
        QDir(folder).entryList(QDir::AllEntries | QDir::Hidden | QDir::System, QDir::Name);
    for (const QString &candidate : candidates) {
        if (candidate.compare(info.fileName(), Qt::CaseInsensitive) == 0)
            return QDir(folder).filePath(candidate);
    }
    return QDir(folder).filePath(info.fileName());
}

bool CheckFileExists(const QString &name)
{
    return QFileInfo(existingName(name)).isFile();
}

qint64 FileByteSize(const QString &name)
{
    const QFileInfo info(existingName(name));
    return info.isFile() ? info.size() : -1;
}

qint64 FitIntDivisor(qint64 count)
{
    qint64 divisor = 1;
    while (count / divisor > std::numeric_limits<qint32>::max())
        divisor *= 10;
    return divisor;
}

QString ShortenPath(const QString &path, int length)
{
    if (path.size() <= length)
        return path;
    return path.left(2) + QDir::separator() + u"..."_s + path.right(qMax(0, length - 6));
}
