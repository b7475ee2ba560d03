#include "folders/windows/index_window.h"

#include "core/calendar.h"
#include "folders/folder_reader.h"
#include "folders/windows/document_table.h"
#include "help/windows/help_window.h"
#include "print/windows/grid_printing.h"
#include "toolkit/announcement.h"
#include "toolkit/input_filter.h"
#include "toolkit/look.h"
#include "toolkit/prompter.h"
#include "toolkit/status_line.h"
#include "toolkit/typed_date.h"

#include <QComboBox>
#include <QCoreApplication>
#include <QDir>
#include <QHBoxLayout>
#include <QHeaderView>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QScrollBar>
#include <QTableView>

#include <algorithm>

using namespace Qt::StringLiterals;

TFYRT_DIC::TFYRT_DIC(IndexedCalculator calculator, const WindowServices &services, QWidget *owner)
    : QWidget(owner, Qt::Window)
    , calculator_(std::move(calculator))
    , services_(services)
    , today_(TodayText(services.calendar))
    , folders_(new QComboBox)
    , search_(new QLineEdit)
    , date_(new QLineEdit(today_))
    , table_(new QTableView)
    , count_(new QLabel)
    , status_(new _TKomLineGOX)
    , model_(new DocumentTable(this))
    , reader_(new FolderReader(calculator_.extension, calculator_.describe, this))
{
    setObjectName(u"TFYRT_DIC"_s);
    setWindowTitle(u"VELT-YRT  "_s + calculator_.title);
    table_->setObjectName(u"documents"_s);
    table_->setAccessibleName(u"Dokumenty"_s);
    table_->setModel(model_);
    table_->setTabKeyNavigation(false);
    table_->setSelectionBehavior(QAbstractItemView::SelectRows);
    table_->setSelectionMode(QAbstractItemView::SingleSelection);
    table_->setAlternatingRowColors(true);
    table_->setShowGrid(false);
    table_->setWordWrap(false);
    table_->setSortingEnabled(true);
    table_->sortByColumn(DocumentTable::Name, Qt::AscendingOrder);
    table_->verticalHeader()->setDefaultSectionSize(fontMetrics().height() + 8);
    QHeaderView *titles = table_->horizontalHeader();
    const int character = fontMetrics().averageCharWidth();
    const int widths[DocumentTable::ColumnCount] = {20, 10, 10, 0, 22, 14, 18};
    for (int column = 0; column < DocumentTable::ColumnCount; ++column)
        titles->resizeSection(column, widths[column] * character);
    titles->setSectionResizeMode(DocumentTable::Heading, QHeaderView::Stretch);
    table_->setContextMenuPolicy(Qt::ActionsContextMenu);
    table_->addAction(u"Drukuj wykaz"_s, QKeySequence::Print, this, &TFYRT_DIC::print);
    table_->installEventFilter(this);
    search_->installEventFilter(this);

    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(Look::margin, Look::margin, Look::margin, Look::margin);
    layout->setSpacing(Look::gap);
    layout->addLayout(makeTools());
    layout->addWidget(table_);
    layout->addLayout(makeButtons());
    layout->addWidget(status_);
    Look::openOverOwner(*this, {1240, 620});

    connect(reader_, &FolderReader::changed, this, &TFYRT_DIC::showDocuments);
    connect(search_, &QLineEdit::textChanged, this, [this](const QString &text) {
        model_->search(text);
        table_->selectRow(model_->rowNamed(text.trimmed()));
        showCount();
        announce(*count_);
    });
    connect(table_->selectionModel(), &QItemSelectionModel::currentRowChanged, this,
            &TFYRT_DIC::tellProblem);
    // A click below the last document chooses no other.
    connect(table_->selectionModel(), &QItemSelectionModel::selectionChanged, this, [this] {
        if (!table_->selectionModel()->hasSelection() && table_->currentIndex().isValid())
            table_->selectRow(table_->currentIndex().row());
    });
    connect(table_, &QTableView::doubleClicked, this, [this] { open(false); });
    connect(table_->horizontalHeader(), &QHeaderView::sortIndicatorChanged, this,
            [this] { table_->scrollTo(table_->currentIndex()); }); // Enter opens it
}

