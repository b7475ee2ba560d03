// Which document a window edits, whether it is new, changed or reserved for this user, and the
// question before a changed one is left.
#pragma once

#include "toolkit/document_lock.h"

#include <memory>

class Prompter;

class _stan_Zestawu_Danych
{
public:
    enum State { New = 1, Opened = 2, Viewed = 4, ReservationRefused = 6 };

    /// What the user is about to do when asked whether to leave a changed document.
    enum Leaving { EndEditing = 1, EndWork = 2, StartNewDocument = 3, FetchDocument = 4 };

    /// The caption is that of the questions.
    _stan_Zestawu_Danych(Prompter &prompter, const QString &caption);
    ~_stan_Zestawu_Danych();
    Q_DISABLE_COPY_MOVE(_stan_Zestawu_Danych)

    /// Documents are reserved only with a lock.
    void AttachLock(std::unique_ptr<_Lock_Top> lock);

    /// No document: what a window begins with.
    void Reset();
    void NewDok(const QString &key);
    /// A document that cannot be reserved is opened for reading.
    void OpenDok(const QString &key, bool reserve);
    /// The document has been stored.
    void SetRegistered();
    void ReleaseDok();

    bool CanAdd() const { return editable_ && isNew_; }
    bool CanUpdate() const { return editable_ && !isNew_; }
    bool CanDelete() const { return editable_ && !isNew_; }

    /// True when the window may leave its document: none is open, it is unchanged, or the user
    /// agrees.
    bool ConfirmLeave(Leaving question);
    bool AskUnsaved(Leaving question);

    /// Why the document isn't reserved; empty when it is.
    QString GetLockInfo() const;

    State state() const { return state_; }
    const QString &key() const { return key_; }
    bool isNew() const { return isNew_; }
    bool isReserved() const { return reserved_; }
    bool isReadOnly() const { return !editable_; }

    /// Set by the window whenever something in it changes.
    bool modified = false;

private:
    Prompter &prompter_;
    QString caption_;
    std::unique_ptr<_Lock_Top> lock_;
    QString key_;
    State state_ = New;
    bool isNew_ = true;
    bool reserved_ = false;
    bool editable_ = true;
};
