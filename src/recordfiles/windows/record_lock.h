// Reserves entries of a dictionary between programs that share its folder. A reservation is a small
// file beside the dictionary; it ends with the program that made it, whatever becomes of that.
#pragma once

#include "calculator/document_lock.h"

#include <map>
#include <memory>

class QLockFile;

class RecordLock : public _Lock_Top
{
public:
    /// Beside that file, whose name it begins with.
    explicit RecordLock(const QString &path);
    ~RecordLock() override;

    bool Reserve(const QString &text) override;
    void Release(const QString &text) override;

private:
    QString path_;
    std::map<QString, std::unique_ptr<QLockFile>> held_;
};
