// The window of a print job in tests: it prints into a PDF file and answers as it is told.
#pragma once

#include "print/print_ui.h"
#include "print/printed_pages.h"

#include <QPrinter>
#include <QTemporaryDir>

#include <limits>

class TestPrintUi : public PrintUi
{
public:
    // What the user does.
    bool cancels = false;
    std::optional<std::pair<int, int>> choosesPages;
    int stopsAfter = std::numeric_limits<int>::max(); ///< lines
    /// It leaves a broad edge blank; what it prints goes to the file all the same.
    bool isPrinter = false;

    // What he was shown.
    int dialogs = 0;
    int pauses = 0;
    QStringList problems;
    PrintTarget target;

    TestPrintUi() { target.pdfFile = folder_.filePath(QStringLiteral("out.pdf")); }

    QList<PrintedPage> pages() const { return printedPages(target.pdfFile); }
    QList<QStringList> pageLines() const
    {
        QList<QStringList> lines;
        for (const PrintedPage &page : pages())
            lines += page.lines();
        return lines;
    }

    std::unique_ptr<PrintOutput> open(PrintTarget &wanted, bool ask) override
    {
        dialogs += ask;
        if (ask && cancels)
            return {};
        if (ask && choosesPages) {
            wanted.range = PrintRange::PageNumbers;
            std::tie(wanted.fromPage, wanted.toPage) = *choosesPages;
        }
        wanted.pdfFile = target.pdfFile;
        target = wanted;
        if (isPrinter) {
            auto printer = std::make_unique<QPrinter>(QPrinter::HighResolution);
            printer->setOutputFileName(target.pdfFile);
            printer->setPageMargins(QMarginsF(3, 3, 3, 20), QPageLayout::Millimeter);
            return std::make_unique<PrintOutput>(std::move(printer));
        }
        return std::make_unique<PrintOutput>(wanted);
    }
    std::unique_ptr<PrintProgress> showProgress(const QString &, int) override
    {
        return std::make_unique<Progress>(stopsAfter);
    }
    void PrinterPausePrompt() override { ++pauses; }
    void report(const QString &problem) override { problems += problem; }
    void saved(const QString &) override {}

private:
    struct Progress : PrintProgress {
        explicit Progress(int stopsAfter)
            : left(stopsAfter)
        {
        }
        void addInfoLine(const QString &) override {}
        void addOperLine(const QString &) override {}
        void step() override { --left; }
        bool aborted() const override { return left <= 0; }
        int left;
    };

    QTemporaryDir folder_;
};
