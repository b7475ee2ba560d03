#include "kk/windows/credit_window.h"

#include "calculator/calculator_bar.h"
#include "calculator/document_bar.h"
#include "core/calendar.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "credit/windows/credit_reports.h"
#include "credit/windows/schedule_window.h"
#include "help/windows/help_window.h"
#include "kk/windows/credit_example.h"
#include "kk/windows/credit_form.h"
#include "platform/program_params.h"
#include "print/windows/report_display.h"
#include "rates/program_tables.h"
#include "rn/schedule_generation.h"
#include "sn/credit_document.h"
#include "sn/windows/instalment_card_commands.h"
#include "sn/windows/instalment_reports.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QApplication>
#include <QComboBox>
#include <QMenu>

using namespace Qt::StringLiterals;

TFYRT_KK::TFYRT_KK(const WindowServices &services, TPLOAG &tables,
                   const OpenCalculator &openCalculator)
    : InstalmentCalculator(
          {.name = u"TFYRT_KK"_s,
           .title = u"VELT-YRT Kalkulator  rozliczania należności z tyt. udzielonego kredytu "_s,
           .debtor = u"Dane kredytobiorcy"_s,
           .debtorButton = u"Kredytobiorca"_s,
           .debtorTitle = u"DANE KREDYTOBIORCY"_s},
          u"dkk"_s, u"KK"_s, DebtFields::Credit, services, tables, openCalculator)
    , form_(new CreditForm(parts(), tables.calendar()))
{
    addCommands();
    addLists();
    bar().setView(debtKindCode(DebtKind::KK), debtKindTitle(DebtKind::KK).trimmed());
    documentBar().setHeading(u"Rozliczanie kredytu"_s);
    connect(form_, &CreditForm::headerAccepted, this, &TFYRT_KK::showAgreedRate);
    connect(&changes(), &DocumentChanges::changed, this, &TFYRT_KK::followTyping);
    start({.form = form_,
           .tools = u"TmiHR - TmiEditH TmiPrzesTerZ TmiOffPrzesTerZ",
           .help = u"TMIHelp11 Przyk1",
           .attached = u"SBtnRRSO TmiEditH TBtnPlt SBtnHarmonogram",
           .attachments = makeAttachmentsMenu(),
           .owedCommands = u"SBtnDispTN TMIDispKRN",
           .paidCommands = u"SBtnDispTW TmiDispRozlW"});
}

TFYRT_KK::~TFYRT_KK() = default;

InstalmentForm &TFYRT_KK::form()
{
    return *form_;
}

// --- The document

/// Its schedule is the one that is being edited.
_DokSN1 TFYRT_KK::document()
{
    _DokSN1 document = InstalmentCalculator::document();
    if (scheduleWindow_)
        document.schedule = scheduleWindow_->WindowToSchedule();
    return document;
}

void TFYRT_KK::showDocument(const _DokSN1 &document)
{
    InstalmentCalculator::showDocument(document);
    showAgreedRate();
    annualCost_.reset();
    if (scheduleWindow_) {
        scheduleWindow_->hide();
        scheduleWindow_->ScheduleToWindow(document.schedule);
    }
    setLocked(false);
}

/// What comes out of a file is looked at more often than changed. What was left at the last closing
/// is still being typed.
CalculatorDocument::Showing TFYRT_KK::load(QByteArrayView text, const QString &fileName)
{
    const Showing showing = InstalmentCalculator::load(text, fileName);
    if (showing.isShown() && !fileName.isEmpty() && !form_->owed().grid().IsEmpty())
        setLocked(true);
    return showing;
}

void TFYRT_KK::showCodeOf(const SnHeader &header)
{
    code_ = CreditCode::of(header.KWF);
    form_->setCode(code_);
    const auto line = std::ranges::find(creditInterestKinds, code_.interestKind);
    CBTbOds_->setCurrentIndex(int(line - creditInterestKinds.begin()));
    CBSpRozl_->setCurrentIndex(code_.paysAhead ? 0 : 1);
    refreshRates();
}

