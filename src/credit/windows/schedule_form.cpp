#include "credit/windows/schedule_form.h"

#include "calculator/entry_table.h"
#include "core/calendar.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "core/row_columns.h"
#include "credit/credit_fields.h"
#include "credit/windows/credited_amount.h"
#include "platform/program_params.h"
#include "print/windows/report_display.h"
#include "rates/program_tables.h"
#include "rates/windows/table_editor.h"
#include "toolkit/index_definition.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QComboBox>
#include <QHBoxLayout>
#include <QLineEdit>
#include <QMenu>
#include <QPushButton>
#include <QScopedValueRollback>
#include <QToolBar>
#include <QToolButton>

using namespace Qt::StringLiterals;

namespace
{

constexpr int told = 1000;      ///< the message is on the status line already
constexpr int missingValue = 1; ///< "Opuszczona wartość pola"
constexpr int wrongValue = 3;   ///< "Błędna wartość pola"

constexpr QStringView panelFields =
    u"TbOds RodzRat OdstCzR CzRat UKRED lbR StPrc MrPrc kwtPOKP kwtPOKK kwtPOKD kwtSR DtUM DtPR "
    "NazKred NrHR DtHR kwtRR";
constexpr QStringView costColumns = u"Typ kwtPOKD LOP TerZ NazKD";
constexpr QStringView planColumns = u"TerS kwtRNG kwtRODS kwtNGODS POPRC kwtNCK";

struct Hint {
    QStringView field;
    QStringView text;
};
constexpr Hint termHints[] = {
    {u"UKRED", u"Kwota udzielonego kredytu wynikająca z umowy."},
    {u"kwtPOKD", u"Opłaty związane z tymi kosztami wnoszone są osobno."},
    {u"kwtPOKP", u"Koszty pomniejszają kwotę kredytu przekazywaną kredytobiorcy."},
    {u"kwtPOKK", u"Koszty powiększają  kwotę kredytu."},
    {u"kwtSR",
     u"Kwota kredytowana=całkowita kwota kredytu + pozaodsetkowe kredytowane koszty kredytu "},
    {u"kwtRR", u"Pole danych opcjonalne - Kwota raty równej gdy określa ją użytkownik"},
    {u"StPrc", u"Stopa procentowa dla odsetek umownych o stałej stopie procentowej"},
    {u"MrPrc", u"Marża procentowa dla odsetek  o zmiennej stopie procentowej"},
};
constexpr Hint costHints[] = {
    {u"Typ", u"Typ  opłaty, np.  OR - opłata wnoszona w odstępach rocznych"},
    {u"TerZ", u"Termin wniesienia pierwszej opłaty"},
    {u"LOP", u" Liczba opłat w okresie kredytowania "},
    {u"kwtPOKD", u" Kwota kosztu - suma wnoszonych opłat"},
};

_TSetP costFields(const SlownikHandle &types)
{
    _TSetP fields = layoutOf<CreditCost>().MakeSubSet(costColumns);
    fields.SetDictHandle(fields.FindField(u"Typ"), &types);
    for (int n = 1; n <= fields.Count(); ++n)
        fields.ClearOptions(n, TextOption::NPT);      // an empty row is none
    fields.SetEditWidth(fields.FindField(u"Typ"), 5); // with the arrow of its list
    fields.SetEditWidth(fields.FindField(u"NazKD"), 26);
    return fields;
}

PoleDesc costTypeKey()
{
    PoleDesc key;
    key.Caption = u"Typ"_s;
    key.ValueType = ValueType::XC;
    key.Width = 2;
    return key;
}

/// The name of the first choice has the rate behind it.
_TSetP termsFields()
{
    _TSetP fields = creditTermsFields().MakeSubSet(panelFields);
    fields.SetEditWidth(fields.FindField(u"TbOds"), 40);
    fields.SetEditWidth(fields.FindField(u"NazKred"), 46);
    return fields;
}

QToolButton *toolButton(const QString &name, const QString &text, const QString &hint)
{
    auto *button = new QToolButton;
    button->setObjectName(name);
    button->setText(text);
    button->setToolTip(hint);
    button->setFocusPolicy(Qt::TabFocus);
    return button;
}

QLabel *heading(const QString &text)
{
    auto *label = new QLabel(text);
    QFont bold = label->font();
    bold.setBold(true);
    label->setFont(bold);
    return label;
}

} // namespace

