#include "sn/windows/sn_window.h"

#include "calculator/calculator_bar.h"
#include "calculator/document_bar.h"
#include "calculator/optional_warnings.h"
#include "calculator/table_listings.h"
#include "core/calendar.h"
#include "core/document_formats.h"
#include "help/windows/help_window.h"
#include "parties/windows/debtor_dialog.h"
#include "print/windows/report_display.h"
#include "rates/program_tables.h"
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
    : CalculatorWindow(
          {.name = u"TFYRT_sn"_s,
           .title =
               u"VELT-YRT Kalkulator gospodarki nieruchomościami i rozliczania spłat na raty "_s,
           .documents = {.extension = u"dsn"_s,
                         .mark = u"SN"_s,
                         .notSaved = u"Plik nie został zapisany"_s,
                         .closing = u"Dokument: %1 po aktualizacji nie został zarejestrowany"_s,
                         .closingQuestion = u"Czy zamknąć okno kalkulatora ?"_s,
                         .closingCaption = u"Zamykanie okna kalkulatora."_s}},
          services, tables, openCalculator)
    , warnings_(makeWarnings())
    , form_(new SnForm(parts()))
{
    addCommands();
    addLists();
    start({.form = form_,
           .view = makeViewMenu(),
           .tools = u"TmiHR",
           .options = makeOptionsMenu(),
           .help = u"TMIHelp1 TMIPrzyklad TMIPrzyklad_OA",
           .attached = u"TBtnPlt TBtnHR",
           .attachments = makeAttachmentsMenu(),
           .owedCommands = u"SBtnDispTN",
           .paidCommands = u"SBtnDispTW"});
}

const InstalmentSettlement *TFYRT_sn::result() const
{
    return parts().result.isCurrent() ? &*settlement_ : nullptr;
}

// --- The document

/// Results that are out of date stay on the screen, and nowhere else.
_DokSN1 TFYRT_sn::document()
{
    _DokSN1 document = document_;
    document.main = form_->document();
    if (!result()) {
        for (Instalment &row : document.main.instalments)
            row.result = {};
        for (InstalmentPayment &row : document.main.payments)
            row.result = {};
    }
    return document;
}

void TFYRT_sn::showDocument(const _DokSN1 &document)
{
    document_ = document;
    setCode(SnCode::of(document.main.header.KWF));
    form_->showDocument(document.main);
    settlement_.reset();
}

std::optional<QByteArray> TFYRT_sn::write(WriteFor purpose)
{
    return writeSnDocument(purpose == WriteFor::Others ? Anonymized(document()) : document());
}

CalculatorDocument::Showing TFYRT_sn::load(QByteArrayView text, const QString &)
{
    const auto [document, badLine, refusedLine] = readSnDocument(text, DebtFields::RealEstate);
    if (!document)
        return {Shown::Damaged, u"Uszkodzony wiersz: %1."_s.arg(badLine)};
    showDocument(*document);
    const QString refused = u"Nie można odczytać wartości w wierszu %1 pliku"_s.arg(refusedLine);
    return {Shown::AsFile, refusedLine == 0 ? QString() : refused};
}

/// The next document is probably of the same kind.
void TFYRT_sn::clear()
{
    _DokSN1 document;
    document.main.header.KWF = code_.text();
    showDocument(document);
}

bool TFYRT_sn::isEmpty()
{
    const _DokSN1 shown = document();
    return shown.main.instalments.empty() && shown.main.payments.empty() && !shown.debtor.HasData();
}

bool TFYRT_sn::isReadable()
{
    return form_->isReadable();
}

void TFYRT_sn::showCopy(const QStringList &lines, const QString &caption)
{
    ShowTextList(services(), this, lines, caption);
}

// --- The view

void TFYRT_sn::setCode(const SnCode &code)
{
    code_ = code;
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
    const bool isOther = code != code_;
    setCode(code);
    if (!isOther)
        return;
    dropResult();
    if (!form_->owed().grid().IsEmpty())
        changes().note();
}

