// Where a printout goes and which of its pages: a value that belongs to one print job. Text jobs
// and drawn documents share it.
#pragma once

#include <QDir>
#include <QPageLayout>
#include <QString>
#include <QStringList>

enum class PrintRange { AllPages, Selection, PageNumbers };

struct PrintTarget {
    QString printer = {}; ///< by the system's name for it; empty for the default one
    QString pdfFile = {}; ///< written instead of printing
    QPageSize paper = QPageSize(QPageSize::A4);
    QPageLayout::Orientation orientation = QPageLayout::Portrait;
    QString documentName = {};

    PrintRange range = PrintRange::AllPages;
    int fromPage = 1;
    int toPage = 10000;

    bool includesPage(int page) const
    {
        return range != PrintRange::PageNumbers || (fromPage <= page && page <= toPage);
    }
};

/// A document's name as that of a file: "Nota NODS/12" becomes "Nota NODS_12.pdf".
QString suggestedFileName(const QString &documentName, const QString &extension);
/// The same, or with a number, so that no file in the folder has it: "Nota NODS_12 (2).pdf".
QString freeFileName(const QDir &folder, const QString &documentName, const QString &extension);

/// The printers of this machine.
struct PrinterList {
    QStringList names = {};
    QString defaultName = {};
};

/// Takes a printer by its name, in any case. No name means the default printer, and so does an
/// unknown one, which is answered with false.
bool SelectPrinterByName(PrintTarget &target, const QString &name, const PrinterList &printers);
/// "brak zainstalowanych drukarek" when there is none.
QString GetDefaultPrinterName(const PrinterList &printers);
