// Reads the documents of a folder while its window is in use. Many are read at once, since on a
// network drive nearly all the time is waiting; and only those that have changed are read again.
#pragma once

#include "folders/document_list.h"

#include <QHash>
#include <QObject>
#include <QThreadPool>
#include <QTimer>

#include <atomic>
#include <memory>

class FolderReader : public QObject
{
    Q_OBJECT

public:
    /// Documents are described in other threads.
    FolderReader(const QString &extension, const DescribeDocument &describe,
                 QObject *parent = nullptr);
    /// Waits for the documents that are just being read.
    ~FolderReader() override;

    /// Begins anew, also with the same folder, whose documents stay until they have been read.
    void read(const QString &folder);

    bool isReading() const { return isReading_; }
    /// The folder could be read.
    bool isThere() const { return isThere_; }
    /// As far as they are known, in the order of their names.
    std::vector<ListedDocument> documents() const;

Q_SIGNALS:
    /// There are more documents, or the last has been read.
    void changed();

private:
    struct Entry {
        QString file;
        qint64 size = 0;
        QDateTime changed = {};
        std::optional<ListedDocument> document = {}; ///< none of another calculator's
        bool isKnown = false;                        ///< from this time or the last
        bool isNew = true;
    };

    void found(const std::optional<QStringList> &files);
    Entry read(const Entry &before) const;
    void take(size_t place, const Entry &entry);

    const QString extension_;
    const DescribeDocument describe_;
    QThreadPool pool_;
    std::shared_ptr<std::atomic<bool>> isGivenUp_; ///< of the folder that is being read
    QString folder_;
    std::vector<Entry> entries_;
    size_t left_ = 0;
    bool isReading_ = false;
    bool isThere_ = true;
    QTimer changes_; ///< one signal for what comes in a tenth of a second
};
