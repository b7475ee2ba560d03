#include "toolkit/window_prompter.h"

#include "toolkit/look.h"
#include "toolkit/question_box.h"

#include <QApplication>
#include <QDir>
#include <QFileInfo>
#include <QPrintDialog>
#include <QPrinter>

using namespace Qt::StringLiterals;

/// A box without an owner stands over the window in which the user works.
static QWidget *ownerOr(QWidget *owner)
{
    return owner ? owner : QApplication::activeWindow();
}

/// That folder, or the nearest above it that is there: a network drive may have gone.
static QString folderThere(const QString &folder)
{
    QString there = folder;
    while (!there.isEmpty() && !QFileInfo(there).isDir()) {
        const QString above = QFileInfo(there).path();
        there = above == there ? QString() : above;
    }
    return there.isEmpty() ? QDir::homePath() : there;
}

QString WindowPrompter::chosenFile(QWidget *owner, const FileChoice &choice,
                                   QFileDialog::AcceptMode mode, QFileDialog::FileMode files)
{
    QString &last = lastFolders_[choice.extension];
    QFileDialog dialog(ownerOr(owner), choice.title,
                       folderThere(choice.folder.isEmpty() ? last : choice.folder));
    dialog.setAcceptMode(mode);
    dialog.setFileMode(files);
    dialog.setNameFilters(choice.filters);
    dialog.setDefaultSuffix(choice.extension);
    dialog.setOption(QFileDialog::ShowDirsOnly, files == QFileDialog::Directory);
    // The dialog would ask about the name as it was typed.
    dialog.setOption(QFileDialog::DontConfirmOverwrite);
    dialog.selectFile(choice.name);
    dialog.setMaximumSize(Look::onScreen(dialog, dialog.maximumSize()));
    if (dialog.exec() != QDialog::Accepted)
        return {};
    const QString chosen = dialog.selectedFiles().value(0);
    last = QFileInfo(chosen).path();
    return chosen;
}

Answer WindowPrompter::ask(QWidget *owner, const Question &question)
{
    return TMessQuest(ownerOr(owner), question, *this).Run();
}

QString WindowPrompter::fileToOpen(QWidget *owner, const FileChoice &choice)
{
    return chosenFile(owner, choice, QFileDialog::AcceptOpen, QFileDialog::ExistingFile);
}

QString WindowPrompter::newFile(QWidget *owner, const FileChoice &choice)
{
    return chosenFile(owner, choice, QFileDialog::AcceptSave, QFileDialog::AnyFile);
}

QString WindowPrompter::folder(QWidget *owner, const FileChoice &choice)
{
    return chosenFile(owner, choice, QFileDialog::AcceptOpen, QFileDialog::Directory);
}

bool WindowPrompter::choosePrinter(QWidget *owner, QPrinter &printer)
{
#ifdef Q_OS_WIN
    // The dialog of Windows knows printers alone, and doesn't open where there is none.
    if (printer.outputFormat() == QPrinter::PdfFormat) {
        const QFileInfo proposed(printer.outputFileName());
        const QString file = fileToSave(owner, {u"Drukowanie do pliku"_s,
                                                proposed.path(),
                                                proposed.fileName(),
                                                {u"Pliki PDF (*.pdf)"_s},
                                                u"pdf"_s});
        if (!file.isEmpty())
            printer.setOutputFileName(file);
        return !file.isEmpty();
    }
#endif
    QPrintDialog dialog(&printer, ownerOr(owner));
    dialog.setOption(QPrintDialog::PrintSelection, printer.printRange() == QPrinter::Selection);
    if (dialog.exec() != QDialog::Accepted)
        return false;
    if (printer.outputFormat() != QPrinter::PdfFormat)
        return true;
    const QString typed = printer.outputFileName();
    const QString file = completeName(typed, {.extension = u"pdf"_s});
    printer.setOutputFileName(file);
    // The dialog has asked about the name as it was typed.
    return file == typed || mayWrite(file, dialog.windowTitle());
}