QMenu *TFYRT_sn::makeViewMenu()
{
    auto *menu = new QMenu(u"WIDOK"_s, this);
    for (const View &view : views())
        commands().addTo(*menu, view.menuItem);
    return menu;
}

QMenu *TFYRT_sn::makeOptionsMenu()
{
    auto *menu = new QMenu(u"OPCJE"_s, this);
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
                              .caption = u"ODSETKI KAPITAŁOWE:"_s,
                              .hint = u"Wybór tabeli stóp procentowych"_s,
                              .lines = interest},
                             {commands()[u"DispTabOds"_s]});
    CBOdsKAP_ = bar().addList({.name = u"CBOdsKAP"_s,
                               .caption = u"LICZONE:"_s,
                               .hint = u"Sposób naliczania odsetek kapitałowych"_s,
                               .lines = {u" liczone od rat"_s, u" liczone od części niezapł."_s}});
    connect(CBTbOds_, &QComboBox::activated, this, [this](int line) {
        SnCode code = code_;
        code.capitalInterest = capitalInterests[line];
        changeCode(code);
    });
    connect(CBOdsKAP_, &QComboBox::activated, this, [this](int line) {
        SnCode code = code_;
        code.onInstalments = line == OnInstalments;
        changeCode(code);
    });
}

// --- The settlement

_tabela_odsetek &TFYRT_sn::TbOds()
{
    return code_.capitalInterest == InterestKind::UM ? agreedRate_
                                                     : tables().rates(code_.capitalInterest);
}

std::vector<_tabela_odsetek *> TFYRT_sn::rateTables()
{
    return {&TbOds(), &tables().rates(InterestKind::US)};
}

InstalmentRates TFYRT_sn::rates()
{
    return {tables().rates(InterestKind::US), TbOds(), code_.onInstalments};
}

bool TFYRT_sn::mayCalculate()
{
    if (code_.capitalInterest == InterestKind::UM) {
        const double rate = form_->document().header.StPrc;
        agreedRate_.SetFixedRate(rate > 0.00999 ? rate : 0);
    }
    if (!TbOds().segments().empty() && !tables().rates(InterestKind::US).segments().empty())
        return warn();
    KomLine().ShowError(0, code_.capitalInterest == InterestKind::UM
                               ? u"Niewłaściwa wartość stopy procentowej"_s
                               : u"Nie znaleziono tabeli stóp procentowych"_s);
    return false;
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
    const QString excluded = excludedRowsQuestion({&form_->owed(), &form_->paid()});
    return excluded.isEmpty() || warnings_->mayGoOn(u"WarnZazn"_s, excluded);
}

void TFYRT_sn::calculate()
{
    _DokSN typed = form_->document();
    sortByDates(typed);
    const bool hasPayments = form_->paid().takesPart();
    std::vector<InstalmentPayment> keptPayments;
    if (!hasPayments)
        keptPayments = std::exchange(typed.payments, {});
    settlement_ = settle(
        typed, code_.kind == DebtKind::SN ? InstalmentRules::Sale : InstalmentRules::Levy, rates());
    _DokSN shown = settlement_->document;
    if (!hasPayments)
        shown.payments = std::move(keptPayments);
    form_->showResults(shown);
}

