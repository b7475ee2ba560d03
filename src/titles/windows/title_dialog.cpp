#include "titles/windows/title_dialog.h"

#include "core/identification_numbers.h"
#include "platform/data_path.h"
#include "titles/windows/title_header.h"
#include "toolkit/document_state.h"
#include "toolkit/index_definition.h"
#include "toolkit/look.h"
#include "toolkit/parameter_panel.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"

#include <QApplication>
#include <QLabel>
#include <QLineEdit>
#include <QScrollArea>

#include <algorithm>

using namespace Qt::StringLiterals;

TitleDialog::TitleDialog(Form form, TitleStatus &status, bool &isModified, TPLOAG &tables,
                         const WindowServices &services, QWidget *owner)
    : QDialog(owner)
    , services_(services)
    , tables_(tables)
    , commands_(this)
    , KomLine_(new _TKomLineGOX)
    , LabHint_(makeTitleLabel(u"LabHint"_s))
    , PanUPD_(new QScrollArea)
    , form_(std::move(form))
    , status_(status)
    , isModified_(isModified)
    , statusFlow_(services_, this, form_.titles, form_.caption)
    , templateOptions_(form_.templateOptions.size(), true)
{
    PanUPD_->setObjectName(u"PanUPD"_s);
    PanUPD_->setWidgetResizable(true);
    PanUPD_->setFocusPolicy(Qt::NoFocus);
    constexpr int leastForm = 220; // a title is read in its context, not field by field
    PanUPD_->setMinimumHeight(leastForm);
    LabHint_->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    LabHint_->setStyleSheet(u"color: %1;"_s.arg(Look::quietText.name()));
    makeCommands();
    loadOffices();
    typedSoon_.setSingleShot(true);
    typedSoon_.setInterval(500);
    connect(&typedSoon_, &QTimer::timeout, this, &TitleDialog::keepTyped);
}

TitleDialog::~TitleDialog() = default;

void TitleDialog::setDocument(const TitleDocument &document)
{
    document_ = document;
    if (!document.told.isEmpty())
        KomLine_->ShowWarnings(document.told);
}

QStringList TitleDialog::remarks() const
{
    return document_.remarks ? document_.remarks() : QStringList();
}

int TitleDialog::numberField() const
{
    return fields_->FindField(form_.numberField);
}

TitleDialog::Identity TitleDialog::identity() const
{
    return {fields_->GetTrimText(numberField()),
            fields_->GetDate(fields_->FindField(form_.dateField))};
}

QString TitleDialog::folder(QStringView name) const
{
    TPathVELT path = services_.dataPath;
    path.SetLevel3(name.toString());
    return path.GetFullPath();
}

QLabel *TitleDialog::label(const QString &name) const
{
    return findChild<QLabel *>(name);
}

