// Files, read and written whole. What goes wrong is returned with the words that the user is told;
// showing them is the caller's part.
#pragma once

#include <QByteArray>
#include <QString>

/// The number of an I/O error and the file it happened to; no error is 0.
struct FileProblem {
    int code = 0;
    QString name;

    explicit operator bool() const { return code != 0; }
    /// "Nie znaleziono pliku: ..."
    QString message() const;
};

struct FileContent {
    QByteArray bytes;
    FileProblem problem;
};

/// The name is looked up without regard to case where the exact one is not there.
FileContent readFile(const QString &name);

/// Written to a temporary file, checked, then moved into place: the old file stays until the new one
/// is complete.
FileProblem writeFile(const QString &name, QByteArrayView bytes);
