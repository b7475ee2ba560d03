// How the window of a table is made, and what it is opened for. Its commands are in
// table_editor_commands.cpp.
#include "rates/windows/table_editor.h"

#include "toolkit/availability.h"
#include "toolkit/input_filter.h"
#include "toolkit/status_line.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QMenuBar>
#include <QScreen>
#include <QShortcut>
#include <QTimer>
#include <QToolButton>
#include <QVBoxLayout>

using namespace Qt::StringLiterals;

namespace
{

constexpr QPoint corner{80, 100}; ///< of the screen, where the window opens
constexpr int leastWidth = 600;

QToolButton *makeButton(const QString &text, const QString &hint)
{
    auto *button = new QToolButton;
    button->setText(text);
    button->setToolTip(hint);
    return button;
}

QToolButton *makeButton(const QIcon &icon, const QString &hint)
{
    QToolButton *button = makeButton(QString(), hint);
    button->setIcon(icon);
    return button;
}

/// A strip between the status line and the grid.
QWidget *makeStrip(const QString &name, const QList<QWidget *> &controls)
{
    auto *strip = new QWidget;
    strip->setObjectName(name);
    auto *layout = new QHBoxLayout(strip);
    layout->setContentsMargins(Look::gap, Look::gap, Look::gap, Look::gap);
    for (QWidget *control : controls)
        layout->addWidget(control);
    return strip;
}

QLineEdit *makeBox(const QString &name)
{
    auto *box = new QLineEdit;
    box->setObjectName(name);
    return box;
}

} // namespace

TFTBS::TFTBS(TPLOAG &tables, _opis_TBS &table, const WindowServices &services, QWidget *owner)
    : QDialog(owner)
    , tables_(tables)
    , table_(table)
    , services_(services)
    , columns_(table.rows().fields())
    , grid_(columns_, services, this, 20)
    , status_(new _TKomLineGOX)
    , menus_(new QMenuBar)
{
    setWindowTitle(u"VELT - Tabela: "_s + table.title);
    makeTableMenu();
    makeEditMenu();
    makeSortMenu();
    editingMenus_ += menus_->addAction(u"Przeczytaj to"_s, this, &TFTBS::TmiInfClick);
    menus_->addAction(u"&Wyjście"_s, this, &TFTBS::close);

    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->setMenuBar(menus_);
    layout->addWidget(status_);
    layout->addWidget(makeHeading());
    layout->addWidget(makeSortKeyPanel());
    layout->addWidget(makeFindPanel());
    layout->addWidget(&grid_);

    grid_.setAccessibleName(table.title);
    grid_.OnReportError = [this](int code, const QString &text) { status_->ShowError(code, text); };
    grid_.OnCellCheck = [this](_TTabela &) { return verdictOn(grid_.CurCol(), grid_.CurRow()); };
    grid_.OnRowCheck = [this](_TTabela &) { return verdictOnRow(grid_.RowCursor()); };
    connect(&grid_, &QTableView::doubleClicked, this, [this] {
        if (mode_.isSelecting && !mode_.isEditing) // where it can mean nothing else
            AcGetSelDataExecute();
    });
    connect(qGuiApp, &QGuiApplication::commitDataRequest, this, &TFTBS::keepAtSessionEnd);
    tables.readChanged();
    fillGrid();
    OffEdit();
}

void TFTBS::makeTableMenu()
{
    QMenu *menu = menus_->addMenu(u"&Tabela"_s);
    editingMenus_ += menu->menuAction();
    menu->addAction(Look::icon(u"open"_s), u"Wczytaj z pliku dyskowego"_s, Qt::CTRL | Qt::Key_F1,
                    this, &TFTBS::TMIWczytajClick);
    menu->addAction(Look::icon(u"save"_s), u"Zapisz tabelę do  pliku dyskowego"_s,
                    Qt::CTRL | Qt::Key_F2, this, &TFTBS::TMIZapiszClick);
    addAction(menu->addAction(Look::icon(u"print"_s), u"Drukuj"_s, QKeySequence::Print, this,
                              &TFTBS::TMIPrintClick)); // by its key also without the menu
    menu->addAction(Look::icon(u"copy"_s), u"Zapisz do schowka"_s, this, &TFTBS::TMISchowekClick);
    menu->addAction(u"Zapisz w formacie CSV"_s, this, &TFTBS::TMICSVClick);
    sortKeyCommands_ += menu->addSeparator();
    sortKeyCommands_ += menu->addAction(Look::icon(u"sort"_s), u"Klucz sortowania tabeli"_s, this,
                                        &TFTBS::TMISetSortKeyClick);
    sortKeyCommands_.last()->setToolTip(
        u"Tworzenie/modyfikacja/usuwanie klucza sortowania tabeli"_s);
    menu->addSeparator();
    menu->addAction(u"Informacje o tabeli"_s, this, &TFTBS::TMIDispPathClick);
    menu->addAction(Look::icon(u"close"_s), u"Wyjście"_s, this, &TFTBS::close);
}

