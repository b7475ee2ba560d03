/*
 * Expands include lines into blocks of file lines and collapses such blocks again, both by
 * recursion. On the way in, expand() and include() call each other and keep the lines of each file
 * they put in, as read, in read_. On the way out, CollapseIncludes() cuts the blocks out, inner
 * ones first, and compares them with read_, so it has to run on the object that did the expanding.
 * The wording of the end lines ties both together: it shows where a block stops and whether its
 * file was read.
 */
#include "print/include_lines.h"

#include "platform/files.h"
#include "print/text_file.h"

#include <QDir>

#include <algorithm>

using namespace Qt::StringLiterals;

static constexpr int deepestInclude = 8;

// CollapseIncludes() compares a block's last line with exactly this text before it gives the block
// back to its file.
static QString endOfFile(const QString &name)
{
    return u"{$INS_END- Koniec pliku: %1 }"_s.arg(name);
}

static bool isEndOf(const QString &line, const QString &name)
{
    const QString text = line.trimmed();
    // The second form is that of the messages in include(). Each of them must end in the name and
    // " ! }", or its block would have no end.
    return IsIncludeEnd(text) &&
           (text.endsWith(u": %1 }"_s.arg(name)) || text.endsWith(u": %1 ! }"_s.arg(name)));
}

/// Where the block of an include line ends; -1 for a line that was never expanded. A file that
/// names itself has a block of the same name within.
static qsizetype endOfBlock(const QStringList &lines, qsizetype from, const QString &name)
{
    // Each further include line of the name needs an end line of its own first. With one such
    // block inside, the first end line lowers the count from 1 to 0 and the second is the one
    // returned.
    int inner = 0;
    for (qsizetype i = from; i < lines.size(); ++i) {
        if (IsIncludeLine(lines[i]) == name)
            ++inner;
        else if (isEndOf(lines[i], name) && inner-- == 0)
            return i;
    }
    return -1;
}

static QString pathOf(const QString &folder, QString name)
{
    // Cleaned of ".." by text alone, without a look at the disk, so that different spellings of a
    // path compare equal in the check for files that include themselves.
    return QDir::cleanPath(QDir(folder).absoluteFilePath(name.replace(u'\\', u'/')));
}

static bool isOutside(const QString &folder, const QString &path)
{
    const QString relative = QDir(folder).relativeFilePath(path);
    // For a path on another Windows drive, relativeFilePath() gives back an absolute one. Files in
    // subfolders count as inside.
    return relative.startsWith(u"../"_s) || QDir::isAbsolutePath(relative);
}

std::optional<QString> IsIncludeLine(QStringView line)
{
    constexpr QStringView start = u"{$INS ";
    const QStringView text = line.trimmed();
    // The line must start with the mark, without an indent; blanks after the brace do no harm. The
    // blank within the mark keeps "{$INS_END" lines out.
    if (!line.startsWith(start, Qt::CaseInsensitive) || !text.endsWith(u'}'))
        return {};
    return text.sliced(start.size()).chopped(1).trimmed().toString();
}

bool IsIncludeEnd(QStringView line)
{
    return line.startsWith(u"{$INS_END", Qt::CaseInsensitive) && line.trimmed().endsWith(u'}');
}

QStringList IncludedFiles::ExpandIncludes(const QString &folder, const QStringList &lines,
                                          const Permission &mayRead)
{
    // New for each text, while read_ goes on growing from one text to the next.
    Room room;
    return expand({folder, mayRead, room, {}}, lines);
}

QStringList IncludedFiles::expand(const Expansion &expansion, const QStringList &lines)
{
    QStringList expanded;
    for (const QString &line : lines) {
        expanded += line;
        if (const auto name = IsIncludeLine(line))
            expanded += include(expansion, *name);
    }
    return expanded;
}

