// How the index browser is made and moves through its rows. Searching, marking and taking are in
// index_browser_commands.cpp.
#include "recordfiles/windows/index_browser.h"

#include "core/polish_letters.h"
#include "core/text_tools.h"
#include "recordfiles/windows/browser_model.h"
#include "toolkit/look.h"
#include "toolkit/parameter_dialog.h"
#include "toolkit/status_line.h"

#include <QActionGroup>
#include <QButtonGroup>
#include <QClipboard>
#include <QComboBox>
#include <QGridLayout>
#include <QGroupBox>
#include <QGuiApplication>
#include <QHeaderView>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QMenu>
#include <QPushButton>
#include <QRadioButton>
#include <QTableView>
#include <QToolBar>
#include <QToolButton>

using namespace Qt::StringLiterals;

// Lays the browser out and keeps rows_, the table model over them, the mask and the set of marks
// in step. Opening it, or choosing another order or mask, ends in loadAgain, which reads the rows
// of the chosen index that fit the mask and then finds the former entry by its record position,
// because row numbers don't outlive a load. Marks are record positions as well, so a change of
// order alone doesn't lose them. Keys pressed in the table and in the two search boxes go through
// eventFilter first, which hands them on to searching, marking, taking or moving.
static QComboBox *makeBox(const QString &name)
{
    auto *box = new QComboBox;
    box->setObjectName(name);
    box->setEditable(true);
    box->setInsertPolicy(QComboBox::NoInsert);
    box->setMinimumContentsLength(20);
    return box;
}

TFDic::TFDic(const std::shared_ptr<RecordFile> &file, const WindowServices &services,
             LinkedKey linkedKey, QWidget *owner)
    : QDialog(owner)
    , services_(services)
    , linkedKey_(std::move(linkedKey))
    , rows_(TableDesc(file))
    , model_(new Model(rows_, marked_, this))
    , TabDic(new QTableView)
    , Mess(new _TKomLineGOX)
    , PanZazn(new QLabel)
    , commands_(new QToolBar)
    , PPM_Opcje(new QMenu(this))
    , PMUserGet(new QMenu(this))
    , ListBoxR(new QListWidget)
    , order_(new QComboBox)
    , CBKlucz(makeBox(u"CBKlucz"_s))
    , Klucz2(makeBox(u"Klucz2"_s))
    , Nasluch(new QPushButton(u"Anuluj"_s))
{
    // The order of the calls below matters: makeTable connects showData, which reads SpeedBtnR
    // from makeCommands, and takes its least width from PanelPobierz, which makeTakePanel creates.
    setWindowTitle(u"VELT  Skorowidz: "_s + file->description.title);
    makeCommands();
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->addWidget(Mess);
    layout->addWidget(commands_);
    layout->addWidget(makeSearchPanel());
    layout->addWidget(makeTakePanel());
    layout->addWidget(makeTable(), 1);
}

TFDic::~TFDic() = default;

