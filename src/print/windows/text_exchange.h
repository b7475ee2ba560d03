// Brings text files into the viewer's text and saves it as one, together with the files that it
// includes. The user chooses the files and is told what fails.
#pragma once

#include "print/include_lines.h"

class Prompter;
class QWidget;

class TextExchange
{
public:
    TextExchange(Prompter &prompter, QWidget *window);

    /// Nothing when the user cancels or the file cannot be read.
    std::optional<QStringList> import();

    struct Saved {
        QString file;
        QStringList lines; ///< as they stand in the file
    };
    /// The file is proposed with the document's name.
    std::optional<Saved> save(const QStringList &lines, const QString &documentName);

private:
    bool writeIncludedFiles(const QList<IncludedFiles::ChangedFile> &files);
    bool write(const QString &name, const QStringList &lines, bool asUtf8);
    void showProblem(const QString &problem);

    Prompter &prompter_;
    QWidget *window_;
    IncludedFiles included_;
};
