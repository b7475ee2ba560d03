// The PDF document that an entry of a dictionary can have: attached from a file, looked at, saved
// to one again. It is kept in the dictionary's own record file, under the position of the entry.
#pragma once

#include "recordfiles/data_gateway.h"
#include "toolkit/window_services.h"

#include <QTemporaryDir>

class QWidget;

class PdfStore
{
public:
    struct Entry {
        qint64 position = 0; ///< of its record
        QString name = {};   ///< as the gateway gives it
    };

    /// Documents are written to the folder to be looked at, and stay there while it does.
    PdfStore(const _TTransG &gateway, const WindowServices &services,
             const QTemporaryDir &viewFolder);

    bool Exists(const Entry &entry) const;

    // These ask for the file; false when the user cancels or it fails, and nothing has changed.
    bool Attach(QWidget *owner, const Entry &entry);
    bool Replace(QWidget *owner, const Entry &entry);
    bool SaveToDisk(QWidget *owner, const Entry &entry);

    bool Remove(QWidget *owner, const Entry &entry);
    void View(QWidget *owner, const Entry &entry);
    /// Moves the document to the archive, a folder beside the dictionary. It is removed only when
    /// the copy there is complete. True also without a document.
    bool Archive(const Entry &entry);

    const QString &lastFile() const { return lastFile_; } ///< that was chosen or written

private:
    RecordStore &store() const { return gateway_.Table.file()->store; }
    QString placeOf(const Entry &entry) const;
    bool giveEachItsOwn(const QString &name);
    bool put(const Entry &entry, const QByteArray &document);
    bool takeAway(const Entry &entry);
    QByteArray chooseDocument(QWidget *owner, const QString &title);
    bool kept(bool isDone) const;

    const _TTransG &gateway_;
    const WindowServices services_;
    const QTemporaryDir &viewFolder_;
    QString folder_; ///< in which the dialogs open
    QString lastFile_;
};
