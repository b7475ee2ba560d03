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
        UpperCaseLong(QStringList{name(), type, heading, debtor, town, problem}.join(u'\n'));
    return std::ranges::all_of(
        words, [&](const QString &word) { return all.contains(UpperCaseLong(word)); });
}

QStringList documentFiles(const QString &folder, const QString &extension)
{
    QStringList files;
    for (const QFileInfo &file : QDir(folder).entryInfoList(QDir::Files, QDir::NoSort)) {
        if (file.suffix().compare(extension, Qt::CaseInsensitive) == 0)
            files += file.filePath();
    }
    std::ranges::sort(files, [](const QString &a, const QString &b) {
        return Polish::compareNoCase(QStringView(a), QStringView(b)) < 0;
    });
    return files;
}

QString stateOf(const QStringList &files)
{
    QString state;
    for (const QString &name : files) {
        const QFileInfo file(name);
        state +=
            u"%1 %2 %3\n"_s.arg(name).arg(file.size()).arg(file.lastModified().toMSecsSinceEpoch());
    }
    return state;
}

DocumentList listDocuments(const QStringList &files, const DescribeDocument &describe,
                           const FolderProgress &progress)
{
    DocumentList list;
    for (qsizetype i = 0; i < files.size(); ++i) {
        if (progress && !progress(int(i), int(files.size()))) {
            list.isWhole = false;
            break;
        }
        std::optional<ListedDocument> document = describe(files[i]);
        if (!document)
            continue;
        document->file = files[i];
        document->problem.replace(files[i], QFileInfo(files[i]).fileName());
        document->changed = QFileInfo(files[i]).lastModified();
        list.documents.push_back(*std::move(document));
    }
    return list;
}
