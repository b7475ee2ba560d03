#include "calculator/calculator_window.h"

#include "calculator/calculator_bar.h"
#include "calculator/calculator_form.h"
#include "calculator/document_bar.h"
#include "calculator/document_menu.h"
#include "calculator/refused_texts.h"
#include "calculator/table_commands.h"
#include "calculator/window_size.h"
#include "help/windows/help_window.h"
#include "platform/program_info.h"
#include "rates/program_tables.h"
#include "toolkit/look.h"
#include "toolkit/status_line.h"

#include <QAction>
#include <QCloseEvent>
#include <QMenuBar>
#include <QPushButton>
#include <QToolBar>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

CalculatorWindow::CalculatorWindow(const Kind &kind, const WindowServices &services, TPLOAG &tables,
                                   const OpenCalculator &openCalculator)
    : services_(services)
    , tables_(tables)
    , openCalculator_(openCalculator)
    , KomLine_(new _TKomLineGOX)
    , parts_{services_, *KomLine_, result_, changes_}
    , commands_(this)
    , session_(new DocumentSession(kind.documents, *this, parts_, this))
    , documentMenu_(new DocumentMenu(*session_, this))
    , documentBar_(new DocumentBar(*session_, changes_))
    , bar_(new CalculatorBar)
    , PanHelp1_(makeHelpStrip())
{
    setObjectName(kind.name);
    KomLine_->setObjectName(u"KomLine"_s);
    setWindowTitle(kind.title + programVersionMark());
    openLarge(*this);
    addCommands();
}

/// The keyboard moves from part to part while they are taken down.
CalculatorWindow::~CalculatorWindow()
{
    if (form_)
        form_->tables().disconnect(this);
}

void CalculatorWindow::start(const Arrangement &arrangement)
{
    form_ = arrangement.form;
    form_->tables().addCommands(commands_);
    makeLayout(arrangement);
    connectParts();
    session_->restore();
}

QString CalculatorWindow::heading() const
{
    return form_->heading();
}

QString CalculatorWindow::leftOut() const
{
    return refusedTexts(*this);
}

// --- Commands that all calculators have

void CalculatorWindow::addCommands()
{
    const auto help = [this](bool isShown) { PanHelp1_->setVisible(isShown); };
    commands_.add({.name = u"TNIExit"_s, .text = u"Zakończ"_s}, [this] { close(); });
    commands_.add({.name = u"TmiDIC"_s,
                   .text = u"Pobierz dokument wg skorowidza"_s,
                   .icon = u"search"_s,
                   .keys = Qt::Key_F1});
    commands_.add({.name = u"AcWaloryzator"_s, .text = u"Waloryzator"_s, .keys = Qt::Key_F7},
                  [this, help] {
                      help(false);
                      openCalculator_(u"C2");
                  });
    commands_.add(
        {.name = u"TMIKalkulator"_s, .text = u"Podręczny kalkulator odsetek"_s, .keys = Qt::Key_F8},
        [this] { openCalculator_(u"C1"); });
    commands_.add({.name = u"TMIHelp"_s, .text = u"Jak użyć kalkulatora?"_s},
                  [help] { help(true); });
    commands_.add({.name = u"SBtnHideColNal"_s,
                   .text = u"Ukryj kolumny"_s,
                   .icon = u"columns"_s,
                   .isSwitch = true},
                  [this] { setColumnsHidden(commands_[u"SBtnHideColNal"_s]->isChecked()); });
    commands_.add(
        {.name = u"SBtnOffTabWpl"_s,
         .text = u"Wyłącz z obliczeń tabelę wpłat"_s,
         .icon = u"switch-off"_s,
         .isSwitch = true},
        [this] { form_->paid().setTakesPart(!commands_[u"SBtnOffTabWpl"_s]->isChecked()); });
    for (const Command &command : resultCommands())
        commands_.add(command);
    addHelp({u"TMIHelp3"_s, u"Wprowadzanie danych"_s, u"HelpTableEdit"_s});
    addHelp({u"TmiEdyHelp"_s, u"Pomoc"_s, u"HelpClipboard"_s});
    addHelp({u"TMIImportHelp"_s, u"Pomoc"_s, u"HelpCsvImport"_s});
    addHelp({u"TMIEksportPomoc"_s, u"Pomoc"_s, u"HelpCsvExport"_s});
}

void CalculatorWindow::addHelp(const HelpCommand &help)
{
    commands_.add({.name = help.name, .text = help.text, .icon = u"help"_s},
                  [this, topic = help.topic] { ShowHelp(topic, services_, this); });
}

void CalculatorWindow::setColumnsHidden(bool areHidden)
{
    commands_[u"SBtnHideColNal"_s]->setChecked(areHidden);
    form_->owed().showAllColumns();
    if (areHidden)
        form_->owed().hideColumns(columnsToHide());
}

// --- The document

void CalculatorWindow::documentShown()
{
    result_.set(ResultState::None);
    refresh();
    form_->goToFirstCell();
}

