// The Prompter of the running program: it asks on the screen.
#pragma once

#include "toolkit/prompter.h"

class WindowPrompter : public Prompter
{
public:
    Answer ask(QWidget *owner, const Question &question) override;
    QString fileToOpen(QWidget *owner, const FileChoice &choice) override;
    QString newFile(QWidget *owner, const FileChoice &choice) override;
    QString folder(QWidget *owner, const FileChoice &choice) override;
    bool choosePrinter(QWidget *owner, QPrinter &printer) override;
};
