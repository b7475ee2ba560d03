#include "calculator/working_copy.h"

#include "core/calendar.h"
#include "core/polish_letters.h"
#include "core/text_sum.h"
#include "platform/data_location.h"
#include "platform/host_data.h"

#include <QDir>
#include <QFileInfo>
#include <QTemporaryDir>

#include <algorithm>
#include <utility>

using namespace Qt::StringLiterals;

/// All of the text is in the document's file, or the user gave it up. A copy without this line is
/// taken for unsaved work.
static const QByteArray savedMark = "{$ZAPISANY}\r\n"_ba;

/// Begins the line that says who left the copy. One without it is of an older version.
static const QByteArray userMark = "{$OSOBA:"_ba;

/// Windows may give the name as it was typed this time.
static QByteArray userLine()
{
    return userMark + UpperCaseLong(loginName()).toUtf8().toPercentEncoding() + "}\r\n";
}

static QString lockOf(const QString &file)
{
    return file + u".lock"_s;
}

static WorkingDocument documentOf(QByteArray copy)
{
    const KeptFile file = KeptFile::takeLine(copy);
    if (copy.startsWith(userMark))
        copy.remove(0, copy.indexOf('\n') + 1);
    const bool isSaved = copy.startsWith(savedMark);
    if (isSaved)
        copy.remove(0, savedMark.size());
    return {copy, file, !isSaved && !copy.isEmpty()};
}

static WorkingCopy::Kept readCopy(const QString &file)
{
    if (!CheckFileExists(file))
        return {};
    const auto [copy, problem] = KeptFile(file).read();
    return {documentOf(copy), problem};
}

static QByteArray copyOf(const WorkingDocument &document)
{
    return document.file.asLine() + userLine() + (document.isUnsaved ? QByteArray() : savedMark) +
           withSum(document.text);
}

/// An office may share the folder that it has chosen. In his own a user may have another name now.
static bool isAnothers(const QString &file)
{
    if (DataPlaces::ofThisUser().chosen.isEmpty())
        return false;
    QByteArray copy = readFile(file).bytes;
    KeptFile::takeLine(copy);
    return copy.startsWith(userMark) && !copy.startsWith(userLine());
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

WorkingCopy::WorkingCopy(const QString &folder, const QString &name)
    : path_(QDir(folder).filePath(name))
{
    const QDir desk(folder);
    const QStringList names = {name + u".txt"_s, name + u" (*).txt"_s};
    QStringList kept;
    for (const QString &file : desk.entryList(names, QDir::Files, QDir::Time))
        if (!isAnothers(desk.filePath(file)))
            kept += desk.filePath(file);
    std::ranges::stable_partition(
        kept, [](const QString &file) { return readCopy(file).document.isUnsaved; });
    if (std::ranges::any_of(kept, [this](const QString &file) { return take(file); }) || takeNew())
        return;
    const auto free = std::ranges::find_if_not(kept, isHeld);
    if (free != kept.end())
        file_ = *free; // the last document is at least seen
}

bool WorkingCopy::takeNew()
{
    constexpr int mostPrograms = 100; // only a folder that cannot be written to comes so far
    for (int number = 1, tried = 0; tried < mostPrograms; ++number) {
        const QString file = path_ + (number == 1 ? QString() : u" (%1)"_s.arg(number)) + u".txt"_s;
        if (QFileInfo::exists(file)) // that of any number of colleagues
            continue;
        if (take(file))
            return true;
        ++tried;
    }
    return false;
}

bool WorkingCopy::mayWrite()
{
    if (lock_ || (!file_.isEmpty() && take(file_) && readFile(file_).bytes == written_))
        return true;
    lock_.reset();
    return takeNew();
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
    return {writeFailed, file_.isEmpty() ? path_ + u".txt"_s : file_};
}

WorkingCopy::Kept WorkingCopy::read()
{
    if (!written_.isEmpty()) // known here, also while its disk is gone
        return {documentOf(written_)};
    Kept kept = readCopy(file_);
    isUnsaved_ = kept.document.isUnsaved;
    written_ = readFile(file_).bytes;
    return kept;
}

QString WorkingCopy::setAside(const Calendar &calendar)
{
    const QFileInfo copy(file_);
    const QString name = copy.completeBaseName() + calendar.now().toString(u"_yyyyMMdd_HHmmss"_s);
    const QString aside = copy.dir().filePath(name + u".txt"_s);
    isUnsaved_ = false;
    written_.clear();
    if (QFile::rename(file_, aside))
        return aside;
    lock_.reset(); // it stays there, and the next one has another name
    return std::exchange(file_, {});
}

void WorkingCopy::endWriting()
{
    if (writing_.valid() && writing_.get())
        written_.clear();
}

FileProblem WorkingCopy::keep(const WorkingDocument &document)
{
    endWriting();
    isUnsaved_ = document.isUnsaved;
    if (!mayWrite())
        return notWritten();
    const QByteArray copy = copyOf(document);
    const FileProblem problem = writeFile(file_, copy, FileReaders::OwnerAlone);
    written_ = problem ? QByteArray() : copy;
    return problem;
}

bool WorkingCopy::keepSoon(const WorkingDocument &document, const Told &told)
{
    if (writing_.valid() && writing_.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        return false;
    endWriting();
    isUnsaved_ = document.isUnsaved;
    const QByteArray copy = copyOf(document);
    if (copy == written_)
        return true;
    if (!mayWrite()) {
        told(notWritten());
        return true;
    }
    written_ = copy;
    writing_ = std::async(std::launch::async, [name = file_, copy, told] {
        const FileProblem problem = writeFile(name, copy, FileReaders::OwnerAlone);
        told(problem);
        return problem;
    });
    return true;
}
