#include "toolkit/parameter_panel.h"

#include "core/dictionary.h"
#include "core/text_tools.h"
#include "toolkit/dictionary_picker.h"
#include "toolkit/input_filter.h"
#include "toolkit/look.h"

#include <QApplication>
#include <QComboBox>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QPainter>
#include <QScrollArea>

#include <algorithm>

using namespace Qt::StringLiterals;

/// Behind the field that the keyboard is in.
static constexpr QColor currentField{205, 224, 240};
static constexpr int notInDictionary = 5;
/// Told where a record file would have to be asked and there is none.
static constexpr int noDataBase = 900;

static void setColor(QWidget *widget, QPalette::ColorRole role, const QColor &color)
{
    QPalette colors = widget->palette();
    colors.setColor(role, color);
    widget->setPalette(colors);
}

_TRPar::_TRPar(_TSetP &set, const Calendar &calendar, QWidget *parent)
    : QWidget(parent)
    , LastField(set.Count())
    , set_(set)
    , calendar_(calendar)
    , rows_(size_t(set.Count()))
{
    QSizePolicy policy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    policy.setHeightForWidth(true);
    setSizePolicy(policy);
    for (int n = 1; n <= count(); ++n)
        createRow(n);
    Relayout();
}

void _TRPar::createRow(int n)
{
    TEdit1 &row = this->row(n);
    const PoleDesc &field = set_.GetDesc(n);
    row.caption = new QLabel(this);
    row.caption->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    if (field.isChoice()) {
        row.list = new QComboBox(this);
        row.list->addItems(field.Choices);
        row.list->setMaxVisibleItems(16);
        row.list->setFocusPolicy(Qt::StrongFocus);
        connect(row.list, &QComboBox::activated, this,
                [this, n](int index) { choiceChanged(n, index); });
        RecordToControl(n);
    } else {
        row.edit = new QLineEdit(this);
        row.edit->setTextMargins(2, 0, 2, 0);
        row.filter = new InputFilter(row.edit);
        connect(row.edit, &QLineEdit::textEdited, this, [this] { modified_ = true; });
        if (set_.HasDict(n)) {
            row.dictButton =
                row.edit->addAction(Look::icon(u"dictionary"_s), QLineEdit::TrailingPosition);
            row.dictButton->setToolTip(u"Ctrl+L"_s);
            connect(row.dictButton, &QAction::triggered, this, [this, n] {
                FocusField(n);
                OpenDictionary();
            });
        }
    }
    QWidget *input = this->input(n);
    // Figures of equal width, so that an input shows as many characters as its field has.
    input->setFont(Look::fixedFont());
    input->installEventFilter(this);
    row.caption->setBuddy(input);
    markRow(n);
}

int _TRPar::fieldOf(const QObject *widget) const
{
    for (int n = 1; n <= count(); ++n) {
        if (input(n) == widget)
            return n;
    }
    return 0;
}

QWidget *_TRPar::input(int n) const
{
    if (!isField(n))
        return nullptr;
    return row(n).list ? static_cast<QWidget *>(row(n).list) : row(n).edit;
}

bool _TRPar::isLocked(int n) const
{
    return set_.GetDesc(n).State & FieldState::Locked;
}

bool _TRPar::isUsable(int n) const
{
    return isField(n) && input(n)->isEnabled() && !input(n)->isHidden();
}

bool _TRPar::anyUsable(int first, int last) const
{
    while (first <= last && !isUsable(first))
        ++first;
    return first <= last;
}

// --- Values

/// Numbers and times lose the blanks that align them in columns.
QString _TRPar::valueText(int n) const
{
    const ValueType type = set_.GetDesc(n).ValueType;
    return isNumber(type) || type == ValueType::TM ? set_.GetTrimText(n)
                                                   : StripTrailingBlanks(set_.GetText(n));
}

void _TRPar::showText(int n, const QString &text)
{
    TEdit1 &row = this->row(n);
    if (row.edit->text() != text)
        row.filter->show(text);
    row.accepted = text;
}

void _TRPar::readControl(int n)
{
    if (row(n).list)
        set_.SetOption(n, row(n).list->currentIndex() + 1);
    else
        set_.SetText(n, row(n).edit->text(), &calendar_);
}

