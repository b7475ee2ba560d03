#include "calculator/working_copy.h"

#include "core/calendar.h"
#include "core/polish_letters.h"
#include "platform/data_location.h"
#include "platform/host_data.h"

#include <QDir>
#include <QFileInfo>

#include <algorithm>
#include <utility>

using namespace Qt::StringLiterals;

// Lines "{$...}" stand before the document and say what must be known of it.

/// All of it is in a file of its own. A copy without this line is taken for unsaved work.
static const QByteArray savedMark = "{$ZAPISANY"_ba;
static const QByteArray leftOutMark = "{$BRAK:"_ba;
/// Who left the copy. One without this line is of an older version.
static const QByteArray userMark = "{$OSOBA:"_ba;

static QByteArray markLine(const QByteArray &mark, const QString &text = {})
{
    return mark + text.toUtf8().toPercentEncoding() + "}\r\n";
}

/// Windows may give the name as it was typed this time.
static QByteArray userLine()
{
    return markLine(userMark, UpperCaseLong(loginName()));
}

static WorkingCopy::Kept readCopy(const QString &file)
{
    if (!CheckFileExists(file))
        return {};
    auto [text, problem] = readFile(file);
    const KeptFile ownFile = KeptFile::takeLine(text);
    bool isSaved = false;
    QString leftOut;
    while (text.startsWith("{$")) {
        const QByteArray line = text.first(text.indexOf('\n') + 1);
        if (line.isEmpty()) // cut off
            return {{}, problem};
        isSaved |= line.startsWith(savedMark);
        if (line.startsWith(leftOutMark))
            leftOut = QString::fromUtf8(QByteArray::fromPercentEncoding(
                line.sliced(leftOutMark.size()).trimmed().chopped(1)));
        text.remove(0, line.size());
    }
    return {{text, !isSaved && !text.isEmpty(), leftOut, ownFile}, problem};
}

static QByteArray copyOf(const WorkingDocument &document)
{
    QByteArray copy = document.file.asLine() + userLine();
    if (!document.isUnsaved)
        copy += markLine(savedMark);
    if (!document.leftOut.isEmpty())
        copy += markLine(leftOutMark, document.leftOut);
    return copy + document.text;
}

/// An office may share the folder that it has chosen. In his own a user may have another name now.
static bool isAnothers(const QString &file)
{
    if (DataPlaces::ofThisUser().chosen.isEmpty())
        return false;
    const QByteArray copy = readFile(file).bytes;
    return copy.contains(userMark) && !copy.contains(userLine());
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
    if (std::ranges::none_of(kept, [this](const QString &file) { return take(file); }))
        takeNew();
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

bool WorkingCopy::take(const QString &file)
{
    if (QFileInfo::exists(file) && !QFileInfo(file).isReadable()) // another user's
        return false;
    auto lock = std::make_unique<QLockFile>(file + u".lock"_s);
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

WorkingCopy::Kept WorkingCopy::read() const
{
    return readCopy(file_);
}

QString WorkingCopy::setAside(const Calendar &calendar)
{
    const QFileInfo copy(file_);
    const QString name = copy.completeBaseName() + calendar.now().toString(u"_yyyyMMdd_HHmmss"_s);
    const QString aside = copy.dir().filePath(name + u".txt"_s);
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
    FileProblem problem;
    endWriting();
    (void)keepSoon(document, [&problem](const FileProblem &found) { problem = found; });
    endWriting();
    return problem;
}

bool WorkingCopy::keepSoon(const WorkingDocument &document, const Told &told)
{
    if (writing_.valid() && writing_.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        return false;
    endWriting();
    const QByteArray copy = copyOf(document);
    if (copy == written_)
        return true;
    if (!lock_ && !takeNew()) {
        constexpr int writeFailed = 19;
        told({writeFailed, path_ + u".txt"_s});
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