QLayout *TFYRT_DIC::makeTools()
{
    folders_->setObjectName(u"folders"_s);
    folders_->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    folders_->setMinimumContentsLength(20);
    connect(folders_, &QComboBox::activated, this, [this](int line) {
        if (line == folders_->count() - 1)
            chooseFolder();
        else
            useFolder(folders_->itemData(line).toString());
        search_->setFocus();
    });
    search_->setObjectName(u"search"_s);
    search_->setPlaceholderText(u"Szukaj: plik, opis, dłużnik, miejscowość"_s);
    search_->setClearButtonEnabled(true);
    search_->setAccessibleName(u"Szukaj"_s);
    date_->setObjectName(u"date"_s);
    date_->setFixedWidth(fontMetrics().averageCharWidth() * 14);

    auto *tools = new QHBoxLayout;
    const auto addCaption = [tools](const QString &text, QWidget *box) {
        auto *label = new QLabel(text);
        label->setBuddy(box); // whose name it is for readers of the screen
        tools->addWidget(label);
    };
    addCaption(u"Folder:"_s, folders_);
    tools->addWidget(folders_, 1);
    tools->addWidget(search_, 1);
    addCaption(u"Rozliczenie na:"_s, date_);
    tools->addWidget(date_);
    return tools;
}

QLayout *TFYRT_DIC::makeButtons()
{
    auto *buttons = new QHBoxLayout;
    buttons->addWidget(count_);
    buttons->addStretch();
    const auto add = [&](const QString &caption, const QString &hint, auto routine) {
        auto *button = new QPushButton(caption);
        button->setAutoDefault(true); // Enter presses the one that has the keyboard
        button->setToolTip(hint);
        connect(button, &QPushButton::clicked, this, routine);
        buttons->addWidget(button);
    };
    add(u"&Wstaw"_s, u"Otwórz wskazany dokument (Enter)"_s, [this] { open(false); });
    add(u"Ro&zlicz"_s, u"Otwórz dokument i rozlicz go na podaną datę (F1)"_s,
        [this] { open(true); });
    add(u"&Karta"_s, u"Pokaż kartę rozliczenia bez otwierania dokumentu"_s, [this] { showCard(); });
    add(u"&Pomoc"_s, {}, [this] { ShowHelp(u"HelpIndex"_s, services_, this); });
    add(u"W&róć"_s, u"Zamknij skorowidz (Esc)"_s, [this] { close(); });
    return buttons;
}

// --- The folder

void TFYRT_DIC::showEvent(QShowEvent *event)
{
    QWidget::showEvent(event);
    const QString today = TodayText(services_.calendar);
    if (date_->text() == std::exchange(today_, today))
        date_->setText(today); // the program may run for days
    useFolder(calculator_.folder());
    search_->setFocus();
    search_->selectAll();
}

void TFYRT_DIC::changeEvent(QEvent *event)
{
    QWidget::changeEvent(event);
    if (event->type() != QEvent::ActivationChange || !isActiveWindow() || !isVisible())
        return;
    reader_->read(folder_);
    model_->setUnsaved(calculator_.unsaved());
}

/// No drive is asked whether it is there: it may take its time to answer.
void TFYRT_DIC::useFolder(const QString &folder)
{
    folder_ = folder;
    QStringList folders{QDir::cleanPath(folder)};
    for (const QString &bookmark : calculator_.bookmarks())
        folders += QDir::cleanPath(bookmark);
    folders.removeDuplicates();
    folders_->clear();
    for (const QString &path : folders)
        folders_->addItem(QDir::toNativeSeparators(path), path);
    folders_->addItem(u"Wybierz folder ..."_s);
    reader_->read(folder);
    showCount();
}

void TFYRT_DIC::chooseFolder()
{
    folders_->setCurrentIndex(0);
    const QString folder = services_.prompter.folder(
        this, {.title = u"Wybór foldera dokumentów"_s, .folder = folder_});
    if (!folder.isEmpty())
        useFolder(folder);
}

/// The document under the cursor stays there, and the list where it was scrolled to.
void TFYRT_DIC::showDocuments()
{
    if (std::vector<ListedDocument> documents = reader_->documents();
        documents != model_->documents()) {
        const ListedDocument *before = current();
        const QString file = before ? before->file : QString();
        const int shown = table_->verticalScrollBar()->value();
        model_->setDocuments(std::move(documents));
        table_->selectRow(model_->rowOf(file));
        table_->verticalScrollBar()->setValue(shown);
        tellProblem();
    }
    showCount();
    if (!reader_->isThere())
        status_->ShowError(0,
                           u"Nie można odczytać foldera: "_s + QDir::toNativeSeparators(folder_));
}

