// The way of a document through the window, and the view that its calculation code asks for.
#include "rn/windows/receivables_window.h"

#include "attachments/issued_papers.h"
#include "attachments/rn_document_file.h"
#include "calculator/calculator_bar.h"
#include "calculator/document_bar.h"
#include "core/polish_letters.h"
#include "print/windows/report_display.h"
#include "rates/program_tables.h"
#include "rn/windows/breaks_panel.h"
#include "rn/windows/due_date_options.h"
#include "rn/windows/result_commands.h"
#include "rn/windows/rn_command_state.h"
#include "rn/windows/rn_documents.h"
#include "rn/windows/rn_form.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QComboBox>

#include <algorithm>

using namespace Qt::StringLiterals;

TFYRT_RN::TFYRT_RN(const WindowServices &services, TPLOAG &tables,
                   const OpenCalculator &openCalculator)
    : ReceivablesWindow(
          {.name = u"TFYRT_RN"_s,
           .title = u"VELT-YRT Kalkulator odsetek i rozliczania należności. "_s,
           .options = u"VELTYRT\\RN_Opcje"_s,
           .documents = {.extension = u"vyc"_s},
           .views = rnViews(),
           .offersInterest = true,
           .inView = inView,
           .openedCode = openedCode,
           .asksBeforeOtherCodes = false,
           .dueDateRule = dueDateRule,
           .texts = textsOf,
           .allocationHelp = u"HelpAllocation"_s,
           .help = {{u"TMIHelp1"_s, u"Opis działania kalkulatora"_s, u"HelpRN"_s},
                    {u"TMIHelp4"_s, u"Rozliczanie należności FA"_s, u"HelpFA"_s},
                    {u"TmiHELP5"_s,
                     u"Automatyczne sporządzanie harmonogramu spłaty zadłuzenia w ratach."_s,
                     u"HelpSchedule"_s},
                    {u"TMIHelp6"_s, u"Edytowalny formularz TW-1"_s, u"HelpTW1Editable"_s}},
           .examples = rnExamples(),
           .usersTable = {u"tabela odsetkowa"_s, u"tabela odsetkowa"_s, u"Wybrać tabelę"_s}},
          services, tables, openCalculator)
{
}

ReceivablesWindow::ReceivablesWindow(const RnCalculator &calculator, const WindowServices &services,
                                     TPLOAG &tables, const OpenCalculator &openCalculator)
    : CalculatorWindow(
          {.name = calculator.name, .title = calculator.title, .documents = calculator.documents},
          services, tables, openCalculator)
    , kind_(calculator)
    , dueDates_(new DueDateOptions(calculator.options, services, this))
    , warnings_(makeWarnings())
    , form_(new RnForm(tables.calendar(), parts(), *dueDates_))
    , PanLOP_(new BreaksPanel(parts()))
{
    addCommands();
    if (kind_.offersInterest)
        addLists();
    else
        bar().addCommands(u"ODSETKI:"_s, {commands()[u"DispTabOds"_s], commands()[u"TBtnHelpZW"_s],
                                          commands()[u"SBtnHarmonogram"_s]});
    addResultCommands(*this);
    const QString help = addHelpCommands();
    PanLOP_->hide();
    form_->explain(PanLOP_->grid());
    connect(PanLOP_, &BreaksPanel::changed, this, &ReceivablesWindow::refresh);
    connect(&session(), &DocumentSession::documentShown, this, &ReceivablesWindow::begunAnew);
    for (EntryTable *table : {&form_->TabN(), &form_->TabW()})
        table->grid().OnPastedUnseen = [this](_TTabela &) { showPastedColumns(); };
    connect(form_, &CalculatorForm::renamed, this, [this](const QString &name) {
        if (settlement_)
            settlement_->document.header.NazDok = name;
    });
    start({.form = form_,
           .side = PanLOP_,
           .view = makeViewMenu(),
           .besideMenus = u"TMiSumDok",
           .options = makeOptionsMenu(),
           .help = help,
           .attached = u"TBtnDispRDok TBtnLOP TBtnPlt",
           .owedCommands = u"SBtnDispTN TMIDispKRN SBtnPrintTN",
           .paidCommands = u"SBtnDispTW TmiDispRozlW SBtnPrintTW"});
    dueDates_->addPicture(form_->TabN().bar());
}

// --- The document

