#include "credit/windows/schedule_result.h"

#include "calculator/entry_rows.h"
#include "calculator/table_commands.h"
#include "core/calendar.h"
#include "core/document_formats.h"
#include "credit/credit_fields.h"
#include "credit/windows/credit_reports.h"
#include "platform/program_params.h"
#include "print/windows/report_display.h"
#include "rates/program_tables.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QHeaderView>
#include <QLabel>
#include <QMenu>
#include <QShortcut>
#include <QToolBar>
#include <QToolButton>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

namespace
{

/// An instalment as the table shows it. What is one text in files has three columns here, so that
/// each caption stands above its values.
struct ShownInstalment {
    CreditInstalment of;
    double rate = 0;
    QString period;
    double basis = 0;
    bool operator==(const ShownInstalment &) const = default;
};

template <RowOf<ShownInstalment> Row, typename Visitor>
void visitFields(Row &row, Visitor field)
{
    using enum ValueType;
    field(Field{u"TerS", u"Termin spł.", DT, 10}, row.of.TerS);
    field(Field{u"kwtRNG", u"Rata-nal.gł.", ZD, 12, 2}, row.of.kwtRNG);
    field(Field{u"kwtRODS", u"Rata - odsetki", ZD, 11, 2}, row.of.kwtRODS);
    field(Field{u"kwtNGODS", u" Kwota raty()", ZD, 13, 2}, row.of.kwtNGODS);
    field(Field{u"prc", u"Stopa%", ZD, 7, 2}, row.rate);
    field(Field{u"okres", u"Okres", XS, 16}, row.period);
    field(Field{u"podst", u"Podstawa", ZD, 12, 2}, row.basis);
    field(Field{u"kwtNCK", u" ...", ZD, 13, 2}, row.of.kwtNCK);
}
bool toRecord(const ShownInstalment &row, _TSetP &fields)
{
    return storeRow(row, fields);
}

/// "   5,90% (1mc)    7 513,00"
ShownInstalment shown(const CreditInstalment &instalment)
{
    const auto number = [](QString text) {
        return text.remove(u' ').replace(u',', u'.').toDouble();
    };
    const QString &text = instalment.POPRC;
    return {instalment, number(text.section(u'%', 0, 0)),
            text.section(u'(', 1).section(u')', 0, 0).trimmed(), number(text.section(u')', 1))};
}

// clang-format off
constexpr bool isResult = true;
constexpr TableColumn columns[] = {
    {u"TerS", {}, u"Termin spłaty raty", 0, isResult},
    {u"kwtRNG", {}, u"Część raty, która spłaca kredyt", 0, isResult},
    {u"kwtRODS", {}, u"Część raty, która spłaca odsetki", 0, isResult},
    {u"kwtNGODS", {}, u"Cała rata", 0, isResult},
    {u"prc", {}, u"Stopa, według której naliczono odsetki", 0, isResult},
    {u"okres", {}, u"Okres, za który naliczono odsetki", 0, isResult},
    {u"podst", {}, u"Kwota, od której naliczono odsetki", 0, isResult},
    {u"kwtNCK", {}, u"Kredyt, który pozostaje po tej racie", 0, isResult},
};
// clang-format on

constexpr QStringView withoutTotals[] = {u"prc", u"podst", u"kwtNCK"};

} // namespace

ScheduleResult::ScheduleResult(const CalculatorParts &parts, TPLOAG &tables,
                               const std::function<std::optional<CreditTerms>()> &terms)
    : parts_(parts)
    , tables_(tables)
    , terms_(terms)
    , TabHR_(new EntryTable({.name = u"HARMONOGRAMU"_s, .marked = {}}, layoutOf<ShownInstalment>(),
                            columns, parts))
    , PanCWynik_(new QWidget)
    , figures_(new QGridLayout(PanCWynik_))
    , SBtnRRSO_(makeReportButton(u"SBtnRRSO"_s, u"szczegółowych obliczeń RRSO"_s,
                                 &ScheduleResult::showAnnualCost))
    , SBtnDispHR_(makeReportButton(u"SBtnDispHR"_s, u"harmonogramu  spłaty kredytu"_s,
                                   &ScheduleResult::showSchedule))
{
    TabHR_->setTitle(u"HARMONOGRAM"_s);
    TabHR_->grid().setObjectName(u"TabHR"_s);
    TabHR_->grid().OnMark = {}; // all of them count
    TabHR_->grid().TintEvery = 2;
    setFocusProxy(TabHR_);
    TabHR_->setTotalsLabel(u"TerS", u" *** Suma"_s);
    for (const QStringView column : withoutTotals)
        TabHR_->setTotalsLabel(column, u" "_s);
    connect(new QShortcut(QKeySequence::Print, this), &QShortcut::activated, this, [this] {
        if (SBtnDispHR_->isEnabled())
            showSchedule(true);
    });
    TabHR_->bar().addWidget(SBtnRRSO_);
    TabHR_->bar().addWidget(SBtnDispHR_);
    TabHR_->bar()
        .addAction(Look::icon(u"clear"_s), u"Usuń dane tabeli harmonogramu"_s, this,
                   &ScheduleResult::SBtnDelHRClick)
        ->setObjectName(u"SBtnDelHR"_s);
    constexpr int heightForEightRows = 280;
    TabHR_->setMinimumHeight(heightForEightRows);
    makeFigures();

    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(PanCWynik_);
    layout->addWidget(TabHR_, 1);
    connect(&parts.result, &ResultState::changed, this, &ScheduleResult::showFigures);
    showFigures();
}

