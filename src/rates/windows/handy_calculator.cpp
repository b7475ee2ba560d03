#include "rates/windows/handy_calculator.h"

#include "core/calendar.h"
#include "help/help_texts.h"
#include "platform/kept_file.h"
#include "platform/program_info.h"
#include "print/windows/report_display.h"
#include "rates/program_tables.h"
#include "rates/windows/break_table.h"
#include "rates/windows/calculation_history.h"
#include "rates/windows/command_button.h"
#include "rates/windows/table_editor.h"
#include "toolkit/choice_list.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/tab_order.h"

#include <QApplication>
#include <QLabel>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

namespace
{

constexpr QStringView caption = u"VELT-YRT Podręczny kalkulator odsetek";
constexpr PackedDate earliest = PackDate(1980, 1, 1);

_TSetP resultColumns()
{
    _TSetP fields;
    fields.AddField(u"DtB"_s, u"  Data od "_s, ValueType::DT, 11);
    fields.AddField(u"DtE"_s, u"  data do "_s, ValueType::DT, 11);
    fields.AddField(u"StPrc"_s, u" Stopa % "_s, ValueType::ZD, 8, 2);
    fields.AddField(u"lDni"_s, u"Liczba dni"_s, ValueType::S, 12);
    fields.AddField(u"kwtO"_s, u"  Odsetki  "_s, ValueType::ZD, 14, 2);
    return fields;
}

_TSetP historyFields()
{
    _TSetP fields;
    fields.AddField(u"inf"_s, {}, ValueType::S, 14);
    fields.AddField(u"kwt"_s, {}, ValueType::ZD, 14, 2);
    fields.AddField(u"TerZ"_s, {}, ValueType::DT, 10);
    fields.AddField(u"DtBr"_s, {}, ValueType::DT, 10);
    fields.AddField(u"StPrc"_s, {}, ValueType::ZD, 6, 2);
    fields.AddField(u"Ldni"_s, {}, ValueType::W, 5);
    fields.AddField(u"kwtOds"_s, {}, ValueType::ZD, 12, 2);
    fields.AddField(u"kwtOdsPod"_s, {}, ValueType::ZD, 12);
    return fields;
}

HistoryReport historyReport()
{
    return {
        caption.toString(),
        u"  VELT-Kalkulator odsetek      Histora obliczeń.                       "_s,
        u" TYP  Stopa     Kwota          Termin     LDni    Na dzień       Odsetki      (Odsetki) |"_s,
        {{u"inf"_s, 2},
         {u"kwt"_s, 15, true},
         {u"TerZ"_s, 31},
         {u"Ldni"_s, 43},
         {u"DtBr"_s, 51},
         {u"kwtOds"_s, 63, true},
         {u"kwtOdsPod"_s, 75, true, true}}};
}

} // namespace

TFYRT_C1::TFYRT_C1(const WindowServices &services, TPLOAG &tables, const QString &deskFolder,
                   QWidget *owner)
    : SmallCalculator(u"Podręczny kalkulator odsetek"_s,
                      {u"Termin zapłaty"_s, u"Kwota [zł]"_s, u"Odsetki na dzień"_s}, earliest,
                      earliest, services, tables, owner)
    , deskFile_(deskFolder + u"/DeskDokC1.txt"_s)
    , breaks_(new BreakTable(services))
    , resultFields_(resultColumns())
    , resultGrid_(resultFields_, services, nullptr, 10)
{
    setWindowTitle(caption.toString() + u". "_s + programVersionMark());
    content()->insertLayout(0, makeKindLines());
    from().note().setObjectName(u"LabDWoP"_s);
    from().note().setToolTip(u"Dzień wolny od pracy"_s);
    LabLDni_ = addResult(u"LabLDni"_s, u"Liczba dni"_s);
    LabKwt_ = addResult(u"LabKwt"_s, u"Kwota"_s);
    LabOds_ = addResult(u"LabOds"_s, u"Odsetki"_s);
    LabRazem_ = addResult(u"LabRazem"_s, u"Razem"_s);
    content()->addWidget(breaks_);
    connect(breaks_, &BreakTable::changed, this, &TFYRT_C1::Obliczenia);
    addBreakdown(resultGrid_, u"Odsetki od kwoty"_s);
    content()->addLayout(makeBottomLine());
    tabThrough({rate_->box(), from().box(), amount().box(), to().box(), breaks_});

    from().setDate(u"x-1"_s);
    to().setDate(u"x"_s);
    LoadDesk();
    ApplyKind();
    // The system may end the user's session without letting the program end itself.
    connect(qGuiApp, &QGuiApplication::commitDataRequest, this, [this] { (void)SaveDesk(); });
}