/// With the results of its settlement. Those that are out of date stay on the screen, and nowhere
/// else.
_DokRN1 ReceivablesWindow::document() const
{
    _DokRN1 document = document_;
    document.breaks = PanLOP_->rows();
    document.shown() = form_->document();
    document.applyBreaks(PanLOP_->areApplied());
    if (const Settlement *settled = result()) {
        document.shown().receivables = settled->document.receivables;
        if (form_->TabW().takesPart())
            document.shown().payments = settled->document.payments;
    }
    return document;
}

_DokRN1 ReceivablesWindow::countedDocument() const
{
    _DokRN1 document = this->document();
    if (!form_->TabW().takesPart())
        document.shown().payments.clear();
    return document;
}

std::optional<ReceivablesWindow::Typed> ReceivablesWindow::typedDocument()
{
    return isReadable() ? std::optional(Typed(document())) : std::nullopt;
}

void ReceivablesWindow::showDocument(const _DokRN1 &document, CalcCode code)
{
    parts().result.set(ResultState::None);
    settlement_.reset();
    document_ = document;
    code.schedule = document.showsInstalments;
    setCode(code);
    form_->showDocument(document.shown());
    PanLOP_->setRows(document.breaks, document.appliesBreaks());
    PanLOP_->hide();
}

/// By its own code: instalments bear the interest that they were granted with.
void ReceivablesWindow::showOther(const _DokRN1 &document)
{
    const QString own = document.shown().header.KWF;
    showDocument(document, own.isEmpty() ? code_ : kind_.openedCode(own));
    documentShown();
}

void ReceivablesWindow::attachmentsChanged()
{
    changes().note();
    refresh();
}

void ReceivablesWindow::showChanged(const Typed &document)
{
    showOther(document);
    changes().note();
}

void ReceivablesWindow::changeRows(const std::function<void(RnForm &form)> &change)
{
    const bool wasSettled = result();
    change(*form_);
    if (!wasSettled || result())
        return;
    if (SettledDocument again = settleDocument(countedDocument().shown(), tables());
        again.settlement) {
        settlement_ = std::move(again.settlement);
        showSettlement();
    }
}

static bool haveSameRows(RnDocument a, RnDocument b)
{
    for (RnDocument *document : {&a, &b}) {
        for (Receivable &row : document->receivables) {
            row.kpr = 0;
            row.result = {};
        }
        for (Payment &row : document->payments)
            row.result = {};
    }
    return a.receivables == b.receivables && a.payments == b.payments;
}

void ReceivablesWindow::showInstalments(bool areShown)
{
    KomLine().Clear();
    std::optional<Typed> document;
    if (areShown != code_.schedule)
        document = typedDocument();
    if (!document) {
        refresh();
        return;
    }
    document->showsInstalments = areShown;
    // Those that were emptied have kept their code.
    if (areShown && !HasData(document->instalments) && document->instalments.header.KWF.isEmpty())
        document->instalments = document->main;
    // Whoever only had a look has granted nothing.
    if (!areShown && !document->schedule.HasRows() &&
        haveSameRows(document->instalments, document->main))
        document->instalments = {};
    showOther(*document);
}

CalculatorDocument::Showing ReceivablesWindow::load(QByteArrayView text, const QString &fileName)
{
    auto [document, warning] = readDocument(text);
    if (!document)
        return {Shown::Damaged, warning};
    const QString code = document->shown().header.KWF;
    const CalcCode shown = kind_.openedCode(code);
    if (fileName.isEmpty() && ::isEmpty(*document))
        document->showsInstalments =
            false; // the program starts with a document, not with a schedule
    const bool isOther =
        kind_.asksBeforeOtherCodes && !fileName.isEmpty() && !EqualNoCase(code, shown.text());
    if (isOther && !acceptsCode(code, shown, fileName))
        return {Shown::Declined};
    findSources(*document, tables());
    showDocument(*document, shown);
    return {isOther ? Shown::AsNew : Shown::AsFile, warning};
}

bool ReceivablesWindow::acceptsCode(const QString &code, const CalcCode &instead,
                                    const QString &fileName)
{
    return services().prompter.MsgBoxYesNo(
        u"Typ  otwieranego dokumentu: %1\n nie jest własciwy dla rozliczania NP "_s.arg(code),
        u"Czy otworzyć ten dokument jako dokument\nrozliczania NP: %1 ?"_s.arg(instead.text()),
        u"Otwieranie zapisanego dokumentu: "_s + fileName);
}

std::optional<QByteArray> ReceivablesWindow::write(WriteFor purpose) const
{
    return writeDocument(purpose == WriteFor::Others ? Anonymized(document()) : document());
}