/// The lines of a file and the one that ends them, or one that says why they are missing.
QStringList IncludedFiles::include(Expansion expansion, const QString &name)
{
    const QString path = pathOf(expansion.folder, name);
    // The list holds only the files around this line, so a file may stand twice in a text side by
    // side, but not within itself.
    if (expansion.within.contains(path) || expansion.within.size() == deepestInclude)
        return {u"{$INS_END- plik wczytywałby się bez końca: %1 ! }"_s.arg(name)};
    const QStringList tooMuch{
        u"{$INS_END- za dużo wstawianych plików, pominięto: %1 ! }"_s.arg(name)};
    Room &room = expansion.room;
    if (room.files == 0)
        return tooMuch;
    // Files that are then refused or not found count, too.
    --room.files;
    // Has to stay before FileByteSize(), the first call that touches the file. Names within
    // included files also start from the folder of the text, not from that of the file.
    if (isOutside(expansion.folder, path) && !expansion.mayRead(path))
        return {u"{$INS_END- nie wczytano pliku: %1 ! }"_s.arg(name)};
    const qint64 size = FileByteSize(path);
    if (size < 0)
        return {u"{$INS_END- nie znaleziono pliku: %1 ! }"_s.arg(name)};
    if (size > room.bytes)
        return tooMuch;
    room.bytes -= size;

    const TextFile file = readTextFile(path);
    // A file that has such an end line itself would seem to end there, and lose the rest when
    // saved.
    const bool endsEarly = std::any_of(file.lines.begin(), file.lines.end(), IsIncludeEnd);
    if (!file.problem.isEmpty() || endsEarly)
        return {u"{$INS_END- wystąpił błąd podczas wczytywania pliku: %1 ! }"_s.arg(name)};
    // Kept before the expansion, with include lines still alone: that is the form in which a
    // collapsed block is compared.
    read_.insert(name, {path, file.lines, file.isUtf8});
    expansion.within += path;
    return expand(expansion, file.lines) << endOfFile(name);
}

IncludedFiles::Collapsed IncludedFiles::CollapseIncludes(const QString &folder,
                                                         const QStringList &lines) const
{
    Collapsed collapsed;
    for (qsizetype i = 0; i < lines.size(); ++i) {
        collapsed.lines += lines[i];
        const auto name = IsIncludeLine(lines[i]);
        const qsizetype end = name ? endOfBlock(lines, i + 1, *name) : -1;
        // Without an end line, what follows is ordinary text and stays.
        if (end < 0)
            continue;
        // Inner blocks are collapsed first, so a change in an inner file doesn't make the outer
        // one look changed.
        const Collapsed block = CollapseIncludes(folder, lines.mid(i + 1, end - i - 1));
        collapsed.files += block.files;
        if (lines[end].trimmed() == endOfFile(*name) && read_.contains(*name))
            addChangedFile(pathOf(folder, *name), *name, block.lines, collapsed.files);
        else
            collapsed.lines += block.lines; // typed where no file could be read
        i = end;
    }
    return collapsed;
}

/// Unless the lines are as they were read.
void IncludedFiles::addChangedFile(const QString &path, const QString &name,
                                   const QStringList &lines, QList<ChangedFile> &files) const
{
    const QList<FileRead> sources = read_.values(name); // several when texts of several folders
    const auto isUnchanged = [&](const FileRead &file) {
        // The path counts as well: when a text is saved to another folder, the files it includes
        // are listed for that folder even with the same lines.
        return file.path == path && file.lines == lines;
    };
    if (std::any_of(sources.begin(), sources.end(), isUnchanged))
        return;
    const bool isOnlySource = std::all_of(sources.begin(), sources.end(),
                                          [&](const FileRead &file) { return file.path == path; });
    // If a file stands in the text twice and both blocks were changed, the second entry is marked
    // as not read here.
    const bool isWritten = std::any_of(files.begin(), files.end(),
                                       [&](const ChangedFile &file) { return file.path == path; });
    // There is at least one source, as the caller has checked that read_ contains the name.
    files += {path, lines, sources.first().isUtf8, isOnlySource && !isWritten};
}
