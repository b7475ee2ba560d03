// What may be typed in the form of a receivables document, and what happens to it there.
#include "rates/work_calendar.h"
#include "rn/due_date.h"
#include "rn/markers.h"
#include "rn/windows/due_date_options.h"
#include "rn/windows/rn_form.h"
#include "rn/windows/rn_view.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QApplication>

using namespace Qt::StringLiterals;

// --- Before a calculation

/// Takes over the text that is being typed, as if its cell were left.
bool RnForm::acceptTyped()
{
    EntryTable *table = tables_->current();
    if (!table)
        return true;
    const bool isAccepted = table->grid().AcceptCell();
    if (isAccepted)
        table->grid().RememberCellText();
    return isAccepted;
}

bool RnForm::check()
{
    if (!acceptTyped() || !ParDok_->CheckAllFields())
        return false;
    const RnDocument typed = document();
    if (typed.header.DtBr == 0) {
        statusLine_.ShowError(
            0, u"Nie podano daty: \"%1\""_s.arg(code_.schedule ? u"Początek okresu ratalnego"_s
                                                               : u"Rozliczenie na dzień"_s));
        goToDate();
        return false;
    }
    _TTabela &owed = TabN().grid();
    if (typed.receivables.empty()) {
        statusLine_.ShowError(0, u"Nie podano terminu zapłaty."_s);
        owed.setFocus();
        owed.GoToCell(owed.FieldSet().FindField(u"TerZ"), 1);
        return false;
    }
    return owed.CheckAllRows() && TabW().grid().CheckAllRows();
}

FieldVerdict RnForm::verdict(const std::optional<EntryFault> &fault, const _TTabela &grid)
{
    constexpr int told = 1000;
    if (!fault)
        return 0;
    const int field = grid.FieldSet().FindField(fault->field);
    if (fault->text.isEmpty())
        return {fault->code, field};
    statusLine_.ShowError(0, fault->text);
    return {told, field};
}

bool RnForm::isReadable()
{
    if (!ParDok_->CheckAllFields())
        return false;
    for (EntryTable *table : {&TabN(), &TabW()}) {
        _TTabela &grid = table->grid();
        for (int row = 1; row <= grid.DataRows(); ++row)
            for (int col = 1; col <= grid.FieldCount(); ++col)
                if (grid.rows().isRefused(col, row)) {
                    grid.setFocus();
                    grid.GoToCell(col, row);
                    statusLine_.ShowError(
                        0, refusedText(grid.rows(), {{row, col, grid.cellText(col, row)}}));
                    return false;
                }
    }
    return true;
}

// --- Cells

FieldVerdict RnForm::checkPaymentCell(_TTabela &grid)
{
    if (grid.CurCol() != grid.FieldSet().FindField(u"OpisWpl"))
        return 0;
    const QString error = GetDateMarker(grid.FieldSet().GetText(grid.CurCol()), 0).error;
    return error.isEmpty() ? 0 : verdict(EntryFault{u"OpisWpl", 0, error}, grid);
}

void RnForm::cellAccepted(_TTabela &grid)
{
    if (!grid.CellChanged())
        return;
    const int col = grid.CurCol();
    const PoleDesc &field = grid.FieldSet().GetDesc(col);
    const bool isEmpty = grid.CellIsEmpty(col, grid.CurRow());
    if (isEmpty && field.ValueType == ValueType::ZD && !grid.RowIsEmpty(grid.CurRow()))
        grid.FieldToCell(col, grid.CurRow());
    else if (!isEmpty && field.Name == u"TerZ")
        moveDueDate(grid);
}

void RnForm::moveDueDate(_TTabela &grid)
{
    const int col = grid.CurCol();
    const auto found = dueDateOnDayOff(grid.FieldSet().GetDate(col), dueDateRule(code_), workDays_);
    if (!found)
        return;
    bool isMoved = dueDates_.move() == DueDateOptions::Always;
    if (dueDates_.move() == DueDateOptions::Ask)
        isMoved = services_.prompter.MessQuestAskOwned(
                      this, found->question(), u"*** Uwaga dzień wolny od pracy ***"_s,
                      u"T a k| N i e"_s, 0, MessageIcon::Question, true) == 1;
    if (isMoved) {
        grid.FieldSet().SetDate(col, found->workDay);
        grid.FieldToCell(col, grid.CurRow());
    }
    statusLine_.ShowWarning(isMoved ? found->movedText() : found->why);
    QApplication::beep();
}

// --- Columns that come and go

bool RnForm::hasAmounts(EntryTable &table, QStringView column)
{
    _TSetP row = table.grid().FieldSet();
    const int col = row.FindField(column);
    bool isFound = false;
    for (int number = 1; number <= table.grid().DataRows() && !isFound; ++number)
        isFound = row.SetText(col, table.grid().cellText(col, number)) && !row.IsEmptyOrZero(col);
    return isFound;
}

static void clearColumns(_TTabela &grid, QStringView names)
{
    for (const QStringView name : names.split(u' '))
        for (int row = 1; row <= grid.DataRows(); ++row)
            grid.SetCellText(row, grid.FieldSet().FindField(name), {});
}

void RnForm::removeWriteOffs()
{
    clearColumns(TabN().grid(), u"kwtODP dtODP DtFKODP OpisODP");
}

void RnForm::removeRefunds()
{
    clearColumns(TabW().grid(), u"kwtZwrt dtZwrt OpisZwrt");
}
