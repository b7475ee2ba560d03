#include "platform/disk.h"

#include <QDir>
#include <QFileInfo>

#ifdef Q_OS_WIN
#include <qt_windows.h>
#else
#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <unistd.h>
#endif

using namespace Qt::StringLiterals;

#ifdef Q_OS_WIN
/// With the mark that allows paths of any length, as Qt names files.
static std::wstring systemName(const QString &file)
{
    const QString path =
        QDir::toNativeSeparators(QDir::cleanPath(QFileInfo(file).absoluteFilePath()));
    const bool isOnServer = path.startsWith(uR"(\\)"_s);
    return (isOnServer ? uR"(\\?\UNC)"_s + path.mid(1) : uR"(\\?\)"_s + path).toStdWString();
}

bool flushToDisk(QFile &file)
{
    // A handle of our own: Qt would never give back the one that QFile::handle() makes here.
    const HANDLE handle = CreateFileW(systemName(file.fileName()).c_str(), GENERIC_WRITE,
                                      FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE,
                                      nullptr, OPEN_EXISTING, FILE_ATTRIBUTE_NORMAL, nullptr);
    if (handle == INVALID_HANDLE_VALUE)
        return false;
    const bool isOnDisk = FlushFileBuffers(handle);
    CloseHandle(handle);
    return isOnDisk;
}

bool moveIntoPlace(const QString &file, const QString &place)
{
    const std::wstring from = systemName(file);
    const std::wstring to = systemName(place);
    const auto move = [&] {
        return MoveFileExW(from.c_str(), to.c_str(),
                           MOVEFILE_REPLACE_EXISTING | MOVEFILE_WRITE_THROUGH) != 0;
    };
    bool isMoved = move();
    // A virus scanner looks at what was just written, or somebody reads the old file.
    constexpr int mostTries = 20;
    for (int tries = 0; !isMoved && tries < mostTries; ++tries) {
        const DWORD error = GetLastError();
        if (error != ERROR_SHARING_VIOLATION && error != ERROR_ACCESS_DENIED)
            break;
        Sleep(50);
        isMoved = move();
    }
    return isMoved;
}
#else
bool flushToDisk(QFile &file)
{
    // Some file systems cannot be asked.
    return fsync(file.handle()) == 0 || errno == EINVAL || errno == ENOTSUP || errno == ENOSYS;
}

/// Else the file could be back under its old name after a power cut. It is whole all the same, so a
/// folder that cannot be flushed is no failure.
static void flushFolder(const QString &folder)
{
    const int handle = open(QFile::encodeName(folder).constData(), O_RDONLY | O_DIRECTORY);
    if (handle < 0)
        return;
    fsync(handle);
    close(handle);
}

bool moveIntoPlace(const QString &file, const QString &place)
{
    if (std::rename(QFile::encodeName(file).constData(), QFile::encodeName(place).constData()) != 0)
        return false;
    flushFolder(QFileInfo(place).path());
    return true;
}
#endif
