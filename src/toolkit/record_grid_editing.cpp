// Typing in a record grid: its keys, the checks of cells and rows, and dictionaries.
#include "core/dictionary.h"
#include "core/text_tools.h"
#include "toolkit/dictionary_picker.h"
#include "toolkit/index_definition.h"
#include "toolkit/input_filter.h"
#include "toolkit/record_grid.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QScopedValueRollback>

#include <algorithm>

using namespace Qt::StringLiterals;

// --- Checks

bool _TTabela::isReadOnly(int col) const
{
    return !isEditable_ || FieldSet().GetDesc(col).State & FieldState::Locked;
}

/// Reads a cell into the field set and shows the value in its usual form: "x" becomes today's date,
/// but only where it is being typed. Where it was pasted it is refused, as the cell shows.
FieldVerdict _TTabela::takeCell(int col, int row, int moreOptions)
{
    const QString text = cellText(col, row);
    if (const int code = FieldSet().SetInputTextErr(col, text, rows().calendar(), moreOptions))
        return {code, col};
    const bool isTyped = isTyping() && col == CurCol() && row == CurRow();
    if (!isTyped && rows().isRefused(col, row))
        return {FieldVerdict::WrongValue, col};
    if (IsNotBlank(text)) {
        if (const int code = dictionaryFault(FieldSet(), col))
            return {code, col};
        if (isTyped)
            setTyped(FieldSet().GetText(col));
        else
            FieldToCell(col, row);
    }
    return ownCheck(col);
}

FieldVerdict _TTabela::ownCheck(int col)
{
    const Check &check = checks_[size_t(col - 1)];
    FieldVerdict verdict = check ? check(*this) : FieldVerdict();
    if (verdict.field == 0)
        verdict.field = col;
    return verdict;
}

bool _TTabela::AcceptCell()
{
    const int col = CurCol();
    if (col < 1 || isReadOnly(col))
        return true;
    FieldVerdict verdict = takeCell(col, CurRow(), 0);
    if (verdict.code == 0 && OnCellCheck)
        verdict = OnCellCheck(*this);
    if (verdict.code != 0) {
        if (verdict.field == 0)
            verdict.field = col;
        Test_ib(verdict);
        return false;
    }
    if (OnCellAccepted)
        OnCellAccepted(*this);
    closeBox();
    return true;
}

bool _TTabela::CheckRow()
{
    errorCell_ = QModelIndex();
    if (RowCursor() < 1)
        return true;
    FieldSet().ClearValues();
    FieldVerdict verdict;
    for (int col = 1; col <= FieldCount() && verdict.code == 0; ++col) {
        const bool required = FieldSet().GetDesc(col).Options & TextOption::NPT;
        verdict = takeCell(col, RowCursor(), required ? TextOption::NP : 0);
    }
    if (verdict.code == 0 && OnRowCheck) {
        verdict = OnRowCheck(*this);
        if (verdict.field == 0)
            verdict.field = FieldCount();
    }
    if (verdict.code == 0)
        return true;
    errorCell_ = rows().index(RowCursor() - 1, std::clamp(verdict.field, 1, FieldCount()) - 1);
    Test_ib(verdict);
    return false;
}

/// An empty row among others is no record; it only waits for the next one.
bool _TTabela::AllRowsValid()
{
    errorCell_ = QModelIndex();
    bool ok = true;
    for (Rewind(); ok && NextRow();)
        ok = (DataRows() > 1 && RowIsEmpty(RowCursor())) || CheckRow();
    return ok;
}

bool _TTabela::AllCellsReadable()
{
    for (int row = 1; row <= DataRows(); ++row)
        for (int col = 1; col <= FieldCount(); ++col) {
            if (!rows().isRefused(col, row))
                continue;
            GoToWrongCell(col, row);
            if (OnReportError)
                OnReportError(0, refusedText(rows(), {{row, col, cellText(col, row)}}));
            return false;
        }
    return true;
}

bool _TTabela::CheckAllRows()
{
    AllRowsValid();
    return FocusErrorCell();
}

bool _TTabela::FocusErrorCell()
{
    if (!errorCell_.isValid())
        return true;
    const bool isBeingTyped = isTyping() && errorCell_ == current_;
    setFocus();
    ShowCol(errorCell_.column() + 1);
    if (isBeingTyped)
        openEditor(); // Escape still gives back the text before
    else
        enter(errorCell_, false);
    return false;
}