void _TRPar::ControlsToRecord()
{
    set_.ClearValues();
    for (int n = 1; n <= count(); ++n)
        readControl(n);
}

void _TRPar::RecordToControl(int n)
{
    if (!isField(n))
        return;
    if (QComboBox *list = row(n).list) {
        const int choice = set_.GetOption(n);
        list->setCurrentIndex(choice <= list->count() ? choice - 1 : 0);
    } else {
        showText(n, valueText(n));
    }
}

void _TRPar::RecordToControls()
{
    for (int n = 1; n <= count(); ++n)
        RecordToControl(n);
}

void _TRPar::RecordToControlsNoZeros()
{
    for (int n = 1; n <= count(); ++n) {
        RecordToControl(n);
        if (row(n).edit && set_.GetNonZeroText(n).isEmpty())
            showText(n, {});
    }
}

QByteArray _TRPar::GetFieldValue(int n)
{
    if (!isField(n))
        return {};
    set_.ClearValue(n);
    readControl(n);
    return set_.GetBin(n).toByteArray();
}

QString _TRPar::GetFieldText(int n)
{
    if (!isField(n))
        return {};
    set_.ClearValue(n);
    readControl(n);
    return set_.GetText(n);
}

void _TRPar::SetFieldValue(int n, QByteArrayView value)
{
    set_.SetBin(n, value);
    RecordToControl(n);
}

void _TRPar::SetFieldText(int n, QStringView text)
{
    set_.SetText(n, text, &calendar_);
    RecordToControl(n);
}

bool _TRPar::IsFieldEmpty(int n) const
{
    return !isField(n) || !row(n).edit || !IsNotBlank(row(n).edit->text());
}

bool _TRPar::AnyFieldFilled() const
{
    int n = 1;
    while (n <= count() && IsFieldEmpty(n))
        ++n;
    return n <= count();
}

void _TRPar::ClearAll()
{
    set_.ClearValues();
    for (int n = 1; n <= count(); ++n) {
        if (row(n).edit)
            showText(n, {});
    }
    ClearModified();
}

void _TRPar::ClearModified()
{
    fieldChanged_ = false;
    modified_ = false;
    for (TEdit1 &row : rows_) {
        if (row.edit)
            row.accepted = row.edit->text();
    }
    if (entered_ == 0)
        current_ = 1;
}

void _TRPar::choiceChanged(int n, int index)
{
    set_.SetOption(n, index + 1);
    modified_ = true;
}

// --- Checks

void _TRPar::SetCheckRoutine(int n, Check routine)
{
    if (isField(n))
        row(n).CheckRoutine = std::move(routine);
}

/// 0 when the dictionary has the field's value.
int _TRPar::checkDictionary(int n) const
{
    const PoleDesc &field = set_.GetDesc(n);
    if (!set_.HasText(n))
        return 0;
    if (field.DictHandle)
        return LookupPOWl(field.DictHandle, set_.GetBin(n)) ? 0 : notInDictionary;
    return field.IndexDef ? noDataBase : 0;
}

/// Takes what is typed into the set. Some fields must be filled only when the whole panel is
/// checked.
FieldVerdict _TRPar::checkText(int n, bool wholePanel)
{
    const bool required = wholePanel && set_.GetDesc(n).Options & TextOption::NPT;
    set_.ClearValue(n);
    const int code =
        set_.SetInputTextErr(n, row(n).edit->text(), calendar_, required ? TextOption::NP : 0);
    return code != 0 ? code : checkDictionary(n);
}

/// Shows the value in its usual form: "x" becomes today's date.
void _TRPar::acceptText(int n)
{
    showText(n, IsFieldEmpty(n) ? row(n).edit->text() : valueText(n));
}

bool _TRPar::ValidateCurrentField()
{
    setErrorField(0);
    if (!isField(current_))
        return true;
    const int n = current_;
    if (row(n).list) {
        if (OnFieldCheck)
            OnFieldCheck(*this);
    } else {
        fieldNotBlank_ = !IsFieldEmpty(n);
        if (const FieldVerdict verdict = checkText(n, false); verdict.code != 0) {
            refuse(n, verdict);
            openPicker(n);
            return false;
        }
        if (const FieldVerdict verdict = OnFieldCheck ? OnFieldCheck(*this) : 0;
            verdict.code != 0) {
            refuse(n, verdict);
            return false;
        }
        const QString before = row(n).accepted;
        fieldNotBlank_ = !IsFieldEmpty(n);
        acceptText(n);
        fieldChanged_ = row(n).accepted != before;
        modified_ = modified_ || fieldChanged_;
    }
    if (OnFieldAccepted)
        OnFieldAccepted(*this);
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
        acceptText(n);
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
    if (isField(fault) && !input(fault)->hasFocus())
        FocusField(fault);
}

