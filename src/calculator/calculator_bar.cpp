#include "calculator/calculator_bar.h"

#include "toolkit/choice_list.h"
#include "toolkit/look.h"

#include <QAction>
#include <QHBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <QResizeEvent>
#include <QToolButton>

using namespace Qt::StringLiterals;

static QLabel *quietLabel(const QString &text)
{
    auto *label = new QLabel(text);
    label->setStyleSheet(u"color: %1; font-size: 8pt;"_s.arg(Look::quietText.name()));
    return label;
}

static QToolButton *buttonFor(QAction *command)
{
    auto *button = new QToolButton;
    button->setDefaultAction(command);
    button->setObjectName(command->objectName());
    button->setFocusPolicy(Qt::TabFocus);
    button->setAutoRaise(true);
    return button;
}

/// A caption, and what it is about below it.
static QLayout *group(const QList<QWidget *> &caption, const QList<QWidget *> &controls)
{
    auto *column = new QVBoxLayout;
    column->setSpacing(2);
    for (const auto &widgets : {caption, controls}) {
        auto *line = new QHBoxLayout;
        line->setSpacing(Look::gap / 2);
        for (QWidget *widget : widgets)
            line->addWidget(widget);
        if (!widgets.isEmpty() && qobject_cast<QToolButton *>(widgets.constFirst()))
            line->addStretch(1);
        column->addLayout(line);
    }
    return column;
}

CalculatorBar::CalculatorBar()
    : LabWidok_(new QLabel)
    , LabWidok1_(new QLabel)
    , LabStopa_(quietLabel({}))
    , SBtnOblicz_(new QPushButton(u"&OBLICZ"_s))
    , groups_(new QHBoxLayout)
{
    LabWidok_->setStyleSheet(u"background: %1; color: white; font-weight: bold;"
                             "border-radius: 4px; padding: 4px 8px;"_s.arg(Look::accent.name()));
    LabWidok1_->setStyleSheet(u"font-weight: bold;"_s);
    LabWidok_->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Preferred);
    LabStopa_->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    LabStopa_->setWordWrap(true);
    SBtnOblicz_->setObjectName(u"SBtnOblicz"_s);
    SBtnOblicz_->setToolTip(u"Wykonaj rozliczenie (Alt+O)"_s);
    SBtnOblicz_->setFocusPolicy(Qt::TabFocus);
    connect(SBtnOblicz_, &QPushButton::clicked, this, &CalculatorBar::SBtnObliczClick);

    groups_->addLayout(group({quietLabel(u"NALEŻNOŚCI"_s)}, {LabWidok_, LabWidok1_}));
    auto *layout = new QHBoxLayout(this);
    layout->setContentsMargins(Look::margin, Look::gap, Look::margin, Look::gap);
    layout->addLayout(groups_, 1);
    layout->addWidget(SBtnOblicz_, 0, Qt::AlignVCenter);
    setResultIsCurrent(false);
}

/// What can be chosen keeps its room; what is said elsewhere, too, makes way for it.
void CalculatorBar::fit()
{
    const bool isNarrow = width() < (findChild<QComboBox *>() ? 1000 : 800);
    if (rateCaption_) // hidden, its letter would lead nowhere
        rateCaption_->setMaximumWidth(isNarrow ? 0 : QWIDGETSIZE_MAX);
    LabWidok1_->setVisible(!isNarrow);
    SBtnOblicz_->setMinimumWidth(isNarrow ? 90 : 120);
    groups_->setSpacing(isNarrow ? Look::margin : 2 * Look::margin);
    layout()->setSpacing(groups_->spacing());
    if (auto *rates = findChild<QToolButton *>(u"DispTabOds"_s))
        rates->setToolButtonStyle(isNarrow ? Qt::ToolButtonIconOnly : Qt::ToolButtonTextOnly);
}

void CalculatorBar::resizeEvent(QResizeEvent *event)
{
    QWidget::resizeEvent(event);
    fit();
}

void CalculatorBar::setView(const QString &code, const QString &text)
{
    LabWidok_->setToolTip(text);
    LabWidok_->setText(code);
    LabWidok1_->setText(text);
}

void CalculatorBar::addGroup(const QString &caption, QComboBox *list,
                             const QList<QAction *> &commands, int stretch)
{
    QLabel *label = quietLabel(caption);
    QList<QWidget *> above = {label};
    if (!rateCaption_) {
        rateCaption_ = label;
        above += LabStopa_;
    }
    QList<QWidget *> below;
    if (list) {
        label->setBuddy(list);
        below += list;
    }
    for (QAction *command : commands)
        below += buttonFor(command);
    groups_->addLayout(group(above, below), stretch);
}

QComboBox *CalculatorBar::addList(const List &list, const QList<QAction *> &commands)
{
    auto *box = new ChoiceList;
    box->setObjectName(list.name);
    box->setToolTip(list.hint);
    box->setAccessibleName(list.hint);
    box->setMaxVisibleItems(12);
    // As wide as the longest text, where there is room.
    box->setSizeAdjustPolicy(QComboBox::AdjustToContents);
    box->setMinimumWidth(160);
    box->addItems(list.lines);
    addGroup(list.caption, box, commands, list.stretch);
    return box;
}

void CalculatorBar::addCommands(const QString &caption, const QList<QAction *> &commands)
{
    addGroup(caption, nullptr, commands, 1);
}

void CalculatorBar::showName(const QString &command, bool isShown)
{
    if (auto *button = findChild<QToolButton *>(command))
        button->setToolButtonStyle(isShown ? Qt::ToolButtonTextBesideIcon : Qt::ToolButtonIconOnly);
}

void CalculatorBar::setRate(const QString &text, bool isUsersTable)
{
    LabStopa_->setText(text);
    if (auto *button = findChild<QToolButton *>(u"DispTabOds"_s))
        button->setStyleSheet(
            u"color: %1;"_s.arg(isUsersTable ? u"#C02020"_s : Look::quietText.name()));
}

void CalculatorBar::setResultIsCurrent(bool isCurrent)
{
    const QString calm = u"background: %1; color: %2; border-color: %2;"_s.arg(Look::surface.name(),
                                                                               Look::accent.name());
    const QString wanted =
        u"background: %1; color: white; border-color: %1;"_s.arg(Look::accent.name());
    SBtnOblicz_->setStyleSheet(
        u"QPushButton { font-weight: bold; padding: 9px 20px; %1 }"
        "QPushButton:hover { background: #174B70; color: white; }"
        "QPushButton:focus { border: 2px solid #1B2733; padding: 8px 19px; }"_s.arg(
            isCurrent ? calm : wanted));
}
