#include "sn/windows/sn_window.h"

#include "calculator/calculator_bar.h"
#include "calculator/document_bar.h"
#include "calculator/optional_warnings.h"
#include "core/calendar.h"
#include "core/document_formats.h"
#include "core/money.h"
#include "help/windows/help_window.h"
#include "print/windows/report_display.h"
#include "rates/program_tables.h"
#include "sn/debt_settlement.h"
#include "sn/windows/instalment_card_commands.h"
#include "sn/windows/instalment_reports.h"
#include "sn/windows/sn_examples.h"
#include "sn/windows/sn_form.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QComboBox>
#include <QMenu>

using namespace Qt::StringLiterals;

namespace
{

struct View {
    DebtKind kind;
    QString menuItem;
    QString caption;
};
const std::array<View, 3> &views()
{
    static const std::array<View, 3> all = {
        {{DebtKind::SN, u"TMIWidokSN"_s,
          u"SN Kalkulator odsetek bezprzetargowej sprzedaży nieruchomości"_s},
         {DebtKind::ZO, u"TMIWidokZO"_s,
          u"ZO Kalkulator odsetek dla zwrotu odszkodowania na raty"_s},
         {DebtKind::OA, u"TMIWidokOA"_s, u"OA Opłata adiacencka"_s}}};
    return all;
}

constexpr InterestKind capitalInterests[] = {InterestKind::RW, InterestKind::UM};
enum Basis { OnInstalments, OnUnpaid }; ///< lines of the list

} // namespace

TFYRT_sn::TFYRT_sn(const WindowServices &services, TPLOAG &tables,
                   const OpenCalculator &openCalculator)
    : InstalmentCalculator(
          {.name = u"TFYRT_sn"_s,
           .title =
               u"VELT-YRT Kalkulator gospodarki nieruchomościami i rozliczania spłat na raty "_s,
           .debtor = u"Dane adresowe dłuznika"_s,
           .debtorButton = u"Zobowiązany"_s,
           .debtorTitle = u"DANE ZOBOWIĄZANEGO"_s},
          u"dsn"_s, u"SN"_s, DebtFields::RealEstate, services, tables, openCalculator)
    , warnings_(makeWarnings())
    , form_(new SnForm(parts()))
{
    addCommands();
    addLists();
    start({.form = form_,
           .view = makeViewMenu(),
           .tools = u"TmiHR",
           .options = makeOptionsMenu(),
           .help = u"TMIHelp1 TMIHelp3 TMIPrzyklad TMIPrzyklad_OA",
           .attached = u"TBtnDispRDok TBtnPlt TBtnHR",
           .attachments = makeAttachmentsMenu(),
           .owedCommands = u"SBtnDispTN TMIDispKRN",
           .paidCommands = u"SBtnDispTW TmiDispRozlW"});
}

InstalmentForm &TFYRT_sn::form() const
{
    return *form_;
}

// --- The view

void TFYRT_sn::showCodeOf(const SnHeader &header)
{
    setCode(SnCode::of(header.KWF));
}

void TFYRT_sn::showDocument(const _DokSN1 &document)
{
    // Amounts and dates are another's. How others pay, he may, too.
    const InstalmentTerms &last = typedInstalments_.terms;
    typedInstalments_ = {.terms = {.typHR = last.typHR, .lbR = last.lbR, .WspPrc = last.WspPrc}};
    InstalmentCalculator::showDocument(document);
}

SnCode TFYRT_sn::code() const
{
    return SnCode::of(form_->code());
}

void TFYRT_sn::setCode(const SnCode &code)
{
    form_->setCode(code);
    for (const View &view : views())
        commands()[view.menuItem]->setChecked(view.kind == code.kind);
    setColumnsHidden(false);
    CBTbOds_->setCurrentIndex(code.capitalInterest == InterestKind::UM);
    CBOdsKAP_->setCurrentIndex(code.onInstalments ? OnInstalments : OnUnpaid);
    CBOdsKAP_->setEnabled(code.kind != DebtKind::SN);
    bar().setView(debtKindCode(code.kind), debtKindTitle(code.kind));
    documentBar().setHeading(u"Rozliczanie należności"_s);
    documentBar().setNote(
        code.kind == DebtKind::SN
            ? u"Zaliczanie wpłat: 1.odsetki US, 2.odsetki kapitał. ,3.należn.główna"_s
            : u"Zaliczanie wpłat: 1.odsetki  kapitał. ,2.proporc. należn.główna/odsetki "_s);
    refreshRates();
}

