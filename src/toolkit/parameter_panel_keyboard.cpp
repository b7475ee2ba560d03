// The way of the keyboard through a parameter panel: which key moves, checks, chooses or is
// refused.
#include "toolkit/index_definition.h"
#include "toolkit/input_filter.h"
#include "toolkit/parameter_panel.h"

#include <QApplication>
#include <QComboBox>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QRegularExpression>
#include <QScrollArea>

#include <algorithm>

using namespace Qt::StringLiterals;

// --- Focus

void _TRPar::FocusField(int n)
{
    while (isField(n) && !isUsable(n))
        ++n;
    if (isField(n))
        focusInput(n);
}

void _TRPar::focusInput(int n)
{
    if (input(n)->hasFocus()) {
        enterField(n);
    } else {
        current_ = n;
        input(n)->setFocus(Qt::TabFocusReason);
    }
    selectText(n);
}

/// The first letter replaces it. One that is only begun ("FN/", "od ...") is gone on with.
void _TRPar::selectText(int n)
{
    QLineEdit *edit = row(n).edit;
    if (!edit)
        return;
    static const QRegularExpression gap(u"\\.{3,}"_s);
    if (const auto found = gap.match(edit->text()); found.hasMatch())
        edit->setSelection(int(found.capturedStart()), int(found.capturedLength()));
    else if (edit->text().endsWith(u'/'))
        edit->end(false);
    else
        edit->selectAll();
}

/// Where the panel stands on a page that is longer than the window.
void _TRPar::scrollTo(int n)
{
    for (QWidget *widget = parentWidget(); widget; widget = widget->parentWidget()) {
        if (auto *area = qobject_cast<QScrollArea *>(widget)) {
            area->ensureWidgetVisible(input(n), 0, input(n)->height());
            break;
        }
    }
}

void _TRPar::enterField(int n)
{
    const int before = std::exchange(entered_, n);
    current_ = n;
    isFresh_ = true;
    markRow(before);
    markRow(n);
    scrollTo(n);
    if (HintLabel)
        HintLabel->setText(set_.GetCaption(n) + u" - "_s + row(n).hint);
    if (OnFieldEnter)
        OnFieldEnter(*this);
}

bool _TRPar::MoveField(int step)
{
    return moveField(step, Refused::Stays);
}

bool _TRPar::moveField(int step, Refused refused)
{
    JumpToEmpty = false;
    int target = current_ + step;
    const bool isAccepted = acceptCurrentField(refused);
    if (!isAccepted && refused == Refused::Stays)
        return false;
    if (JumpToEmpty) {
        target = std::min(current_ + 1, count());
        while (target < count() && !(isUsable(target) && IsFieldEmpty(target)))
            ++target;
    }
    for (int tries = count(); tries > 0; --tries) {
        if (target > count())
            target = 1;
        else if (target < 1)
            target = count();
        if (isUsable(target)) {
            if (!input(target)->hasFocus())
                focusInput(target);
            break;
        }
        target += step < 0 ? -1 : 1;
    }
    return isAccepted;
}

/// The second is for a panel that has no first. False when it has neither.
bool _TRPar::leaveFor(QWidget *first, QWidget *second)
{
    QWidget *control = first ? first : second;
    if (control && control->isEnabled())
        control->setFocus(Qt::TabFocusReason);
    return control;
}

static bool isModifierAlone(int key)
{
    return (key >= Qt::Key_Shift && key <= Qt::Key_ScrollLock) || key == Qt::Key_AltGr;
}

/// A key that would change a text, or a choice: there nearly every key does.
static bool wouldChange(const QKeyEvent &key, bool inList)
{
    if (inList)
        return key.key() != Qt::Key_Tab && key.key() != Qt::Key_Backtab;
    return key.key() == Qt::Key_Delete || key.key() == Qt::Key_Backspace ||
           (!key.text().isEmpty() && key.text().at(0).isPrint());
}

bool _TRPar::keyPressed(int n, QKeyEvent *key)
{
    if (isModifierAlone(key->key()))
        return false;
    clearStatus();
    if (isDictionaryKey(*key) && !row(n).list) {
        OpenDictionary();
        return true;
    }
    if (movingKey(n, *key))
        return true;
    if (key->key() == Qt::Key_Escape) {
        if (OnEscape)
            OnEscape(*this);
        return true;
    }
    if (OnKeyDownOther && OnKeyDownOther(n, key))
        return true;
    if (isLocked(n) && wouldChange(*key, row(n).list)) {
        QApplication::beep();
        return true;
    }
    if (row(n).list && key->key() == Qt::Key_Space) {
        nextChoice(n);
        return true;
    }
    return false;
}