/// What was calculated by another code is no result any more.
void TFYRT_KK::changeCode(const CreditCode &code)
{
    if (code == code_)
        return;
    SnHeader header;
    header.KWF = code.text();
    showCodeOf(header);
    dropResult();
    changes().note();
}

/// Behind the name of the interest.
void TFYRT_KK::showAgreedRate()
{
    const double rate = form_->document().header.StPrc;
    const QString text = rate > 0 ? FormatKwota12(rate).trimmed() + u" %"_s : QString();
    CBTbOds_->setItemText(0, u"Odsetki umowne-stała stopa %  "_s + text);
}

// --- Its settlement

_tabela_odsetek &TFYRT_KK::lateRates()
{
    return tables().rates(InterestKind::US);
}

std::vector<_tabela_odsetek *> TFYRT_KK::rateTables()
{
    return {&lateRates()};
}

bool TFYRT_KK::mayCalculate()
{
    if (!lateRates().segments().empty())
        return true;
    KomLine().ShowError(0, u"Nie znaleziono tabeli stóp procentowych"_s);
    return false;
}

InstalmentSettlement TFYRT_KK::settled(const _DokSN &typed)
{
    _DokSN described = typed;
    DescribeCapitalBasis(described, code_.instalmentKind == InstalmentKind::Increasing,
                         countsMonths(typed.header));
    annualCost_ = ::annualCost(typed, document().schedule);
    annualCost_->Compute(false);
    return settle(described, termsOf(code_.text(), document_.fields).rules,
                  {.late = lateRates(), .capital = {}});
}

InstalmentDebt TFYRT_KK::debt()
{
    return debtOf(*result(), document_.debtor, document_.fields, false);
}

ResultLines TFYRT_KK::resultLines()
{
    ResultLines lines = InstalmentCalculator::resultLines();
    lines.told =
        u"        Na %1  "_s.arg(DateToText(form_->document().header.DtBr)) + lines.told.trimmed();
    return lines;
}

CommandStates TFYRT_KK::commandStates()
{
    const bool isCurrent = result();
    const auto rate = annualCost_ ? annualCost_->rate() : std::nullopt;
    CommandStates states = instalmentCardStates(isCurrent);
    states.insert(
        {{u"SBtnRRSO"_s,
          {.isVisible = isCurrent,
           .text = u"RRSO: %1%"_s.arg(rate ? FormatKwota12(*rate).trimmed() : u"? ? ? "_s)}},
         {u"TBtnPlt"_s, {.isEnabled = document_.debtor.HasData()}},
         {u"TBtnHist"_s, {}},
         {u"TmiEditH"_s,
          {.text = isLocked_ ? u"EDYCJA - Otwórz dokument do  edycji harmonogramu"_s
                             : u"EDYCJA - Zamknij dokument dla edycji harmonogramu"_s,
           .isOn = !isLocked_}},
         {u"TmiPrzesTerZ"_s, {.isEnabled = !isLocked_}},
         {u"TmiOffPrzesTerZ"_s, {.isEnabled = !isLocked_}},
         {u"TMIImportNal"_s, {.isEnabled = !isLocked_}}});
    if (isLocked_ && form_->tables().current() == &form_->owed())
        for (const QString &command :
             {u"SBtnWstawWiersz"_s, u"SBtnUsunWiersz"_s, u"TmiTabFromClip"_s})
            states[command].isEnabled = false;
    return states;
}

// --- The lock of header and instalments

void TFYRT_KK::setLocked(bool isLocked)
{
    isLocked_ = isLocked;
    form_->setLocked(isLocked);
    CBTbOds_->setEnabled(!isLocked);
    CBSpRozl_->setEnabled(!isLocked);
    QAction *command = commands()[u"TmiEditH"_s];
    command->setToolTip(isLocked ? u"Edycja danych harmonogramu splaty jest zablokowana."_s
                                 : u"Dozwolona jest edycja danych harmonogramu splaty"_s);
    command->setIconText(isLocked ? u"Zablokowany"_s : u"Edycja"_s);
    refresh();
}

