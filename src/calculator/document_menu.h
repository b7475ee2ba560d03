// The menu "DOKUMENT" of a calculator: new, open and save, the documents that were opened last, and
// the folders. Its actions serve the tool bar too.
#pragma once

#include <QMenu>

class DocumentSession;

class DocumentMenu : public QMenu
{
    Q_OBJECT

public:
    DocumentMenu(DocumentSession &session, QWidget *window);

    QAction *const TMINowy;
    QAction *const TMILoadDokTXT;
    QAction *const TMISaveDokTxt; ///< for documents that have a file
    QAction *const TMISaveAsDokTxt;
    QAction *const TMIAnonymizeSaveAsDokTxt;

private:
    QAction *add(const QString &name, const QString &text, const QString &icon = {});
    void refresh();
    void showRecentDocuments();
    void showFolders();

    DocumentSession &session_;
    QList<QAction *> recentDocuments_;
    QAction *TMIClearHOD_;
    QAction *TmiFldBase_;
    QMenu *TMIFldBr_;
};
