#include "toolkit/record_grid.h"

#include "toolkit/grid_delegate.h"
#include "toolkit/grid_header.h"
#include "toolkit/look.h"
#include "toolkit/summary_grid.h"

#include <QApplication>
#include <QItemSelectionModel>
#include <QLineEdit>
#include <QMouseEvent>
#include <QScopedValueRollback>
#include <QScrollBar>
#include <QToolButton>

#include <algorithm>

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

    void select(const QItemSelection &selection, SelectionFlags command) override
    {
        if (!grid_.isHeld_)
            QItemSelectionModel::select(selection, command);
    }

private:
    _TTabela &grid_;
};

_TTabela::_TTabela(_TSetP &fields, const Calendar &calendar, QWidget *parent, int visibleRows)
    : QTableView(parent)
    , GridRows(fields)
    , calendar_(calendar)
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

void _TTabela::setUpHeaders()
{
    setHorizontalHeader(titles_);
    titles_->currentSection = [this] { return current_.column(); };
    titles_->colourOf = [this](int section) {
        return OnTitleColour ? OnTitleColour(section + 1, 0) : QColor();
    };

    setVerticalHeader(numbers_);
    numbers_->setSectionResizeMode(QHeaderView::Fixed);
    numbers_->setDefaultSectionSize(fontMetrics().height() + 7);
    numbers_->setSectionsMovable(true);
    connect(numbers_, &QHeaderView::sectionMoved, this,
            [this](int, int from, int to) { rowDragged(from, to); });
    numbers_->currentSection = [this] { return current_.row(); };
    // The row that is left goes when it is empty. The one under the mouse is still the one to drag.
    numbers_->beforePress = [this](int row) {
        const QPersistentModelIndex cell = rows().index(row, titles_->logicalIndexAt(0));
        setCurrentIndex(cell);
        return current_ == cell ? cell.row() : -1;
    };
    numbers_->colourOf = [this](int section) {
        if (RowIsMarked(section + 1))
            return Look::warning;
        return OnTitleColour ? OnTitleColour(0, section + 1) : QColor();
    };

    setCornerButtonEnabled(false);
    corner_->setFont(Look::fixedFont());
    corner_->setStyleSheet(
        u"border: 0 solid %1; border-width: 0 1px 1px 0; background: %2;"
        "color: %3;"_s.arg(Look::border.name(), Look::tint.name(), Look::quietText.name()));
    corner_->setFocusPolicy(Qt::NoFocus);
    connect(corner_, &QToolButton::clicked, this, &_TTabela::selectAll);
}

void _TTabela::followRows()
{
    const GridModel *model = &rows();
    connect(model, &GridModel::modelAboutToBeReset, this, [this] {
        closeBox();
        place_ = {};
    });
    connect(model, &GridModel::modelReset, this, &_TTabela::rowsChanged);
    connect(model, &GridModel::rowsInserted, this, &_TTabela::rowsChanged);
    connect(model, &GridModel::rowsRemoved, this, &_TTabela::rowsChanged);
    connect(model, &GridModel::marksChanged, this, &_TTabela::showRowCount);
    connect(model, &GridModel::layoutChanged, this, [this] { scrollTo(current_); });
    rowsChanged();
}

// --- The current cell

/// There is always a current cell: when its row goes, the one that takes its place has it.
void _TTabela::rowsChanged()
{
    if (!current_.isValid())
        placeAt(rows().index(std::min(place_.y(), DataRows() - 1), place_.x()));
    showRowCount();
}

void _TTabela::rowsAboutToBeRemoved(const QModelIndex &parent, int first, int last)
{
    place_ = {current_.column(), current_.row()};
    if (first <= current_.row() && current_.row() <= last)
        closeBox();
    QTableView::rowsAboutToBeRemoved(parent, first, last);
}

