// The window in which every report is read before it is printed: it finds, copies, edits, imports,
// saves and prints. The show routines in report_display.h open it.
#pragma once

#include "print/text_job.h"
#include "print/windows/print_dialog.h"
#include "print/windows/text_exchange.h"

#include <QDialog>

#include <functional>

class FindBar;
class ReportEdit;
class QAction;
class QLabel;
class QMenu;
class QToolBar;

/// What the user wants printed of a document that is shown as text.
struct DocPrintRequest {
    const QStringList &lines; ///< with their markup, and as the user has changed them
    PrintUi &ui;              ///< of the viewer's window
    _OZE &job;                ///< not open yet; its target is the PDF file, if that is wanted
    bool edited;              ///< the user has changed the text
    bool isSelection;         ///< he has selected a part of it
    QString documentName;
    bool toPdf;
};
/// True when it has opened the viewer's job: the viewer then prints the lines. Else it has printed
/// the document in a layout of its own, or nothing.
using DocPrintProc = std::function<bool(const DocPrintRequest &)>;

/// Where a window shall stand and how large it shall be; what is left open it decides itself.
struct WindowPlace {
    std::optional<int> left = {};
    std::optional<int> top = {};
    std::optional<int> width = {};
    std::optional<int> height = {};
};

class TFvlt_ed2 : public QDialog
{
    Q_OBJECT

public:
    TFvlt_ed2(const WindowServices &services, QWidget *owner);

    void setLines(const QStringList &lines, const QString &caption);
    /// Blanks before each printed line.
    void setLeftMargin(int characters) { leftMargin_ = characters; }
    void allowEditing(bool allowed) { TMIEdit_->setVisible(allowed); }
    /// A button with print options; without a menu there is none.
    void SetOptionsMenu(const QString &caption, QMenu *menu);
    void SetDocPrintProc(DocPrintProc proc) { docPrintProc_ = std::move(proc); }
    /// Proposed for files, and given to the printer; without one the caption.
    void setFileName(const QString &name) { fileName_ = name; }
    /// Stands in the line of messages while there is no other.
    void setRemark(const QString &text);

    /// As wide and as high as the text, in the middle of the screen.
    void AutoSize();
    void SetBoundsRequest(const WindowPlace &place);

    void keepAtSessionEnd();

public Q_SLOTS:
    /// Asks before a changed text is lost that is neither in a file nor whole on paper.
    void done(int result) override;

protected:
    void keyPressEvent(QKeyEvent *event) override;

private Q_SLOTS:
    /// False when the text is in no file.
    bool TMIZapiszClick();
    void TMIImportClick();
    void TMIEditClick();
    void TMIChangeFontNameClick();
    void TMIChangeFontSizeClick();
    void TMIFindClick();
    void FindDialog1Find(bool up);

private:
    bool isUnsaved() const;
    /// What a command prints: the document that the text stands for, or the text as it is shown.
    enum class Form { Document, Text };
    enum class To { Printer, Pdf };

    template <typename Slot>
    QAction *addCommand(const QString &name, const QString &text, const QKeySequence &keys,
                        Slot slot, const QString &icon = {});
    QMenu *makeTextMenu();
    QToolBar *makeToolBar();
    QLayout *makeStatusBar();

    void closeFindBar();
    void showPosition();
    void UpdateMode();
    void changeFont(const QString &family, int points);
    void tell(const QString &text, const QString &hint = {});
    void showSaved(const QString &file);

    QString documentName() const;
    void print(Form form, To to);

    WindowServices services_;
    WindowPrintUi printUi_;
    TextExchange exchange_;
    DocPrintProc docPrintProc_;
    QString fileName_;
    QString remark_;
    int leftMargin_ = 0;
    QStringList kept_; ///< the text as it came, or was last saved or printed
    int width_ = 0;    ///< of the text as it came

    QToolBar *toolBar_;
    QAction *space_; ///< between the commands and the way back
    ReportEdit *edx_;
    FindBar *findBar_;
    QLabel *position_;
    QLabel *mode_;
    QLabel *message_;
    QAction *TMIEdit_;
    QAction *TMIChangeFontName_;
    QAction *TMIChangeFontSize_;
    QList<QAction *> editCommands_; ///< for a text that is being edited
};