void _TRPar::report(int n, const FieldVerdict &verdict)
{
    const bool worded = verdict.code >= 1 && verdict.code <= 100;
    const QString message = worded ? fieldMessage(FieldWording::Panel, verdict.code,
                                                  set_.GetCaption(n), verdict.MessageText)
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
}

void _TRPar::enterField(int n)
{
    const int before = std::exchange(entered_, n);
    current_ = n;
    markRow(before);
    markRow(n);
    for (QWidget *widget = parentWidget(); widget; widget = widget->parentWidget()) {
        if (auto *area = qobject_cast<QScrollArea *>(widget)) {
            area->ensureWidgetVisible(input(n), 0, input(n)->height());
            break;
        }
    }
    if (HintLabel)
        HintLabel->setText(set_.GetCaption(n) + u" - "_s + row(n).hint);
    if (OnFieldEnter)
        OnFieldEnter(*this);
}

bool _TRPar::MoveField(int step)
{
    JumpToEmpty = false;
    int target = current_ + step;
    if (!ValidateCurrentField())
        return false;
    if (JumpToEmpty) {
        target = current_ + 1;
        while (target < count() && !(isUsable(target) && IsFieldEmpty(target)))
            ++target;
    }
    for (int tries = count(); tries > 0; --tries) {
        if (target > count())
            target = 1;
        else if (target < 1)
            target = count();
        if (isUsable(target)) {
            focusInput(target);
            break;
        }
        target += step < 0 ? -1 : 1;
    }
    return true;
}

/// The second is for a panel that has no first.
void _TRPar::leaveFor(QWidget *first, QWidget *second)
{
    QWidget *control = first ? first : second;
    if (control && control->isEnabled())
        control->setFocus(Qt::TabFocusReason);
}

// --- Keyboard

static bool isModifierAlone(int key)
{
    return (key >= Qt::Key_Shift && key <= Qt::Key_ScrollLock) || key == Qt::Key_AltGr;
}

static bool isTyping(const QKeyEvent &key)
{
    return key.key() == Qt::Key_Delete || key.key() == Qt::Key_Backspace ||
           (!key.text().isEmpty() && key.text().at(0).isPrint());
}