void _TTabela::GoToWrongCell(int col, int row)
{
    errorCell_ = rows().index(row - 1, col - 1);
    FocusErrorCell();
}

void _TTabela::Test_ib(const FieldVerdict &verdict)
{
    constexpr int lastWorded = 100;
    if (verdict.code == 0)
        return;
    if (!OnReportError) {
        if (verdict.code > 0)
            QApplication::beep();
    } else if (verdict.code < 0 || verdict.code > lastWorded) {
        OnReportError(verdict.code, {});
    } else {
        OnReportError(0, u"Błąd: "_s + fieldMessage(FieldWording::Grid, verdict.code,
                                                    FieldSet().GetPlainCaption(verdict.field),
                                                    verdict.MessageText));
    }
}

void _TTabela::SetCheckRoutine(int col, Check routine)
{
    if (col >= 1 && col <= FieldCount())
        checks_[size_t(col - 1)] = std::move(routine);
}

// --- Entering a cell

void _TTabela::Tab1Wejscie_do_pola(bool rowChanged)
{
    RememberCellText();
    if (CellIsEmpty(CurCol(), CurRow()))
        fillFromKeyDict();
    else
        CellToField(CurCol(), CurRow());
    showHint();
    if (rowChanged && OnRowEnter)
        OnRowEnter(*this);
    if (OnCellEnter)
        OnCellEnter(*this);
}

/// An empty cell that describes the key in another one takes what the key's dictionary says of it.
void _TTabela::fillFromKeyDict()
{
    const int key = FieldSet().GetDesc(CurCol()).KeyField;
    const SlownikHandle *dictionary = FieldSet().GetDesc(key).DictHandle;
    if (!dictionary || isReadOnly(CurCol()) || CellIsEmpty(key, CurRow()))
        return;
    CellToField(key, CurRow());
    if (const auto description = LookupPOWl(dictionary, FieldSet().GetBin(key))) {
        FieldSet().SetText(CurCol(), *description);
        typed(FieldSet().GetText(CurCol()));
    }
}

void _TTabela::showHint()
{
    if (HintLabel && hasFocus() && !hints_.isEmpty())
        HintLabel->setText(titleOf(CurCol()) + u" - "_s + hints_.value(CurCol()));
}

void _TTabela::focusInEvent(QFocusEvent *event)
{
    QTableView::focusInEvent(event);
    showHint();
}

/// A table that was closed had no height to show its cell in.
void _TTabela::resizeEvent(QResizeEvent *event)
{
    QTableView::resizeEvent(event);
    if (hasFocus() && event->oldSize().height() <= 0)
        scrollTo(current_);
}

// --- The text of the current cell

/// Each key changes the cell itself, so whoever reads the table while a cell is being typed sees
/// what the user sees.
void _TTabela::typed(const QString &text)
{
    if (QWidget *box = indexWidget(current_))
        box->setStyleSheet({}); // it may be red
    setTyped(text);
}

/// A cell that has its old text again was not changed.
void _TTabela::setTyped(const QString &text)
{
    const QString present = cellText(CurCol(), CurRow());
    if (text == present)
        return;
    if (!typing_)
        typing_ = Typing{.before = present, .takeBack = OnTyping ? OnTyping() : TakeBack()};
    ++typing_->changes;
    rows().setCell(CurCol(), CurRow(), text);
    TableModified = true;
    if (text != typing_->before)
        return;
    const Typing ended = *std::exchange(typing_, {});
    if (ended.takeBack)
        ended.takeBack(ended.changes);
}

/// Once its box has closed, a text stands in its usual form, if the field can read it.
void _TTabela::settleTyped()
{
    _TSetP reader = FieldSet();
    const QString text = cellText(CurCol(), CurRow());
    if (IsNotBlank(text) && reader.SetInputText(CurCol(), text, rows().calendar()))
        setTyped(reader.GetText(CurCol()));
}

void _TTabela::Kopiuj_pole_z_gory()
{
    if (CurRow() > 1)
        typed(cellText(CurCol(), CurRow() - 1));
}

void _TTabela::Usun_pole()
{
    typed({});
}

