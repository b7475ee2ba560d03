// The rows of a parameter panel, and the way of values between them and the field set.
#include "toolkit/parameter_panel.h"

#include "core/text_tools.h"
#include "toolkit/input_filter.h"
#include "toolkit/look.h"

#include <QComboBox>
#include <QLabel>
#include <QLineEdit>

using namespace Qt::StringLiterals;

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
    setContentsMargins(Look::gap, Look::gap, Look::gap, Look::gap);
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
        connect(row.filter, &InputFilter::refused, this, [this](const QString &why) {
            if (OnStatusError)
                OnStatusError(0, why);
        });
        row.dictButton =
            row.edit->addAction(Look::icon(u"dictionary"_s), QLineEdit::TrailingPosition);
        row.dictButton->setToolTip(u"Słownik (Ctrl+L)"_s);
        connect(row.dictButton, &QAction::triggered, this, [this, n] {
            FocusField(n);
            OpenDictionary();
        });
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
    if (row.edit->text() != text) {
        row.filter->show(text);
        if (!row.edit->hasFocus())
            row.edit->home(false); // a long text is known by its beginning
    }
    row.accepted = text;
}

/// False when the text is no value.
bool _TRPar::readControl(int n)
{
    if (!row(n).list)
        return set_.SetText(n, row(n).edit->text(), &calendar_);
    set_.SetOption(n, row(n).list->currentIndex() + 1);
    return true;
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
        row(n).accepted = list->currentText();
    } else {
        const QString before = row(n).edit->text();
        showText(n, valueText(n));
        if (window()->focusWidget() == row(n).edit && row(n).edit->text() != before)
            selectText(n); // the keyboard comes to it, too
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

bool _TRPar::IsFieldRefused(int n) const
{
    return !IsFieldEmpty(n) && !_TSetP(set_).SetText(n, row(n).edit->text(), &calendar_);
}

bool _TRPar::IsFieldTyped(int n) const
{
    return isField(n) && row(n).edit && row(n).edit->text() != row(n).accepted;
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
    for (TEdit1 &row : rows_)
        row.accepted = row.edit ? row.edit->text() : row.list->currentText();
    if (entered_ == 0)
        current_ = 1;
}

void _TRPar::choiceChanged(int n, int index)
{
    set_.SetOption(n, index + 1);
    modified_ = true;
}
