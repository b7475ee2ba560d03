#include "calculator/working_copy.h"

#include "core/calendar.h"
#include "core/text_sum.h"
#include "platform/settings.h"

#include <QDir>
#include <QFileInfo>
#include <QTemporaryDir>

#include <algorithm>

using namespace Qt::StringLiterals;

static const QString unsavedDocuments = u"VELTYRT\\Niezapisane dokumenty"_s;

static QString lockOf(const QString &file)
{
    return file + u".lock"_s;
}

static bool isUnsavedIn(const TRegistryVELT &settings, const QString &file)
{
    return settings.readSwitch(unsavedDocuments, QFileInfo(file).fileName(), false);
}

/// Asked where no lock can be made: a copy of the lock tells, too, whether its holder runs.
static bool isHeld(const QString &file)
{
    const QTemporaryDir folder;
    const QString copy = folder.filePath(u"lock"_s);
    QLockFile lock(copy);
    lock.setStaleLockTime(0);
    if (!QFileInfo::exists(lockOf(file)))
        return false;
    const bool isCopied = QFile::copy(lockOf(file), copy) &&
                          QFile::setPermissions(copy, QFile::ReadOwner | QFile::WriteOwner);
    return !isCopied || !lock.tryLock(0);
}

WorkingCopy::WorkingCopy(const QString &folder, const QString &name, TRegistryVELT &settings)
    : settings_(settings)
{
    const QDir desk(folder);
    const QString first = name + u".txt"_s;
    const QString further = name + u" (%1).txt"_s;

    QStringList kept = desk.entryList({first, further.arg(u"*")}, QDir::Files, QDir::Time);
    std::ranges::stable_partition(kept,
                                  [&](const QString &file) { return isUnsavedIn(settings, file); });
    if (std::ranges::any_of(kept, [&](const QString &file) { return take(desk.filePath(file)); }))
        return;

    constexpr int mostPrograms = 100; // only a folder that cannot be written to comes so far
    file_ = desk.filePath(first);
    for (int number = 2; !take(file_) && number <= mostPrograms; ++number)
        file_ = desk.filePath(further.arg(number));
    const auto free = std::ranges::find_if_not(
        kept, [&](const QString &file) { return isHeld(desk.filePath(file)); });
    if (!lock_ && free != kept.end())
        file_ = desk.filePath(*free); // the last document is at least seen
}

bool WorkingCopy::take(const QString &file)
{
    if (QFileInfo::exists(file) && !QFileInfo(file).isReadable()) // another user's
        return false;
    auto lock = std::make_unique<QLockFile>(lockOf(file));
    lock->setStaleLockTime(0); // a program may run for days
    // Windows ends programs without letting them tidy up, and gives their numbers to others. A lock
    // with our own number then looks as if it were held, and so does one of a machine that had
    // another name, or shares the user's folder, and any on a full disk. The system removes no lock
    // that really is.
    if (!lock->tryLock(0) && !(lock->removeStaleLockFile() && lock->tryLock(0)))
        return false;
    lock_ = std::move(lock);
    file_ = file;
    return true;
}

FileProblem WorkingCopy::notWritten() const
{
    constexpr int writeFailed = 19;
    return {writeFailed, file_};
}

WorkingCopy::Kept WorkingCopy::read() const
{
    Kept kept;
    if (CheckFileExists(file_))
        kept.content = KeptFile(file_).read();
    kept.file = KeptFile::takeLine(kept.content.bytes);
    return kept;
}

QString WorkingCopy::setAside(const Calendar &calendar)
{
    const QFileInfo copy(file_);
    const QString name = copy.completeBaseName() + calendar.now().toString(u"_yyyyMMdd_HHmmss"_s);
    const QString aside = copy.dir().filePath(name + u".txt"_s);
    return QFile::rename(file_, aside) ? aside : file_;
}

bool WorkingCopy::isUnsaved() const
{
    return isUnsavedIn(settings_, file_);
}

void WorkingCopy::setUnsaved(bool isUnsaved)
{
    if (isUnsaved != this->isUnsaved())
        settings_.writeSwitch(unsavedDocuments, QFileInfo(file_).fileName(), isUnsaved);
}

/// Text and file are written at once: the text of one document must never be saved in the file of
/// another.
static QByteArray copyOf(const QByteArray &text, const KeptFile &file)
{
    return file.asLine() + withSum(text);
}

FileProblem WorkingCopy::keep(const QByteArray &text, const KeptFile &file, bool isUnsaved)
{
    if (writing_.valid())
        writing_.wait();
    if (!mayWrite())
        return notWritten();
    const FileProblem problem = writeFile(file_, copyOf(text, file), FileReaders::OwnerAlone);
    if (!problem)
        setUnsaved(isUnsaved);
    return problem;
}

bool WorkingCopy::keepSoon(const QByteArray &text, const KeptFile &file, bool isUnsaved,
                           const Told &told)
{
    if (writing_.valid() && writing_.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        return false;
    if (!mayWrite()) {
        told(notWritten());
        return true;
    }
    writing_ = std::async(std::launch::async, [name = file_, text, file, told] {
        told(writeFile(name, copyOf(text, file), FileReaders::OwnerAlone));
    });
    setUnsaved(isUnsaved);
    return true;
}
