#include "platform/disk.h"

#include <QFileInfo>

#include <filesystem>
#include <thread>

#ifdef Q_OS_WIN
#include <qt_windows.h>
#else
#include <cerrno>
#include <fcntl.h>
#include <unistd.h>
#endif

#ifdef Q_OS_WIN
bool flushToDisk(QFile &file)
{
    // A handle of our own: Qt would never give back the one that QFile::handle() makes here.
    const HANDLE handle =
        CreateFileW(reinterpret_cast<const wchar_t *>(QFileInfo(file).absoluteFilePath().utf16()),
                    GENERIC_WRITE, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE, nullptr,
                    OPEN_EXISTING, FILE_ATTRIBUTE_NORMAL, nullptr);
    if (handle == INVALID_HANDLE_VALUE)
        return false;
    const bool isOnDisk = FlushFileBuffers(handle);
    CloseHandle(handle);
    return isOnDisk;
}

static void flushFolder(const QString &) {} // the system does it

/// By a virus scanner, which looks at what was just written, or by somebody who reads the old file.
static bool isHeldForAMoment(const std::error_code &error)
{
    return error.value() == ERROR_SHARING_VIOLATION || error.value() == ERROR_ACCESS_DENIED;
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

static bool isHeldForAMoment(const std::error_code &)
{
    return false; // nobody can hold a file here
}
#endif

bool moveIntoPlace(const QString &file, const QString &place)
{
    const std::filesystem::path from = QFileInfo(file).filesystemFilePath();
    const std::filesystem::path to = QFileInfo(place).filesystemFilePath();
    std::error_code error;
    std::filesystem::rename(from, to, error);
    for (int tries = 0; tries < 20 && isHeldForAMoment(error); ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        std::filesystem::rename(from, to, error);
    }
    if (!error)
        flushFolder(QFileInfo(place).path());
    return !error;
}
