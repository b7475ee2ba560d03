// What a print job asks of the window it is started from: the printer dialog, the progress window
// and the messages of printing. The printer itself is opened here too.
#pragma once

#include "print/print_ui.h"
#include "toolkit/window_services.h"

#include <functional>

class QWidget;

class WindowPrintUi : public PrintUi
{
public:
    WindowPrintUi(const WindowServices &services, QWidget *owner);

    std::unique_ptr<PrintOutput> open(PrintTarget &target, bool ask) override;
    std::unique_ptr<PrintProgress> showProgress(const QString &jobName, int steps) override;
    void PrinterPausePrompt() override;
    void report(const QString &problem) override;
    void saved(const QString &pdfFile) override;

    /// In place of a box.
    std::function<void(const QString &pdfFile)> OnSaved;

private:
    QString lastPrinter() const;

    WindowServices services_;
    QWidget *owner_;
    bool isFileProposed_ = false; ///< in the printer dialog, where its name is easily overlooked
};

PrinterList installedPrinters();

/// Asks for the PDF file of a printout, beginning where the last one was saved; empty when the user
/// cancels.
QString choosePdfFile(const WindowServices &services, QWidget *owner, const QString &title,
                      const QString &documentName);

/// Where a file dialog can begin for printouts and texts: a folder that exists.
QString documentsFolder();