bool _TRPar::keyPressed(int n, QKeyEvent *key)
{
    if (isModifierAlone(key->key()))
        return false;
    clearStatus();
    if (movingKey(n, *key))
        return true;
    if (key->key() == Qt::Key_Escape) {
        if (OnEscape)
            OnEscape(*this);
        return true;
    }
    if (key->key() == Qt::Key_L && key->modifiers() == Qt::ControlModifier) {
        OpenDictionary();
        return true;
    }
    if (OnKeyDownOther && OnKeyDownOther(n, key))
        return true;
    if (isLocked(n) && (row(n).list || isTyping(*key))) {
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
            restoreText(n);
        else
            goOn();
        return true;
    case Qt::Key_Tab:
        if (modifiers != Qt::NoModifier)
            return false;
        goOn();
        return true;
    case Qt::Key_Backtab: goBack(); return true;
    case Qt::Key_Left:
    case Qt::Key_Right:
        if (modifiers != Qt::ShiftModifier)
            return false;
        MoveField(key.key() == Qt::Key_Left ? -1 : 1);
        return true;
    case Qt::Key_Up:
        if (inList)
            return false;
        goBack();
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

void _TRPar::goOn()
{
    if (anyUsable(current_ + 1, LastField))
        MoveField(1);
    else if (MoveField(0))
        leaveFor(NextControl, PrevControl);
}

void _TRPar::goBack()
{
    if (anyUsable(FirstField, current_ - 1))
        MoveField(-1);
    else
        leaveFor(PrevControl, nullptr);
}

/// As typing, so that the user can take it back.
void _TRPar::restoreText(int n)
{
    row(n).edit->selectAll();
    row(n).edit->insert(row(n).savedText);
}

void _TRPar::nextChoice(int n)
{
    QComboBox *list = row(n).list;
    if (list->count() < 2)
        return;
    list->setCurrentIndex((list->currentIndex() + 1) % list->count());
    choiceChanged(n, list->currentIndex());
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
    case QEvent::KeyPress: return keyPressed(fieldOf(watched), static_cast<QKeyEvent *>(event));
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
    case QEvent::Wheel:
        // Scrolling the panel must not change the choice that happens to lie under the pointer.
        event->ignore();
        return true;
    default: break;
    }
    return QWidget::eventFilter(watched, event);
}

// --- Dictionaries

void _TRPar::OpenDictionary()
{
    if (!isField(current_) || isLocked(current_))
        return;
    if (set_.GetDesc(current_).IndexDef)
        report(0, noDataBase);
    else
        openPicker(current_);
}

void _TRPar::openPicker(int n)
{
    const SlownikHandle *dictionary = set_.GetDesc(n).DictHandle;
    if (!dictionary || isLocked(n))
        return;
    auto *picker = new _TSlownik_OWL(*dictionary, row(n).edit);
    picker->Popup(row(n).edit->text(), [this, n](const QString &key) { takePicked(n, key); });
}

void _TRPar::takePicked(int n, const QString &key)
{
    const QString text = key.left(set_.GetDesc(n).Width);
    row(n).filter->show(text);
    set_.SetText(n, text, &calendar_);
    modified_ = true;
    setErrorField(0);
    clearStatus();
    if (OnPicked)
        OnPicked(*this);
}

// --- Appearance

/// Captions, options and the font may have changed.
void _TRPar::Relayout()
{
    const QFontMetrics captions = fontMetrics();
    const QFontMetrics inputs(Look::fixedFont());
    sizes_.clear();
    inputHeight_ = 0;
    for (int n = 1; n <= count(); ++n) {
        describeRow(n);
        sizes_.push_back(measureField(set_.GetDesc(n), captions, inputs));
        sizes_.back().hasTitle = row(n).title;
        inputHeight_ = std::max(inputHeight_, input(n)->sizeHint().height());
    }
    updateGeometry();
    placeRows();
}

void _TRPar::describeRow(int n)
{
    TEdit1 &row = this->row(n);
    const PoleDesc &field = set_.GetDesc(n);
    row.caption->setText(panelCaption(field).replace(u'&', u"&&"_s));
    if (!row.edit)
        return;
    row.filter->setField(field);
    row.edit->setReadOnly(isLocked(n));
    setColor(row.edit, QPalette::Base, isLocked(n) ? Look::ground : Look::surface);
    row.edit->setAlignment(isNumber(field.ValueType) ? Qt::AlignRight : Qt::AlignLeft);
    if (row.dictButton)
        row.dictButton->setEnabled(!isLocked(n));
}

PanelPlan _TRPar::plan(int width) const
{
    const int letter = fontMetrics().averageCharWidth();
    return planPanel(sizes_, width,
                     {.lineHeight = inputHeight_ + inputHeight_ / 4,
                      .betweenFields = 3 * letter,
                      .titleHeight = 2 * inputHeight_,
                      .smallestInput = 10 * letter},
                     alignedColumns_);
}

void _TRPar::placeRows()
{
    const QRect area = contentsRect();
    const PanelPlan plan = this->plan(area.width());
    const int gap = fontMetrics().averageCharWidth();
    for (int n = 1; n <= count(); ++n) {
        const FieldPlace &place = plan.fields[size_t(n - 1)];
        const QPoint line = area.topLeft() + QPoint(0, place.top);
        row(n).caption->setGeometry(line.x() + place.caption, line.y(),
                                    place.input - place.caption - gap, inputHeight_);
        input(n)->setGeometry(line.x() + place.input, line.y(), place.inputWidth, inputHeight_);
        if (QLabel *title = row(n).title) {
            const QSize size = title->sizeHint();
            title->setGeometry(QRect(line - QPoint(0, size.height() + inputHeight_ / 3), size));
        }
    }
}

void _TRPar::AlignColumn(int n)
{
    alignedColumns_.insert(n);
    placeRows();
    updateGeometry();
}

void _TRPar::AddSectionTitle(int n, const QString &text, const QColor &background)
{
    if (!isField(n))
        return;
    delete row(n).title;
    auto *title = new QLabel(text, this);
    QFont bold = font();
    bold.setBold(true);
    title->setFont(bold);
    if (background.isValid()) {
        title->setAutoFillBackground(true);
        title->setPalette(QPalette(Qt::black, background));
        title->setMargin(3);
    }
    title->show();
    row(n).title = title;
    Relayout();
}

void _TRPar::AddSectionTitleAt(QStringView fieldName, const QString &text, const QColor &background)
{
    AddSectionTitle(set_.FindField(fieldName), text, background);
}

void _TRPar::FreeSectionTitles()
{
    for (TEdit1 &row : rows_)
        delete std::exchange(row.title, nullptr);
    Relayout();
}

void _TRPar::SetCaptionColor(const QColor &color)
{
    captionColor_ = color;
    for (int n = 1; n <= count(); ++n)
        markRow(n);
}

void _TRPar::SetCaptionBackground(const QColor &color)
{
    for (TEdit1 &row : rows_) {
        setColor(row.caption, QPalette::Window, color);
        row.caption->setAutoFillBackground(true);
    }
}

void _TRPar::SetChoiceListColor(const QColor &color)
{
    for (TEdit1 &row : rows_) {
        if (row.list)
            setColor(row.list, QPalette::Button, color);
    }
}

void _TRPar::SetFieldHint(int n, const QString &text)
{
    if (!isField(n))
        return;
    row(n).hint = text;
    row(n).caption->setToolTip(text);
    input(n)->setToolTip(text);
    input(n)->setAccessibleDescription(text);
}

QString _TRPar::FieldHint(int n) const
{
    return isField(n) ? row(n).hint : QString();
}

void _TRPar::SetSavedText(int n, const QString &text)
{
    if (isField(n))
        row(n).savedText = text;
}

void _TRPar::EnableField(int n, bool enable)
{
    if (!isField(n))
        return;
    row(n).caption->setEnabled(enable);
    input(n)->setEnabled(enable);
}

bool _TRPar::IsFieldEnabled(int n) const
{
    return isField(n) && input(n)->isEnabled();
}

void _TRPar::EnableAll(bool enable)
{
    panelEnabled_ = enable;
    for (int n = 1; n <= count(); ++n)
        EnableField(n, enable);
}

void _TRPar::ShowField(int n, bool show)
{
    if (!isField(n))
        return;
    row(n).caption->setVisible(show);
    input(n)->setVisible(show);
}

void _TRPar::ShowAll(bool show)
{
    for (int n = 1; n <= count(); ++n)
        ShowField(n, show);
}

int _TRPar::heightForWidth(int width) const
{
    const QMargins margins = contentsMargins();
    return plan(width - margins.left() - margins.right()).height + margins.top() + margins.bottom();
}

QSize _TRPar::sizeHint() const
{
    const int width = 90 * fontMetrics().averageCharWidth();
    return {width, heightForWidth(width)};
}

QSize _TRPar::minimumSizeHint() const
{
    int width = 0;
    for (const FieldSize &size : sizes_)
        width = std::max(width, size.caption);
    return {width + 20 * fontMetrics().averageCharWidth(), inputHeight_};
}

void _TRPar::resizeEvent(QResizeEvent *)
{
    placeRows();
}

void _TRPar::changeEvent(QEvent *event)
{
    if (event->type() == QEvent::FontChange)
        Relayout();
    QWidget::changeEvent(event);
}

/// The field that the keyboard is in, and the one at fault, stand out by the band behind them.
void _TRPar::markRow(int n)
{
    if (!isField(n))
        return;
    setColor(row(n).caption, QPalette::WindowText,
             n == entered_ || n == error_ ? Look::text : captionColor_);
    update();
}

void _TRPar::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    for (const int n : {entered_, error_}) {
        if (!isField(n))
            continue;
        painter.setBrush(n == error_ ? Look::error : currentField);
        painter.drawRoundedRect(
            row(n).caption->geometry().united(input(n)->geometry()).adjusted(-4, -3, 4, 3), 4, 4);
    }
}
