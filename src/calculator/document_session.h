// The document that a calculator's window has open: which file it is, whether it is changed, and
// all that happens between window and disk. Every window has a session of its own, which knows the
// document only as the text of its file.
#pragma once

#include "calculator/calculator_document.h"
#include "calculator/calculator_parts.h"
#include "calculator/recent_documents.h"
#include "calculator/working_copy.h"
#include "platform/kept_file.h"
#include "toolkit/document_state.h"

#include <QTimer>

struct FileChoice;

/// What tells the documents of one calculator from those of the others.
struct DocumentKind {
    QString extension = {}; ///< "vyc"
    QString mark = {};      ///< "NP": in the names of its own files, "DeskDokNP.txt"
    QString newName = QStringLiteral("...nowy"); ///< of a document without a file
    QString notSaved = QStringLiteral("Dokument nie został zapisany w pliku dyskowym.");
    /// Of the dialogs in which files are chosen.
    QString openingTitle = QStringLiteral("VELT-YRT Pobieranie dokumentu z załącznikami");
    QString savingTitle = QStringLiteral("VELT-YRT Zapis dokumentu w postaci pliku tekstowego");
    /// The question before a changed document is closed; %1 is its name.
    QString closing = QStringLiteral("Dokument: %1 po aktualizacji nie został zapisany");
    /// How long a document that has a file stays: until its window closes, or the program ends.
    enum class Leaves { WithWindow, WithProgram } leaves = Leaves::WithWindow;
};

class DocumentSession : public QObject
{
    Q_OBJECT

public:
    /// Problems and successes are told on the status line. The window owns the dialogs.
    DocumentSession(const DocumentKind &kind, CalculatorDocument &document,
                    const CalculatorParts &parts, QWidget *window);
    ~DocumentSession() override;

    /// The file's name in capitals, without its ending.
    const QString &name() const { return StanDok_.key(); }
    /// Empty for a new document, also for that of the last run.
    QString currentFile() const { return StanDok_.isNew() ? QString() : file_.name(); }
    /// How the window names its document: "...nowy", or "Zarejestrowany: KOWALSKI.vyc".
    QString title() const;

    // --- Commands. False when the user wants to keep what is open, or when something went wrong,
    // which has been told then.

    bool newDocument();
    /// Lets the user choose the file.
    bool open();
    bool open(const QString &file);
    /// A document without a file gets one as saveAs gives it. So may one with another heading than
    /// its file has: the next customer may have been typed over the last, so the user is asked.
    bool save();
    bool saveAs();
    /// Writes a copy. The document and its file stay the current ones.
    bool saveWithoutPersonalData();

    // --- From run to run

    /// Called when the window is complete: it shows what the last run has left, as a new document.
    /// From now on the present one is kept for the next start, a few seconds after each change
    /// and whenever it is saved.
    void restore();
    /// Called when the window closes. What has no file stays in it. False when the user wants to
    /// stay because of changes.
    bool close();
    /// Called at the end of the program. False when changes could not be kept, which has been told.
    bool keep();
    /// The same without a word: the system ends the user's session and waits for no answer.
    void keepAtSessionEnd();

    // --- Folders

    const QString &homeFolder() const { return homeFolder_; }
    /// Where file dialogs begin.
    const QString &currentFolder() const { return currentFolder_; }
    /// False, with a warning, when there is no such folder.
    bool chooseFolder(const QString &folder);
    void goHome();

    RecentPaths recentDocuments;
    RecentPaths recentFolders;

Q_SIGNALS:
    /// Another document is shown, or a new one.
    void documentShown();
    /// The document has another name or file, or was saved.
    void stateChanged();

private:
    bool isBlank();
    bool isUnsaved();
    bool mayLeave(_stan_Zestawu_Danych::Leaving question);
    WorkingDocument toKeep(const QByteArray &text) const;
    void keepCopy();
    void copyWritten(const FileProblem &problem);
    void showNew();
    void belongsTo(const KeptFile &file);
    bool show(const QString &file);
    CalculatorDocument::Showing load(const FileContent &file, const QString &name);
    void useFolder(const QString &folder);

    FileChoice fileChoice(const QString &title, const QString &name = {});
    bool isOfFile() const;
    bool mayReplaceHeading();
    FileChoice ownPlace();
    FileChoice newPlace();
    bool saveInChosen(const FileChoice &place);
    bool saveIn(KeptFile file);
    // Nothing, or false, when it failed, which has been told then.
    std::optional<QByteArray> textFor(WriteFor purpose);
    bool write(KeptFile &file, WriteFor purpose);

    const DocumentKind kind_;
    CalculatorDocument &document_;
    const CalculatorParts parts_;
    QWidget *window_;

    _stan_Zestawu_Danych StanDok_;
    /// Without a name for a document that was never saved. That of the last run is shown as a new
    /// one, and still belongs to its file.
    KeptFile file_;
    QString headingInFile_;
    QString homeFolder_;
    QString currentFolder_;
    bool isFolderChosen_ = false;            ///< by the user, in this run
    std::optional<WorkingCopy> workingCopy_; ///< none where nothing is restored
    QTimer *copyIsDue_;
    bool copyFails_ = false; ///< and the user knows
};
