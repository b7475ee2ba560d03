#include "print/windows/print_dialog.h"

#include "platform/settings.h"
#include "toolkit/progress_window.h"
#include "toolkit/prompter.h"

#include <QDir>
#include <QFileInfo>
#include <QPrinter>
#include <QPrinterInfo>
#include <QStandardPaths>

using namespace Qt::StringLiterals;

namespace
{

const QString settingsKey = u"VELTYRT\\Wydruki"_s;
const QString printerValue = u"Drukarka"_s;
const QString folderValue = u"FolderPDF"_s;

QString pdfFolder(const WindowServices &services)
{
    const QString last = services.settings.ReadStrValue(settingsKey, folderValue).value_or(u""_s);
    return !last.isEmpty() && QDir(last).exists() ? last : documentsFolder();
}

class ProgressWindow : public PrintProgress
{
public:
    ProgressWindow(const WindowServices &services, QWidget *owner, const QString &jobName,
                   int steps)
        : window_(owner, services.prompter, services.calendar, u"Drukarka"_s, jobName)
    {
        window_.SetMax(steps);
        window_.show();
    }
    ~ProgressWindow() override { window_.Fill(); }

    void addInfoLine(const QString &text) override { window_.AddInfoLine(text); }
    void addOperLine(const QString &text) override { window_.AddOperLine(text); }
    void step() override { window_.Step(); }
    bool aborted() const override { return window_.aborted(); }

private:
    TWinTop window_;
};

std::unique_ptr<QPrinter> printerOf(const PrintTarget &target)
{
    auto printer = std::make_unique<QPrinter>(QPrinter::HighResolution);
    if (!target.printer.isEmpty())
        printer->setPrinterName(target.printer);
    printer->setResolution(PrintOutput::dpi);
    printer->setPageSize(target.paper);
    printer->setPageOrientation(target.orientation);
    printer->setDocName(target.documentName);
    printer->setFromTo(target.fromPage, target.toPage);
    printer->setPrintRange(target.range == PrintRange::Selection ? QPrinter::Selection
                                                                 : QPrinter::AllPages);
    return printer;
}

PrintRange rangeOf(const QPrinter &printer)
{
    switch (printer.printRange()) {
    case QPrinter::Selection: return PrintRange::Selection;
    case QPrinter::PageRange: return PrintRange::PageNumbers;
    default: return PrintRange::AllPages;
    }
}

void readChoices(const QPrinter &printer, PrintTarget &target)
{
    target.printer = printer.printerName();
    if (printer.outputFormat() == QPrinter::PdfFormat)
        target.pdfFile = printer.outputFileName();
    target.paper = printer.pageLayout().pageSize();
    target.orientation = printer.pageLayout().orientation();
    target.range = rangeOf(printer);
    target.fromPage = printer.fromPage();
    target.toPage = printer.toPage();
}

} // namespace

WindowPrintUi::WindowPrintUi(const WindowServices &services, QWidget *owner)
    : services_(services)
    , owner_(owner)
{
}

std::unique_ptr<PrintOutput> WindowPrintUi::open(PrintTarget &target, bool ask)
{
    if (!target.pdfFile.isEmpty())
        return std::make_unique<PrintOutput>(target);

    const PrinterList printers = installedPrinters();
    if (target.printer.isEmpty())
        SelectPrinterByName(target, lastPrinter(), printers);
    auto printer = printerOf(target);
    if (ask) {
        if (printers.names.isEmpty()) // the dialog then offers a file
            printer->setOutputFileName(
                QDir(pdfFolder(services_))
                    .filePath(suggestedFileName(target.documentName, u"pdf"_s)));
        if (!services_.prompter.choosePrinter(owner_, *printer))
            return {};
        readChoices(*printer, target);
        isFileProposed_ = !target.pdfFile.isEmpty();
        if (isFileProposed_)
            return std::make_unique<PrintOutput>(target);
        // Whoever takes the system's own wants to follow it when it changes.
        const bool isUsual = target.printer == printers.defaultName;
        services_.settings.WriteStrValue(settingsKey, printerValue,
                                         isUsual ? QString() : target.printer);
    } else if (printers.names.isEmpty()) {
        report(GetDefaultPrinterName(printers));
        return {};
    }
    QPageLayout page = printer->pageLayout();
    page.setMargins(page.minimumMargins());
    printer->setPageLayout(page);
    return std::make_unique<PrintOutput>(std::move(printer));
}

/// The one that the user chose the last time; empty: the system's default.
QString WindowPrintUi::lastPrinter() const
{
    return services_.settings.ReadStrValue(settingsKey, printerValue).value_or(QString());
}

std::unique_ptr<PrintProgress> WindowPrintUi::showProgress(const QString &jobName, int steps)
{
    return std::make_unique<ProgressWindow>(services_, owner_, jobName, steps);
}

void WindowPrintUi::PrinterPausePrompt()
{
    services_.prompter.MessQuestAskNumbered(
        u"Należy zmienić stronę w drukarce i nacisnąć przycisk \"Dalej\""_s,
        u"Uwaga drukarka - przerwa w drukowaniu !"_s, u"Dalej"_s, 1, MessageIcon::Warning, true,
        30);
}

void WindowPrintUi::report(const QString &problem)
{
    services_.prompter.MsgBoxError(problem, {}, u"Drukarka"_s);
}

void WindowPrintUi::saved(const QString &pdfFile)
{
    if (OnSaved)
        OnSaved(pdfFile);
    else if (isFileProposed_)
        services_.prompter.MessQuestAskOwned(
            owner_, u"Zapisano plik:\n\n"_s + QDir::toNativeSeparators(pdfFile), u"Drukarka"_s,
            u"Dalej"_s, 1, MessageIcon::Information);
}

PrinterList installedPrinters()
{
    return {QPrinterInfo::availablePrinterNames(), QPrinterInfo::defaultPrinterName()};
}

QString choosePdfFile(const WindowServices &services, QWidget *owner, const QString &title,
                      const QString &documentName)
{
    const QString file =
        services.prompter.fileToSave(owner, {.title = title,
                                             .folder = pdfFolder(services),
                                             .name = suggestedFileName(documentName, u"pdf"_s),
                                             .filters = {u"Dokument PDF (*.pdf)"_s},
                                             .extension = u"pdf"_s});
    if (!file.isEmpty())
        services.settings.WriteStrValue(settingsKey, folderValue, QFileInfo(file).path());
    return file;
}

QString documentsFolder()
{
    const QString documents = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
    return QDir(documents).exists() ? documents : QDir::homePath();
}