void TitleDialog::makeCommands()
{
    const auto add = [this](const QString &name, const QString &text,
                            const CommandSet::Routine &routine, const QString &icon = {},
                            QKeySequence keys = {}, const QString &hint = {}) {
        commands_.add({.name = name, .text = text, .hint = hint, .icon = icon, .keys = keys},
                      routine);
    };
    using enum TitleStatus::Date;
    add(
        u"TMIZatwTW"_s, u"Zakończ edycję TW/Zatwierdź TW do wydruku"_s, [this] { approve(); },
        u"accept"_s, Qt::Key_F2);
    add(
        u"TMIDelZatwTW"_s, u"Powrót do edycji TW"_s,
        [this] {
            status_.ClearStatusDate(Approved);
            statusChanged();
        },
        u"edit"_s);
    const auto ask = [this](auto question) {
        return [this, question] {
            KomLine_->Clear();
            if (question(identity()))
                statusChanged();
        };
    };
    add(u"TMIPotwWys"_s, u"Potwierdź wyslanie do US"_s, ask([this](const Identity &title) {
            return statusFlow_.confirm(status_, Sent, title.date);
        }));
    add(u"TMIPotwPrzyj"_s, u"Potwierdź przyjęcie przez US"_s, ask([this](const Identity &title) {
            return statusFlow_.confirm(status_, ReceiptConfirmed, title.date);
        }));
    add(u"TMIDelPotw"_s, u"Wycofaj potwierdzenie"_s,
        ask([this](const Identity &title) { return statusFlow_.withdraw(status_, title.number); }));
    add(u"TMIUwagi"_s, u"Uwagi: ..."_s,
        ask([this](const Identity &title) { return statusFlow_.remark(status_, title.date); }));

    add(
        u"SBtnWstawNrETW"_s, form_.insertNumber, [this] { insertNumber(); }, {}, Qt::Key_F4,
        form_.insertNumberHint);
    add(
        u"TMIEWDUS"_s, u"Przeglądanie ewidencji US/ Pobieranie danych organu egzekucyjnego "_s,
        [this] { chooseOffice(); }, u"search"_s, Qt::Key_F5);
    add(
        u"SBtnEWDUS"_s, u"<--wykaz US"_s, [this] { chooseOffice(); }, {}, {},
        u"Przeglądanie i pobieranie danych adresowych urzędów  skarbowych."_s);
    add(
        u"TMIGetBitMaps"_s, form_.fetchFiles, [this] { fetchFiles(); }, u"save"_s, {},
        formServer().isConfigured() ? QString() : noServerHint());
    add(
        u"TMIGetWz"_s, form_.takeTemplate, [this] { getTemplate(); }, u"paste"_s, Qt::Key_F6);
    add(
        u"MenuItem4"_s, form_.keepTemplate, [this] { saveTemplate(); }, u"copy"_s,
        Qt::SHIFT | Qt::Key_F6);
    add(
        u"TNIExit"_s, u"Wyjscie"_s, [this] { leave(); }, u"close"_s, Qt::CTRL | Qt::Key_W);
}

void TitleDialog::refreshCommands()
{
    const TitleCommands may = titleCommands(status_);
    commands_.apply({{u"TMIZatwTW"_s, {.isEnabled = may.edit}},
                     {u"TMIDelZatwTW"_s, {.isEnabled = may.returnToEditing}},
                     {u"TMIPotwWys"_s, {.isEnabled = may.confirmSending}},
                     {u"TMIPotwPrzyj"_s, {.isEnabled = may.confirmReceipt}},
                     {u"TMIDelPotw"_s, {.isEnabled = may.withdraw}},
                     {u"TMIUwagi"_s, {.isEnabled = may.withdraw, .text = remarkCaption(status_)}},
                     {u"SBtnWstawNrETW"_s, {.isEnabled = may.edit}},
                     {u"TMIEWDUS"_s, {.isEnabled = taxOffices_ != nullptr}},
                     {u"SBtnEWDUS"_s, {.isEnabled = taxOffices_ && may.edit}},
                     {u"TMIGetBitMaps"_s, {.isEnabled = formServer().isConfigured()}},
                     {u"TMIGetWz"_s, {.isEnabled = may.edit}}});
}

// --- What is typed

/// Not anew with every letter: whoever types without a pause would have no copy.
void TitleDialog::keepSoon()
{
    if (!typedSoon_.isActive())
        typedSoon_.start();
}

_TRPar *TitleDialog::newPanel(_TSetP &fields)
{
    fields_ = &fields;
    auto *panel = new _TRPar(withDictionaries(fields, services_), services_.calendar);
    panel->setContentsMargins(Look::margin, Look::margin, Look::margin, Look::margin);
    panel->HintLabel = LabHint_;
    panel->OnStatusError = [this](int code, const QString &text) {
        KomLine_->ShowError(code, text);
    };
    panel->OnFieldEnter = [this](_TRPar &entered) {
        PanUPD_->ensureWidgetVisible(entered.input(entered.CurrentField()), 0, 60);
        refreshHeader();
    };
    for (const QLineEdit *box : panel->findChildren<QLineEdit *>())
        connect(box, &QLineEdit::textChanged, this, &TitleDialog::keepSoon);
    return panel;
}