/// Makes a cell the current one without a check or a notice.
void _TTabela::placeAt(const QModelIndex &cell)
{
    isHeld_ = false;
    current_ = cell;
    const QScopedValueRollback selecting(isSelecting_, true);
    setCurrentIndex(cell);
    selectionModel()->select(cell, QItemSelectionModel::ClearAndSelect);
    RememberCellText();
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
    isHeld_ = false;
    if (AcceptCell())
        return true;
    returnToCell();
    selectionModel()->select(current_, QItemSelectionModel::ClearAndSelect);
    isHeld_ = true;
    scrollTo(current_);
    openEditor();
    if (auto *box = qobject_cast<QLineEdit *>(indexWidget(current_))) {
        box->end(false); // a slip is mended, not typed anew
        box->setStyleSheet(u"background: %1;"_s.arg(Look::error.name()));
    }
    if (FieldSet().GetDesc(CurCol()).DictHandle && dictionaryError(CurCol()) != 0)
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
    const bool isThere = goTo(col, row);
    if (isThere && !viewport()->rect().contains(visualRect(current_)))
        scrollTo(current_, PositionAtCenter);
    return isThere;
}

QString _TTabela::GetCurrentRowField(int col)
{
    RowToRecordAt(CurRow());
    return IsEmpty() ? QString() : FieldSet().GetText(col);
}

void _TTabela::RememberCellText()
{
    textBefore_ = cellText(CurCol(), CurRow());
}

