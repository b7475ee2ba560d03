#include "calculator/recent_documents.h"

#include "core/line_reader.h"
#include "core/polish_letters.h"
#include "core/windows1250.h"
#include "platform/files.h"

#include <QDir>

RecentPaths::RecentPaths(const QString &file, int limit)
    : file_(file)
    , limit_(limit)
{
}

QStringList RecentPaths::paths() const
{
    QStringList paths;
    const QByteArray text = readFile(file_).bytes;
    for (LineReader lines(text); !lines.atEnd();) {
        QString path = Windows1250::toText(lines.next());
        if (path.startsWith(u'&')) // menus used to put it there
            path.remove(0, 1);
        if (!path.isEmpty())
            paths += QDir::fromNativeSeparators(path);
    }
    return paths;
}

void RecentPaths::remember(const QString &path)
{
    QStringList all = paths();
    all.removeIf([&](const QString &known) { return EqualNoCase(known, path); });
    all.prepend(path);
    if (limit_ != 0 && all.size() > limit_)
        all.resize(limit_);
    write(all);
}

void RecentPaths::clear()
{
    write({});
}

void RecentPaths::write(const QStringList &paths) const
{
    QByteArray text;
    for (const QString &path : paths) {
        if (const auto line = Windows1250::fromText(QDir::toNativeSeparators(path)))
            text += *line + "\r\n";
    }
    writeFile(file_, text);
}
