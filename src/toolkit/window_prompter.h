// The Prompter of the running program: it asks on the screen.
#pragma once

#include "toolkit/prompter.h"

#include <QFileDialog>
#include <QHash>

class WindowPrompter : public Prompter
{
public:
    Answer ask(QWidget *owner, const Question &question) override;
    QString fileToOpen(QWidget *owner, const FileChoice &choice) override;
    QString newFile(QWidget *owner, const FileChoice &choice) override;
    QString folder(QWidget *owner, const FileChoice &choice) override;
    bool choosePrinter(QWidget *owner, QPrinter &printer) override;

private:
    QString chosenFile(QWidget *owner, const FileChoice &choice, QFileDialog::AcceptMode mode,
                       QFileDialog::FileMode files);

    QHash<QString, QString> lastFolders_; ///< by the endings of the files that were chosen there
};
