// Text files as people exchange them, read into lines and written from them: in Windows-1250, or in
// UTF-8 when the file was so.
#pragma once

#include <QStringList>

struct TextFile {
    QStringList lines = {};
    bool isUtf8 = false;
    QString problem = {}; ///< why it could not be read, in words for the user
};

/// Tabs come as blanks, since reports are laid out in columns.
TextFile readTextFile(const QString &name);
QString withoutTabs(QString line);

/// Returns what went wrong, in words for the user; the old file is then as it was.
QString writeTextFile(const QString &name, const QStringList &lines, bool asUtf8 = false);