bool CalculatorWindow::OpenFromIndex(const QString &file, PackedDate date)
{
    if (!session_->open(file))
        return false;
    if (date != 0) {
        form_->setDate(date);
        SBtnObliczClick();
    }
    return true;
}

/// The windows that belong to it work on its document, so they close with it.
void CalculatorWindow::closeEvent(QCloseEvent *event)
{
    event->setAccepted(session_->close());
    if (!event->isAccepted())
        return;
    for (QWidget *child : findChildren<QWidget *>(Qt::FindDirectChildrenOnly))
        if (child->isWindow())
            child->close();
}

/// Enter goes on everywhere else, so it isn't lost on a button: it presses it, as the blank does.
void CalculatorWindow::keyPressEvent(QKeyEvent *event)
{
    auto *button = qobject_cast<QAbstractButton *>(focusWidget());
    const bool isEnter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    if (button && isEnter && !event->isAutoRepeat())
        button->click();
    else
        QWidget::keyPressEvent(event);
}

// --- The result

/// Until all is right, nothing changes.
void CalculatorWindow::SBtnObliczClick()
{
    tables_.readChanged();
    KomLine_->Clear();
    if (form_->check() && makeSettlement())
        showSettlement();
}

void CalculatorWindow::showSettlement()
{
    showResults();
    if (!form_->paid().takesPart())
        form_->paid().clearResults(); // of an earlier calculation
    usedRates_ = presentRates();
    result_.set(ResultState::Current);
    refresh();
    EntryTable &paid = form_->paid();
    const bool isOff = !paid.takesPart() && !paid.grid().IsEmpty();
    KomLine_->ShowNotice(resultLines().told + (isOff ? u"   Wpłaty wyłączone"_s : QString()));
}

void CalculatorWindow::dropResult()
{
    form_->owed().clearResults();
    form_->paid().clearResults();
    result_.set(ResultState::None);
    refresh();
}

std::vector<std::vector<RateRow>> CalculatorWindow::presentRates()
{
    std::vector<std::vector<RateRow>> rates;
    for (const _tabela_odsetek *table : rateTables())
        rates.push_back(table->GetRates());
    return rates;
}

void CalculatorWindow::refreshRates()
{
    if (presentRates() != usedRates_)
        result_.outdate();
    const std::vector<_tabela_odsetek *> tables = rateTables();
    if (tables.empty())
        return;
    const _opis_TBS *table = tables.front()->table();
    const bool isUsersTable = table && table->state() == _opis_TBS::User;
    bar_->setRate(rateText(tables.front()->currentRateText().trimmed()), isUsersTable);
    QString hint = u"Wyświetla tabelę stóp procentowych"_s;
    const InterestKind kind = tables.front()->kind();
    if (kind != InterestKind::RW && kind != InterestKind::UM) // these are charged on capital
        hint += u" odsetek naliczanych za opóźnienie w zapłacie"_s;
    if (isUsersTable)
        hint += u"\n\nUwaga !!! W obliczeniach stosowana będzie tabela odsetkowa \"użytkownika\" "
                "!!!"_s;
    commands_[u"DispTabOds"_s]->setToolTip(hint);
}

void CalculatorWindow::refresh()
{
    const EntryTable *table = form_->tables().current();
    commands_.apply(
        tableCommandStates(result_.isCurrent(), table ? table->names().name : QString()));
    commands_.apply({{u"SBtnOffTabWpl"_s, {.isOn = !form_->paid().takesPart()}}});
    commands_.apply(commandStates());
    bar_->setResultIsCurrent(result_.isCurrent());

    const bool isThere = result_.state() != ResultState::None;
    const ResultLines lines = isThere ? resultLines() : ResultLines();
    form_->owed().setResultText(lines.owed);
    form_->paid().setResultText(form_->paid().takesPart() ? lines.paid : QString());
    Q_EMIT refreshed();
}

void CalculatorWindow::connectParts()
{
    connect(documentMenu_->TMINowy, &QAction::triggered, this, [this] {
        if (form_->owed().grid().IsEmpty())
            form_->goToField(u"NazDok");
    });
    connect(&form_->tables(), &EntryTables::currentChanged, this, &CalculatorWindow::refresh);
    connect(&form_->paid(), &EntryTable::takesPartChanged, this, &CalculatorWindow::refresh);
    connect(&result_, &ResultState::changed, this, [this] {
        if (!result_.isCurrent())
            KomLine_->Clear(); // where the result was told
        refresh();
    });
    connect(session_, &DocumentSession::stateChanged, this, &CalculatorWindow::refresh);
    connect(session_, &DocumentSession::documentShown, this, [this] {
        form_->paid().setTakesPart(true);
        documentShown();
    });
    connect(bar_, &CalculatorBar::SBtnObliczClick, this, &CalculatorWindow::SBtnObliczClick);
    connect(&tables_, &TPLOAG::tablesChanged, this, &CalculatorWindow::refreshRates);
}
