#include "kk/windows/credit_window.h"

#include "calculator/calculator_bar.h"
#include "calculator/document_bar.h"
#include "core/document_formats.h"
#include "credit/windows/schedule_window.h"
#include "kk/windows/credit_form.h"
#include "rates/program_tables.h"
#include "sn/credit_document.h"
#include "sn/windows/instalment_card_commands.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QComboBox>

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
    connect(this, &CalculatorWindow::refreshed, this, &TFYRT_KK::tellSchedule);
    start({.form = form_,
           .tools = u"TmiHR - TmiEditH TmiPrzesTerZ TmiOffPrzesTerZ",
           .help = u"TMIHelp11 TMIHelp3 Przyk1",
           .attached = u"SBtnRRSO TmiEditH TBtnPlt SBtnHarmonogram",
           .attachments = makeAttachmentsMenu(),
           .owedCommands = u"SBtnDispTN TMIDispKRN",
           .paidCommands = u"SBtnDispTW TmiDispRozlW"});
}

TFYRT_KK::~TFYRT_KK() = default;

InstalmentForm &TFYRT_KK::form() const
{
    return *form_;
}

// --- The document

/// Whoever tries out in the schedule's window what another credit would cost, or looks at one,
/// leaves the document that of its instalments.
static bool isOther(const _Harmonogram &typed, const _DokSN1 &document)
{
    const SnHeader &header = document.main.header;
    return !document.main.instalments.empty() && isOfSameCredit(header, document.schedule) &&
           !isOfSameCredit(header, typed);
}

_DokSN1 TFYRT_KK::document() const
{
    _DokSN1 document = InstalmentCalculator::document();
    if (!scheduleWindow_)
        return document;
    if (_Harmonogram typed = scheduleWindow_->WindowToSchedule(); !isOther(typed, document))
        document.schedule = std::move(typed);
    return document;
}

QString TFYRT_KK::leftOut() const
{
    QStringList texts = {InstalmentCalculator::leftOut()};
    if (scheduleWindow_) {
        texts += scheduleWindow_->leftOut();
        const _Harmonogram typed = scheduleWindow_->WindowToSchedule();
        if (typed.HasData() && isOther(typed, document()))
            texts +=
                u"W pliku nie ma harmonogramu innego kredytu, który pokazuje okno harmonogramu"_s;
    }
    texts.removeAll(QString());
    return texts.join(u";  ");
}

void TFYRT_KK::showDocument(const _DokSN1 &document)
{
    InstalmentCalculator::showDocument(document);
    showAgreedRate();
    scheduleWindow_.reset(); // with the file in which its schedule may be
    setLocked(false);
}

/// Also what is typed of its schedule, which is saved with it.
bool TFYRT_KK::isReadable()
{
    if (!InstalmentCalculator::isReadable())
        return false;
    if (!scheduleWindow_ || scheduleWindow_->isReadable())
        return true;
    AcMkHRExecute(); // where it was told
    return false;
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

CreditCode TFYRT_KK::code() const
{
    return CreditCode::of(form_->code());
}

void TFYRT_KK::showCodeOf(const SnHeader &header)
{
    const CreditCode code = CreditCode::of(header.KWF);
    form_->setCode(code);
    const auto line = std::ranges::find(creditInterestKinds, code.interestKind);
    CBTbOds_->setCurrentIndex(int(line - creditInterestKinds.begin()));
    CBSpRozl_->setCurrentIndex(code.paysAhead ? 0 : 1);
    refreshRates();
}

/// What was calculated by another code is no result any more.
void TFYRT_KK::changeCode(const CreditCode &code)
{
    if (code == this->code())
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
    const double rate = form_->header().StPrc;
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

std::optional<_RRSO> TFYRT_KK::annualCost() const
{
    if (!result())
        return {};
    const _DokSN &settled = result()->document;
    const _Harmonogram typed = document().schedule;
    _RRSO cost =
        ::annualCost(settled, isScheduleOf(settled.header, typed) ? typed : document_.schedule);
    cost.Compute(false);
    return cost;
}

ResultLines TFYRT_KK::resultLines()
{
    ResultLines lines = InstalmentCalculator::resultLines();
    lines.told = u"        Na %1  "_s.arg(DateToText(form_->header().DtBr)) + lines.told.trimmed();
    return lines;
}

CommandStates TFYRT_KK::commandStates()
{
    const bool isCurrent = result();
    const auto rate = isCurrent ? annualCost()->rate() : std::nullopt;
    CommandStates states = instalmentCardStates(isCurrent);
    states.insert(
        {{u"SBtnRRSO"_s,
          {.isVisible = isCurrent,
           .text = u"RRSO: %1%"_s.arg(rate ? FormatKwota12(*rate).trimmed() : u"? ? ? "_s)}},
         {u"TBtnPlt"_s, debtorButtonState()},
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
            states[command] = {.isEnabled = false,
                               .whyNot =
                                   u"najpierw odblokuj harmonogram przyciskiem \"Zablokowany\""};
    return states;
}