void TFDic::makeCommands()
{
    commands_->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
    // Gives the action back, so that the caller can add a tool tip, a check mark or a menu to it.
    const auto add = [this](const QString &icon, const QString &text, const QKeySequence &keys,
                            auto click) {
        QAction *action = commands_->addAction(Look::icon(icon), text, this, click);
        action->setShortcut(keys);
        return action;
    };
    AcPobierz = add(u"accept"_s, u"Pobierz"_s, Qt::Key_F1, &TFDic::PobierzClick);
    commands_->addSeparator();
    add(u"mark"_s, u"Zaznacz"_s, {}, &TFDic::Zaznacz)->setToolTip(u"Zaznacz (`)"_s);
    add(u"unmark"_s, u"Zgaś"_s, {}, &TFDic::Zgas_zaznaczone);
    commands_->addSeparator();
    SpeedBtnR = add(u"text"_s, u"Dane"_s, {}, &TFDic::showData);
    SpeedBtnR->setCheckable(true);
    const auto addMenu = [&](const QString &icon, const QString &text, QMenu *menu) {
        // The action does nothing when triggered; the menu comes from the tool button that the
        // toolbar makes for it, which opens it at once with InstantPopup.
        QAction *action = add(icon, text, {}, [] {});
        action->setMenu(menu);
        static_cast<QToolButton *>(commands_->widgetForAction(action))
            ->setPopupMode(QToolButton::InstantPopup);
        return action;
    };
    TBtnUserGet = addMenu(u"edit"_s, u"......"_s, PMUserGet);
    TBtnUserGet->setIconText(u"......"_s); // by itself it would lose its dots
    TBtnUserGet->setToolTip(u"Inne polecenia dla wskazanej pozycji"_s);
    // Hidden until AddUserCommand puts something in its menu.
    TBtnUserGet->setVisible(false);
    addMenu(u"options"_s, u"Opcje"_s, PPM_Opcje);
    // Hiding keeps the object with its rows and marks, so the next Open can go on from the same
    // entry.
    add(u"close"_s, u"Wyjście"_s, {}, &QWidget::hide);

    // The actions belong to the table, whose context menu is made of its actions, but their
    // shortcuts work wherever the focus is in the window.
    const auto addKey = [this](const QString &text, const QKeySequence &keys, auto go) {
        auto *action = new QAction(text, this);
        action->setShortcut(keys);
        connect(action, &QAction::triggered, this, go);
        TabDic->addAction(action);
    };
    TabDic->setContextMenuPolicy(Qt::ActionsContextMenu); // tells the keys
    // A step as long as the table surely passes its beginning: from row 10 of 50 it asks for row
    // -40, and goBy stops at row 0 and says so.
    addKey(u"Początek"_s, Qt::CTRL | Qt::Key_B, [this] { goBy(-rows_.count()); });
    addKey(u"Koniec"_s, Qt::CTRL | Qt::Key_E, [this] { goBy(rows_.count()); });
    addKey(u"Poprzedni"_s, Qt::CTRL | Qt::Key_P, [this] { goBy(-1); });
    addKey(u"Następny"_s, Qt::CTRL | Qt::Key_N, [this] { goBy(1); });
    addKey(u"Klucz"_s, Qt::ALT | Qt::Key_Plus, [this] { CBKlucz->setFocus(); });
    addKey(u"Wzorzec"_s, Qt::ALT | Qt::Key_F8, [this] { Klucz2->setFocus(); });
}

QWidget *TFDic::makeSearchPanel()
{
    auto *panel = new QWidget;
    auto *grid = new QGridLayout(panel);
    grid->setContentsMargins(Look::gap, Look::gap, Look::gap, Look::gap);
    order_->setObjectName(u"LabelKlucz"_s);
    order_->setToolTip(u"Kolejność pozycji i klucz wyszukiwania"_s);
    order_->setAccessibleName(order_->toolTip());
    CBKlucz->setAccessibleName(u"Klucz"_s);
    // One item for each index, in the order of the definition; index() relies on that when it
    // turns the place in the box into an index number.
    for (size_t i = 0; i < rows_.definition().indexes.size(); ++i)
        order_->addItem(u"Klucz: "_s + rows_.definition().indexNames(i));
    // The signal comes when the user chooses, not when the code sets the box. The mask has to be
    // emptied before the menu is made, since the menu checks the item that equals mask_.
    connect(order_, &QComboBox::activated, this, [this] {
        mask_.clear(); // it is one of other fields
        makeMaskMenu({});
        loadAgain();
    });

    auto *byKey = new QPushButton(u"&K   "_s);
    byKey->setToolTip(u"Szukaj wg klucza"_s);
    connect(byKey, &QPushButton::clicked, this, &TFDic::KeySearch);
    auto *byText = new QPushButton(u"&T "_s);
    byText->setToolTip(u"Szukaj tekstu we wszystkich polach"_s);
    connect(byText, &QPushButton::clicked, this, &TFDic::TextSearch);
    auto *label = new QLabel(u"Wzorzec txt:"_s);
    label->setBuddy(Klucz2);
    // In a dialog push buttons are auto-default, and Enter would press one of them. Here Enter
    // belongs to eventFilter, which decides by the widget that has the focus.
    for (QPushButton *button : {byKey, byText, Nasluch}) {
        button->setAutoDefault(false);
        button->setAccessibleName(button->toolTip());
    }
    Nasluch->setToolTip(u"Przerwij"_s);
    // It comes into sight during a search that takes long enough, see search().
    Nasluch->hide();

    grid->addWidget(order_, 0, 0);
    grid->addWidget(CBKlucz, 0, 1);
    grid->addWidget(byKey, 0, 2);
    grid->addWidget(label, 1, 0, Qt::AlignRight);
    grid->addWidget(Klucz2, 1, 1);
    grid->addWidget(byText, 1, 2);
    grid->addWidget(Nasluch, 1, 3);
    grid->addWidget(PanZazn, 0, 3, Qt::AlignRight);
    grid->setColumnStretch(1, 1);
    // For Enter and the mark key; eventFilter tells the two boxes apart by their pointers.
    CBKlucz->installEventFilter(this);
    Klucz2->installEventFilter(this);
    return panel;
}