void TFTBS::makeEditMenu()
{
    QMenu *menu = menus_->addMenu(u"&Edycja"_s);
    editingMenus_ += menu->menuAction();
    menu->addAction(Look::icon(u"row-insert"_s), u"Wstaw nowy wiersz"_s, this,
                    &TFTBS::TMIAddRowClick);
    menu->addAction(Look::icon(u"row-delete"_s), u"Usuń wskazany wiersz"_s, this,
                    &TFTBS::TMIDelRowClick);
    menu->addAction(u"Usuń  wszystkie wiersze tabeli"_s, this, &TFTBS::TMIDelRowsClick);
    menu->addSeparator();
    // The double click that marks a row has no key in a grid where the user types.
    menu->addAction(Look::icon(u"accept"_s), u"Zaznacz wiersze tabeli"_s, Qt::CTRL | Qt::Key_M,
                    &grid_, &_TTabela::ZaznaczPlusSelect);
    const QList<QAction *> ofMarked = {
        menu->addAction(u"Usuń wiersze zaznaczone"_s, this, [this] { deleteRows(true); }),
        menu->addAction(u"Usuń wiersze niezaznaczone"_s, this, [this] { deleteRows(false); })};
    const auto showState = [this, ofMarked] {
        for (QAction *command : ofMarked)
            allow(*command, grid_.rows().MarkedCount() > 0, u"najpierw zaznacz wiersze"_s);
    };
    connect(&grid_.rows(), &GridModel::marksChanged, this, showState);
    showState();
}

void TFTBS::makeSortMenu()
{
    sortMenu_ = menus_->addMenu(u"Sortuj"_s);
    TMISortUp_ = sortMenu_->addAction({}, this, [this] { grid_.SortBy(sortKey_, true); });
    TMISortDown_ = sortMenu_->addAction({}, this, [this] { grid_.SortBy(sortKey_, false); });
}

QWidget *TFTBS::makeHeading()
{
    EditOpisTBS_ = makeBox(u"EditOpisTBS"_s);
    EditOpisTBS_->setPlaceholderText(u"Opis tabeli"_s);
    EditOpisTBS_->setAccessibleName(u"Opis tabeli"_s);
    connect(EditOpisTBS_, &QLineEdit::textEdited, this, [this] { grid_.TableModified = true; });
    PoleDesc subtitle;
    subtitle.ValueType = ValueType::S;
    subtitle.Width = 255;
    subtitle_ = new InputFilter(EditOpisTBS_);
    subtitle_->setField(subtitle);
    return PnlOpisTBS_ = makeStrip(u"PnlOpisTBS"_s, {EditOpisTBS_});
}

QWidget *TFTBS::makeSortKeyPanel()
{
    EditSortKey_ = makeBox(u"EditSortKey"_s);
    EditSortKey_->setAccessibleName(u"Klucz sortowania tabeli"_s);
    EditSortKey_->setPlaceholderText(u"Nazwy kolumn: "_s + columns_.GetNameList());
    QToolButton *change = makeButton(u"Zmień"_s, u"Sprawdź i wprowadź klucz sortowania tabeli"_s);
    QToolButton *remove = makeButton(u"Usuń"_s, u"Usuń klucz sortowania tabeli"_s);
    QToolButton *close =
        makeButton(Look::icon(u"close"_s), u"Zamknij (klucz sortowania bez zmiany)"_s);
    PnlSetSortKey_ = makeStrip(u"PnlSetSortKey"_s, {EditSortKey_, change, remove, close});

    connect(EditSortKey_, &QLineEdit::returnPressed, this, &TFTBS::SBtnChangeSortKeyClick);
    connect(change, &QToolButton::clicked, this, &TFTBS::SBtnChangeSortKeyClick);
    connect(remove, &QToolButton::clicked, this, &TFTBS::SBtnDelSortKeyClick);
    connect(close, &QToolButton::clicked, this, &TFTBS::SBtnCloseSortPnlClick);
    new QShortcut(QKeySequence(Qt::Key_Escape), PnlSetSortKey_, this, &TFTBS::SBtnCloseSortPnlClick,
                  Qt::WidgetWithChildrenShortcut);
    return PnlSetSortKey_;
}

QWidget *TFTBS::makeFindPanel()
{
    AcGetSelData_ = new QAction(Look::icon(u"accept"_s), u"Pobierz dane (F1)"_s, this);
    AcGetSelData_->setShortcut(Qt::Key_F1);
    connect(AcGetSelData_, &QAction::triggered, this, &TFTBS::AcGetSelDataExecute);
    addAction(AcGetSelData_);
    auto *get = new QToolButton;
    get->setDefaultAction(AcGetSelData_);
    get->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);

    LabSel_ = new QLabel;
    EditSel_ = makeBox(u"EditSel"_s);
    EditSel_->setToolTip(u"Wpisz pierwsze znaki  szukanej nazwy i naciśnik \"Enter\""_s);
    LabSel_->setBuddy(EditSel_);
    QToolButton *find = makeButton(Look::icon(u"search"_s), u"Szukaj w tabeli"_s);
    connect(EditSel_, &QLineEdit::returnPressed, this, &TFTBS::SBtnSelClick);
    connect(find, &QToolButton::clicked, this, &TFTBS::SBtnSelClick);
    return PnlSel_ = makeStrip(u"PnlSel"_s, {LabSel_, EditSel_, find, get});
}

