// The document that a window shows, kept in the desk folder for the next start: when it is closed,
// and after changes, in case there is no time to close it.
#pragma once

#include "platform/kept_file.h"

#include <QLockFile>

#include <functional>
#include <future>
#include <memory>

class Calendar;
class TRegistryVELT;

class WorkingCopy
{
public:
    /// The name has no ending: "DeskDok". Programs that run beside each other have a copy each; one
    /// that starts takes the last that is free, unsaved documents first.
    WorkingCopy(const QString &folder, const QString &name, TRegistryVELT &settings);

    struct Kept {
        FileContent content; ///< empty when there is none
        KeptFile file;       ///< of the document; without a name when it was never saved
    };
    Kept read() const;
    /// Out of the way of the next copy, because it cannot be shown. Returns its name there.
    QString setAside(const Calendar &calendar);
    /// The document has changes that are in no other file.
    bool isUnsaved() const;
    [[nodiscard]] FileProblem keep(const QByteArray &text, const KeptFile &file, bool isUnsaved);
    /// What became of the copy, told in another thread.
    using Told = std::function<void(const FileProblem &)>;
    /// Doesn't wait for the disk. False while it is still busy with the copy before.
    [[nodiscard]] bool keepSoon(const QByteArray &text, const KeptFile &file, bool isUnsaved,
                                const Told &told);
    /// Or given up by the user: its changes don't come back.
    void isSaved() { setUnsaved(false); }

private:
    bool take(const QString &file);
    /// A folder that could not be written to gave no lock; others may have the copy now.
    bool mayWrite() { return lock_ || take(file_); }
    FileProblem notWritten() const;
    void setUnsaved(bool isUnsaved);

    TRegistryVELT &settings_;
    QString file_;
    std::unique_ptr<QLockFile> lock_;
    std::future<void> writing_; ///< waits for its end when it goes
};
