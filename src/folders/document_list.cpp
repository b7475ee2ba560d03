#include "folders/document_list.h"

#include "core/polish_letters.h"

#include <QDir>
#include <QFileInfo>

#include <algorithm>

using namespace Qt::StringLiterals;

QString ListedDocument::name() const
{
    return QFileInfo(file).completeBaseName();
}

bool ListedDocument::matches(const QStringList &words) const
{
    const QString all =
        LatinCapitals(QStringList{name(), type, heading, debtor, town, problem}.join(u'\n'));
    return std::ranges::all_of(
        words, [&](const QString &word) { return all.contains(LatinCapitals(word)); });
}

std::optional<QStringList> documentFiles(const QString &folder, const QString &extension)
{
    const QDir there(folder);
    if (!there.exists() || !there.isReadable()) // Windows says that of any folder
        return {};
    QStringList files;
    for (const QString &name : there.entryList(QDir::Files, QDir::NoSort)) {
        if (QFileInfo(name).suffix().compare(extension, Qt::CaseInsensitive) == 0)
            files += there.filePath(name);
    }
    std::ranges::sort(files, [](const QString &a, const QString &b) {
        return Polish::compareNoCase(QStringView(a), QStringView(b)) < 0;
    });
    return files;
}
