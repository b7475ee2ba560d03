#include "credit/windows/credit_terms_panel.h"

#include "core/calendar.h"
#include "core/day_counts.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "credit/credit_fields.h"
#include "credit/windows/credited_amount.h"
#include "credit/windows/own_rates.h"
#include "print/windows/report_display.h"
#include "rates/program_tables.h"
#include "rates/windows/table_editor.h"
#include "toolkit/index_definition.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QComboBox>
#include <QLineEdit>
#include <QScopedValueRollback>
#include <QToolButton>
#include <QVBoxLayout>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace
{

constexpr int shortestMonth = 28;

constexpr QStringView panelFields =
    u"TbOds RodzRat OdstCzR CzRat UKRED lbR StPrc MrPrc kwtPOKP kwtPOKK kwtPOKD kwtSR DtUM DtPR "
    "NazKred NrHR DtHR kwtRR";

constexpr FieldHint hints[] = {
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

/// The name of the first choice has the rate behind it. What is missing is told in words of its
/// own.
_TSetP termsFields()
{
    _TSetP fields = creditTermsFields().MakeSubSet(panelFields);
    for (int n = 1; n <= fields.Count(); ++n)
        fields.ClearOptions(n, TextOption::NPT);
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

/// When the first instalment can be due.
struct FirstDueDate {
    PackedDate earliest = 0;
    PackedDate usual = 0;
    PackedDate latest = 0;
    bool allows(PackedDate date) const { return date >= earliest && date <= latest; }
};
FirstDueDate firstDueDate(const CreditTerms &terms)
{
    const InstalmentFrequency &frequency = terms.frequency();
    const PackedDate usual = InstalmentDueDate(PeriodEndDate(terms.DtUM, frequency), 1, frequency);
    return {DateMinusDays(usual, 7), usual, SpanEndDate(usual, 21).end};
}

QString wrongFirstDueDate(const CreditTerms &terms)
{
    const FirstDueDate first = firstDueDate(terms);
    return u"Niepoprawny termin pierwszej raty: <%1..%2>"_s.arg(
        DateToText(std::max(first.earliest, DateAddDays(terms.DtUM, shortestMonth))),
        DateToText(first.latest));
}

} // namespace

CreditTermsPanel::CreditTermsPanel(const CalculatorParts &parts, TPLOAG &tables)
    : parts_(parts)
    , tables_(tables)
    , ParHR_(termsFields())
    , panel_(new _TRPar(withDictionaries(ParHR_, parts.services), parts.services.calendar))
    , SBtnAktTabOds_(toolButton(u"SBtnAktTabOds"_s, u"Edycja stóp %"_s,
                                u"Aktualizuj stopy % odsetek umownych zmiennych"_s))
    , SBtnDispTabOds_(
          toolButton(u"SBtnDispTabOds"_s, u"Tabela %"_s, u"Wyświetla tabelę stóp procentowych"_s))
{
    setUpPanel();
    connect(SBtnAktTabOds_, &QToolButton::clicked, this, &CreditTermsPanel::SBtnAktTabOdsClick);
    connect(SBtnDispTabOds_, &QToolButton::clicked, this, &CreditTermsPanel::SBtnDispTabOdsClick);

    auto *heading = new QLabel(u"PARAMETRY  tworzenia  harmonogramu"_s);
    QFont bold = heading->font();
    bold.setBold(true);
    heading->setFont(bold);
    auto *title = new QHBoxLayout;
    title->addWidget(heading, 1);
    title->addWidget(SBtnAktTabOds_);
    title->addWidget(SBtnDispTabOds_);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addLayout(title);
    layout->addWidget(panel_);
}

void CreditTermsPanel::setUpPanel()
{
    panel_->setObjectName(u"ParHR"_s);
    panel_->OnStatusError = [&line = parts_.KomLine](int code, const QString &text) {
        line.ShowError(code, text);
    };
    panel_->OnFieldCheck = [this](_TRPar &panel) { return CheckField(panel); };
    panel_->OnRecordCheck = [this](_TRPar &panel) { return CheckPanel(panel); };
    panel_->OnFieldAccepted = [this](_TRPar &panel) { followField(panel); };
    panel_->SetFieldHints(hints);
    for (int n = 1; n <= ParHR_.Count(); ++n) {
        if (const auto *list = qobject_cast<QComboBox *>(panel_->input(n)))
            connect(list, &QComboBox::currentIndexChanged, this, &CreditTermsPanel::choiceChanged);
        const auto *box = qobject_cast<QLineEdit *>(panel_->input(n));
        if (!box)
            continue;
        const QString name = ParHR_.GetName(n);
        const bool isLabel = name == u"NazKred" || name == u"NrHR" || name == u"DtHR";
        connect(box, &QLineEdit::textEdited, this, [this, isLabel] {
            if (!isLabel) // no instalment follows from what the schedule is called
                parts_.result.outdate();
            parts_.changes.note();
        });
    }
}

// --- The terms

CreditTerms CreditTermsPanel::terms()
{
    panel_->ControlsToRecord();
    _TSetP record = creditTermsFields();
    ParHR_.StoreToLinked(record);
    return creditTermsFromRecord(record);
}

std::optional<CreditTerms> CreditTermsPanel::typedTerms()
{
    return panel_->AcceptTyped() ? std::optional(terms()) : std::nullopt;
}

void CreditTermsPanel::setTerms(const CreditTerms &terms, const std::vector<RateRow> &rates)
{
    offeredFirst_ = 0;
    tables_.readChanged();
    // The table of the program may have got others since the schedule was saved, earlier ones, too.
    const std::vector<RateRow> program = tables_.rates(InterestKind::UZ).GetRates();
    const bool areOfProgram = std::ranges::all_of(
        rates, [&](const RateRow &row) { return std::ranges::count(program, row) > 0; });
    rates_ = areOfProgram ? std::vector<RateRow>() : rates;
    _TSetP record = creditTermsFields();
    (void)toRecord(terms, record);
    record.LoadSubSet(ParHR_);
    {
        const QScopedValueRollback filling(isFilling_, true);
        panel_->RecordToControlsNoZeros();
    }
    ApplyRateKind();
}

void CreditTermsPanel::choiceChanged()
{
    if (isFilling_)
        return;
    parts_.KomLine.Clear();
    parts_.result.outdate();
    parts_.changes.note();
    ApplyRateKind();
    if (terms().DtPR == offeredFirst_) // one that was typed stays
        keepFirstDueDate();
}

/// A closed field says nothing.
void CreditTermsPanel::openField(QStringView name, bool isOpen)
{
    panel_->EnableField(field(name), isOpen);
    if (!isOpen)
        qobject_cast<QLineEdit *>(panel_->input(field(name)))->clear();
}

/// One rate is typed, and stands behind the kind of interest; a table has a margin.
void CreditTermsPanel::ApplyRateKind()
{
    const CreditTerms typed = terms();
    const bool isFixed = typed.interestKind == InterestKind::UM;
    openField(u"StPrc", isFixed);
    openField(u"MrPrc", !isFixed);
    panel_->EnableField(field(u"kwtRR"), typed.instalmentKind == InstalmentKind::Equal && isFixed);
    SBtnAktTabOds_->setVisible(typed.interestKind == InterestKind::UZ);

    QString fixedRate = interestKindName(InterestKind::UM);
    if (const double rate = terms().StPrc; rate != 0) // a closed field has none
        fixedRate += u' ' + FormatKwota12(rate).trimmed() + u" %"_s;
    qobject_cast<QComboBox *>(panel_->input(field(u"TbOds")))->setItemText(0, fixedRate);
}

/// What stands beside a field that was changed follows it.
void CreditTermsPanel::followField(const _TRPar &panel)
{
    if (!panel.FieldChanged())
        return;
    if (panel.CurrentField() == field(u"StPrc"))
        ApplyRateKind();
    const bool isJudged = panel.IsFieldTyped(field(u"DtPR")); // and not replaced
    if (panel.CurrentField() == field(u"DtUM") && !isJudged)
        keepFirstDueDate();
}

// --- Checks

FieldVerdict CreditTermsPanel::refused(const QString &text, QStringView name) const
{
    parts_.KomLine.ShowError(0, text);
    return {FieldVerdict::AlreadyTold, field(name)};
}

/// A first due date that the program has filled in follows the others, one that was typed only when
/// they leave no room for it. The user sees it change: it stands next to them, and the line says
/// so.
void CreditTermsPanel::keepFirstDueDate()
{
    const CreditTerms typed = terms();
    if (typed.DtUM == 0 || typed.DtPR == 0)
        return;
    const FirstDueDate first = firstDueDate(typed);
    const bool isTyped = typed.DtPR != offeredFirst_;
    const bool hasRoom =
        first.allows(typed.DtPR) && CountDays(typed.DtUM, typed.DtPR) >= shortestMonth;
    if (isTyped ? hasRoom : typed.DtPR == first.usual)
        return;
    offeredFirst_ = first.usual;
    panel_->SetFieldText(field(u"DtPR"), DateToText(first.usual));
    parts_.KomLine.ShowInfo(u"  Data pierwszej raty spłaty: "_s + DateToText(first.usual));
}

FieldVerdict CreditTermsPanel::CheckField(_TRPar &panel)
{
    const int current = panel.CurrentField();
    if (const FieldVerdict verdict = judge(current); verdict.code != 0)
        return verdict;
    const QString fault =
        keepCreditedAmount(panel, ParHR_, {field(u"UKRED"), field(u"kwtPOKK"), field(u"kwtSR")});
    return fault.isEmpty() ? 0 : refused(fault, ParHR_.GetName(current));
}

/// What can be said of one field.
FieldVerdict CreditTermsPanel::judge(int n) const
{
    const QString name = ParHR_.GetName(n);
    const auto amount = [this](QStringView of) { return ParHR_.GetReal(field(of)); };
    if (ParHR_.GetDesc(n).ValueType == ValueType::ZD && amount(name) < 0)
        return {FieldVerdict::WrongValue, n};
    const PackedDate start = ParHR_.GetDate(field(u"DtUM"));
    const PackedDate first = ParHR_.GetDate(field(u"DtPR"));
    if (name == u"DtPR" && start != 0 && first != 0 && CountDays(start, first) < shortestMonth)
        return refused(u"Niepoprawna data  "_s, name);
    const double credited = RoundKwota(amount(u"UKRED") + amount(u"kwtPOKK"));
    if (name == u"kwtRR" && credited != 0 && amount(name) > 0.8 * credited)
        return refused(u"Niepoprawna kwota raty."_s, name);
    return 0;
}

/// What only all fields together tell. What was left out and can be known is filled in: dates, and
/// the number of a first schedule.
FieldVerdict CreditTermsPanel::CheckPanel(_TRPar &)
{
    CreditTerms typed = terms();
    if (IsNotPositiveAmount(typed.amounts.UKRED))
        return refused(u"Nie podano kwoty udzielonego kredytu/błędna kwota"_s, u"UKRED");
    if (typed.lbR == 0)
        return refused(u"Nie podano liczby rat spłaty kredytu "_s, u"lbR");
    if (typed.interestKind == InterestKind::UM && IsNotPositiveAmount(typed.StPrc))
        return refused(u"Nie podano stopy %"_s, u"StPrc");
    if (typed.interestKind == InterestKind::UZ && rates().empty())
        return refused(u"Nie podano stopy %"_s, u"TbOds");
    if (typed.amounts.UKRED <= 1)
        return {FieldVerdict::WrongValue, field(u"UKRED")};
    for (int n = 1; n <= ParHR_.Count(); ++n) { // a later value may have made one wrong
        const FieldVerdict verdict = panel_->IsFieldEnabled(n) ? judge(n) : 0;
        if (verdict.code != 0)
            return verdict;
    }

    if (typed.NrHR == 0)
        panel_->SetFieldText(field(u"NrHR"), u"1");
    const auto fill = [this](QStringView name, PackedDate &date, PackedDate value) {
        if (date != 0)
            return;
        date = value;
        panel_->SetFieldText(field(name), DateToText(date));
    };
    fill(u"DtUM", typed.DtUM, parts_.services.calendar.today());
    fill(u"DtHR", typed.DtHR, typed.DtUM);
    const FirstDueDate first = firstDueDate(typed);
    if (typed.DtPR == 0)
        offeredFirst_ = first.usual;
    fill(u"DtPR", typed.DtPR, first.usual);
    if (!first.allows(typed.DtPR))
        return refused(wrongFirstDueDate(typed), u"DtPR");

    const int possible = int(instalmentDueDates(typed.DtPR, typed.lbR, typed.frequency()).size());
    if (possible == typed.lbR)
        return 0;
    if (!parts_.services.prompter.MsgBoxYesNo(u"Niedopuszczalna liczba rat."_s,
                                              u"Czy zmiejszyć liczbę rat do %1"_s.arg(possible),
                                              u"Harmonogram"_s))
        return refused(u"Niedopuszczalna liczba rat ."_s, u"lbR");
    panel_->SetFieldText(field(u"lbR"), QString::number(possible));
    return 0;
}

// --- Rates

std::vector<RateRow> CreditTermsPanel::rates() const
{
    return rates_.empty() ? tables_.rates(InterestKind::UZ).GetRates() : rates_;
}

/// A schedule that has the program's rates edits those, one that has others its own.
void CreditTermsPanel::SBtnAktTabOdsClick()
{
    const std::vector<RateRow> before = rates();
    _tabela_odsetek &program = tables_.rates(InterestKind::UZ);
    OwnRates own(before, folderOfEdits(terms(), before, parts_.services.dataPath));
    _tabela_odsetek &edited = rates_.empty() ? program : own.table;
    EditTable(tables_, *edited.table(), parts_.services, this);
    if (edited.GetRates() == before)
        return;
    if (!rates_.empty())
        rates_ = edited.GetRates();
    parts_.result.outdate();
    parts_.changes.note();
}

void CreditTermsPanel::SBtnDispTabOdsClick()
{
    const CreditTerms typed = terms();
    const OwnRates own(rates());
    _tabela_odsetek rates =
        typed.interestKind == InterestKind::UZ ? own.table : tables_.rates(typed.interestKind);
    rates.SetFixedRate(typed.StPrc); // of no other kind
    _TDispPrintDok(parts_.services, this)
        .Show(rates.ListRates(), u"VELT-YRT Tabela stóp procentowych"_s);
}