/// Asks which of the marked entries are taken.
QWidget *TFDic::makeTakePanel()
{
    PanelPobierz = new QGroupBox(u" Pobierz "_s);
    RGPobierz = new QButtonGroup(this);
    auto *row = new QHBoxLayout(PanelPobierz);
    // The buttons get the ids 1, 2 and 3, which are Marked, FirstToLast and FirstToEnd, so the
    // texts must stay in the order of the enumeration. The id is cast straight to a Variant when
    // the choice is carried out.
    int variant = Marked;
    for (const QString &text : {u"Zaznaczone"_s, u"Od pierwszego do ostaniego zazn."_s,
                                u"Od pierwszego zazn. do końca"_s}) {
        auto *choice = new QRadioButton(text);
        RGPobierz->addButton(choice, variant++);
        row->addWidget(choice);
    }
    auto *take = new QPushButton(u"Wykonaj"_s);
    connect(take, &QPushButton::clicked, this,
            [this] { TakeSelected(Variant(RGPobierz->checkedId())); });
    auto *cancel = new QPushButton(u"Anuluj"_s);
    connect(cancel, &QPushButton::clicked, PanelPobierz, &QWidget::hide);
    row->addStretch(1);
    row->addWidget(take);
    row->addWidget(cancel);
    PanelPobierz->hide();
    return PanelPobierz;
}

QWidget *TFDic::makeTable()
{
    TabDic->setObjectName(u"TabDic"_s);
    TabDic->setAccessibleName(rows_.definition().title);
    TabDic->setModel(model_);
    // Zaznacz works on selectedRows(), which gives a row only when all of it is selected.
    TabDic->setSelectionBehavior(QAbstractItemView::SelectRows);
    // Tab leaves the table for the next widget instead of going from cell to cell.
    TabDic->setTabKeyNavigation(false);
    TabDic->setWordWrap(false);
    TabDic->verticalHeader()->hide();
    TabDic->verticalHeader()->setDefaultSectionSize(fontMetrics().height() + Look::gap / 2);
    TabDic->horizontalHeader()->setHighlightSections(false);
    // Adds up the columns for the first size of the window, before the column of the longest text
    // is set to stretch.
    int width = 0;
    for (int column = 0; column < model_->columnCount({}); ++column) {
        TabDic->setColumnWidth(column, model_->width(column, fontMetrics()));
        width += TabDic->columnWidth(column);
    }
    TabDic->horizontalHeader()->setSectionResizeMode(model_->longestText(), QHeaderView::Stretch);
    TabDic->installEventFilter(this);
    connect(TabDic, &QTableView::doubleClicked, this, &TFDic::Zaznacz);
    // A click in this column opens or closes a group; clicks in the others just select.
    connect(TabDic, &QTableView::clicked, this, [this](const QModelIndex &cell) {
        if (cell.column() == Model::firstText)
            toggle(cell.row());
    });
    // The selection model comes with setModel, so this has to follow it. Through this signal the
    // list beside the table follows the current row.
    connect(TabDic->selectionModel(), &QItemSelectionModel::currentRowChanged, this,
            &TFDic::showData);

    ListBoxR->setAccessibleName(u"Dane wskazanej pozycji"_s);
    ListBoxR->setFont(Look::fixedFont());
    ListBoxR->setContextMenuPolicy(Qt::ActionsContextMenu);
    // Copies what stands behind the first colon of the line, as showData writes it: "   naz  :
    // a:b" gives "a:b", with the later colon kept.
    ListBoxR->addAction(u"Kopiuj do schowka"_s, this, [this] {
        if (const QListWidgetItem *line = ListBoxR->currentItem())
            QGuiApplication::clipboard()->setText(line->text().section(u':', 1).trimmed());
    });
    ListBoxR->hide();

    auto *both = new QWidget;
    auto *row = new QHBoxLayout(both);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(0);
    row->addWidget(TabDic, 3);
    row->addWidget(ListBoxR, 2);
    constexpr int mostWidth = 900;
    // The 40 is added to the columns, so columns of 500 ask for 540 and columns of 1000 are cut to
    // 900. The lower bound is what the take panel needs, and std::clamp requires that it isn't
    // above the upper one.
    resize(std::clamp(width + 40, PanelPobierz->sizeHint().width(), mostWidth), 480);
    return both;
}

