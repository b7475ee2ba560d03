#include "folders/folder_reader.h"

#include <QDir>
#include <QFileInfo>

#include <utility>

using namespace Qt::StringLiterals;

FolderReader::FolderReader(const QString &extension, const DescribeDocument &describe,
                           QObject *parent)
    : QObject(parent)
    , extension_(extension)
    , describe_(describe)
{
    pool_.setMaxThreadCount(16);
    changes_.setSingleShot(true);
    changes_.setInterval(100);
    connect(&changes_, &QTimer::timeout, this, &FolderReader::changed);
}

FolderReader::~FolderReader()
{
    if (isGivenUp_)
        *isGivenUp_ = true;
    pool_.waitForDone();
}

void FolderReader::read(const QString &folder)
{
    if (isGivenUp_)
        *isGivenUp_ = true;
    isGivenUp_ = std::make_shared<std::atomic<bool>>(false);
    isReading_ = true;
    pool_.start([this, folder, isGivenUp = isGivenUp_] {
        const auto files = documentFiles(folder, extension_);
        QMetaObject::invokeMethod(this, [this, files, isGivenUp] {
            if (!*isGivenUp)
                found(files);
        });
    });
    const QString path = QDir::cleanPath(folder);
    if (std::exchange(folder_, path) == path)
        return;
    entries_.clear(); // nobody opens a document of the folder that he has left
    isThere_ = true;
    Q_EMIT changed();
}

void FolderReader::found(const std::optional<QStringList> &files)
{
    QHash<QString, Entry> before;
    for (const Entry &entry : entries_)
        before.insert(entry.file, entry);
    entries_.clear();
    isThere_ = files.has_value();
    for (const QString &file : files.value_or(QStringList())) {
        Entry &entry = entries_.emplace_back(before.value(file, {file}));
        entry.isNew = !entry.isKnown;
    }
    left_ = entries_.size();
    isReading_ = left_ > 0;
    for (size_t i = 0; i < entries_.size(); ++i) {
        pool_.start([this, i, entry = entries_[i], isGivenUp = isGivenUp_] {
            if (*isGivenUp)
                return;
            QMetaObject::invokeMethod(this, [this, i, now = read(entry), isGivenUp] {
                if (!*isGivenUp)
                    take(i, now);
            });
        });
    }
    if (!isReading_)
        Q_EMIT changed();
}

/// Damaged documents are read again: a drive may have failed for a moment.
FolderReader::Entry FolderReader::read(const Entry &before) const
{
    const QFileInfo file(before.file);
    Entry entry = before;
    entry.size = file.size();
    entry.changed = file.lastModified();
    const bool isDamaged = before.document && !before.document->isReadable;
    if (before.isKnown && !isDamaged && before.size == entry.size &&
        before.changed == entry.changed)
        return entry;
    entry.isKnown = true;
    entry.document = describe_(entry.file);
    if (entry.document) {
        entry.document->file = entry.file;
        entry.document->changed = entry.changed;
        entry.document->problem.replace(entry.file, file.fileName());
    }
    return entry;
}

void FolderReader::take(size_t place, const Entry &entry)
{
    entries_[place] = entry;
    isReading_ = --left_ > 0;
    if (!isReading_) {
        changes_.stop();
        Q_EMIT changed();
    } else if (!changes_.isActive()) {
        changes_.start();
    }
}

/// A new one waits for those before it, so that a list grows at its end.
std::vector<ListedDocument> FolderReader::documents() const
{
    std::vector<ListedDocument> documents;
    bool isGap = false;
    for (const Entry &entry : entries_) {
        isGap = isGap || !entry.isKnown;
        if (entry.document && !(isGap && entry.isNew))
            documents.push_back(*entry.document);
    }
    return documents;
}
