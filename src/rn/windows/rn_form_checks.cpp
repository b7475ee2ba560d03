// What may be typed in the form of a receivables document, and what happens to it there.
#include "rates/work_calendar.h"
#include "rn/due_date.h"
#include "rn/windows/due_date_options.h"
#include "rn/windows/rn_form.h"
#include "rn/windows/rn_view.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QApplication>

using namespace Qt::StringLiterals;

// --- Before a calculation

bool RnForm::check()
{
    if (!CalculatorForm::check())
        return false;
    const RnDocument typed = document();
    if (typed.header.DtBr == 0) {
        tell(checkSettlementDate(typed));
        goToField(u"DtBr");
        return false;
    }
    if (typed.receivables.empty()) {
        tell(u"Nie podano terminu zapłaty."_s);
        goToWrongCell(TabN(), u"TerZ", 1);
        return false;
    }
    return TabN().grid().CheckAllRows() && TabW().grid().CheckAllRows();
}

FieldVerdict RnForm::verdict(const std::optional<EntryFault> &fault, const _TTabela &grid)
{
    if (!fault)
        return 0;
    const int field = grid.FieldSet().FindField(fault->field);
    if (fault->text.isEmpty())
        return {fault->code, field};
    tell(fault->text);
    return {FieldVerdict::AlreadyTold, field};
}

// --- Cells

FieldVerdict RnForm::checkPaymentCell(_TTabela &grid)
{
    if (grid.CurCol() != grid.FieldSet().FindField(u"OpisWpl"))
        return 0;
    return verdict(checkDateMarker(u"OpisWpl", grid.FieldSet().GetText(grid.CurCol())), grid);
}

void RnForm::moveDueDate(_TTabela &grid)
{
    const int col = grid.CurCol();
    if (grid.FieldSet().GetName(col) != u"TerZ" || grid.CellIsEmpty(col, grid.CurRow()))
        return;
    const auto found = dueDateOnDayOff(grid.FieldSet().GetDate(col), dueDateRule_, workDays_);
    if (!found)
        return;
    bool isMoved = dueDates_.move() == DueDateOptions::Always;
    if (dueDates_.move() == DueDateOptions::Ask)
        isMoved = parts_.services.prompter.MessQuestAskOwned(
                      this, found->question(), u"*** Uwaga dzień wolny od pracy ***"_s,
                      u"T a k| N i e"_s, 0, MessageIcon::Question, true) == 1;
    if (isMoved) {
        grid.FieldSet().SetDate(col, found->workDay);
        grid.FieldToCell(col, grid.CurRow());
    }
    parts_.KomLine.ShowWarning(isMoved ? found->movedText() : found->why);
    QApplication::beep();
}
