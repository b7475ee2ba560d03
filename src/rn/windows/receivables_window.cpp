// The window, its parts, and the way of a document through them.
#include "rn/windows/receivables_window.h"

#include "calculator/document_bar.h"
#include "calculator/document_menu.h"
#include "calculator/document_session.h"
#include "platform/program_info.h"
#include "rates/program_tables.h"
#include "rn/result_texts.h"
#include "rn/windows/breaks_panel.h"
#include "rn/windows/calculation_bar.h"
#include "rn/windows/due_date_options.h"
#include "rn/windows/rn_command_state.h"
#include "rn/windows/rn_documents.h"
#include "rn/windows/rn_form.h"
#include "toolkit/look.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QCloseEvent>
#include <QMenuBar>
#include <QPushButton>
#include <QScreen>
#include <QToolBar>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

TFYRT_RN::TFYRT_RN(const WindowServices &services, TPLOAG &tables,
                   const OpenCalculator &openCalculator)
    : services_(services)
    , tables_(tables)
    , openCalculator_(openCalculator)
    , dueDates_(new DueDateOptions(optionsKey.toString(), services, this))
    , warnings_(makeWarnings())
    , commands_(this)
    , KomLine_(new _TKomLineGOX)
    , PanHelp1_(makeHelpStrip())
    , form_(new RnForm(tables.calendar(), services, result_, *dueDates_, *KomLine_))
    , PanLOP_(new BreaksPanel(services, *KomLine_))
{
    setObjectName(u"TFYRT_RN"_s);
    KomLine_->setObjectName(u"KomLine"_s);
    setWindowTitle(u"VELT-YRT Kalkulator odsetek i rozliczania należności. "_s +
                   programVersionMark());
    const QSize room = screen()->availableGeometry().size() * 0.95; // for a frame around it, too
    setMinimumSize(QSize(935, 600).boundedTo(room));
    resize(QSize(1380, 860).boundedTo(room));

    const RnDocumentView view = {
        .document = [this] { return document(); },
        .show = [this](const _DokRN1 &shown) { showDocument(shown); },
        .isReadable = [this] { return form_->isReadable() && PanLOP_->isReadable(); },
        .isChanged = [this] { return isChanged(); },
        .forgetChanges = [this] { forgetChanges(); }};
    session_ = new DocumentSession(receivablesDocuments(), documentRoutines(view, services, this),
                                   services, *KomLine_, this);
    documentMenu_ = new DocumentMenu(*session_, this);
    documentBar_ = new DocumentBar(*session_);
    makeCommands();
    bar_ = new CalculationBar({.rates = commands_[u"DispTabOds"_s],
                               .allocation = commands_[u"TBtnHelpZW"_s],
                               .schedule = commands_[u"SBtnHarmonogram"_s]});
    fillBars();
    makeLayout();
    connectParts();
    session_->restore();
    form_->goToFirstCell();
}

/// The keyboard moves from part to part while they are taken down.
TFYRT_RN::~TFYRT_RN()
{
    form_->tables().disconnect(this);
}

void TFYRT_RN::makeLayout()
{
    PanLOP_->hide();
    auto *work = new QVBoxLayout;
    work->setContentsMargins(0, Look::gap / 2, 0, 0);
    work->setSpacing(Look::gap / 2);
    work->addWidget(documentBar_);
    work->addWidget(form_, 1);

    auto *middle = new QHBoxLayout;
    middle->setContentsMargins(0, 0, Look::gap, Look::gap / 2);
    middle->setSpacing(Look::gap);
    middle->addWidget(makeToolColumn());
    middle->addLayout(work, 1);
    middle->addWidget(PanLOP_);

    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->setMenuBar(makeMenus());
    layout->addWidget(KomLine_);
    layout->addWidget(PanHelp1_);
    layout->addWidget(bar_);
    layout->addLayout(middle, 1);
}

/// Says where help is near; it goes with a click.
QWidget *TFYRT_RN::makeHelpStrip()
{
    auto *strip = new QPushButton(
        u"Uwaga:  Naciśnij F8  aby skorzystać z podręcznego kalkulatora !      X"_s);
    strip->setObjectName(u"PanHelp1"_s);
    strip->setFocusPolicy(Qt::NoFocus);
    strip->setStyleSheet(u"border: none; border-radius: 0; padding: 4px; background: %1;"_s.arg(
        Look::warning.name()));
    connect(strip, &QPushButton::clicked, strip, &QWidget::hide);
    strip->hide();
    return strip;
}

void TFYRT_RN::connectParts()
{
    connect(documentMenu_->TMINowy, &QAction::triggered, this, [this] {
        if (form_->TabN().grid().IsEmpty())
            form_->goToName();
    });
    connect(form_, &RnForm::basisChanged, &result_, &ResultState::outdate);
    connect(form_, &RnForm::changed, documentBar_, &DocumentBar::refresh);
    connect(&form_->tables(), &EntryTables::currentChanged, this, &TFYRT_RN::refresh);
    connect(&result_, &ResultState::changed, this, [this] {
        if (!result_.isCurrent())
            KomLine_->Clear(); // where the result was told
        refresh();
    });
    connect(session_, &DocumentSession::stateChanged, this, &TFYRT_RN::refresh);
    connect(PanLOP_, &BreaksPanel::applied, &result_, &ResultState::outdate);
    connect(PanLOP_, &BreaksPanel::changed, this, &TFYRT_RN::refresh);
    connect(bar_, &CalculationBar::interestChosen, this, &TFYRT_RN::CBTbOdsChange);
    connect(bar_, &CalculationBar::modeChosen, this, &TFYRT_RN::ComboBoxSRozlChange);
    connect(bar_, &CalculationBar::SBtnObliczClick, this, &TFYRT_RN::SBtnObliczClick);
}

