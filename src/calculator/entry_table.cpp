#include "calculator/entry_table.h"

#include "calculator/typed_change.h"
#include "core/money.h"
#include "toolkit/announcement.h"
#include "toolkit/elided_label.h"
#include "toolkit/index_definition.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"
#include "toolkit/summary_grid.h"

#include <QEvent>
#include <QLabel>
#include <QScopedValueRollback>
#include <QToolBar>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

namespace
{
// The ground of what is typed, once it is calculated; of results that are none, or not any more;
// and of a table that takes no part.
constexpr QColor calculated{239, 242, 245};
constexpr QColor noResult = Look::ground;
constexpr QColor switchedOff{214, 222, 230};
// An amount that is nothing lets the others stand out, and so does a result that is out of date.
constexpr QColor quiet = Look::quietText;
} // namespace

EntryTable::EntryTable(const TableNames &names, const _TSetP &record,
                       std::span<const TableColumn> columns, const CalculatorParts &parts)
    : names_(names)
    , parts_(parts)
    , record_(record)
    , fields_(columnsOf(record, columns))
    , title_(new QLabel)
    , resultText_(new ElidedLabel)
    , marks_(new QLabel)
    , bar_(new QToolBar)
    , grid_(new _TTabela(withDictionaries(fields_, parts.services), parts.services, this))
    , body_(new QWidget)
{
    for (const TableColumn &column : columns) {
        isResult_.push_back(column.isResult);
        grounds_.push_back(column.ground == 0 ? QColor() : QColor(column.ground));
    }
    grid_->OnReportError = [&line = parts.KomLine](int code, const QString &text) {
        line.ShowError(code, text);
    };
    grid_->Utworz_TabStw();
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->addLayout(makeHeading());
    layout->addWidget(body_, 1);
    auto *rows = new QVBoxLayout(body_);
    rows->setContentsMargins(0, 0, 0, 0);
    rows->setSpacing(0);
    rows->addWidget(grid_, 1);
    rows->addWidget(grid_->Utworz_TabStw());
    setFocusProxy(grid_);

    grid_->OnCellColour = [this](int col, int) {
        if (!takesPart_)
            return switchedOff;
        if (!parts_.result.isCurrent())
            return isResult(col) ? noResult : QColor();
        const QColor &own = grounds_[size_t(col - 1)];
        return own.isValid() ? own : calculated;
    };
    grid_->OnTextColour = [this](int col, int row) {
        if (isResult(col) && !parts_.result.isCurrent())
            return quiet;
        const bool isNothing = row == 0
                                   ? isAmount(col) && IsZeroAmount(grid_->rows().ColTotals(col))
                                   : grid_->cellText(col, row).trimmed() == u"0,00";
        return isNothing ? quiet : QColor();
    };
    grid_->OnCellAccepted = [this](_TTabela &) { cellAccepted(); };
    grid_->OnTyping = [this] {
        return [typed = TypedChange(parts_)](int changes) { typed.takeBack(changes); };
    };
    grid_->OnMark = [this](_TTabela &, bool) { showMarks(); };
    grid_->LastColumnToPassOn = [this] { return lastColumnToPassOn(); };
    connect(&parts.result, &ResultState::changed, this, &EntryTable::showColours);
    followRows();
    showMarks();
    useColumns(columns);
}

QLayout *EntryTable::makeHeading()
{
    QFont bold = Look::textFont();
    bold.setBold(true);
    title_->setFont(bold);
    title_->setBuddy(grid_);
    title_->installEventFilter(this);
    resultText_->setFont(bold);
    resultText_->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    marks_->setPixmap(Look::icon(u"message-warning"_s).pixmap(16, 16));
    bar_->setIconSize({18, 18});
    bar_->setStyleSheet(u"QToolBar { border: none; padding: 1px; spacing: 1px; }"
                        "QToolBar QToolButton { padding: 3px 5px; }"_s);

    auto *heading = new QHBoxLayout;
    heading->setContentsMargins(Look::gap / 2, 0, 0, 0);
    heading->setSpacing(Look::gap);
    heading->addWidget(title_);
    heading->addWidget(marks_);
    heading->addSpacing(Look::margin);
    heading->addWidget(resultText_, 1);
    heading->addWidget(bar_);
    return heading;
}

void EntryTable::setTitle(const QString &title)
{
    title_->setText(title);
    grid_->setAccessibleName(QString(title).remove(u'&'));
}

void EntryTable::setResultText(const QString &text)
{
    if (text == resultText_->text())
        return;
    resultText_->setText(text);
    announce(*resultText_);
}

