// The PDF document that an entry of a dictionary can have: attached from a file, looked at, saved
// to one again. It is kept in the dictionary's own record file.
#pragma once

#include "recordfiles/open_files.h"
#include "toolkit/window_services.h"

#include <QTemporaryDir>

class QWidget;

class PdfStore
{
public:
    /// Documents are written to the folder to be looked at, and stay there while it does.
    PdfStore(const std::shared_ptr<RecordFile> &file, const WindowServices &services,
             const QTemporaryDir &viewFolder);

    bool Exists(const QString &key) const { return store().hasAttachment(key.toUpper()); }

    // These ask for the file; false when the user cancels or it fails, and nothing has changed.
    bool Attach(QWidget *owner, const QString &key);
    bool Replace(QWidget *owner, const QString &key);
    bool SaveToDisk(QWidget *owner, const QString &key);

    bool Remove(QWidget *owner, const QString &key);
    void View(QWidget *owner, const QString &key);
    /// Moves the document to the archive, a folder beside the dictionary. It is removed only when
    /// the copy there is complete. True also without a document.
    bool Archive(const QString &key);

    const QString &lastFile() const { return lastFile_; } ///< that was chosen or written

private:
    RecordStore &store() const { return file_->store; }
    QByteArray chooseDocument(QWidget *owner, const QString &title);
    bool kept(bool isDone) const;

    std::shared_ptr<RecordFile> file_;
    const WindowServices services_;
    const QTemporaryDir &viewFolder_;
    QString folder_; ///< in which the dialogs open
    QString lastFile_;
};
