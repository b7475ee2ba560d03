// The current cell of a record grid and the ways to another one; the mouse, rows and marks.
#include "toolkit/record_grid.h"

#include "toolkit/grid_delegate.h"
#include "toolkit/grid_header.h"
#include "toolkit/index_definition.h"
#include "toolkit/look.h"
#include "toolkit/window_services.h"

#include <QApplication>
#include <QItemSelectionModel>
#include <QLineEdit>
#include <QMouseEvent>
#include <QScopedValueRollback>
#include <QToolButton>

using namespace Qt::StringLiterals;

/// Every way to another cell ends here, and asks the grid first.
class _TTabela::CellGuard : public QItemSelectionModel
{
public:
    explicit CellGuard(_TTabela &grid)
        : QItemSelectionModel(&grid.rows(), &grid)
        , grid_(grid)
    {
    }

    void setCurrentIndex(const QModelIndex &index, SelectionFlags command) override
    {
        if (grid_.isSelecting_ || !index.isValid()) {
            QItemSelectionModel::setCurrentIndex(index, command);
            return;
        }
        const QPersistentModelIndex target = index;
        const QPersistentModelIndex before = grid_.current_;
        const bool isOther = target != before;
        if (isOther && !grid_.leaveFor(target))
            return;
        const bool rowChanged = !before.isValid() || target.row() != before.row();
        grid_.current_ = target;
        if (command != NoUpdate)
            select(target, command);
        QItemSelectionModel::setCurrentIndex(target, NoUpdate);
        if (isOther)
            grid_.Tab1Wejscie_do_pola(rowChanged);
    }

    void select(const QModelIndex &index, SelectionFlags command) override
    {
        select(QItemSelection(index, index), command);
    }

    /// A cell that is being typed stays the only one, also when it was refused as it was left.
    void select(const QItemSelection &selection, SelectionFlags command) override
    {
        if (grid_.isSelecting_ || !grid_.isTyping())
            QItemSelectionModel::select(selection, command);
    }

private:
    _TTabela &grid_;
};

_TTabela::_TTabela(_TSetP &fields, const WindowServices &services, QWidget *parent, int visibleRows)
    : QTableView(parent)
    , GridRows(fields, services.calendar)
    , visibleRows_(visibleRows)
    , checks_(size_t(fields.Count()))
    , delegate_(new GridDelegate(*this))
    , titles_(new GridHeader(Qt::Horizontal, this))
    , numbers_(new GridHeader(Qt::Vertical, this))
    , corner_(new QToolButton(this))
{
    setFont(Look::fixedFont());
    setItemDelegate(delegate_);
    setShowGrid(false);
    setSelectionMode(ContiguousSelection);
    setEditTriggers(DoubleClicked | EditKeyPressed | AnyKeyPressed);
    setVerticalScrollMode(ScrollPerPixel);
    setHorizontalScrollMode(ScrollPerPixel);
    setTabKeyNavigation(false); // with it, a table that is hidden goes on to the next cell
    setUpHeaders();

    setModel(&rows());
    setSelectionModel(new CellGuard(*this));
    for (int col = 1; col <= FieldCount(); ++col)
        setColumnWidth(col - 1, naturalWidth(col));
    followRows();

    connect(this, &QTableView::doubleClicked, this,
            [this] { Zaznacz(CurRow(), MarkMode::Toggle); });
    secondClick_.setSingleShot(true);
    secondClick_.setInterval(QApplication::doubleClickInterval());
    connect(&secondClick_, &QTimer::timeout, this, &_TTabela::openEditor);
}

void _TTabela::followRows()
{
    const GridModel *model = &rows();
    connect(model, &GridModel::modelAboutToBeReset, this, &_TTabela::closeBox);
    connect(model, &GridModel::modelReset, this, &_TTabela::rowsChanged);
    connect(model, &GridModel::rowsInserted, this, &_TTabela::rowsChanged);
    connect(model, &GridModel::rowsRemoved, this, &_TTabela::rowsChanged);
    connect(model, &GridModel::marksChanged, this, &_TTabela::showRowCount);
    connect(model, &GridModel::layoutChanged, this, [this] { scrollTo(current_); });
    rowsChanged();
}

// --- The current cell

/// There is always a current cell.
void _TTabela::rowsChanged()
{
    if (!current_.isValid())
        placeAt(rows().index(0, 0));
    showRowCount();
}

/// When the current row goes, the one that takes its place is current.
void _TTabela::rowsAboutToBeRemoved(const QModelIndex &parent, int first, int last)
{
    if (first <= current_.row() && current_.row() <= last) {
        closeBox();
        const int next = last + 1 < DataRows() ? last + 1 : first - 1;
        placeAt(rows().index(next, current_.column()));
    }
    QTableView::rowsAboutToBeRemoved(parent, first, last);
}