ScheduleForm::ScheduleForm(const CalculatorParts &parts, TPLOAG &tables)
    : parts_(parts)
    , tables_(tables)
    , costTypes_(costTypeKey())
    , ParHR_(termsFields())
    , panel_(new _TRPar(withDictionaries(ParHR_, parts.services), parts.services.calendar))
    , TabKD_(nullptr)
    , TabHR_(new EntryTable({.name = u"HARMONOGRAMU"_s, .marked = {}},
                            layoutOf<CreditInstalment>().MakeSubSet(planColumns), planColumns,
                            parts))
    , LabHint_(new QLabel)
{
    costTypes_.title = u"Typ  opłaty."_s;
    costTypes_.AddPOWlEntry(u"OR"_s, u"Opłaty wnoszone co rocznie"_s);
    costTypes_.AddPOWlEntry(u"OM"_s, u"Opłaty wnoszone co miesięcznie"_s);
    costTypes_.AddPOWlEntry(u"OP"_s, u"Opłata pojedyncza"_s);
    TabKD_ =
        new EntryTable({.name = u"KOSZTÓW"_s, .marked = {}}, costFields(costTypes_), {}, parts);
    setUpPanel();
    setUpTables();

    auto *layout = new QHBoxLayout(this);
    layout->setContentsMargins(Look::gap, Look::gap, Look::gap, Look::gap);
    layout->setSpacing(Look::margin);
    layout->addWidget(makeTerms());
    layout->addWidget(makeResults(), 1);
    connect(&parts.result, &ResultState::changed, this, &ScheduleForm::showState);
    showState();
}

ScheduleForm::~ScheduleForm() = default;

// --- Building it

void ScheduleForm::setUpPanel()
{
    panel_->setObjectName(u"ParHR"_s);
    panel_->HintLabel = LabHint_;
    panel_->OnStatusError = [&line = parts_.KomLine](int code, const QString &text) {
        line.ShowError(code, text);
    };
    panel_->OnFieldCheck = [this](_TRPar &panel) { return CheckField(panel); };
    panel_->OnRecordCheck = [this](_TRPar &panel) { return CheckPanel(panel); };
    panel_->OnFieldAccepted = [this](_TRPar &panel) {
        if (panel.FieldChanged() && panel.CurrentField() == field(u"StPrc"))
            ApplyRateKind();
    };
    for (const Hint &hint : termHints)
        panel_->SetFieldHint(field(hint.field), hint.text.toString());
    for (int n = 1; n <= ParHR_.Count(); ++n) {
        if (const auto *list = qobject_cast<QComboBox *>(panel_->input(n)))
            connect(list, &QComboBox::currentIndexChanged, this, &ScheduleForm::choiceChanged);
        if (const auto *box = qobject_cast<QLineEdit *>(panel_->input(n)))
            connect(box, &QLineEdit::textEdited, this, [this] {
                parts_.result.outdate();
                parts_.changes.note();
            });
    }
}

