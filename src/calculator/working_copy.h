// The document that a window showed when it was closed, kept in the desk folder for the next start.
#pragma once

#include "platform/files.h"

#include <QLockFile>

#include <memory>

class TRegistryVELT;

class WorkingCopy
{
public:
    /// The name has no ending: "DeskDok". Programs that run beside each other have a copy each; one
    /// that starts takes the last that is free, unsaved documents first.
    WorkingCopy(const QString &folder, const QString &name, TRegistryVELT &settings);

    const QString &file() const { return file_; }
    QByteArray text() const { return readFile(file_).bytes; }
    /// The document has changes that are in no other file.
    bool isUnsaved() const;
    [[nodiscard]] FileProblem keep(QByteArrayView text, bool isUnsaved);

private:
    bool take(const QString &file);

    TRegistryVELT &settings_;
    QString file_;
    std::unique_ptr<QLockFile> lock_;
};