/// What was calculated by another code is no result any more.
void TFYRT_sn::changeCode(const SnCode &code)
{
    const SnCode before = this->code();
    setCode(code);
    if (code == before)
        return;
    dropResult();
    if (!form_->owed().grid().IsEmpty())
        changes().note();
}

QMenu *TFYRT_sn::makeViewMenu()
{
    auto *menu = new QMenu(u"&WIDOK"_s, this);
    for (const View &view : views())
        commands().addTo(*menu, view.menuItem);
    return menu;
}

QMenu *TFYRT_sn::makeOptionsMenu()
{
    auto *menu = new QMenu(u"O&PCJE"_s, this);
    menu->addActions(warnings_->menuItems());
    return menu;
}

QMenu *TFYRT_sn::makeAttachmentsMenu()
{
    auto *menu = new QMenu(this);
    commands().addTo(*menu, u"AcPlt AcMkHR");
    return menu;
}

void TFYRT_sn::addLists()
{
    QStringList interest;
    for (const InterestKind kind : capitalInterests)
        interest += interestKindName(kind).trimmed();
    CBTbOds_ = bar().addList({.name = u"CBTbOds"_s,
                              .caption = u"OD&SETKI KAPITAŁOWE:"_s,
                              .hint = u"Wybór tabeli stóp procentowych"_s,
                              .lines = interest},
                             {commands()[u"DispTabOds"_s]});
    CBTbOds_->setMinimumWidth(170); // for the name of the usual table on a narrow screen
    CBOdsKAP_ = bar().addList({.name = u"CBOdsKAP"_s,
                               .caption = u"&LICZONE:"_s,
                               .hint = u"Sposób naliczania odsetek kapitałowych"_s,
                               .lines = {u" liczone od rat"_s, u" liczone od części niezapł."_s}});
    connect(CBTbOds_, &QComboBox::activated, this, [this](int line) {
        SnCode code = this->code();
        code.capitalInterest = capitalInterests[line];
        changeCode(code);
    });
    connect(CBOdsKAP_, &QComboBox::activated, this, [this](int line) {
        SnCode code = this->code();
        code.onInstalments = line == OnInstalments;
        changeCode(code);
    });
}

// --- The settlement

_tabela_odsetek &TFYRT_sn::TbOds()
{
    rates_ = capitalRates(form_->header(), document_.fields, tables());
    return rates_;
}

std::vector<_tabela_odsetek *> TFYRT_sn::rateTables()
{
    return {&TbOds(), &tables().rates(InterestKind::US)};
}

InstalmentRates TFYRT_sn::rates()
{
    return {tables().rates(InterestKind::US), TbOds(), code().onInstalments};
}

QString TFYRT_sn::ratesTitle() const
{
    return code().capitalInterest == InterestKind::UM
               ? interestOnPaper(InterestKind::UM, form_->header().StPrc)
               : rateTableTitle(code().capitalInterest);
}

OptionalWarnings *TFYRT_sn::makeWarnings()
{
    return new OptionalWarnings(
        u"VELTYRT\\SN_Opcje"_s,
        {{u"WarnTabDisc"_s, u"TMIWarnTabDisc"_s,
          u"Po naciśnięciu przycisku \"OBLICZ\" ostrzegaj, gdy tabela \"Stopa redyskonta weksli\" "
          "zmodyfikowana przez użytkownika"_s,
          u"***  Uwaga tabela \"Stopa redyskonta weksli\" zmodyfikowana przez użytkownika   ***"_s},
         {u"WarnZazn"_s, u"TMIWarnZazn"_s,
          u"Po naciśnięciu przycisku \"OBLICZ\" ostrzegaj, gdy w \"Tabeli RAT\" lub \"Tabeli "
          "WPŁAT\"  wyłączono pozycje z obliczeń"_s,
          u"***  Uwaga w zestawie danych są pozycje wyłączone z obliczeń   ***"_s}},
        services(), this);
}