// --- Rows

int TFDic::index() const
{
    // Indexes are numbered from 1, the items of the box from 0.
    return order_->currentIndex() + 1;
}

/// A text for each field of the index: what is fixed in it or chosen elsewhere isn't typed. The
/// last field takes all words that are left, as names have several.
QStringList TFDic::segmentTexts(int index, QStringList words) const
{
    // Turns the number, which begins with 1, into a place in the vector; 0 would be out of range.
    const KeySegments &segments = rows_.definition().indexes[size_t(index - 1)];
    // Counts down the typed fields, to know the last one. With a linked field and two typed ones,
    // the words "kowal jan maria" give the linked key, then "kowal" while one field is left, then
    // "jan maria". Missing words give empty texts, so the list has one text for each field in any
    // case.
    auto left = std::ranges::count(segments, KeySegment::Typed, &KeySegment::kind);
    QStringList texts;
    for (const KeySegment &segment : segments) {
        if (segment.kind == KeySegment::Fixed)
            texts += segment.text;
        else if (segment.kind == KeySegment::Linked)
            texts += linkedKey_(segment.text);
        else if (--left == 0)
            texts += words.join(u' ');
        else
            texts += words.isEmpty() ? QString() : words.takeFirst();
    }
    return texts;
}

void TFDic::load()
{
    // The rows change inside the model's reload, so that the table is not left with a view of the
    // old ones. The words of the mask go through segmentTexts just as a typed key does.
    model_->reload([this] { rows_.load(index(), segmentTexts(index(), tokens(mask_))); });
    // What isn't shown any more cannot be taken either.
    std::set<qint64> marked;
    // Keeps the marks whose records are among the new rows: of marks 3, 7 and 9, a mask that
    // leaves out 7 keeps 3 and 9. Clearing the mask later doesn't bring 7 back.
    std::ranges::copy_if(rows_.records(), std::inserter(marked, marked.end()),
                         [this](qint64 position) { return marked_.contains(position); });
    marked_ = std::move(marked);
    countMarked();
}

/// Stays on the entry where it still is.
void TFDic::loadAgain()
{
    // Taken before the load, because afterwards the row number may belong to another record.
    // Without a current row it is 0, which stands for no record.
    const qint64 position = currentRow() < 0 ? 0 : rows_.position(currentRow());
    load();
    showPosition(position);
}

void TFDic::setMask(const QString &mask)
{
    // A negative answer means that no key can be made of the words. It is asked before mask_
    // changes, so a wrong mask leaves the rows and the mask as they were; a mask that simply finds
    // no entry is accepted.
    if (rows_.findKey(index(), segmentTexts(index(), tokens(mask))) < 0) {
        Mess->ShowError(0, u"Błędna postać klucza"_s);
        return;
    }
    // In capitals, as Open keeps its masks, so that the menu can compare them directly.
    mask_ = UpperCaseLong(mask.trimmed());
    loadAgain();
}