void ScheduleForm::setUpTables()
{
    TabKD_->setTitle(u"KOSZTY OPŁACANE OSOBNO - Specyfikacja wnoszonych opłat ."_s);
    TabKD_->setToolTip(u"Dane tej tabeli są wykorzystywane w obliczeniach RRSO"_s);
    TabKD_->setWideColumn(u"NazKD");
    _TTabela &costs = TabKD_->grid();
    costs.setObjectName(u"TabKD"_s);
    costs.HintLabel = LabHint_;
    for (const Hint &hint : costHints)
        costs.SetColHint(costs.FieldSet().FindField(hint.field), hint.text.toString());
    costs.OnCellCheck = [](_TTabela &grid) -> FieldVerdict {
        return grid.FieldSet().GetReal(grid.CurCol()) < 0 ? wrongValue : 0;
    };
    costs.OnRowCheck = [this](_TTabela &grid) { return checkCost(grid); };
    panel_->NextControl = &costs;
    costs.AboveControl = panel_->input(ParHR_.Count());

    TabHR_->setTitle(u"HARMONOGRAM"_s);
    TabHR_->grid().setObjectName(u"TabHR"_s);
    TabHR_->setTotalsLabel(u"TerS", u" *** Suma"_s);
    TabHR_->setTotalsLabel(u"kwtNCK", u" "_s);
    TabHR_->grid().TintEvery = 2;
    for (EntryTable *table : {TabKD_, TabHR_})
        table->grid().OnMark = {}; // all of them count
}

QWidget *ScheduleForm::makeTerms()
{
    SBtnAktTabOds_ = toolButton(u"SBtnAktTabOds"_s, u"Edycja stóp %"_s,
                                u"Aktualizuj stopy % odsetek umownych zmiennych"_s);
    SBtnDispTabOds_ =
        toolButton(u"SBtnDispTabOds"_s, u"Tabela %"_s, u"Wyświetla tabelę stóp procentowych"_s);
    SBtnOblicz_ = new QPushButton(Look::icon(u"calculate"_s), u"&OBLICZ"_s);
    SBtnOblicz_->setObjectName(u"SBtnOblicz"_s);
    SBtnOblicz_->setToolTip(u"Utwórz harmonogram i oblicz RRSO"_s);
    connect(SBtnAktTabOds_, &QToolButton::clicked, this, &ScheduleForm::SBtnAktTabOdsClick);
    connect(SBtnDispTabOds_, &QToolButton::clicked, this, &ScheduleForm::SBtnDispTabOdsClick);
    connect(SBtnOblicz_, &QPushButton::clicked, this, &ScheduleForm::SBtnObliczClick);

    auto *clear = TabKD_->bar().addAction(Look::icon(u"clear"_s), u"Usuń dane tabeli kosztów"_s,
                                          TabKD_, &EntryTable::SBtnDelTabelaClick);
    clear->setObjectName(u"SBtnClearTab"_s);
    auto *remove =
        TabKD_->bar().addAction(Look::icon(u"row-delete"_s), u"Usuń wiersz"_s, this,
                                [this] { TabKD_->grid().DeleteRow(TabKD_->grid().CurRow()); });
    remove->setObjectName(u"SBtnUsunWiersz"_s);

    LabHint_->setObjectName(u"LabHint"_s);
    LabHint_->setTextFormat(Qt::PlainText);
    LabHint_->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    LabHint_->setStyleSheet(u"color: %1;"_s.arg(Look::quietText.name()));

    auto *title = new QHBoxLayout;
    title->addWidget(heading(u"PARAMETRY  tworzenia  harmonogramu"_s), 1);
    title->addWidget(SBtnAktTabOds_);
    title->addWidget(SBtnDispTabOds_);
    auto *terms = new QWidget;
    auto *layout = new QVBoxLayout(terms);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addLayout(title);
    layout->addWidget(panel_);
    layout->addWidget(TabKD_, 1);
    layout->addWidget(LabHint_);
    layout->addWidget(SBtnOblicz_);
    constexpr int width = 560;
    terms->setFixedWidth(width);
    return terms;
}

