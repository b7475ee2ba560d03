// How a record grid looks: its titles and row numbers, which columns it shows and how wide, the
// heights of its rows, and the row of totals.
#include "toolkit/grid_delegate.h"
#include "toolkit/grid_header.h"
#include "toolkit/look.h"
#include "toolkit/record_grid.h"
#include "toolkit/summary_grid.h"

#include <QScrollBar>
#include <QToolButton>

#include <algorithm>

using namespace Qt::StringLiterals;

void _TTabela::setUpHeaders()
{
    setHorizontalHeader(titles_);
    titles_->currentSection = [this] { return current_.column(); };

    setVerticalHeader(numbers_);
    numbers_->setSectionResizeMode(QHeaderView::Fixed);
    numbers_->setDefaultSectionSize(fontMetrics().height() + 7);
    numbers_->setSectionsMovable(true);
    connect(numbers_, &QHeaderView::sectionMoved, this,
            [this](int, int from, int to) { rowDragged(from, to); });
    numbers_->currentSection = [this] { return current_.row(); };
    // The row that is left goes when it is empty. The one under the mouse is still the one to drag.
    numbers_->beforePress = [this](int row, Qt::KeyboardModifiers held) {
        if (held & Qt::ShiftModifier) {
            const auto [first, last] = std::minmax({row, current_.row()});
            setFocus(); // a cell that is being typed closes
            selectionModel()->select({rows().index(first, 0), rows().index(last, FieldCount() - 1)},
                                     QItemSelectionModel::ClearAndSelect);
            return -1;
        }
        const QPersistentModelIndex cell = rows().index(row, titles_->logicalIndexAt(0));
        setCurrentIndex(cell);
        return current_ == cell ? cell.row() : -1;
    };
    numbers_->colourOf = [this](int section) {
        return RowIsMarked(section + 1) ? Look::warning : QColor();
    };

    setCornerButtonEnabled(false);
    corner_->setFont(Look::fixedFont());
    corner_->setStyleSheet(
        u"border: 0 solid %1; border-width: 0 1px 1px 0; background: %2;"
        "color: %3;"_s.arg(Look::border.name(), Look::tint.name(), Look::quietText.name()));
    corner_->setFocusPolicy(Qt::NoFocus);
    connect(corner_, &QToolButton::clicked, this, [this] {
        setFocus(); // a cell that is being typed closes
        selectAll();
    });
}

// --- Columns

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

// --- Sizes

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
    const int width = numbers_->fontMetrics().horizontalAdvance(u"%1#"_s.arg(DataRows(), 4)) + 10;
    numbers_->viewport()->update();
    for (QHeaderView *header :
         {static_cast<QHeaderView *>(numbers_), summary_ ? summary_->verticalHeader() : nullptr}) {
        if (!header || header->minimumWidth() == width)
            continue;
        header->setFixedWidth(width);
        Q_EMIT header->geometriesChanged(); // the cells make room
    }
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