bool TFYRT_RN::event(QEvent *event)
{
    if (event->type() == QEvent::WindowActivate)
        refreshRates();
    return QWidget::event(event);
}

void TFYRT_RN::closeEvent(QCloseEvent *event)
{
    event->setAccepted(session_->close());
}

bool TFYRT_RN::OpenFromIndex(const QString &file, PackedDate date)
{
    if (!session_->open(file))
        return false;
    if (date != 0) {
        form_->setDate(date);
        SBtnObliczClick();
    }
    return true;
}

// --- The document

/// Results that are out of date stay on the screen, and nowhere else.
_DokRN1 TFYRT_RN::document()
{
    _DokRN1 document = document_;
    document.breaks = PanLOP_->rows();
    document.shown() = form_->document();
    if (PanLOP_->areApplied())
        document.shown().breaks = document.breaks;
    if (!result_.isCurrent()) {
        for (Receivable &row : document.shown().receivables)
            row.result = {};
        for (Payment &row : document.shown().payments)
            row.result = {};
    }
    return document;
}

void TFYRT_RN::showDocument(const _DokRN1 &document)
{
    document_ = document;
    CalcCode code = openedCode(document.shown().header.KWF, code_);
    code.schedule = document.showsInstalments;
    setCode(code);
    form_->showDocument(document.shown());
    PanLOP_->setRows(document.breaks);
    PanLOP_->hide();
    commands_[u"SBtnOffTabWpl"_s]->setChecked(false);
    result_.set(ResultState::None);
    settlement_.reset();
    refresh();
    form_->goToFirstCell();
}

/// The code of an empty document can be chosen without changing anything.
bool TFYRT_RN::isChanged() const
{
    return form_->isModified() || PanLOP_->isModified() ||
           (code_ != savedCode_ && !form_->TabN().grid().IsEmpty());
}

void TFYRT_RN::forgetChanges()
{
    form_->forgetChanges();
    PanLOP_->forgetChanges();
    savedCode_ = code_;
}

// --- What is shown of it

void TFYRT_RN::setCode(const CalcCode &code)
{
    code_ = code;
    form_->setCode(code);
    const RnTexts texts = textsOf(code);
    documentBar_->setHeading(texts.document);
    documentBar_->setNote(code.interestKind == InterestKind::NO ? u" Nie nalicza odsetek !"_s
                                                                : QString());
    for (const RnView &view : rnViews())
        commands_[view.menuItem.toString()]->setChecked(view.isOf(code));
    commands_[u"TMIWidokPP"_s]->setChecked(code.funds == FundMode::PP);
    commands_[u"TMIWidokOdp"_s]->setChecked(code.writeOffColumns);
    commands_[u"TMIWidokZwroty"_s]->setChecked(code.refundColumns);
    commands_[u"SBtnHarmonogram"_s]->setChecked(code.schedule);
    commands_[u"SBtnHideColNal"_s]->setChecked(false);
    refreshRates();
}

/// What was calculated by another code is no result any more. Hidden columns stay hidden when only
/// the way of payments is another one.
void TFYRT_RN::changeCode(const CalcCode &code)
{
    QAction *hideColumns = commands_[u"SBtnHideColNal"_s];
    CalcCode sameView = code_;
    sameView.mode = code.mode;
    const bool stayHidden = hideColumns->isChecked() && code == sameView;
    const bool isOther = code != code_;
    setCode(code);
    if (stayHidden) {
        hideColumns->setChecked(true);
        SBtnHideColNalClick();
    }
    if (!isOther)
        return;
    form_->TabN().clearResults();
    form_->TabW().clearResults();
    result_.set(ResultState::None);
    refresh();
}

void TFYRT_RN::refresh()
{
    const EntryTable *table = form_->tables().current();
    commands_.apply(commandStates({.document = document_,
                                   .code = code_,
                                   .result = result_.state(),
                                   .hasFile = !session_->currentFile().isEmpty(),
                                   .hasBreaks = !PanLOP_->rows().empty(),
                                   .breaksCount = PanLOP_->areApplied(),
                                   .table = table ? table->name() : QString()}));
    commands_[u"TMIWidokLOP"_s]->setChecked(PanLOP_->areApplied());
    bar_->setResultIsCurrent(result_.isCurrent());
    documentBar_->enableMenu(!code_.schedule);
    documentBar_->refresh();
    refreshResultLine();
}

void TFYRT_RN::refreshResultLine()
{
    const bool isThere = result_.state() != ResultState::None;
    const ResultTexts texts = resultTexts(form_->sums(PanLOP_->areApplied()));
    form_->TabN().setResultText(isThere ? texts.receivables : QString());
    form_->TabW().setResultText(isThere && form_->TabW().takesPart() ? texts.payments : QString());
}

/// Tables of rates can be changed in another window.
void TFYRT_RN::refreshRates()
{
    if (TbOds().GetRates() != usedRates_)
        result_.outdate();
    bar_->showCode(code_, TbOds());
}

_tabela_odsetek &TFYRT_RN::TbOds()
{
    const InterestKind kind = ratesOfDocumentKind(code_.interestKind).value_or(InterestKind::US);
    return kind == InterestKind::UM ? agreedRate_ : tables_.rates(kind);
}