/// Shows a report; the menu beside it prints it, too.
QToolButton *ScheduleForm::makeReportButton(const QString &name, const QString &hint,
                                            const QString &report,
                                            void (ScheduleForm::*showReport)(bool prints))
{
    QToolButton *button = toolButton(name, {}, hint);
    auto *menu = new QMenu(button);
    menu->addAction(u"Wyświetl:  Tabulogram  "_s + report, this,
                    [=, this] { (this->*showReport)(false); });
    menu->addAction(u"Drukuj:     Tabulogram  "_s + report, this,
                    [=, this] { (this->*showReport)(true); });
    button->setMenu(menu);
    button->setPopupMode(QToolButton::MenuButtonPopup);
    connect(button, &QToolButton::clicked, this, [=, this] { (this->*showReport)(false); });
    return button;
}

QWidget *ScheduleForm::makeResults()
{
    SBtnRRSO_ = makeReportButton(u"SBtnRRSO"_s, u"Pokaż obliczenia RRSO"_s,
                                 u"szczegółowych obliczeń RRSO"_s, &ScheduleForm::showAnnualCost);
    SBtnDispHR_ = makeReportButton(u"SBtnDispHR"_s, u"Pokaż tabulogram harmonogramu"_s,
                                   u"harmonogramu  spłaty kredytu"_s, &ScheduleForm::showSchedule);
    PanCWynik_ = new QWidget;
    PanCWynik_->setObjectName(u"PanCWynik"_s);
    auto *sums = new QHBoxLayout(PanCWynik_);
    sums->setContentsMargins(0, 0, 0, 0);
    sums->setSpacing(Look::margin);
    const struct {
        QString name;
        QString hint;
    } labels[] = {{u"LabCKred"_s, u"Całkowita kwota kredytu"_s},
                  {u"LabOds"_s, u"Odsetki"_s},
                  {u"LabKPZO"_s, u"Koszty pozaodsetkowe"_s},
                  {u"LabCKoszt"_s, u"Całkowity koszt kredytu"_s},
                  {u"LabDoZapl"_s, u"Całkowita kwota do zapłaty"_s}};
    int number = 0;
    for (const auto &label : labels) {
        amounts_[number] = new QLabel;
        amounts_[number]->setObjectName(label.name);
        amounts_[number]->setToolTip(label.hint);
        sums->addWidget(amounts_[number++]);
    }
    sums->addStretch(1);
    TabHR_->bar().addWidget(SBtnRRSO_);
    TabHR_->bar().addWidget(SBtnDispHR_);

    auto *results = new QWidget;
    auto *layout = new QVBoxLayout(results);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(PanCWynik_);
    layout->addWidget(TabHR_, 1);
    return results;
}

// --- Schedule and window

void ScheduleForm::ScheduleToWindow(const _Harmonogram &schedule)
{
    schedule_ = schedule;
    showTerms(schedule.terms);
    showCosts(schedule.costs);
    _Harmonogram madeNow = schedule;
    const bool isSound = madeNow.Generate(tables_) && madeNow.plan.rows == schedule.plan.rows;
    schedule_.plan = isSound ? madeNow.plan : CreditPlan();
    showPlan();
    parts_.result.set(isSound ? ResultState::Current : ResultState::None);
    showState();
}

_Harmonogram ScheduleForm::WindowToSchedule()
{
    _Harmonogram schedule;
    schedule.terms = readTerms();
    schedule.costs = costs();
    schedule.rates = schedule_.rates;
    if (parts_.result.isCurrent())
        schedule.plan = schedule_.plan;
    return schedule;
}

void ScheduleForm::NewSchedule()
{
    _Harmonogram schedule;
    schedule.rates = tables_.rates(InterestKind::UZ).GetRates();
    ScheduleToWindow(schedule);
}

bool ScheduleForm::isEmpty()
{
    return !panel_->AnyFieldFilled() && TabKD_->grid().IsEmpty();
}