bool TFYRT_sn::warn()
{
    const _opis_TBS *table = TbOds().table();
    if (table && table->state() == _opis_TBS::User &&
        !warnings_->mayGoOn(
            u"WarnTabDisc"_s,
            u"W obliczeniach odsetek wykorzystywana będzie tabela \"Stopa redyskonta weksli\" "
            "zmodyfikowana przez użytkownika\n\n"
            "Należy upewnić się, że ta tabela jest poprawna/aktualna: kliknij \"Tabela %\" lub na "
            "głownej planszy programu\n"
            "wybierz: \"Opcje\"->\"Tabele stóp procentowych i parametrów\"->\"Tabela: Stopy "
            "procentowe redyskonta weksli\"\n\n"
            "Czy kontynuować obliczenia z wykorzystaniem tabeli zmodyfikowanej przez użytkownika ?"_s))
        return false;
    return warnings_->mayExcludeRows({&form_->owed(), &form_->paid()});
}

CommandStates TFYRT_sn::commandStates()
{
    CommandStates states = instalmentCardStates(result());
    states[u"TBtnPlt"_s] = debtorButtonState();
    states[u"TBtnHR"_s].isEnabled = true;
    return states;
}

// --- Commands

void TFYRT_sn::addCommands()
{
    const auto add = [this](const QString &name, const QString &text, const QString &icon,
                            const CommandSet::Routine &routine, const QKeySequence &keys = {}) {
        return commands().add({.name = name, .text = text, .icon = icon, .keys = keys}, routine);
    };
    for (const View &view : views())
        commands().add({.name = view.menuItem, .text = view.caption, .isSwitch = true},
                       [this, kind = view.kind] {
                           SnCode code = this->code();
                           code.kind = kind;
                           code.onInstalments = code.onInstalments && kind != DebtKind::SN;
                           changeCode(code);
                       });
    add(u"DispTabOds"_s, u"Tabela %"_s, {}, [this] {
        _TDispPrintDok(services(), this)
            .Show(TbOds().ListRates(), u"VELT-YRT Tabela stóp procentowych"_s);
    });
    add(
        u"TmiHR"_s, u"Harmonogram"_s, u"calendar"_s, [this] { AcMkHRExecute(true); }, Qt::Key_F5);
    add(u"AcMkHR"_s, u"Utwórz harmonogram spłat niezpłaconej części ceny w ratach"_s, u"calendar"_s,
        [this] { AcMkHRExecute(false); });
    add(u"TBtnHR"_s, u"Harmonogram"_s, u"calendar"_s, [this] {
        AcMkHRExecute(false);
    })->setToolTip(u"Utwórz harmonogram spłat niezpłaconej części ceny w ratach"_s);
    add(u"TMIHelp1"_s, u"Opis działania kalkulatora "_s, u"help"_s,
        [this] { ShowHelp(u"HelpSN"_s, services(), this); });
    add(u"TMIPrzyklad"_s, u"Przykładowe dane - Sprzedaż nieruchomości"_s, {},
        [this] { showExample(saleExample()); });
    add(u"TMIPrzyklad_OA"_s, u"Przykladowe dane - Oplata adiacencka"_s, {},
        [this] { showExample(levyExample(), u"ExampleOA"_s); });
    commands().setRoutine(u"TBtnHist"_s, [this] { TBtnHistClick(); });
}