/// Shows a report; the menu beside it prints it, too.
QToolButton *ScheduleResult::makeReportButton(const QString &name, const QString &report,
                                              void (ScheduleResult::*routine)(bool prints))
{
    auto *button = new QToolButton;
    button->setObjectName(name);
    button->setFocusPolicy(Qt::TabFocus);
    auto *menu = new QMenu(button);
    menu->addAction(u"Wyświetl:  Tabulogram  "_s + report, this,
                    [=, this] { (this->*routine)(false); });
    menu->addAction(u"Drukuj:     Tabulogram  "_s + report, this,
                    [=, this] { (this->*routine)(true); });
    button->setMenu(menu);
    button->setPopupMode(QToolButton::MenuButtonPopup);
    connect(button, &QToolButton::clicked, this, [=, this] { (this->*routine)(false); });
    return button;
}

void ScheduleResult::makeFigures()
{
    PanCWynik_->setObjectName(u"PanCWynik"_s);
    figures_->setContentsMargins(0, 0, 0, 0);
    figures_->setHorizontalSpacing(Look::margin);
    figures_->setColumnStretch(int(std::size(amounts_)), 1);
    const struct {
        QString name;
        QString hint;
    } labels[] = {{u"LabCKred"_s, u"Całkowita kwota kredytu"_s},
                  {u"LabOds"_s, u"Odsetki"_s},
                  {u"LabKPZO"_s, u"Koszty pozaodsetkowe"_s},
                  {u"LabCKoszt"_s, u"Całkowity koszt kredytu"_s},
                  {u"LabDoZapl"_s, u"Całkowita kwota do zapłaty"_s}};
    for (size_t i = 0; i < std::size(labels); ++i) {
        amounts_[i] = new QLabel;
        amounts_[i]->setObjectName(labels[i].name);
        amounts_[i]->setToolTip(labels[i].hint);
        figures_->addWidget(amounts_[i], 0, int(i));
    }
}

/// No figure is cut: where they have no room on one line, they take two.
void ScheduleResult::resizeEvent(QResizeEvent *event)
{
    QWidget::resizeEvent(event);
    constexpr int widthForAll = 640;
    const int onLine = width() < widthForAll ? 3 : int(std::size(amounts_));
    for (int i = 0; i < int(std::size(amounts_)); ++i) {
        figures_->removeWidget(amounts_[i]);
        figures_->addWidget(amounts_[i], i / onLine, i % onLine);
    }
    figures_->setColumnStretch(3, onLine == 3); // the room that is left
}

/// As wide as their texts: so all of them have room beside the terms.
void ScheduleResult::fitColumns()
{
    _TTabela &grid = TabHR_->grid();
    for (int col = 1; col <= grid.FieldCount(); ++col) {
        const QString name = grid.FieldSet().GetName(col);
        const bool hasTotal = std::ranges::find(withoutTotals, name) == std::end(withoutTotals);
        qsizetype letters =
            hasTotal ? FormatKwota12(TabHR_->total(name)).trimmed().size() : qsizetype(0);
        for (int row = 1; row <= grid.DataRows(); ++row)
            letters = std::max(letters, grid.cellText(col, row).trimmed().size());
        constexpr int margins = 14;
        const int text = grid.fontMetrics().horizontalAdvance(u'0') * int(letters) + margins;
        const int caption = grid.horizontalHeader()->sectionSizeHint(col - 1);
        grid.setColumnWidth(col - 1, std::max(text, caption));
    }
}

_TTabela &ScheduleResult::grid() const
{
    return TabHR_->grid();
}

