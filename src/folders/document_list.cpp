#include "folders/document_list.h"

#include "core/polish_letters.h"

#include <QDir>
#include <QFileInfo>

#include <algorithm>
#include <atomic>
#include <thread>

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
    // On a network drive nearly all the time is waiting, which many can do at once.
    constexpr int readerCount = 16;
    const int count = int(files.size());
    std::vector<std::optional<ListedDocument>> found(count);
    std::atomic<int> next = 0;
    std::atomic<int> done = 0;
    std::atomic<bool> isEnded = false;
    const auto read = [&] {
        for (int i; !isEnded && (i = next++) < count; done.notify_one()) {
            std::optional<ListedDocument> document = describe(files[i]);
            if (document) {
                const QFileInfo file(files[i]);
                document->file = files[i];
                document->problem.replace(files[i], file.fileName());
                document->changed = file.lastModified();
                document->size = file.size();
            }
            found[i] = std::move(document);
            ++done;
        }
    };
    DocumentList list;
    {
        std::vector<std::jthread> readers;
        for (int i = 0; i < std::min(readerCount, count); ++i)
            readers.emplace_back(read);
        for (int told = 0; told < count && !isEnded; ++told) {
            for (int now = done; now <= told; now = done)
                done.wait(now);
            if (progress && !progress(told, count))
                isEnded = true;
        }
    }
    list.isWhole = !isEnded;
    for (std::optional<ListedDocument> &document : found) {
        if (document)
            list.documents.push_back(*std::move(document));
    }
    return list;
}
