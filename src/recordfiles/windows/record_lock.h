// Reserves entries of a dictionary between programs that share its folder. A reservation is a small
// file beside the dictionary; it ends with the program that made it, whatever becomes of that.
#pragma once

#include "toolkit/document_lock.h"

#include <map>
#include <memory>

class QLockFile;

/// All that this program holds, whichever of its windows asked for it. There is one for the run.
class TSystem_Lock
{
public:
    TSystem_Lock();
    ~TSystem_Lock();
    Q_DISABLE_COPY_MOVE(TSystem_Lock)

    /// As _Lock_Top::LastError.
    int Reserve(const QString &name);
    /// False for a name that isn't held here.
    bool Release(const QString &name);

private:
    std::map<QString, std::unique_ptr<QLockFile>> held_;
};

class RecordLock : public _Lock_Top
{
public:
    /// The names of reservations begin with the path: that of the record file, and the position of
    /// the record there.
    RecordLock(TSystem_Lock &system, const QString &path)
        : system_(system)
        , path_(path)
    {
    }

    bool Reserve(const QString &text) override;
    void Release(const QString &text) override;

private:
    QString nameOf(const QString &text) const;

    TSystem_Lock &system_;
    QString path_;
};
