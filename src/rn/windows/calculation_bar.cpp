#include "rn/windows/calculation_bar.h"

#include "rates/rate_table.h"
#include "rn/windows/rn_view.h"
#include "toolkit/choice_list.h"
#include "toolkit/look.h"

#include <QAction>
#include <QHBoxLayout>
#include <QLabel>
#include <QPushButton>
#include <QToolButton>

using namespace Qt::StringLiterals;

namespace
{
constexpr QColor usualMode{213, 234, 255};
/// Receivables of public law are settled one by one.
constexpr QColor unusualMode{255, 255, 147};

QLabel *quietLabel(const QString &text)
{
    auto *label = new QLabel(text);
    label->setStyleSheet(u"color: %1; font-size: 8pt;"_s.arg(Look::quietText.name()));
    return label;
}

QToolButton *buttonFor(QAction *action)
{
    auto *button = new QToolButton;
    button->setDefaultAction(action);
    button->setObjectName(action->objectName());
    button->setFocusPolicy(Qt::TabFocus);
    button->setAutoRaise(true);
    return button;
}

QComboBox *list(const QString &name, const QString &hint)
{
    auto *box = new ChoiceList;
    box->setObjectName(name);
    box->setToolTip(hint);
    box->setAccessibleName(hint);
    box->setMaxVisibleItems(12);
    // As wide as the longest text, where there is room.
    box->setSizeAdjustPolicy(QComboBox::AdjustToContents);
    box->setMinimumWidth(160);
    return box;
}

QLayout *lineOf(std::initializer_list<QWidget *> widgets)
{
    auto *line = new QHBoxLayout;
    line->setSpacing(Look::gap / 2);
    for (QWidget *widget : widgets)
        line->addWidget(widget);
    return line;
}

/// A caption, and what it is about below it.
QLayout *group(QLayout *caption, QLayout *controls)
{
    auto *column = new QVBoxLayout;
    column->setSpacing(2);
    column->addLayout(caption);
    column->addLayout(controls);
    return column;
}

} // namespace

CalculationBar::CalculationBar(const Actions &actions)
    : LabWidok_(new QLabel)
    , LabWidok1_(new QLabel)
    , LabStopa_(quietLabel({}))
    , CBTbOds_(list(u"CBTbOds"_s, u"Wybór tabeli stóp procentowych"_s))
    , DispTabOds_(buttonFor(actions.rates))
    , ComboBoxSRozl_(list(u"ComboBoxSRozl"_s, u"Zaliczanie wpłat"_s))
    , SBtnOblicz_(new QPushButton(u"&OBLICZ"_s))
{
    LabWidok_->setStyleSheet(u"background: %1; color: white; font-weight: bold;"
                             "border-radius: 4px; padding: 4px 8px;"_s.arg(Look::accent.name()));
    LabWidok1_->setStyleSheet(u"font-weight: bold;"_s);
    LabWidok_->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Preferred);
    LabStopa_->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    for (const InterestKind kind : offeredInterest())
        CBTbOds_->addItem(offeredInterestName(kind));
    for (int mode = 0; mode <= int(AllocationMode::InterestFirstSingle); ++mode)
        ComboBoxSRozl_->addItem(offeredModeName(AllocationMode(mode)));
    SBtnOblicz_->setObjectName(u"SBtnOblicz"_s);
    SBtnOblicz_->setToolTip(u"Wykonaj rozliczenie (Alt+O)"_s);
    SBtnOblicz_->setFocusPolicy(Qt::TabFocus);
    SBtnOblicz_->setMinimumWidth(120);

    connect(CBTbOds_, &QComboBox::activated, this,
            [this](int line) { Q_EMIT interestChosen(offeredInterest()[size_t(line)]); });
    connect(ComboBoxSRozl_, &QComboBox::activated, this,
            [this](int line) { Q_EMIT modeChosen(AllocationMode(line)); });
    connect(SBtnOblicz_, &QPushButton::clicked, this, &CalculationBar::SBtnObliczClick);

    auto *layout = new QHBoxLayout(this);
    layout->setContentsMargins(Look::margin, Look::gap, Look::margin, Look::gap);
    layout->setSpacing(2 * Look::margin);
    layout->addLayout(
        group(lineOf({quietLabel(u"NALEŻNOŚCI"_s)}), lineOf({LabWidok_, LabWidok1_})));
    layout->addLayout(
        group(lineOf({quietLabel(u"ODSETKI:"_s), LabStopa_}), lineOf({CBTbOds_, DispTabOds_})), 3);
    layout->addLayout(
        group(lineOf({quietLabel(u"ZALICZANIE WPŁAT:"_s)}),
              lineOf({ComboBoxSRozl_, buttonFor(actions.allocation), buttonFor(actions.schedule)})),
        2);
    layout->addStretch(1);
    layout->addWidget(SBtnOblicz_, 0, Qt::AlignVCenter);
    setResultIsCurrent(false);
}

void CalculationBar::showCode(const CalcCode &code, const _tabela_odsetek &rates)
{
    const RnTexts texts = textsOf(code);
    LabWidok_->setText(fundModeCode(code.funds));
    LabWidok1_->setText(u"%1 %2"_s.arg(texts.claims, texts.benefit).trimmed());
    CBTbOds_->setCurrentIndex(int(code.interestKind));
    ComboBoxSRozl_->setCurrentIndex(int(code.mode));
    LabStopa_->setText(rates.currentRateText().trimmed() +
                       (code.taxInterest() ? u" p"_s : QString()));

    const bool isUnusual =
        code.funds != FundMode::CP && code.mode != AllocationMode::ProportionalSingle;
    QPalette colours = ComboBoxSRozl_->palette();
    colours.setColor(QPalette::Button, isUnusual ? unusualMode : usualMode);
    ComboBoxSRozl_->setPalette(colours);

    const bool isUsersTable = rates.table() && rates.table()->state() == _opis_TBS::User;
    QString hint =
        u"Wyświetla tabelę stóp procentowych odsetek naliczanych za opóźnienie w zapłacie"_s;
    if (isUsersTable)
        hint += u"\n\nUwaga !!! W obliczeniach stosowana będzie tabela odsetkowa \"użytkownika\" "
                "!!!"_s;
    DispTabOds_->defaultAction()->setToolTip(hint);
    DispTabOds_->setStyleSheet(
        u"color: %1;"_s.arg(isUsersTable ? u"#C02020"_s : Look::quietText.name()));
}

void CalculationBar::setResultIsCurrent(bool isCurrent)
{
    const QString calm = u"background: %1; color: %2; border-color: %2;"_s.arg(Look::surface.name(),
                                                                               Look::accent.name());
    const QString wanted =
        u"background: %1; color: white; border-color: %1;"_s.arg(Look::accent.name());
    SBtnOblicz_->setStyleSheet(
        u"QPushButton { font-weight: bold; padding: 9px 20px; %1 }"
        "QPushButton:hover { background: #5AA9DC; color: white; }"
        "QPushButton:focus { border: 2px solid #1B2733; padding: 8px 19px; }"_s.arg(
            isCurrent ? calm : wanted));
}
