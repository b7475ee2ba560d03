// How a parameter panel checks what is typed and tells what is wrong, and the dictionaries that
// help.
#include "core/dictionary.h"
#include "toolkit/dictionary_picker.h"
#include "toolkit/index_definition.h"
#include "toolkit/input_filter.h"
#include "toolkit/parameter_panel.h"

#include <QApplication>
#include <QComboBox>
#include <QLineEdit>

void _TRPar::SetCheckRoutine(int n, Check routine)
{
    if (isField(n))
        row(n).CheckRoutine = std::move(routine);
}

/// Takes what is typed into the set. Some fields must be filled only when the whole panel is
/// checked.
FieldVerdict _TRPar::checkText(int n, bool wholePanel)
{
    const bool required = wholePanel && set_.GetDesc(n).Options & TextOption::NPT;
    set_.ClearValue(n);
    const int code =
        set_.SetInputTextErr(n, row(n).edit->text(), calendar_, required ? TextOption::NP : 0);
    return code != 0 || IsFieldEmpty(n) ? code : dictionaryFault(set_, n);
}

/// Shows the value in its usual form: "x" becomes today's date.
void _TRPar::acceptInput(int n)
{
    if (row(n).list)
        row(n).accepted = row(n).list->currentText();
    else
        showText(n, IsFieldEmpty(n) ? row(n).edit->text() : valueText(n));
}

bool _TRPar::ValidateCurrentField()
{
    return acceptCurrentField(Refused::Stays);
}

bool _TRPar::acceptCurrentField(Refused refused)
{
    setErrorField(0);
    if (!isField(current_))
        return true;
    const int n = current_;
    const auto turnDown = [&](const FieldVerdict &verdict, bool isUnreadable) {
        if (refused == Refused::Stays) {
            refuse(n, verdict);
            if (isUnreadable)
                openPicker(n);
        } else if (IsFieldEmpty(n)) {
            clearStatus(); // who goes back may not have come to type here
        } else {
            report(n, verdict);
        }
        return false;
    };
    if (row(n).edit) {
        fieldNotBlank_ = !IsFieldEmpty(n);
        if (const FieldVerdict verdict = checkText(n, false); verdict.code != 0)
            return turnDown(verdict, true);
    }
    // A choice cannot be wrong, so the window is only told of it.
    const FieldVerdict verdict = OnFieldCheck ? OnFieldCheck(*this) : 0;
    if (verdict.code != 0 && row(n).edit)
        return turnDown(verdict, false);
    fieldNotBlank_ = !IsFieldEmpty(n);
    textBefore_ = row(n).accepted;
    acceptInput(n);
    fieldChanged_ = row(n).accepted != textBefore_;
    modified_ = modified_ || fieldChanged_;
    if (OnFieldAccepted)
        OnFieldAccepted(*this);
    return true;
}

bool _TRPar::ReadableToRecord()
{
    set_.ClearValues();
    int refused = 0;
    for (int n = count(); n >= 1; --n)
        if (!readControl(n) && !IsFieldEmpty(n))
            refused = n;
    if (refused == 0)
        return true;
    FocusField(refused);
    ValidateCurrentField();
    return false;
}

bool _TRPar::AcceptTyped()
{
    ControlsToRecord(); // one field may be checked by another
    const int before = current_;
    for (int n = 1; n <= count(); ++n) {
        if (!isUsable(n) || !IsFieldTyped(n))
            continue;
        current_ = n;
        if (!acceptCurrentField(Refused::Stays))
            return false;
    }
    current_ = before;
    if (isField(current_) && input(current_)->hasFocus())
        selectToReplace(current_); // the keyboard stays, and the next value is typed
    return true;
}

bool _TRPar::CheckAllFields()
{
    set_.ClearValues();
    setErrorField(0);
    for (int n = 1; n <= count(); ++n) {
        if (row(n).list)
            continue;
        FieldVerdict verdict = checkText(n, true);
        const bool textRefused = verdict.code != 0;
        if (!textRefused && row(n).CheckRoutine)
            verdict = row(n).CheckRoutine(*this);
        if (verdict.code != 0) {
            refuse(n, verdict);
            if (textRefused)
                openPicker(n);
            return false;
        }
        acceptInput(n);
    }
    const FieldVerdict verdict = OnRecordCheck ? OnRecordCheck(*this) : 0;
    if (verdict.code != 0)
        refuse(count(), verdict);
    return verdict.code == 0;
}

void _TRPar::refuse(int n, const FieldVerdict &verdict)
{
    const int fault = isField(verdict.field) ? verdict.field : n;
    report(fault, verdict);
    if (!isField(fault))
        return;
    scrollTo(fault);
    if (input(fault)->hasFocus())
        selectText(fault);
    else
        FocusField(fault);
}

void _TRPar::report(int n, const FieldVerdict &verdict)
{
    const bool worded = verdict.code >= 1 && verdict.code <= 100;
    const QString caption = set_.GetCaption(n);
    const bool isSecondLine = caption.trimmed().isEmpty(); // of the field above
    const QString message =
        worded ? fieldMessage(FieldWording::Panel, verdict.code,
                              isSecondLine ? FieldHint(n) : caption, verdict.MessageText)
               : QString();
    setErrorField(n);
    if (isField(n))
        input(n)->setAccessibleDescription(message);
    if (OnStatusError)
        OnStatusError(worded ? 0 : verdict.code, message);
    else
        QApplication::beep();
}

void _TRPar::clearStatus()
{
    if (OnStatusError)
        OnStatusError(-1, {});
}

void _TRPar::setErrorField(int n)
{
    const int before = std::exchange(error_, n);
    if (isField(before))
        input(before)->setAccessibleDescription(row(before).hint);
    markRow(before);
    markRow(n);
}

// --- Dictionaries

void _TRPar::OpenDictionary()
{
    if (!isField(current_) || isLocked(current_))
        return;
    const int n = current_;
    if (IndexDefinition *dictionary = set_.GetDesc(n).IndexDef)
        dictionary->open(row(n).edit, row(n).edit->text(),
                         [this, n](const QString &key) { takePicked(n, key); });
    else
        openPicker(n);
}

void _TRPar::openPicker(int n)
{
    const SlownikHandle *dictionary = set_.GetDesc(n).DictHandle;
    if (!dictionary || isLocked(n) || !isUsable(n))
        return;
    auto *picker = new _TSlownik_OWL(*dictionary, row(n).edit);
    picker->Popup(row(n).edit->text(), [this, n](const QString &key) { takePicked(n, key); });
}

void _TRPar::takePicked(int n, const QString &key)
{
    const QString text = key.left(set_.GetDesc(n).Width);
    row(n).filter->show(text);
    row(n).edit->selectAll(); // it may fill the box, and whoever types means another one
    set_.SetText(n, text, &calendar_);
    Q_EMIT row(n).edit->textEdited(text); // it is as good as typed
    setErrorField(0);
    clearStatus();
    if (OnPicked)
        OnPicked(*this);
}