bool ScheduleForm::isReadable()
{
    const auto recordCheck = std::exchange(panel_->OnRecordCheck, {});
    const bool isPanelReadable = panel_->CheckAllFields();
    panel_->OnRecordCheck = recordCheck;
    return isPanelReadable && (TabKD_->grid().AllRowsValid() || TabKD_->grid().FocusErrorCell());
}

void ScheduleForm::goToFirstField()
{
    panel_->FocusField(field(u"UKRED"));
}

// --- The terms

CreditTerms ScheduleForm::readTerms()
{
    panel_->ControlsToRecord();
    _TSetP record = creditTermsFields();
    ParHR_.StoreToLinked(record);
    return creditTermsFromRecord(record);
}

void ScheduleForm::showTerms(const CreditTerms &terms)
{
    _TSetP record = creditTermsFields();
    (void)toRecord(terms, record);
    record.LoadSubSet(ParHR_);
    {
        const QScopedValueRollback filling(isFilling_, true);
        panel_->RecordToControlsNoZeros();
    }
    ApplyRateKind();
}

void ScheduleForm::choiceChanged()
{
    if (isFilling_)
        return;
    parts_.KomLine.Clear();
    parts_.result.outdate();
    parts_.changes.note();
    ApplyRateKind();
}

/// One rate is typed, and stands behind the kind of interest; a table has a margin.
void ScheduleForm::ApplyRateKind()
{
    const int rateField = field(u"StPrc");
    const int marginField = field(u"MrPrc");
    const CreditTerms terms = readTerms();
    const bool isFixed = terms.interestKind == InterestKind::UM;
    panel_->EnableField(rateField, isFixed);
    panel_->EnableField(marginField, !isFixed);
    qobject_cast<QLineEdit *>(panel_->input(isFixed ? marginField : rateField))->clear();
    panel_->EnableField(field(u"kwtRR"), terms.instalmentKind == InstalmentKind::Equal && isFixed);

    QString fixedRate = interestKindName(InterestKind::UM);
    if (isFixed && terms.StPrc != 0)
        fixedRate += u' ' + QString::number(terms.StPrc, 'f', 2) + u" %"_s;
    qobject_cast<QComboBox *>(panel_->input(field(u"TbOds")))->setItemText(0, fixedRate);

    SBtnDispTabOds_->setVisible(!isFixed);
    SBtnAktTabOds_->setVisible(terms.interestKind == InterestKind::UZ);
}

FieldVerdict ScheduleForm::refuse(const QString &text, QStringView name)
{
    parts_.KomLine.ShowError(0, text);
    return {told, field(name)};
}

/// What can be said of one field.
FieldVerdict ScheduleForm::CheckField(_TRPar &panel)
{
    const int current = panel.CurrentField();
    const QString name = ParHR_.GetName(current);
    const auto amount = [this](QStringView of) { return ParHR_.GetReal(field(of)); };
    if (ParHR_.GetDesc(current).ValueType == ValueType::ZD && amount(name) < 0)
        return wrongValue;

    const QString fault =
        keepCreditedAmount(panel, ParHR_, {field(u"UKRED"), field(u"kwtPOKK"), field(u"kwtSR")});
    if (!fault.isEmpty())
        return refuse(fault, name);

    const PackedDate start = ParHR_.GetDate(field(u"DtUM"));
    const PackedDate first = ParHR_.GetDate(field(u"DtPR"));
    constexpr int shortestMonth = 28;
    if ((name == u"DtUM" || name == u"DtPR") && start != 0 && first != 0 &&
        CountDays(start, first) < shortestMonth)
        return refuse(u"Niepoprawna data  "_s, name);
    const double credited = RoundKwota(amount(u"UKRED") + amount(u"kwtPOKK"));
    if (name == u"kwtRR" && credited != 0 && amount(name) > 0.8 * credited)
        return refuse(u"Niepoprawna kwota raty."_s, name);
    return 0;
}

