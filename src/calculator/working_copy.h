// The document that a window shows, kept in the desk folder until the window shows it again: when
// it is closed, and after changes, in case there is no time to close it. One file holds all that
// belongs to it.
#pragma once

#include "platform/kept_file.h"

#include <QLockFile>

#include <functional>
#include <future>
#include <memory>

class Calendar;

struct WorkingDocument {
    QByteArray text = {};
    KeptFile file = KeptFile(); ///< without a name when it was never saved
    bool isUnsaved = false;     ///< it has changes that are in no other file
};

class WorkingCopy
{
public:
    /// The name has no ending: "DeskDok". Programs that run beside each other have a copy each; one
    /// that starts takes the last of its user that is free, unsaved documents first.
    WorkingCopy(const QString &folder, const QString &name);

    struct Kept {
        WorkingDocument document; ///< without a text when there is none
        FileProblem problem = {};
    };
    Kept read();
    /// Out of the way of the next copy, because it cannot be shown. Returns its name there.
    QString setAside(const Calendar &calendar);
    /// That of the document that was read or kept last.
    bool isUnsaved() const { return isUnsaved_; }
    [[nodiscard]] FileProblem keep(const WorkingDocument &document);
    /// What became of the copy, told in another thread.
    using Told = std::function<void(const FileProblem &)>;
    /// Doesn't wait for the disk. False while it is still busy with the copy before. What is kept
    /// already isn't written again.
    [[nodiscard]] bool keepSoon(const WorkingDocument &document, const Told &told);

private:
    bool take(const QString &file);
    bool takeNew();
    /// A folder that could not be written to gave no lock. Others may have used the copy since.
    bool mayWrite();
    FileProblem notWritten() const;
    void endWriting();

    const QString path_; ///< with neither number nor ending
    QString file_;       ///< empty while there is none
    std::unique_ptr<QLockFile> lock_;
    bool isUnsaved_ = false;
    QByteArray written_;               ///< what the file holds; empty when that isn't known
    std::future<FileProblem> writing_; ///< waits for its end when it goes
};