void TFYRT_DIC::showCount()
{
    const std::vector<ListedDocument> &documents = model_->documents();
    const auto damaged = std::ranges::count(documents, false, &ListedDocument::isReadable);
    QString text = u"Dokumenty: %1 z %2"_s.arg(model_->rowCount()).arg(documents.size());
    if (damaged > 0)
        text += u",  uszkodzone: %1"_s.arg(damaged);
    if (reader_->isReading())
        text += u",  odczytywanie ..."_s;
    count_->setText(text);
}

// --- The document under the cursor

const ListedDocument *TFYRT_DIC::current()
{
    return model_->at(table_->currentIndex());
}

/// The table has no room for it.
void TFYRT_DIC::tellProblem()
{
    status_->Clear();
    const ListedDocument *document = current();
    if (document && !document->problem.isEmpty())
        status_->ShowWarning(document->problem);
}

std::optional<PackedDate> TFYRT_DIC::settlementDate()
{
    const PackedDate date =
        typedDate(*date_, services_.calendar, *status_, u"Niewłaściwa data rozliczenia"_s);
    return date != 0 ? std::optional(date) : std::nullopt;
}

void TFYRT_DIC::open(bool settles)
{
    const ListedDocument *document = current();
    if (!document)
        return;
    PackedDate date = 0;
    if (settles) {
        const auto typed = settlementDate();
        if (!typed)
            return;
        date = *typed;
    }
    if (!document->isReadable) {
        status_->ShowError(0, document->problem);
        return;
    }
    tellProblem();
    const QString file = document->file; // a question may be asked, and the list read anew after it
    if (calculator_.open(file, date)) {
        hide(); // it would stand over the document that was asked for; F1 brings it back as it was
        parentWidget()->activateWindow();
    }
}

void TFYRT_DIC::showCard()
{
    const ListedDocument *document = current();
    const auto date = document && document->isReadable ? settlementDate() : std::nullopt;
    if (date)
        calculator_.showCard(QString(document->file), *date, this, *status_);
}

/// The documents that are found now, in their order.
void TFYRT_DIC::print()
{
    ListedTable list{u"Folder: "_s + QDir::toNativeSeparators(folder_), calculator_.title};
    for (int row = 0; row < model_->rowCount(); ++row)
        list.rows.emplace_back();
    for (int column = 0; column < DocumentTable::ColumnCount; ++column) {
        const QString caption =
            model_->headerData(column, Qt::Horizontal, Qt::DisplayRole).toString();
        qsizetype longest = caption.size();
        for (int row = 0; row < model_->rowCount(); ++row) {
            QStringList &texts = list.rows[size_t(row)].texts;
            texts += model_->index(row, column).data().toString();
            longest = std::max(longest, texts.last().size());
        }
        constexpr qsizetype widest = 60;
        list.columns.AddUnnamedField(caption, ValueType::S, int(std::min(longest, widest)));
    }
    PrintTable(list, GridOutput::Printer, services_, this);
}

// --- Keys

/// Wherever the keyboard is. Who has typed a date wants the document settled on it.
void TFYRT_DIC::keyPressEvent(QKeyEvent *event)
{
    switch (event->key()) {
    case Qt::Key_Return:
    case Qt::Key_Enter: open(date_->hasFocus()); break;
    case Qt::Key_F1: open(true); break;
    case Qt::Key_Escape: close(); break;
    default: QWidget::keyPressEvent(event);
    }
}

/// The list is walked from the search line, and what is typed in the list searches.
bool TFYRT_DIC::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() != QEvent::KeyPress)
        return QWidget::eventFilter(watched, event);
    const auto *key = static_cast<QKeyEvent *>(event);
    if (watched == search_) {
        const bool isWalking = key->key() == Qt::Key_Up || key->key() == Qt::Key_Down ||
                               key->key() == Qt::Key_PageUp || key->key() == Qt::Key_PageDown;
        return isWalking && QCoreApplication::sendEvent(table_, event);
    }
    if (!isTyped(*key))
        return false;
    search_->setFocus();
    return QCoreApplication::sendEvent(search_, event);
}