/// A text that is no value must be mended first; nobody could do that later.
void TFYRT_KK::TmiEditHClick()
{
    const bool mayChange = isLocked_ || (!form_->owed().grid().IsEmpty() && form_->acceptCell());
    if (!mayChange)
        QApplication::beep();
    setLocked(isLocked_ != mayChange);
}

/// Into an emptied table something can be typed.
void TFYRT_KK::followTyping()
{
    if (isLocked_ && form_->owed().grid().IsEmpty())
        setLocked(false);
    const int moved = form_->movedDueDates();
    documentBar().setNote(moved == 0 ? QString() : u"Przesunięte terminy zapłaty: %1"_s.arg(moved));
}

// --- The schedule

void TFYRT_KK::EnsureScheduleWindow()
{
    if (scheduleWindow_)
        return;
    scheduleWindow_ =
        std::make_unique<TFYRT_KKHR>(services(), tables(), [this](const _Harmonogram &schedule) {
            return InsertSchedule(schedule);
        });
    scheduleWindow_->ScheduleToWindow(document_.schedule);
    connect(scheduleWindow_.get(), &TFYRT_KKHR::scheduleChanged, this, [this] {
        parts().result.outdate(); // its costs are in the yearly rate
        changes().note();
    });
}

void TFYRT_KK::AcMkHRExecute()
{
    EnsureScheduleWindow();
    scheduleWindow_->show();
    scheduleWindow_->raise();
    scheduleWindow_->activateWindow();
}

bool TFYRT_KK::InsertSchedule(const _Harmonogram &schedule)
{
    if (!schedule.IsConsistent() || !mayReplaceInstalments())
        return false;
    _DokSN document = form_->document();
    takeSchedule(document, schedule, tables().calendar());
    showCodeOf(document.header);
    form_->showInstalments(document.instalments, document.header);
    dropResult();
    showAgreedRate();
    changes().note();
    setLocked(true);
    form_->goToFirstCell();
    return true;
}

void TFYRT_KK::moveDueDates(bool toWorkDays)
{
    if (!form_->acceptCell())
        return;
    _DokSN document = form_->document();
    for (Instalment &row : document.instalments)
        if (row.TerS != 0)
            row.TerZ = toWorkDays ? MoveToWorkDay(row.TerS, tables().calendar()) : row.TerS;
    form_->showInstalments(document.instalments, document.header);
    dropResult();
    changes().note();
}

// --- Commands

void TFYRT_KK::addCommands()
{
    const auto add = [this](const Command &command, const CommandSet::Routine &routine) {
        commands().add(command, routine);
    };
    const auto schedule = [this] { AcMkHRExecute(); };
    add({.name = u"TmiHR"_s,
         .text = u"Harmonogram"_s,
         .hint = u"Utworz harmonogram splaty"_s,
         .icon = u"calendar"_s,
         .keys = Qt::Key_F5},
        schedule);
    add({.name = u"AcMkHR"_s, .text = u"Utwórz harmonogram spłat kredytu"_s, .icon = u"calendar"_s},
        schedule);
    add({.name = u"SBtnHarmonogram"_s,
         .text = u"Harmonogram"_s,
         .hint = u"Przejdź do edycji harmonogramu"_s,
         .icon = u"calendar"_s},
        schedule);
    add({.name = u"TmiEditH"_s, .text = u"EDYCJA"_s, .icon = u"edit"_s, .isSwitch = true},
        [this] { TmiEditHClick(); });
    add({.name = u"TmiPrzesTerZ"_s, .text = u"Przesuń termin zapłaty  gdy dzień wolny od pracy"_s},
        [this] { moveDueDates(true); });
    add({.name = u"TmiOffPrzesTerZ"_s,
         .text = u"Termin zapłaty zgodny z terminem spłaty harmonogramu"_s},
        [this] { moveDueDates(false); });
    add({.name = u"SBtnRRSO"_s, .text = u"RRSO"_s, .hint = u"Pokaż obliczenia RRSO"_s},
        [this] { SBtnRRSOClick(); });
    add({.name = u"DispTabOds"_s, .text = u"Tabela ods. ust. %"_s}, [this] {
        _TDispPrintDok(services(), this)
            .Show(lateRates().ListRates(), u"VELT-YRT Tabela stóp procentowych"_s);
    });
    add({.name = u"TMIHelp11"_s,
         .text = u"Opis działania kalkulatora rozliczania splaty kredytu"_s,
         .icon = u"help"_s},
        [this] { ShowHelp(u"HelpKK"_s, services(), this); });
    add({.name = u"Przyk1"_s, .text = u"Wstaw do dokumentu rozliczania  przykladowe dane "_s},
        [this] { showExample(creditExample(tables().calendar())); });
    commands().setRoutine(u"TBtnHist"_s, [this] { TBtnHistClick(); });
}