TFYRT_C1::~TFYRT_C1()
{
    services().prompter.ReportIOError(SaveDesk());
}

QLayout *TFYRT_C1::makeKindLines()
{
    CBTbOds_ = new ChoiceList;
    CBTbOds_->setObjectName(u"CBTbOds"_s);
    CBTbOds_->setToolTip(u"Rodzaj odsetek"_s);
    CBTbOds_->setAccessibleName(CBTbOds_->toolTip());
    for (const InterestKind kind : handyKinds)
        CBTbOds_->addItem(interestKindName(kind).trimmed());
    CBTNOds_ = new ChoiceList;
    CBTNOds_->setObjectName(u"CBTNOds"_s);
    CBTNOds_->setAccessibleName(u"Rodzaj należności"_s);
    CBTNOds_->addItems({u"ZALEGŁOŚCI"_s, u"KREDYTY/POŻYCZKI"_s});
    connect(CBTbOds_, &QComboBox::activated, this, &TFYRT_C1::CBTbOdsChange);
    connect(CBTNOds_, &QComboBox::activated, this, &TFYRT_C1::CBTNOdsChange);

    LabStopa_ = new QLabel;
    LabStopa_->setObjectName(u"LabStopa"_s);
    QPushButton *DispTabOds = commandButton(u"DispTabOds"_s, u"&Tabela %"_s);
    connect(DispTabOds, &QPushButton::clicked, this, &TFYRT_C1::DispTabOdsClick);
    AktTabOds_ = commandButton(u"AktTabOds"_s, u"&Edycja stóp %"_s);
    connect(AktTabOds_, &QPushButton::clicked, this, &TFYRT_C1::AktTabOdsClick);
    rate_ = new ValueInput({}, {ValueType::ZD, 6, 2}, services().calendar, QBoxLayout::LeftToRight);
    rate_->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    rate_->setObjectName(u"WspStPrc"_s);
    useNumber(*rate_);
    rate_->panel().PrevControl = CBTNOds_;
    rate_->panel().NextControl = from().box();

    auto *kinds = new QHBoxLayout;
    kinds->addWidget(CBTbOds_, 1);
    kinds->addWidget(CBTNOds_);
    auto *rateLine = new QHBoxLayout;
    rateLine->addWidget(LabStopa_);
    rateLine->addWidget(DispTabOds);
    rateLine->addWidget(AktTabOds_);
    rateLine->addStretch();
    rateLine->addWidget(rate_);
    auto *lines = new QVBoxLayout;
    lines->addLayout(kinds);
    lines->addLayout(rateLine);
    return lines;
}

QLayout *TFYRT_C1::makeBottomLine()
{
    QPushButton *SBtnClear =
        commandButton(u"SBtnClear"_s, {}, u"Wstaw dane początkowe"_s, u"restore"_s, u"Ctrl+N"_s);
    connect(SBtnClear, &QPushButton::clicked, this, &TFYRT_C1::SBtnClearClick);
    history_ = new CalculationHistory(historyFields(), historyReport(), services());

    auto *line = new QHBoxLayout;
    line->addWidget(SBtnClear);
    line->addWidget(history_, 1);
    return line;
}

// --- The kind of interest and its rate

InterestKind TFYRT_C1::kind() const
{
    return handyKinds[size_t(CBTbOds_->currentIndex())];
}

DebtType TFYRT_C1::type() const
{
    return DebtType(CBTNOds_->currentIndex() + 1);
}

const _tabela_odsetek &TFYRT_C1::rates() const
{
    return kind() == InterestKind::UM ? fixedRates_ : tables().rates(kind());
}

void TFYRT_C1::CBTbOdsChange()
{
    takeRate();
    ApplyKind();
    Obliczenia();
}

void TFYRT_C1::CBTNOdsChange()
{
    takeRate();
    breaks_->setAvailable(type() == DebtType::Arrears);
    ApplyKind();
    Obliczenia();
}

void TFYRT_C1::takeRate()
{
    (showsFixedRate_ ? fixedRate_ : coefficient_) = rate_->number();
    fixedRates_.SetFixedRate(fixedRate_);
}