/// The interest on the capital of the current instalment, as "OBLICZ" charges it or will.
void TFYRT_sn::TBtnHistClick()
{
    tables().readChanged();
    const std::optional<Typed> document = typedDocument();
    const std::optional<size_t> current = form_->currentInstalment();
    if (!document || !current)
        return;
    const SnHeader &header = document->header;
    const PackedDate due = document->instalments[*current].TerZ;
    if (due == 0 || IsZeroAmount(header.kwtSR))
        return;
    const PackedDate settledOn = header.DtBr != 0 ? header.DtBr : services().calendar.today();
    interestHistory(CalcCapitalInterest(*document, rates(), settledOn)[*current],
                    {.number = form_->owed().grid().CurRow(),
                     .dueDate = due,
                     .settledOn = settledOn,
                     .rateTable = ratesTitle()})
        .ShowInWindow(services().prompter, this);
}

// --- Instalments from terms

/// What the document says comes first, but for the amount of a levy, which is indexed there. The
/// rest is as it was typed last.
TypedInstalments TFYRT_sn::offeredInstalments(const SnHeader &header) const
{
    TypedInstalments offered = typedInstalments_;
    const bool isLevy = code().kind == DebtKind::OA;
    if (code().kind != DebtKind::SN)
        offered.terms.typHR = isLevy ? 5 : 1;
    const auto take = [](auto &value, auto known) {
        if (known != 0)
            value = known;
    };
    take(offered.terms.DtUM, header.DtUM);
    take(offered.decision, header.DtDC);
    take(offered.terms.WspPrc, header.WspPrc);
    if (!isLevy)
        take(offered.terms.kwtSR, header.kwtSR);
    return offered;
}

void TFYRT_sn::AcMkHRExecute(bool withPreview)
{
    tables().readChanged();
    std::optional<Typed> document = typedDocument();
    if (!document)
        return;
    if (withPreview && TbOds().segments().empty()) { // it would be printed without interest
        KomLine().ShowError(0, u"Niewłaściwa wartość stopy procentowej"_s);
        form_->goToField(u"StPrc");
        return;
    }
    const SnCode code = this->code();
    TypedInstalments &typed = typedInstalments_;
    typed = offeredInstalments(document->header);
    while (InstalmentTermsDialog(code, typed, tables().priceIndices(), services(), this).exec()) {
        const double index = code.kind == DebtKind::OA && typed.index != 0 ? typed.index : 100;
        InstalmentTerms terms = indexed(typed.terms, index);
        terms.startsAtOnce = code.kind == DebtKind::OA;
        if (terms.WspPrc == 0 || code.capitalInterest == InterestKind::UM) // the whole rate
            terms.WspPrc = 100;
        document->instalments = generateInstalments(terms, rates());
        if (withPreview) {
            const QStringList lines = instalmentReport(
                document->instalments, {.kind = code.kind,
                                        .title = InstalmentTermsDialog::title(code.kind),
                                        .terms = terms,
                                        .decision = typed.decision,
                                        .amountBeforeIndexing = typed.terms.kwtSR,
                                        .index = index,
                                        .onInstalments = code.onInstalments,
                                        .rateTable = ratesTitle(),
                                        .today = services().calendar.today()});
            _TDispPrintDok(services(), this)
                .Show(lines,
                      u"VELT-YRT   Harmonogram spłaty zadłużenia. "_s + document->header.NazDok);
            if (!services().prompter.MsgBoxYesNo(u"Czy wstawić harmonogram do tabeli?"_s, {},
                                                 u"Harmonogram"_s))
                continue;
        }
        if (mayReplaceInstalments()) {
            InsertSchedule(*document, terms);
            return;
        }
        if (!withPreview)
            return;
    }
}

void TFYRT_sn::InsertSchedule(Typed &document, const InstalmentTerms &terms)
{
    SnHeader &header = document.header;
    header.kwtSR = terms.kwtSR;
    header.DtUM = terms.DtUM;
    header.DtBr = std::max(header.DtBr, terms.DtUM); // a debt is not settled before it is there
    header.WspPrc = terms.WspPrc;
    if (code().kind == DebtKind::OA)
        header.DtDC = typedInstalments_.decision;
    showChanged(document);
    form().goToFirstCell();
    _TTabela &grid = form_->owed().grid();
    int row = 0;
    for (const Instalment &instalment : document.instalments)
        grid.SetCellText(++row, grid.FieldSet().FindField(u"odsKAP"),
                         FormatKwota12(instalment.odsKAP));
}
