// What a print job asks of the window it is started from: the printer, the progress, another sheet
// of paper, and to tell the user what failed. Windows give the one in windows/, tests their own.
#pragma once

#include "print/print_output.h"

class PrintProgress
{
public:
    virtual ~PrintProgress() = default;

    virtual void addInfoLine(const QString &text) = 0;
    virtual void addOperLine(const QString &text) = 0;
    virtual void step() = 0;
    /// The user wants the printout stopped.
    virtual bool aborted() const = 0;
};

class PrintUi
{
public:
    virtual ~PrintUi() = default;

    /// Opens the printer or the PDF file of a target. When asked, the user may change the target
    /// first; nothing is returned when he cancels.
    virtual std::unique_ptr<PrintOutput> open(PrintTarget &target, bool ask) = 0;
    virtual std::unique_ptr<PrintProgress> showProgress(const QString &jobName, int steps) = 0;
    /// Returns when the user has changed the paper.
    virtual void PrinterPausePrompt() = 0;
    virtual void report(const QString &problem) = 0;
    /// The printout is in that file now.
    virtual void saved(const QString &pdfFile) = 0;

    /// Ends a printout and tells what has become of it; true when all went well.
    bool finish(PrintOutput &output, const PrintTarget &target);
};