/// What only all fields together tell.
FieldVerdict ScheduleForm::CheckPanel(_TRPar &)
{
    const CreditTerms terms = readTerms();
    const double credited = ParHR_.GetReal(field(u"kwtSR"));
    for (int n = 1; n <= ParHR_.Count(); ++n)
        if (ParHR_.GetReal(n) < 0)
            return {wrongValue, n};
    if (terms.amounts.UKRED <= 1)
        return {wrongValue, field(u"UKRED")};
    if (!IsZeroAmount(credited - terms.amounts.credited()))
        return refuse(
            u"Niezgodność kwot: udzielony kredyt, koszty kredytowane i kwota kredytowana !"_s,
            u"kwtSR");
    if (terms.lbR == 0)
        return refuse(u"Nie podano liczby rat"_s, u"lbR");
    if (terms.interestKind == InterestKind::UM && terms.StPrc < 0.00001)
        return refuse(u"Nie podano stopy %"_s, u"StPrc");
    if (terms.kwtRR > 0.8 * credited)
        return refuse(u"Niepoprawna kwota raty."_s, u"kwtRR");

    const InstalmentFrequency &frequency = terms.frequency();
    const PackedDate usual = InstalmentDueDate(PeriodEndDate(terms.DtUM, frequency), 1, frequency);
    const PackedDate earliest = DateMinusDays(usual, 7);
    const PackedDate latest = SpanEndDate(usual, 21).end;
    if (terms.DtPR < earliest || terms.DtPR > latest)
        return refuse(u"Niepoprawny termin pierwszej raty: <%1..%2>"_s.arg(DateToText(earliest),
                                                                           DateToText(latest)),
                      u"DtPR");

    const int possible = int(instalmentDueDates(terms.DtPR, terms.lbR, frequency).size());
    if (possible == terms.lbR)
        return 0;
    if (!parts_.services.prompter.MsgBoxYesNo(u"Niedopuszczalna liczba rat."_s,
                                              u"Czy zmiejszyć liczbę rat do %1"_s.arg(possible),
                                              u"Harmonogram"_s))
        return refuse(u"Niedopuszczalna liczba rat ."_s, u"lbR");
    panel_->SetFieldText(field(u"lbR"), QString::number(possible));
    return 0;
}

/// What was left out and can be known: dates, and the number of a first schedule.
void ScheduleForm::fillDefaults()
{
    CreditTerms terms = readTerms();
    if (terms.NrHR == 0)
        panel_->SetFieldText(field(u"NrHR"), u"1");
    const auto fill = [this](QStringView name, PackedDate &date, PackedDate value) {
        if (date != 0)
            return;
        date = value;
        panel_->SetFieldText(field(name), DateToText(date));
    };
    fill(u"DtUM", terms.DtUM, parts_.services.calendar.today());
    fill(u"DtHR", terms.DtHR, terms.DtUM);
    fill(u"DtPR", terms.DtPR,
         InstalmentDueDate(PeriodEndDate(terms.DtUM, terms.frequency()), 1, terms.frequency()));
}

// --- The costs that are paid separately

std::vector<CreditCost> ScheduleForm::costs()
{
    std::vector<CreditCost> costs;
    RowColumns<CreditCost> columns(layoutOf<CreditCost>(),
                                   layoutOf<CreditCost>().MakeSubSet(costColumns));
    const _TTabela &grid = TabKD_->grid();
    for (int row = 1; row <= grid.DataRows(); ++row) {
        for (int col = 1; col <= columns.fields.Count(); ++col)
            columns.fields.SetText(col, grid.cellText(col, row));
        if (!columns.fields.IsAllEmpty())
            costs.push_back(columns.read());
    }
    return costs;
}