ResultLines TFYRT_sn::resultLines()
{
    const auto owed = [this](QStringView column) {
        return FormatKwota12(form_->owed().total(column)).trimmed() + u" zł"_s;
    };
    const auto paid = [this](QStringView column) {
        return FormatKwota12(form_->paid().total(column)).trimmed() + u" zł"_s;
    };
    const auto has = [](EntryTable &table, QStringView column) {
        return table.total(column) > 0.009999;
    };
    EntryTable &instalments = form_->owed();
    EntryTable &payments = form_->paid();
    ResultLines lines;
    lines.owed = u"Zaległości: "_s + owed(u"kwt8") + u"   "_s;
    lines.whole = lines.owed;
    if (has(instalments, u"kwt7")) {
        lines.owed += u" (w tym odsetki: "_s + owed(u"kwt7") + u')';
        lines.whole += u" (w tym: Kapitał: "_s + owed(u"kwt5") + u" , ods.kapitałowe: "_s +
                       owed(u"kwt6") + u", odsetki: "_s + owed(u"kwt7") + u')';
    }
    if (has(payments, u"kwtWplNad"))
        lines.whole += u"   Nadpłata: "_s + paid(u"kwtWplNad");
    lines.paid = u" Rozliczone wpłaty: "_s + paid(u"kwtWplRozl") + u"   "_s;
    if (has(payments, u"kwtWplOds"))
        lines.paid += u" (w tym odsetki: "_s + paid(u"kwtWplOds") + u')';
    lines.told = QString(14, u' ') + u"Do spłaty: "_s + owed(u"kwt1") + u"   "_s;
    if (has(instalments, u"kwt8"))
        lines.told += u"  (w tym zaległości: "_s + owed(u"kwt8") + u" )"_s;
    return lines;
}

CommandStates TFYRT_sn::commandStates()
{
    return {{u"TBtnPlt"_s, {.isEnabled = document_.debtor.HasData()}},
            {u"TBtnHR"_s, {.isEnabled = true}}};
}

/// Those that only explain what is overdue.
QString TFYRT_sn::columnsToHide()
{
    return u"kwt2 kwt3 kwt4 kwt5 kwt6 kwt7"_s;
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
                           SnCode code = code_;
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
    add(u"AcPlt"_s, u"Dane adresowe dłuznika"_s, {}, [this] { AcPltExecute(); });
    add(u"TBtnPlt"_s, u"Zobowiązany"_s, {}, [this] {
        AcPltExecute();
    })->setToolTip(u"Dane adresowe dłuznika"_s);
    add(u"TMIHelp1"_s, u"Opis działania kalkulatora "_s, u"help"_s,
        [this] { ShowHelp(u"HelpSN"_s, services(), this); });
    add(u"TMIPrzyklad"_s, u"Przykładowe dane - Sprzedaż nieruchomości"_s, {},
        [this] { TMIPrzykladClick(saleExample()); });
    add(u"TMIPrzyklad_OA"_s, u"Przykladowe dane - Oplata adiacencka"_s, {},
        [this] { TMIPrzykladClick(levyExample()); });
    addTableListings(*this, *form_, [this](const EntryTable &table) {
        const SnHeader header = form_->document().header;
        const bool isOwed = &table == &form_->owed();
        return TableHeading{u"Program VELT-YRT Dok.: %1 * %2 na dzień: %3"_s.arg(
                                header.NazDok,
                                isOwed ? u"Rozliczenie rat"_s : u"Rozliczenie wpłat"_s,
                                DateToText(header.DtBr)),
                            isOwed ? resultLines().whole : resultLines().paid};
    });
    commands().setRoutine(u"TBtnHist"_s, [this] { TBtnHistClick(); });
}

void TFYRT_sn::AcPltExecute()
{
    const QByteArray before = document_.debtor.fields.PackRecord();
    if (!Edit(document_.debtor, tables().dictionaries, services(), this) ||
        document_.debtor.fields.PackRecord() == before)
        return;
    changes().note();
    refresh();
}

void TFYRT_sn::TMIPrzykladClick(const _DokSN &example)
{
    if (!session().newDocument())
        return;
    if (SnCode::of(example.header.KWF).kind == DebtKind::OA)
        ShowHelp(u"ExampleOA"_s, services(), this);
    _DokSN1 document;
    document.main = example;
    showDocument(document);
    changes().note();
    refresh();
    form_->goToFirstCell();
    services().prompter.MessQuestAskOwned(
        this,
        u"  Tabele zostały zapełnione przykładowymi danymi.\n"
        "  Żeby obliczenia zostały wykonane - Naciśnij: \"OBLICZ\""_s,
        u" VELT-YRT Przykładowe dane "_s, u"OK"_s, 1, MessageIcon::Information);
}