void ReceivablesWindow::clear()
{
    const _DokRN1 document = newDocument(code_);
    showDocument(document, CalcCode::of(document.main.header.KWF));
}

bool ReceivablesWindow::isEmpty()
{
    return ::isEmpty(document());
}

/// Instalments have a name of their own, which says whose document it is only where they are all.
QString ReceivablesWindow::heading() const
{
    const _DokRN1 whole = document();
    const bool areAll = !HasData(whole.main) && HasData(whole.instalments);
    return (areAll ? whole.instalments : whole.main).header.NazDok.simplified();
}

bool ReceivablesWindow::isReadable()
{
    return form_->isReadable() && PanLOP_->isReadable();
}

void ReceivablesWindow::showCopy(const QStringList &lines, const QString &caption)
{
    ShowTextList(services(), this, lines, caption);
}

// --- The view

void ReceivablesWindow::setCode(const CalcCode &code)
{
    code_ = code;
    const RnTexts texts = kind_.texts(code);
    form_->setCode(code, texts, kind_.dueDateRule(code));
    documentBar().setHeading(texts.document);
    documentBar().setNote(code.interestKind == InterestKind::NO ? u" Nie nalicza odsetek !"_s
                                                                : QString());
    for (const RnView &view : kind_.views)
        commands()[view.menuItem.toString()]->setChecked(view.isOf(code));
    if (hasOtherViews())
        commands()[u"TMIWidokPP"_s]->setChecked(code.funds == FundMode::PP);
    commands()[u"TMIWidokOdp"_s]->setChecked(code.writeOffColumns);
    commands()[u"TMIWidokZwroty"_s]->setChecked(code.refundColumns);
    commands()[u"SBtnHarmonogram"_s]->setChecked(code.schedule);
    commands()[u"SBtnHarmonogram"_s]->setToolTip(texts.otherDocument);
    bar().showName(u"SBtnHarmonogram"_s, code.schedule); // the way back
    setColumnsHidden(false);
    bar().setView(texts.view, texts.claims.trimmed());
    if (kind_.offersInterest)
        showChoices(code);
    refreshRates();
}

/// In the lists.
void ReceivablesWindow::showChoices(const CalcCode &code)
{
    const std::span<const InterestKind> offered = offeredInterest();
    CBTbOds_->setCurrentIndex(int(std::ranges::find(offered, code.interestKind) - offered.begin()));
    ComboBoxSRozl_->setCurrentIndex(int(code.mode));
    constexpr QColor usualMode{213, 234, 255};
    constexpr QColor unusualMode{255, 255, 147}; // receivables of public law are settled one by one
    const bool isUnusual =
        code.funds != FundMode::CP && code.mode != AllocationMode::ProportionalSingle;
    QPalette colours = ComboBoxSRozl_->palette();
    colours.setColor(QPalette::Button, isUnusual ? unusualMode : usualMode);
    ComboBoxSRozl_->setPalette(colours);
}

/// Hidden columns stay hidden when only the way of payments is another one. The code of an empty
/// document can be chosen without changing anything.
void ReceivablesWindow::changeCode(const CalcCode &code)
{
    CalcCode sameView = code_;
    sameView.mode = code.mode;
    const bool stayHidden = commands()[u"SBtnHideColNal"_s]->isChecked() && code == sameView;
    const bool isOther = code != code_;
    const bool isOtherView = code.funds != code_.funds || code.benefitKind != code_.benefitKind;
    setCode(code);
    if (isOtherView)
        Q_EMIT begunAnew();
    if (stayHidden)
        setColumnsHidden(true);
    if (!isOther)
        return;
    dropResult();
    if (!form_->TabN().grid().IsEmpty())
        changes().note();
}

RnSituation ReceivablesWindow::situation()
{
    return {.document = document_,
            .code = code_,
            .result = parts().result.state(),
            .hasFile = !session().currentFile().isEmpty(),
            .hasBreaks = !PanLOP_->rows().empty(),
            .breaksCount = PanLOP_->areApplied(),
            .hasNotes = kind_.offersInterest,
            .decision = kind_.decision};
}

CommandStates ReceivablesWindow::commandStates()
{
    return ::commandStates(situation());
}

/// The columns that only explain the result, and in the maintenance fund all but its shares.
QString ReceivablesWindow::columnsToHide()
{
    return code_.funds == FundMode::FA ? u"kwt6 kwt7 kwt8 kwt5 kwt1 kwt3 kwt4 kwt2"_s
                                       : u"kwt6 kwt7 kwt8"_s;
}