/// Makes a cell the current one without a check or a notice.
void _TTabela::placeAt(const QModelIndex &cell)
{
    current_ = cell;
    const QScopedValueRollback selecting(isSelecting_, true);
    setCurrentIndex(cell);
    selectionModel()->select(cell, QItemSelectionModel::ClearAndSelect);
    RememberCellText();
    showHint();
}

void _TTabela::enter(const QModelIndex &cell, bool rowChanged)
{
    placeAt(cell);
    scrollTo(current_);
    Tab1Wejscie_do_pola(rowChanged);
}

/// After a block has been selected, its other end is where the view stands.
void _TTabela::returnToCell()
{
    const QScopedValueRollback selecting(isSelecting_, true);
    selectionModel()->setCurrentIndex(current_, QItemSelectionModel::NoUpdate);
}

/// An empty row doesn't stay when it is left, and nothing in it is checked.
bool _TTabela::leaveFor(const QModelIndex &target)
{
    if (!isEditable_ || !current_.isValid())
        return true;
    if (target.row() != current_.row() && DataRows() > 1 && RowIsEmpty(CurRow())) {
        DeleteRow(CurRow());
        return true;
    }
    return leaveCell();
}

bool _TTabela::leaveCell()
{
    if (AcceptCell())
        return true;
    // What was pasted or read so stays red, and is refused when the table is calculated with. It
    // holds nobody who only passes: Escape would not free him.
    if (!CellChanged() && rows().isRefused(CurCol(), CurRow()))
        return true;
    returnToCell();
    selectionModel()->select(current_, QItemSelectionModel::ClearAndSelect);
    scrollTo(current_);
    openEditor();
    if (QWidget *box = indexWidget(current_))
        box->setStyleSheet(u"background: %1;"_s.arg(Look::error.name()));
    if (FieldSet().GetDesc(CurCol()).DictHandle && dictionaryFault(FieldSet(), CurCol()) != 0)
        Przegladanie_slownika();
    return false;
}

bool _TTabela::goTo(int col, int row)
{
    if (!rows().hasCell(col, row))
        return false;
    const QPersistentModelIndex cell = rows().index(row - 1, col - 1);
    setCurrentIndex(cell);
    if (current_ != cell)
        return false;
    // Blocks begin where the view remembers the cell, which moved when an empty row went.
    setCurrentIndex(cell);
    return true;
}

bool _TTabela::GoToCell(int col, int row)
{
    if (!goTo(col, row))
        return false;
    if (!viewport()->rect().contains(visualRect(current_)))
        scrollTo(current_, PositionAtCenter);
    return true;
}

QString _TTabela::GetCurrentRowField(int col)
{
    RowToRecordAt(CurRow());
    return IsEmpty() ? QString() : FieldSet().GetText(col);
}

QString _TTabela::TextBeforeEdit() const
{
    return typing_ ? typing_->before : cellText(CurCol(), CurRow());
}

void _TTabela::ClearModified()
{
    TableModified = false;
    RememberCellText();
}

void _TTabela::EnableEdit(bool enable)
{
    isEditable_ = enable;
    numbers_->setSectionsMovable(enable);
    if (!enable)
        closeBox();
    viewport()->update();
}

/// What is typed then replaces the text.
void _TTabela::openEditor()
{
    if (!isTyping() && !isReadOnly(CurCol()))
        QTableView::edit(current_);
    if (auto *box = qobject_cast<QLineEdit *>(indexWidget(current_)))
        box->selectAll();
}

/// Before its cell goes: a box that is only taken away hands the keyboard to some other control.
/// So does one that is closed right after a question, when the window isn't active yet.
void _TTabela::closeBox()
{
    QWidget *box = indexWidget(current_);
    if (!box)
        return;
    const bool hadKeyboard = window()->focusWidget() == box;
    closeEditor(box, QAbstractItemDelegate::NoHint);
    if (hadKeyboard)
        setFocus();
}

bool _TTabela::edit(const QModelIndex &index, EditTrigger trigger, QEvent *event)
{
    const bool marksInstead = trigger == DoubleClicked && OnMark;
    if (index != current_ || isReadOnly(CurCol()) || marksInstead ||
        !QTableView::edit(index, trigger, event))
        return false;
    if (auto *box = qobject_cast<QLineEdit *>(indexWidget(current_));
        box && trigger == EditKeyPressed)
        box->end(false); // F2 goes on behind the text
    return true;
}

/// The program goes to one cell, whatever keys are held down.
QItemSelectionModel::SelectionFlags _TTabela::selectionCommand(const QModelIndex &index,
                                                               const QEvent *event) const
{
    if (!event)
        return QItemSelectionModel::ClearAndSelect;
    const bool isKey = event->type() == QEvent::KeyPress;
    return isKey && isSelecting_ ? QItemSelectionModel::SelectCurrent // also with Ctrl
                                 : QTableView::selectionCommand(index, event);
}