void EntryTable::setTotalsLabel(QStringView column, const QString &label)
{
    grid_->RefreshSumsLabel(fields_.FindField(column), label);
}

void EntryTable::useColumns(std::span<const TableColumn> columns)
{
    grid_->UseColumns(columnsOf(record_, columns));
    for (const TableColumn &column : columns)
        if (!column.hint.isEmpty())
            grid_->SetColHint(fields_.FindField(column.field), column.hint.toString());
    fitWideColumn();
}

void EntryTable::hideColumns(QStringView names)
{
    for (const QStringView name : names.split(u' '))
        grid_->HideCol(fields_.FindField(name));
    fitWideColumn();
}

void EntryTable::showAllColumns()
{
    grid_->ShowAllCols();
    fitWideColumn();
}

void EntryTable::setWideColumn(QStringView column, int letters)
{
    wideColumn_ = fields_.FindField(column);
    wideColumnWidth_ = grid_->columnWidth(wideColumn_ - 1) +
                       letters * grid_->fontMetrics().horizontalAdvance(u'0');
}

void EntryTable::setTakesPart(bool takesPart)
{
    if (std::exchange(takesPart_, takesPart) == takesPart)
        return;
    parts_.result.outdate();
    showColours();
    Q_EMIT takesPartChanged();
}

void EntryTable::setCurrent(bool isCurrent)
{
    QPalette colours = title_->palette();
    colours.setColor(QPalette::WindowText, isCurrent ? Look::accent : Look::text);
    title_->setPalette(colours);
}

/// The grid of a closed table has no height, but the keyboard can still go there, which opens it.
void EntryTable::setOpen(bool isOpen)
{
    body_->setMaximumHeight(isOpen ? QWIDGETSIZE_MAX : 0);
    setMaximumHeight(isOpen ? QWIDGETSIZE_MAX : layout()->minimumSize().height());
}

/// The title leads into the grid, with the mouse as with its letter.
bool EntryTable::eventFilter(QObject *title, QEvent *event)
{
    if (event->type() == QEvent::MouseButtonPress)
        grid_->setFocus();
    return QWidget::eventFilter(title, event);
}

// --- Rows

bool EntryTable::isAmount(int col) const
{
    return fields_.GetDesc(col).ValueType == ValueType::ZD;
}

void EntryTable::cellAccepted()
{
    if (!grid_->CellChanged())
        return;
    const int col = grid_->CurCol();
    const int row = grid_->CurRow();
    if (isAmount(col) && grid_->CellIsEmpty(col, row) && !grid_->RowIsEmpty(row))
        grid_->FieldToCell(col, row);
    if (onCellChanged)
        onCellChanged(*grid_);
}

/// Empty rows come and go as the user walks through the table; they change nothing.
void EntryTable::followRows()
{
    const GridModel *rows = &grid_->rows();
    connect(rows, &GridModel::dataChanged, this, &EntryTable::userChanged);
    connect(rows, &GridModel::rowsMoved, this, &EntryTable::userChanged);
    connect(rows, &GridModel::rowsInserted, this, [this](const QModelIndex &, int first) {
        if (!grid_->RowIsEmpty(first + 1))
            userChanged();
    });
    connect(rows, &GridModel::rowsAboutToBeRemoved, this, [this](const QModelIndex &, int first) {
        if (!grid_->RowIsEmpty(first + 1))
            userChanged();
    });
}

void EntryTable::userChanged()
{
    if (isFilling_)
        return;
    parts_.result.outdate();
    parts_.changes.note();
}

void EntryTable::setRows(std::vector<Row> rows)
{
    const QScopedValueRollback filling(isFilling_, true);
    std::vector<RowTexts> texts;
    texts.reserve(rows.size());
    for (Row &row : rows)
        texts.push_back(std::move(row.texts));
    grid_->ClearRows();
    grid_->rows().appendTexts(std::move(texts));
    for (size_t i = 0; i < rows.size(); ++i)
        grid_->rows().setMarked(int(i) + 1, rows[i].isMarked);
    showMarks();
}

void EntryTable::addRow(const RowTexts &texts)
{
    const int last = grid_->DataRows();
    grid_->rows().insertTexts(grid_->RowIsEmpty(last) ? last : last + 1, {texts});
}

