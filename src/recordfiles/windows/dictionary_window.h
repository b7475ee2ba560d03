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

class _PGB;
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
    /// The key of the entry to which the commands for documents belong; empty without one.
    virtual QString documentKey() = 0;
    virtual bool takesMany() const = 0;

    // --- What they use

    QAction *addCommand(QMenu *menu, const QString &icon, const QString &text,
                        const QKeySequence &keys, std::function<void()> routine);
    /// Reads the entries with these keys into the list.
    void loadEntries(const QList<QStringList> &keys);
    /// The user sees the entry that the fields hold, in this version of its record.
    void noteVersion(qint64 position, qint64 version);
    /// The key texts of the entry that the fields hold, and all of them as one text, as the state
    /// keeps it.
    QStringList keyTexts() const { return gateway_.keyTexts(entry_); }
    QString wholeKey() const { return keyTexts().join(u'/').left(80); }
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
    /// The version in which the user has seen each entry, by its key and the position of its
    /// record: equal keys are possible.
    using Versions = std::map<std::pair<QString, qint64>, qint64>;

    bool insertEntries(_PGB *progress);
    bool replaceEntries(_PGB *progress);
    bool deleteEntries(_PGB *progress);
    _TTransG::IsCurrent isAsSeen() const;
    _TTransG::Progress noting(Versions &written, _PGB *progress);
    void noteVersions(Versions written);
    bool hasSeen(const QString &key) const;
    bool mayBringBack();
    void tellFailure();
    void changeDocument(const QString &done, const QString &failed,
                        bool (PdfStore::*change)(QWidget *, const QString &));

    const Questions questions_;
    PdfStore pdf_;
    QAction *TBtnPDF;
    Versions seen_;
};
