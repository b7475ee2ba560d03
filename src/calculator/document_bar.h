// The line that says which document a calculator shows, whether it has unsaved changes, and what is
// attached to it.
#pragma once

#include <QToolButton>
#include <QWidget>

class DocumentChanges;
class DocumentSession;
class QLabel;
class QMenu;
class QToolBar;

class DocumentBar : public QWidget
{
    Q_OBJECT

public:
    DocumentBar(DocumentSession &session, const DocumentChanges &changes);

    /// What kind of document it is.
    void setHeading(const QString &text);
    /// What the user must know of the calculation; empty for nothing.
    void setNote(const QString &text);
    /// For commands that show what is attached.
    QToolBar &attachments() { return *TBarDok_; }
    /// All commands on attachments, for documents that have some.
    void setMenu(QMenu *menu);
    /// With a reason it is closed.
    void closeMenu(const QString &whyNot);

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    void refresh();

    DocumentSession &session_;
    const DocumentChanges &changes_;
    bool isNarrow_ = false; ///< then the document's name stands alone
    QLabel *LabDok_;
    QLabel *LabIdentDok_;
    QToolButton *LabDok_Y_Akt_; ///< saves the changes that it tells of
    QLabel *LabDok1_;
    QToolBar *TBarDok_;
    QToolButton *TbtnZalDok_;
};