void EntryTable::setSettled(std::vector<Row> rows, QStringView date,
                            const std::function<bool(int row)> &isTyped)
{
    const QScopedValueRollback filling(isFilling_, true);
    const int col = grid_->CurCol();
    const bool isInNewRow = !isTyped(grid_->CurRow());
    for (int row = grid_->DataRows(); row >= 1; --row)
        if (!isTyped(row))
            grid_->DeleteRow(row);
    const bool typesLast = grid_->CurRow() == grid_->DataRows() &&
                           window()->focusWidget() == grid_; // also while a question closes
    // The current cell goes with its row.
    grid_->SortBy(date);
    for (size_t i = 0; i < rows.size(); ++i) {
        grid_->rows().setTexts(int(i) + 1, std::move(rows[i].texts));
        grid_->rows().setMarked(int(i) + 1, rows[i].isMarked);
    }
    // Whoever types at the end goes on there: behind a row that has moved stands another one.
    if (isInNewRow || (typesLast && grid_->CurRow() < grid_->DataRows())) {
        grid_->AppendRow();
        grid_->GoToCell(isInNewRow ? col : 1, grid_->DataRows());
    }
    showMarks();
}

void EntryTable::clearResults()
{
    const QScopedValueRollback filling(isFilling_, true);
    for (int row = 1; row <= grid_->DataRows(); ++row) {
        RowTexts texts = grid_->rows().texts(row);
        for (int col = 1; col <= fields_.Count(); ++col)
            if (isResult(col))
                texts.setCell(col, {});
        grid_->rows().setTexts(row, std::move(texts));
    }
}

/// What is typed stands before the results.
int EntryTable::lastColumnToPassOn() const
{
    int last = fields_.Count();
    if (!parts_.result.isCurrent() || !takesPart_)
        for (last = 0; last < fields_.Count() && !isResult(last + 1);)
            ++last;
    return last;
}

double EntryTable::total(QStringView column) const
{
    return grid_->rows().ColTotals(fields_.FindField(column));
}

bool EntryTable::hasValues(QStringView names) const
{
    _TSetP row = fields_;
    for (const QStringView name : names.split(u' ')) {
        const int col = row.FindField(name);
        for (int number = 1; number <= grid_->DataRows(); ++number)
            if (row.SetTextOfCell(col, grid_->cellText(col, number), grid_->rows().calendar()) &&
                !row.IsEmptyOrZero(col))
                return true;
    }
    return false;
}

void EntryTable::clearColumns(QStringView names)
{
    for (const QStringView name : names.split(u' '))
        for (int row = 1; row <= grid_->DataRows(); ++row)
            grid_->SetCellText(row, fields_.FindField(name), {});
}

void EntryTable::SBtnZazClick()
{
    grid_->ZaznaczPlusSelect();
}

void EntryTable::SBtnDelZazClick()
{
    grid_->UnmarkAll();
}

void EntryTable::SBtnDelTabelaClick()
{
    if (grid_->IsEmpty() ||
        !parts_.services.prompter.mayLose(u"Czy usunąć dane  TABELI %1 ?"_s.arg(names_.name), {},
                                          u"Aktualizacja tabeli."_s))
        return;
    grid_->ClearRows();
    showMarks();
    userChanged();
}

void EntryTable::importRows()
{
    parts_.KomLine.Clear();
    const auto fault = grid_->ImportCSV(parts_.services.prompter);
    if (fault && !fault->isEmpty())
        parts_.KomLine.ShowError(0, *fault);
    else if (fault)
        parts_.KomLine.ShowInfo(u" Dane tabeli %1 zostały pobrane z pliku."_s.arg(names_.name));
}

void EntryTable::exportRows()
{
    parts_.KomLine.Clear();
    if (grid_->ExportCSV(parts_.services.prompter))
        parts_.KomLine.ShowInfo(u" Tabela %1 została zapisana w pliku."_s.arg(names_.copied));
}

// --- Looks

void EntryTable::showMarks()
{
    const int count = grid_->rows().MarkedCount();
    marks_->setVisible(count > 0);
    marks_->setToolTip(
        u"# Zaznaczone wiersze tabeli zostaną opuszczone w obliczeniach: %1"_s.arg(count));
}

void EntryTable::showColours()
{
    QPalette colours = resultText_->palette();
    colours.setColor(QPalette::WindowText, parts_.result.isCurrent() ? Look::text : quiet);
    resultText_->setPalette(colours);
    grid_->viewport()->update();
    grid_->Utworz_TabStw()->viewport()->update();
}

void EntryTable::fitWideColumn()
{
    if (wideColumn_ < 1)
        return;
    const int others = grid_->TotalWidth() - grid_->columnWidth(wideColumn_ - 1);
    grid_->setColumnWidth(wideColumn_ - 1, std::max(wideColumnWidth_, grid_->width() - others));
}

void EntryTable::resizeEvent(QResizeEvent *event)
{
    QWidget::resizeEvent(event);
    fitWideColumn();
}