// --- The mouse

void _TTabela::mousePressEvent(QMouseEvent *event)
{
    secondClick_.stop();
    const QPoint place = event->position().toPoint();
    const QModelIndex cell = indexAt(place);
    const bool extends = event->modifiers() & Qt::ShiftModifier;
    if (isEditable_ && rowAt(place.y()) < 0 && event->button() == Qt::LeftButton && !extends) {
        openNewRow(visibleColumn(0, +1));
        return;
    }
    if (cell.isValid() && !extends) {
        const bool wasCurrent = cell == current_;
        selectionModel()->setCurrentIndex(cell, QItemSelectionModel::NoUpdate);
        // The cell before was refused, or rows have moved under the mouse: an empty one has gone,
        // or the view has scrolled.
        if (indexAt(place) != current_) {
            setCurrentIndex(current_);
            return;
        }
        const QRect button = GridDelegate::dictionaryButton(visualRect(current_));
        if (wasCurrent && offersDictionary() && button.contains(place)) {
            Przegladanie_slownika();
            return;
        }
        if (wasCurrent && event->button() == Qt::LeftButton)
            secondClick_.start();
    }
    const QScopedValueRollback selecting(isSelecting_, extends);
    QTableView::mousePressEvent(event);
}

/// A block is selected without leaving the cell where it begins.
void _TTabela::mouseMoveEvent(QMouseEvent *event)
{
    if (isTyping())
        return;
    if (event->buttons())
        secondClick_.stop();
    const QScopedValueRollback selecting(isSelecting_, true);
    QTableView::mouseMoveEvent(event);
}

/// The first click has chosen the cell. A row that it has opened or closed may have put another one
/// under the mouse.
void _TTabela::mouseDoubleClickEvent(QMouseEvent *event)
{
    secondClick_.stop();
    if (indexAt(event->position().toPoint()) == current_)
        QTableView::mouseDoubleClickEvent(event);
}

void _TTabela::rowDragged(int from, int to)
{
    const QSignalBlocker quiet(numbers_);
    numbers_->moveSection(to, from);
    rows().move(from + 1, to + 1);
    TableModified = true;
}

CellBlock _TTabela::selectedBlock() const
{
    QRect block;
    for (const QItemSelectionRange &range : selectionModel()->selection())
        block |= QRect(QPoint(range.left(), range.top()), QPoint(range.right(), range.bottom()));
    if (block.isEmpty())
        return {CurCol(), CurRow(), CurCol(), CurRow()};
    return {block.left() + 1, block.top() + 1, block.right() + 1, block.bottom() + 1};
}

// --- Rows and marks

bool _TTabela::InsertRow(int row)
{
    if (!RowIsEmpty(CurRow()) && !leaveCell())
        return false;
    if (!AddRowAfter(row - 1)) {
        refuseKey();
        return false;
    }
    enter(rows().index(row - 1, visibleColumn(0, +1) - 1), false);
    return true;
}

void _TTabela::Zaznacz(int row, MarkMode mode)
{
    if (!OnMark || row < 1 || row > DataRows())
        return;
    const bool mark = mode == MarkMode::Toggle ? !RowIsMarked(row) : mode == MarkMode::Mark;
    rows().setMarked(row, mark);
    OnMark(*this, mark);
}

void _TTabela::ZaznaczAll(MarkMode mode)
{
    for (int row = 1; row <= DataRows(); ++row)
        Zaznacz(row, mode);
}

void _TTabela::markRows(RowRange range, MarkMode mode)
{
    for (int row = range.first; row <= range.last; ++row)
        Zaznacz(row, mode);
}

void _TTabela::ZaznaczPlusSelect()
{
    const CellBlock block = selectedBlock();
    markRows({block.top, block.bottom}, RowIsMarked(block.top) ? MarkMode::Unmark : MarkMode::Mark);
}

void _TTabela::ZaznaczMinusSelect()
{
    const CellBlock block = selectedBlock();
    markRows({block.top, block.bottom}, MarkMode::Unmark);
}

void _TTabela::MarkRange()
{
    const RowRange range = GetMarkedRange();
    if (range.first > 0)
        markRows(range, MarkMode::Mark);
}

_TTabela::RowRange _TTabela::GetMarkedRange() const
{
    RowRange range;
    for (int row = 1; row <= DataRows(); ++row) {
        if (!RowIsMarked(row))
            continue;
        range.first = range.first == 0 ? row : range.first;
        range.last = row;
    }
    return range;
}

void _TTabela::UnmarkAll()
{
    rows().unmarkAll();
    if (OnMark)
        OnMark(*this, false);
}