void TFYRT_C1::ApplyKind()
{
    const bool isArrear = type() == DebtType::Arrears;
    from().setCaption(isArrear ? u"Termin zapłaty"_s : u"Data poż./kredytu"_s);
    AktTabOds_->setVisible(kind() == InterestKind::UZ);

    showsFixedRate_ = kind() == InterestKind::UM;
    rate_->setCaption(showsFixedRate_ ? u"Stopa %"_s : u"Współczynnik %"_s);
    rate_->setNumber(showsFixedRate_ ? fixedRate_ : coefficient_);
    if (showsFixedRate_ || !isArrear) {
        rate_->show();
        from().panel().PrevControl = rate_->box();
        rate_->panel().FocusField(1);
    } else {
        rate_->hide();
        from().panel().PrevControl = CBTNOds_;
        from().panel().FocusField(1);
    }
}

void TFYRT_C1::DispTabOdsClick()
{
    _TDispPrintDok(services(), this)
        .Show(rates().ListRates(), u"VELT-YRT Tabela stóp procentowych"_s);
}

void TFYRT_C1::AktTabOdsClick()
{
    EditTable(tables(), *rates().table(), services(), this);
}

// --- Computing

SingleAmount TFYRT_C1::debt()
{
    takeRate();
    SingleAmount debt = {type(), kind(), amount().number(), from().date(), to().date()};
    if (type() == DebtType::Credit && kind() != InterestKind::UM)
        debt.multiplier = coefficient_;
    debt.breaks = breaks_->breaksInForce();
    return debt;
}

void TFYRT_C1::compute()
{
    const SingleAmount debt = this->debt();
    Clear_Obliczenia();
    const bool hasRates = kind() == InterestKind::UM || !rates().segments().empty();
    LabStopa_->setText(hasRates ? rates().currentRateText().trimmed() : u"Tabela jest pusta"_s);
    const QString dayOff =
        debt.from == 0 ? QString() : tables().calendar().IsDayOff(debt.from, true).value_or(u""_s);
    from().note().setText(dayOff.section(u':', 1).trimmed());

    const HandyInterest interest = handyInterest(rates(), debt);
    LabLDni_->setText(interest.daysText);
    if (interest.withoutRate.before != 0) // it matters more than a Sunday
        from().note().setText(u"Brak stóp % przed "_s + DateToText(interest.withoutRate.before));
    if (interest.isCharged) {
        showInterest(debt, interest);
        offerToHistory(debt, interest);
    } else if (interest.days > 0 && debt.amount > 0) {
        QApplication::beep(); // there is no rate
    }
}

void TFYRT_C1::Clear_Obliczenia()
{
    for (QLabel *result : {&from().note(), LabLDni_, LabKwt_, LabOds_, LabRazem_})
        result->clear();
    showResult({});
    resultGrid_.ClearRows();
    history_->withdraw();
}

void TFYRT_C1::showInterest(const SingleAmount &debt, const HandyInterest &interest)
{
    const QString charged = amountText(interest.charged);
    LabKwt_->setText(amountText(debt.amount));
    LabOds_->setText(charged);
    LabRazem_->setText(amountText(interest.total));
    const bool isTax = debt.type == DebtType::Arrears && debt.kind == InterestKind::PZ;
    showResult(u"Odsetki:  "_s + charged +
               (isTax ? u" ("_s + amountText(interest.computed) + u')' : QString()));
    for (const InterestRow &row : interest.rows) {
        const QString segment = row.segmentDays < 0 ? QString() : u"/%1"_s.arg(row.segmentDays);
        resultFields_.SetDate(1, row.first);
        resultFields_.SetDate(2, row.last);
        resultFields_.SetReal(3, row.rate);
        resultFields_.SetText(4, u"%1"_s.arg(row.days, 5) + segment);
        resultFields_.SetReal(5, row.interest);
        resultGrid_.AppendRow();
        resultGrid_.RecordToRow(resultGrid_.DataRows());
    }
}