void _TTabela::emptySelected()
{
    const CellBlock block = selectedBlock();
    if (block.isOneCell()) {
        Usun_pole();
        return;
    }
    RememberCellText(); // Escape would give back a part
    const bool rowsGo = isOfWholeRows(block);
    for (int row = block.top; row <= block.bottom; ++row) {
        RowTexts texts = rows().texts(row);
        for (int col = 1; col <= FieldCount(); ++col) {
            const bool isCut =
                rowsGo || (col >= block.left && col <= block.right && !isColumnHidden(col - 1));
            if (!isCut || isReadOnly(col) || CellIsEmpty(col, row))
                continue;
            texts.setCell(col, {});
            TableModified = true;
        }
        rows().setTexts(row, std::move(texts));
        if (rowsGo)
            Zaznacz(row, MarkMode::Unmark);
    }
}

bool _TTabela::offersDictionary() const
{
    return FieldSet().HasDict(CurCol()) && !isReadOnly(CurCol());
}

void _TTabela::Przegladanie_slownika()
{
    if (!offersDictionary())
        return;
    const PoleDesc &field = FieldSet().GetDesc(CurCol());
    if (field.IndexDef) {
        // The user may go elsewhere in the table while the entries are shown.
        field.IndexDef->open(this, cellText(CurCol(), CurRow()),
                             [this, col = CurCol()](const QString &key) {
                                 Test_ib(-1);
                                 if (goTo(col, CurRow()))
                                     typed(key.left(FieldSet().GetDesc(col).Width));
                             });
        return;
    }
    openEditor();
    if (QWidget *box = indexWidget(current_)) {
        auto *picker = new _TSlownik_OWL(*field.DictHandle, box);
        picker->Popup(cellText(CurCol(), CurRow()), [this](const QString &key) {
            Test_ib(-1);
            typed(key);
        });
    }
}

// --- Keys

/// Enter is also beside the digits, where amounts are typed.
static Qt::KeyboardModifiers heldKeys(const QKeyEvent &key)
{
    return key.modifiers() & ~Qt::KeypadModifier;
}

void _TTabela::refuseKey()
{
    QApplication::beep();
}

/// Enter leads to columns of results, too, so the message says how to go on from there.
bool _TTabela::isOpenToKeys()
{
    if (!isReadOnly(CurCol()))
        return true;
    QString why = WhyLocked;
    if (isEditable_)
        why = u"W kolumnie \"%1\" nie można pisać."_s.arg(titleOf(CurCol()).trimmed());
    if (takesRows())
        why += u" Nowy wiersz: Shift+Enter"_s;
    if (!why.isEmpty())
        Test_ib({99, CurCol(), why});
    refuseKey();
    return false;
}

int _TTabela::visibleColumn(int col, int step) const
{
    do {
        col += step;
    } while (col >= 1 && col <= FieldCount() && isColumnHidden(col - 1));
    return col;
}

/// New rows begin in the first column. Where that is locked, all rows are given.
bool _TTabela::takesRows() const
{
    return !isReadOnly(visibleColumn(0, +1));
}

/// To the next cell of the row, then to the next row; behind the last one a row is added.
void _TTabela::goOn(bool toNextRow)
{
    const int next = visibleColumn(CurCol(), +1);
    const int first = visibleColumn(0, +1);
    if (next <= FieldCount() && !toNextRow)
        goTo(next, CurRow());
    else if (CurRow() < DataRows())
        goTo(first, CurRow() + 1);
    else if (takesRows())
        openNewRow(first);
    else if (isTyping())
        stayInCell();
    else
        refuseKey();
}

/// What was typed there is taken, and Escape gives nothing back any more.
void _TTabela::stayInCell()
{
    if (leaveCell())
        RememberCellText();
}

/// An empty last row is the new one already. An added one goes again when the present cell is held.
void _TTabela::openNewRow(int col)
{
    const bool isAdded = AddRowAtEnd();
    if (!goTo(col, DataRows()) && isAdded)
        DeleteRow(DataRows());
}

/// Tab goes on as Enter does where something is typed, and behind an empty last row, or one that no
/// other can follow, out of the table. What is only read is walked through with the arrows, so that
/// the buttons behind it are near.
void _TTabela::tabOn()
{
    const bool isLast = CurRow() == DataRows() && visibleColumn(CurCol(), +1) > FieldCount();
    const bool isEnd = isLast && !isTyping() && (RowIsEmpty(CurRow()) || !takesRows());
    if (!isEditable_ || isEnd)
        focusNextChild();
    else
        goOn(false);
}