void TFYRT_KK::addLists()
{
    bar().addCommands(u"ODSETKI ZA OPÓŹNIENIE:"_s, {commands()[u"DispTabOds"_s]});
    QStringList interest;
    for (const InterestKind kind : creditInterestKinds)
        interest += interestKindName(kind).trimmed();
    CBTbOds_ = bar().addList({.name = u"CBTbOds"_s,
                              .caption = u"ODSETKI KREDYTU:"_s,
                              .hint = u"Wybór tabeli stóp procentowych"_s,
                              .lines = interest});
    CBSpRozl_ =
        bar().addList({.name = u"CBSpRozl"_s,
                       .caption = u"ZALICZANIE WPŁAT:"_s,
                       .hint = u"Sposób zaliczania wplat"_s,
                       .lines = {u"ods.US,ods.KAP,KAP"_s, u"ods.US,ods.KAP,KAP,Nadpłata"_s}});
    connect(CBTbOds_, &QComboBox::activated, this, [this](int line) {
        CreditCode code = code_;
        code.interestKind = creditInterestKinds[size_t(line)];
        changeCode(code);
    });
    connect(CBSpRozl_, &QComboBox::activated, this, [this](int line) {
        CreditCode code = code_;
        code.paysAhead = line == 0;
        changeCode(code);
    });
}

QMenu *TFYRT_KK::makeAttachmentsMenu()
{
    auto *menu = new QMenu(this);
    commands().addTo(*menu, u"AcPlt AcMkHR");
    return menu;
}

void TFYRT_KK::SBtnRRSOClick()
{
    _TDispPrintDok(services(), this)
        .Show(annualCostReport(*annualCost_,
                               {services().printouts.UserStampLines, services().calendar.today()}),
              u"VELT-YRT-KK   Raport z obliczeń RSSO . "_s);
}

/// Late interest on the whole principal of an instalment, whatever was paid of it.
void TFYRT_KK::TBtnHistClick()
{
    _TTabela &grid = form_->owed().grid();
    grid.RowToRecordAt(grid.CurRow());
    const _TSetP &row = grid.FieldSet();
    const double amount = row.GetReal(row.FindField(u"kwtN"));
    const PackedDate due = row.GetDate(row.FindField(u"TerZ"));
    if (due == 0 || IsZeroAmount(amount))
        return;
    PackedDate date = form_->document().header.DtBr;
    if (date == 0)
        date = services().calendar.today();

    _TMessSL text(70);
    text.AddText(u"VELT-YRT    Historia obliczania odsetek."_s);
    text.AddRule();
    text.AddBoxText(u"*  Kwota: "_s + FormatKwota12(amount) +
                        u"                 Termin zapłaty:  "_s + DateToText(due),
                    3);
    text.AddBoxText(
        u"*  Odsetki za opóźnienie w zapłacie obliczone na dzień: "_s + DateToText(date), 3);
    text.AddBoxText(
        u"   wg stóp procentowych odsetek:   \"%1\""_s.arg(interestKindName(InterestKind::US)), 3);
    text.AddRule();
    text.AddBoxText(u"     Okres             Ilość dni        Stopa %      Kwota odsetek"_s, 2);
    text.AddBoxRule();
    addBreakdown(text, lateRates().CalcInterest(due, date, amount), 37, 56);
    text.ShowInWindow(services().prompter, this);
}