void TFYRT_C1::offerToHistory(const SingleAmount &debt, const HandyInterest &interest)
{
    const bool isArrear = debt.type == DebtType::Arrears;
    const bool isTax = isArrear && debt.kind == InterestKind::PZ;
    const QString code = u' ' + interestKindCode(rates().kind());
    _TSetP record = historyFields();
    record.SetText(1,
                   !isArrear ? u"KREDYT "_s + code : u"ZALEGŁ."_s + (isTax ? u"PODAT."_s : code));
    record.SetReal(2, debt.amount);
    record.SetDate(3, debt.from);
    record.SetDate(4, debt.to);
    record.SetReal(5, debt.kind == InterestKind::UM ? fixedRate_ : 0);
    record.SetLong(6, interest.days);
    record.SetReal(7, interest.computed);
    record.SetReal(8, isTax ? interest.charged : 0);
    history_->offer(record);
}

void TFYRT_C1::SBtnClearClick()
{
    from().setDate(u"x-1"_s);
    amount().setText({});
    to().setDate(u"x"_s);
    breaks_->SetBreakPanel(false, false); // they were another debt's
    Obliczenia();
    amount().panel().FocusField(1);
}

void TFYRT_C1::TBtnHelpClick()
{
    _TDispPrintDok(services(), this).Show(helpText(u"HandyCalculator"_s, {}), caption.toString());
}

// --- The next run

/// What stands beside the table of breaks.
enum DeskField { Amount = 1, From, To, Coefficient, FixedRate, Type, Kind, BreakPanel };

static _TSetP deskState()
{
    _TSetP fields;
    fields.AddField(u"kwt"_s, {}, ValueType::ZD, 14, 2);
    fields.AddField(u"TerZ"_s, {}, ValueType::DT, 10);
    fields.AddField(u"DtBr"_s, {}, ValueType::DT, 10);
    fields.AddField(u"WspStPrc"_s, {}, ValueType::ZD, 6, 2);
    fields.AddField(u"UMStPrc"_s, {}, ValueType::ZD, 6, 2);
    fields.AddField(u"TNOds"_s, {}, ValueType::I, 2);
    fields.AddField(u"TbOds"_s, {}, ValueType::I, 2);
    fields.AddField(u"TbZaw"_s, {}, ValueType::I, 2);
    return fields;
}

FileProblem TFYRT_C1::SaveDesk()
{
    takeRate();
    _TSetP state = deskState();
    state.SetReal(Amount, amount().number());
    state.SetDate(From, from().date());
    state.SetDate(To, endsToday() ? 0 : to().date()); // the next run has its own day
    state.SetReal(Coefficient, coefficient_);
    state.SetReal(FixedRate, fixedRate_);
    state.SetLong(Type, CBTNOds_->currentIndex());
    state.SetLong(Kind, CBTbOds_->currentIndex());
    state.SetLong(BreakPanel, !breaks_->isOpen() ? 0 : breaks_->isIncluded() ? 3 : 1);
    QStringList items;
    for (int n = 1; n <= state.Count(); ++n)
        items += state.GetText(n);

    QByteArray text;
    const bool isWhole = breaks_->grid().WriteToTextFile(text, u"ZAW"_s, items);
    return isWhole ? KeptFile(deskFile_).write(text) : FileProblem();
}

static double within(double value, double lowest, double highest, double otherwise)
{
    return value >= lowest && value <= highest ? value : otherwise;
}

static void choose(QComboBox &list, int index)
{
    if (index >= 0 && index < list.count())
        list.setCurrentIndex(index);
}

void TFYRT_C1::LoadDesk()
{
    const FileContent file = KeptFile(deskFile_).read();
    LineReader lines(file.bytes);
    const TableText desk = breaks_->grid().ReadFromTextFile(lines);
    _TSetP state = deskState();
    if (file.problem || lines.badLine() > 0 || desk.extra.size() < state.Count()) {
        breaks_->grid().ClearRows(); // better nothing than another amount
        return;
    }
    for (int n = 1; n <= state.Count(); ++n)
        state.SetText(n, desk.extra[n - 1]);
    amount().setNumber(state.GetReal(Amount));
    from().setDate(state.GetText(From));
    if (state.GetDate(To) != 0)
        to().setDate(state.GetText(To));
    coefficient_ = within(state.GetReal(Coefficient), 0.01, 10000, 100);
    fixedRate_ = within(state.GetReal(FixedRate), 0.001, 1000, 0);
    choose(*CBTNOds_, state.GetInt(Type));
    choose(*CBTbOds_, state.GetInt(Kind));
    const int breakPanel = state.GetInt(BreakPanel);
    breaks_->SetBreakPanel(breakPanel > 0, breakPanel & 2);
    breaks_->setAvailable(type() == DebtType::Arrears);
}