/// As large as the table, as far as the screen allows.
void TFTBS::fitToScreen()
{
    resize(Look::onScreen(*this, sizeHint().expandedTo({leastWidth, 0})));
    move(Look::onScreen(*this, size(), screen()->availableGeometry().topLeft() + corner));
}

// --- What the window is opened for

void TFTBS::setMode(Mode mode)
{
    mode_ = mode;
    for (QAction *menu : editingMenus_)
        menu->setVisible(mode.isEditing);
    for (QAction *command : sortKeyCommands_)
        command->setVisible(!mode.isSelecting);
    sortMenu_->menuAction()->setVisible(false);
    PnlOpisTBS_->setVisible(!mode.isSelecting);
    PnlSetSortKey_->hide();
    PnlSel_->setVisible(mode.isSelecting);
    AcGetSelData_->setEnabled(mode.isSelecting);
    EditOpisTBS_->setReadOnly(!mode.isEditing);
    QPalette colours;
    colours.setColor(QPalette::Base, mode.isEditing ? Look::surface : Look::ground);
    EditOpisTBS_->setPalette(colours);
    grid_.EnableEdit(mode.isEditing);
    grid_.OnMark = mode.isEditing ? [](_TTabela &, bool) {} : decltype(grid_.OnMark)();
    if (!isVisible())
        fitToScreen();
    if (mode.isEditing && !grid_.TableModified) {
        beginNewRow();
        showKeptEdits();
    }
}

void TFTBS::OnSel(const QString &caption, QStringView keyColumn)
{
    LabSel_->setText(caption);
    keyColumn_ = columns_.FindField(keyColumn);
    setMode({.isSelecting = true});
    grid_.AboveControl = EditSel_;
    grid_.OnCellColour = [this](int, int row) {
        return row == grid_.CurRow() ? Look::idle : QColor();
    };
    grid_.OnRowEnter = [](_TTabela &grid) { grid.viewport()->update(); };
    EditSel_->setFocus();
}

void TFTBS::OnEditSel(const QString &caption, QStringView keyColumn)
{
    OnSel(caption, keyColumn);
    setMode({.isEditing = true, .isSelecting = true});
}

void TFTBS::changeEvent(QEvent *event)
{
    QDialog::changeEvent(event);
    const QWidget *active = QApplication::activeWindow();
    if (event->type() != QEvent::ActivationChange || isModal() || !active || active == this)
        return;
    // Later, and not under a question of its own: it is deleted then.
    QTimer::singleShot(0, this, [this] {
        if (QApplication::activeWindow() != this && !findChild<QDialog *>())
            close();
    });
}

/// Down goes from the find box into the table.
void TFTBS::keyPressEvent(QKeyEvent *event)
{
    if (event->key() == Qt::Key_Down && EditSel_->hasFocus())
        grid_.setFocus();
    else
        QDialog::keyPressEvent(event);
}

// --- For other windows

/// A table that is kept in a file alone has none before that is read.
static bool hasColumns(const _opis_TBS &table)
{
    return table.rows().fields().Count() > 0;
}

void ShowTable(TPLOAG &tables, _opis_TBS &table, const WindowServices &services, QWidget *owner)
{
    auto *window = new TFTBS(tables, table, services, owner);
    window->setAttribute(Qt::WA_DeleteOnClose);
    window->show();
}

bool EditTable(TPLOAG &tables, _opis_TBS &table, const WindowServices &services, QWidget *owner)
{
    if (!hasColumns(table))
        return false;
    TFTBS window(tables, table, services, owner);
    window.OnEdit();
    window.exec();
    return window.wasSaved();
}

bool SelectRow(TPLOAG &tables, _opis_TBS &table, const QString &caption, QStringView keyColumn,
               const WindowServices &services, QWidget *owner)
{
    if (!hasColumns(table))
        return false;
    TFTBS window(tables, table, services, owner);
    window.OnSel(caption, keyColumn);
    return window.exec() == QDialog::Accepted;
}

bool EditSelectRow(TPLOAG &tables, _opis_TBS &table, const QString &caption, QStringView keyColumn,
                   const WindowServices &services, QWidget *owner)
{
    if (!hasColumns(table))
        return false;
    TFTBS window(tables, table, services, owner);
    window.OnEditSel(caption, keyColumn);
    return window.exec() == QDialog::Accepted;
}
