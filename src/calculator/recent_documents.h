// The documents and folders that were used last. Each list is a text file in the desk folder, a
// path a line, newest first. It is read whenever it is asked for and written at once, so programs
// that run beside each other share it.
#pragma once

#include <QStringList>

class RecentPaths
{
public:
    /// Without a limit it keeps all paths.
    explicit RecentPaths(const QString &file, int limit = 0);

    /// Empty when there is no list, or none that can be read.
    QStringList paths() const;
    /// Puts the path first. A list that cannot be written stays as it is.
    void remember(const QString &path);
    void clear();

private:
    void write(const QStringList &paths) const;

    QString file_;
    int limit_;
};
