// The window in which the pages of a form are looked at before they are printed: enforcement titles
// and everything that is printed on forms open it.
#pragma once

#include "print/windows/page_area.h"
#include "toolkit/window_services.h"

#include <QDialog>

#include <functional>

class QAction;
class QHBoxLayout;
class QLabel;
class QSplitter;
class QToolBar;

class TViewFormBMP : public QDialog
{
    Q_OBJECT

public:
    /// The name is that of the form, also for files and printouts.
    TViewFormBMP(const QString &name, const WindowServices &services, QWidget *owner);

    void ShowImages(DrawnPages pages);
    /// What "Drukuj" does in place of printing the pages once.
    void setPrinting(std::function<void()> print) { print_ = std::move(print); }
    /// The pages can only be looked at; the reason stands at the buttons.
    void forbidPrinting(const QString &reason);

protected:
    void keyPressEvent(QKeyEvent *event) override;
    virtual void SBPageClick(int page);
    /// What is printed and saved in files.
    virtual DrawnPages outputPages() { return area_->pages(); }
    /// Of the name of its file.
    virtual QString pageSuffix() const { return QStringLiteral("_%1"); }
    /// Of an image of the page.
    virtual int dpi() const { return 200; }

    // For windows that do more with the pages
    struct Command {
        QString name;
        QString text;
        QString hint;
        QString icon = {};
        QKeySequence keys = {};
    };
    /// On the tool bar, before another action or at the end.
    QAction *addCommand(const Command &command, const std::function<void()> &routine,
                        QAction *before = nullptr);
    /// Before the pages, which share the width with it as the user likes. What is returned can be
    /// hidden.
    QWidget *addBesidePages(QWidget *widget);
    void addBehindPageNumbers(QWidget *widget);
    void addBelowPages(QWidget *widget);
    void setName(const QString &name) { name_ = name; }

    QToolBar *const toolBar_;
    PageArea *const area_;

private:
    void makeToolBar();
    void makePageButtons();
    void printForm();
    void savePdf();
    void SBtnSave2FileClick();
    void showPlace(int page, QPointF place);
    void showSaved(const QString &file);

    QString name_;
    const WindowServices services_;
    QSplitter *pane_;
    QHBoxLayout *pageRow_;
    QHBoxLayout *bottomRow_;
    QList<QAction *> needPages_;
    QList<QAction *> outputs_; ///< among them
    QString whyNoPrinting_;
    QList<QWidget *> pageButtons_;
    QLabel *LProcent_;
    QLabel *position_;
    std::function<void()> print_;
};
