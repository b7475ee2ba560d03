// The window in which a dictionary is kept up to date. There are two kinds: one entry at a time in
// a panel (entry_window.h), and many as the rows of a table (entries_window.h). What both have is
// here: the commands that write to the dictionary, the index browser, and PDF documents.
#pragma once

#include "core/record_list.h"
#include "recordfiles/data_gateway.h"
#include "recordfiles/windows/index_definitions.h"
#include "recordfiles/windows/pdf_store.h"
#include "recordfiles/windows/user_rights.h"
#include "toolkit/document_state.h"
#include "toolkit/field_messages.h"

#include <QDialog>

class _TKomLineGOX;
class QLabel;
class QMenu;
class QMenuBar;
class QToolBar;
class QVBoxLayout;

class TFvl_dc3 : public QDialog
{
    Q_OBJECT

public:
    const UserRights *Rights = nullptr; ///< of the user who has logged in, if there is one

public Q_SLOTS:
    /// Asks before something typed is lost.
    void done(int result) override;

protected:
    enum Tag { Insert = 1, Replace = 2, Delete = 3 };
    /// What the user is asked before entries are replaced or deleted.
    struct Questions {
        QString replace;
        QString remove;
    };

    TFvl_dc3(TSLVELT &registry, SkorowidzDesc &dictionary, const Questions &questions,
             QWidget *owner);
    ~TFvl_dc3() override;

    // --- What the two kinds do in their own way

    virtual bool isModified() const = 0;
    /// Empties the window.
    virtual void clearEntries() = 0;
    /// Shows the entries of the list.
    virtual void showEntries() = 0;
    /// Checks what is typed and takes it into the list; a fault has been told.
    virtual bool readEntries(Tag tag) = 0;
    virtual void entriesWritten(Tag tag) = 0;
    /// The identifier at which the browser opens.
    virtual QString currentKey() const = 0;
    /// The one to which the commands for documents belong; without a position there is none.
    virtual PdfStore::Entry currentEntry() = 0;
    virtual bool takesMany() const = 0;

    // --- What they use

    QAction *addCommand(QMenu *menu, const QString &icon, const QString &text,
                        const QKeySequence &keys, std::function<void()> routine);
    /// Reads the entries at these positions into the list.
    void loadEntries(const std::vector<qint64> &positions);
    /// Adds the entry that the gateway has read.
    void listEntry(const _TTransG::Seen &record);
    void clearList();
    /// The entry that the fields hold can be told from others: it has an identifier, or is shown.
    bool isKnown() const;
    int keyColumn() const; ///< of the first field that the user types of the key
    /// Of an entry whose fields have been accepted.
    FieldVerdict verdictOnKey(Tag tag);
    void Nowy();
    virtual void updateMenus();
    void showDocument(); ///< whether the current entry has one

    TSLVELT &registry_;
    SkorowidzDesc &dictionary_;
    const WindowServices services_;
    _TTransG gateway_;
    _TSetP entry_; ///< the fields that are shown
    _TbZapDOK list_;
    std::vector<_TTransG::Seen> listed_; ///< the records of the list that were read
    _stan_Zestawu_Danych state_;

    QVBoxLayout *column_; ///< from the menus down to the mode
    _TKomLineGOX *status_;
    QMenuBar *menus_;
    QToolBar *tools_;
    QMenu *documentMenu_;
    QMenu *pdfMenu_;
    QAction *commands_[4] = {}; ///< by Tag
    QLabel *LabEdit;

private:
    void makeMenus();
    void makePdfMenu();
    QString caption() const;
    bool mayUpdate();

    void Skorowidz();
    void AktualizujDic(Tag tag);
    bool insertEntries(const _TTransG::Progress &progress);
    bool replaceEntries(const _TTransG::Progress &progress);
    bool deleteEntries(const _TTransG::Progress &progress);
    void tellFailure();
    void changeDocument(const QString &done, const QString &failed,
                        bool (PdfStore::*change)(QWidget *, const PdfStore::Entry &));

    const Questions questions_;
    PdfStore pdf_;
    QAction *TBtnPDF;
};
