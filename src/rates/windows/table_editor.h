// The window of a reference table: rates, days off, price indices, legal bases. It shows the rows,
// lets the user edit and save them, or pick one for another window. The routines at the end are how
// other windows open it.
//
// The grid holds a copy. What the program computes with changes only when the whole table has
// passed its checks and is saved.
#pragma once

#include "rates/program_tables.h"
#include "rates/unsaved_edits.h"
#include "toolkit/record_grid.h"
#include "toolkit/window_services.h"

#include <QDialog>

class InputFilter;
class QLineEdit;
class QMenu;
class QMenuBar;
class _TKomLineGOX;

class TFTBS : public QDialog
{
    Q_OBJECT

public:
    /// Opens for reading.
    TFTBS(TPLOAG &tables, _opis_TBS &table, const WindowServices &services,
          QWidget *owner = nullptr);

    void OnEdit() { setMode({.isEditing = true}); }
    void OffEdit() { setMode({}); }
    /// To pick a row, which is found by the beginning of its text in the key column.
    void OnSel(const QString &caption, QStringView keyColumn);
    /// The table can be edited too, and the text is found anywhere in the key column.
    void OnEditSel(const QString &caption, QStringView keyColumn);

    bool wasSaved() const { return wasSaved_; }

    /// Keeps what is typed for the next time that the table is edited, without a word: the system
    /// ends the user's session and waits for no answer.
    void keepAtSessionEnd();

public Q_SLOTS:
    /// Asks before changes are lost.
    void done(int result) override;

protected:
    void changeEvent(QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private Q_SLOTS:
    void TMIWczytajClick();
    void TMIZapiszClick() { save(); }
    void TMIPrintClick();
    void TMISchowekClick();
    void TMICSVClick();
    void TMISetSortKeyClick();
    void TMIDispPathClick();
    void TMIAddRowClick() { grid_.InsertRow(grid_.CurRow()); }
    void TMIDelRowClick() { grid_.DeleteRow(grid_.CurRow()); }
    void TMIDelRowsClick();
    void TmiInfClick();
    void SBtnChangeSortKeyClick();
    void SBtnDelSortKeyClick() { changeSortKey({}); }
    void SBtnCloseSortPnlClick();
    void SBtnSelClick();
    void AcGetSelDataExecute();

private:
    struct Mode {
        bool isEditing = false;
        bool isSelecting = false;
    };
    void setMode(Mode mode);

    // --- Making the window
    void makeTableMenu();
    void makeEditMenu();
    void makeSortMenu();
    QWidget *makeHeading();
    QWidget *makeSortKeyPanel();
    QWidget *makeFindPanel();
    void fitToScreen();

    // --- The table
    void fillGrid();
    void beginNewRow();
    FieldVerdict verdictOn(int col, int row) const;
    FieldVerdict verdictOnRow(int row) const;
    std::optional<_TbZapDOK> GridToRows();
    bool isBetweenRows() const;
    bool save();
    bool mayLeave();
    UnsavedEdits edits() const;
    void showKeptEdits();
    void deleteRows(bool marked);
    void changeSortKey(const QString &names);
    void UpdateSortCaptions();
    void tell(const QStringList &lines);

    TPLOAG &tables_;
    _opis_TBS &table_;
    const WindowServices services_;
    _TSetP columns_;
    _TTabela grid_;
    KeptFile shownCopy_; ///< whose rows the grid began with; the program may know a newer one
    QString sortKey_;
    Mode mode_;
    int keyColumn_ = 0;
    bool wasSaved_ = false;
    std::optional<UnsavedEdits> keptAtSessionEnd_;

    _TKomLineGOX *status_;
    QMenuBar *menus_;
    QList<QAction *> editingMenus_;
    QList<QAction *> sortKeyCommands_;
    QMenu *sortMenu_;
    QAction *TMISortUp_;
    QAction *TMISortDown_;
    QAction *AcGetSelData_;
    QWidget *PnlOpisTBS_;
    QLineEdit *EditOpisTBS_;
    InputFilter *subtitle_; ///< of that box
    QWidget *PnlSetSortKey_;
    QLineEdit *EditSortKey_;
    QWidget *PnlSel_;
    QLabel *LabSel_;
    QLineEdit *EditSel_;
};

/// Shows a table beside the other windows, until the user turns to one of them.
void ShowTable(TPLOAG &tables, _opis_TBS &table, const WindowServices &services, QWidget *owner);
/// True when the user has saved a change; the program computes with it already.
bool EditTable(TPLOAG &tables, _opis_TBS &table, const WindowServices &services, QWidget *owner);
/// Lets the user pick a row, whose columns GetFieldText then gives. False when none was picked.
bool SelectRow(TPLOAG &tables, _opis_TBS &table, const QString &caption, QStringView keyColumn,
               const WindowServices &services, QWidget *owner);
/// The same, and the table can be edited meanwhile.
bool EditSelectRow(TPLOAG &tables, _opis_TBS &table, const QString &caption, QStringView keyColumn,
                   const WindowServices &services, QWidget *owner);
