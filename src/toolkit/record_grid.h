// The record grid: the table in which users type and read receivables, payments and rates. Its
// columns are the fields of a field set. Here is what the user sees and does; the rows themselves,
// and how windows read and fill them, are in grid_rows.h.
//
// A character begins to replace the text of the current cell, and Escape gives that back. A cell
// that its field or the window refuses is not left: whatever tries to go elsewhere, a key, a click
// or the program, stays there until the text is mended. Enter walks through the cells and adds a
// row at the end.
#pragma once

#include "toolkit/field_hint.h"
#include "toolkit/field_messages.h"
#include "toolkit/grid_exchange.h"
#include "toolkit/grid_rows.h"

#include <QPointer>
#include <QTableView>
#include <QTimer>

#include <functional>
#include <vector>

class GridDelegate;
class GridHeader;
class Prompter;
class QLabel;
class QToolButton;
class SummaryGrid;
struct WindowServices;

enum class MarkMode { Unmark = -1, Toggle = 0, Mark = 1 };

class _TTabela : public QTableView, public GridRows
{
    Q_OBJECT

public:
    /// As high as that many rows, where its layout leaves it the choice.
    _TTabela(_TSetP &fields, const WindowServices &services, QWidget *parent = nullptr,
             int visibleRows = 7);

    // --- Routines of the owning window

    using Check = std::function<FieldVerdict(_TTabela &grid)>;
    using Notice = std::function<void(_TTabela &grid)>;

    /// Shows an error as _TKomLineGOX::ShowError does; code -1 clears it. Without it errors only
    /// beep.
    std::function<void(int code, const QString &text)> OnReportError;
    Check OnCellCheck;     ///< of a cell that its field has accepted; the field set holds the value
    Check OnRowCheck;      ///< of a row whose cells have passed; the field set holds the row
    Notice OnCellEnter;    ///< also after OnRowEnter
    Notice OnCellAccepted; ///< a cell is being left
    Notice OnRowEnter;
    /// Rows can be marked only when the window wants to know of it.
    std::function<void(_TTabela &grid, bool marked)> OnMark;
    /// Asked when a cell begins to be typed. What it gives is called if the cell has its old text
    /// again, with the number of times that the text has changed meanwhile.
    using TakeBack = std::function<void(int changes)>;
    std::function<TakeBack()> OnTyping;
    Notice OnPastedUnseen; ///< into columns that are not in use
    /// Rows that go to files and to other programs end there; without it they have all columns.
    std::function<int()> LastColumnToPassOn;
    /// The background; an invalid colour leaves the grid's own.
    std::function<QColor(int col, int row)> OnCellColour;
    std::function<QColor(int col, int row)> OnTextColour; ///< row 0 has the totals

    QPointer<QWidget> AboveControl; ///< where Up goes from the first row
    QPointer<QLabel> HintLabel;     ///< shows the title and the hint of the column entered

    // --- The current cell

    int CurCol() const { return current_.column() + 1; }
    int CurRow() const { return current_.row() + 1; }
    /// Shows the cell and enters it; false when the present one is held or there is no such cell.
    bool GoToCell(int col, int row);
    /// The keyboard goes to a cell that is reported as wrong, whatever stands in the present one.
    void GoToWrongCell(int col, int row);
    /// Enters the current cell again, after the window has loaded rows.
    void Tab1Wejscie_do_pola(bool rowChanged = false);
    QString GetCurrentRowField(int col);
    /// The selected cells; the current one when no others are.
    CellBlock selectedBlock() const;
    /// What the user has replaced since he came to the cell; until he does, what is there.
    QString TextBeforeEdit() const;
    bool CellChanged() const { return cellText(CurCol(), CurRow()) != TextBeforeEdit(); }
    /// What stands there now is no longer taken back by Escape, nor told as changed.
    void RememberCellText() { typing_.reset(); }
    void ClearModified();

    // --- Typing and checking

    void EnableEdit(bool enable = true);
    void DisableEdit() { EnableEdit(false); }
    /// Checks the current cell, shows its value in the usual form and ends its typing.
    bool AcceptCell();
    /// The row under the cursor, whose values are in the field set then.
    bool CheckRow();
    /// Up to the first bad cell, which is entered.
    bool CheckAllRows();
    bool AllRowsValid();
    /// A text that its field refuses would be lost with the record: it is told, and entered.
    bool AllCellsReadable();
    /// False when a bad cell was found by the last check and is entered now.
    bool FocusErrorCell();
    /// Words an error as grids do, and shows it.
    void Test_ib(const FieldVerdict &verdict);
    /// The field's own check.
    void SetCheckRoutine(int col, Check routine);
    void SetColHint(int col, const QString &text) { hints_[col] = text; }
    /// Opens the dictionary of the current field.
    void Przegladanie_slownika();
    void Kopiuj_pole_z_gory();
    void Usun_pole();
    QString WhyLocked; ///< told whoever types into a table that is closed to editing

    // --- Rows

    /// An empty row at that place, which is entered; a beep beside an empty one.
    bool InsertRow(int row);
    void Zaznacz(int row, MarkMode mode);
    void ZaznaczAll(MarkMode mode);
    /// Marks the selected rows, or unmarks them when the first of them is marked.
    void ZaznaczPlusSelect();
    void ZaznaczMinusSelect();
    /// All rows between the first and the last marked one.
    void MarkRange();
    struct RowRange {
        int first = 0;
        int last = 0;
    };
    RowRange GetMarkedRange() const;
    void UnmarkAll();

    // --- Looks