_TTabela *TitleDialog::newGrid(_TSetP &fields, int visibleRows, QWidget *parent)
{
    auto *grid = new _TTabela(withDictionaries(fields, services_), services_, parent, visibleRows);
    grid->HintLabel = LabHint_;
    grid->OnReportError = [this](int code, const QString &text) {
        KomLine_->ShowError(code, text);
    };
    connect(&grid->rows(), &GridModel::dataChanged, this, &TitleDialog::keepSoon);
    connect(&grid->rows(), &GridModel::rowsRemoved, this, &TitleDialog::keepSoon);
    connect(&grid->rows(), &GridModel::rowsMoved, this, &TitleDialog::keepSoon);
    grids_.emplace_back(grid);
    return grid;
}

/// Those that are there: some go with the panel.
std::vector<_TTabela *> TitleDialog::grids() const
{
    std::vector<_TTabela *> present(grids_.begin(), grids_.end());
    std::erase(present, nullptr);
    return present;
}

bool TitleDialog::hasInput() const
{
    return panel_->Modified() || std::ranges::any_of(grids(), &_TTabela::TableModified);
}

/// Also while a cell is being typed.
static bool holdsKeyboard(const QWidget &widget)
{
    const QWidget *focus = widget.window()->focusWidget();
    return focus == &widget || widget.isAncestorOf(focus);
}

/// A text that is no value would be lost.
bool TitleDialog::isReadable()
{
    for (_TTabela *grid : grids())
        if (holdsKeyboard(*grid) && !grid->AcceptCell()) {
            PanUPD_->ensureWidgetVisible(grid); // that of the partners scrolls with the panel
            return false;
        }
    return panel_->ReadableToRecord() && std::ranges::all_of(grids(), &_TTabela::AllCellsReadable);
}

void TitleDialog::keepTyped()
{
    if (!hasInput())
        return;
    const QWidget *question = QApplication::activeModalWidget();
    if (question && question != this) {
        typedSoon_.start(); // it may be about what is typed
        return;
    }
    panel_->ControlsToRecord();
    std::function<void()> undo = store();
    if (!undo_)
        undo_ = std::move(undo);
    if (document_.changed)
        document_.changed();
}

void TitleDialog::checkPesel(const QString &number)
{
    if (!number.isEmpty() && BirthDateOfPesel(number) == 0)
        KomLine_->ShowWarning(u"Błędny numer PESEL: "_s + number);
}

bool TitleDialog::takeOver()
{
    if (!isReadable())
        return false;
    const bool isTyped = hasInput();
    store();
    undo_ = {};
    panel_->ClearModified();
    for (_TTabela *grid : grids())
        grid->ClearModified();
    if (isTyped)
        noteChange();
    refreshHeader();
    return true;
}

void TitleDialog::noteChange()
{
    isModified_ = true;
    if (document_.changed)
        document_.changed();
}

void TitleDialog::leave()
{
    if (takeOver())
        accept();
}

void TitleDialog::reject()
{
    _stan_Zestawu_Danych state(services_.prompter, u" Rejestr tytułów wykonawczych."_s);
    state.NewDok(identity().number);
    state.modified = hasInput();
    if (!state.AskUnsaved(_stan_Zestawu_Danych::EndEditing))
        return;
    if (undo_)
        undo_();
    QDialog::reject();
}

// --- Its way

void TitleDialog::approve()
{
    KomLine_->Clear();
    // What is typed is approved, so it belongs to the title first.
    if (isComplete() && takeOver() && statusFlow_.approve(status_, missing(), remarks()))
        statusChanged();
}

void TitleDialog::statusChanged()
{
    noteChange();
    refresh();
    KomLine_->ShowInfo(u"    Zmieniono status dokumentu !"_s);
}