bool _TRPar::movingKey(int n, const QKeyEvent &key)
{
    const Qt::KeyboardModifiers modifiers = key.modifiers() & ~Qt::KeypadModifier;
    const bool inList = row(n).list;
    switch (key.key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
        if (modifiers == Qt::ControlModifier && !inList)
            emptyBox(n);
        else
            goOn();
        return true;
    // Where a panel has no neighbours, Tab leaves it for the next control of the window.
    case Qt::Key_Tab: return modifiers == Qt::NoModifier && goOn();
    case Qt::Key_Backtab: return goBack(Refused::Leaves);
    case Qt::Key_Left:
    case Qt::Key_Right:
        if (modifiers != Qt::ShiftModifier)
            return false;
        MoveField(key.key() == Qt::Key_Left ? -1 : 1);
        return true;
    case Qt::Key_Up:
        if (inList)
            return false;
        goBack(Refused::Stays);
        return true;
    case Qt::Key_Down:
        if (inList)
            return false;
        // Down leaves the last field unchecked; the check of the whole panel finds it.
        if (anyUsable(current_ + 1, LastField))
            MoveField(1);
        else
            leaveFor(NextControl, PrevControl);
        return true;
    default: return false;
    }
}

/// False when the panel ends here and there is nothing behind it.
bool _TRPar::goOn()
{
    if (!anyUsable(current_ + 1, LastField))
        return !MoveField(0) || leaveFor(NextControl, PrevControl);
    MoveField(1);
    return true;
}

bool _TRPar::goBack(Refused refused)
{
    if (!anyUsable(FirstField, current_ - 1))
        return leaveFor(PrevControl, nullptr);
    moveField(-1, refused);
    return true;
}

/// As typing, so that the user can take it back.
void _TRPar::emptyBox(int n)
{
    if (isLocked(n)) {
        QApplication::beep();
        return;
    }
    row(n).edit->selectAll();
    row(n).edit->del();
}

void _TRPar::nextChoice(int n)
{
    QComboBox *list = row(n).list;
    if (list->count() < 2)
        return;
    list->setCurrentIndex((list->currentIndex() + 1) % list->count());
    choiceChanged(n, list->currentIndex());
}

/// Who comes to a number or a date wants to type another, and in a full box there is no room for
/// more.
void _TRPar::selectToReplace(int n)
{
    QLineEdit *edit = row(n).edit;
    const PoleDesc &field = set_.GetDesc(n);
    if (edit && !edit->hasSelectedText() &&
        (!isText(field.ValueType) || edit->text().size() >= field.Width))
        edit->selectAll();
}

bool _TRPar::eventFilter(QObject *watched, QEvent *event)
{
    const auto fromElsewhere = [event] {
        const Qt::FocusReason reason = static_cast<QFocusEvent *>(event)->reason();
        return reason == Qt::ActiveWindowFocusReason || reason == Qt::PopupFocusReason;
    };
    switch (event->type()) {
    case QEvent::FocusIn:
        // Coming back from a list or another window is not a new visit.
        if (const int n = fieldOf(watched); n != entered_)
            enterField(n);
        break;
    case QEvent::FocusOut:
        if (!fromElsewhere())
            markRow(std::exchange(entered_, 0));
        break;
    case QEvent::WindowActivate:
        // While another window was active, the keyboard may have been led out of the panel.
        if (fieldOf(watched) == entered_ && window()->focusWidget() != watched)
            markRow(std::exchange(entered_, 0));
        break;
    case QEvent::Hide:
        // A window that is shown again may begin elsewhere.
        if (fieldOf(watched) == entered_)
            markRow(std::exchange(entered_, 0));
        break;
    case QEvent::EnabledChange:
        // The keyboard may have been with a question then, and never came back.
        if (fieldOf(watched) == entered_ && !static_cast<QWidget *>(watched)->isEnabled())
            markRow(std::exchange(entered_, 0));
        break;
    case QEvent::KeyPress:
        isFresh_ = false;
        if (isTyped(*static_cast<QKeyEvent *>(event)))
            scrollTo(fieldOf(watched)); // the wheel may have moved the page
        return keyPressed(fieldOf(watched), static_cast<QKeyEvent *>(event));
    case QEvent::MouseButtonDblClick:
        if (!set_.HasDict(fieldOf(watched)))
            break;
        OpenDictionary();
        return true;
    case QEvent::MouseButtonPress:
        if (const int n = fieldOf(watched); row(n).list && isLocked(n)) {
            FocusField(n);
            return true;
        }
        break;
    case QEvent::MouseButtonRelease:
        if (std::exchange(isFresh_, false))
            selectToReplace(fieldOf(watched));
        break;
    case QEvent::Wheel:
        // Scrolling the panel must not change the choice that happens to lie under the pointer.
        event->ignore();
        return true;
    default: break;
    }
    return QWidget::eventFilter(watched, event);
}