    void HideCol(int col);
    void ShowCol(int col);
    void ShowAllCols();
    /// Shows the columns that this set has, too, and with its captions. The others keep their
    /// values until they are shown again.
    void UseColumns(const _TSetP &columns);
    /// Of all columns with the row numbers and the scroll bar.
    int TotalWidth() const;
    void SetOwnerDraw(bool wrapTitles, bool wrapCells);
    int TintEvery = 5; ///< every row whose number is a multiple of it is tinted; 0: none
    /// The row of totals, made on first use. It belongs below the grid in the window's layout.
    SummaryGrid *Utworz_TabStw();
    void RefreshSumsLabel(int col, const QString &label = QStringLiteral(" SUMA"));

    // --- Searching, without regard to case unless it is asked for

    enum class SearchFrom { Start, Here, Around }; ///< Around goes on at the other end
    struct SearchOptions {
        bool backwards = false;
        bool matchCase = false;
        bool wholeWords = false;
    };
    /// Enters the next cell that holds the text.
    bool FindText(const QString &text, SearchFrom from, SearchOptions options);
    bool FindText(const QString &text, SearchFrom from) { return FindText(text, from, {}); }
    /// Enters the next row whose cell begins with the text, or holds it; `further` looks from the
    /// row after the current one.
    bool FindPrefixInCol(int col, const QString &text, bool further);
    bool FindInCol(int col, const QString &text, bool further);

    // --- Files and the clipboard

    bool SaveCSV(Prompter &prompter, const QString &name, bool titles = true) const;
    bool ExportCSV(Prompter &prompter, bool titles = true);
    /// Appends the rows of a file. Says what of it the table didn't take; an empty text when it
    /// took all, and nothing when no file was read.
    std::optional<QString> ImportCSV(Prompter &prompter);
    void CopyTableToClipboard(bool titles) const;
    void CopyToClipboard() const { CopyTableToClipboard(true); }
    void CopySelectionToClipboard(bool titles) const;
    /// The values that fields refused, for refusedText.
    RefusedValues PasteFromClipboard(int col, int row);
    /// The table as a web page, which is opened then. Of several lines the first is the heading and
    /// the last the footer.
    struct WebPage {
        QStringList lines = {};
        bool rowNumbers = false;
        bool sums = false;
        QString folder = {};
        QString name = {};
        bool ask = true; ///< for the file; otherwise the name is taken as it is
    };
    bool ExportHTML(Prompter &prompter, const WebPage &page);

    QSize sizeHint() const override;

protected:
    bool event(QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void focusInEvent(QFocusEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void updateGeometries() override;
    void rowsAboutToBeRemoved(const QModelIndex &parent, int first, int last) override;
    bool edit(const QModelIndex &index, EditTrigger trigger, QEvent *event) override;
    QItemSelectionModel::SelectionFlags selectionCommand(const QModelIndex &index,
                                                         const QEvent *event) const override;

private:
    class CellGuard;
    friend class GridDelegate;

    void setUpHeaders();
    void followRows();

    // --- The current cell
    void rowsChanged();
    void placeAt(const QModelIndex &cell);
    void returnToCell();
    bool leaveFor(const QModelIndex &target);
    bool leaveCell();
    bool goTo(int col, int row);
    void enter(const QModelIndex &cell, bool rowChanged);
    int visibleColumn(int col, int step) const;
    int lastColumnToPassOn() const;
    bool isOfWholeRows(const CellBlock &block) const;
    const QPersistentModelIndex &currentCell() const { return current_; }

    // --- Typing
    bool isReadOnly(int col) const;
    bool takesRows() const;
    /// The current cell has its box. Qt's own state forgets that when another row goes.
    bool isTyping() const { return indexWidget(current_); }
    void openEditor();
    void closeBox();
    void typed(const QString &text);
    void settleTyped();
    void setTyped(const QString &text);
    void takeBack();
    void emptySelected();
    void pasteHere();
    bool offersDictionary() const;
    FieldVerdict takeCell(int col, int row, int moreOptions);
    FieldVerdict ownCheck(int col);
    void fillFromKeyDict();
    void showHint();

    // --- Keys
    bool gridKey(const QKeyEvent &key);
    bool controlKey(int key);
    bool typingKey(QKeyEvent *key);
    void refuseKey();
    /// Tells whoever types why not.
    bool isOpenToKeys();
    void goOn(bool toNextRow);
    void stayInCell();
    void openNewRow(int col);
    void tabOn();
    void tabBack();
    void goAbove();

    void rowDragged(int from, int to);
    void markRows(RowRange range, MarkMode mode);
    template <typename Matches>
    bool findRow(int col, bool further, Matches matches);
    QString titleOf(int col) const;
    int naturalWidth(int col) const;
    void showRowCount();

    int visibleRows_;
    std::vector<Check> checks_; ///< of the fields
    QHash<int, QString> hints_;
    GridDelegate *delegate_;
    GridHeader *titles_;
    GridHeader *numbers_;
    QToolButton *corner_;
    QPointer<SummaryGrid> summary_;

    QPersistentModelIndex current_; ///< the cell that was entered, also while a block is selected
    struct Typing {
        QString before;  ///< the text that stood there
        int changes = 0; ///< of the text since then
        TakeBack takeBack = {};
    };
    std::optional<Typing> typing_;    ///< of the current cell; none until the user changes it
    QPersistentModelIndex errorCell_; ///< that the last check found
    QTimer secondClick_; ///< a click on the current cell opens it, unless it becomes a double click
    bool isEditable_ = true;
    bool isSelecting_ = false; ///< the view goes elsewhere, as for a block; no cell is left by that
};
