#include "rates/windows/value_input.h"

#include "core/calendar.h"

#include <QApplication>
#include <QCalendarWidget>
#include <QKeyEvent>
#include <QLabel>
#include <QTextCharFormat>
#include <QToolButton>

using namespace Qt::StringLiterals;

static _TSetP setOfOne(ValueFormat format)
{
    _TSetP set;
    set.AddUnnamedField({}, format.type, format.width, format.decimals);
    return set;
}

ValueInput::ValueInput(const QString &caption, ValueFormat format, const Calendar &calendar,
                       QBoxLayout::Direction toBox)
    : value_(setOfOne(format))
    , panel_(value_, calendar)
    , caption_(new QLabel)
    , note_(new QLabel)
{
    constexpr int band = 4; // around the box while the keyboard is in it
    panel_.setContentsMargins(band, band, band, 0);
    panel_.setFixedSize(box()->width() + 2 * band, panel_.heightForWidth(box()->width()));
    panel_.OnFieldAccepted = [this](_TRPar &) { Q_EMIT accepted(); };
    panel_.OnStatusError = [this, format, &calendar](int code, const QString &why) {
        if (note_->text() == whyRefused_)
            note_->clear();
        whyRefused_.clear();
        if (code == -1)
            return;
        QApplication::beep();
        Q_EMIT refused();
        // Most slips are seen at once. What may mean two things looks right.
        if (!doubtOf(format, box()->text().toLatin1(), calendar))
            return;
        whyRefused_ = why;
        note_->setText(why);
    };
    QPalette red;
    red.setColor(QPalette::WindowText, Look::warningText);
    note_->setPalette(red);
    caption_->setIndent(band);
    caption_->setBuddy(box());
    setCaption(caption);

    note_->setAlignment(Qt::AlignLeft | Qt::AlignBottom);
    note_->setWordWrap(true);
    note_->setContentsMargins(0, 0, 0, 9); // a single line stands level with the box

    auto *value = new QBoxLayout(toBox);
    value->setSpacing(0);
    value->addWidget(caption_);
    value->addWidget(&panel_);
    auto *line = new QHBoxLayout;
    line->addLayout(value);
    line->addWidget(note_, 1);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->addLayout(line);
}

QLineEdit *ValueInput::box() const
{
    return static_cast<QLineEdit *>(panel_.input(1));
}

void ValueInput::setCaption(const QString &caption)
{
    caption_->setText(caption);
    box()->setAccessibleName(caption);
}

void ValueInput::goOnTo(ValueInput &next)
{
    panel_.NextControl = next.box();
    next.panel_.PrevControl = box();
}

void ValueInput::goRoundTo(ValueInput &first)
{
    panel_.NextControl = first.box();
    box()->installEventFilter(this);
}

bool ValueInput::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() != QEvent::KeyPress)
        return QWidget::eventFilter(watched, event);
    const auto *key = static_cast<QKeyEvent *>(event);
    const bool isTab = key->key() == Qt::Key_Tab && key->modifiers() == Qt::NoModifier;
    if (isTab && panel_.MoveField(0))
        focusNextChild();
    return isTab;
}

double ValueInput::number()
{
    panel_.ControlsToRecord();
    return value_.GetReal(1);
}

PackedDate ValueInput::valueAsDate()
{
    panel_.ControlsToRecord();
    return value_.GetDate(1);
}

void ValueInput::setNumber(double number)
{
    value_.SetReal(1, number);
    panel_.RecordToControlsNoZeros();
}

void ValueInput::setText(const QString &text)
{
    panel_.SetFieldText(1, text);
    panel_.RecordToControlsNoZeros();
}

/// Quieter than Qt's own: the day that is chosen is what shall catch the eye.
static void furnish(QCalendarWidget &month)
{
    month.setFirstDayOfWeek(Qt::Monday);
    month.setHorizontalHeaderFormat(QCalendarWidget::SingleLetterDayNames);
    month.setVerticalHeaderFormat(QCalendarWidget::NoVerticalHeader);
    month.setDateEditEnabled(false);
    month.setStyleSheet(uR"(
#qt_calendar_navigationbar { background: %1; }
QToolButton { color: %2; border: none; border-radius: 3px; padding: 2px 6px; font-weight: bold; }
QToolButton:hover { background: %3; }
QToolButton::menu-indicator { image: none; }
)"_s.arg(Look::tint.name(), Look::text.name(), Look::border.name()));
    for (const auto &[name, arrow] : {std::pair(u"qt_calendar_prevmonth"_s, Qt::LeftArrow),
                                      std::pair(u"qt_calendar_nextmonth"_s, Qt::RightArrow)}) {
        auto *button = month.findChild<QToolButton *>(name);
        button->setIcon({});
        button->setArrowType(arrow);
    }
    QTextCharFormat format;
    format.setForeground(Look::quietText);
    month.setHeaderTextFormat(format);
    format.setForeground(Look::warningText);
    for (const Qt::DayOfWeek day : {Qt::Saturday, Qt::Sunday})
        month.setWeekdayTextFormat(day, format);
    // The keyboard stays in the boxes, where every date can be typed.
    for (QWidget *part : month.findChildren<QWidget *>())
        part->setFocusPolicy(Qt::NoFocus);
}

DateInput::DateInput(const QString &caption, PackedDate earliest, const Calendar &calendar)
    : ValueInput(caption, {ValueType::DT, 10}, calendar)
    , month_(new QCalendarWidget)
{
    month_->setMinimumDate(DateToDateTime(earliest));
    setLatest(MaxPackedDate());
    furnish(*month_);
    connect(month_, &QCalendarWidget::clicked, this, &DateInput::dayPicked);
    connect(this, &ValueInput::accepted, this, &DateInput::showDay);
    layout()->addWidget(month_);
}

void DateInput::dayPicked(QDate day)
{
    setDate(DateToText(PackDate(day.year(), day.month(), day.day())));
    Q_EMIT accepted();
}

/// A day that the month doesn't offer leaves it as it is.
void DateInput::showDay()
{
    if (isOffered())
        month_->setSelectedDate(DateToDateTime(date()));
}

void DateInput::setDate(const QString &text)
{
    setText(text);
    showDay();
}

bool DateInput::isOffered()
{
    const QDate day = DateToDateTime(date());
    return day.isValid() && day >= month_->minimumDate() && day <= month_->maximumDate();
}

void DateInput::setLatest(PackedDate date)
{
    month_->setMaximumDate(DateToDateTime(date));
}