void TFYRT_sn::TBtnHistClick()
{
    const _DokSN &settled = settlement_->document;
    const int row = form_->owed().grid().CurRow();
    if (row > int(settled.instalments.size()))
        return;
    const Interest interest =
        CalcCapitalInterest(settled, rates(), settled.header.DtBr)[size_t(row - 1)];
    interestHistory(interest, {.number = row,
                               .start = settled.header.DtUM,
                               .dueDate = settled.instalments[size_t(row - 1)].TerZ,
                               .settledOn = settled.header.DtBr,
                               .rateTable = rateTableTitle(code_.capitalInterest)})
        .ShowInWindow(services().prompter, this);
}

// --- Instalments from terms

void TFYRT_sn::AcMkHRExecute(bool withPreview)
{
    if (code_.kind == DebtKind::ZO)
        typedInstalments_.terms.typHR = 1;
    if (code_.kind == DebtKind::OA)
        typedInstalments_.terms.typHR = 5;
    if (code_.capitalInterest == InterestKind::UM)
        agreedRate_.SetFixedRate(form_->document().header.StPrc);
    while (InstalmentTermsDialog(code_.kind, typedInstalments_, tables().priceIndices(), services(),
                                 this)
               .exec()) {
        InstalmentTerms terms = typedInstalments_.terms;
        const double index = code_.kind == DebtKind::OA && typedInstalments_.index != 0
                                 ? typedInstalments_.index
                                 : 100;
        terms = indexed(terms, index);
        terms.startsAtOnce = code_.kind == DebtKind::OA;
        const std::vector<Instalment> made = generateInstalments(terms, rates());
        if (withPreview) {
            const QStringList lines =
                instalmentReport(made, {.kind = code_.kind,
                                        .title = InstalmentTermsDialog::title(code_.kind),
                                        .terms = terms,
                                        .decision = typedInstalments_.decision,
                                        .amountBeforeIndexing = typedInstalments_.terms.kwtSR,
                                        .index = index,
                                        .onInstalments = code_.onInstalments,
                                        .rateTable = rateTableTitle(code_.capitalInterest),
                                        .today = services().calendar.today()});
            _TDispPrintDok(services(), this)
                .Show(lines, u"VELT-YRT   Harmonogram spłaty zadłużenia. "_s);
            if (!services().prompter.MsgBoxYesNo(u"Czy wstawić harmonogram do tabeli?"_s, {},
                                                 u"Harmonogram"_s))
                continue;
        }
        if (ConfirmReplaceInstalments()) {
            InsertSchedule(made, terms);
            return;
        }
        if (!withPreview)
            return;
    }
}

bool TFYRT_sn::ConfirmReplaceInstalments()
{
    return form_->owed().grid().IsEmpty() ||
           services().prompter.mayLose(
               u"Tabela rat zawiera już dane."_s,
               u"Czy wprowadzić do tabeli dane nowego harmonogramu spłat?"_s,
               u"Nowy harmonogram spłat"_s);
}

void TFYRT_sn::InsertSchedule(const std::vector<Instalment> &instalments,
                              const InstalmentTerms &terms)
{
    SnHeader header = form_->document().header;
    header.kwtSR = terms.kwtSR;
    header.DtUM = header.DtBr = terms.DtUM;
    header.DtDC = code_.kind == DebtKind::OA ? typedInstalments_.decision : 0;
    header.WspPrc = terms.WspPrc;
    form_->showInstalments(instalments, header);
    changes().note();
    dropResult();
    form_->goToFirstCell();
}