void ScheduleForm::showCosts(const std::vector<CreditCost> &costs)
{
    RowColumns<CreditCost> columns(layoutOf<CreditCost>(),
                                   layoutOf<CreditCost>().MakeSubSet(costColumns));
    std::vector<EntryTable::Row> rows;
    for (const CreditCost &cost : costs) {
        (void)columns.write(cost);
        EntryTable::Row &row = rows.emplace_back();
        for (int col = 1; col <= columns.fields.Count(); ++col)
            row.texts.append(columns.fields.GetNonZeroText(col));
    }
    TabKD_->setRows(std::move(rows));
}

FieldVerdict ScheduleForm::checkCost(_TTabela &grid)
{
    const _TSetP &row = grid.FieldSet();
    const int dateColumn = row.FindField(u"TerZ");
    const PackedDate start = readTerms().DtUM;
    if (row.GetReal(row.FindField(u"kwtPOKD")) < 0)
        return {wrongValue, row.FindField(u"kwtPOKD")};
    if (row.IsAllEmpty())
        return 0;
    for (const int needed : {row.FindField(u"Typ"), dateColumn})
        if (row.IsEmptyOrZero(needed))
            return {missingValue, needed};
    if (row.GetDate(dateColumn) >= start)
        return 0;
    parts_.KomLine.ShowError(0, u"Data opłaty jest wcześniejsza od daty "_s + DateToText(start));
    return {told, dateColumn};
}

// --- The result

bool ScheduleForm::CheckAll()
{
    const auto fails = [this](const QString &text, QStringView name) {
        parts_.KomLine.ShowError(0, text);
        panel_->FocusField(field(name));
        return false;
    };
    const CreditTerms terms = readTerms();
    if (terms.amounts.UKRED < 0.00001)
        return fails(u"Nie podano kwoty udzielonego kredytu/błędna kwota"_s, u"UKRED");
    if (terms.lbR == 0)
        return fails(u"Nie podano liczby rat spłaty kredytu "_s, u"lbR");
    if (terms.interestKind == InterestKind::UM && terms.StPrc < 0.00001)
        return fails(u"Nie podano stopy %"_s, u"StPrc");
    if (IsZeroAmount(ParHR_.GetReal(field(u"kwtSR"))))
        panel_->SetFieldText(field(u"kwtSR"), FormatKwota12(terms.amounts.credited()));
    fillDefaults();
    TabKD_->grid().DropEmptyLastRow();
    if (!panel_->CheckAllFields() || (!TabKD_->grid().IsEmpty() && !TabKD_->grid().CheckAllRows()))
        return false;
    if (!IsZeroAmount(readTerms().amounts.kwtPOKD - TabKD_->total(u"kwtPOKD")))
        return fails(u"Niezgodność kwoty \"kosztów opłacanych osobno\" z danymi tabeli ich "
                     "specyfikacji"_s,
                     u"kwtPOKD");
    return true;
}

void ScheduleForm::SBtnObliczClick()
{
    parts_.KomLine.Clear();
    if (!CheckAll())
        return;
    schedule_ = WindowToSchedule();
    const bool isSound = schedule_.Generate(tables_);
    showPlan();
    parts_.result.set(isSound ? ResultState::Current : ResultState::Stale);
    showState();
    if (!isSound) {
        parts_.KomLine.ShowError(0, u"Utworzony harmonogram zawiera błędy"_s);
        return;
    }
    const auto rate = annualCost_->rate();
    parts_.KomLine.ShowNotice(u" Utworzono harmonogram.    --> RRSO: "_s +
                              (rate ? FormatKwota12(*rate).trimmed() : u"? ? ?"_s) + u"%"_s);
}

void ScheduleForm::showPlan()
{
    RowColumns<CreditInstalment> columns(layoutOf<CreditInstalment>(),
                                         layoutOf<CreditInstalment>().MakeSubSet(planColumns));
    std::vector<EntryTable::Row> rows;
    double toPay = 0;
    for (const CreditInstalment &instalment : schedule_.plan.rows) {
        toPay += instalment.kwtNGODS;
        (void)columns.write(instalment);
        EntryTable::Row &row = rows.emplace_back();
        for (int col = 1; col <= columns.fields.Count(); ++col)
            row.texts.append(columns.fields.GetText(col));
    }
    TabHR_->setRows(std::move(rows));
    TabHR_->setTotalsLabel(u"POPRC", schedule_.plan.rows.empty()
                                         ? QString()
                                         : u" do spłaty: "_s + FormatKwota12(toPay).trimmed());
    annualCost_ = schedule_.annualCost();
    annualCost_->Compute(false);
}