// Checks the item whose mask equals mask_, so mask_ has to be set before this is called. The first
// item has an empty mask, which means the whole dictionary.
void TFDic::makeMaskMenu(const QStringList &masks)
{
    PPM_Opcje->clear();
    auto *choices = new QActionGroup(PPM_Opcje);
    const auto add = [&](const QString &text, const QString &mask) {
        // Each item holds its own copy of the mask, as the list it came from is gone by the time
        // it is chosen.
        QAction *choice = PPM_Opcje->addAction(text, this, [this, mask] { setMask(mask); });
        choice->setCheckable(true);
        choice->setChecked(mask == mask_);
        choices->addAction(choice);
    };
    add(u"Przeglądaj cały skorowidz"_s, {});
    // A single & in a menu text would become a mnemonic, so it is doubled for display: "A&B" is
    // written "A&&B". The mask that is set keeps its one &.
    for (const QString &mask : masks)
        add(u"Przeglądaj skorowidz wg maski: \"%1\""_s.arg(QString(mask).replace(u'&', u"&&"_s)),
            mask);
    PPM_Opcje->addSeparator();
    PPM_Opcje->addAction(u"Wprowadź maskę przeglądania skorowidza"_s, this, &TFDic::enterMask);
}

void TFDic::enterMask()
{
    _TSetP set;
    set.AddField(u"maska"_s, u"Maska klucza"_s, ValueType::S, 80, 0, 30);
    set.SetText(1, mask_);
    TFRPAR1 dialog(set, 400, u"Maska przeglądania skorowidza"_s, services_, this);
    // Cuts the word in front of the index's fields, up to the first space: "Klucz: naz im" leaves
    // "naz im".
    dialog.SetHeader(u"Początki kolejnych pól klucza:  "_s +
                     order_->currentText().section(u' ', 1));
    if (!dialog.exec())
        return;
    setMask(set.GetTrimText(1));
    // Built from mask_ and not from the typed text: when setMask has refused it, the menu shows
    // the mask that still holds.
    makeMaskMenu(mask_.isEmpty() ? QStringList() : QStringList(mask_));
}

// Gives -1 without a current row, which the callers test for or count on.
int TFDic::currentRow() const
{
    return TabDic->currentIndex().isValid() ? TabDic->currentIndex().row() : -1;
}

void TFDic::showRow(int row)
{
    // Rows out of range are passed over, so callers needn't ask first whether the table is empty.
    if (row < 0 || row >= rows_.count())
        return;
    const QModelIndex cell = model_->index(row, 0);
    // QTableView::selectRow would add the row to the others while Ctrl is held.
    TabDic->selectionModel()->setCurrentIndex(cell, QItemSelectionModel::ClearAndSelect |
                                                        QItemSelectionModel::Rows);
    TabDic->scrollTo(cell, QAbstractItemView::PositionAtCenter);
}

/// The first row when the record isn't among them. Its group is opened when it stands within.
void TFDic::showPosition(qint64 position)
{
    // For a record within a closed group this is the row of the group, whose own position is
    // another one. Opening the group moves the rows behind it, so the row is asked for again
    // below. If record 42 stands in a closed group at row 5 whose position is 40, row 5 is opened
    // and 42 is then found further down.
    const int row = rows_.rowOf(position);
    if (row >= 0 && rows_.branch(row) == BrowserRows::Branch::Closed &&
        rows_.position(row) != position)
        toggle(row);
    showRow(std::max(0, rows_.rowOf(position)));
}

void TFDic::toggle(int row)
{
    // The parts of a group stand below its row, so the row keeps its number through the reload and
    // can be made current again.
    model_->reload([&] { rows_.toggle(row); });
    showRow(row);
}

/// As in any tree: Right opens a group, Left closes it, also from within.
bool TFDic::openOrClose(int key)
{
    // Left goes up from a part to the head of its group: with an open group at row 4 and its parts
    // at 5 and 6, Left on row 6 closes row 4, which becomes current.
    int row = currentRow();
    while (key == Qt::Key_Left && row >= 0 && rows_.branch(row) == BrowserRows::Branch::Part)
        --row;
    const BrowserRows::Branch wanted =
        key == Qt::Key_Right ? BrowserRows::Branch::Closed : BrowserRows::Branch::Open;
    if (row >= 0 && rows_.branch(row) == wanted)
        toggle(row);
    // In a dictionary with groups the key is used up even when nothing was opened or closed.
    // Without groups false lets the table handle it as usual.
    return !rows_.definition().groups.empty();
}

