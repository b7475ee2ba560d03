#include "forms/windows/field_table.h"

#include "forms/windows/field_options.h"
#include "print/form_definition_text.h"
#include "toolkit/look.h"
#include "toolkit/record_grid.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QLabel>
#include <QSignalBlocker>
#include <QVBoxLayout>

#include <cmath>

using namespace Qt::StringLiterals;

static constexpr QStringView fontColumns[] = {u"FS", u"FN", u"FSt", u"FC"};

/// "12 ZD 2": without a width there would be nothing to print.
static FieldVerdict checkFormat(const QString &format)
{
    constexpr int wrongForm = 4;
    _TSetP tried;
    const int n = tried.AddFieldDef(u"{x||%1}"_s.arg(format));
    return n > 0 && tried.GetDesc(n).Width > 0 ? 0 : wrongForm;
}

FieldTable::FieldTable(const WindowServices &services, _TKomLineGOX &line, QWidget *parent)
    : QWidget(parent)
    , row_(fieldTable())
    , grid_(new _TTabela(row_, services, this, 6))
    , LabHint_(new QLabel)
{
    grid_->setObjectName(u"TabelaOpisPol"_s);
    grid_->setAccessibleName(u"Pola formularza"_s);
    setFocusProxy(grid_);
    grid_->HintLabel = LabHint_;
    int number = 0;
    for (const FieldColumn &column : fieldColumns())
        grid_->SetColHint(++number, column.hint.toString());
    grid_->OnReportError = [&line](int code, const QString &text) { line.ShowError(code, text); };
    grid_->OnRowEnter = [this](_TTabela &) { Q_EMIT rowEntered(); };
    const int format = row_.FindField(u"Format");
    grid_->SetCheckRoutine(
        format, [this, format](_TTabela &) { return checkFormat(row_.GetText(format)); });
    const GridModel *rows = &grid_->rows();
    connect(rows, &GridModel::dataChanged, this, &FieldTable::changed);
    connect(rows, &GridModel::rowsRemoved, this, &FieldTable::changed);
    connect(rows, &GridModel::rowsMoved, this, &FieldTable::changed);
    connect(grid_, &QAbstractItemView::doubleClicked, this, [this](const QModelIndex &cell) {
        if (cell.column() + 1 == row_.FindField(u"Opcje"))
            TabelaOpisPolDblClick();
    });
    makeRowMenu();

    LabHint_->setWordWrap(true);
    LabHint_->setAlignment(Qt::AlignTop);
    LabHint_->setMinimumHeight(2 * fontMetrics().lineSpacing());
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(Look::gap / 2);
    column->addWidget(grid_, 1);
    column->addWidget(LabHint_);
}

void FieldTable::makeRowMenu()
{
    grid_->setContextMenuPolicy(Qt::ActionsContextMenu);
    const auto add = [this](const QString &name, const QString &text, auto routine) {
        auto *action = new QAction(text, grid_);
        action->setObjectName(name);
        connect(action, &QAction::triggered, this, routine);
        grid_->addAction(action);
    };
    add(u"Wstawwiersz1"_s, u"Wstaw wiersz"_s, [this] { grid_->InsertRow(grid_->CurRow()); });
    add(u"TMI_Kopiuj"_s, u"Kopiuj wartość pola w dół"_s, [this] { TMI_KopiujClick(); });
    add(u"TMI_DelRow"_s, u"Usuń wiersz"_s, [this] { grid_->DeleteRow(grid_->CurRow()); });
}

void FieldTable::load(const _TSetP &form)
{
    const QSignalBlocker quiet(this);
    grid_->ClearRows();
    for (int n = 1; n <= form.Count(); ++n) {
        describeField(form, n, row_);
        grid_->AppendRow();
        grid_->RecordToRow(grid_->DataRows());
    }
    grid_->GoToCell(1, 1);
    grid_->ClearModified();
}

QStringList FieldTable::lines()
{
    QStringList lines;
    for (int row = 1; row <= grid_->DataRows(); ++row) {
        grid_->RowToRecordAt(row);
        if (!grid_->RowIsEmpty(row))
            lines += fieldLine(row_);
    }
    return lines;
}

bool FieldTable::accept()
{
    return grid_->CellIsEmpty(grid_->CurCol(), grid_->CurRow()) || grid_->AcceptCell();
}

bool FieldTable::currentIsEmpty() const
{
    return grid_->RowIsEmpty(grid_->CurRow());
}

// --- Places and fonts

void FieldTable::fill(QStringView column, const QString &text)
{
    grid_->SetCellText(grid_->CurRow(), row_.FindField(column), text);
}

void FieldTable::place(int page, QPointF millimetres, const _TSetP &font)
{
    const int row = grid_->CurRow();
    const auto fillEmpty = [&](QStringView column, const QString &text) {
        if (grid_->CellIsEmpty(row_.FindField(column), row))
            fill(column, text);
    };
    const auto hundredths = [](double length) {
        return QString::number(std::floor(length * 100) / 100, 'f', 2);
    };
    fillEmpty(u"Nstr", QString::number(page));
    fillEmpty(u"X", hundredths(millimetres.x()));
    fillEmpty(u"Y", hundredths(millimetres.y()));
    for (const QStringView column : fontColumns)
        fillEmpty(column, font.GetTrimText(font.FindField(column)));
    for (const QStringView column : {u"idp", u"Opis", u"Format"})
        if (const int col = row_.FindField(column); grid_->CellIsEmpty(col, row)) {
            grid_->setFocus();
            grid_->GoToCell(col, row);
            break;
        }
    Q_EMIT rowEntered();
}

void FieldTable::setFont(const _TSetP &font)
{
    for (const QStringView column : fontColumns)
        fill(column, font.GetTrimText(font.FindField(column)));
}

FieldTable::Place FieldTable::currentPlace()
{
    grid_->RowToRecordAt(grid_->CurRow());
    return {row_.GetInt(row_.FindField(u"Nstr")),
            {row_.GetReal(row_.FindField(u"X")), row_.GetReal(row_.FindField(u"Y"))}};
}

// --- What helps to fill the rows

void FieldTable::TMI_KopiujClick()
{
    const int col = grid_->CurCol();
    const QString text = grid_->cellText(col, grid_->CurRow());
    for (int row = grid_->CurRow() + 1; row <= grid_->DataRows(); ++row)
        grid_->SetCellText(row, col, text);
}

void FieldTable::TabelaOpisPolDblClick()
{
    const QString present = grid_->cellText(grid_->CurCol(), grid_->CurRow());
    if (const auto chosen = chooseFieldOptions(present, this))
        fill(u"Opcje", *chosen);
}
