// Reserves documents of a shared data file, so that two people don't change one at the same time.
// The store that keeps the file derives its own.
#pragma once

#include <QString>

class _Lock_Top
{
public:
    static constexpr int heldByAnother = 21;

    virtual ~_Lock_Top() = default;

    /// True when the text (a document's key after "/") is now reserved for this user.
    virtual bool Reserve(const QString &text) = 0;
    virtual void Release(const QString &text) = 0;

    /// What the last reservation came to, to be told to the user: empty after a success, else a
    /// text after its mark, "w" for a warning or "e" for an error.
    QString LockInfo(const QString &key) const;

    /// 0 after a success.
    int LastError = 0;
};
