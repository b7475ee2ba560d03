#include "credit/windows/schedule_form.h"

#include "core/money.h"
#include "credit/credit_schedule.h"
#include "credit/windows/credit_terms_panel.h"
#include "credit/windows/schedule_result.h"
#include "credit/windows/separate_costs.h"
#include "rates/days_without_rate.h"
#include "rates/program_tables.h"
#include "toolkit/look.h"
#include "toolkit/status_line.h"

#include <QLabel>
#include <QPushButton>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

ScheduleForm::ScheduleForm(const CalculatorParts &parts, TPLOAG &tables)
    : parts_(parts)
    , tables_(tables)
    , terms_(new CreditTermsPanel(parts, tables))
    , costs_(new SeparateCosts(parts))
    , result_(new ScheduleResult(parts, tables, [this] { return terms_->typedTerms(); }))
    , SBtnOblicz_(new QPushButton(Look::icon(u"calculate"_s), u"&OBLICZ"_s))
    , LabHint_(new QLabel)
    , columns_(new QBoxLayout(QBoxLayout::LeftToRight, this))
{
    SBtnOblicz_->setObjectName(u"SBtnOblicz"_s);
    SBtnOblicz_->setToolTip(u"Utwórz harmonogram i oblicz RRSO"_s);
    SBtnOblicz_->setDefault(true);
    connect(SBtnOblicz_, &QPushButton::clicked, this, &ScheduleForm::SBtnObliczClick);
    connect(&parts.result, &ResultState::changed, SBtnOblicz_,
            [this] { SBtnOblicz_->setDefault(!parts_.result.isCurrent()); });

    LabHint_->setObjectName(u"LabHint"_s);
    LabHint_->setTextFormat(Qt::PlainText);
    LabHint_->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    LabHint_->setStyleSheet(u"color: %1;"_s.arg(Look::quietText.name()));
    terms_->panel().HintLabel = LabHint_;
    terms_->panel().NextControl = &costs_->grid();
    costs_->grid().HintLabel = LabHint_;
    result_->grid().HintLabel = LabHint_;
    costs_->grid().AboveControl = terms_->panel().input(terms_->panel().LastField);

    auto *typed = new QVBoxLayout;
    typed->setSpacing(Look::gap / 2); // all of it has room on a small screen
    typed->addWidget(terms_);
    typed->addWidget(costs_, 1);
    columns_->setContentsMargins(Look::gap, Look::gap, Look::gap, Look::gap);
    columns_->setSpacing(Look::margin);
    columns_->addLayout(typed);
    columns_->addWidget(result_, 1);
}

void ScheduleForm::addLastLine(QVBoxLayout &window)
{
    constexpr int buttonWidth = 280;
    SBtnOblicz_->setMinimumWidth(buttonWidth);
    auto *line = new QHBoxLayout;
    line->setContentsMargins(Look::gap, Look::gap / 2, Look::gap, Look::gap);
    line->setSpacing(Look::margin);
    line->addWidget(SBtnOblicz_);
    line->addWidget(LabHint_, 1);
    window.addLayout(line);
    setTabOrder(&costs_->grid(), SBtnOblicz_);
}

/// The result has its place beside the terms, or below them.
QSize ScheduleForm::minimumSizeHint() const
{
    return {terms_->minimumSizeHint().width(), 0};
}

void ScheduleForm::resizeEvent(QResizeEvent *event)
{
    QWidget::resizeEvent(event);
    constexpr int widthForBoth = 1050;
    constexpr int termsBesideResult = 560;
    const bool isWide = width() >= widthForBoth;
    columns_->setDirection(isWide ? QBoxLayout::LeftToRight : QBoxLayout::TopToBottom);
    terms_->setMaximumWidth(isWide ? termsBesideResult : QWIDGETSIZE_MAX);
}

// --- Schedule and window

void ScheduleForm::ScheduleToWindow(const _Harmonogram &schedule)
{
    terms_->setTerms(schedule.terms, schedule.rates);
    costs_->setCosts(schedule.costs);
    result_->setSchedule(schedule);
}

_Harmonogram ScheduleForm::WindowToSchedule()
{
    _Harmonogram schedule = result_->schedule();
    if (!parts_.result.isCurrent() || schedule.terms.interestKind != InterestKind::UZ)
        schedule.rates = terms_->ownRates();
    schedule.terms = terms_->terms();
    schedule.costs = costs_->costs();
    return schedule;
}

void ScheduleForm::NewSchedule()
{
    ScheduleToWindow({});
}

bool ScheduleForm::isEmpty()
{
    return !terms_->panel().AnyFieldFilled() && costs_->grid().IsEmpty();
}

std::optional<_Harmonogram> ScheduleForm::typedSchedule()
{
    return terms_->typedTerms() && costs_->grid().AllCellsReadable()
               ? std::optional(WindowToSchedule())
               : std::nullopt;
}

void ScheduleForm::goToFirstField()
{
    terms_->goTo(u"UKRED");
}

// --- The result

bool ScheduleForm::CheckAll()
{
    if (!terms_->check() || !costs_->check(terms_->terms().DtUM))
        return false;
    if (IsZeroAmount(terms_->terms().amounts.kwtPOKD - costs_->total(u"kwtPOKD")))
        return true;
    parts_.KomLine.ShowError(0, u"Niezgodność kwoty \"kosztów opłacanych osobno\" z danymi tabeli "
                                "ich specyfikacji"_s);
    terms_->goTo(u"kwtPOKD");
    return false;
}

/// The last instalment gives back what the others had too much: the user wants larger ones than the
/// credit needs.
static bool repaysTooMuch(const CreditPlan &plan)
{
    return !plan.rows.empty() && plan.rows.back().kwtRNG < 0;
}

void ScheduleForm::SBtnObliczClick()
{
    tables_.readChanged();
    parts_.KomLine.Clear();
    if (!CheckAll())
        return;
    _Harmonogram schedule{terms_->terms(), costs_->costs(), terms_->rates(), {}};
    schedule.Generate(tables_);
    if (schedule.plan.rows != result_->schedule().plan.rows)
        parts_.changes.note();
    result_->setSchedule(schedule);
    DaysWithoutRate withoutRate;
    withoutRate.note(schedule.ratesInForce(tables_), schedule.terms.DtUM, schedule.terms.DtUM);
    if (parts_.result.isCurrent())
        parts_.KomLine.ShowNotice(u" Utworzono harmonogram.    --> RRSO: "_s +
                                  result_->annualRate() + u"%"_s + withoutRate.text());
    else
        parts_.KomLine.ShowError(0, u"Utworzony harmonogram zawiera błędy"_s +
                                        (repaysTooMuch(schedule.plan)
                                             ? u". Zmniejsz kwotę raty równej"_s
                                             : withoutRate.text()));
    if (columns_->direction() == QBoxLayout::TopToBottom)
        result_->setFocus(); // it is out of sight there
}