void _TTabela::ClearModified()
{
    TableModified = false;
    cellChanged_ = false;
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

void _TTabela::openEditor()
{
    if (!isTyping() && !isReadOnly(CurCol()))
        QTableView::edit(current_);
}

/// Before its cell goes: a box that is only taken away hands the keyboard to some other control.
void _TTabela::closeBox()
{
    if (QWidget *box = indexWidget(current_))
        closeEditor(box, QAbstractItemDelegate::NoHint);
}

bool _TTabela::edit(const QModelIndex &index, EditTrigger trigger, QEvent *event)
{
    const bool marksInstead = trigger == DoubleClicked && OnMark;
    return index == current_ && !isReadOnly(CurCol()) && !marksInstead &&
           QTableView::edit(index, trigger, event);
}

/// The program goes to one cell, whatever keys are held down.
QItemSelectionModel::SelectionFlags _TTabela::selectionCommand(const QModelIndex &index,
                                                               const QEvent *event) const
{
    return event ? QTableView::selectionCommand(index, event) : QItemSelectionModel::ClearAndSelect;
}

// --- The mouse

void _TTabela::mousePressEvent(QMouseEvent *event)
{
    secondClick_.stop();
    const QModelIndex cell = indexAt(event->position().toPoint());
    const bool extends = event->modifiers() & Qt::ShiftModifier;
    if (cell.isValid() && !extends) {
        const bool wasCurrent = cell == current_;
        const int rowsBefore = DataRows();
        selectionModel()->setCurrentIndex(cell, QItemSelectionModel::NoUpdate);
        if (isHeld_)
            return;
        if (DataRows() != rowsBefore) { // an empty row has gone; another one is under the mouse now
            setCurrentIndex(current_);
            return;
        }
        const QRect button = GridDelegate::dictionaryButton(visualRect(current_));
        if (wasCurrent && offersDictionary() && button.contains(event->position().toPoint())) {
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
    if (isTyping() || isHeld_)
        return;
    if (event->buttons())
        secondClick_.stop();
    const QScopedValueRollback selecting(isSelecting_, true);
    QTableView::mouseMoveEvent(event);
}

void _TTabela::mouseDoubleClickEvent(QMouseEvent *event)
{
    secondClick_.stop();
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
    TableModified = true;
    placeAt(rows().index(row - 1, visibleColumn(0, +1) - 1));
    scrollTo(current_);
    Tab1Wejscie_do_pola();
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

// --- Looks

QString _TTabela::titleOf(int col) const
{
    return rows().headerData(col - 1, Qt::Horizontal, Qt::DisplayRole).toString();
}

int _TTabela::naturalWidth(int col) const
{
    const PoleDesc &field = FieldSet().GetDesc(col);
    const int letters = field.EditWidth > 0 ? field.EditWidth : field.Width;
    const int title = titles_->fontMetrics().horizontalAdvance(titleOf(col).trimmed());
    const int text = fontMetrics().horizontalAdvance(u'0') * std::min(letters, 80);
    return std::max(text, field.EditWidth > 0 ? 0 : title) + 18;
}

/// The current cell doesn't go with its column: what is typed there would not be seen.
void _TTabela::HideCol(int col)
{
    if (col < 1 || col > FieldCount())
        return;
    if (col == CurCol())
        closeBox();
    hideColumn(col - 1);
    const int before = visibleColumn(col, -1);
    const int neighbour = before >= 1 ? before : visibleColumn(col, +1);
    if (col == CurCol() && neighbour <= FieldCount())
        placeAt(rows().index(CurRow() - 1, neighbour - 1));
}

void _TTabela::HideSelectedCols()
{
    const CellBlock block = selectedBlock();
    for (int col = block.left; col <= block.right; ++col)
        HideCol(col);
}

void _TTabela::ShowCol(int col)
{
    if (col < 1 || col > FieldCount() || !isColumnHidden(col - 1) || !rows().isInUse(col))
        return;
    showColumn(col - 1);
    setColumnWidth(col - 1, naturalWidth(col));
}

void _TTabela::ShowAllCols()
{
    for (int col = 1; col <= FieldCount(); ++col)
        ShowCol(col);
}

void _TTabela::UseColumns(const _TSetP &columns)
{
    TakeColTitles(columns);
    for (int col = 1; col <= FieldCount(); ++col) {
        rows().setInUse(col, columns.FindField(FieldSet().GetName(col)) > 0);
        if (rows().isInUse(col))
            ShowCol(col);
        else
            HideCol(col);
    }
    if (isColumnHidden(current_.column()))
        placeAt(rows().index(current_.row(), visibleColumn(0, +1) - 1));
}

int _TTabela::TotalWidth() const
{
    return numbers_->minimumWidth() + titles_->length() + verticalScrollBar()->sizeHint().width() +
           2 * frameWidth();
}

QSize _TTabela::sizeHint() const
{
    return {TotalWidth(), titles_->sizeHint().height() +
                              visibleRows_ * numbers_->defaultSectionSize() +
                              horizontalScrollBar()->sizeHint().height() + 2 * frameWidth()};
}

void _TTabela::SetOwnerDraw(bool wrapTitles, bool wrapCells)
{
    titles_->wrapsTexts = wrapTitles;
    delegate_->wrapsTexts = wrapCells;
    updateGeometries();
}

/// The corner says how many rows there are, and whether some are marked.
void _TTabela::showRowCount()
{
    corner_->setText(
        u"%1%2"_s.arg(DataRows(), 4).arg(QChar(rows().MarkedCount() > 0 ? u'#' : u' ')));
    numbers_->setFixedWidth(numbers_->fontMetrics().horizontalAdvance(u"%1#"_s.arg(DataRows(), 4)) +
                            10);
    numbers_->viewport()->update();
    if (summary_)
        summary_->verticalHeader()->setFixedWidth(numbers_->width());
}

void _TTabela::updateGeometries()
{
    QTableView::updateGeometries();
    corner_->setGeometry(frameWidth(), frameWidth(), numbers_->width(), titles_->height());
}

/// Rows are as high as their texts need; only those on the screen are measured.
void _TTabela::paintEvent(QPaintEvent *event)
{
    if (delegate_->wrapsTexts) {
        const int last = rowAt(viewport()->height() - 1);
        for (int row = rowAt(0); row >= 0 && row <= (last < 0 ? DataRows() - 1 : last); ++row)
            if (const int needed = std::max(sizeHintForRow(row), numbers_->defaultSectionSize());
                needed != rowHeight(row))
                setRowHeight(row, needed);
    }
    QTableView::paintEvent(event);
}

void _TTabela::focusInEvent(QFocusEvent *event)
{
    QTableView::focusInEvent(event);
    showHint();
}

// --- Totals

SummaryGrid *_TTabela::Utworz_TabStw()
{
    if (!summary_)
        summary_ = new SummaryGrid(*this, parentWidget());
    showRowCount();
    return summary_;
}

void _TTabela::RefreshSumsLabel(int col, const QString &label)
{
    Utworz_TabStw()->setLabel(col, label);
}