void ScheduleResult::setSchedule(const _Harmonogram &schedule)
{
    schedule_ = schedule;
    std::vector<ShownInstalment> rows;
    std::ranges::transform(schedule.plan.rows, std::back_inserter(rows), shown);
    showRows<ShownInstalment>(*TabHR_, {layoutOf<ShownInstalment>(), columns}, rows,
                              Results::Shown);
    fitColumns();
    parts_.result.set(schedule.plan.rows.empty()       ? ResultState::None
                      : schedule.followsTerms(tables_) ? ResultState::Current
                                                       : ResultState::Stale);
    showFigures();
}

/// The terms stay, and bring back what follows from them.
void ScheduleResult::SBtnDelHRClick()
{
    parts_.KomLine.Clear();
    if (schedule_.plan.rows.empty())
        return;
    parts_.changes.note();
    setSchedule({});
}

QString ScheduleResult::annualRate() const
{
    const auto rate =
        parts_.result.isCurrent() ? schedule_.annualCost().Compute(false) : std::nullopt;
    return rate ? FormatKwota12(*rate).trimmed() : u"? ? ?"_s;
}

/// They are shown only while they are those of the terms.
void ScheduleResult::showFigures()
{
    const bool isCurrent = parts_.result.isCurrent();
    for (QWidget *result :
         {PanCWynik_, static_cast<QWidget *>(SBtnRRSO_), static_cast<QWidget *>(SBtnDispHR_)})
        result->setEnabled(isCurrent);
    const auto text = [isCurrent](double figure) {
        return isCurrent ? FormatKwota12(figure).trimmed() : u"–"_s;
    };
    const CreditAmounts amounts = schedule_.amounts();
    amounts_[0]->setText(u"C/Kredyt: "_s + text(amounts.paidOut()));
    amounts_[1]->setText(u"Odsetki: "_s + text(amounts.interest));
    amounts_[2]->setText(u"Koszty: "_s + text(amounts.nonInterestCosts()));
    amounts_[3]->setText(u"C/Koszty: "_s + text(amounts.totalCost()));
    amounts_[4]->setText(u"C/Do zapł.: "_s + text(amounts.payable()));
    const auto explain = [isCurrent](QToolButton *button, const QString &hint) {
        button->setToolTip(isCurrent ? hint : u"%1: %2"_s.arg(hint, calculateFirst));
    };
    explain(SBtnRRSO_, u"Pokaż obliczenia RRSO"_s);
    explain(SBtnDispHR_, u"Pokaż tabulogram harmonogramu"_s);
    SBtnRRSO_->setText(u"&RRSO: "_s + annualRate() + u" %"_s);
    SBtnDispHR_->setText(u"&H   W: "_s + text(schedule_.meanTermPercent()) + u" %"_s);
    const bool isThere = !schedule_.plan.rows.empty();
    const QString toPay = FormatKwota12(amounts.credited() + amounts.interest).trimmed();
    TabHR_->setResultText(!isThere                   ? QString()
                          : schedule_.IsConsistent() ? u" do spłaty: "_s + toPay
                                                     : u"Raty zawierają błędy"_s);
}

// --- Reports

static ReportFrame frameFor(const WindowServices &services)
{
    return {services.printouts.UserStampLines, services.calendar.today()};
}

/// Under the name, number and date that it has by now.
std::optional<_Harmonogram> ScheduleResult::reported() const
{
    const std::optional<CreditTerms> terms = terms_();
    if (!terms)
        return {};
    _Harmonogram schedule = schedule_;
    schedule.terms = *terms;
    return schedule;
}

void ScheduleResult::showAnnualCost(bool prints)
{
    const std::optional<_Harmonogram> schedule = reported();
    if (!schedule)
        return;
    _RRSO cost = schedule->annualCost();
    cost.Compute(false);
    showReport(annualCostReport(cost, frameFor(parts_.services)),
               u"VELT-YRT-KK   Raport z obliczeń RSSO . "_s + schedule->terms.NazKred, prints);
}

void ScheduleResult::showSchedule(bool prints)
{
    if (const std::optional<_Harmonogram> schedule = reported())
        showReport(scheduleReport(*schedule, frameFor(parts_.services)),
                   u"VELT-YRT-KK   Harmonogram spłaty . "_s + schedule->terms.NazKred, prints);
}

void ScheduleResult::showReport(const QStringList &lines, const QString &title, bool prints)
{
    _TDispPrintDok report(parts_.services, this);
    if (prints)
        report.PrintList(lines, title);
    else
        report.Show(lines, title);
}
