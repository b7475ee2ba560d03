// A line "{$INS name}" in a text stands for the lines of that file. When a text is loaded they are
// put below it; when it is saved, what was changed in them goes back to the file and the line stays
// alone. The viewer keeps one IncludedFiles, which remembers what was read: nothing else is ever
// written back.
#pragma once

#include <QMultiHash>
#include <QStringList>

#include <functional>
#include <optional>

/// The file's name in an include line; nothing for any other line.
std::optional<QString> IsIncludeLine(QStringView line);
/// The line below the last one of an included file.
bool IsIncludeEnd(QStringView line);

class IncludedFiles
{
public:
    /// Asked before a file is touched that doesn't lie in the text's folder: even a look for it
    /// might log in at a stranger's server.
    using Permission = std::function<bool(const QString &file)>;

    QStringList ExpandIncludes(const QString &folder, const QStringList &lines,
                               const Permission &mayRead);

    struct ChangedFile {
        QString path;
        QStringList lines;
        bool isUtf8;
        bool wasReadHere; ///< else it is another file than the one that the lines come from
    };
    struct Collapsed {
        QStringList lines;
        QList<ChangedFile> files; ///< to be written before the text
    };
    /// The folder is the one that the text is saved to.
    Collapsed CollapseIncludes(const QString &folder, const QStringList &lines) const;

private:
    struct FileRead {
        QString path;
        QStringList lines;
        bool isUtf8;
    };
    /// What may still be put into a text. Files that name each other several times would fill the
    /// memory.
    struct Room {
        int files = 1000;
        qint64 bytes = 20 << 20;
    };
    struct Expansion {
        QString folder;
        const Permission &mayRead;
        Room &room;
        QStringList within; ///< the files that are being expanded
    };

    QStringList expand(const Expansion &expansion, const QStringList &lines);
    QStringList include(Expansion expansion, const QString &name);
    void addChangedFile(const QString &path, const QString &name, const QStringList &lines,
                        QList<ChangedFile> &files) const;

    QMultiHash<QString, FileRead> read_; ///< by the name in the include line
};