void _TTabela::tabBack()
{
    const int before = visibleColumn(CurCol(), -1);
    if (!isEditable_)
        focusPreviousChild();
    else if (before >= 1)
        goTo(before, CurRow());
    else if (CurRow() > 1)
        goTo(visibleColumn(FieldCount() + 1, -1), CurRow() - 1);
    else
        focusPreviousChild();
}

void _TTabela::takeBack()
{
    typed(TextBeforeEdit());
    closeBox();
}

void _TTabela::goAbove()
{
    if (RowIsEmpty(CurRow()) || leaveCell())
        AboveControl->setFocus(Qt::BacktabFocusReason);
}

bool _TTabela::controlKey(int key)
{
    if (key != Qt::Key_Y && key != Qt::Key_Backslash)
        return false;
    if (!isOpenToKeys())
        return true;
    if (key == Qt::Key_Y)
        Usun_pole();
    else
        Kopiuj_pole_z_gory();
    return true;
}

/// True when the key has been dealt with.
bool _TTabela::gridKey(const QKeyEvent &key)
{
    if (isDictionaryKey(key)) {
        Przegladanie_slownika();
        return true;
    }
    if (key.modifiers() == Qt::ControlModifier && controlKey(key.key()))
        return true;
    switch (key.key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter: goOn(heldKeys(key) == Qt::ShiftModifier); return true;
    case Qt::Key_Tab: tabOn(); return true;
    case Qt::Key_Backtab: tabBack(); return true;
    case Qt::Key_Escape:
        if (!isTyping() && !CellChanged())
            return false;
        takeBack();
        return true;
    case Qt::Key_Up:
        if (CurRow() > 1 || !AboveControl || key.modifiers() & Qt::ShiftModifier)
            return false;
        goAbove();
        return true;
    case Qt::Key_Down:
        if (!takesRows() || CurRow() < DataRows() || RowIsEmpty(CurRow()) ||
            heldKeys(key) != Qt::NoModifier)
            return false;
        openNewRow(CurCol());
        return true;
    case Qt::Key_Delete:
        if (isOpenToKeys())
            emptySelected();
        return true;
    default: break;
    }
    if (key.matches(QKeySequence::Copy) || key.matches(QKeySequence::Cut)) {
        CopySelectionToClipboard(false);
        if (key.matches(QKeySequence::Cut) && isOpenToKeys())
            emptySelected();
        return true;
    }
    if (key.matches(QKeySequence::Paste)) {
        pasteHere();
        return true;
    }
    return false;
}

/// A character begins to replace the text of the cell. The box that opens judges it.
bool _TTabela::typingKey(QKeyEvent *key)
{
    if (!isTyped(*key) || isTyping())
        return false;
    if (isReadOnly(CurCol()) && key->text() == u"`")
        Zaznacz(CurRow(), MarkMode::Toggle);
    else if (isOpenToKeys())
        edit(current_, AnyKeyPressed, key);
    return true;
}

/// Tab belongs to the table; Qt would pass the keyboard on to the next control. So does F2 where it
/// opens a cell, whatever it does elsewhere in the window.
bool _TTabela::event(QEvent *event)
{
    if (event->type() == QEvent::ShortcutOverride) {
        auto *key = static_cast<QKeyEvent *>(event);
        if (key->key() == Qt::Key_F2 && heldKeys(*key) == Qt::NoModifier && !isReadOnly(CurCol())) {
            event->accept();
            return true;
        }
    }
    if (event->type() == QEvent::KeyPress) {
        auto *key = static_cast<QKeyEvent *>(event);
        const bool isTab = key->key() == Qt::Key_Tab || key->key() == Qt::Key_Backtab;
        if (isTab && !(key->modifiers() & (Qt::ControlModifier | Qt::AltModifier))) {
            keyPressEvent(key);
            return true;
        }
    }
    return QTableView::event(event);
}

void _TTabela::keyPressEvent(QKeyEvent *event)
{
    secondClick_.stop();
    Test_ib(-1);
    event->accept();
    const bool extends = event->modifiers() & Qt::ShiftModifier;
    if (!extends && currentIndex() != current_)
        returnToCell();
    if (gridKey(*event) || typingKey(event))
        return;
    const QScopedValueRollback selecting(isSelecting_, extends);
    QTableView::keyPressEvent(event);
}
