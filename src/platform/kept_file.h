// A text file that the program reads now and replaces later: a document, a table, the user's data.
// It remembers what was read, so that nobody's work is overwritten unseen.
#pragma once

#include "platform/files.h"

#include <optional>

class KeptFile
{
public:
    explicit KeptFile(const QString &name = {})
        : name_(name)
    {
    }
    const QString &name() const { return name_; }
    /// This is its name, however it is written, also while it is gone.
    bool isCalled(const QString &name) const;

    /// The text in Windows-1250, even when an editor has saved it as UTF-8.
    FileContent read();
    /// The old file stays until the new one is complete.
    [[nodiscard]] FileProblem write(QByteArrayView text);

    /// What is wrong with the text, in the reader's words; empty again once it is written.
    QString warning;

    /// Why the user must be asked before the file is written.
    enum class Risk {
        None,
        SavedByOthers, ///< it is no longer what was read or written here
        Missing,       ///< what was read or written here is gone, perhaps with its disk
        Damaged        ///< it still holds what could not be read
    };
    Risk riskOfWriting() const;

    /// What is known of the file, as a line. A copy of the text that is kept elsewhere begins with
    /// it, so that the next run knows as much.
    QByteArray asLine() const;
    /// Takes that line off a text. The file has no name when there is none.
    static KeptFile takeLine(QByteArray &text);

private:
    QString name_;
    /// Of the content; empty when none could be read. None at all: nobody has tried.
    std::optional<QByteArray> stamp_;
};