/// The figures are shown only while they are those of the terms.
void ScheduleForm::showState()
{
    const bool isCurrent = parts_.result.isCurrent();
    for (QWidget *result :
         {PanCWynik_, static_cast<QWidget *>(SBtnRRSO_), static_cast<QWidget *>(SBtnDispHR_)})
        result->setEnabled(isCurrent);
    SBtnOblicz_->setDefault(!isCurrent);
    const CreditAmounts amounts = isCurrent ? schedule_.amounts() : CreditAmounts();
    const std::pair<QString, double> figures[] = {
        {u"C/Kredyt: "_s, amounts.paidOut()},        {u"Odsetki: "_s, amounts.interest},
        {u"Koszty: "_s, amounts.nonInterestCosts()}, {u"C/Koszty: "_s, amounts.totalCost()},
        {u"C/Do zapł.: "_s, amounts.payable()},
    };
    int number = 0;
    for (const auto &[caption, amount] : figures)
        amounts_[number++]->setText(caption +
                                    (isCurrent ? FormatKwota12(amount).trimmed() : u"–"_s));
    const auto rate = isCurrent && annualCost_ ? annualCost_->rate() : std::nullopt;
    SBtnRRSO_->setText(u"&RRSO: "_s + (rate ? FormatKwota12(*rate).trimmed() : u"? ? ?"_s) +
                       u" %"_s);
    SBtnDispHR_->setText(
        u"&H   W: "_s +
        (isCurrent ? FormatKwota12(schedule_.meanTermPercent()).trimmed() : u"–"_s) + u" %"_s);
}

ReportFrame ScheduleForm::reportFrame() const
{
    return {parts_.services.printouts.UserStampLines, parts_.services.calendar.today()};
}

void ScheduleForm::showAnnualCost(bool prints)
{
    const QStringList lines = annualCostReport(*annualCost_, reportFrame());
    const QString title = u"VELT-YRT-KK   Raport z obliczeń RSSO . "_s;
    _TDispPrintDok report(parts_.services, this);
    if (prints)
        report.PrintList(lines, title);
    else
        report.Show(lines, title);
}

void ScheduleForm::showSchedule(bool prints)
{
    const QStringList lines = scheduleReport(schedule_, annualCost_->rate(), reportFrame());
    const QString title = u"VELT-YRT-KK   Harmonogram spłaty . "_s;
    _TDispPrintDok report(parts_.services, this);
    if (prints)
        report.PrintList(lines, title);
    else
        report.Show(lines, title);
}

// --- Rates

/// The schedule takes the program's rates as they are now; later changes leave it alone.
void ScheduleForm::SBtnAktTabOdsClick()
{
    _tabela_odsetek &rates = tables_.rates(InterestKind::UZ);
    if (!EditTable(tables_, *rates.table(), parts_.services, this))
        return;
    schedule_.rates = rates.GetRates();
    parts_.result.outdate();
    parts_.changes.note();
}

void ScheduleForm::SBtnDispTabOdsClick()
{
    const InterestKind kind = readTerms().interestKind;
    _tabela_odsetek own(InterestKind::UZ);
    own.SetRates(schedule_.rates);
    const _tabela_odsetek &rates = kind == InterestKind::UZ ? own : tables_.rates(kind);
    _TDispPrintDok(parts_.services, this)
        .Show(rates.ListRates(), u"VELT-YRT Tabela stóp procentowych"_s);
}