void TFDic::goBy(int rows)
{
    // The unclamped row decides about the message. Without a current row it counts from -1, so a
    // step of 1 reaches row 0. In an empty table the clamp gives 0, which showRow passes over.
    const int wanted = currentRow() + rows;
    Mess->Clear();
    showRow(std::clamp(wanted, 0, std::max(0, rows_.count() - 1)));
    if (wanted < 0)
        Mess->ShowInfo(u"  Początek skorowidza"_s);
    else if (wanted >= rows_.count())
        Mess->ShowInfo(u"  Koniec skorowidza"_s);
}

// --- The window

void TFDic::Open(const QString &key, bool offersMarked, const QStringList &masks)
{
    offersMarked_ = offersMarked;
    PanelPobierz->hide();
    Mess->Clear();
    QStringList offered;
    for (const QString &mask : masks)
        offered += UpperCaseLong(mask.trimmed());
    // Empty when no masks are given, so the whole dictionary is shown. It must stand before the
    // menu and the load, which both read it.
    mask_ = offered.value(0);
    makeMaskMenu(offered);
    loadAgain();
    // Without a key the browser stays on the entry it had, if that is still among the rows.
    if (!key.trimmed().isEmpty()) {
        CBKlucz->setEditText(key.trimmed());
        // What is typed in a field is the beginning of the dictionary's key, whatever the order.
        const qint64 found = rows_.findKey(1, segmentTexts(1, {key.trimmed()}));
        // Neither a key that can't be formed nor one that finds nothing moves the table. A found
        // entry that the mask leaves out leads to the first row.
        if (found > 0)
            showPosition(found);
    }
    // At least as wide as the toolbar wants to be, so that its commands aren't folded away.
    resize(Look::onScreen(*this, {std::max(width(), commands_->sizeHint().width()), height()}));
    show();
    raise();
    activateWindow();
    // From here the arrows, Enter and the mark key work on the rows at once.
    TabDic->setFocus();
}

void TFDic::changeEvent(QEvent *event)
{
    // ActivationChange comes both when the window becomes active and when it stops being so;
    // isActiveWindow picks the first. Rows that are up to date are left alone.
    QDialog::changeEvent(event);
    // Others may have changed the dictionary meanwhile.
    if (event->type() == QEvent::ActivationChange && isActiveWindow() && rows_.isOutdated())
        loadAgain();
}

void TFDic::keyPressEvent(QKeyEvent *event)
{
    // For the widgets that eventFilter doesn't watch. In the watched ones the key is used up
    // there, so nothing is marked and unmarked by the same press.
    if (event->key() == Qt::Key_QuoteLeft)
        Zaznacz();
    else
        QDialog::keyPressEvent(event);
}

bool TFDic::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() != QEvent::KeyPress)
        return QDialog::eventFilter(watched, event);
    const auto &key = *static_cast<QKeyEvent *>(event);
    const bool isEnter = key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter;
    // This applies in the search boxes too, where the character therefore can't be typed.
    if (key.key() == Qt::Key_QuoteLeft) {
        Zaznacz();
        return true;
    }
    if (isEnter) {
        if (watched == CBKlucz)
            KeySearch();
        else if (watched == Klucz2)
            TextSearch();
        else
            PobierzClick();
        // Used up, or the dialog would get Enter as well.
        return true;
    }
    // In the search boxes Left and Right still move the cursor.
    if (watched == TabDic && (key.key() == Qt::Key_Right || key.key() == Qt::Key_Left))
        return openOrClose(key.key());
    // At an end the table itself would do nothing.
    const bool isAtEnd = (key.key() == Qt::Key_Up && currentRow() <= 0) ||
                         (key.key() == Qt::Key_Down && currentRow() == rows_.count() - 1);
    // goBy tells that the end is reached. In an empty table the current row and count() - 1 are
    // both -1, so Down comes here as well.
    if (watched == TabDic && isAtEnd) {
        goBy(key.key() == Qt::Key_Up ? -1 : 1);
        return true;
    }
    return QDialog::eventFilter(watched, event);
}
