// The document that a window shows, kept in the desk folder for the next start: at the end of the
// program, and whenever it was changed or saved, in case there is no time to end it.
#pragma once

#include "platform/kept_file.h"

#include <QLockFile>

#include <functional>
#include <future>
#include <memory>

class Calendar;

struct WorkingDocument {
    QByteArray text = {};
    bool isUnsaved = false; ///< it has changes that are in no other file
    QString leftOut = {};   ///< what the user must know of it, since the text lacks it
    /// Where it belongs. Without a name when that isn't known.
    KeptFile file = KeptFile();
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
    Kept read() const;
    /// Out of the way of the next copy, because it is damaged. Returns its name there.
    QString setAside(const Calendar &calendar);
    [[nodiscard]] FileProblem keep(const WorkingDocument &document);
    /// What became of the copy, told in another thread.
    using Told = std::function<void(const FileProblem &)>;
    /// Doesn't wait for the disk. False while it is still busy with the copy before. What is kept
    /// already isn't written again.
    [[nodiscard]] bool keepSoon(const WorkingDocument &document, const Told &told);

private:
    bool take(const QString &file);
    bool takeNew();
    void endWriting();

    const QString path_; ///< with neither number nor ending
    QString file_;       ///< empty while there is none
    std::unique_ptr<QLockFile> lock_;
    QByteArray written_;               ///< what the file holds; empty when that isn't known
    std::future<FileProblem> writing_; ///< waits for its end when it goes
};
